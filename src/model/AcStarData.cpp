#include "model/AcStarData.h"

#include "model/JsonFields.h"

void AcStarData::loadTab(const Json::Value& tabData, int tab) {
    AcLevelData::loadTab(tabData, tab);
    int total = 0;
    for (const auto& [level, warId] : levelWarIdMap[tab])
        total += levelStarMap[tab][level] = jsonCount(jsonMember(tabData, "war_star"), std::to_string(warId).c_str());
    for (const int stars : boxStars) boxStatusMap[tab][stars] = stars > total ? kNotReached : kClaimable;
    markClaimed(jsonMember(tabData, "reward_star"), tab);
}

void AcStarData::markClaimed(const Json::Value& stars, int tab) {
    for (const auto& [threshold, _] : jsonIdSet(stars)) boxStatusMap[tab][threshold] = kClaimed;
}
