/*
 * Reads each tab that the server has opened, together with the enemies, their effects and the
 * price of a reset.
 */
#include "model/AcBreakData.h"

#include "model/JsonFields.h"

void AcBreakData::loadTab(const Json::Value& tabData, int tab) {
    tabOpenMap[tab] = tabData.isObject();
    if (!tabOpenMap[tab]) return;
    setTabSelectedIndex(tab);
    AcLevelData::loadTab(tabData, tab);
    loadEffect(tabData);
    const Json::Value& price = jsonMember(tabData, "consume");
    // Without a price in the data the former one stays.
    if (!price.isArray() || price.empty()) return;
    consumeGoodId = jsonInt(price[0], "goodID");
    consumeCount = jsonCount(price[0], "count");
}

void AcBreakData::loadEffect(const Json::Value& data) {
    // Other enemies don't wear the treasures of the former ones.
    if (jsonMember(data, "enemy_hero").isArray()) enemies.goods = Json::arrayValue;
    enemies.load(data);
    // Later sides overwrite earlier ones, so the last side with effects is shown, with its last
    // effect.
    for (const auto& [side, seids] : enemies.warSeids) {
        if (seids.empty()) continue;
        warSeidCamp = side;
        warSeidId = seids.rbegin()->second;
    }
}
