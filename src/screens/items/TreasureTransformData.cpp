/*
 * Collects the player's treasures from the bag and from the generals in the roster, sorts them and
 * groups them by shown stars into indexed entries. An entry keeps the net id and not the goods
 * pointer, so getPtrGoods searches bag and generals afresh at each call.
 */
#include "screens/items/TreasureTransformData.h"

#include "model/HistoryGoods.h"

namespace {

constexpr int kGearSlots = 3;

std::vector<OwnedTreasure> baggedTreasures() {
    std::vector<OwnedTreasure> bagged;
    for (int i = 0; i < history->bagGoods.size(); ++i) {
        HistoryGoods* item = history->bagGoods.elementAt(i);
        if (item->isGoods() && item->GetGoodsType() != GoodsItem::outfit) bagged.push_back({item, 0});
    }
    return bagged;
}

} // namespace

std::vector<OwnedTreasure> wornTreasures() {
    std::vector<OwnedTreasure> worn;
    for (const auto& [position, actorId] : history->ownHeroIndexList) {
        const auto general = history->actorMap.find(actorId);
        if (general == history->actorMap.end()) continue;
        // Slots below 3 count here. Actor id 4 is recorded as wearer 5, which leaves 0 free to
        // mean the bag.
        for (const auto& [slot, item] : general->second->equipSlots)
            if (slot < kGearSlots && item->isGoods()) worn.push_back({item, actorId + 1});
    }
    return worn;
}

void sortByFallingKey(std::vector<OwnedTreasure>& treasures) {
    std::stable_sort(treasures.begin(), treasures.end(), [](const OwnedTreasure& one, const OwnedTreasure& other) {
        return one.goods->getGoodsSort() > other.goods->getGoodsSort();
    });
}

TreasureTransformData::TreasureTransformData(const HistoryGoods& treasure, int wearerHeroId)
    : goodsId(treasure.getGoodsId()), equipmentActorId(std::max(wearerHeroId, 0)), netId(treasure.netId) {}

HistoryGoods* TreasureTransformData::getPtrGoods() const { return findOwnedTreasure(netId).goods; }

void appendEntry(TreasureList& list, TreasureTransformData entry) {
    // The index is the size before the push: the third entry gets 2.
    entry.setIndex(static_cast<int>(list.size()));
    list.push_back(std::move(entry));
}

const TreasureTransformData* findEntry(const TreasureGroups& groups, int group, int index) {
    const auto list = groups.find(group);
    return list != groups.end() && index >= 0 && index < std::ssize(list->second) ? &list->second[index] : nullptr;
}

TreasureGroups ownedTreasuresByStar() {
    TreasureGroups groups;
    // The two sources are sorted apart, so a worn treasure with sort key 10 still comes before a
    // bagged one with key 90.
    for (std::vector<OwnedTreasure> owned : {wornTreasures(), baggedTreasures()}) {
        sortByFallingKey(owned);
        for (const auto& [goods, wearer] : owned) appendEntry(groups[goods->GetUIStar()], {*goods, wearer});
    }
    return groups;
}

OwnedTreasure findOwnedTreasure(const std::string& netId) {
    // A material's entry has an empty net id, which must not match goods whose own is empty.
    if (netId.empty()) return {};
    for (int i = 0; i < history->bagGoods.size(); ++i)
        if (HistoryGoods* item = history->bagGoods.elementAt(i); item->netId == netId) return {item, 0};
    for (const OwnedTreasure& worn : wornTreasures())
        if (worn.goods->netId == netId) return worn;
    return {};
}
