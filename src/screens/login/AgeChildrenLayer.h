#pragma once

#include "core/YxLayer.h"

// For which ages the game is, and what holds for young players. A tap beside the panel
// closes it.
class AgeChildrenLayer : public YxLayer {
public:
    static AgeChildrenLayer* create() { return createRef<AgeChildrenLayer>(); }
    const char* className() const override { return "AgeChildrenLayer"; }
    bool init() override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void initControl();

    Sprite* panel = nullptr;
};
