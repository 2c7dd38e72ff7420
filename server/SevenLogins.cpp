// The seven logins of the welfare hub: a reward for each day on which the player signs in, from his first one on.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Offers.h"

namespace {

int daysSignedIn(const ServerCall& call, const Activity& activity) {
    return jsonInt(jsonMember(call.player, "activitySignObj"), std::to_string(activity.id).c_str());
}

std::map<int, int> claimedOf(const ServerCall& call, const Activity& activity) {
    return jsonIdSet(jsonMember(progressOf(call, activity), "claimed"));
}

int isDue(const ServerCall& call, const ActivityRow& row) {
    return row.id <= daysSignedIn(call, row.activity) && !claimedOf(call, row.activity).contains(row.id) ? 1 : 0;
}

Json::Value describe(const ServerCall&, const Activity& activity) {
    Json::Value days(Json::arrayValue);
    for (const ActivityRow& row : rowsOf(activity))
        days.append(goodsRecords(goodsOfText(jsonText(row.design, "goods")))[0])["id"] = row.id;
    return days;
}

const ServesActivity logins(ActivityType::sevenLogins,
                            {.earned = isDue,
                             .hasOwnFunctions = true,
                             .ownEntry = {ActivityType::sevenLogins, "sevenLoginActivitie", describe}});

void tellState(const ServerCall& call, const Activity& activity, Json::Value& result) {
    const bool isOver = call.now >= activity.round.end; // he can still claim
    result["endDate"] = Json::Int64((activity.round.end + (isOver ? kDaysForClaims * kDay : 0)) * 1000);
    result["loginNum"] = daysSignedIn(call, activity);
    result["received"] = Json::arrayValue;
    for (const auto& [day, _] : claimedOf(call, activity)) result["received"].append(day);
}

const ServesFunction getStatus("getSevenLoginStatu", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::sevenLogins);
    if (!activity) return call.refuse(kOfferIsOver);
    Json::Value result;
    tellState(call, activity, result);
    return result;
});

const ServesFunction claimAll("batchSevenLogin", [](ServerCall& call) {
    const Activity activity = runningOfType(call, ActivityType::sevenLogins);
    if (!activity) return call.refuse(kOfferIsOver);
    std::map<int, int> goods;
    for (const ActivityRow& row : rowsOf(activity)) {
        if (!isDue(call, row)) continue;
        for (const auto& [goodsId, count] : goodsOfText(jsonText(row.design, "goods"))) goods[goodsId] += count;
        progressOf(call, activity)["claimed"].append(row.id);
    }
    if (goods.empty()) return call.refuse("没有可以领取的奖励。");
    Json::Value result;
    giveGoods(call.player, goods, result);
    tellState(call, activity, result);
    return result;
});

} // namespace
