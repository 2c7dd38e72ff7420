// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Tells of a day on which strengthening succeeds more often.
class StrengthDayLayer : public PlaceholderPanel {
public:
    static StrengthDayLayer* create() { return createRef<StrengthDayLayer>(); }
    const char* className() const override { return "StrengthDayLayer"; }
};
