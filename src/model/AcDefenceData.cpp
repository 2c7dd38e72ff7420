#include "model/AcDefenceData.h"

#include "model/JsonFields.h"

void AcDefenceData::loadTab(const Json::Value& tabData, int tab) {
    AcLevelData::loadTab(tabData, tab);
    if (const Json::Value& left = jsonMember(tabData, "heroHpArr"); left.isObject())
        history->guardHeroHp[tab] = jsonIds(left);
    if (const Json::Value& left = jsonMember(tabData, "heroMpArr"); left.isObject())
        history->guardHeroMp[tab] = jsonIds(left);
    if (const Json::Value& fallen = jsonMember(tabData, "dealHeroArr"); fallen.isArray())
        history->guardDeadHeroes[tab] = jsonIdSet(fallen);
}

void AcDefenceData::loadCurWarId(const Json::Value& data) {
    levelStatusMap.clear();
    levelPassMap.clear();
    int tab = 0;
    for (const Json::Value& current : jsonNumbered(jsonMember(data, "curWarID"))) {
        const std::map<int, int> wars = jsonIds(jsonMember(current, "warID"));
        markLevels(wars.empty() ? 0 : wars.begin()->second, tab++);
    }
}
