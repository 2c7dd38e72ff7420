#pragma once

#include "ui/kit/ListLayer.h"

// What the places in the ranking of the floors bring.
class ActivitiesWarRankRewardLayer : public ListLayer {
public:
    struct Tier {
        int rank = 0;     // of a single one, which has a medal
        std::string name; // of several
        std::vector<std::pair<int, int>> goods;
    };

    // config: "rankGoods" has the places in their order.
    static ActivitiesWarRankRewardLayer* create(int ownRank, const Json::Value& config) {
        return createRef<ActivitiesWarRankRewardLayer>(ownRank, config);
    }
    const char* className() const override { return "ActivitiesWarRankRewardLayer"; }
    using ListLayer::init;
    bool init(int ownRank, const Json::Value& config);

    const Tier& tierAt(int index) const { return tiers[index]; }

private:
    int itemCount() const override { return static_cast<int>(tiers.size()); }
    ListCell* makeCell() override;

    std::vector<Tier> tiers;
};
