#pragma once

#include "data/SiegeRules.h"
#include "ui/kit/ListLayer.h"

// What a sweep of a city's won stages would bring. A tap beside it closes it.
class DefensiveBattleSweepBoxLayer : public ListLayer {
public:
    static DefensiveBattleSweepBoxLayer* create(int mapId) { return createRef<DefensiveBattleSweepBoxLayer>(mapId); }
    const char* className() const override { return "DefensiveBattleSweepBoxLayer"; }
    using ListLayer::init;
    bool init(int mapId);

    const SweptGoods& goodsAt(int index) const { return sweepGoods.at(index); }

private:
    int itemCount() const override { return static_cast<int>(sweepGoods.size()); }
    ListCell* makeCell() override;

    std::vector<SweptGoods> sweepGoods;
};
