// The frames that Java's view draws, the analytics and the messages.
#include "net/ITools.h"
#include "platform/AndroidChannelTool.h"
#include "platform/JavaAnswers.h"
#include "platform/ThinkingAnalyTool.h"
#include "platform/jni/JavaEntry.h"

namespace {

// The text is copied out of Java before the task is handed over, because env and json belong to
// this call and its thread and must not be used inside the task.
void takeMessage(JNIEnv* env, jstring json) {
    onMainThread([text = textFromJava(env, json)] { ITools::getInstance()->javaCallCppBridge(text.c_str()); });
}

} // namespace

// --- frames: the view's thread is the game's main thread ------------------------

JAVA_ENTRY(jboolean, com_kelvo_vxgame_GameView_launch)(JNIEnv*, jclass) {
    const bool launched = Application::getCurrent()->launch();
    // The answers are published whether or not the launch succeeded.
    JavaAnswers::publish();
    return launched;
}

// Publishing comes after the step, so it works from the state that this frame has left. The answer
// turns false once the director has ended, which tells the view that no further frame is wanted.
JAVA_ENTRY(jboolean, com_kelvo_vxgame_GameView_frame)(JNIEnv*, jclass, jfloat seconds) {
    Director* director = Director::getInstance();
    director->pollWindow();
    director->step(seconds);
    JavaAnswers::publish();
    return !director->isEnded();
}

// --- messages ---------------------------------------------------------------------

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeTDChannelID)(JNIEnv* env, jobject, jstring channelId) {
    onMainThread([id = textFromJava(env, channelId)] { AndroidChannelTool::getInstance()->setChannelId(id.c_str()); });
}

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeThinkingAnaly)(JNIEnv* env, jobject, jstring json) {
    onMainThread([text = textFromJava(env, json)] { ThinkingAnalyTool::getInstance()->setStrThinkingAnaly(text); });
}

JAVA_ENTRY(void, com_kelvo_vxgame_VxGame_nativeJavaCallCppBridge)(JNIEnv* env, jobject, jstring json) {
    takeMessage(env, json);
}

// Java finds a native method by the package and class in the function's name, so each package that
// has this class needs an entry of its own.
JAVA_ENTRY(void, com_kelvo_hutmek_VxGame_nativeJavaCallCppBridge)(JNIEnv* env, jobject, jstring json) {
    takeMessage(env, json);
}

JAVA_ENTRY(void, com_tovira_vxgame_VxGame_nativeJavaCallCppBridge)(JNIEnv* env, jobject, jstring json) {
    takeMessage(env, json);
}
