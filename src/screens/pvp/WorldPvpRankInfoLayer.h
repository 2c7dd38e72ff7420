// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// What the ranks of the cross-server war are worth.
class WorldPvpRankInfoLayer : public PlaceholderPanel {
public:
    static WorldPvpRankInfoLayer* create(int) { return createRef<WorldPvpRankInfoLayer>(); }
    const char* className() const override { return "WorldPvpRankInfoLayer"; }
};
