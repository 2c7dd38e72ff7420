#pragma once

#include "battle/hud/UnitPanel.h"

// A general's HP, MP and experience, and that of his weapon and armour. Any tap closes it.
class BattleActorNumLayer : public UnitPanel {
public:
    static BattleActorNumLayer* create(HistoryActor* actor, EventDelegate* delegate);
    BattleActorNumLayer() : UnitPanel(kCounts) {}
    const char* className() const override { return "BattleActorNumLayer"; }
    bool init(HistoryActor* actor, EventDelegate* delegate);

private:
    bool keepsTouches() const override { return false; }
};
