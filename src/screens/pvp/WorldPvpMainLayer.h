// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The cross-server war.
class WorldPvpMainLayer : public PlaceholderPanel {
public:
    static WorldPvpMainLayer* create(Json::Value) { return createRef<WorldPvpMainLayer>(); }
    const char* className() const override { return "WorldPvpMainLayer"; }
};
