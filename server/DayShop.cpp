// The day shop: each player's own stock, drawn from the shelves of server_dayShop every day and at a refresh for gold.
// Its ids are never used again, so an order for goods that have gone is refused.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/Deeds.h"
#include "server/ServerTables.h"
#include "server/Shops.h"
#include "server/Treasures.h"

namespace {

// By the number of refreshes that are left: the first of the day is the cheapest.
constexpr int kRefreshCosts[] = {0, 80, 60, 40, 20, 10};
constexpr int kRefreshesADay = std::ssize(kRefreshCosts) - 1;
constexpr int kOneBargainIn = 5, kBargainPercent = 70;

// Of a shelf with "keepsakes" nobody needs two.
std::vector<int> candidatesOf(const Json::Value& shelf, const Json::Value& player) {
    std::vector<int> goodsIds;
    for (const Json::Value& goodsId : shelf["goods"])
        if (!jsonInt(shelf, "keepsakes") || !ownsGoods(player, goodsId.asInt())) goodsIds.push_back(goodsId.asInt());
    return goodsIds;
}

Json::Value offerOf(const Json::Value& shelf, int goodsId, int id) {
    const bool isBargain = rollBelow(kOneBargainIn) == 0;
    const int price = jsonInt(shelf, "gold");
    Json::Value offer;
    offer["id"] = std::to_string(id);
    offer["goodID"] = goodsId;
    offer["count"] = jsonInt(shelf, "count");
    offer["gold"] = isBargain ? price * kBargainPercent / 100 : price;
    offer["isDiscount"] = isBargain ? 0 : 1; // the client marks those with 0
    offer["statu"] = 0;
    if (jsonInt(shelf, "special")) offer["special"] = 1;
    return offer;
}

// The client shows the offers in the order of their names.
void restock(Json::Value& player) {
    Json::Value stock(Json::objectValue);
    int lastId = jsonInt(player, "lastDayShopId");
    for (const Json::Value& shelf : serverTable("server_dayShop")) {
        std::vector<int> candidates = candidatesOf(shelf, player);
        for (int place = 0; place < jsonInt(shelf, "places") && !candidates.empty(); ++place) {
            const auto drawn = candidates.begin() + rollBelow(static_cast<int>(candidates.size()));
            const std::string name = Fmt("%02d", static_cast<int>(stock.size()) + 1);
            stock[name] = offerOf(shelf, *drawn, ++lastId);
            candidates.erase(drawn);
        }
    }
    player["lastDayShopId"] = lastId;
    player["today"]["dayShop"] = stock;
}

Json::Value& stockOf(Json::Value& player) {
    if (!player["today"].isMember("dayShop")) restock(player);
    return player["today"]["dayShop"];
}

int refreshesLeft(const Json::Value& player) { return kRefreshesADay - jsonInt(player["today"], "dayShopRefreshes"); }

// The same stock for the older screen, which knows its goods by their ids and buys one of each a day. By
// "curTime" it tells which stock it has seen.
std::string stampOf(const Json::Value& player) { return std::to_string(jsonInt(player, "lastDayShopId")); }

void tellOlderScreen(const Json::Value& player, const Json::Value& stock, Json::Value& result) {
    result["curTime"] = stampOf(player);
    result["curRefreshNum"] = kRefreshesADay - refreshesLeft(player);
    for (int left = kRefreshesADay; left > 0; --left) result["refreshGoldArray"].append(kRefreshCosts[left]);
    result["goods"] = result["dayGoods"] = Json::arrayValue;
    for (const Json::Value& offer : stock) {
        Json::Value& goods = result["goods"].append(Json::objectValue);
        goods["id"] = std::atoi(jsonText(offer, "id").c_str());
        goods["good_id"] = offer["goodID"];
        goods["prize"] = offer["gold"];
        goods["qty"] = 1;
        if (jsonInt(offer, "statu") != 0) result["dayGoods"].append(offer["goodID"]);
    }
}

Json::Value withShop(ServerCall& call, Json::Value result = {}) {
    result["dayShop"] = stockOf(call.player);
    result["dayAutoTime"] = leftOf(kDay, call.now);
    result["dayRefreshCount"] = refreshesLeft(call.player);
    for (const int cost : kRefreshCosts) result["consume"].append(cost);
    tellOlderScreen(call.player, result["dayShop"], result);
    return result;
}

const ServesFunction dayGetShop("dayGetShop", [](ServerCall& call) { return withShop(call); });

const ServesFunction dayShopRefresh("dayShopRefresh", [](ServerCall& call) {
    const int left = refreshesLeft(call.player);
    if (left <= 0) return call.refuse("今日刷新次数已用完。");
    Json::Value result;
    if (!payGoods(call.player, {{kGold, kRefreshCosts[left]}}, result)) return call.refuse("元宝不足。");
    call.player["today"]["dayShopRefreshes"] = kRefreshesADay - left + 1;
    restock(call.player);
    return withShop(call, result);
});

const ServesFunction dayShopBuy("dayShopBuy", [](ServerCall& call) {
    Json::Value& stock = stockOf(call.player);
    const bool isOlderScreen = call.fields.isMember("goodID");
    if (isOlderScreen && std::to_string(jsonInt(call.fields, "lastTime")) != stampOf(call.player)) {
        Json::Value result = withShop(call);
        result["isUpdate"] = true;
        return result;
    }
    const int id = jsonInt(call.fields, "id"), goodsId = jsonInt(call.fields, "goodID");
    const auto offer = std::find_if(stock.begin(), stock.end(), [&](const Json::Value& each) {
        return isOlderScreen ? jsonInt(each, "goodID") == goodsId : jsonText(each, "id") == std::to_string(id);
    });
    if (offer == stock.end()) return call.refuse("商店已刷新，此商品已下架。");
    if (jsonInt(*offer, "statu") != 0) return call.refuse("此商品已购买。");
    const Ware ware{jsonInt(*offer, "goodID"), jsonInt(*offer, "count"), kGold, jsonInt(*offer, "gold")};
    Json::Value uncounted, result;
    if (!sellWare(call, ware, 1, uncounted, result)) return result;
    (*offer)["statu"] = 1;
    countDeed(call.player, "buyInDayShop");
    result["dayShop"] = stock;
    result["nextRefreshTime"] = leftOf(kDay, call.now);
    result["curTime"] = stampOf(call.player);
    return result;
});

} // namespace
