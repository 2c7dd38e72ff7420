#pragma once

#include "core/YxLayer.h"

// Takes every touch and shows nothing, while a screen plays an animation of its own.
// Only ITools makes one, for the first of several blocks until the last has ended.
class TouchSetLayer : public YxLayer {
public:
    static TouchSetLayer* create() { return createRef<TouchSetLayer>(); }
    const char* className() const override { return "TouchSetLayer"; }
};
