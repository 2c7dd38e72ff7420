// The calendar of 28 days (server_signIn), one for each day on which the player came.
#include "server/SignIn.h"

#include "model/JsonFields.h"
#include "server/Activities.h"
#include "server/Belongings.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kCalendar = "server_signIn";

// The client doubles the calendar by itself, but books today's reward as it comes.
std::map<int, int> rewardOf(const Json::Value& player, const Json::Value& day) {
    std::map<int, int> goods = goodsOfText(jsonText(day, "goods"));
    const int doubleFrom = jsonInt(day, "vip");
    if (doubleFrom > 0 && vipLevel(player) >= doubleFrom)
        for (auto& [goodsId, count] : goods) count *= 2;
    return goods;
}

void payDay(ServerCall& call, Json::Value& result) {
    const Json::Value& calendar = serverTable(kCalendar);
    const int days = jsonInt(call.player, "signNum");
    call.player["signNum"] = days + 1;
    call.player["today"]["isSigned"] = true;
    const std::map<int, int> goods =
        rewardOf(call.player, calendar[static_cast<Json::ArrayIndex>(days) % calendar.size()]);
    Json::Value untold; // the client adds "today" to what it has
    giveGoods(call.player, goods, untold);
    result["today"] = goodsRecords(goods);
    countSignIn(call.player, call.now);
}

} // namespace

void signIn(ServerCall& call, Json::Value& result) {
    if (!hasSignedIn(call.player)) payDay(call, result);
    result["signNum"] = call.player["signNum"];
    for (const Json::Value& day : serverTable(kCalendar)) {
        Json::Value& told = result["dicSign"][std::to_string(jsonInt(day, "day"))];
        told = goodsRecords(goodsOfText(jsonText(day, "goods")))[0];
        told["vip"] = jsonInt(day, "vip");
    }
}

bool hasSignedIn(const Json::Value& player) { return jsonBool(jsonMember(player, "today"), "isSigned"); }
