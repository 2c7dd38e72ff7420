#include "server/Wounds.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"

bool carryWounds(ServerCall& call, const Json::Value& progress, const std::vector<int>& team, Json::Value& result) {
    const std::map<int, int> fallen = jsonIdSet(jsonMember(progress, "dealHeroArr"));
    if (std::any_of(team.begin(), team.end(), [&fallen](int heroId) { return fallen.count(heroId); })) {
        call.refuse("阵亡的武将不能再出战。");
        return false;
    }
    for (const char* member : {"heroHpArr", "heroMpArr"}) {
        const Json::Value& left = jsonMember(progress, member);
        result[member] = left.isObject() ? left : Json::Value(Json::objectValue);
    }
    return true;
}

// The report names only those whose figures have changed.
void noteWounds(ServerCall& call, Json::Value& progress) {
    for (const auto& [reported, kept] : {std::pair{"hurtHeroHpArr", "heroHpArr"}, {"hurtHeroMpArr", "heroMpArr"}})
        for (const auto& [heroId, left] : jsonIds(jsonMember(call.fields, reported)))
            if (findGeneral(call.player, heroId)) progress[kept][std::to_string(heroId)] = std::max(left, 0);
    Json::Value& fallen = progress["dealHeroArr"] = Json::arrayValue;
    for (const auto& [heroId, hp] : jsonIds(jsonMember(progress, "heroHpArr")))
        if (hp == 0) fallen.append(heroId);
}
