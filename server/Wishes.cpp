// The wish pool (server_wishes). A player wishes for five of its goods, and from the next day on each
// day's first visit brings one, in his order. Then he wishes anew.
#include "server/Wishes.h"

#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr const char* kPool = "server_wishes";
constexpr Json::ArrayIndex kWishes = 5;

// The record's "wishes": ids in the "order" in which they come, and the "day" of the last one, or of the choice.
const Json::Value& comingWishes(const Json::Value& player) { return jsonMember(jsonMember(player, "wishes"), "order"); }

bool isDue(const ServerCall& call) {
    return !comingWishes(call.player).empty() && jsonLong(jsonMember(call.player, "wishes"), "day") != dayOf(call.now);
}

std::map<int, int> goodsOfWish(int id) { return goodsOfText(jsonText(serverRow(kPool, "id", id), "goods")); }

void fulfilNext(ServerCall& call, Json::Value& result) {
    Json::Value& wishes = call.player["wishes"];
    Json::Value next;
    wishes["order"].removeIndex(0, &next);
    wishes["day"] = Json::Int64(dayOf(call.now));
    giveGoods(call.player, goodsOfWish(next.asInt()), result);
}

void tellComing(const ServerCall& call, Json::Value& result) {
    result["rewardGoods"] = Json::arrayValue;
    for (const Json::Value& id : comingWishes(call.player))
        result["rewardGoods"].append(goodsRecords(goodsOfWish(id.asInt()))[0]);
}

const ServesFunction visit("getDesireGoods", [](ServerCall& call) {
    Json::Value result;
    if (isDue(call)) fulfilNext(call, result);
    for (const Json::Value& wish : serverTable(kPool))
        result["desireGoods"][wish["id"].asString()] = goodsRecords(goodsOfText(jsonText(wish, "goods")))[0];
    tellComing(call, result);
    return result;
});

const ServesFunction choose("selectDesireGoods", [](ServerCall& call) {
    if (!comingWishes(call.player).empty()) return call.refuse("心愿尚未全部实现。");
    const Json::Value& order = jsonMember(call.fields, "newOrder");
    std::set<int> chosen;
    for (const auto& [id, _] : jsonIdSet(order))
        if (!serverRow(kPool, "id", id).isNull()) chosen.insert(id);
    if (chosen.size() != kWishes || order.size() != kWishes) return call.refuse("请选择五件不同的心愿。");
    call.player["wishes"]["order"] = order;
    call.player["wishes"]["day"] = Json::Int64(dayOf(call.now));
    Json::Value result;
    tellComing(call, result);
    return result;
});

} // namespace

bool isWishWaiting(const ServerCall& call) { return comingWishes(call.player).empty() || isDue(call); }
