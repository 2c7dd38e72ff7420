// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The lucky wheel.
class LuckyTurntableLayer : public PlaceholderPanel {
public:
    static LuckyTurntableLayer* create() { return createRef<LuckyTurntableLayer>(); }
    const char* className() const override { return "LuckyTurntableLayer"; }
};
