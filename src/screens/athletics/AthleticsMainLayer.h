// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The athletics arena.
class AthleticsMainLayer : public PlaceholderPanel {
public:
    static AthleticsMainLayer* create(Json::Value) { return createRef<AthleticsMainLayer>(); }
    const char* className() const override { return "AthleticsMainLayer"; }
};
