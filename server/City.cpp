// What the home city asks: the levy, and which events are on.
#include "server/City.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/FirstWeek.h"
#include "server/Garrisons.h"
#include "server/LimitedLoop.h"
#include "server/LuckyWheel.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

constexpr int kFirstLevy = 500; // lies there already for whoever has harvested nothing yet

Json::Value event(long end, const char* picture) {
    Json::Value event;
    event["endTime"] = Json::Int64(end);
    event["img"] = picture;
    return event;
}

const ServesFunction harvest("Harvest", [](ServerCall& call) {
    Json::Value result;
    const int stock = levyStock(call.player, call.now);
    if (stock > 0) giveGoods(call.player, {{kSilver, stock}}, result);
    call.player["harvestedAt"] = Json::Int64(call.now);
    result["stock"] = 0;
    return result;
});

} // namespace

// The won stages yield silver by the hour, more with his VIP level and his garrisons, each as
// much as its store holds. What overflows gathers up to a limit of his VIP level.
int levyStock(Json::Value& player, long now) {
    const bool isFirst = jsonLong(player, "harvestedAt") == 0;
    // Where the clock stands before that, it grows from now on.
    const int64_t passed = now - endOfWait(player, isFirst ? "createdAt" : "harvestedAt", 0, now);
    constexpr int kWhole = 10000, kPercent = 100;
    const Json::Value& vip = serverRow("net_vip", "vip_vl", vipLevel(player));
    const int vipGain = jsonInt(vip, "silverProduce") * kPercent;
    const int64_t factor = kWhole + vipGain + garrisonGain(player);
    int64_t stock = isFirst ? kFirstLevy : 0, overflow = 0;
    for (const auto& [warId, stars] : jsonIds(jsonMember(player, "warStar"))) {
        const Json::Value& war = serverRow("net_map_war", "warid", warId);
        const int64_t grown = passed * jsonInt(war, "silverProduce") * factor / (kHour * kWhole);
        const int64_t stored = std::min<int64_t>(grown, jsonInt(war, "inventoryCeiling"));
        stock += stored;
        overflow += grown - stored;
    }
    return static_cast<int>(stock + std::min<int64_t>(overflow, jsonInt(vip, "inventoryCeiling")));
}

void tellEvents(const Json::Value& player, Json::Value& record, long now) {
    const int firstWeek = leftOfFirstWeek(player, now);
    record["newPlayerWeekActivityVerb"]["statu"] = firstWeek > 0 ? 0 : 1;
    record["newPlayerWeekActivityVerb"]["endTime"] = firstWeek;
    record["armsChallenge"] = event(leftOf(kDay, now), "");
    record["mainStartActivity"] = event(static_cast<int>(monthRound(now).end - now), "Icon_monthEvent");
    record["luckyTurntable"] = event(luckyWheelRound(now).end, "Icon_turntable");
}
