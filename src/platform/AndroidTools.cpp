/*
 * Turns a product and a way of paying into the texts with which a purchase is started, and names
 * the address where the payment service reports the result. The payType selects mark, amount,
 * product text and path; for the aggregator the build switches decide further. The servers' base
 * addresses are read once, when the instance is made, and getNotifyUrl joins the current server's
 * one with the path.
 */
#include "platform/AndroidTools.h"

#include "data/FunctionConst.h"
#include "data/ShopTables.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaCalls.h"
#include "platform/PayType.h"
#include "platform/PaymentTool.h"
#include "platform/SelectPayLayer.h"

namespace {

constexpr int kChooserZ = 994;

// Prices are kept in hundredths: 648 becomes "6.48".
std::string inUnits(int hundredths) { return Fmt("%.2f", static_cast<float>(hundredths) / 100); }

std::string aggregatorMark() {
    const std::string channel = AndroidChannelTool::getInstance()->getStrChannelId();
    // Douyin is asked first, since it would otherwise fall under the plain aggregator in the next
    // line.
    if (funConst->DouyinChannel) return "TOUTIAOPAY";
    if (!funConst->QuickChannel) return "YIJIEPAY" + channel;
    return funConst->XiaoqiChannel ? "XIAOQIPAY" : "QUICKPAY" + channel;
}

// One of them counts in whole yuan.
std::string aggregatorAmount(int price) {
    // A price of 600 goes out as "600" for Douyin and the plain aggregator, as "6.00" for Xiaoqi
    // and as "6" for the other Quick channels.
    if (funConst->DouyinChannel || !funConst->QuickChannel) return std::to_string(price);
    return funConst->XiaoqiChannel ? inUnits(price) : std::to_string(price / 100);
}

std::string amountOf(int payType, const PurchaseData& product) {
    switch (payType) {
    case kPayWeChat: return std::to_string(product.price);
    case kPayAlipay:
    case kPayHuawei: return inUnits(product.price);
    case kPayAggregator: return aggregatorAmount(product.price);
    // Google has a price of its own in the product, also in hundredths.
    case kPayGoogle: return inUnits(product.haiwai_price);
    default: return {};
    }
}

std::string lowerCase(std::string text) {
    for (char& letter : text)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return text;
}

// What the service knows the product by.
std::string productString(int payType, const PurchaseData& product, const std::string& signStr) {
    // The order counts: the Xiaoqi and Google switches win over the payType, which matters only in
    // the other builds.
    if (funConst->XiaoqiChannel) return signStr;
    if (funConst->GoogleChannel) return lowerCase(product.google_productID);
    const bool byId = payType == kPayHuawei || funConst->QuickChannel || funConst->DouyinChannel;
    return byId ? product.charge_id : product.body;
}

const char* notifyPath(int payType) {
    switch (payType) {
    case kPayWeChat: return "/wxpayCallback";
    case kPayAlipay: return "/alipayCallBack";
    case kPayAggregator:
        if (funConst->DouyinChannel) return "/byteDanceCallBack";
        return funConst->QuickChannel ? "/quickSDKCallback" : "/yijieCallback";
    case kPayHuawei: return "/huaweiCallback";
    case kPayGoogle: return "/newQuickSDKPayCallback";
    // No path for the test payment or an unknown type; getNotifyUrl then returns an empty text.
    default: return nullptr;
    }
}

} // namespace

AndroidTools* AndroidTools::getInstance() {
    static auto* const instance = new AndroidTools;
    return instance;
}

AndroidTools::AndroidTools() { initData(ITools::getInstance()->readFileWithPath("json/dic_stateList.json")); }

void AndroidTools::initData(const Json::Value& table) {
    if (!table.isArray()) return;
    // If an id occurs twice, the later entry wins.
    for (const Json::Value& server : table) notifyBases[jsonInt(server, "id")] = jsonText(server, "url");
}

void AndroidTools::startSelectPay(std::string productId, EventDelegate* delegate) {
    // These builds have a single way to pay, so the delegate is told at once, within this call,
    // and must not be null. Other builds show the chooser, or nothing while no scene runs.
    if (funConst->HuaweiChannel) return delegate->callBackListClick(kPayHuawei);
    if (funConst->GoogleChannel) return delegate->callBackListClick(kPayGoogle);
    if (funConst->YijieChannel) return delegate->callBackListClick(kPayAggregator);
    Scene* scene = Director::getInstance()->getRunningScene();
    if (scene) scene->addChild(SelectPayLayer::create(std::move(productId), delegate), kChooserZ);
}

std::string AndroidTools::getPayMark(int payType) const {
    switch (payType) {
    case kPayTest: return "Win32PAY";
    case kPayWeChat: return "WXPAY";
    case kPayAlipay: return "ALIPAY";
    case kPayAggregator: return aggregatorMark();
    case kPayHuawei: return "HUAWEIPAY";
    case kPayGoogle: return "GOOGLEPAY";
    default: return {};
    }
}

bool AndroidTools::startPayment(int payType, std::string orderId, const PurchaseData* product, std::string signStr) {
    // The test for null comes first, so without a product nothing is started and the result is
    // false.
    return product && startPurchase(payType, std::move(orderId), product->subject,
                                    productString(payType, *product, signStr), amountOf(payType, *product));
}

std::string AndroidTools::getNotifyUrl() {
    const char* path = notifyPath(PaymentTool::getInstance()->getPayType());
    // The path brings its own slash, so a base address is expected to end without one.
    return path ? notifyBases[ServerTool::getInstance()->getCurServer()] + path : "";
}

std::string AndroidTools::getRealServer() const {
    return std::to_string(ServerTool::getInstance()->getOriginServerID());
}
