/*
 * Keeps the unsettled purchases in a list and mirrors it in one local file, which the constructor
 * reads back. addOrder and addReceipt both go through open(), so either may come first for an
 * order id and the other completes the same record. A change ends in save(), which writes the
 * whole list anew.
 */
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
    // Member names come sorted as texts, so after a restart the list runs by order id, not by age,
    // and getPayInfo may answer with another purchase than before.
    for (const std::string& orderId : saved.getMemberNames()) {
        const Json::Value& entry = saved[orderId];
        if (!entry.isObject()) continue;
        receipts.push_back(std::make_unique<ReceiptInfo>(ReceiptInfo{
            orderId, jsonText(entry, "receipt"), jsonText(entry, "transactionId"), jsonText(entry, "product"),
            jsonInt(entry, "payType"), jsonText(entry, "player"), jsonInt(entry, "boughtBefore")}));
    }
}

ReceiptInfo* UserDate::getPayInfo() { return receipts.empty() ? nullptr : receipts.front().get(); }

ReceiptInfo* UserDate::find(const std::string& orderId) {
    const auto found = std::ranges::find(receipts, orderId, [](const auto& receipt) { return receipt->orderId; });
    return found == receipts.end() ? nullptr : found->get();
}

std::vector<std::string> UserDate::ordersOf(const std::string& player) const {
    std::vector<std::string> orders;
    for (const auto& receipt : receipts)
        if (receipt->player == player) orders.push_back(receipt->orderId);
    return orders;
}

ReceiptInfo& UserDate::open(const std::string& orderId) {
    if (ReceiptInfo* known = find(orderId)) return *known;
    // Each record has its own allocation, so pointers from find and getPayInfo outlast a growing
    // list; deleteReceipt ends them.
    receipts.push_back(std::make_unique<ReceiptInfo>());
    receipts.back()->orderId = orderId;
    return *receipts.back();
}

void UserDate::addOrder(const std::string& orderId, const std::string& productId, int payType,
                        const std::string& player, int boughtBefore) {
    ReceiptInfo& order = open(orderId);
    order.productId = productId;
    order.payType = payType;
    order.player = player;
    order.boughtBefore = boughtBefore;
    save();
}

void UserDate::countPurchase(const std::string& productId, const std::string& player, int bought) {
    // Of two orders at 2, one is settled and bought is 3: the other rises to 3, so the settled
    // purchase does not count as its own. An order already at 3 stays.
    for (const auto& order : receipts)
        if (order->productId == productId && order->player == player && order->boughtBefore < bought)
            ++order->boughtBefore;
    save();
}

void UserDate::addReceipt(std::string orderId, std::string receipt, std::string transactionId) {
    ReceiptInfo& order = open(orderId);
    order.receipt = std::move(receipt);
    order.transactionId = std::move(transactionId);
    save();
}

// The id comes by value, since a caller may pass the record's own orderId, which dies during the
// erasing.
void UserDate::deleteReceipt(std::string orderId) {
    if (std::erase_if(receipts, [&](const auto& receipt) { return receipt->orderId == orderId; }) > 0) save();
}

void UserDate::save() const {
    Json::Value content(Json::objectValue);
    for (const auto& receipt : receipts) {
        Json::Value& entry = content[receipt->orderId];
        entry["receipt"] = receipt->receipt;
        entry["transactionId"] = receipt->transactionId;
        // Without a player the record came from addReceipt alone, and the order's fields hold
        // nothing worth saving.
        if (receipt->player.empty()) continue;
        entry["product"] = receipt->productId;
        entry["payType"] = receipt->payType;
        entry["player"] = receipt->player;
        entry["boughtBefore"] = receipt->boughtBefore;
    }
    writeLocalFile(kFile, content);
}
