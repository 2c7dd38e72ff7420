/*
 * Sums up a general's gear for the power that his cards show.
 */
#include "model/CombatPower.h"

#include "data/ChessData.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"

int powerOfGear(const HistoryActor& general) {
    int power = 0;
    // Stops short of the outfit slot, since the worn outfit is among outfitItems and would count
    // twice.
    for (const auto& [slot, item] : general.equipSlots)
        if (slot < HistoryActor::kOutfitSlot && item->isGoods()) power += item->getGoodCE();
    for (const auto& [goodsId, outfitPower] : general.outfitItems)
        if (goodsId != 0 && vxData->m_mGoodsItem.count(goodsId)) power += outfitPower;
    return power;
}

// A negative getHeroCE counts as 0 before the gear is added.
int shownCombatPower(const HistoryActor& general) { return std::max(0, general.getHeroCE()) + powerOfGear(general); }
