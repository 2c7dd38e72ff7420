// The bounty, an activity of type 18. Its "tasks" bring points ("exp") as soon as "sum" of their deed are
// done: on one day with "form" 0, in the whole round with 1. Points open the rows. Each has a reward for
// everybody, and "passGoods" for those who have bought the round's pass.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Deeds.h"
#include "server/Products.h"
#include "server/Settlements.h"

namespace {

constexpr const char* kPass = "bounty_pass";

bool isBounty(const Activity& activity) { return jsonInt(*activity.design, "type") == ActivityType::bounty; }

bool hasPass(const Json::Value& player, const Activity& activity) { return timesSold(player, kPass, activity.id) > 0; }

// --- tasks --------------------------------------------------------------------

bool isDaily(const Json::Value& task) { return jsonInt(task, "form") == 0; }

std::vector<Json::Value> tasksOf(const ServerCall& call, const Activity& activity) {
    std::vector<Json::Value> tasks;
    for (const Json::Value& task : jsonMember(*activity.design, "tasks"))
        if (jsonInt(call.player, "LV") >= jsonInt(task, "level")) tasks.push_back(task);
    return tasks;
}

int countFor(const ServerCall& call, const Activity& activity, const Json::Value& task) {
    return deedsDone(call.player, task, isDaily(task) ? roundOf(kDay, call.now) : activity.round);
}

// Where the progress lists the tasks that have paid: each day has a list of its own.
std::string periodOf(const ServerCall& call, const Json::Value& task) {
    return isDaily(task) ? std::to_string(dayOf(call.now)) : "round";
}

bool hasPaid(const ServerCall& call, const Activity& activity, const Json::Value& task) {
    const Json::Value& paid = jsonMember(progressOf(call, activity), "paid");
    return jsonIdSet(jsonMember(paid, periodOf(call, task).c_str())).contains(jsonInt(task, "id"));
}

const FollowsDeeds addPoints([](ServerCall& call) {
    for (const Activity& activity : runningActivities(call)) {
        if (!isBounty(activity) || call.now >= activity.round.end) continue;
        for (const Json::Value& task : tasksOf(call, activity)) {
            if (countFor(call, activity, task) < jsonInt(task, "sum") || hasPaid(call, activity, task)) continue;
            Json::Value& progress = progressOf(call, activity);
            progress["paid"][periodOf(call, task)].append(task["id"]);
            countUp(progress, "score", jsonInt(task, "exp"));
        }
    }
});

void tellTasks(const ServerCall& call, const Activity& activity, Json::Value& result) {
    for (const char* list : {"dayStatu", "changeStatu"}) result[list] = Json::arrayValue;
    for (const Json::Value& task : tasksOf(call, activity)) {
        const std::string id = task["id"].asString(), type = task["type"].asString();
        Json::Value& told = result["active_task"][id];
        for (const char* member : {"type", "sum", "exp", "form", "text"}) told[member] = task[member];
        result[isDaily(task) ? "dayTask" : "changeTask"][type] = countFor(call, activity, task);
        if (hasPaid(call, activity, task)) result[isDaily(task) ? "dayStatu" : "changeStatu"].append(id);
    }
}

// --- rewards --------------------------------------------------------------------

// The client knows the second reward by its type, and the pass by the rows' product.
void describeRewards(Json::Value& told) {
    for (Json::Value goods : goodsRecords(goodsOfText(jsonText(told, "passGoods")))) {
        goods["type"] = 1;
        told["goods"].append(goods);
    }
    told.removeMember("passGoods");
    told["name"] = kPass;
}

int rewardsEarned(const Json::Value& player, const ActivityRow& row) {
    const bool isReached = jsonInt(progressOf(player, row.activity), "score") >= jsonInt(row.design, "price");
    return isReached ? 1 + hasPass(player, row.activity) : 0;
}

// The free reward comes first.
void giveRewards(ServerCall& call, const ActivityRow& row, int times, Json::Value& result) {
    const int claimed = timesClaimed(call.player, row);
    std::map<int, int> goods;
    for (int reward = claimed; reward < claimed + times; ++reward)
        for (const auto& [goodsId, count] : goodsOfText(jsonText(row.design, reward == 0 ? "goods" : "passGoods")))
            goods[goodsId] += count;
    giveGoods(call.player, goods, result);
}

void tellState(ServerCall& call, const Activity& activity, Json::Value& result) {
    result["endTime"] = Json::Int64(activity.round.end);
    result["type"] = hasPass(call.player, activity) ? 1 : 0;
    result["score"] = jsonInt(progressOf(call, activity), "score");
    tellTasks(call, activity, result);
}

const ServesActivity
    bounty(ActivityType::bounty,
           {.earned = [](const ServerCall& call, const ActivityRow& row) { return rewardsEarned(call.player, row); },
            .give = giveRewards,
            .state = tellState,
            .claimsName = "status",
            .describe = describeRewards});

// What the pass brings has been paid for; what everybody gets lapses.
const SettlesRounds weeks("bounty", kWeek, [](World& world, const Round& over, long now) {
    constexpr int kBoth = 2;
    const auto unclaimed = [](const Json::Value& player, const ActivityRow& row) {
        const bool isDue = rewardsEarned(player, row) == kBoth && timesClaimed(player, row) < kBoth;
        return isDue ? jsonText(row.design, "passGoods") : "";
    };
    mailUnclaimed(world, over, ActivityType::bounty, unclaimed, now);
});

// Once a round; the next one needs another.
const SellsProducts passes([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    if (id != kPass) return std::nullopt;
    for (const Activity& activity : runningActivities(call))
        if (isBounty(activity))
            return Product{
                .refusal = call.now < activity.round.end ? "" : "活动已经结束。", .limit = 1, .round = activity.id};
    return std::nullopt;
});

} // namespace
