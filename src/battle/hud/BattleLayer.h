#pragma once

#include "core/YxLayer.h"

// Holds everything that hangs above the battle map, for as long as the battle screen
// lives. It lets every touch through to the map.
class BattleLayer : public YxLayer {
public:
    static BattleLayer* create() { return createRef<BattleLayer>(); }
    BattleLayer() { setSwallow(false); }
    const char* className() const override { return "BattleLayer"; }

    bool onTouchBegan(Touch*, Event*) override { return true; }
    void onTouchMoved(Touch*, Event*) override {}
    void onTouchEnded(Touch*, Event*) override {}
    // A battle has one speed.
    void gameSpeedUp(float) {}
};
