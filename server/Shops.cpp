// The currency shops whose wares never change.
#include "server/Shops.h"

#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Guilds.h"
#include "server/ServerTables.h"

namespace {

constexpr int kMostUnits = 1000; // of one purchase
constexpr int kSoldOnce = 1;     // a "type" of the cross-server shop

Json::Value objectOf(const Json::Value& counts) { return counts.isObject() ? counts : Json::Value(Json::objectValue); }

// --- the shops of a table that the client has too ---------------------------------

// A row's "qty" is a limit for good, its "week" one for the week.
struct TableShop {
    const char* table;
    const char* priceColumn;

    Json::Value& boughtForGood(ServerCall& call) const { return call.player["boughtForGood"][table]; }
    Json::Value& boughtThisWeek(ServerCall& call) const { return call.player["thisWeek"][table]; }

    bool sell(ServerCall& call, Json::Value& weekly, Json::Value& result) const {
        const Json::Value& row = serverRow(table, "good_id", jsonInt(call.fields, "gid"));
        const bool isForGood = jsonInt(row, "qty") > 0;
        const Ware ware{.goodsId = jsonInt(row, "good_id"),
                        .currency = jsonInt(row, "currency"),
                        .price = jsonInt(row, priceColumn),
                        .limit = jsonInt(row, isForGood ? "qty" : "week")};
        return sellWare(call, ware, jsonInt(call.fields, "num"), isForGood ? boughtForGood(call) : weekly, result);
    }

    Json::Value withCounts(ServerCall& call, Json::Value result = {}) const {
        result["buyeds"] = objectOf(boughtThisWeek(call));
        result["uniqueObj"] = objectOf(boughtForGood(call));
        return result;
    }

    Json::Value buy(ServerCall& call) const {
        Json::Value result, spent;
        if (!sell(call, boughtThisWeek(call), result)) return {};
        result.removeMember("consume", &spent);
        for (const Json::Value& price : spent) result["consumeGoodObj"][price["goodID"].asString()] = price["count"];
        return withCounts(call, result);
    }
};

constexpr TableShop kArena{"pvp_shop", "consume"}, kGlorious{"net_honor_shop", "price"},
    kCity{"guogong_shop", "consume"};

const ServesFunction arenaGetShop("arenaGetShop", [](ServerCall& call) { return kArena.withCounts(call); });
const ServesFunction arenaBuyOne("arenaBuyOne", [](ServerCall& call) { return kArena.buy(call); });
const ServesFunction gloriousGetShop("gloriousGetShop", [](ServerCall& call) { return kGlorious.withCounts(call); });
const ServesFunction gloriousBuyOne("gloriousBuyOne", [](ServerCall& call) { return kGlorious.buy(call); });

// The client reads the week's counts from the login's record.
const ServesFunction cityBuyOne("cityBuyOne", [](ServerCall& call) {
    Json::Value result;
    Json::Value& weekly = call.player["weekLimitGoodObj"];
    if (kCity.sell(call, weekly, result)) result["weekLimitGoodObj"] = weekly;
    return result;
});

const ServesFunction highShopBuy("highShopBuy", [](ServerCall& call) {
    if (!jsonBool(call.player, "isHighOpen")) return call.refuse("跨服商店尚未开放。");
    const Json::Value& row = serverRow("net_duiyishop", "goodID", jsonInt(call.fields, "goodID"));
    const Ware ware{.goodsId = jsonInt(row, "goodID"),
                    .count = jsonInt(row, "count"),
                    .currency = jsonInt(row, "consume"),
                    .price = jsonInt(row, "consumeNum"),
                    .limit = jsonInt(row, "type") == kSoldOnce ? 1 : 0};
    Json::Value result;
    sellWare(call, ware, jsonInt(call.fields, "count"), call.player["highShopObj"], result);
    // This shop's screen learns of a price in items only by what is left of them.
    if (result.isMember("consume"))
        result["curCount"][std::to_string(ware.currency)] = countOf(call.player, ware.currency);
    return result;
});

// --- the silver shop ------------------------------------------------------------

const ServesFunction getShopOne("getShopOne", [](ServerCall&) {
    Json::Value result;
    for (const Json::Value& row : serverTable("server_silverShop")) result["dicSign"][row["id"].asString()] = row;
    return result;
});

const ServesFunction buyShopOne("buyShopOne", [](ServerCall& call) {
    const Json::Value& row = serverRow("server_silverShop", "id", jsonInt(call.fields, "gid"));
    const Ware ware{.goodsId = jsonInt(row, "goodID"), .currency = kSilver, .price = jsonInt(row, "price")};
    Json::Value uncounted, result;
    sellWare(call, ware, jsonInt(call.fields, "num"), uncounted, result);
    return result;
});

// --- the guild shop -------------------------------------------------------------

const ServesFunction getGuildShop("getGuildShop", [](ServerCall& call) {
    const Json::Value& bought = jsonMember(jsonMember(call.player, "thisMonth"), "guildShop");
    Json::Value result;
    for (const Json::Value& row : serverTable("server_guildShop")) {
        Json::Value& entry = result["playerGuildShop"][row["id"].asString()] = row;
        entry["left"] = jsonInt(row, "max_qty") - unitsBought(bought, jsonInt(row, "good_id"));
    }
    return result;
});

const ServesFunction buyGuildShopOne("buyGuildShopOne", [](ServerCall& call) {
    const Json::Value* guild = readOwnGuild(call);
    if (!guild) return Json::Value();
    const Json::Value& row = serverRow("server_guildShop", "good_id", jsonInt(call.fields, "gid"));
    if (jsonInt(*guild, "lv") < jsonInt(row, "need_lv")) return call.refuse("军团等级不足。");
    const Ware ware{.goodsId = jsonInt(row, "good_id"),
                    .currency = jsonInt(row, "currency"),
                    .price = jsonInt(row, "consume"),
                    .limit = jsonInt(row, "max_qty")};
    Json::Value result;
    sellWare(call, ware, jsonInt(call.fields, "num"), call.player["thisMonth"]["guildShop"], result);
    return result;
});

} // namespace

int unitsBought(const Json::Value& bought, int goodsId) { return jsonInt(bought, std::to_string(goodsId).c_str()); }

bool sellWare(ServerCall& call, const Ware& ware, int units, Json::Value& bought, Json::Value& result) {
    const auto refuse = [&call](const std::string& reason) {
        call.refuse(reason);
        return false;
    };
    if (serverRow("dic_item", "good_id", ware.goodsId).isNull()) return refuse("没有此商品。");
    if (ware.price < 1) {
        log("%d is for sale without a price", ware.goodsId);
        return refuse("没有此商品。");
    }
    if (units < 1 || units > kMostUnits) return refuse("购买数量有误。");
    const int total = unitsBought(bought, ware.goodsId) + units;
    if (ware.limit > 0 && total > ware.limit) return refuse("已达购买上限。");
    const int64_t price = int64_t{ware.price} * units;
    if (price > INT_MAX || !payGoods(call.player, {{ware.currency, static_cast<int>(price)}}, result))
        return refuse(jsonText(serverRow("dic_item", "good_id", ware.currency), "name") + "不足。");
    if (ware.limit > 0) bought[std::to_string(ware.goodsId)] = total;
    giveGoods(call.player, {{ware.goodsId, ware.count * units}}, result);
    return true;
}

bool ownsGoods(const Json::Value& player, int goodsId) {
    const Json::Value& items = jsonMember(player, "goods");
    return countOf(player, goodsId) > 0 || std::any_of(items.begin(), items.end(), [goodsId](const Json::Value& item) {
               return jsonInt(item, "goodID") == goodsId;
           });
}
