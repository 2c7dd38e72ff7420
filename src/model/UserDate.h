#pragma once

#include <memory>
#include <string>
#include <vector>

// A purchase that may have been paid for and is not settled yet.
class ReceiptInfo {
public:
    std::string getOrderID() const { return orderId; }

    std::string orderId;
    std::string receipt;
    std::string transactionId;
    // Known when the order was made on this device.
    std::string productId;
    int payType = 0;
    std::string player; // whose it is
    // How often he has bought the product without this order. A record that counts more holds it.
    int boughtBefore = 0;
};

// These purchases, from before the payment until the server has settled them. They survive
// a restart: every change is saved, as plain text, since losing a device's key must not
// cost a player what he has paid for.
class UserDate {
public:
    static UserDate* getInstance();

    UserDate(); // with what the last run saved

    ReceiptInfo* getPayInfo(); // the first, or null
    ReceiptInfo* find(const std::string& orderId);
    std::vector<std::string> ordersOf(const std::string& player) const;

    void addOrder(const std::string& orderId, const std::string& productId, int payType, const std::string& player,
                  int boughtBefore = 0);
    // One order of the product has been settled, and the player's record counts so many now.
    void countPurchase(const std::string& productId, const std::string& player, int bought);
    void addReceipt(std::string orderId, std::string receipt, std::string transactionId);
    void deleteReceipt(std::string orderId);

private:
    ReceiptInfo& open(const std::string& orderId);
    void save() const;

    std::vector<std::unique_ptr<ReceiptInfo>> receipts;
};
