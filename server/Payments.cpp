// What is sold for real money. No payment service stands behind this server, so it takes
// the client's word: an order is paid when the client has asked for it a few times, or
// at once with a store's receipt. A paid order is credited once, however often it is asked for.
#include "model/JsonFields.h"
#include "server/Clock.h"
#include "server/FormOrder.h"
#include "server/Mall.h"
#include "server/Secrets.h"
#include "server/ServerFunctions.h"
#include "server/ServerTables.h"

namespace {

enum Status { kNotPaid = 0, kPaid = 1, kClosed = 2 };

constexpr int kAsksUntilPaid = 3;
constexpr size_t kOrderBytes = 12;
constexpr int kFenForVipExp = 10;

const std::map<std::string, int> kCardDays = {{"card_month", 30}, {"card_life", 36500}};

const FormOrder createForm("createOrder", "gameToken&payType&id&packageName");
const FormOrder statusForm("getOrderStatus", "gameToken&payID");
const FormOrder verifyForm("huaweiVerifyPay", "gameToken&purchaseToken&productId&orderId&accountFlag");

const Json::Value& productOf(const std::string& id) { return serverRowNamed("vxpay", "charge_id", id); }

std::string addOrder(ServerCall& call, const std::string& product, const std::string& payType) {
    const std::string id = randomHex(kOrderBytes);
    Json::Value& order = call.player["orders"][id];
    order["product"] = product;
    order["payType"] = payType;
    order["status"] = kNotPaid;
    return id;
}

// Null when the player has none of that number.
Json::Value* findOrder(ServerCall& call, const std::string& id) {
    Json::Value& orders = call.player["orders"];
    return orders.isMember(id) ? &orders[id] : nullptr;
}

// Limits were checked when the order was made: what has been paid for is never refused.
void giveProduct(ServerCall& call, const std::string& id, Json::Value& result) {
    Json::Value& player = call.player;
    deliverMallProduct(call, id, result);
    player["vip"] = jsonInt(player, "vip") + jsonInt(productOf(id), "price") / kFenForVipExp;
    player["record"][id] = jsonInt(player["record"], id.c_str()) + 1;
    const auto card = kCardDays.find(id);
    if (card == kCardDays.end()) return;
    const int64_t begins = std::max<int64_t>(call.now * 1000, jsonLong(player["ykTime"], id.c_str()));
    player["ykTime"][id] = Json::Int64(begins + card->second * kDay * 1000);
}

Json::Value credit(ServerCall& call, Json::Value& order) {
    Json::Value result;
    if (!jsonBool(order, "isCredited")) giveProduct(call, jsonText(order, "product"), result);
    order["status"] = kPaid;
    order["isCredited"] = true;
    for (const char* total : {"vip", "record", "ykTime"}) result[total] = call.player[total];
    return result;
}

Json::Value createOrder(ServerCall& call) {
    const std::string product = jsonText(call.fields, "id"), payType = jsonText(call.fields, "payType");
    if (productOf(product).isNull()) return call.refuse("没有此商品。");
    if (payType.empty()) return call.refuse("不支持此支付方式。");
    if (const char* refusal = mallRefusal(call, product)) return call.refuse(refusal);
    if (!isMallProduct(product) && jsonInt(call.player["record"], product.c_str()) > 0)
        return call.refuse("此商品只能购买一次。");
    Json::Value result;
    result["payID"] = addOrder(call, product, payType);
    return result;
}

const ServesFunction create("createOrder", createOrder);

const ServesFunction check("checkOrder", [](ServerCall& call) {
    Json::Value result = createOrder(call);
    if (call.refusalCode == 0) result["ok"] = true;
    return result;
});

const ServesFunction getStatus("getOrderStatus", [](ServerCall& call) {
    Json::Value* order = findOrder(call, jsonText(call.fields, "payID"));
    Json::Value result;
    result["status"] = order ? jsonInt(*order, "status") : kClosed;
    if (order && jsonInt(*order, "status") == kNotPaid && jsonText(*order, "payType") != "HUAWEIPAY") {
        (*order)["asks"] = jsonInt(*order, "asks") + 1;
        if (jsonInt(*order, "asks") >= kAsksUntilPaid) (*order)["status"] = kPaid;
    }
    if (order && jsonInt(*order, "status") == kPaid) {
        result = credit(call, *order);
        result["status"] = kPaid;
    }
    if (call.fields.isMember("msg")) result["msg"] = call.fields["msg"];
    return result;
});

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
    const std::string proof = sha256Hex(token);
    std::string id = jsonText(call.player["purchases"], proof.c_str());
    if (id.empty()) {
        id = jsonText(call.fields, "orderId");
        const Json::Value* named = findOrder(call, id);
        if (!id.empty() && !named) return Json::Value(Json::objectValue);
        if (!named || jsonInt(*named, "status") == kPaid || jsonText(*named, "product") != product) {
            if (productOf(product).isNull()) return call.refuse("没有此商品。");
            id = addOrder(call, product, "HUAWEIPAY");
        }
        call.player["purchases"][proof] = id;
        call.player["orders"][id]["status"] = kPaid;
    }
    Json::Value result;
    result["payID"] = id;
    result["msg"] = call.fields["msg"];
    return result;
});

Json::Value checkReceipt(ServerCall& call) {
    Json::Value* order = findOrder(call, jsonText(call.fields, "payID"));
    const bool isPaid = order && jsonInt(*order, "status") != kClosed && !jsonText(call.fields, "receipt").empty() &&
                        !jsonText(call.fields, "tid").empty();
    Json::Value result;
    if (isPaid) result = credit(call, *order);
    result["isTrue"] = isPaid ? 1 : 0;
    return result;
}

const ServesFunction newReceipt("newIOSPay", checkReceipt);
const ServesFunction oldReceipt("iosPayIsTrue", checkReceipt);

} // namespace
