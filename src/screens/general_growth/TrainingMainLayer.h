// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The training ground.
class TrainingMainLayer : public PlaceholderPanel {
public:
    static TrainingMainLayer* create(Json::Value) { return createRef<TrainingMainLayer>(); }
    const char* className() const override { return "TrainingMainLayer"; }
};
