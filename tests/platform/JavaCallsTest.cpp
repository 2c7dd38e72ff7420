/*
 * Checks the functions that call static Java methods: which class they choose, what they pass and
 * what they make of the answer. A JavaRecorder plays the Java side. It makes itself the current
 * bridge when it is created and steps back when it is destroyed, so its scope decides what a test
 * can reach. Without one the functions must answer with fixed neutral values. The classes it is
 * given and the GoogleChannel switch stand for the different packages.
 */
#include "platform/JavaCalls.h"

#include "platform/AndroidChannelTool.h"
#include "tests/GameTest.h"
#include "tests/platform/JavaRecorder.h"
#include "ui/kit/GlobalPrompt.h"

namespace {

using Lines = std::vector<std::string>;

class JavaCallsTest : public GameTest {
protected:
    void TearDown() override {
        // The leave is kept outside the fixture, and the test of a refused payment depends on its
        // absence.
        AndroidChannelTool::getInstance()->setWeChatGranted(false);
        GameTest::TearDown();
    }
};

TEST_F(JavaCallsTest, WithoutJavaEveryCallAnswersItsNeutralValue) {
    EXPECT_EQ(statGetDeviceParams(1), "android");
    EXPECT_EQ(statGetDeviceParams(2), "com.kelvo.plom2");
    EXPECT_EQ(statGetDeviceParams(5), "");
    EXPECT_EQ(startChannelLogin("yiJie"), 0);
    EXPECT_EQ(yijieLoginActorInfo("", "", "", "", "", true), 0);
    EXPECT_FALSE(vxToGetPermission());
    EXPECT_FALSE(vxBridgeGetBool("{}"));
    // There is no result to compare; the call only has to come back.
    startPurchase(2, "order", "name", "product", "6");
}

// The packages differ in their activity and in the channel's wrapper.
TEST_F(JavaCallsTest, FindsTheClassesOfTheRunningPackage) {
    const auto callAll = [] {
        statGetDeviceParams(2);
        // In the first package this question does not reach Java and leaves no line; with
        // GoogleChannel it does, so "getDeviceParams" is listed twice there.
        statGetDeviceParams(5);
        startChannelLogin("google");
        sdkGameLogout();
        payStartAlipay("c", "o", "n", "p", "6");
        androidYijieExitGame();
        yijieSdkSetData(1);
        // The Java method returns nothing, so the 1 tells that it was found and called.
        EXPECT_EQ(yijieLoginActorInfo("t", "刘备", "3", "0", "s", true), 1);
    };
    {
        // "second" and UCTool are on offer as well but must not be chosen. The block ends this
        // recorder before the next one becomes the current bridge.
        const JavaRecorder java({"VxGame", "second", "YijieTool", "UCTool"});
        callAll();
        EXPECT_EQ(java.calls,
                  (Lines{"VxGame.getDeviceParams(I)Ljava/lang/String; 2",
                         "VxGame.startChannelLogin(Ljava/lang/String;)I google", "VxGame.sdkGameLogout()V",
                         "VxGame.startAlipay(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                         "Ljava/lang/String;Ljava/lang/String;)I c o n p 6",
                         "YijieTool.yijieExitGame()V", "YijieTool.yijieSdkSetData(I)V 1",
                         "YijieTool.yijieLoginActorInfo(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                         "Ljava/lang/String;Ljava/lang/String;I)V t 刘备 3 0 s 1"}));
    }
    // The switch moves the calls to the second activity. The wrapper changes because YijieTool is
    // not among the classes below.
    funConst->GoogleChannel = true;
    const JavaRecorder java({"VxGame", "second", "UCTool"});
    callAll();
    EXPECT_EQ(java.calls,
              (Lines{"second.getDeviceParams(I)Ljava/lang/String; 2", "second.getDeviceParams(I)Ljava/lang/String; 2",
                     "second.startChannelLogin(Ljava/lang/String;)I google", "second.sdkGameLogout()V",
                     "second.startAlipay(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                     "Ljava/lang/String;Ljava/lang/String;)I c o n p 6",
                     "UCTool.ucExitGame()V", "UCTool.ucSdkSetData(I)V 1",
                     "UCTool.ucLoginActorInfo(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
                     "Ljava/lang/String;Ljava/lang/String;I)V t 刘备 3 0 s 1"}));
}

TEST_F(JavaCallsTest, ReadsWhatJavaAnswers) {
    JavaRecorder java({"VxGame", "VxUtils"});
    java.answer = "1.2.3";
    EXPECT_EQ(statGetDeviceParams(3), "1.2.3");
    java.answer = true;
    EXPECT_TRUE(vxToGetPermission());
    EXPECT_TRUE(vxBridgeGetBool("{}"));
    java.answer = 7;
    EXPECT_EQ(startChannelLogin(""), 7);
    // An answer without a value reads as 0, just as if there were no Java.
    java.answer = {};
    EXPECT_EQ(startChannelLogin(""), 0);
}

TEST_F(JavaCallsTest, OpensThePaymentSheetOfThePayType) {
    // Without this leave the WeChat type would show a prompt and open no sheet.
    AndroidChannelTool::getInstance()->setWeChatGranted(true);
    const JavaRecorder java({"VxGame", "second", "UCTool", "HuaWeiSdkTool"});
    // Eight types give five calls: the remaining three open no sheet in this build.
    for (int payType = 0; payType <= 7; ++payType) startPurchase(payType, "order", "name", "product", "6");
    Lines sheets;
    for (const std::string& call : java.calls)
        sheets.push_back(call.substr(0, call.find('(')) + call.substr(call.find(' ')));
    EXPECT_EQ(
        sheets,
        (Lines{"VxGame.startwxpay VX100001 order name product 6", "VxGame.startAlipay VX100001 order name product 6",
               "UCTool.startucpay VX100001 order name product 6", "HuaWeiSdkTool.startHuaweipay order name product 6",
               "second.startGooglepay VX100001 order name product 6"}));
}

TEST_F(JavaCallsTest, PaysByWeChatOnlyWithThePlayersLeave) {
    const JavaRecorder java({"VxGame"});
    // Nothing is called and the result is 0; the player sees a prompt in place of the sheet.
    EXPECT_EQ(payStartwxpay("c", "o", "n", "p", "6"), 0);
    EXPECT_EQ(java.calls, Lines());
    const std::vector<Node*>& shown = scene->getChildren();
    EXPECT_TRUE(std::any_of(shown.begin(), shown.end(), [](Node* node) { return dynamic_cast<GlobalPrompt*>(node); }));
}

} // namespace
