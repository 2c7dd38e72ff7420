// What a VIP level brings beside its privileges: a gift for gold, once, and the week's gold.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Mail.h"
#include "server/Offers.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

const Json::Value& levelRow(int vip) { return serverRow("net_vip", "vip_vl", vip); }

const ServesFunction buyGift("buyVipGifts", [](ServerCall& call) {
    const int vip = jsonInt(call.fields, "vip"), price = jsonInt(levelRow(vip), "buygold");
    // A level without a priced gift ends here, so that nothing is handed out for 0 gold.
    if (price < 1) return call.refuse("没有此礼包。");
    if (vip > vipLevel(call.player)) return call.refuse("贵族等级不足。");
    Json::Value& bought = call.player["vipGifts"];
    if (jsonIdSet(bought).contains(vip)) return call.refuse("此礼包已经购买。");
    Json::Value result;
    // The payment is the last check, so no later one can refuse after the gold is gone.
    if (!payGoods(call.player, {{kGold, price}}, result)) return call.refuse("元宝不足。");
    giveGoods(call.player, goodsOfText(jsonText(levelRow(vip), "buyList")), result);
    bought.append(vip);
    result["vipGifts"] = bought;
    return result;
});

const JoinsLogins weekGold([](Json::Value& player, Json::Value&, long now) {
    const int gold = jsonInt(levelRow(vipLevel(player)), "weekGold");
    // Leaves the week's flag unset, so whoever reaches a paying level later in the week still gets
    // its gold.
    if (gold < 1) return;
    Json::Value& isPaid = player["thisWeek"]["vipGold"];
    if (isPaid.asBool()) return;
    // One payment for the week: a higher level reached afterwards does not bring the difference
    // while the flag stands.
    isPaid = true;
    sendMail(player, {"贵族每周元宝", "本周的贵族元宝已送到，请主公查收。", {{kGold, gold}}}, now);
});

} // namespace
