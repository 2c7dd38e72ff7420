#pragma once

#include "ui/generals/GrowthTipLayer.h"

// A general's item has reached a new level in a battle, or he has learned a strategy.
class LevelOrTacticsIncrease : public GrowthTipLayer {
public:
    static LevelOrTacticsIncrease* create(int goodsId, int newLevel) {
        return createRef<LevelOrTacticsIncrease>(goodsId, newLevel);
    }
    // Both count from 1.
    static LevelOrTacticsIncrease* createSkill(int skillId, int actorId);
    const char* className() const override { return "LevelOrTacticsIncrease"; }

    bool init(int goodsId, int newLevel);
    bool initSkill(int skillId, int actorId);

private:
    bool initControl();
    void showItem(int goodsId, int newLevel);
    void showStrategy(int skillId, int actorId);
};
