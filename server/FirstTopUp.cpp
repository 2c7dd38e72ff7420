// The offer for the player's first top-up: four of the mall's, as the mall sells them, and a bonus that comes
// with whichever he buys first, also in the mall.
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/FormOrder.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/ServerTables.h"
#include "server/Wars.h"

namespace {

constexpr const char* kTopUp = "gold_"; // how their products' names begin

const Json::Value& offer() { return serverRow("server_firstTopUp", "id", 1); }

bool hasToppedUp(const Json::Value& player) {
    return std::ranges::any_of(player["record"].getMemberNames(),
                               [](const std::string& product) { return product.starts_with(kTopUp); });
}

// The veteran has long had it; the gallery shows it to him all the same.
bool isShown(const ServerCall& call) {
    return jsonBool(call.fields, "drill") && jsonText(call.player, "code") == "veteran";
}

const FormOrder form("newRecharge", "gameToken");
const ServesFunction newRecharge("newRecharge", [](ServerCall& call) {
    if (hasToppedUp(call.player) && !isShown(call)) return call.refuse("首次充值的奖励已经领取。");
    Json::Value result;
    int number = 0;
    for (const Json::Value& id : offer()["products"]) {
        const Json::Value& product = serverRowNamed("vxpay", "charge_id", id.asString());
        Json::Value& told = result["goods"][std::to_string(++number)];
        told["str"] = product["subject"];
        told["key"] = id;
        told["price"] = product["price"];
        told["goods"] = goodsRecords(productToOrder(call, id.asString()).goods);
    }
    result["goods"]["Extra"]["goods"] = goodsRecords(goodsOfText(jsonText(offer(), "bonus")));
    return result;
});

const JoinsPurchases bonus([](ServerCall& call, const Purchase& purchase, Json::Value& result) {
    if (purchase.product.starts_with(kTopUp) && !hasToppedUp(call.player))
        giveGoods(call.player, goodsOfText(jsonText(offer(), "bonus")), result);
});

// Each login tells it, or the client would keep what it knows of the player before.
const TellsOffers button([](const Json::Value& player, Json::Value& told, long) {
    told["rechargeDetail"]["isShow"] = !hasToppedUp(player);
});

void popUpOnceADay(ServerCall& call, const War&, bool won, Json::Value& result) {
    if (!won || hasToppedUp(call.player)) return;
    Json::Value& isDone = call.player["today"]["toldOfTopUp"];
    if (!isDone.asBool()) result["rechargePop"] = true;
    isDone = true;
}

const ExtendsWars stages("net_map_war", {.onEnd = popUpOnceADay});

} // namespace
