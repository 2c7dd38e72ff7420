#include "model/UserDate.h"

#include "model/JsonFields.h"
#include "model/LocalFile.h"

namespace {

constexpr const char* kFile = "iospay.dat";

} // namespace

UserDate* UserDate::getInstance() {
    static UserDate instance;
    return &instance;
}

UserDate::UserDate() {
    const Json::Value saved = readLocalFile(kFile);
    for (const std::string& orderId : saved.getMemberNames()) {
        const Json::Value& entry = saved[orderId];
        if (!entry.isObject()) continue;
        receipts.push_back(std::make_unique<ReceiptInfo>(
            ReceiptInfo{orderId, jsonText(entry, "receipt"), jsonText(entry, "transactionId")}));
    }
}

ReceiptInfo* UserDate::getPayInfo() { return receipts.empty() ? nullptr : receipts.front().get(); }

void UserDate::addReceipt(std::string orderId, std::string receipt, std::string transactionId) {
    std::erase_if(receipts, [&](const auto& other) { return other->orderId == orderId; });
    receipts.push_back(std::make_unique<ReceiptInfo>(ReceiptInfo{orderId, receipt, transactionId}));
    save();
}

void UserDate::deleteReceipt(std::string orderId) {
    if (std::erase_if(receipts, [&](const auto& receipt) { return receipt->orderId == orderId; }) > 0) save();
}

void UserDate::save() const {
    Json::Value content(Json::objectValue);
    for (const auto& receipt : receipts) {
        Json::Value& entry = content[receipt->orderId];
        entry["receipt"] = receipt->receipt;
        entry["transactionId"] = receipt->transactionId;
    }
    writeLocalFile(kFile, content);
}
