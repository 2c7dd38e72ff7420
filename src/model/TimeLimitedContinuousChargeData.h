#pragma once

#include "model/PayAcSpecialData.h"

// A reward for topping up on one more day.
struct ContinuousChargeItem {
    int index = 0;
    std::string text;
    std::map<int, ItemDataCount> goods;
    int status = 0; // as the server says
};

// An amount, with its row of rewards.
struct ContinuousChargePriceItem {
    int index = 0;
    int price = 0;
    std::string text;
    std::map<int, ContinuousChargeItem> items;
};

// The reward for topping up day after day.
class TimeLimitedContinuousChargeData : public PayAcSpecialData {
public:
    void loadJson(const Json::Value& activity) override;

    std::string contentSTR;
    int64_t endTime = 0; // seconds
    int curTab = 0;      // the amount shown
    int curGift = 0;     // the reward being claimed
    std::map<int, ContinuousChargePriceItem> priceItems;

private:
    void loadGoodsData(const Json::Value& prices);
};
