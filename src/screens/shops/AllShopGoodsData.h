#pragma once

// One row of a currency shop, as the screen shows and sells it.
struct AllShopGoodsData {
    enum Period { kNoPeriod, kWeekly, kForGood };
    static constexpr int kMostAtOnce = 1000;

    bool hasLimit() const { return restrictedBuy > 0; }
    bool isSoldOut() const { return hasLimit() && alreadyBuy >= restrictedBuy; }
    int left() const { return std::max(restrictedBuy - alreadyBuy, 0); }
    int mostToBuy() const { return hasLimit() ? left() : kMostAtOnce; }

    int iId = 0; // the shop's own number for the row
    int goodId = 0;
    int count = 0;    // of one unit, where that is a stack
    int currency = 0; // a goods id; 0: the shop's own
    int iConsume = 0; // the price of one unit
    int type = 0;     // silver shop: the key that a purchase names; cross-server shop: 1 sells once
    int restrictedBuy = 0;
    int alreadyBuy = 0;
    int needLv = 0;         // of the guild
    bool enableOpen = true; // the guild has that level
    int special = 0;        // 1 glows
    int clean = kNoPeriod;  // when the limit starts anew
    int th = 0;             // day shop: 0 is a bargain
};

using ShopGoodsList = std::vector<AllShopGoodsData>;
