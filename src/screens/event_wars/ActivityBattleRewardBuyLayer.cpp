/*
 * Adds up the goods of the high track's levels into one total per goods id, so that 2 in one level
 * and 3 in another show as 5, and sells them together.
 */
#include "screens/event_wars/ActivityBattleRewardBuyLayer.h"

#include "data/Bounds.h"
#include "ui/kit/Kit.h"

ActivityBattleRewardBuyLayer* ActivityBattleRewardBuyLayer::create(const ActivityBattleData& event,
                                                                   std::function<void()> buy) {
    std::map<int, int> totals;
    for (const auto& [_, level] : event.rewardTracks[ActivityBattleData::kHigh].levels)
        for (const auto& [goodsId, count] : level.goods)
            if (vxData->m_mGoodsItem[goodsId]) totals[goodsId] = boundedCount(totals[goodsId] + count);
    return createRef<ActivityBattleRewardBuyLayer>(totals, event.payId, std::move(buy));
}
