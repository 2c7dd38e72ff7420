#pragma once

#include "model/AcSpecificData.h"

// The coin shop of the month event. What the buy pop-up is open for stands here too.
class AcShopData : public AcSpecificData {
public:
    struct ShopItem {
        int id = 0; // from 1; the map counts from 0
        int goodsId = 0;
        int count = 0;
        int time = 0; // how often it can be bought in the event
        struct {
            int goodsId = 0;
            int count = 0;
        } consume;
    };

    void loadJson(const Json::Value& data) override;
    // A purchase's reply.
    void loadBuyBackJson(const Json::Value& result);
    int leftToBuy(int index) const;

    std::map<int, ShopItem> shopItems;
    std::map<int, int> boughtCounts; // by the same index
    std::string titleImg;
    std::string bgImg;
    std::string content;
    int selectedIndex = 0;
    int buyNum = 0;

private:
    void loadBoughtCounts(const Json::Value& counts);
};
