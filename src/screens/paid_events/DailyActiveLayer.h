// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The daily tasks' points and their rewards.
class DailyActiveLayer : public PlaceholderPanel {
public:
    static DailyActiveLayer* create(Json::Value) { return createRef<DailyActiveLayer>(); }
    const char* className() const override { return "DailyActiveLayer"; }
};
