// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Invites to the cross-server war those who have no team in it yet.
class WorldPvpTipsLayer : public PlaceholderPanel {
public:
    static WorldPvpTipsLayer* create(Json::Value) { return createRef<WorldPvpTipsLayer>(); }
    const char* className() const override { return "WorldPvpTipsLayer"; }
};
