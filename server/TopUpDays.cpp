// The continuous top-up: each row is a daily amount, with a reward for the first, the second and every further day
// of the week on which the player has paid it. They need not follow each other.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"

namespace {

enum Status { kOutOfReach, kWithinReach, kClaimable, kClaimed };

bool isPaidOn(const Json::Value& player, const ActivityRow& row, long day) {
    return fenPaidOn(player, day, day) >= jsonInt(row.design, "fen");
}

int daysPaid(const Json::Value& player, const ActivityRow& row) {
    int days = 0;
    for (long day = dayOf(row.activity.round.start); day < dayOf(row.activity.round.end); ++day)
        if (isPaidOn(player, row, day)) ++days;
    return days;
}

std::map<int, int> claimedOf(const Json::Value& progress, const ActivityRow& row) {
    return jsonIdSet(jsonMember(progress, std::to_string(row.id).c_str()));
}

Status statusOf(const ServerCall& call, const ActivityRow& row, int reward) {
    const int days = daysPaid(call.player, row);
    if (claimedOf(progressOf(call, row.activity), row).contains(reward)) return kClaimed;
    if (reward <= days) return kClaimable;
    const bool isNext = reward == days + 1 && !isPaidOn(call.player, row, dayOf(call.now));
    return isNext ? kWithinReach : kOutOfReach;
}

int hasClaimable(const ServerCall& call, const ActivityRow& row) {
    const int rewards = static_cast<int>(row.design["days"].size());
    for (int reward = 1; reward <= rewards; ++reward)
        if (statusOf(call, row, reward) == kClaimable) return 1;
    return 0;
}

const ServesActivity topUps(ActivityType::topUpDays, {.earned = hasClaimable, .hasOwnFunctions = true});

const ServesFunction getRechargeStatus("getRechargeStatus", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::topUpDays);
    if (!activity) return call.refuse(kOfferIsOver);
    Json::Value result;
    Json::Value& told = result["activities"];
    told["contentSTR"] = (*activity.design)["text"];
    told["timezone"] = Json::Int64(activity.round.end * 1000);
    for (const ActivityRow& row : rowsOf(activity)) {
        Json::Value& tier = told["goods"][std::to_string(row.id)];
        tier["price"] = row.design["fen"];
        tier["str"] = row.design["str"];
        int reward = 0;
        for (const Json::Value& goods : row.design["days"]) {
            Json::Value& day = tier["goods"][std::to_string(++reward)];
            day["str"] = std::string(Fmt("累计充值%d天", reward));
            day["goods"] = goodsRecords(goodsOfText(goods.asString()));
            day["status"] = statusOf(call, row, reward);
        }
    }
    return result;
});

const ServesFunction getActivitiesItem("getActivitiesItem", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::topUpDays);
    if (!activity || activity.id != jsonInt(call.fields, "aid")) return call.refuse(kOfferIsOver);
    const std::vector<ActivityRow> rows = rowsOf(activity);
    const auto row = std::ranges::find(rows, jsonInt(call.fields, "tab"), &ActivityRow::id);
    const int reward = jsonInt(call.fields, "gid");
    if (row == rows.end() || reward < 1 || reward > static_cast<int>(row->design["days"].size()))
        return call.refuse("没有此奖励。");
    const Status status = statusOf(call, *row, reward);
    if (status != kClaimable) return call.refuse(status == kClaimed ? "奖励已经领取。" : "尚未达成领取条件。");
    progressOf(call, activity)[std::to_string(row->id)].append(reward);
    Json::Value result;
    giveGoods(call.player, goodsOfText(row->design["days"][reward - 1].asString()), result);
    return result;
});

const SettlesRounds weeks("topUpDays", kWeek, [](World& world, const Round& over, long now) {
    const auto unclaimed = [](const Json::Value& player, const ActivityRow& row) {
        const std::map<int, int> claimed = claimedOf(progressOf(player, row.activity), row);
        const int reached = std::min<int>(daysPaid(player, row), row.design["days"].size());
        std::string goods;
        for (int reward = 1; reward <= reached; ++reward)
            if (!claimed.contains(reward)) goods += row.design["days"][reward - 1].asString() + "|";
        return goods;
    };
    mailUnclaimed(world, over, ActivityType::topUpDays, unclaimed, now);
});

} // namespace
