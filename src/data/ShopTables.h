// Placeholder
// Shops, purchases and VIP levels.
#pragma once

#include "data/TableMap.h"

struct ShopTables {
    void getSjShopDatas() {}
    void getVipData() {}
    void getVxPAYData() {}
    void getNetZhuangPan() {}
    void getShopListData() {}
    void getFlipCardData() {}
};
