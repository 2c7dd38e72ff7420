// What the payment services report, and ask while a payment starts.
#include "platform/AndroidChannelTool.h"
#include "platform/JavaAnswers.h"
#include "platform/PayType.h"
#include "platform/PaymentTool.h"
#include "platform/jni/JavaEntry.h"

namespace {

// The shared way for services that report an order, a status and a message. The texts are copied
// before the call returns to Java, whose strings may not be used after that. The status isn't
// judged here: success or failure is left to onPayResult, which is told the service by type.
void reportPayment(JNIEnv* env, PayType type, jstring orderId, jint status, jstring message) {
    onceLoaded([type, order = textFromJava(env, orderId), status, text = textFromJava(env, message)] {
        // Runs on the main thread once the login data is there. The pointers last only for this
        // call, so whatever is to be kept must be copied.
        PaymentTool::getInstance()->onPayResult(type, order.c_str(), status, text.c_str(), false);
    });
}

// Answers on the calling thread, without a turn of the main thread, since Java needs the text as
// the return value.
jstring answer(JNIEnv* env, JavaAnswers::Question question) { return textToJava(env, JavaAnswers::get(question)); }

} // namespace

// --- results ------------------------------------------------------------------

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativewxpayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    // The pay type is fixed by the entry that Java calls; it doesn't come from Java.
    reportPayment(env, kPayWeChat, orderId, status, message);
}

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeAlipayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    reportPayment(env, kPayAlipay, orderId, status, message);
}

JAVA_ENTRY(void, com_yijie_sdk_YijieTool_nativeyijiepayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    // Shares its pay type with the next entry, so from here on the two services can't be told
    // apart by type.
    reportPayment(env, kPayAggregator, orderId, status, message);
}

JAVA_ENTRY(void, com_uc_sdk_UCTool_nativeucpayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    reportPayment(env, kPayAggregator, orderId, status, message);
}

JAVA_ENTRY(void, com_huawei_android_hms_agent_HuaWeiSdkTool_nativehuaweipayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    // Takes the common way with three values; nativenewhuaweipayResult below reports under the
    // same type, but with tokens and a key.
    reportPayment(env, kPayHuawei, orderId, status, message);
}

// The second package pays through Google, whatever the method is called.
JAVA_ENTRY(void, com_kelvo_hutmek_VxGame_nativeyijiepayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring message) {
    // Same pay type as nativegooglepayResult, but without a transaction or receipt, so it ends in
    // onPayResult.
    reportPayment(env, kPayGoogle, orderId, status, message);
}

// Brings a transaction and a receipt besides the order, which reportPayment has no room for, hence
// its own call.
JAVA_ENTRY(void, com_google_sdk_GoogleTool_nativegooglepayResult)
(JNIEnv* env, jobject, jstring orderId, jint status, jstring extra, jstring transaction, jstring receipt) {
    onceLoaded([order = textFromJava(env, orderId), status, more = textFromJava(env, extra),
                payment = textFromJava(env, transaction), proof = textFromJava(env, receipt)] {
        PaymentTool::getInstance()->onGooglePayResult(kPayGoogle, order.c_str(), status, more.c_str(), payment.c_str(),
                                                      proof.c_str());
    });
}

// Java finds the function by name alone, so the parameters must keep the order and types of the
// Java declaration: a mismatch shows neither when building nor when the name is looked up.
JAVA_ENTRY(void, com_huawei_android_hms_agent_HuaWeiSdkTool_nativenewhuaweipayResult)
(JNIEnv* env, jobject, jstring consumeToken, jstring purchaseToken, jstring productId, jstring orderId,
 jint accountFlag, jint status, jstring purchaseKey) {
    onceLoaded([consume = textFromJava(env, consumeToken), purchase = textFromJava(env, purchaseToken),
                product = textFromJava(env, productId), order = textFromJava(env, orderId), accountFlag, status,
                key = textFromJava(env, purchaseKey)] {
        // The order differs from Java's: status moves to second place and the order id comes after
        // accountFlag. Five of the values are plain C strings, so the compiler wouldn't notice two
        // of them swapped.
        PaymentTool::getInstance()->onHuaWeiPayResult(kPayHuawei, status, consume.c_str(), purchase.c_str(),
                                                      product.c_str(), accountFlag, order.c_str(), key.c_str());
    });
}

// --- questions ----------------------------------------------------------------

JAVA_ENTRY(jstring, com_kelvo_vxgame_VxGame_nativeGetNotifyUrl)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::notifyUrl);
}

// The same question as above for another class. The answer doesn't depend on who asks, so a change
// in JavaAnswers reaches all five entries.
JAVA_ENTRY(jstring, com_kelvo_hutmek_VxGame_nativeGetNotifyUrl)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::notifyUrl);
}

JAVA_ENTRY(jstring, com_yijie_sdk_YijieTool_nativeGetNotifyUrl)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::notifyUrl);
}

JAVA_ENTRY(jstring, com_uc_sdk_UCTool_nativeGetNotifyUrl)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::notifyUrl);
}

JAVA_ENTRY(jstring, com_huawei_android_hms_agent_HuaWeiSdkTool_nativeGetNotifyUrl)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::notifyUrl);
}

// Java's name speaks of the true server; the answer given is originServer.
JAVA_ENTRY(jstring, com_yijie_sdk_YijieTool_nativeGetTrueServerId)(JNIEnv* env, jobject) {
    return answer(env, JavaAnswers::originServer);
}

JAVA_ENTRY(jstring, com_huawei_android_hms_agent_HuaWeiSdkTool_nativeGetHuaWeiData)(JNIEnv* env, jobject, jint n) {
    // The one question here that goes past JavaAnswers. The number is passed on as it came, and
    // its meaning is left to getHuaweiData.
    return textToJava(env, AndroidChannelTool::getHuaweiData(n));
}
