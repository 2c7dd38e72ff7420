// Generals who are stationed in a cleared chapter, each in one, raise the levy by their levels.
#include "server/Garrisons.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kChapter = 1;
constexpr int kLevelsOfStep = 10, kGainOfStep = 11, kMostSteps = 14;

// By map id, position to hero id.
std::map<int, std::map<int, int>> garrisonsOf(const Json::Value& player) {
    return jsonIdGroups(jsonMember(jsonMember(player, "collection"), "mapGarrison"));
}

bool hasStarOnEveryStage(const Json::Value& player, int mapId) {
    return std::ranges::all_of(serverTable("net_map_war"), [&](const Json::Value& war) {
        return jsonInt(war, "mapid") != mapId || jsonInt(player["warStar"], war["warid"].asString().c_str()) > 0;
    });
}

const ServesFunction station("AddGarrison", [](ServerCall& call) {
    const int mapId = std::atoi(jsonText(call.fields, "mapID").c_str());
    const Json::Value& map = serverRow("net_map_name", "mapid", mapId);
    const Json::Value wanted = parseJson(jsonText(call.fields, "heroID"));
    if (jsonInt(map, "maptype") != kChapter || !wanted.isArray()) return call.refuse("此处不能驻守。");
    if (!hasStarOnEveryStage(call.player, mapId)) return call.refuse("通关本章全部关卡后才能驻守。");
    if (static_cast<int>(wanted.size()) > jsonInt(map, "hid_num")) return call.refuse("驻守的武将过多。");

    std::set<int> busy;
    for (const auto& [otherMap, heroIds] : garrisonsOf(call.player))
        for (const auto& [_, heroId] : heroIds)
            if (otherMap != mapId) busy.insert(heroId);
    for (const Json::Value& entry : wanted) {
        const int heroId = entry.isInt() ? entry.asInt() : 0;
        const bool isFit =
            findGeneral(call.player, heroId) && jsonInt(serverRow("dic_hero", "hid", heroId), "can_station");
        if (!isFit || !busy.insert(heroId).second) return call.refuse("此武将不能驻守。");
    }
    Json::Value& garrisons = call.player["collection"]["mapGarrison"];
    garrisons[std::to_string(mapId)] = wanted;
    Json::Value result;
    result["mapGarrison"] = garrisons;
    return result;
});

} // namespace

int garrisonGain(const Json::Value& player) {
    int steps = 0;
    for (const auto& [_, heroIds] : garrisonsOf(player))
        for (const auto& [place, heroId] : heroIds)
            if (const Json::Value* general = findGeneral(player, heroId))
                steps += std::clamp((jsonInt(*general, "lv") + kLevelsOfStep - 1) / kLevelsOfStep, 1, kMostSteps);
    return steps * kGainOfStep;
}
