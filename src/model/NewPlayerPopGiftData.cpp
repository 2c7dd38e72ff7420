/*
 * Loads the packs offered to new players; both kinds share loadGift() and differ in whether
 * loading alone asks for the pop-up.
 */
#include "model/NewPlayerPopGiftData.h"

#include "model/History.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"

bool NewPlayerPopGiftData::isSold() const { return history->playerInfo->purchaseRecord.contains(key); }

void NewPlayerPopGiftData::loadGift(const Json::Value& gift) {
    key = jsonText(gift, "key");
    goods = loadItemCounts(jsonMember(gift, "goods"));
    // Comes in milliseconds.
    endTime = jsonLong(gift, "timeZone") / 1000;
}

void NewPlayerWarPopGiftData::loadJson(const Json::Value& gift) {
    loadGift(gift);
    // Loading again also withdraws a pop-up that was asked for before.
    needPop = false;
}

void NewPlayerLoginPopGiftData::loadJson(const Json::Value& gift) {
    loadGift(gift);
    needPop = true;
}
