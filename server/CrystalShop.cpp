// The crystal shop, in the tabs of the treasure hunt. A row without a "qty" is an outfit, which
// is sold to who has none; any other "qty" is the week's limit, 0 for none.
#include "model/JsonFields.h"
#include "server/FormOrder.h"
#include "server/ServerTables.h"
#include "server/Shops.h"

namespace {

constexpr const char* kTable = "server_crystalShop";

bool isOwnedOutfit(const Json::Value& row, const Json::Value& player) {
    return !jsonMember(row, "qty").isInt() && ownsGoods(player, jsonInt(row, "good_id"));
}

// What "unique" names is sold out; the currency shop reads the number as what has been bought.
Json::Value withCounts(const Json::Value& player, Json::Value result) {
    const Json::Value& bought = jsonMember(player["thisWeek"], "crystalShop");
    result["buyeds"] = bought;
    result["unique"] = Json::Value(Json::objectValue);
    for (const Json::Value& row : serverTable(kTable)) {
        const std::string goods = row["good_id"].asString();
        const int limit = jsonInt(row, "qty"), count = jsonInt(bought, goods.c_str());
        if (isOwnedOutfit(row, player)) result["unique"][goods] = 1;
        if (limit > 0 && count >= limit) result["unique"][goods] = count;
    }
    return result;
}

const ServesFunction getCrystalShop("getCrystalShop", [](ServerCall& call) {
    Json::Value result;
    for (const Json::Value& row : serverTable(kTable))
        result["net_zhuanpan_shop"][jsonInt(row, "tab")]["list"].append(row);
    return withCounts(call.player, result);
});

// Only the currency shops' screen names a quantity.
const FormOrder buyForm("buyCrystalShop", "gameToken&id");

const ServesFunction buyCrystalShop("buyCrystalShop", [](ServerCall& call) {
    const Json::Value& row = serverRow(kTable, "id", jsonInt(call.fields, "id"));
    if (isOwnedOutfit(row, call.player)) return call.refuse("已拥有此时装。");
    const Ware ware{.goodsId = jsonInt(row, "good_id"),
                    .currency = jsonInt(row, "currency"),
                    .price = jsonInt(row, "consume"),
                    .limit = jsonInt(row, "qty", 1)};
    Json::Value result;
    sellWare(call, ware, jsonInt(call.fields, "num", 1), call.player["thisWeek"]["crystalShop"], result);
    return withCounts(call.player, result);
});

} // namespace
