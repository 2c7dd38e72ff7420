/*
 * Gathers the player's goods into lists keyed by number: treasures under their star count, counted
 * goods under the key that listOf picks. The treasures are sorted before they are dealt out, so
 * that order carries over into the star lists. kUnlisted works as a bin, filled like the others
 * and dropped before the result is returned.
 */
#include "screens/items/BackPackData.h"

#include "model/HistoryGoods.h"
#include "screens/items/TreasureTransformData.h"

namespace {

constexpr int kOpensDialog = 1, kOffersChoice = 3; // values of "canUse"

void listTreasures(BackPackLists& lists) {
    std::vector<OwnedTreasure> owned;
    for (int i = 0; i < history->bagGoods.size(); ++i)
        if (HistoryGoods* item = history->bagGoods.elementAt(i); item->good && item->good->shizhuang == 0)
            owned.push_back({item, 0});
    std::ranges::copy(wornTreasures(), std::back_inserter(owned));
    sortByFallingKey(owned);
    // The bound keeps ten or more stars out of the counted goods' keys, which begin at 10. A
    // treasure of 0 stars lands under kUnlisted and is dropped with it.
    for (const auto& [item, wearer] : owned)
        if (const int stars = item->GetUIStar(); item->good->treasure == 1 && stars < kConsumablesList)
            lists[stars].push_back({.goodsId = item->goodsId, .wearer = wearer, .netId = item->netId});
}

bool isProp(const GoodsItem& item) {
    return (item.canUse != 0 && vxData->m_mBagUseList.count(item.good_id)) ||
           (item.canUse == kOpensDialog && vxData->m_mSuipianMakeByBefore.count(item.good_id)) ||
           (item.canUse == kOffersChoice && vxData->m_mGoodsSelect.count(item.good_id));
}

BackPackList listOf(const GoodsItem& item) {
    // The tests run in order of precedence: goods that are both a prop and consumable appear once,
    // among the props.
    if (isProp(item)) return kPropsList;
    if (vxData->isConsume(item.good_id, true)) return kConsumablesList;
    return item.isOnlyOne ? kUnlisted : kSpecialList;
}

void listCountedGoods(BackPackLists& lists) {
    for (const auto& [goodsId, count] : history->consumableCounts) {
        const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
        if (!item || count < 1) continue;
        const BackPackList list = listOf(*item);
        lists[list].push_back({.goodsId = goodsId, .counted = true, .useKind = list == kPropsList ? item->canUse : 0});
    }
}

} // namespace

BackPackLists listBackPack() {
    BackPackLists lists;
    listTreasures(lists);
    listCountedGoods(lists);
    lists.erase(kUnlisted);
    return lists;
}
