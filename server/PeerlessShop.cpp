// Generals and outfits at a discount: eight offers a day, drawn among those that the player lacks.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Treasures.h"

namespace {

constexpr const char* kTable = "server_peerless";
constexpr size_t kOffers = 8;
constexpr int kFen = 100, kGoldForYuan = 10;

enum Type { kGeneral = 1, kOutfit };
enum State { kForSale, kHad };

// The general whom the item brings, or 0 when it is an outfit.
int generalOf(const Json::Value& row) {
    return jsonInt(serverRow("dic_item", "good_id", jsonInt(row, "goodID")), "heroid");
}

// A general is sought among the player's generals by his hero, an outfit among his goods by its
// item.
bool hasIt(const Json::Value& player, const Json::Value& row) {
    if (const int heroId = generalOf(row); heroId > 0) return findGeneral(player, heroId);
    return std::ranges::any_of(player["goods"],
                               [&row](const Json::Value& item) { return item["goodID"] == row["goodID"]; });
}

void drawOffers(Json::Value& player) {
    Json::Value lacking = Json::arrayValue;
    for (const Json::Value& row : serverTable(kTable))
        if (!hasIt(player, row)) lacking.append(row);
    Json::Value& offers = player["peerless"]["rows"] = Json::arrayValue;
    // One row is drawn at a time, with equal chances, and then taken out of those that remain, so
    // no offer comes twice. A player who lacks only five gets five offers, and one who lacks none
    // an empty list.
    while (!lacking.empty() && offers.size() < kOffers) {
        const int id = jsonInt(drawRow(lacking, [](const Json::Value&) { return 1; }), "id");
        offers.append(id);
        Json::Value rest = Json::arrayValue;
        for (const Json::Value& row : lacking)
            if (jsonInt(row, "id") != id) rest.append(row);
        lacking = rest;
    }
}

// Those of the day's that are left.
bool isOnSale(const ServerCall& call, const Json::Value& row) {
    const Json::Value& today = jsonMember(call.player, "peerless");
    // The day is compared because the rows of an earlier day stay in the record until the shop is
    // opened again. Having the item ends its sale, which also limits each offer to one purchase.
    return jsonLong(today, "day") == dayOf(call.now) &&
           jsonIdSet(jsonMember(today, "rows")).contains(jsonInt(row, "id")) && !hasIt(call.player, row);
}

// Gold, or whole yuan for what has a product.
Json::Value describeOffer(const Json::Value& player, const Json::Value& row) {
    const std::string product = jsonText(row, "name");
    // "worth" is in gold, so for a product it is turned into yuan, 10 gold each, to be comparable
    // with the price.
    const int worth = jsonInt(row, "worth") / (product.empty() ? 1 : kGoldForYuan);
    const int price = product.empty() ? jsonInt(row, "price")
                                      : jsonInt(serverRowNamed("vxpay", "charge_id", product), "price") / kFen;
    Json::Value told;
    told["id"] = std::to_string(jsonInt(row, "id"));
    told["goodID"] = row["goodID"];
    told["count"] = 1;
    told["type"] = generalOf(row) > 0 ? kGeneral : kOutfit;
    told["originalGold"] = worth;
    told["gold"] = price;
    // The percentage taken off. A worth of 3000 gold is 300 yuan; at a price of 198 that is 100 -
    // 19800 / 300 = 34. Multiplying by 100 first matters, as 198 / 300 would be 0 in whole
    // numbers.
    told["discount"] = 100 - 100 * price / worth;
    told["key"] = product;
    told["statu"] = hasIt(player, row) ? kHad : kForSale;
    return told;
}

const ServesFunction getShop("unparalleledGetShop", [](ServerCall& call) {
    Json::Value& today = call.player["peerless"];
    // Draws at the first visit of a day and keeps the rows after that, so opening the shop again
    // doesn't bring others.
    if (jsonLong(today, "day") != dayOf(call.now)) {
        today["day"] = Json::Int64(dayOf(call.now));
        drawOffers(call.player);
    }
    Json::Value result;
    result["time"] = Json::Int64(roundOf(kDay, call.now).end * 1000);
    result["curShop"] = Json::objectValue;
    int position = 0;
    // The keys count from 1. What was bought today keeps its place and is told as had, because the
    // state is worked out anew at each visit.
    for (const Json::Value& id : today["rows"])
        result["curShop"][std::to_string(++position)] = describeOffer(call.player, serverRow(kTable, "id", id.asInt()));
    return result;
});

const ServesFunction buy("unparalleledShopBuy", [](ServerCall& call) {
    const Json::Value& row = serverRow(kTable, "id", jsonInt(call.fields, "id"));
    // A row with a "name" is sold for money through the product below, so gold can't buy it.
    if (row.isNull() || row.isMember("name") || !isOnSale(call, row)) return call.refuse("此商品已经下架。");
    Json::Value result;
    if (!payGoods(call.player, {{kGold, jsonInt(row, "price")}}, result)) return call.refuse("元宝不足。");
    giveGoods(call.player, {{jsonInt(row, "goodID"), 1}}, result);
    return result;
});

const SellsProducts forMoney([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
    const Json::Value& row = serverRowNamed(kTable, "name", id);
    if (row.isNull()) return std::nullopt;
    // The product is found even when it isn't among today's offers, and then carries the refusal.
    return Product{
        .refusal = isOnSale(call, row) ? "" : kOfferIsOver, .limit = 1, .goods = {{jsonInt(row, "goodID"), 1}}};
});

} // namespace
