#pragma once

#include "ui/generals/GrowthTipLayer.h"

// A general has reached a new level in a battle.
class ActorLevelIncrease : public GrowthTipLayer {
public:
    // actorId counts from 1.
    static ActorLevelIncrease* create(int actorId) { return createRef<ActorLevelIncrease>(actorId); }
    const char* className() const override { return "ActorLevelIncrease"; }

    bool init(int general);

private:
    void initControl();

    int actorId = 0;
};
