// The task guide. A task's progress is read off the player's record, by the "goal" of its row
// in dic_manual and that goal's "of", or by the "deed" that it counts; only the claims are stored.
#include "model/JsonFields.h"
#include "server/Achievements.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr const char* kTasks = "dic_manual";
constexpr const char* kClaims = "modelTasksClaimed";
enum { kInProgress, kClaimable, kClaimed };

template <class Test>
int countIf(const Json::Value& list, Test holds) {
    return static_cast<int>(std::count_if(list.begin(), list.end(), holds));
}

int highest(const Json::Value& list, const char* member) {
    int most = 0;
    for (const Json::Value& one : list) most = std::max(most, jsonInt(one, member));
    return most;
}

int starsOf(const Json::Value& player, int) {
    int stars = 0;
    for (const auto& [_, ofStage] : jsonIds(player["warStar"])) stars += ofStage;
    return stars;
}

int stagesWon(const Json::Value& player, int mapKind) {
    return countIf(player["firstKillArr"], [mapKind](const Json::Value& id) {
        const War war = War::find(id.asInt());
        return war.table == "net_map_war" && jsonInt(war.map(), "maptype") == mapKind;
    });
}

int scenesWon(const Json::Value& player, int) {
    return countIf(player["firstKillArr"],
                   [](const Json::Value& id) { return War::find(id.asInt()).table == "net_story_war"; });
}

int treasuresOf(const Json::Value& player, int) {
    return countIf(player["goods"], [](const Json::Value& item) {
        return jsonInt(serverRow("dic_item", "good_id", jsonInt(item, "goodID")), "treasure") > 0;
    });
}

int itemsWorn(const Json::Value& player, int) {
    return countIf(player["goods"], [](const Json::Value& item) { return jsonInt(item, "heroID") > 0; });
}

int generalsFrom(const Json::Value& player, int level) {
    return countIf(player["heroes"], [level](const Json::Value& general) { return jsonInt(general, "lv") >= level; });
}

const std::map<std::string, int (*)(const Json::Value& player, int of)> kGoals = {
    {"stages", stagesWon},
    {"stars", starsOf},
    {"scenes", scenesWon},
    {"generals", generalsFrom},
    {"treasures", treasuresOf},
    {"worn", itemsWorn},
    {"goods", countOf},
    {"level", [](const Json::Value& player, int) { return jsonInt(player, "LV"); }},
    {"power", [](const Json::Value& player, int) { return totalPower(player); }},
    {"grade", [](const Json::Value& player, int) { return highest(player["heroes"], "quality"); }},
    {"strength", [](const Json::Value& player, int) { return highest(player["goods"], "goodSTlv"); }},
};

int progressOf(const Json::Value& player, const Json::Value& task) {
    if (task.isMember("deed")) return deedsDone(player, jsonText(task, "deed"));
    const auto goal = kGoals.find(jsonText(task, "goal"));
    return goal == kGoals.end() ? 0 : goal->second(player, jsonInt(task, "of"));
}

int stateOf(const Json::Value& player, const Json::Value& task) {
    if (jsonIdSet(player[kClaims]).count(jsonInt(task, "id"))) return kClaimed;
    return progressOf(player, task) >= jsonInt(task, "task") ? kClaimable : kInProgress;
}

Json::Value forEachTask(const Json::Value& player, int (*value)(const Json::Value&, const Json::Value&)) {
    Json::Value values(Json::objectValue);
    for (const Json::Value& task : serverTable(kTasks))
        values[std::to_string(jsonInt(task, "id"))] = value(player, task);
    return values;
}

const ServesFunction tellTasks("getModelTaskData", [](ServerCall& call) {
    Json::Value result;
    result["data"] = forEachTask(call.player, stateOf);
    result["taskInfo"] = forEachTask(call.player, progressOf);
    return result;
});

const ServesFunction payTask("getModelTaskReward", [](ServerCall& call) {
    const Json::Value& task = serverRow(kTasks, "id", jsonInt(call.fields, "id"));
    if (task.isNull()) return call.refuse("没有此任务。");
    const int state = stateOf(call.player, task);
    if (state != kClaimable) return call.refuse(state == kClaimed ? "奖励已经领取。" : "任务尚未完成。");
    call.player[kClaims].append(task["id"]);
    Json::Value result;
    giveGoods(call.player, goodsOfText(jsonText(task, "goods")), result);
    result["data"] = forEachTask(call.player, stateOf);
    return result;
});

} // namespace
