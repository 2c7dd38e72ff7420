#pragma once

// One offer of the VIP shop at one VIP level.
struct VipShopElemData {
    static constexpr int kLocked = -1;

    void loadJson(const Json::Value& goods, int index);
    bool isForMoney() const { return type == 1; }
    bool hasMoneyPrice() const { return typeBtn == 1; }
    bool isLocked() const { return vipNextLimit == kLocked; }
    std::string picture() const;

    int id = 0;  // its position among its level's offers, the same at every level
    int num = 0; // its price in exchange tokens
    int typeBtn = 0;
    std::string payName;
    int type = 0;
    std::string strTitle;
    int typeStr = 0;
    int price = 0;
    std::string img;
    int hasBuy = 0;
    int vipLimit = 0;      // 0: none
    int vipHmType = 0;     // the kind of that limit
    int vipLevelLimit = 0; // the level at which it unlocks, or its limit changes; 0: none
    int vipNextLimit = 0;  // the limit from there on, or kLocked
};

using VipGoods = std::vector<VipShopElemData>;

// The offers of a reply to "getVipShop", by VIP level.
std::map<int, VipGoods> readVipShop(const Json::Value& result);
// Those of one level, each with what the higher levels change, and after them those that only
// higher levels have.
VipGoods mergeVipLevels(const std::map<int, VipGoods>& levels, int level);
