#pragma once

#include "core/YxLayer.h"

// Describes a special effect. Any tap closes it.
class SeidElemDialogLayer : public YxLayer {
public:
    // level: above 0 highlights the icon. targetType: whom it works on, 1 own generals, 2
    // enemies, 3 a third side, else not said. parameter: above 0, in hundredths, what the
    // description leaves open.
    static SeidElemDialogLayer* create(int seidId, int level, int targetType, int parameter);
    const char* className() const override { return "SeidElemDialogLayer"; }

    bool init(int seidId, int level, int targetType, int parameter);
    void onTouchEnded(Touch* touch, Event* event) override;
};
