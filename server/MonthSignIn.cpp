// The month event's sign-in. A day counts with the first look at the event's configuration, which every login asks
// for; each reward waits until it is claimed or the round ends.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kRewards = "server_monthSignIn";

Json::Value describeDays(ServerCall& call) {
    const Json::Value& progress = readMonthProgress(call, AC_SIGN);
    Json::Value told;
    told["signNum"] = jsonInt(progress, "days");
    // The list is made before the copying, so that a player without claims gets an empty list and
    // not null.
    told["loginAwardReceive"] = Json::arrayValue;
    for (const Json::Value& day : jsonMember(progress, "claimed")) told["loginAwardReceive"].append(day);
    return told;
}

const ServesMonthActivity signIn(AC_SIGN, [](ServerCall& call) {
    Json::Value& progress = monthProgress(call, AC_SIGN);
    // The stored day keeps further looks on the same day from counting. The days need not follow
    // each other: looks on days 100, 100 and 103 make 2.
    if (jsonLong(progress, "day") != dayOf(call.now)) {
        progress["day"] = Json::Int64(dayOf(call.now));
        countUp(progress, "days");
    }
    // Described after the counting, so that today's reward shows as open at once.
    Json::Value told = describeDays(call);
    told["content"] = "盛会期间，每登录一天可领一份奖励。";
    for (const Json::Value& row : serverTable(kRewards))
        told["Reward"][row["day"].asString()]["goods"] = goodsRecords(goodsOfText(jsonText(row, "goods")));
    return told;
});

const ServesFunction claimDay("treasureLoginAward", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_SIGN)) return Json::Value();
    const int day = jsonInt(call.fields, "gid");
    const Json::Value& reward = serverRow(kRewards, "day", day);
    Json::Value& progress = monthProgress(call, AC_SIGN);
    // With 3 days counted, the rewards 1 to 3 are open, in any order. A day that has no row in the
    // table is refused here too.
    if (reward.isNull() || day > jsonInt(progress, "days")) return call.refuse("登录天数不足。");
    if (jsonIdSet(progress["claimed"]).contains(day)) return call.refuse("奖励已经领取。");
    // Noted before describeDays, so the answer already lists this day as claimed.
    progress["claimed"].append(day);
    Json::Value result = describeDays(call);
    giveGoods(call.player, goodsOfText(jsonText(reward, "goods")), result);
    return result;
});

} // namespace
