// Whether the backpack opens as fast when it is full as when it holds little.
#include "Bench.h"
#include "LaunchedGame.h"
#include "model/History.h"
#include "model/HistoryGoods.h"
#include "screens/items/BackPackLayer.h"

namespace {

constexpr int kMany = 3000, kFew = 100;

// Treasures of all stars in no order, every third one strengthened.
void fill(DList<HistoryGoods>& bag, int count) {
    std::vector<int> treasures;
    for (const auto& [goodsId, item] : vxData->m_mGoodsItem)
        if (item->treasure == 1) treasures.push_back(goodsId);
    for (int index = 0; index < count; ++index) {
        auto* item = new HistoryGoods(treasures[index * 37 % treasures.size()]);
        item->netId = Fmt("%016x", index);
        item->setStrengLv(index % 3 == 0 ? 1 + index % 10 : 0);
        bag.addElement(item);
    }
}

void exchange(DList<HistoryGoods>& one, DList<HistoryGoods>& other) {
    std::swap(one.items, other.items);
    std::swap(one.count, other.count);
    std::swap(one.capacity, other.capacity);
}

const Bench backPack("backpack_ratio", "times", [] {
    LaunchedGame game;
    DList<HistoryGoods> many(true), few(true);
    fill(many, kMany);
    fill(few, kFew);
    const auto openWith = [&](DList<HistoryGoods>& bag) {
        exchange(history->bagGoods, bag);
        game.showOnce(BackPackLayer::create());
        exchange(history->bagGoods, bag);
    };
    return Bench::ratio([&] { openWith(many); }, [&] { openWith(few); }, 1);
});

} // namespace
