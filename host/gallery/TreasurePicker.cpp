/*
 * Shows the window in which treasures are picked, for several workshop functions. The treasures
 * come from the player's own, sorted by star, except for the lucky stones, which are gathered here
 * from the tables.
 */
#include "gallery/Gallery.h"

#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"

namespace {

Gallery::State picker(const char* caption, TreasureFunction function, int group, int limit) {
    return Gallery::screen(caption, [=] {
        return TreasureSelectGoodsTableView::create(ownedTreasuresByStar(), nullptr, function, group, limit,
                                                    TreasurePicks{{0, 1}}, 0);
    });
}

// Materials, which stand in one list.
Layer* luckyStones() {
    TreasureList owned;
    // Goes through the strengthen items in the tables, not the player's goods, so an item of which
    // he has none is passed on too, with a count of 0.
    for (const auto& [goodsId, bonus] : vxData->m_mStrengthenItem)
        appendEntry(owned, {goodsId, history->getConsumeNum(goodsId)});
    // The window expects lists by star, so the single list goes under key 0.
    return TreasureSelectGoodsTableView::create({{0, owned}}, nullptr, kStrengthenFunction, 0, 1, TreasurePicks{{0, 1}},
                                                0);
}

const Gallery::Page page("TreasureSelectGoodsTableView",
                         {picker("升级", kLevelUpFunction, 3, 1), picker("分解", kDecomposeFunction, 8, 4),
                          picker("合成", kComposePaneFunction, 5, 1), picker("洗练", kWashFunction, 7, 1),
                          Gallery::screen("幸运石", luckyStones)});

} // namespace
