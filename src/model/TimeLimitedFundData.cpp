/*
 * Reads an activity's funds from JSON in nested steps: the activity loads its funds, each fund its
 * days, and each day its goods. Funds and days are cleared before they are filled, so a reload
 * replaces them and their indexes start from 0 again.
 */
#include "model/TimeLimitedFundData.h"

#include "model/JsonFields.h"

void FundDayData::loadJson(const Json::Value& day) {
    text = jsonText(day, "str");
    status = claimState(jsonInt(day, "status"));
    goods = loadItemCounts(jsonMember(day, "goods"));
}

void FundGiftData::loadJson(const Json::Value& fund) {
    aid = jsonInt(fund, "aid");
    tab = jsonText(fund, "tab");
    key = jsonText(fund, "key");
    endTime = jsonLong(fund, "timeZone") / 1000;
    status = jsonInt(fund, "status") != 0;
    days.clear();
    for (const Json::Value& day : jsonNumbered(jsonMember(fund, "goods"))) {
        const int place = static_cast<int>(days.size());
        days[place].index = place;
        days[place].loadJson(day);
    }
}

void TimeLimitedFundData::loadJson(const Json::Value& activity) {
    contentSTR = jsonText(activity, "contentSTR");
    loadFundGiftDatas(jsonMember(activity, "goods"));
}

void TimeLimitedFundData::loadFundGiftDatas(const Json::Value& funds) {
    fundGifts.clear();
    // The old funds are already gone, so anything but an array leaves none.
    if (!funds.isArray()) return;
    for (const Json::Value& fund : funds) {
        const int place = static_cast<int>(fundGifts.size());
        fundGifts[place].index = place;
        fundGifts[place].loadJson(fund);
    }
}
