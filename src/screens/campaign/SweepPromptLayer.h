// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Asks whether to sweep; the opener hears 1 or 0 in updateRTDate(int).
class SweepPromptLayer : public PlaceholderPanel {
public:
    static SweepPromptLayer* create(EventDelegate* /*delegate*/) { return createRef<SweepPromptLayer>(); }
    const char* className() const override { return "SweepPromptLayer"; }
};
