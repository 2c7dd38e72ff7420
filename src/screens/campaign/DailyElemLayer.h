// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The chapters of the daily battles.
class DailyElemLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "DailyElemLayer"; }
};
