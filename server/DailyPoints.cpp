// The day's tasks (net_daily_active) and the boxes that their points open (server_dailyBoxes).
// A task is done after so many "times": granted calls of one of its "calls", or victories on
// maps of one of its "maptypes".
#include "server/DailyPoints.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr const char* kTasks = "net_daily_active";
constexpr const char* kBoxes = "server_dailyBoxes";

bool lists(const Json::Value& list, const Json::Value& wanted) {
    return std::find(list.begin(), list.end(), wanted) != list.end();
}

const Json::Value& ofToday(const Json::Value& player, const char* member) {
    return jsonMember(jsonMember(player, "today"), member);
}

int timesDone(const Json::Value& player, const Json::Value& task) {
    int times = jsonInt(ofToday(player, "dailyTasks"), task["id"].asString().c_str());
    const Json::Value& victories = jsonMember(player, "todayPlayNumObj");
    for (auto each = victories.begin(); each != victories.end(); ++each)
        if (const War war = War::find(std::atoi(each.name().c_str()));
            war && lists(task["maptypes"], jsonInt(war.map(), "maptype")))
            times += jsonInt(*each, "num");
    return times;
}

Json::Value pointsOf(const ServerCall& call) {
    Json::Value result;
    int score = 0;
    for (const Json::Value& task : serverTable(kTasks)) {
        if (jsonInt(call.player, "LV") < jsonInt(task, "level")) continue;
        const bool isDone = timesDone(call.player, task) >= jsonInt(task, "times", 1);
        Json::Value& told = result["curTask"][task["id"].asString()];
        told["status"] = isDone ? 1 : 0;
        told["Type"] = task["type"];
        if (isDone) score += jsonInt(task, "pts");
    }
    result["score"] = score;
    result["status"] = Json::Value(Json::arrayValue);
    for (const Json::Value& box : ofToday(call.player, "dailyBoxes")) result["status"].append(box);
    return result;
}

const ServesFunction tell("getScoreActivity", [](ServerCall& call) {
    Json::Value result = pointsOf(call);
    for (const Json::Value& box : serverTable(kBoxes)) {
        Json::Value& told = result["reward"][box["id"].asString()];
        told["score"] = box["score"];
        told["goods"] = goodsRecords(goodsOfText(jsonText(box, "goods")));
    }
    result["time"] = leftOf(kDay, call.now);
    return result;
});

const ServesFunction claim("rewardScoreActivity", [](ServerCall& call) {
    const Json::Value& box = serverRow(kBoxes, "id", jsonInt(call.fields, "id"));
    if (box.isNull()) return call.refuse("没有此宝箱。");
    if (lists(ofToday(call.player, "dailyBoxes"), box["id"])) return call.refuse("奖励已经领取。");
    call.player["today"]["dailyBoxes"].append(box["id"]);
    Json::Value result = pointsOf(call);
    if (jsonInt(result, "score") < jsonInt(box, "score")) return call.refuse("积分不足。");
    giveGoods(call.player, goodsOfText(jsonText(box, "goods")), result);
    return result;
});

} // namespace

void countDailyTasks(Json::Value& player, const std::string& function) {
    for (const Json::Value& task : serverTable(kTasks)) {
        if (!lists(task["calls"], function)) continue;
        Json::Value& times = player["today"]["dailyTasks"][task["id"].asString()];
        times = times.asInt() + 1;
    }
}
