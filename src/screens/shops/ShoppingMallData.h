#pragma once

// The mall's tabs, as links name them.
enum MallTab { kTopUpTab = 1, kPackageTab, kGoldGoodsTab, kChestTab, kCardTab, kWheelTab };

// One offer of the mall, as the server tells it.
struct ShoppingMallData {
    enum Type { kForMoney = 1, kForGold, kChest };
    enum PriceKind { kMoneyPrice = 1, kGoldPrice };
    enum AmountKind { kSilverAmount = 1, kGoldAmount, kTokenCost };
    enum Limit { kUnlimited = 1, kOnce, kMonthly, kDaily, kInAll, kWeekly };

    void loadJson(const Json::Value& value, int goodsId, int tab);
    std::string getPriceStr() const;

    // The first purchase of a top-up pack is doubled, in place of the pack's own bonus.
    bool isFirstTopUp() const;
    int bonus() const { return isFirstTopUp() ? num : addNum; }
    bool isSoldOut() const;
    // No request buys for tokens what is sold for money.
    bool isExchanged() const { return typeStr == kTokenCost && type != kForMoney; }
    std::string picture() const;
    const char* amountIcon() const;

    int id = 0;      // in the mall its position in the tab
    int num = 0;     // what it gives, or what it costs in tokens
    int typeBtn = 0; // a PriceKind
    std::string payName;
    int type = 0;
    std::string title;
    int typeStr = 0; // an AmountKind
    int addNum = 0;
    int price = 0; // gold, or hundredths of the money unit
    std::string img;
    int chestType = 0;
    int shopType = -1; // its tab
    int buyNum = 0;    // in the present period of its limit
    int restrictionsNum = 0;
    int buyType = kUnlimited;
    int bIsCard = 1;          // 0 while the card runs
    std::map<int, int> goods; // of a package
};

// By position.
using MallGoods = std::map<int, ShoppingMallData>;
