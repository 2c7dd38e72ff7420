#pragma once

#include "data/ChessData.h"

// A chest whose content the player chooses when he claims it; it never reaches his bag.
inline bool isChoiceChest(int goodsId) {
    constexpr int kChestType = 995;
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    return item && item->type == kChestType && item->canUse == 0;
}
