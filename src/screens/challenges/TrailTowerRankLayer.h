#pragma once

#include "screens/rankings/FloorRankLayer.h"

// The ranking of the trial tower.
class TrailTowerRankLayer : public FloorRankLayer {
public:
    // Of the reply to "getGauntletRank".
    static TrailTowerRankLayer* create(const Json::Value& result) {
        return createRef<TrailTowerRankLayer>(result, false);
    }
    const char* className() const override { return "TrailTowerRankLayer"; }
    using FloorRankLayer::init;
};
