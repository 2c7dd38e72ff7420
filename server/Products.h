#pragma once

#include "server/ServerFunctions.h"

#include <optional>

// What is sold for real money: the products of vxpay, which has the prices. The file of the
// feature that sells some of them signs them in:
//
//     const SellsProducts packs([](const ServerCall& call, const std::string& id) -> std::optional<Product> {
//         const Json::Value& pack = serverRowNamed("server_packs", "name", id);
//         if (pack.isNull()) return std::nullopt; // another's
//         return Product{.refusal = call.now < endOf(pack) ? "" : "活动已经结束。",
//                        .limit = 1,
//                        .round = weekOf(call.now),
//                        .goods = goodsOfText(jsonText(pack, "goods"))};
//     });
//
// It is asked when an order is made, before the money, and again when the order is paid: then
// `refusal` no longer counts, but the limit does, since other orders may have been paid
// meanwhile. So tell of a product also when its offer is over: without a seller an open order
// can only be paid back.
struct Product {
    std::string refusal; // why the caller can't buy it now; empty when he can
    int limit = 0;       // how often in a round; 0: as often as he likes
    long round = 0;      // the count begins anew with another: dayOf, weekOf, the id of an activity's round
    std::map<int, int> goods;
    Json::Value choice; // what the player chose beforehand: the order keeps this copy for its payment
};

// A payment as it is credited. The player's "record" has the former purchases only, by product.
struct Purchase {
    std::string product;
    Json::Value choice; // as it was when the order was made
};

using FindsProduct = std::function<std::optional<Product>(const ServerCall& call, const std::string& id)>;
// What the client books goes into the result, which has the product's goods already.
using TakesPurchase = std::function<void(ServerCall& call, const Purchase& purchase, Json::Value& result)>;

struct SellsProducts {
    // whenPaid: what a purchase does besides giving the goods.
    SellsProducts(FindsProduct find, TakesPurchase whenPaid = nullptr);
};

// For what comes along with purchases that others sell, such as the bonus of a first top-up.
struct JoinsPurchases {
    JoinsPurchases(TakesPurchase whenPaid);
};

// How often the player has had it in that round. Whoever sells the same for gold too counts that here.
int timesSold(const Json::Value& player, const std::string& id, long round);
void countSale(Json::Value& player, const std::string& id, long round);
// Why he can't have it, be it over its limit; empty when he can.
std::string whyNotSold(const Json::Value& player, const std::string& id, const Product& product);

// In fen: all that the player has ever paid ("fenPaid"), and what he has paid on those days of
// dayOf ("fenPaidOn", a sum of DaySums.h). Never read this from "vip", which goods raise as well.
int fenPaid(const Json::Value& player);
int fenPaidOn(const Json::Value& player, long firstDay, long lastDay);

// --- for Payments.cpp ---------------------------------------------------------

// With every reason against it in `refusal`.
Product productToOrder(const ServerCall& call, const std::string& id);
// Gives what has been paid for. What can't be had any more, because another open order was
// paid first, comes back as gold of the same worth; so does what `isRefused`: a store reported
// the payment, and no order could have been made for it.
void givePurchase(ServerCall& call, const Purchase& purchase, bool isRefused, Json::Value& result);
