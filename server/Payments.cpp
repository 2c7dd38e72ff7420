// What is sold for real money. No payment service stands behind this server, so it takes
// the client's word: an order is paid when the client has asked for it a few times, or
// at once with a store's receipt. A paid order is credited once, however often it is asked for.
#include "model/JsonFields.h"
#include "server/FormOrder.h"
#include "server/Offers.h"
#include "server/Products.h"
#include "server/Secrets.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

// The client reads these numbers. An order that isn't in the record is told as closed.
enum Status { kNotPaid = 0, kPaid = 1, kClosed = 2 };

constexpr int kAsksUntilPaid = 3;
constexpr size_t kOrderBytes = 12;
constexpr size_t kMostUnpaidOrders = 20;
constexpr size_t kLongestPayType = 40;
// Some have the channel's number behind them.
constexpr const char* kPayTypes[] = {"Win32PAY",  "WXPAY",      "ALIPAY",    "YIJIEPAY",  "QUICKPAY",
                                     "XIAOQIPAY", "TOUTIAOPAY", "HUAWEIPAY", "GOOGLEPAY", "IOSPAY"};

const FormOrder createForm("createOrder", "gameToken&payType&id&packageName");
const FormOrder statusForm("getOrderStatus", "gameToken&payID");
const FormOrder verifyForm("huaweiVerifyPay", "gameToken&purchaseToken&productId&orderId&accountFlag");

// A beginning is enough, for the channel's number that may follow. The length is limited because
// the text is stored with the order.
bool isPayType(const std::string& name) {
    return name.size() <= kLongestPayType &&
           std::ranges::any_of(kPayTypes, [&name](const char* known) { return name.starts_with(known); });
}

// Orders that nobody pays would fill the record: the oldest make room.
void dropUnpaidOrders(Json::Value& orders) {
    // Sorted by the order's running number, as the ids are random and say nothing about age.
    // Closed orders count as unpaid here; paid ones stay.
    std::set<std::pair<int, std::string>> unpaid;
    for (const std::string& id : orders.getMemberNames())
        if (jsonInt(orders[id], "status") != kPaid) unpaid.emplace(jsonInt(orders[id], "number"), id);
    // Stops at 19, so that with the order about to be added there are 20 at most.
    while (unpaid.size() >= kMostUnpaidOrders) {
        orders.removeMember(unpaid.begin()->second);
        unpaid.erase(unpaid.begin());
    }
}

// Makes room first, so the new order can't be the one that is dropped. The product is stored by
// name and looked up again when it is credited; just the choice and the refusal are kept as they
// are now.
std::string addOrder(ServerCall& call, const std::string& name, const Product& product, const std::string& payType) {
    Json::Value& player = call.player;
    dropUnpaidOrders(player["orders"]);
    player["ordersMade"] = jsonInt(player, "ordersMade") + 1;
    const std::string id = randomHex(kOrderBytes);
    Json::Value& order = player["orders"][id];
    order["number"] = player["ordersMade"];
    order["product"] = name;
    order["payType"] = payType;
    order["status"] = kNotPaid;
    if (!product.choice.isNull()) order["choice"] = product.choice;
    // Only a purchase that was already paid at the store gets here with a refusal. The order
    // remembers it, and credit passes it on to givePurchase.
    if (!product.refusal.empty()) order["isRefused"] = true;
    return id;
}

// Null when the player has none of that number.
Json::Value* findOrder(ServerCall& call, const std::string& id) {
    Json::Value& orders = call.player["orders"];
    // The test comes first because operator[] would create an empty order of that number.
    return orders.isMember(id) ? &orders[id] : nullptr;
}

// Can be called again for the same order: "isCredited" keeps the goods from being given twice,
// while the totals are told each time. It is apart from the status, because huaweiVerifyPay marks
// an order as paid before anything has been given.
Json::Value credit(ServerCall& call, Json::Value& order) {
    Json::Value result;
    if (!jsonBool(order, "isCredited"))
        givePurchase(call, {jsonText(order, "product"), jsonMember(order, "choice")}, jsonBool(order, "isRefused"),
                     result);
    order["status"] = kPaid;
    order["isCredited"] = true;
    for (const char* total : {"vip", "record", "ykTime", "activities", "activitySignObj"})
        result[total] = call.player[total];
    tellOffers(call.player, result, call.now);
    return result;
}

Json::Value createOrder(ServerCall& call) {
    const std::string name = jsonText(call.fields, "id"), payType = jsonText(call.fields, "payType");
    // Both refusals come before addOrder, so a refused request leaves no order behind.
    const Product product = productToOrder(call, name);
    if (!product.refusal.empty()) return call.refuse(product.refusal);
    if (!isPayType(payType)) return call.refuse("不支持此支付方式。");
    Json::Value result;
    result["payID"] = addOrder(call, name, product, payType);
    return result;
}

const ServesFunction create("createOrder", createOrder);

const ServesFunction check("checkOrder", [](ServerCall& call) {
    Json::Value result = createOrder(call);
    // createOrder returns its refusal as a value too, so the code tells whether an order was made.
    if (call.refusalCode == 0) result["ok"] = true;
    return result;
});

const ServesFunction getStatus("getOrderStatus", [](ServerCall& call) {
    Json::Value* order = findOrder(call, jsonText(call.fields, "payID"));
    Json::Value result;
    result["status"] = order ? jsonInt(*order, "status") : kClosed;
    // Each question counts as one ask. The first two answer "not paid"; the third marks the order
    // as paid and goes on to the credit below in the same call. Huawei orders don't count, as
    // huaweiVerifyPay marks them.
    if (order && jsonInt(*order, "status") == kNotPaid && jsonText(*order, "payType") != "HUAWEIPAY") {
        (*order)["asks"] = jsonInt(*order, "asks") + 1;
        if (jsonInt(*order, "asks") >= kAsksUntilPaid) (*order)["status"] = kPaid;
    }
    if (order && jsonInt(*order, "status") == kPaid) {
        // The credit's result replaces the whole answer, so the status has to be set again.
        result = credit(call, *order);
        result["status"] = kPaid;
    }
    if (call.fields.isMember("msg")) result["msg"] = call.fields["msg"];
    return result;
});

// The client gives up an order. An unknown one is passed over without a refusal. Once closed, it
// is no longer paid by asking or by a receipt.
const ServesFunction setStatus("setOrderStatus", [](ServerCall& call) {
    Json::Value* order = findOrder(call, jsonText(call.fields, "payID"));
    if (order && jsonInt(*order, "status") == kPaid) return call.refuse("此订单已经支付。");
    if (order) (*order)["status"] = kClosed;
    return Json::Value(Json::objectValue);
});

// Each purchase pays one order: the one that it paid before, the one that it names, or a new
// one. Another player's stays as it is until he comes.
const ServesFunction verify("huaweiVerifyPay", [](ServerCall& call) {
    const std::string token = jsonText(call.fields, "purchaseToken"), product = jsonText(call.fields, "productId");
    if (token.empty()) return call.refuse("支付凭证有误。");
    // The hash is the key under "purchases": it has a fixed length however long the token is, and
    // the token itself isn't kept. The same token finds its order again and changes nothing.
    const std::string proof = sha256Hex(token);
    std::string id = jsonText(call.player["purchases"], proof.c_str());
    if (id.empty()) {
        id = jsonText(call.fields, "orderId");
        const Json::Value* named = findOrder(call, id);
        // Returns before the purchase is noted, so the token remains free for the player whose
        // order it is.
        if (!id.empty() && !named) return Json::Value(Json::objectValue);
        // The named order serves only if it is still to be paid and for the same product. With no
        // name, a paid order or another product, a new order is made, so that one order never
        // stands for two purchases.
        if (!named || jsonInt(*named, "status") == kPaid || jsonText(*named, "product") != product) {
            if (serverRowNamed("vxpay", "charge_id", product).isNull()) return call.refuse("没有此商品。");
            // A refusal doesn't stop this order, unlike in createOrder, since the store has
            // already sold the product.
            id = addOrder(call, product, productToOrder(call, product), "HUAWEIPAY");
        }
        call.player["purchases"][proof] = id;
        // Only marks the order as paid. The goods come when the client next calls getOrderStatus
        // with the "payID" from this answer.
        call.player["orders"][id]["status"] = kPaid;
    }
    Json::Value result;
    result["payID"] = id;
    result["msg"] = call.fields["msg"];
    return result;
});

Json::Value checkReceipt(ServerCall& call) {
    Json::Value* order = findOrder(call, jsonText(call.fields, "payID"));
    // Needs an order that isn't closed, with both a receipt and a "tid" that aren't empty. One
    // that is already paid passes too and gets its totals again, so a client that missed the
    // answer can repeat the call.
    const bool isPaid = order && jsonInt(*order, "status") != kClosed && !jsonText(call.fields, "receipt").empty() &&
                        !jsonText(call.fields, "tid").empty();
    Json::Value result;
    if (isPaid) result = credit(call, *order);
    result["isTrue"] = isPaid ? 1 : 0;
    return result;
}

// Two names for the same function.
const ServesFunction newReceipt("newIOSPay", checkReceipt);
const ServesFunction oldReceipt("iosPayIsTrue", checkReceipt);

} // namespace
