// What the client shows of the defensive war before the server pays it.
#pragma once

#include "data/TableMap.h"

struct SweptGoods {
    int goodsId = 0;
    int count = 0;
};

// A sweep brings a share of what the city's won stages pay together, and at least one of everything.
// rewards: of each stage, groups of goods id and count. Goods stand in the order of the stages.
inline std::vector<SweptGoods> sweepOfCity(const std::vector<GroupMap>& rewards, int percent) {
    std::vector<SweptGoods> swept;
    for (const GroupMap& reward : rewards)
        for (const auto& [_, goods] : reward) {
            auto same = std::ranges::find(swept, goods[0], &SweptGoods::goodsId);
            if (same == swept.end()) same = swept.insert(same, {goods[0], 0});
            same->count += goods[1];
        }
    for (SweptGoods& one : swept) one.count = std::max(static_cast<int>(int64_t{one.count} * percent / 100), 1);
    return swept;
}
