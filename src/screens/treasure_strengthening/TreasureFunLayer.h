// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The treasure workshop.
class TreasureFunLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "TreasureFunLayer"; }
    void chooseFunMenu(int) {}
    void setStrengthMenuState(int) {}
};
