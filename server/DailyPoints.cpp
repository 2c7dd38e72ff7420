// The day's tasks (net_daily_active), done after so many "times", and the boxes that their points
// open (server_dailyBoxes).
#include "server/DailyPoints.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

// Turns the day's deeds into points and offers boxes for them. The points are not stored: pointsOf
// works them out from the player's deeds at each call, for the replies as well as for hasDailyBox.
// What is kept is the list of claimed boxes, by id, under the player's "today".
constexpr const char* kTasks = "net_daily_active";
constexpr const char* kBoxes = "server_dailyBoxes";

// Json values are equal only if their types are too, so the id must come from the table's row, as
// the stored ones do, and not from a form's text. A missing list counts as empty.
bool lists(const Json::Value& list, const Json::Value& wanted) {
    return std::find(list.begin(), list.end(), wanted) != list.end();
}

const Json::Value& ofToday(const Json::Value& player, const char* member) {
    return jsonMember(jsonMember(player, "today"), member);
}

// Tasks above the player's level are neither listed nor counted. A task that asks for 3 times
// gives nothing after 2 and all its points after 3.
Json::Value pointsOf(const ServerCall& call) {
    Json::Value result;
    int score = 0;
    for (const Json::Value& task : serverTable(kTasks)) {
        if (jsonInt(call.player, "LV") < jsonInt(task, "level")) continue;
        const bool isDone = deedsDone(call.player, task, roundOf(kDay, call.now)) >= jsonInt(task, "times", 1);
        Json::Value& told = result["curTask"][task["id"].asString()];
        told["status"] = isDone ? 1 : 0;
        told["Type"] = task["type"];
        if (isDone) score += jsonInt(task, "pts");
    }
    result["score"] = score;
    // Set first, so that without claimed boxes an empty list is sent and not null.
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

bool hasDailyBox(const ServerCall& call) {
    const int score = jsonInt(pointsOf(call), "score");
    const Json::Value& boxes = serverTable(kBoxes);
    return std::any_of(boxes.begin(), boxes.end(), [&](const Json::Value& box) {
        return jsonInt(box, "score") <= score && !lists(ofToday(call.player, "dailyBoxes"), box["id"]);
    });
}
