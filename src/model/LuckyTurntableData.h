#pragma once

#include "model/PayAcSpecialData.h"

// A chest that opens after so many draws.
struct ExtraRewardBox {
    int times = 0;
    int goodID = 0;
    int count = 0;
    int status = 0; // 0 locked, 2 claimable, 3 claimed
};

// The lucky wheel: its slots and costs, the luck gathered, and the last draw.
class LuckyTurntableData : public PayAcSpecialData {
public:
    enum { kSlots = 14 };

    void loadJson(const Json::Value& wheel) override;
    void loadExtraBoxes(const Json::Value& reply);
    // Books what was won and paid.
    void loadDrawData(const Json::Value& result);

    float getLuckyPercent() const { return percent(luckyValue, luckyMax); }
    float getExtraTimesPercent() const { return percent(turntableTimes, maxChestTimes); }

    int consumeGoodId = 0;
    int luckyValue = 0;
    int luckyMax = 1500;
    int buyOneConsume = 0;
    int buyTenConsume = 0;
    int64_t endTime = 0;    // seconds
    int turntableTimes = 0; // draws so far
    int maxChestTimes = 0;  // of the last chest
    std::map<int, ExtraRewardBox> extraBoxes;
    std::map<int, ItemDataCount> turntableGoods;
    std::map<int, int> drawIds; // slots hit, in order
    std::map<int, int> drawGoods;

private:
    static float percent(int value, int most); // in whole steps
};
