#pragma once

#include <memory>
#include <string>
#include <vector>

// A purchase that was paid for and is not booked yet.
class ReceiptInfo {
public:
    std::string getOrderID() const { return orderId; }

    std::string orderId;
    std::string receipt;
    std::string transactionId;
};

// The receipts of such purchases. They survive a restart: every change is saved.
class UserDate {
public:
    static UserDate* getInstance();

    UserDate(); // with what the last run saved

    ReceiptInfo* getPayInfo(); // the first, or null
    void addReceipt(std::string orderId, std::string receipt, std::string transactionId);
    void deleteReceipt(std::string orderId);

private:
    void save() const;

    std::vector<std::unique_ptr<ReceiptInfo>> receipts;
};
