#pragma once

#include "core/YxLayer.h"

// Describes a special effect as the battle and the item dialog show it. Any tap closes it.
class SeidElemDialogNewLayer : public YxLayer {
public:
    static SeidElemDialogNewLayer* create(int seidId);
    const char* className() const override { return "SeidElemDialogNewLayer"; }

    bool init(int seidId);
    void onTouchEnded(Touch* touch, Event* event) override;
};
