#include "model/AcLevelData.h"

#include "model/JsonFields.h"

void AcLevelData::loadJson(const Json::Value& data) {
    setLevelType(kind);
    resetData();
    for (const auto& [tab, warIds] : wars) levelWarIdMap[tab] = warIds;
    for (const auto& [tab, title] : titles) {
        tabTitleMap[tab] = title;
        loadTab(jsonMember(data, std::to_string(tab + 1).c_str()), tab);
    }
}

void AcLevelData::resetData() {
    tabTitleMap.clear();
    levelWarIdMap.clear();
    levelStatusMap.clear();
    levelPassMap.clear();
}

bool AcLevelData::isTabOpen(int tab) const {
    const auto found = tabOpenMap.find(tab);
    return found == tabOpenMap.end() || found->second;
}

void AcLevelData::loadTab(const Json::Value& tabData, int tab) {
    markLevels(jsonInt(jsonMember(tabData, "curWarID"), "warID"), tab);
}

void AcLevelData::markLevels(int currentWar, int tab) {
    bool isPassed = true;
    for (const auto& [level, warId] : levelWarIdMap[tab]) {
        levelStatusMap[tab][level] = isPassed ? kOpen : kLocked;
        if (warId == currentWar) {
            levelSelectedMap[tab] = level;
            isPassed = false;
        }
        levelPassMap[tab][level] = isPassed;
        levelStarMap[tab][level] = 0;
    }
}
