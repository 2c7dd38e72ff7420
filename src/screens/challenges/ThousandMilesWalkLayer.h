// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The thousand-mile journey of the week's kind, 0 to 3.
class ThousandMilesWalkLayer : public PlaceholderPanel {
public:
    static ThousandMilesWalkLayer* create(int) { return createRef<ThousandMilesWalkLayer>(); }
    const char* className() const override { return "ThousandMilesWalkLayer"; }
};
