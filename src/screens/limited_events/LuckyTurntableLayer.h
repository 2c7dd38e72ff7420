// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The lucky wheel.
class LuckyTurntableLayer : public PlaceholderPanel {
public:
    static LuckyTurntableLayer* create() { return createRef<LuckyTurntableLayer>(); }
    const char* className() const override { return "LuckyTurntableLayer"; }
};
