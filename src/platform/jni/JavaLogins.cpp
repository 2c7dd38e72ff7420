// What the channels' services report of their players, and ask of ours.
#include "core/Host.h"
#include "model/LoginInfo.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaAnswers.h"
#include "platform/jni/JavaEntry.h"
#include "ui/dialogs/ExitGameLayer.h"

namespace {

// The texts are copied in the capture list, so still on Java's thread and within its call: env and
// the jstrings may not be used later on the main thread.
void reportLogin(JNIEnv* env, jstring app, jstring sdk, jstring uin, jstring sess) {
    onceLoaded([appText = textFromJava(env, app), sdkText = textFromJava(env, sdk), user = textFromJava(env, uin),
                session = textFromJava(env, sess)] {
        // The pointers lead into the lambda's own strings and hold only as long as this call.
        AndroidChannelTool::getInstance()->verificationYiJieLoginState(appText.c_str(), sdkText.c_str(), user.c_str(),
                                                                       session.c_str());
    });
}

// For services that report a single text; it goes to verificationLoginState and not to the check
// with four values.
void reportToken(JNIEnv* env, jstring token) {
    onceLoaded(
        [text = textFromJava(env, token)] { AndroidChannelTool::getInstance()->verificationLoginState(text.c_str()); });
}

void reportLogout(jint type) {
    onceLoaded([type] { AndroidChannelTool::getInstance()->channelLoginout(type); });
}

// Uses onMainThread and not onceLoaded, so the answer is taken over even before the login data
// exists. Only JNI_TRUE counts as granted.
void grantWeChat(jboolean granted) {
    onMainThread([granted] { AndroidChannelTool::getInstance()->setWeChatGranted(granted == JNI_TRUE); });
}

// Doesn't wait for the login data either, so leaving also works while the game is still starting.
void endGame() { onMainThread(ChessExit); }

void askToExit() { onMainThread(ExitGameLayer::ask); }

// Maps 1, 2 and 3 to gold and the two questions that follow it in the enum, so their order there
// matters: n = 3 asks for gold + 2. Other numbers get the text "null", not a null reference. The
// answer is fetched on the calling thread, because Java waits for the return value.
jstring playerData(JNIEnv* env, jint n) {
    const bool isKnown = n >= 1 && n <= 3;
    return textToJava(env, isKnown ? JavaAnswers::get(static_cast<JavaAnswers::Question>(JavaAnswers::gold + n - 1))
                                   : "null");
}

} // namespace

// --- logins -------------------------------------------------------------------

JAVA_ENTRY(void, com_yijie_sdk_YijieTool_nativeGameLogin)
(JNIEnv* env, jobject, jstring app, jstring sdk, jstring uin, jstring sess) { reportLogin(env, app, sdk, uin, sess); }

// Java finds this function by its symbol, made of package, class and method. Renaming either side
// breaks the call when it is made, not when the game is built, and each class needs an entry of
// its own even where the work is the same.
JAVA_ENTRY(void, com_google_sdk_GoogleTool_nativeGameLogin)
(JNIEnv* env, jobject, jstring app, jstring sdk, jstring uin, jstring sess) { reportLogin(env, app, sdk, uin, sess); }

JAVA_ENTRY(void, com_kelvo_hutmek_VxGame_nativeGameLogin)
(JNIEnv* env, jobject, jstring app, jstring sdk, jstring uin, jstring sess) { reportLogin(env, app, sdk, uin, sess); }

// The same Java class as the first entry, but with one token in place of four texts, hence the
// other path.
JAVA_ENTRY(void, com_yijie_sdk_YijieTool_nativeX7GameLogin)(JNIEnv* env, jobject, jstring token) {
    reportToken(env, token);
}

// The session id takes the place of the token.
JAVA_ENTRY(void, com_uc_sdk_UCTool_nativeGameLogin)(JNIEnv* env, jobject, jstring sid) { reportToken(env, sid); }

JAVA_ENTRY(void, com_huawei_android_hms_agent_HuaWeiSdkTool_nativeGameLogin)
(JNIEnv* env, jobject, jstring playerId, jstring playerLevel, jstring playerSSign, jstring ts) {
    // Has its own report because its four texts go to huaweiLoginSuccess. The time stays text, as
    // it came, and isn't turned into a number.
    onceLoaded([id = textFromJava(env, playerId), level = textFromJava(env, playerLevel),
                sign = textFromJava(env, playerSSign), time = textFromJava(env, ts)] {
        AndroidChannelTool::getInstance()->huaweiLoginSuccess(id.c_str(), level.c_str(), sign.c_str(), time.c_str());
    });
}

JAVA_ENTRY(void, com_tovira_vxgame_VxGame_nativeSetPlatformLoginInfo)(JNIEnv* env, jobject, jstring userData) {
    // The user data is passed on whole; nothing is parsed here.
    onceLoaded([data = textFromJava(env, userData)] { AndroidChannelTool::getInstance()->onLoginGoogleSucceed(data); });
}

// --- logout and exit ------------------------------------------------------------

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeGameLoginOut)(JNIEnv*, jobject, jint type) { reportLogout(type); }

// The same logout for another package name; type is handed on unchanged.
JAVA_ENTRY(void, com_tovira_vxgame_VxGame_nativeGameLoginOut)(JNIEnv*, jobject, jint type) { reportLogout(type); }

// Ends the game through ChessExit without a question, unlike the nativeOwnGameExit entries, which
// go to ExitGameLayer.
JAVA_ENTRY(void, com_yijie_sdk_YijieTool_nativeGameExit)(JNIEnv*, jobject) { endGame(); }

JAVA_ENTRY(void, com_uc_sdk_UCTool_nativeGameExit)(JNIEnv*, jobject) { endGame(); }

JAVA_ENTRY(void, com_yijie_sdk_YijieTool_nativeOwnGameExit)(JNIEnv*, jobject) { askToExit(); }

JAVA_ENTRY(void, com_uc_sdk_UCTool_nativeOwnGameExit)(JNIEnv*, jobject) { askToExit(); }

JAVA_ENTRY(void, com_google_sdk_GoogleTool_nativeOwnGameExit)(JNIEnv*, jobject) { askToExit(); }

// --- what the player agreed to, and who he is -------------------------------------

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeGameAgreeIn)(JNIEnv*, jobject) {
    // onceLoaded has checked history and loginInfo in the same frame, so both can be used here.
    // With onMainThread alone, either might still be null.
    onceLoaded([] { history->loginInfo->saveAgreeLogin(); });
}

// The name speaks of no agreement, but the flag isn't turned round: true is stored as granted.
JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_setNoAgree)(JNIEnv*, jobject, jboolean granted) { grantWeChat(granted); }

JAVA_ENTRY(void, com_kelvo_hutmek_VxGame_setNoAgree)(JNIEnv*, jobject, jboolean granted) { grantWeChat(granted); }

// Both numbers go on as they came, children first. Both are plain integers, so a swap would
// compile unnoticed.
JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_setCertificationInfo)(JNIEnv*, jobject, jint children, jint cert) {
    onceLoaded([children, cert] { AndroidChannelTool::getInstance()->huaweiCertInfo(children, cert); });
}

// --- questions ----------------------------------------------------------------------

JAVA_ENTRY(jstring, com_yijie_sdk_YijieTool_nativeyiJieGetPlayerData)(JNIEnv* env, jobject, jint n) {
    return playerData(env, n);
}

// Takes the same numbers as the entry above; the numbering lives in playerData alone, so a change
// there reaches all three classes.
JAVA_ENTRY(jstring, com_kelvo_hutmek_VxGame_nativeyiJieGetPlayerData)(JNIEnv* env, jobject, jint n) {
    return playerData(env, n);
}

JAVA_ENTRY(jstring, com_uc_sdk_UCTool_nativeucGetPlayerData)(JNIEnv* env, jobject, jint n) {
    return playerData(env, n);
}

// Asks for the user id; the account id is a separate question with its own entry below.
JAVA_ENTRY(jstring, com_uc_sdk_UCTool_nativeGetUserId)(JNIEnv* env, jobject) {
    return textToJava(env, JavaAnswers::get(JavaAnswers::userId));
}

JAVA_ENTRY(jstring, com_uc_sdk_UCTool_nativeGetAccountId)(JNIEnv* env, jobject) {
    return textToJava(env, JavaAnswers::get(JavaAnswers::accountId));
}
