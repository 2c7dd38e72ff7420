// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The chapters of the daily battles.
class DailyElemLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "DailyElemLayer"; }
};
