#include "model/UserDate.h"

UserDate::UserDate() = default;

UserDate* UserDate::getInstance() {
    static UserDate instance;
    return &instance;
}

ReceiptInfo* UserDate::getPayInfo() { return receipts.empty() ? nullptr : receipts.front().get(); }

void UserDate::addReceipt(std::string orderId, std::string receipt, std::string transactionId) {
    deleteReceipt(orderId);
    receipts.push_back(std::make_unique<ReceiptInfo>(ReceiptInfo{orderId, receipt, transactionId}));
}

void UserDate::deleteReceipt(std::string orderId) {
    std::erase_if(receipts, [&](const auto& receipt) { return receipt->orderId == orderId; });
}
