// The month event's shop, which sells for the event's coins. Its counts end with the round.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"
#include "server/Shops.h"

namespace {

constexpr const char* kShop = "server_monthShop";

// The currency is the same for every row, and a row without a count sells a single piece.
Ware wareOf(const Json::Value& row) {
    return {.goodsId = jsonInt(row, "goodID"),
            .count = jsonInt(row, "count", 1),
            .currency = kMonthCoin,
            .price = jsonInt(row, "price"),
            .limit = jsonInt(row, "limit")};
}

// The counts are looked up by goods id but told by row id, so two rows with the same goods would
// show the same number.
Json::Value boughtByEntry(ServerCall& call) {
    Json::Value counts(Json::objectValue);
    for (const Json::Value& row : serverTable(kShop))
        counts[row["id"].asString()] = unitsBought(monthProgress(call, AC_SHOP), jsonInt(row, "goodID"));
    return counts;
}

const ServesMonthActivity shop(AC_SHOP, [](ServerCall& call) {
    Json::Value told;
    for (const Json::Value& row : serverTable(kShop)) {
        const Ware ware = wareOf(row);
        Json::Value& entry = told["goods"][row["id"].asString()];
        entry["goods"] = goodsRecords({{ware.goodsId, ware.count}});
        entry["consume"] = goodsRecords({{ware.currency, ware.price}});
        // This carries the purchase limit; exchangeShop tells the units already bought under the
        // same row id.
        entry["time"] = ware.limit;
    }
    told["exchangeShop"] = boughtByEntry(call);
    told["titleImg"] = "month_shop_title";
    told["bgImg"] = "month_shop_about";
    told["content"] = "用盛会中所得的信物换取奖励。\n每期限购，本期结束后信物作废。";
    return told;
});

const ServesFunction buy("treasureShopExchange", [](ServerCall& call) {
    if (!admitsMonthCall(call, AC_SHOP)) return Json::Value();
    const Ware ware = wareOf(serverRow(kShop, "id", jsonInt(call.fields, "gid")));
    Json::Value result;
    // The sale gets the same progress that boughtByEntry reads, which is how a purchase shows up
    // in the counts told below.
    if (!sellWare(call, ware, jsonInt(call.fields, "num"), monthProgress(call, AC_SHOP), result)) return Json::Value();
    // The pop-up only books what it is told of.
    result.removeMember("consume");
    // With the price removed, the client learns its coins from this count, so it has to be read
    // after the sale.
    tellCount(call.player, kMonthCoin, result);
    result["shopExchange"] = boughtByEntry(call);
    return result;
});

} // namespace
