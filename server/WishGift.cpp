// The wish of the activity hub: whoever pays the row's amount on a day gets one of its ten prizes, by lot among those
// that he hasn't had yet. After the tenth they begin anew.
#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/Mail.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Settlements.h"
#include "server/Treasures.h"

namespace {

const Json::Value& design() { return serverRow("server_activities", "type", ActivityType::wishGift); }
const Json::Value& prizes() { return design()["rows"][0]["goods"]; }
std::string activityId() { return std::to_string(jsonInt(design(), "id")); }

const Json::Value& wishesOf(const Json::Value& player) {
    return jsonMember(jsonMember(player, "activityProgress"), activityId().c_str());
}

bool isPaidOn(const Json::Value& player, long day) {
    return fenPaidOn(player, day, day) >= jsonInt(design()["rows"][0], "fen");
}
bool isClaimedOn(const Json::Value& player, long day) { return jsonLong(wishesOf(player), "day") == day; }

// When all are taken, the present day still shows them so.
std::map<int, int> takenPrizes(const Json::Value& player, long day) {
    const std::map<int, int> taken = jsonIdSet(jsonMember(wishesOf(player), "taken"));
    return taken.size() < prizes().size() || isClaimedOn(player, day) ? taken : std::map<int, int>();
}

std::map<int, int> drawPrize(Json::Value& player, long day) {
    const std::map<int, int> taken = takenPrizes(player, day);
    const Json::Value& prize =
        drawRow(prizes(), [&taken](const Json::Value& each) { return taken.contains(jsonInt(each, "id")) ? 0 : 1; });
    Json::Value& wishes = player["activityProgress"][activityId()];
    if (taken.empty()) wishes["taken"] = Json::arrayValue;
    wishes["taken"].append(prize["id"]);
    wishes["day"] = Json::Int64(day);
    return {{jsonInt(prize, "goodID"), jsonInt(prize, "count")}};
}

// Also a claim's reply says it.
void tellState(ServerCall& call, const Activity&, Json::Value& result) {
    const long today = dayOf(call.now);
    result["money"] = fenPaidOn(call.player, today, today);
    result["received"] = !isClaimedOn(call.player, today);
    result["activitiesJson"]["1"] = Json::arrayValue;
    for (const auto& [id, _] : takenPrizes(call.player, today)) result["activitiesJson"]["1"].append(id);
}

Json::Value claim(ServerCall& call, const ActivityRow& row) {
    const long today = dayOf(call.now);
    if (isClaimedOn(call.player, today)) return call.refuse("今日的心愿已经实现。");
    if (!isPaidOn(call.player, today)) return call.refuse("今日充值尚未达到要求。");
    Json::Value result;
    giveGoods(call.player, drawPrize(call.player, today), result);
    tellState(call, row.activity, result);
    return result;
}

const ServesActivity wish(ActivityType::wishGift, {.earned =
                                                       [](const ServerCall& call, const ActivityRow& row) {
                                                           const long today = dayOf(call.now);
                                                           const bool isDue = isPaidOn(call.player, today) &&
                                                                              !isClaimedOn(call.player, today);
                                                           return timesClaimed(call.player, row) + (isDue ? 1 : 0);
                                                       },
                                                   .state = tellState,
                                                   .claim = claim});

const SettlesRounds days("wishGift", kDay, [](World& world, const Round& over, long now) {
    const long day = dayOf(over.start);
    for (const Json::Value* player : world.players()) {
        if (!isOpenTo(*player, design()) || !isPaidOn(*player, day) || isClaimedOn(*player, day)) continue;
        Json::Value& changed = *world.changePlayer(jsonText(*player, "code"));
        sendMail(changed, {"每日心愿", "昨日的心愿尚未领取，奖励请查收。", drawPrize(changed, day)}, now);
    }
});

} // namespace
