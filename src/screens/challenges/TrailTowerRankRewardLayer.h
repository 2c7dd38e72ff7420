#pragma once

#include "screens/rankings/RankRewardLayer.h"

// What the ranks of the trial tower bring, each day and each week. It only shows the table.
class TrailTowerRankRewardLayer : public RankRewardLayer {
public:
    static TrailTowerRankRewardLayer* create() { return createRef<TrailTowerRankRewardLayer>(); }
    const char* className() const override { return "TrailTowerRankRewardLayer"; }
    bool init() override;
};
