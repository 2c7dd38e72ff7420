// What the purchase flow asks the server, and how its answers are booked.
#include "core/ChessApplication.h"
#include "core/Lookup.h"
#include "core/MD5Digest.h"
#include "core/Texts.h"
#include "data/FunctionConst.h"
#include "data/ShopTables.h"
#include "model/FirstRechargeModel.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "model/UserDate.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidTools.h"
#include "platform/JavaCalls.h"
#include "platform/PayType.h"
#include "platform/PaymentTool.h"
#include "screens/shops/MallOffers.h"
#include "ui/goods/TakeGoodsLayer.h"

namespace {

// The server's verdict on an order. Other numbers are possible: they end the order without booking
// and are handed to the screen as they are.
constexpr int kNotYet = 0, kBooked = 1, kRefused = -1;
// Seconds between a reply of "not yet" and the next ask. With kPatience at 15, the player is held
// for about 15 seconds plus the time that the requests take.
constexpr float kAskAgain = 1;
constexpr int kPatience = 15;     // asks after which the player may go on while the payment is on its way
constexpr int kOldOrderAsks = 30; // then an order of a former run waits for the next start

// A tag goes out with a request and comes back in the reply, where takeReply chooses the handler
// by it. A new tag needs an entry there, or its replies are dropped.
constexpr const char* kOrderTag = "GET_ORDER_NUM";
constexpr const char* kStatusTag = "SEND_ANDROID_SUCCESS_DATE";
constexpr const char* kTestPaidTag = "SEND_WIN_SUCCESS_DATE";
constexpr const char* kVerifiedTag = "SEND_HW_SUCCESS_DATE";
constexpr const char* kFailTag = "SEND_PAY_FAIL_DATE";
constexpr const char* kReceiptTag = "SEND_IOS_SUCCESS_DATE";
constexpr const char* kPurchasableTag = "TEST_IOS_ENABLE_PURCHASE";

int timesBought(const std::string& product) { return entryOf(history->playerInfo->purchaseRecord, product); }

} // namespace

// --- orders and their waits -----------------------------------------------------

PaymentTool::Order& PaymentTool::openOrder(const std::string& id) {
    // Has to be found out before orders[id], which creates the entry. A new entry is filled from
    // the device's record; without one it belongs to the present player and has no product.
    const bool isNew = !orders.count(id);
    Order& order = orders[id];
    if (!isNew) return order;
    order.player = ServerTool::getInstance()->getClientId();
    const ReceiptInfo* known = UserDate::getInstance()->find(id);
    if (!known) return order;
    order.productId = known->productId;
    // A record without a player leaves the order with the present one.
    if (!known->player.empty()) order.player = known->player;
    return order;
}

void PaymentTool::keepOrder(const std::string& id, const std::string& product, int type) {
    UserDate::getInstance()->addOrder(id, product, type, ServerTool::getInstance()->getClientId(),
                                      timesBought(product));
}

// Another player may have logged in since; the order stays for its owner's next start.
bool PaymentTool::isPresentPlayers(const std::string& id) {
    // openOrder also creates a missing entry, so after a true answer the request that follows
    // finds the order in orders.
    if (openOrder(id).player == ServerTool::getInstance()->getClientId()) return true;
    closeOrder(id);
    return false;
}

void PaymentTool::holdWait(Order& order) {
    // The flag allows one layer for each order, however often this is called.
    if (!order.holdsWait) ITools::getInstance()->addWaitLayer(true);
    order.holdsWait = true;
}

void PaymentTool::endWait(Order& order) {
    // The flag is read and cleared in one step, so a second call removes no layer that belongs to
    // something else.
    if (std::exchange(order.holdsWait, false)) ITools::getInstance()->removeWaitLayer();
}

void PaymentTool::closeOrder(const std::string& id) {
    const auto found = orders.find(id);
    if (found == orders.end()) return;
    // The wait has to end before the entry is erased: the flag goes with the entry, and nothing
    // would know later that a layer is still up.
    endWait(found->second);
    orders.erase(found);
    if (id == orderId) orderId.clear();
}

// --- requests -------------------------------------------------------------------

// The call's own wait takes over from the order's, so that a call which fails leaves none.
void PaymentTool::send(const char* function, const NetForm& form, const char* tag, const std::string& id) {
    const auto order = orders.find(id);
    // An order that is unknown or no longer awaited is asked about quietly. The handler must
    // match: onHttpRequestCompleted puts the order's wait back, onQuietReply does not.
    const bool waits = order != orders.end() && order->second.isAwaited;
    const auto handler = waits ? &PaymentTool::onHttpRequestCompleted : &PaymentTool::onQuietReply;
    ITools::getInstance()->call(function, form, this, handler, {.tag = tag, .waits = waits});
    if (order != orders.end()) endWait(order->second);
}

NetForm PaymentTool::orderForm(const PurchaseData& product, int type) const {
    const int server = ServerTool::getInstance()->getCurServer();
    NetForm form = NetForm::ofPlayer();
    form.add("payType", AndroidTools::getInstance()->getPayMark(type)).add("id", product.charge_id);
    if (type == kPayHuawei) form.add("areanum", server, kBodyOnly).add("title", product.subject, kBodyOnly);
    form.add("packageName", statGetDeviceParams(kStatPackage));
    if (type != kPayHuawei && funConst->XiaoqiChannel) {
        // The price is turned into a float before the division, so 1999 gives "19.99"; dividing
        // whole numbers would give "19.00".
        form.add("game_area", server, kBodyOnly | kQuoted)
            .add("game_price", Fmt("%.2f", static_cast<float>(product.price) / 100), kBodyOnly)
            .add("game_guid", history->loginInfo->GetGuid(), kBodyOnly)
            .add("subject", product.subject, kBodyOnly)
            .add("type", "0", kBodyOnly);
    }
    return form;
}

void PaymentTool::GetOrderNumber() {
    const PurchaseData* product = getProduct(productId);
    if (!product) return;
    // There is no order id yet. The reply is known by its tag alone, and takeOrderNumber goes on
    // with the product and payType that are set by then.
    ITools::getInstance()->call("createOrder", orderForm(*product, payType), this, &PaymentTool::onHttpRequestCompleted,
                                {.tag = kOrderTag});
}

// The device remembers the order that it made for a purchase: the service reports it again
// when its consumption got lost. Where no order can be had, the server may know of one.
void PaymentTool::orderPaidPurchase(const std::string& key, int accountFlag) {
    // The player's id is part of the name, so two players on one device do not share a remembered
    // order.
    const std::string memory = "order_" + MD5Digest().ToMD5(ServerTool::getInstance()->getClientId() + key);
    // The product and token are copied because another result may overwrite receipt and
    // transactionId while createOrder is under way. They are put back before SendHWSuccessDate,
    // which reads those members.
    const auto verify = [this, key, accountFlag, product = receipt, token = transactionId](const std::string& id) {
        receipt = product;
        transactionId = token;
        // setHuaWeiInfo replaces the whole entry, so the consume token is read and passed again;
        // without it bookRewards would have nothing to consume with.
        setHuaWeiInfo(key.c_str(), getHuaWeiInfo(key.c_str()).c_str(), id.c_str());
        if (!id.empty()) {
            openOrder(id).productId = product;
            openOrder(id).isOld = true;
        }
        SendHWSuccessDate(accountFlag, key.c_str(), id);
    };
    const std::string former = UserDefault::getInstance()->getStringForKey(memory.c_str());
    // With a remembered order the server is not asked for another, so one purchase does not pile
    // up orders each time it is reported.
    if (!former.empty()) return verify(former);
    const auto onOrder = [this, memory, verify, product = receipt](Node*, void* response) {
        const std::string id = jsonText(NetReply(response).result, "payID");
        // The id is written down before the purchase is verified, so that a game that ends in
        // between finds the same order again.
        if (!id.empty()) {
            keepOrder(id, product, kPayHuawei);
            UserDefault::getInstance()->setStringForKey(memory.c_str(), id);
            UserDefault::getInstance()->flush();
        }
        verify(id);
    };
    // getProduct gives no null here: OnHuaWeiResponse has looked up the same receipt just before.
    ITools::getInstance()->connectingNetwork("createOrder", HttpRequest::Type::POST, onOrder,
                                             orderForm(*getProduct(receipt), kPayHuawei).body(),
                                             {.waits = false, .onFailure = [verify] { verify(""); }});
}

void PaymentTool::SendAndroidSuccessDate(const std::string& id) {
    if (!isPresentPlayers(id)) return;
    NetForm form = NetForm::ofPlayer().add("payID", id);
    const std::string& key = openOrder(id).purchaseKey;
    // Only orders that came through SendHuaWeiSuccessDate have a key; the rest are asked about by
    // payID alone.
    if (!key.empty()) form.add("msg", key, kBodyOnly);
    send("getOrderStatus", form, kStatusTag, id);
}

void PaymentTool::SendHuaWeiSuccessDate(const char* key) {
    const std::string id = getHuaWeiorderId(key);
    if (id.empty()) return;
    // Kept in the order because later asks from askLater go straight to SendAndroidSuccessDate,
    // and because bookRewards falls back on it to find the consume token.
    openOrder(id).purchaseKey = key;
    SendAndroidSuccessDate(id);
}

void PaymentTool::SendHWSuccessDate(int accountFlag, const char* key, const std::string& id) {
    // Reads the token from transactionId and the product from receipt, so both must be those of
    // this purchase when it is called. An empty order id is allowed; the request then goes out
    // quietly.
    const NetForm form = NetForm::ofPlayer()
                             .add("purchaseToken", transactionId)
                             .add("productId", receipt)
                             .add("orderId", id)
                             .add("accountFlag", accountFlag)
                             .add("msg", key, kBodyOnly);
    send("huaweiVerifyPay", form, kVerifiedTag, id);
}

void PaymentTool::SendPayFailDate(const std::string& id) {
    if (isPresentPlayers(id)) send("setOrderStatus", NetForm::ofPlayer().add("payID", id), kFailTag, id);
}

void PaymentTool::SendIosNewPayData(const std::string& id, bool reissue) {
    if (!isPresentPlayers(id)) return;
    const ReceiptInfo* kept = UserDate::getInstance()->find(id);
    // The receipt kept for this order comes before the members, which hold whatever was reported
    // last and may belong to another purchase.
    const bool isKept = kept && !kept->receipt.empty();
    const NetForm form = NetForm::ofPlayer()
                             .add("payID", id)
                             .add("receipt", isKept ? kept->receipt : receipt)
                             .add("tid", isKept ? kept->transactionId : transactionId)
                             .add("id", openOrder(id).productId)
                             .add("budan", reissue ? 1 : 0);
    send("newIOSPay", form, kReceiptTag, id);
}

void PaymentTool::SendIosSuccessDate() {
    const NetForm form = NetForm::ofPlayer().add("payID", orderId).add("receipt", receipt).add("tid", transactionId);
    // Shares its tag with newIOSPay, so onReceiptChecked judges both replies.
    send("iosPayIsTrue", form, kReceiptTag, orderId);
}

void PaymentTool::SendWinSuccessDate() {
    send("getOrderStatus", NetForm::ofPlayer().add("payID", orderId), kTestPaidTag, orderId);
}

void PaymentTool::testIosEnablePurchase() {
    const NetForm form = NetForm::ofPlayer().add("payType", "IOSPAY").add("id", productId);
    // When the reply says ok, it is treated like one to createOrder: if it carries a payID, the
    // payment starts.
    ITools::getInstance()->call("checkOrder", form, this, &PaymentTool::onHttpRequestCompleted,
                                {.tag = kPurchasableTag});
}

// --- replies --------------------------------------------------------------------

void PaymentTool::onHttpRequestCompleted(Node*, void* response) { takeReply(response, true); }
void PaymentTool::onQuietReply(Node*, void* response) { takeReply(response, false); }

// The request says which order the reply is about. The order goes on waiting until the
// next call or the end.
void PaymentTool::takeReply(void* response, bool waited) {
    static const std::map<std::string, ReplyHandler> kHandlers = {
        {kStatusTag, &PaymentTool::onStatus},           {kTestPaidTag, &PaymentTool::onStatus},
        {kVerifiedTag, &PaymentTool::onHuaWeiVerified}, {kFailTag, &PaymentTool::onClosed},
        {kReceiptTag, &PaymentTool::onReceiptChecked},
    };
    const NetReply reply(response);
    const auto handler = kHandlers.find(reply.tag);
    // These replies belong to requests made before there was an order, so there is none to look up
    // or close.
    if (handler == kHandlers.end()) {
        if (reply.tag == kOrderTag) takeOrderNumber(reply.result);
        if (reply.tag == kPurchasableTag && jsonBool(reply.result, "ok")) takeOrderNumber(reply.result);
        return;
    }
    const Json::Value asked = parseJson(static_cast<HttpResponse*>(response)->getHttpRequest()->getRequestData());
    const std::string id = jsonText(asked, reply.tag == kVerifiedTag ? "orderId" : "payID");
    const auto order = orders.find(id);
    // The call's own wait is over, so the order takes one again until the handler sends the next
    // request or the order is closed.
    if (waited && order != orders.end()) holdWait(order->second);
    // A handler returns true to keep the order open. Closing forgets it for this run only; unless
    // the handler has deleted the device's record, completePurchases can take it up again.
    if (!reply || !(this->*handler->second)(id, reply, asked)) closeOrder(id);
}

void PaymentTool::takeOrderNumber(const Json::Value& result) {
    const std::string id = jsonText(result, "payID");
    if (id.empty()) return;
    // startPayment reads both members, so they must be set before it is called.
    orderId = id;
    signStr = jsonText(result, "signStr");
    startPayment();
}

bool PaymentTool::onStatus(const std::string& id, const NetReply& reply, const Json::Value&) {
    // A status that is missing or no integer closes the order without a verdict, and its record
    // stays on the device.
    const Json::Value& status = jsonMember(reply.result, "status");
    return status.isInt() && onPaySucceed(id, reply.result, status.asInt());
}

// A server may name the order that the purchase pays, where it has paid another before.
bool PaymentTool::onHuaWeiVerified(const std::string& id, const NetReply& reply, const Json::Value& asked) {
    const std::string key = jsonText(reply.result, "msg");
    const std::string named = jsonText(reply.result, "payID");
    // If A was asked about and the reply names B, B is asked about next and the false at the end
    // closes A. If both are the same, true keeps the order open for the status request just sent.
    const std::string& paid = named.empty() ? id : named;
    if (paid.empty()) return false;
    if (openOrder(paid).productId.empty()) openOrder(paid).productId = jsonText(asked, "productId");
    if (key.empty()) {
        SendAndroidSuccessDate(paid);
    } else {
        // SendHuaWeiSuccessDate finds the order through the key, so the key must point to the paid
        // order first.
        setHuaWeiInfo(key.c_str(), getHuaWeiInfo(key.c_str()).c_str(), paid.c_str());
        SendHuaWeiSuccessDate(key.c_str());
    }
    return paid == id;
}

bool PaymentTool::onClosed(const std::string& id, const NetReply&, const Json::Value&) {
    UserDate::getInstance()->deleteReceipt(id);
    return false;
}

bool PaymentTool::onReceiptChecked(const std::string& id, const NetReply& reply, const Json::Value&) {
    const Json::Value& verdict = jsonMember(reply.result, "isTrue");
    // The verdict may be a boolean or a number: true becomes 1 and is booked, false becomes 0, and
    // other numbers pass through unchanged.
    const int status = verdict.isBool() ? verdict.asBool() : jsonInt(reply.result, "isTrue");
    if (status != 0) return onPaySucceed(id, reply.result, status);
    if (openOrder(id).isOld) return false; // nobody waits for it
    if (!isReissue) return onPaySucceed(id, reply.result, kRefused);
    ITools::getInstance()->createGlobalPrompt(LL("budanweiwancheng"), false);
    return false;
}

// --- the end of a purchase --------------------------------------------------------

bool PaymentTool::onPaySucceed(const std::string& id, const Json::Value& result, int status) {
    if (status == kNotYet) return askLater(id);
    // A copy, because closeOrder erases the entry while the delegate, product and key are still
    // needed.
    const Order order = openOrder(id);
    if (const PurchaseData* product = getProduct(order.productId))
        vxToUploadPurchase("goods", product->subject, order.productId, 1, "GuanWang", "¥", true, product->price);
    // Must come before deleteReceipt: isBooked compares with the count in the device's record.
    // Without the record it compares with 0, and a product bought before would pass for booked and
    // lose its goods.
    if (status == kBooked) bookRewards(id, order, result);
    // A refused order keeps its record. Any other final status, such as 2, removes it even though
    // nothing is booked.
    if (status != kRefused) UserDate::getInstance()->deleteReceipt(id);
    closeOrder(id);
    if (order.delegate)
        order.delegate->RunFunction(status);
    else if (status == kBooked || !order.isOld)
        announcePayment(status); // nobody else tells the player
    // Sent after the order is closed and the screen has been told. If that screen is gone, the
    // object is null.
    if (status == kBooked)
        NotificationCenter::getInstance()->postNotification(kPaymentBooked, dynamic_cast<Ref*>(order.delegate.get()));
    return false;
}

bool PaymentTool::askLater(const std::string& id) {
    Order& order = openOrder(id);
    ++order.asks;
    // At its 30th "not yet" an old order is given up for this run. Its record was not deleted, so
    // the next start asks again. An order of this run has no such limit.
    if (order.isOld && order.asks >= kOldOrderAsks) return false;
    if (order.asks >= kPatience) {
        // From here on send uses the quiet handler, so the asking continues without a wait layer.
        order.isAwaited = false;
        endWait(order);
    }
    Director::getInstance()->getScheduler()->schedule(
        this, "ask " + id, [this, id](float) { SendAndroidSuccessDate(id); }, kAskAgain, 0);
    return true;
}

// By an earlier reply, or by the record of a login that came after the payment.
bool PaymentTool::isBooked(const std::string& id, const Order& order) const {
    const ReceiptInfo* kept = UserDate::getInstance()->find(id);
    // If the record had 2 purchases when the order was kept and now has 3, then 3 > 2 shows that
    // this one is already counted. If it still has 2, the order is new.
    return bookedOrders.contains(id) || timesBought(order.productId) > (kept ? kept->boughtBefore : 0);
}

// What was for sale once is so no longer, whether the screen that has sold it is still open or not.
void PaymentTool::endOffers(const std::string& product, const Json::Value& result) {
    constexpr int kNoGift = -1;
    PlayerInfo* player = history->playerInfo;
    if (jsonMember(result, "activities").isObject()) player->loadOperateActiveData(result);
    if (jsonMember(result, "is_activities").isObject()) player->loadFirstRechargeData(result);
    if (product == jsonText(player->giftInfo, "code")) player->setIsGift(kNoGift);
    const Json::Value& firstTopUp = jsonMember(result, "rechargeDetail");
    // When the reply says that the first top-up is no longer shown, end() takes the place of the
    // event below. A reply without rechargeDetail goes on to the event.
    if (firstTopUp.isObject() && !jsonBool(firstTopUp, "isShow")) return FirstRechargeModel::end();
    Director::getInstance()->getEventDispatcher()->dispatchCustomEvent("GameMainPage_updatePosition");
}

// A server says "paid" as often as it is asked. Totals can be taken each time; goods and the
// count only once, unless the reply has the counts in all and so knows what is new.
void PaymentTool::bookRewards(const std::string& id, const Order& order, Json::Value result) {
    PlayerInfo* player = history->playerInfo;
    // result is a copy, so goods can be taken out of it. With a full record they stay in;
    // otherwise a booked order loses them and a new one raises the count by one.
    if (jsonMember(result, "record").isObject())
        player->loadPurchaseRecode(result);
    else if (isBooked(id, order))
        result.removeMember("goods");
    else if (!order.productId.empty())
        ++player->purchaseRecord[order.productId];
    // The insert succeeds only the first time in this run, so a repeated "paid" does not count the
    // purchase again. It has to follow the isBooked check, which would otherwise find the order
    // booked already.
    if (bookedOrders.insert(id).second)
        UserDate::getInstance()->countPurchase(order.productId, order.player, timesBought(order.productId));
    const std::map<int, int> goods = history->onHttpGoodsAdd(result, true, false, false);
    if (jsonMember(result, "vip").isInt()) history->setVipExp(jsonInt(result, "vip"));
    if (jsonMember(result, "ykTime").isObject()) player->loadYKTimeData(result["ykTime"]);
    // What comes with the lord's levels is his from now on, wherever it is sold; nothing of it is claimed.
    if (vxData->m_mActivityData[order.productId]) player->conditionalPackages.try_emplace(order.productId);
    endOffers(order.productId, result);
    if (!goods.empty())
        ChessApplication::getInstance()->AddFunctionLayer(TakeGoodsLayer::create(nullptr, goods, false));
    // Consuming comes last, once the goods are booked. The key in the reply goes before the
    // order's own, and without a token nothing is consumed.
    if (!funConst->HuaweiChannel) return;
    const std::string key = jsonText(result, "msg");
    const std::string token = getHuaWeiInfo(key.empty() ? order.purchaseKey.c_str() : key.c_str());
    if (!token.empty()) toConsumHuaWeiPay(token.c_str());
}
