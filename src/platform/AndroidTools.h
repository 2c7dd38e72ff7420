#pragma once

class EventDelegate;
struct PurchaseData;

// Between the purchase flow and the payment services of the Java side: how the player of
// this build chooses a service, what the server calls it, and in which form it wants the
// product and the amount. Lives as long as the process; main thread only.
class AndroidTools : public Ref {
public:
    static AndroidTools* getInstance();

    // The delegate hears callBackListClick(pay type), at once or from the chooser, or
    // ChildCloseLayer when the player changed his mind.
    void startSelectPay(std::string productId, EventDelegate* delegate);
    // Empty for a pay type that the server doesn't know.
    std::string getPayMark(int payType) const;
    // signStr: what the server's order said to sign, for the channels that ask for it.
    // False when no result will follow, as startPurchase says.
    bool startPayment(int payType, std::string orderId, const PurchaseData* product, std::string signStr);

    // Where the payment service reports the payment in progress to the game's server.
    std::string getNotifyUrl();
    std::string getRealServer() const;
    // The server table: what the addresses of each server begin with.
    void initData(const Json::Value& table);

private:
    AndroidTools();

    std::map<int, std::string> notifyBases; // by server
};
