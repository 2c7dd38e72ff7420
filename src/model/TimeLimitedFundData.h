#pragma once

#include "model/PayAcSpecialData.h"

// The goods of one day.
struct FundDayData {
    void loadJson(const Json::Value& day);

    int index = 0;
    std::string text;
    std::map<int, ItemDataCount> goods;
    int status = 0; // 0 not yet, 2 claimable, 3 claimed
};

// A fund: bought once, it pays day by day.
struct FundGiftData {
    void loadJson(const Json::Value& fund);

    int index = 0;
    int aid = 0; // its requests send it back
    std::string tab;
    std::string key;
    int64_t endTime = 0; // seconds
    bool status = false;
    std::map<int, FundDayData> days;
};

class TimeLimitedFundData : public PayAcSpecialData {
public:
    void loadJson(const Json::Value& activity) override;

    std::string contentSTR;
    int curTab = 0; // the fund shown
    int curDay = 0; // the day being claimed
    std::map<int, FundGiftData> fundGifts;

private:
    void loadFundGiftDatas(const Json::Value& funds);
};
