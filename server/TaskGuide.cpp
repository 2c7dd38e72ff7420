// The task guide: the tasks of dic_manual, each done once. Only the claims are stored.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kTasks = "dic_manual";
constexpr const char* kClaims = "modelTasksClaimed";
enum { kInProgress, kClaimable, kClaimed };

int stateOf(const Json::Value& player, const Json::Value& task) {
    if (jsonIdSet(player[kClaims]).count(jsonInt(task, "id"))) return kClaimed;
    return deedsDone(player, task) >= jsonInt(task, "task") ? kClaimable : kInProgress;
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
    result["taskInfo"] = forEachTask(call.player, deedsDone);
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
