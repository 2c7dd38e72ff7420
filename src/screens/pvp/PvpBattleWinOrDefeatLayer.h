#pragma once

#include "core/YxLayer.h"

// An older settlement of battles between players, whose figures are fixed. Nothing in the game opens it.
class PvpBattleWinOrDefeatLayer : public YxLayer {
public:
    static PvpBattleWinOrDefeatLayer* create(bool win) { return createRef<PvpBattleWinOrDefeatLayer>(win); }
    const char* className() const override { return "PvpBattleWinOrDefeatLayer"; }

    using YxLayer::init;
    bool init(bool win);
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    static void addRewards(Sprite* ground);
    static void addLoss(Sprite* ground);
    static void addStanding(Sprite* ground, bool win);
};
