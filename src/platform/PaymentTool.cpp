// A purchase from the tap to the payment, and what the payment services report.
#include "platform/PaymentTool.h"

#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/UserDate.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/AndroidTools.h"
#include "platform/JavaCalls.h"
#include "platform/PayType.h"

namespace {

// The payment services report 1 for paid. kFailed is what the opening screen gets through
// RunFunction when a purchase ends without success.
constexpr int kPaid = 1;
constexpr int kFailed = -1;

// Java leaves out what it does not have.
std::string textOf(const char* text) { return text ? text : ""; }

// Only status 1 counts as paid: 0, 2 and -1 all give ok == false.
ScreenResponse responseOf(std::string orderId, int status, std::string message) {
    ScreenResponse response(kPaymentResponse);
    response.purchaseId = std::move(orderId);
    response.ok = status == kPaid;
    response.message = std::move(message);
    return response;
}

} // namespace

// The object is never deleted, so the plain this that network calls and the scheduler hold stays
// valid until the process ends.
PaymentTool* PaymentTool::getInstance() {
    static auto* const instance = new PaymentTool;
    return instance;
}

// Null stands for a product that is not sold, so look at the result before using it: startPay and
// GetOrderNumber stop there, and OnHuaWeiResponse makes no order for it.
const PurchaseData* PaymentTool::getProduct(const std::string& id) const { return vxData->m_mVxPayData[id]; }

// --- the purchase in progress -------------------------------------------------

void PaymentTool::startPay(std::string product, std::string, EventDelegate* opener, int payMode) {
    productId = std::move(product);
    delegate = opener;
    mode = payMode;
    isReissue = false;
    // An earlier order that is still open stays in orders and is settled on its own. Only the
    // current id is dropped, so that a result naming no order is not credited to the former
    // purchase while the server has yet to make the new one.
    orderId.clear();
    signStr.clear();
    const PurchaseData* sold = getProduct(productId);
    if (!sold) {
        log("the product %s is not sold", productId.c_str());
        if (opener) opener->RunFunction(kFailed);
        return;
    }
    title = sold->subject;
    // The choice answers to this object, through callBackListClick or ChildCloseLayer. No order is
    // made before that.
    AndroidTools::getInstance()->startSelectPay(productId, this);
}

// Where nothing can take money, the game tries out its purchases.
void PaymentTool::callBackListClick(int type) {
    // payType has to be set first, because GetOrderNumber builds its request from it. The reply
    // reaches takeOrderNumber, which sets orderId and signStr and goes on to startPayment.
    payType = hasPaymentService() ? type : kPayTest;
    GetOrderNumber();
}

void PaymentTool::ChildCloseLayer(int) {
    if (delegate) delegate->updateParentShow();
}

void PaymentTool::startPayment() {
    Order& order = orders[orderId];
    order.productId = productId;
    order.player = ServerTool::getInstance()->getClientId();
    order.delegate = delegate;
    order.isAwaited = true;
    // Kept on the device before any money moves, so that completePurchases finds the order if the
    // game ends between the payment and the server's verdict.
    keepOrder(orderId, productId, payType);
    if (!funConst->RemoveAddlayer) holdWait(order);
    if (payType == kPayIosStore)
        return startIosPayment(orderId.c_str(), productId.c_str(), title.c_str(), mode, signStr);
    if (payType == kPayTest) {
        // A test purchase brings a receipt of its own and reports itself under kPayIosStore.
        // OnResponse therefore sends it to newIOSPay, and it is booked only if the server accepts
        // it.
        setIOSReceipt("receipt", "10000");
        UserDate::getInstance()->addReceipt(orderId, receipt, transactionId);
        return onPayResult(kPayIosStore, orderId.c_str(), kPaid, "Succeed", false);
    }
    if (!AndroidTools::getInstance()->startPayment(payType, orderId, getProduct(productId), signStr))
        return fail(orderId, payType);
    // The player has been told why, the wait has ended, and no result follows.
    if (payType == kPayWeChat && !AndroidChannelTool::getInstance()->isWeChatGranted()) {
        // Clearing the flag keeps closeOrder from removing a wait layer a second time.
        order.holdsWait = false;
        UserDate::getInstance()->deleteReceipt(orderId);
        closeOrder(orderId);
    }
}

// --- results ------------------------------------------------------------------

void PaymentTool::onPayResult(int type, const char* order, int status, const char* message, bool reissue) {
    OnResponse(responseOf(textOf(order), status, textOf(message)), type, reissue);
}

void PaymentTool::onGooglePayResult(int type, const char* order, int status, const char* more, const char* transaction,
                                    const char* proof) {
    extra = textOf(more);
    receipt = textOf(proof);
    transactionId = textOf(transaction);
    // A null order and an empty one both mean the purchase in progress.
    const std::string paid = order && *order ? order : orderId;
    if (status == kPaid && !paid.empty()) UserDate::getInstance()->addReceipt(paid, receipt, transactionId);
    OnResponse(responseOf(paid, status, receipt), type, false);
}

void PaymentTool::OnResponse(const ScreenResponse& response, int type, bool reissue) {
    if (response.type != kPaymentResponse) return;
    const std::string order = response.purchaseId.empty() ? orderId : response.purchaseId;
    // A service's word books nothing by itself. It only decides whether the server is asked for
    // its verdict or the purchase is given up; a paid result with no order to ask about is given
    // up too.
    if (!response.ok || order.empty()) return fail(order, type);
    if (type == kPayIosStore)
        SendIosNewPayData(order, reissue);
    else
        SendAndroidSuccessDate(order);
}

void PaymentTool::fail(const std::string& id, int type) {
    // Taken before the order is closed, because closeOrder erases the entry that holds the
    // delegate.
    const Weak<EventDelegate> opener = id.empty() ? delegate : openOrder(id).delegate;
    // These failures are not reported to the server, so the order ends at once. For the others the
    // order stays open until onClosed has the server's reply, though the screen hears of the
    // failure right away.
    if (type == kPayIosStore || id.empty())
        closeOrder(id);
    else
        SendPayFailDate(id);
    // A screen has its own words for it.
    if (opener)
        opener->RunFunction(kFailed);
    else
        ITools::getInstance()->createGlobalPrompt(LL("zhifuweiwancheng"), false);
}

void PaymentTool::onHuaWeiPayResult(int, int status, const char* consumeToken, const char* purchaseToken,
                                    const char* product, int accountFlag, const char* order, const char* purchaseKey) {
    receipt = textOf(product);
    transactionId = textOf(purchaseToken);
    const std::string key = textOf(purchaseKey);
    std::string paid = textOf(order);
    // The order is the one named, else the one remembered for the key. The purchase in progress is
    // assumed only when there is no key: a keyed purchase may be an older one, and must not settle
    // whatever is being bought now.
    if (!key.empty()) {
        if (paid.empty()) paid = getHuaWeiorderId(purchaseKey);
        setHuaWeiInfo(purchaseKey, consumeToken, paid.c_str());
    } else if (paid.empty()) {
        paid = orderId;
    }
    OnHuaWeiResponse(responseOf(paid, status, key), !key.empty(), accountFlag);
}

// A purchase that has no order here was paid all the same: it gets one, and only what is
// credited gets consumed.
void PaymentTool::OnHuaWeiResponse(const ScreenResponse& response, bool withKey, int accountFlag) {
    // receipt holds the product id here and response.message the purchase key, as
    // onHuaWeiPayResult has put them.
    if (response.ok && withKey && response.purchaseId.empty() && getProduct(receipt)) {
        orderPaidPurchase(response.message, accountFlag);
    } else if (response.ok) {
        if (!response.purchaseId.empty() && openOrder(response.purchaseId).productId.empty())
            openOrder(response.purchaseId).productId = receipt;
        SendHWSuccessDate(accountFlag, withKey ? response.message.c_str() : "", response.purchaseId);
    } else if (!response.purchaseId.empty() || !withKey) {
        // A failed purchase with a key but no order does not get here: there is nothing to close
        // and nobody to tell.
        fail(response.purchaseId, kPayHuawei);
    }
}

void PaymentTool::setHuaWeiInfo(const char* key, const char* consumeToken, const char* order) {
    huaWeiPurchases[textOf(key)] = {textOf(consumeToken), textOf(order)};
}

std::string PaymentTool::getHuaWeiInfo(const char* key) const {
    // Looked up with find, so that asking for an unknown key gives an empty string and adds no
    // entry.
    const auto found = huaWeiPurchases.find(textOf(key));
    return found == huaWeiPurchases.end() ? "" : found->second.consumeToken;
}

std::string PaymentTool::getHuaWeiorderId(const char* key) const {
    const auto found = huaWeiPurchases.find(textOf(key));
    return found == huaWeiPurchases.end() ? "" : found->second.orderId;
}

// --- store receipts and former runs ---------------------------------------------

void PaymentTool::setIOSReceipt(std::string proof, std::string transaction) {
    receipt = std::move(proof);
    transactionId = std::move(transaction);
}

void PaymentTool::startRestore(std::string order, std::string name, EventDelegate* opener, std::string product) {
    // Nothing is sent from here. The order is entered as awaited, so that a result naming it finds
    // this screen, and isReissue changes what onReceiptChecked tells the player when the receipt
    // is turned down.
    orderId = std::move(order);
    title = std::move(name);
    delegate = opener;
    productId = std::move(product);
    isReissue = true;
    Order& restored = orders[orderId];
    restored.productId = productId;
    restored.player = ServerTool::getInstance()->getClientId();
    restored.delegate = opener;
    restored.isAwaited = true;
}

void PaymentTool::completePurchases() {
    for (const std::string& id : UserDate::getInstance()->ordersOf(ServerTool::getInstance()->getClientId())) {
        const ReceiptInfo* left = UserDate::getInstance()->find(id);
        if (left->payType == kPayHuawei) continue; // that service reports what is not consumed
        // Only the entry in memory goes; the device's record stays. openOrder below builds a new
        // entry from that record, with its count of asks back at 0.
        closeOrder(id);                            // that of the former stay
        const bool byReceipt = left->payType == kPayIosStore || left->payType == kPayTest;
        if (byReceipt && left->receipt.empty()) continue; // the store brings it later
        // Marks the order as one that nobody waits for: askLater gives up on it after a while, and
        // a refusal is not announced.
        openOrder(id).isOld = true;
        if (byReceipt)
            SendIosNewPayData(id, true);
        else
            SendAndroidSuccessDate(id);
    }
}
