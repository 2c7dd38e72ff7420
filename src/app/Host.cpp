/*
 * Entry points for the platform host: they start and end the application and carry purchase
 * results and analytics properties into the game's tools. C strings from the host pass through
 * textOf first, so a null pointer becomes an empty string. A purchase result is first booked or
 * deleted in UserDate, and only then may it reach PaymentTool as a pay result.
 */
#include "core/Host.h"

#include "core/ChessApplication.h"
#include "core/JsonText.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/UserDate.h"
#include "platform/PaymentTool.h"
#include "platform/ThinkingAnalyTool.h"

namespace {

// False when the receipt only waits for a later run of the game.
bool bookReceipt(std::string& orderId, const std::string& receipt, const std::string& transactionId) {
    // The id is filled in through the reference, so onPayResult later gets it too.
    if (orderId.empty()) orderId = PaymentTool::getInstance()->getOrderId();
    ReceiptInfo* pending = orderId.empty() ? UserDate::getInstance()->getPayInfo() : nullptr;
    if (pending) {
        UserDate::getInstance()->addReceipt(pending->getOrderID(), receipt, transactionId);
        return false;
    }
    UserDate::getInstance()->addReceipt(orderId, receipt, transactionId);
    PaymentTool::getInstance()->setIOSReceipt(receipt, transactionId);
    return true;
}

// Hosts leave out what they do not have.
std::string textOf(const char* text) { return text ? text : ""; }

} // namespace

void ChessExit() { Director::getInstance()->end(); }

// The application lives as long as the process.
int MyMain() { return (new ChessApplication)->run(); }

// Only constructs the application; unlike MyMain it does not call run().
void MyMainAndroid() { new ChessApplication; }

void buyItemResultMain(const char* orderId, const char* receipt, const char* transactionId, bool success, bool silent) {
    std::string order = textOf(orderId);
    if (success && !bookReceipt(order, textOf(receipt), textOf(transactionId))) return;
    if (!success) UserDate::getInstance()->deleteReceipt(order);
    // The booking is done even for a silent result; only the pay result needs a player who is
    // logged in.
    if (silent || !history || !history->loginInfo) return;
    PaymentTool::getInstance()->onPayResult(0, order.c_str(), success, "IOSPAY", false);
}

void ThinkingAnalyCallBackDATA(const char* json, const char* distinctId) {
    std::string text = textOf(json);
    Json::Value properties;
    // Text that is not a JSON object is passed on as it came, without the two added keys.
    if (Json::Reader().parse(text, properties, false) && properties.isObject()) {
        properties["channel"] = funConst->getChannelId();
        properties["distinct_id"] = textOf(distinctId);
        text = jsonToText(properties);
    }
    ThinkingAnalyTool::getInstance()->setStrThinkingAnaly(text);
}
