// Placeholder
// Items and what the bag does with them.
#pragma once

#include "data/TableMap.h"

struct ItemTables {
    void getItemType() {}
    void getDicItem() {}
    void getJewelLimitData() {}
    void getCanUseItem() {}
    void getJewelryData() {}
    void getJewelryProtectData() {}
    void getGoodsSelectData() {}
};
