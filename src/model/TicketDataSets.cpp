/*
 * Fills the lists of goods to choose from. The ticket sets share one generateDataSet, which walks
 * the table its subclass returns from tickets(), so they differ only in that table; the box set
 * adds its goods with the counts its own table gives.
 */
#include "model/TicketDataSets.h"

#include "data/ChessData.h"
#include "model/History.h"

void TicketDataSet::generateDataSet() {
    // An owned ticket is added with 1, however many the player holds.
    for (const auto& [goodsId, reduce] : tickets())
        if (history->getConsumeNum(goodsId) > 0) add(goodsId, 1);
}

const IntMap& ActorEffectGoldTicketDataSet::tickets() const { return vxData->m_mGoldTicketReduce; }
const IntMap& TreasureStrenghenSilverTcketDataSet::tickets() const { return vxData->m_mStrengthenTicketReduce; }
const IntMap& TreasureLevelUpSilverTicketDataSet::tickets() const { return vxData->m_mPromotionTicketReduce; }
const IntMap& TreasureCastingSilverTicketDataSet::tickets() const { return vxData->m_mCastTicketReduce; }
const IntMap& TreasureComposeSilverTicketDataSet::tickets() const { return vxData->m_mComposeTicketReduce; }
const IntMap& TreasureEnchantSilverTicketDataSet::tickets() const { return vxData->m_mEnchantTicketReduce; }

void GoodsSelectItemDataSet::generateDataSet() {
    for (const auto& [goodsId, count] : vxData->m_mGoodsSelect[boxId]) add(goodsId, count);
}
