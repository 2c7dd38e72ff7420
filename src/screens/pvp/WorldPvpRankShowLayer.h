// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The cross-server war's ranking: between its seasons (0) or for who watches (1).
class WorldPvpRankShowLayer : public PlaceholderPanel {
public:
    static WorldPvpRankShowLayer* create(Json::Value, int) { return createRef<WorldPvpRankShowLayer>(); }
    const char* className() const override { return "WorldPvpRankShowLayer"; }
};
