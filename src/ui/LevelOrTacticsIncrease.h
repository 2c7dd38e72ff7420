#pragma once

#include "ui/GrowthTipLayer.h"

// A general's item has reached a new level in a battle, or he has learned a strategy.
class LevelOrTacticsIncrease : public GrowthTipLayer {
public:
    static LevelOrTacticsIncrease* create(int goodsId, int newLevel) {
        return createRef<LevelOrTacticsIncrease>(Growth::item, goodsId, newLevel);
    }
    // Both count from 1.
    static LevelOrTacticsIncrease* createSkill(int skillId, int actorId) {
        return createRef<LevelOrTacticsIncrease>(Growth::strategy, skillId, actorId);
    }
    const char* className() const override { return "LevelOrTacticsIncrease"; }

    enum class Growth { item, strategy };
    bool init(Growth growth, int what, int levelOrGeneral);

private:
    void showItem(int goodsId, int newLevel);
    void showStrategy(int skillId, int actorId);
};
