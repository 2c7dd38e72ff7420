/*
 * Moves gear by copying contents: setGoods overwrites what a slot's instance holds and setNull
 * empties it, while the bag gains new objects and loses old ones. equip and unequip keep bag and
 * slots in step. dress and wearPlainGear write given records into the slots and leave the bag
 * alone.
 */
#include "model/Equipment.h"

#include "data/GameIds.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/ServerRecords.h"

namespace {

DList<HistoryGoods>& bag() { return history->battleType == kEventBattle ? history->eventGoods : history->bagGoods; }

HistoryGoods* slotFor(const HistoryActor& general, const HistoryGoods& item) {
    for (const auto& [slot, kind] : general.slotGoodsTypes)
        if (item.GetGoodsType() == kind) return general.equipSlots.at(slot);
    return nullptr;
}

void putIntoBag(HistoryGoods* worn) {
    if (worn->isGoods()) bag().addElement(new HistoryGoods(worn));
}

// Out of the bag, or off the general who wears it.
void takeAway(HistoryGoods* item) {
    if (bag().indexOf(item) >= 0) return bag().removeElement(item);
    for (const auto& [id, general] : history->actorMap)
        for (const auto& [slot, worn] : general->equipSlots) {
            if (worn != item) continue;
            worn->setNull();
            // equip refreshes only the general who receives the item, so the one who loses it is
            // refreshed here.
            general->UpdataGoodEffect(1);
            return;
        }
}

} // namespace

HistoryActor* actorOfHero(int heroId) {
    // actorMap is keyed one below the hero id: hero 5 stands under 4. equip adds the 1 back for
    // wearer.
    const auto found = history->actorMap.find(heroId - 1);
    return found != history->actorMap.end() ? found->second : nullptr;
}

bool equip(HistoryActor& general, HistoryGoods* item) {
    HistoryGoods* slot = item->isGoods() ? slotFor(general, *item) : nullptr;
    // An item that he already wears there is refused; otherwise takeAway would empty the slot just
    // filled.
    if (!slot || slot == item) return false;
    // The old piece is saved before setGoods overwrites it. The item goes last, because takeAway
    // removes or blanks the very object that setGoods reads.
    putIntoBag(slot);
    slot->setGoods(item);
    slot->wearer = general.actorId + 1;
    takeAway(item);
    general.UpdataGoodEffect(1);
    return true;
}

bool dress(HistoryActor& general, HistoryGoods item) {
    HistoryGoods* slot = slotFor(general, item);
    if (!slot) return false;
    slot->setGoods(&item);
    slot->wearer = item.wearer;
    // An outfit is also entered in outfitItems with its power, where powerOfGear counts it.
    if (slot == general.equipSlots.at(HistoryActor::kOutfitSlot))
        general.outfitItems[item.getGoodsId()] = item.getGoodCE();
    return true;
}

void wearPlainGear(HistoryActor& general, std::map<int, ConsumeElem> gear) {
    for (auto& [slot, record] : gear) {
        HistoryGoods told(&record);
        if (told.isGoods()) general.equipSlots[slot]->setGoods(&told);
    }
    if (!gear.empty()) general.UpdataGoodEffect(1);
}

bool unequip(HistoryActor& general, int slot) {
    const auto worn = general.equipSlots.find(slot);
    if (worn == general.equipSlots.end() || !worn->second->isGoods()) return false;
    putIntoBag(worn->second);
    worn->second->setNull();
    general.UpdataGoodEffect(1);
    return true;
}
