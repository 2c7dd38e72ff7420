// Shops, what is sold for real money, and the levels of the lords (VIP).
#pragma once

#include "data/TableMap.h"

// Goods of the crystal shop, for either of two prices.
struct ShuijShopData {
    int id = 0;
    int good_id = 0;
    int currency = 0; // goods id
    int currency2 = 0;
    int consume = 0; // amount
    int consume2 = 0;
};

struct VipData {
    int vip_vl = 0;
    int exp = 0;       // experience in all at which the level begins
    int expDouble = 0; // battle experience in percent
    double shopone_discount = 0;
    int crusade = 0;          // sweeps without a ticket
    int silverProduce = 0;    // percent on top
    int inventoryCeiling = 0; // of stored silver
    int collectionTime = 0;
    int addReworkedNum = 0;
    int img = 0;
    int buygold = 0; // price of the gift, 0 without one
    int weekGold = 0;
    IntMap reword;  // free goods, once
    IntMap buyList; // goods of the gift
};

// A product that is paid with real money.
struct PurchaseData {
    int price = 0;        // in hundredths of a yuan
    int haiwai_price = 0; // in cents of a dollar
    std::string charge_id;
    std::string subject;
    std::string body;
    std::string ios_productID;
    std::string google_productID;

    // The price as players of this build pay it: after its currency, before it, and
    // as the label of a gift's button.
    std::string getPrePriceStr() const;
    std::string getFollowPriceStr() const;
    std::string getGiftPriceStr() const;

private:
    double dollars() const;
    int yuan() const;
};

struct ShopListData {
    int id = 0; // from 1
    int open = 0;
    std::string name;
};

struct ShopTables {
    RecordMap<ShuijShopData> m_mSjShop;
    RecordMap<VipData> m_mVipData;
    TableMap<std::string, PurchaseData*> m_mVxPayData; // by product id
    std::vector<int> m_vZhuanPanTimes;                 // turns of the wheel that open each chest
    GroupMap m_mZhuanPanGoods;                         // and what lies in it
    RecordMap<ShopListData> m_mShopList;
    IntMap m_mFlipCardGoods; // card to goods

    void getSjShopDatas();
    void getVipData();
    void getVxPAYData();
    void getNetZhuangPan();
    void getShopListData();
    void getFlipCardData();
};
