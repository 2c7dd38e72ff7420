// Lending the generals a line-up's gear, and giving them back their own.
#include "model/AthleticsDataManager.h"

#include "model/CombatPower.h"
#include "model/GeneralLimits.h"

namespace {

// Hero ids are actor ids plus 1, so hero 12 is looked up as actor 11. An item's wearer can be
// passed as it is: the 0 of an unworn one becomes -1 and finds nobody.
HistoryActor* generalOf(int heroId) {
    const auto found = history->actorMap.find(heroId - 1);
    return found != history->actorMap.end() ? found->second : nullptr;
}

// No line-up lends outfits: one that is changed meanwhile stays changed.
bool isOutfit(const HistoryGoods& item) { return item.GetGoodsType() == GoodsItem::outfit; }

// The bag gets a copy of its own, so the caller may clear the slot or drop the item afterwards.
void putIntoBag(HistoryGoods* item) { history->bagGoods.addElement(new HistoryGoods(item)); }

void takeOff(HistoryGoods* slot) {
    if (!slot->isGoods()) return;
    putIntoBag(slot);
    slot->setNull();
}

// What the slot held goes into the bag first and is not lost. The new item is not taken out of the
// bag here; a caller who found it there has to do that.
void putOn(HistoryActor& general, int slot, HistoryGoods* item) {
    HistoryGoods* place = general.equipSlots.at(slot);
    takeOff(place);
    place->setGoods(item);
    place->wearer = general.actorId + 1;
}

// Searches from the end, so of several items with the same id the one with the highest index is
// taken.
HistoryGoods* lastInBag(const std::string& netId) {
    for (int index = history->bagGoods.size() - 1; index >= 0; --index)
        if (HistoryGoods* item = history->bagGoods.elementAt(index); item->getNetIdS() == netId) return item;
    return nullptr;
}

// Finds the slot by the type of the item, which is why the remembered gear needs to keep only its
// wearer.
std::optional<int> slotFor(const HistoryActor& general, const HistoryGoods& item) {
    for (const auto& [slot, type] : general.slotGoodsTypes)
        if (slot < kTreasureSlots && type == item.GetGoodsType()) return slot;
    return std::nullopt;
}

// Runs once for each general after all his gear has moved, instead of after each piece.
void reckonAnew(const std::set<HistoryActor*>& generals) {
    for (HistoryActor* general : generals) general->UpdataGoodEffect(1);
}

} // namespace

void AthleticsDataManager::loadMirrorGoods() {
    if (mirrorGoods) return;
    mirrorGoods.emplace();
    // Keeps copies with the hero id of the wearer, 0 for the bag. Worn items come first in the
    // list, which matters when restoreMirrorGoods() meets an id twice.
    const auto remember = [this](const HistoryGoods& item, int wearer) {
        if (item.isGoods() && !isOutfit(item)) mirrorGoods->emplace_back(item).wearer = wearer;
    };
    for (const auto& [position, actorId] : history->ownHeroIndexList)
        for (int slot = 0; slot < kTreasureSlots; ++slot)
            remember(*history->actorMap.at(actorId)->equipSlots.at(slot), actorId + 1);
    for (int index = 0; index < history->bagGoods.size(); ++index) remember(*history->bagGoods.elementAt(index), 0);
}

// Into the bag. Answers those who wore something.
std::set<HistoryActor*> AthleticsDataManager::undressAll() {
    std::set<HistoryActor*> undressed;
    const auto undress = [&undressed](HistoryActor* general) {
        for (int slot = 0; general && slot < kTreasureSlots; ++slot) {
            if (general->equipSlots.at(slot)->isGoods()) undressed.insert(general);
            takeOff(general->equipSlots.at(slot));
        }
    };
    for (const auto& [position, actorId] : history->ownHeroIndexList) undress(generalOf(actorId + 1));
    // Reaches those whom loadActorEquips() dressed though they are not on the roster, and empties
    // their list in the same step. One who is on both lists is already bare by now.
    for (const int heroId : std::exchange(dressedHeroes, {})) undress(generalOf(heroId));
    return undressed;
}

void AthleticsDataManager::loadActorEquips(int) {
    // Starting with everyone undressed puts the gear of the last line-up back into the bag, where
    // the new one can find it. So this may run again after each change.
    std::set<HistoryActor*> changed = undressAll();
    for (const auto& [heroId, items] : lineupEquips) {
        HistoryActor* general = generalOf(heroId);
        for (const auto& [netId, slot] : items) {
            HistoryGoods* item = lastInBag(netId);
            if (!general || !item || slot < 1 || slot > kTreasureSlots) continue;
            // Slots count from 1 in the line-up and from 0 on the general. The item belongs to the
            // bag, so it is put on before it is removed there.
            putOn(*general, slot - 1, item);
            history->bagGoods.removeElement(item);
            changed.insert(general);
            dressedHeroes.insert(heroId);
        }
    }
    reckonAnew(changed);
}

void AthleticsDataManager::restoreMirrorGoods() {
    // Taking the copies ends the loan at once: a second call finds none and returns.
    std::optional<std::vector<HistoryGoods>> own = std::exchange(mirrorGoods, std::nullopt);
    if (!own || !history) return;
    std::set<HistoryActor*> changed = undressAll();
    // Outfits were not remembered, so those in the bag are carried over before it is emptied.
    for (int index = 0; index < history->bagGoods.size(); ++index)
        if (const HistoryGoods* item = history->bagGoods.elementAt(index); isOutfit(*item))
            own->emplace_back(*item).wearer = 0;
    history->bagGoods.removeAllElements();
    std::set<std::string> placed;
    // The first item with an id wins. As worn items were remembered before the bag, a piece that
    // is in both goes back to its wearer.
    for (HistoryGoods& item : *own) {
        // Items that the server has given no name are not each other's doubles.
        if (!item.netId.empty() && !placed.insert(item.netId).second) continue;
        HistoryActor* wearer = generalOf(item.wearer);
        // Without a wearer, or when he has no slot for this type, the item goes into the bag.
        if (const std::optional<int> slot = wearer ? slotFor(*wearer, item) : std::nullopt) {
            putOn(*wearer, *slot, &item);
            changed.insert(wearer);
        } else {
            putIntoBag(&item);
        }
    }
    reckonAnew(changed);
    // The roster has shown, and kept, his power in the lent gear.
    for (const HistoryActor* general : changed)
        if (const int heroId = general->actorId + 1; history->isOwnActor(heroId))
            history->heroCEMap[heroId] = shownCombatPower(*general);
}
