#include "server/Products.h"

#include "data/Bounds.h"
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/DaySums.h"
#include "server/ServerTables.h"

namespace {

constexpr int kFenForVipExp = 10, kFenForGold = 10;

struct Seller {
    FindsProduct find;
    TakesPurchase whenPaid;
};

std::vector<Seller>& sellers() {
    static std::vector<Seller> all;
    return all;
}

std::vector<TakesPurchase>& joining() {
    static std::vector<TakesPurchase> all;
    return all;
}

// Null where nobody sells it.
const Seller* findSeller(const ServerCall& call, const std::string& id, Product& product) {
    for (const Seller& seller : sellers()) {
        std::optional<Product> found = seller.find(call, id);
        if (!found) continue;
        product = std::move(*found);
        return &seller;
    }
    return nullptr;
}

void countPayment(ServerCall& call, int fen) {
    Json::Value& player = call.player;
    player["vip"] = boundedCount(jsonInt(player, "vip") + fen / kFenForVipExp);
    player["fenPaid"] = boundedCount(fenPaid(player) + fen);
    addToDay(player["fenPaidOn"], dayOf(call.now), fen);
}

} // namespace

SellsProducts::SellsProducts(FindsProduct find, TakesPurchase whenPaid) {
    sellers().push_back({std::move(find), std::move(whenPaid)});
}

JoinsPurchases::JoinsPurchases(TakesPurchase whenPaid) { joining().push_back(std::move(whenPaid)); }

int timesSold(const Json::Value& player, const std::string& id, long round) {
    const Json::Value& sold = jsonMember(jsonMember(player, "sold"), id.c_str());
    return jsonLong(sold, "round") == round ? jsonInt(sold, "count") : 0;
}

void countSale(Json::Value& player, const std::string& id, long round) {
    const int times = timesSold(player, id, round) + 1;
    Json::Value& sold = player["sold"][id];
    sold["count"] = times;
    sold["round"] = Json::Int64(round);
}

std::string whyNotSold(const Json::Value& player, const std::string& id, const Product& product) {
    if (!product.refusal.empty()) return product.refusal;
    return product.limit > 0 && timesSold(player, id, product.round) >= product.limit ? "已达到购买上限。" : "";
}

int fenPaid(const Json::Value& player) { return jsonInt(player, "fenPaid"); }

int fenPaidOn(const Json::Value& player, long firstDay, long lastDay) {
    return sumOfDays(jsonMember(player, "fenPaidOn"), firstDay, lastDay);
}

Product productToOrder(const ServerCall& call, const std::string& id) {
    Product product;
    const bool isSold = !serverRowNamed("vxpay", "charge_id", id).isNull() && findSeller(call, id, product);
    product.refusal = isSold ? whyNotSold(call.player, id, product) : "没有此商品。";
    return product;
}

void givePurchase(ServerCall& call, const Purchase& purchase, bool isRefused, Json::Value& result) {
    const std::string& id = purchase.product;
    const int fen = jsonInt(serverRowNamed("vxpay", "charge_id", id), "price");
    Product product;
    const Seller* seller = isRefused ? nullptr : findSeller(call, id, product);
    product.refusal.clear();
    if (seller && whyNotSold(call.player, id, product).empty()) {
        giveGoods(call.player, product.goods, result);
        if (seller->whenPaid) seller->whenPaid(call, purchase, result);
        for (const TakesPurchase& whenPaid : joining()) whenPaid(call, purchase, result);
        countSale(call.player, id, product.round);
        countUp(call.player["record"], id);
    } else {
        giveGoods(call.player, {{kGold, fen / kFenForGold}}, result);
    }
    countPayment(call, fen);
}
