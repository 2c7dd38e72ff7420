#pragma once

#include "core/YxLayer.h"

// What each rank of the cross-server war pays.
class WorldPvpRankInfoLayer : public YxLayer {
public:
    // The player's own rank, 0 for none.
    static WorldPvpRankInfoLayer* create(int rank) { return createRef<WorldPvpRankInfoLayer>(rank); }
    const char* className() const override { return "WorldPvpRankInfoLayer"; }
    using YxLayer::init;
    bool init(int rank);
};
