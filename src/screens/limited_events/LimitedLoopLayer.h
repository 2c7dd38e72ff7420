// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The month event.
class LimitedLoopLayer : public PlaceholderPanel {
public:
    static LimitedLoopLayer* create() { return createRef<LimitedLoopLayer>(); }
    const char* className() const override { return "LimitedLoopLayer"; }
};
