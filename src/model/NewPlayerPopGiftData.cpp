#include "model/NewPlayerPopGiftData.h"

#include "model/JsonFields.h"

void NewPlayerPopGiftData::loadGift(const Json::Value& gift) {
    key = jsonText(gift, "key");
    goods = loadItemCounts(jsonMember(gift, "goods"));
    endTime = jsonLong(gift, "timeZone") / 1000;
}

void NewPlayerWarPopGiftData::loadJson(const Json::Value& gift) {
    loadGift(gift);
    needPop = false;
}

void NewPlayerLoginPopGiftData::loadJson(const Json::Value& gift) {
    loadGift(gift);
    needPop = true;
}
