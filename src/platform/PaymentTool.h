#pragma once

#include "core/EventDelegate.h"
#include "core/ScreenResponse.h"

class NetForm;
struct NetReply;
struct PurchaseData;

// Told whenever a payment is booked, however late: what shows payments asks anew. The object is the screen that has
// sold it, while that is open.
inline constexpr const char* kPaymentBooked = "SHOPPINGMALL_RECHARGE_SUCCESS";

// The one purchase flow. Screens that sell for real money call startPay: the player chooses
// how to pay, the server makes an order, the payment service takes the money, and the
// server says whether it did. What was paid is booked even if the screen has closed since.
//
// A result belongs to the order that it names, whatever else is in progress. Orders are
// kept on the device until the server has settled them: what was cut off is completed at
// the next start of play. Lives as long as the process; main thread only.
class PaymentTool : public Node, public EventDelegate {
public:
    static PaymentTool* getInstance();

    // The delegate hears updateParentShow() when the player chose no way to pay, else
    // RunFunction: 1 paid and booked, -1 failed, others as the server has them. The title
    // is the product's own.
    void startPay(std::string productId, std::string title, EventDelegate* delegate, int mode);
    // Settles what former runs of the game left open for the player who has just entered.
    void completePurchases();

    int getPayType() const { return payType; }
    // The purchase in progress; empty when there is none.
    std::string getOrderId() const { return orderId; }

    // --- the player's choice ----------------------------------------------
    // He has chosen how to pay.
    void callBackListClick(int payType) override;
    // He has closed the choice.
    void ChildCloseLayer(int) override;

    // --- what the payment services report; status 1: paid -------------------
    // Without an order the result is that of the purchase in progress.
    void onPayResult(int payType, const char* orderId, int status, const char* message, bool reissue);
    void onGooglePayResult(int payType, const char* orderId, int status, const char* extra, const char* transaction,
                           const char* receipt);
    // The purchase key stands for a purchase that the service keeps until it is consumed.
    void onHuaWeiPayResult(int payType, int status, const char* consumeToken, const char* purchaseToken,
                           const char* productId, int accountFlag, const char* orderId, const char* purchaseKey);
    void setHuaWeiInfo(const char* key, const char* consumeToken, const char* orderId);
    std::string getHuaWeiInfo(const char* key) const; // the consume token
    std::string getHuaWeiorderId(const char* key) const;

    // --- purchases with a store's receipt -----------------------------------
    void startRestore(std::string orderId, std::string title, EventDelegate* delegate, std::string productId);
    void setIOSReceipt(std::string receipt, std::string transactionId);
    void startIosPayment(const char*, const char*, const char*, int, std::string) {} // that store is another platform's
    void testIosEnablePurchase();
    void SendIosSuccessDate();
    void SendWinSuccessDate();

    void onHttpRequestCompleted(Node*, void* response);

private:
    // An order from its payment to the server's last word on it.
    struct Order {
        std::string productId;
        std::string player;
        std::string purchaseKey;
        Weak<EventDelegate> delegate;
        bool isAwaited = false; // the player waits for it
        bool holdsWait = false; // under a wait layer of the order's own, while no call is open
        bool isOld = false;     // from a former run
        int asks = 0;
    };
    using ReplyHandler = bool (PaymentTool::*)(const std::string& order, const NetReply& reply,
                                               const Json::Value& asked);

    PaymentTool() = default;

    const PurchaseData* getProduct(const std::string& id) const;
    Order& openOrder(const std::string& id);
    void keepOrder(const std::string& id, const std::string& product, int payType);
    bool isPresentPlayers(const std::string& id);
    void holdWait(Order& order);
    void endWait(Order& order);
    void closeOrder(const std::string& id);

    // --- requests -----------------------------------------------------------
    NetForm orderForm(const PurchaseData& product, int payType) const;
    void GetOrderNumber();
    void orderPaidPurchase(const std::string& key, int accountFlag);
    void startPayment();
    void SendAndroidSuccessDate(const std::string& order);
    void SendHuaWeiSuccessDate(const char* key);
    void SendHWSuccessDate(int accountFlag, const char* key, const std::string& order);
    void SendPayFailDate(const std::string& order);
    void SendIosNewPayData(const std::string& order, bool reissue);
    void send(const char* function, const NetForm& form, const char* tag, const std::string& order);

    // --- results and replies --------------------------------------------------
    void OnResponse(const ScreenResponse& response, int payType, bool reissue);
    void OnHuaWeiResponse(const ScreenResponse& response, bool withKey, int accountFlag);
    void fail(const std::string& order, int payType);
    void onQuietReply(Node*, void* response);
    void takeReply(void* response, bool waited);
    void takeOrderNumber(const Json::Value& result);
    // These answer whether more is to come for the order.
    bool onStatus(const std::string& order, const NetReply& reply, const Json::Value& asked);
    bool onHuaWeiVerified(const std::string& order, const NetReply& reply, const Json::Value& asked);
    bool onClosed(const std::string& order, const NetReply& reply, const Json::Value& asked);
    bool onReceiptChecked(const std::string& order, const NetReply& reply, const Json::Value& asked);
    bool onPaySucceed(const std::string& order, const Json::Value& result, int status);
    bool askLater(const std::string& order);
    bool isBooked(const std::string& id, const Order& order) const;
    void bookRewards(const std::string& id, const Order& order, Json::Value result);
    static void endOffers(const std::string& product, const Json::Value& result);

    int payType = -1;
    int mode = 0;
    bool isReissue = false;
    std::string productId;
    std::string orderId;
    std::string extra;         // Google's
    std::string receipt;       // or the product of a Huawei purchase
    std::string transactionId; // or its token
    std::string title;
    std::string signStr;
    Weak<EventDelegate> delegate;

    std::map<std::string, Order> orders;
    std::set<std::string> bookedOrders; // in this run
    struct HuaWeiPurchase {
        std::string consumeToken;
        std::string orderId;
    };
    std::map<std::string, HuaWeiPurchase> huaWeiPurchases; // by purchase key
};
