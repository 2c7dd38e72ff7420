#include "gallery/Gallery.h"

#include "screens/treasure_strengthening/TreasureSelectGoodsTableView.h"

namespace {

Gallery::State picker(const char* caption, TreasureFunction function, int group, int limit) {
    return Gallery::screen(caption, [=] {
        return TreasureSelectGoodsTableView::create(ownedTreasuresByStar(), nullptr, function, group, limit,
                                                    TreasurePicks{{0, 1}}, 0);
    });
}

const Gallery::Page page("TreasureSelectGoodsTableView",
                         {picker("升级", kLevelUpFunction, 3, 1), picker("分解", kDecomposeFunction, 8, 4),
                          picker("合成", kComposePaneFunction, 5, 1), picker("洗练", kWashFunction, 7, 1),
                          picker("强化券", kStrengthenFunction, 0, 1)});

} // namespace
