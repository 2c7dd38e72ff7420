/*
 * Turns the game's requests into static Java calls over JavaBridge. callJava derives the JNI
 * signature from the arguments, takes the first listed class that has such a method, and answers
 * nothing if none has it or the call fails; valueOf then makes that a neutral value. The payment
 * functions meet in openSheet, which picks class, method and result type by pay type, so
 * startPurchase and the payStart functions reach the same sheets.
 */
#include "platform/JavaCalls.h"

#include "data/FunctionConst.h"
#include "net/ITools.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaBridge.h"
#include "platform/PayType.h"

namespace {

// With slashes, as JNI names classes; kPackage below has the dots of an Android package name.
constexpr const char* kStandardGame = "com/kelvo/vxgame/VxGame";
constexpr const char* kSecondGame = "com/kelvo/hutmek/VxGame";
constexpr const char* kUtils = "com/kelvo/hutmek/VxUtils";
constexpr const char* kEngine = "com/kelvo/vxgame/EngineHelper";
constexpr const char* kYijie = "com/yijie/sdk/YijieTool";
constexpr const char* kUC = "com/uc/sdk/UCTool";
constexpr const char* kHuawei = "com/huawei/android/hms/agent/HuaWeiSdkTool";

constexpr const char* kPackage = "com.kelvo.plom2";
constexpr const char* kPayCode = "VX100001";

// JNI's type codes; Z is boolean, and a class stands between L and a semicolon.
constexpr const char* kVoid = "V";
constexpr const char* kInt = "I";
constexpr const char* kBool = "Z";
constexpr const char* kText = "Ljava/lang/String;";

using Arguments = std::vector<JavaValue>;

struct StaticMethod {
    const char* className;
    const char* method;
};

// False as long as funConst doesn't exist, so calls made before then look in kStandardGame.
bool isGoogle() { return funConst && funConst->GoogleChannel; }

// The activity of the running package.
const char* game() { return isGoogle() ? kSecondGame : kStandardGame; }

// A text and a number with a void result give "(Ljava/lang/String;I)V". Whatever isn't a text is
// signed as int, a bool too, which is why callers pass flags as int{isNew}.
std::string signatureOf(const Arguments& arguments, const char* result) {
    std::string signature = "(";
    for (const JavaValue& argument : arguments)
        signature += std::holds_alternative<std::string>(argument) ? kText : kInt;
    return signature + ")" + result;
}

// The first of the places that the running package has.
std::optional<JavaMethod> findJava(std::initializer_list<StaticMethod> places, const Arguments& arguments,
                                   const char* result) {
    if (!JavaBridge::current) return std::nullopt;
    const std::string signature = signatureOf(arguments, result);
    // The order of the places is their rank: where a package has two of them, the earlier one is
    // called. They share one signature, so alternatives must take the same arguments and return
    // the same type.
    for (const StaticMethod& place : places) {
        const JavaMethod method{place.className, place.method, signature};
        if (JavaBridge::current->hasMethod(method)) return method;
    }
    return std::nullopt;
}

// Nothing when the running package has none of the places.
std::optional<JavaValue> callJava(std::initializer_list<StaticMethod> places, const char* result,
                                  const Arguments& arguments = {}) {
    // A void method that ran answers an empty JavaValue, which still counts as a value. has_value
    // thus tells a call that went through from one that didn't.
    const std::optional<JavaMethod> method = findJava(places, arguments, result);
    if (!method) return std::nullopt;
    return JavaBridge::current->call(*method, arguments);
}

// An answer of another type than T also gives T(), where std::get would throw.
template <class T>
T valueOf(const std::optional<JavaValue>& answer) {
    const T* value = answer ? std::get_if<T>(&*answer) : nullptr;
    return value ? *value : T();
}

// A std::string must not be built from a null pointer, so null becomes an empty text.
std::string text(const char* value) { return value ? value : ""; }

// The same five texts in the same order as startPurchase puts together, so both find the same Java
// method.
Arguments payment(const char* code, const char* orderId, const char* productName, const char* productString,
                  const char* amount) {
    return {text(code), text(orderId), text(productName), text(productString), text(amount)};
}

// Without the player's leave he is told so, and the sheet stays closed.
std::optional<JavaValue> openWeChatSheet(const Arguments& arguments) {
    const StaticMethod place{game(), "startwxpay"};
    // Asked before the permission, so a package without this sheet answers nothing and the player
    // isn't told of a permission that wouldn't help him.
    if (!findJava({place}, arguments, kInt)) return std::nullopt;
    if (AndroidChannelTool::getInstance()->isWeChatGranted()) return callJava({place}, kInt, arguments);
    ITools::getInstance()->createGlobalPrompt("未获取相应权限，请重新登录游戏获取权限后支付！", false);
    // No sheet will open, so the wait layer would otherwise stay over the game.
    ITools::getInstance()->removeWaitLayer();
    return 0;
}

// Nothing when the running package lacks the payment service, or that could not start.
std::optional<JavaValue> openSheet(int payType, const Arguments& arguments) {
    // A new service needs its case here and its place in hasPaymentService. Huawei's method is the
    // exception: it is void and takes four texts, without the pay code.
    switch (payType) {
    case kPayWeChat: return openWeChatSheet(arguments);
    case kPayAlipay: return callJava({{game(), "startAlipay"}}, kInt, arguments);
    // One pay type for two wrappers: kUC is tried only where kYijie's method is missing.
    case kPayAggregator: return callJava({{kYijie, "startYijiepay"}, {kUC, "startucpay"}}, kInt, arguments);
    case kPayHuawei: return callJava({{kHuawei, "startHuaweipay"}}, kVoid, arguments);
    case kPayGoogle: return callJava({{kSecondGame, "startGooglepay"}}, kInt, arguments);
    default: return std::nullopt;
    }
}

} // namespace

// The platform is never asked of Java, and the package only in the Google build.
// kStatReportedPackage (5) is this side's own number: it goes to Java as kStatPackage (2), past
// the fixed name.
DString statGetDeviceParams(int param) {
    if (param == kStatPlatform) return "android";
    if (param == kStatPackage && !isGoogle()) return kPackage;
    const int asked = param == kStatReportedPackage ? kStatPackage : param;
    return valueOf<std::string>(callJava({{game(), "getDeviceParams"}}, kText, {asked})).c_str();
}

// AutoUpdateWorker::tryDelete compares this text with the stored one, so any change in its form
// makes it wipe the installed patch.
std::string packageVersion() {
    const std::string reported = statGetDeviceParams(kStatVersion).getChar();
    return reported.empty() ? Application::getVersion() : reported;
}

// --- logins ---------------------------------------------------------------

int startChannelLogin(std::string channel) {
    return valueOf<int>(callJava({{game(), "startChannelLogin"}}, kInt, {std::move(channel)}));
}

void sdkGameLogout() { callJava({{game(), "sdkGameLogout"}}, kVoid); }

void androidYijieSwitchLogin() { callJava({{kYijie, "switchLogin"}}, kVoid); }

void androidYijieExitGame() { callJava({{kYijie, "yijieExitGame"}, {kUC, "ucExitGame"}}, kVoid); }

// Asked of the activity, unlike the other Huawei calls, which go to kHuawei.
void huaweiGetCert() { callJava({{game(), "getCertificationInfo"}}, kVoid); }

bool vxToGetPermission() { return valueOf<bool>(callJava({{game(), "vxToGetPermission"}}, kBool)); }

// --- the role, for the channel's books ------------------------------------

void yijieSdkSetData(int code) { callJava({{kYijie, "yijieSdkSetData"}, {kUC, "ucSdkSetData"}}, kVoid, {code}); }

void x7SdkSetGuid(std::string id) { callJava({{kYijie, "x7SdkSetGuid"}}, kVoid, {std::move(id)}); }

void savePlayerInfo(std::string json) {
    log("savePlayerInfo -----------");
    // Looked up separately first, so that the message speaks only of a missing method; a call that
    // fails is not logged here.
    const Arguments arguments{std::move(json)};
    if (findJava({{kYijie, "savePlayerInfo"}}, arguments, kVoid))
        callJava({{kYijie, "savePlayerInfo"}}, kVoid, arguments);
    else
        log("jni:savePlayerInfo not found");
}

int yijieLoginActorInfo(std::string createdAt, std::string name, std::string level, std::string serverId,
                        std::string serverName, bool isNew) {
    // The Java methods are void, so the answer is only whether the call went through: 1 or 0.
    return callJava({{kYijie, "yijieLoginActorInfo"}, {kUC, "ucLoginActorInfo"}}, kVoid,
                    {createdAt, name, level, serverId, serverName, int{isNew}})
        .has_value();
}

// Same six arguments as yijieLoginActorInfo, but looked for in kSecondGame alone.
int googleLoginActorInfo(std::string createdAt, std::string name, std::string level, std::string serverId,
                         std::string serverName, bool isNew) {
    return callJava({{kSecondGame, "googleLoginActorInfo"}}, kVoid,
                    {createdAt, name, level, serverId, serverName, int{isNew}})
        .has_value();
}

int huaweiLoginActorInfo(std::string name, std::string level, std::string serverName) {
    return callJava({{kHuawei, "huaweiLoginActorInfo"}}, kVoid, {name, level, serverName}).has_value();
}

// --- payments -------------------------------------------------------------

bool hasPaymentService() {
    // These texts are never sent. findJava needs only their number and type: five for the sheets
    // that take the pay code, four for Huawei's.
    const Arguments coded(5, JavaValue(std::string())), plain(4, JavaValue(std::string()));
    return findJava({{game(), "startwxpay"},
                     {game(), "startAlipay"},
                     {kYijie, "startYijiepay"},
                     {kUC, "startucpay"},
                     {kSecondGame, "startGooglepay"}},
                    coded, kInt) ||
           findJava({{kHuawei, "startHuaweipay"}}, plain, kVoid);
}

bool startPurchase(int payType, std::string orderId, std::string productName, std::string productString,
                   std::string amount) {
    // In the order that Java expects. For all but Huawei kPayCode is put in front, so kPayAlipay
    // sends VX100001, order, name, product string and amount.
    Arguments arguments{std::move(orderId), std::move(productName), std::move(productString), std::move(amount)};
    if (payType == kPayHuawei)
        log("CPP Huawei Pay log: startPurchase");
    else
        arguments.insert(arguments.begin(), std::string(kPayCode));
    // Asks only whether openSheet answered at all; the number inside is not looked at.
    return openSheet(payType, arguments).has_value();
}

// Answers the sheet's own number. 0 also stands for a package without this sheet and for a player
// who hasn't granted the permission.
int payStartwxpay(const char* code, const char* orderId, const char* productName, const char* productString,
                  const char* amount) {
    return valueOf<int>(openSheet(kPayWeChat, payment(code, orderId, productName, productString, amount)));
}

int payStartAlipay(const char* code, const char* orderId, const char* productName, const char* productString,
                   const char* amount) {
    return valueOf<int>(openSheet(kPayAlipay, payment(code, orderId, productName, productString, amount)));
}

// Reaches kUC's sheet too where kYijie's is missing.
int payStartYijiepay(const char* code, const char* orderId, const char* productName, const char* productString,
                     const char* amount) {
    return valueOf<int>(openSheet(kPayAggregator, payment(code, orderId, productName, productString, amount)));
}

int payStartGooglepay(const char* code, const char* orderId, const char* productName, const char* productString,
                      const char* amount) {
    return valueOf<int>(openSheet(kPayGoogle, payment(code, orderId, productName, productString, amount)));
}

// startHuaweipay is void and has no number to give, so this answers 1 once the call went through
// and 0 otherwise.
int payStartHuaweipay(const char* orderId, const char* productName, const char* productString, const char* amount) {
    return openSheet(kPayHuawei, {text(orderId), text(productName), text(productString), text(amount)}).has_value();
}

void toConsumHuaWeiPay(const char* token) { callJava({{kHuawei, "toConsumHuaWeiPay"}}, kVoid, {text(token)}); }

void huaweiCheckPay() { callJava({{kHuawei, "checkPay"}}, kVoid); }

void huaweiGetAllPayReq(std::string request) { callJava({{kHuawei, "getAllPayReq"}}, kVoid, {std::move(request)}); }

// --- commands and questions as JSON ---------------------------------------

void vxUtilsBridgeCall(const char* json) { callJava({{kUtils, "vxUtilsBridgeCall"}}, kVoid, {text(json)}); }

// The text need not be JSON: AvKit passes bare keys such as "isInRoom".
bool vxBridgeGetBool(const char* json) {
    return valueOf<bool>(callJava({{kUtils, "vxBridgeGetBool"}}, kBool, {text(json)}));
}

// --- the device ------------------------------------------------------------------

void copyToClipboard(std::string text) {
    // The text is copied into the arguments, not moved, because the fallback still needs it when
    // Java has no such method or the call fails.
    if (!callJava({{kEngine, "copyToClipboard"}}, kVoid, {text})) Application::setClipboard(text);
}
