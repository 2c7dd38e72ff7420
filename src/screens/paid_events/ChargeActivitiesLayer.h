// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The gifts of the first top-ups.
class ChargeActivitiesLayer : public PlaceholderPanel {
public:
    static ChargeActivitiesLayer* create(Json::Value) { return createRef<ChargeActivitiesLayer>(); }
    const char* className() const override { return "ChargeActivitiesLayer"; }
};
