/*
 * Takes logins through AndroidChannelTool as the channels report them, with the test server
 * deciding which sessions are genuine. A test chooses the build with switchOn(), then outcomeOf()
 * starts a login, passes in the channel's report and waits until the Opener hears of success or
 * failure. Other tests replace the cloud server or the channel's own servers by a local one, to
 * see how bad replies are met and what is asked. The last two cover the role that is reported to
 * the channel and the way back after a logout. The switches and settings are shared state, so the
 * fixture sets them anew.
 */
#include "core/GameSettings.h"
#include "core/MD5Digest.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ServerTool.h"
#include "platform/AndroidChannelTool.h"
#include "screens/login/SysLogoLayer.h"
#include "tests/ServerTest.h"
#include "tests/engine/TestServer.h"
#include "tests/platform/JavaRecorder.h"

namespace {

using Lines = std::vector<std::string>;

// The screen that waits for the login.
struct Opener : EventDelegate {
    // Both counters stay at 0 until a call brings another number, and that change is what
    // outcomeOf() waits for.
    void connectingCallBack(int result) override { loggedIn += result; }
    void RunFunction(int kind) override { failed += kind; }
    int loggedIn = 0, failed = 0;
};

// The channels know the user "guan" by every session with "good" in it.
class ChannelLoginTest : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.userOfSession = [](const std::string&, const std::string& session) {
            return session.find("good") == std::string::npos ? "" : "guan";
        };
        // The option is set after the base class has done its setup, so the server is restarted to
        // take it up.
        restartServer();
        switchOn({});
    }
    void TearDown() override {
        // The settings outlive the fixture, and a host left here would point at a server that is
        // gone.
        for (const char* name : {"aggregatorHost", "ucHost", "ucApiKey", "huaweiPayPrivateKey"})
            GameSettings::getInstance().set(name, "");
        ServerTest::TearDown();
    }

    static void switchOn(const std::vector<bool FunctionConst::*>& switches) {
        // The listed switches are cleared first, so that a case never inherits the channel of the
        // one before.
        for (bool FunctionConst::*flag :
             {&FunctionConst::HuaweiChannel, &FunctionConst::YijieChannel, &FunctionConst::QuickChannel,
              &FunctionConst::DouyinChannel, &FunctionConst::MiChannel, &FunctionConst::GoogleChannel,
              &FunctionConst::UCChannel})
            funConst->*flag = false;
        for (bool FunctionConst::*flag : switches) funConst->*flag = true;
    }
    // "YiJie guan" once he is in, or "failed".
    std::string outcomeOf(const std::function<void()>& report) {
        Opener opener;
        // The opener lives on the stack, and the login has to be over before this function
        // returns.
        channel->startGameLogin(&opener);
        report();
        if (!until([&] { return opener.loggedIn || opener.failed; })) return "nothing";
        if (opener.failed) return "failed";
        // The name and the id are read from the stored login, so a success that kept the wrong
        // identity is noticed as well.
        const LoginElem* login = history->loginInfo->getLoginElem(LoginInfo::lastLogin);
        return login->typeName + " " + login->getOpenId();
    }

    AndroidChannelTool* channel = AndroidChannelTool::getInstance();
};

} // namespace

TEST_F(ChannelLoginTest, EveryChannelIsCheckedAndItsSessionProvesThePlayer) {
    using F = FunctionConst;
    const auto report = [&](const char* session) {
        return [=, this] { channel->verificationYiJieLoginState("app", "sdk", "guan", session); };
    };
    const auto token = [&](const char* session) { return [=, this] { channel->verificationLoginState(session); }; };
    const struct {
        std::vector<bool F::*> switches;
        // The bad Huawei report carries a good session but the name "zhang", while the server
        // knows that session as "guan": the name is not simply believed.
        std::function<void()> good, bad;
        std::string login;
    } cases[] = {
        {{&F::YijieChannel, &F::QuickChannel}, report("good"), report("bad"), "YiJie guan"},
        {{&F::YijieChannel, &F::DouyinChannel}, report("good"), report("bad"), "YiJie guan"},
        {{&F::GoogleChannel}, report("good"), report("bad"), "Google guan"},
        {{&F::YijieChannel}, token("good"), token("bad"), "YiJie guan"},
        {{&F::HuaweiChannel},
         [&] { channel->huaweiLoginSuccess("guan", "1", "good", "17"); },
         [&] { channel->huaweiLoginSuccess("zhang", "1", "good", "17"); },
         "HuaWei guan"},
        {{},
         [&] { channel->onLoginGoogleSucceed(R"({"session":"good"})"); },
         [&] { channel->onLoginGoogleSucceed("bad"); },
         "YiJie guan"},
    };
    for (const auto& c : cases) {
        switchOn(c.switches);
        // The refusal comes first, so the good login also shows that a failed one blocks nothing.
        // The difference of the pointers prints the number of the case.
        EXPECT_EQ(outcomeOf(c.bad), "failed") << &c - cases;
        EXPECT_EQ(outcomeOf(c.good), c.login) << &c - cases;
    }
    // Without a check of its own: the account server alone refuses a wrong session.
    switchOn({&F::YijieChannel, &F::QuickChannel, &F::MiChannel});
    // MiChannel makes the report go straight to the account login.
    EXPECT_EQ(outcomeOf(report("good")), "YiJie guan");
    EXPECT_EQ(outcomeOf(report("bad")), "failed");
}

// The login screen has taken its prompt away and needs a word to show it again.
TEST_F(ChannelLoginTest, ACallThatFailsLetsThePlayerTryAgain) {
    // The second reply claims success with status 200 and result 1, but its "validate" value does
    // not fit, so the claim alone must not let the player in.
    const std::pair<int, const char*> replies[] = {{400, R"({"code":666,"error":"no"})"},
                                                   {200, R"({"result":{"result":1,"validate":"forged"}})"}};
    for (const auto& [status, body] : replies) {
        // The handler owns its copy of the reply and repeats it for every request on a connection.
        const TestServer broken([reply = httpReply(body, status)](Peer& peer) {
            while (!peer.readRequest().empty()) peer.write(reply);
        });
        GameSettings::getInstance().set("cloudHost", broken.url("http", ""));
        switchOn({&FunctionConst::YijieChannel, &FunctionConst::QuickChannel});
        EXPECT_EQ(outcomeOf([&] { channel->verificationYiJieLoginState("", "", "guan", "good"); }), "failed") << body;
        EXPECT_EQ(outcomeOf([&] { channel->onLoginGoogleSucceed("good"); }), "failed") << body;
        // The step before, the channel's check, is left out with this switch, so the failure now
        // happens in the login itself.
        funConst->MiChannel = true; // the account login itself
        EXPECT_EQ(outcomeOf([&] { channel->verificationYiJieLoginState("", "", "guan", "good"); }), "failed") << body;
    }
}

// Its wrapper goes by the identity that the check has found, a failed one by the former.
TEST_F(ChannelLoginTest, TheChannelHearsWhoLoggedIn) {
    switchOn({&FunctionConst::YijieChannel});
    const JavaRecorder java({"YijieTool"});
    for (const char* session : {"good", "bad"}) outcomeOf([&] { channel->verificationLoginState(session); });
    const std::string call = "YijieTool.x7SdkSetGuid(Ljava/lang/String;)V guan";
    // The good session reports the "guan" that was just found, and the bad one reports him again
    // as the former identity.
    EXPECT_EQ(java.calls, (Lines{call, call}));
}

TEST_F(ChannelLoginTest, AsksTheChannelsOwnServersAndKeepsTheKeysToItself) {
    std::mutex lock;
    std::string asked, answer;
    // Declared after the lock and the strings, so it is destroyed before them.
    const TestServer vendor([&](Peer& peer) {
        for (std::string request; !(request = peer.readRequest()).empty();) {
            const std::lock_guard guard(lock);
            // Each request replaces the last, so `asked` holds the most recent one.
            asked = request;
            peer.write(httpReply(answer));
        }
    });
    const auto answering = [&](const std::string& text) {
        const std::lock_guard guard(lock);
        answer = text;
    };
    GameSettings& settings = GameSettings::getInstance();
    for (const char* name : {"aggregatorHost", "ucHost"}) settings.set(name, vendor.url("http", ""));
    settings.set("ucApiKey", "secret-key");

    switchOn({&FunctionConst::YijieChannel});
    // The "&" and the space would split or break the query if they were not escaped: "a&b" has to
    // arrive as "a%26b" and "good one" as "good%20one".
    const auto report = [&] { channel->verificationYiJieLoginState("a&b", "s", "guan", "good one"); };
    answering(R"({"result":{"result":1}})");
    EXPECT_EQ(outcomeOf(report), "YiJie guan");
    EXPECT_EQ(asked.substr(0, asked.find(" HTTP")), "GET /login/check.html?app=a%26b&sdk=s&uin=guan&sess=good%20one");
    // A clear no, a text that is not JSON and an empty body all count as a refusal.
    for (const char* refusal : {R"({"result":{"result":0}})", "no json", ""}) {
        answering(refusal);
        EXPECT_EQ(outcomeOf(report), "failed") << refusal;
    }

    switchOn({&FunctionConst::UCChannel});
    const auto reportUC = [&] { channel->verificationLoginState("good"); };
    for (const char* refusal : {R"({"state":{"code":1}})", R"({"data":{}})", "no json"}) {
        answering(refusal);
        EXPECT_EQ(outcomeOf(reportUC), "failed") << refusal;
    }
    // The body starts behind the blank line, whose "\r\n\r\n" is 4 characters long.
    const Json::Value body = parseJson(asked.substr(asked.find("\r\n\r\n") + 4));
    EXPECT_EQ(body["data"]["sid"], "good");
    // The signature covers "sid=" and the session with the key directly behind it, without a
    // separator.
    EXPECT_EQ(body["sign"], MD5Digest().ToNETMD5("sid=goodsecret-key"));
    // The identity is joined from the account and its creator, 7 and "UC" giving "7_UC". The
    // server has to name the same user, hence the new rule and the restart.
    options.userOfSession = [](const std::string&, const std::string&) { return "7_UC"; };
    restartServer();
    answering(R"({"data":{"accountId":7,"creator":"UC"}})");
    EXPECT_EQ(outcomeOf(reportUC), "YiJie 7_UC");
    EXPECT_EQ(channel->getAccountId(), "7");

    // Without the setting the key is empty, while a number that is not known gives the text
    // "null".
    EXPECT_EQ(AndroidChannelTool::getHuaweiData(4), "") << "no build holds the private key";
    settings.set("huaweiPayPrivateKey", "private-key");
    EXPECT_EQ(AndroidChannelTool::getHuaweiData(4), "private-key");
    EXPECT_EQ(AndroidChannelTool::getHuaweiData(7), "null");
    // Neither the keys nor a session may turn up in what the tests have logged.
    for (const std::string& line : logged)
        for (const char* secret : {"secret-key", "private-key", "good"})
            EXPECT_EQ(line.find(secret), std::string::npos) << line;
}

TEST_F(ChannelLoginTest, TellsTheChannelOfTheRole) {
    using F = FunctionConst;
    // The number 3 and this name are what the calls for Quick and Google below carry; plain Yijie
    // gets 0 and the "s" of the caller instead.
    ServerTool::getInstance()->loadServerData(parseJson(R"([{"num":3,"status":1,"areaName":"赤壁"}])"));
    ServerTool::getInstance()->setCurServer(3);
    const struct {
        std::vector<bool F::*> switches;
        std::string call;
    } cases[] = {
        {{}, ""},
        {{&F::YijieChannel}, "YijieTool.yijieLoginActorInfo t 关羽 9 0 s 1"},
        {{&F::YijieChannel, &F::QuickChannel}, "YijieTool.yijieLoginActorInfo t 关羽 9 3 赤壁 1"},
        {{&F::HuaweiChannel}, "HuaWeiSdkTool.huaweiLoginActorInfo 关羽 9 s"},
        {{&F::GoogleChannel}, "second.googleLoginActorInfo t 关羽 9 3 赤壁 1"},
    };
    for (const auto& c : cases) {
        switchOn(c.switches);
        const JavaRecorder java({"second", "YijieTool", "HuaWeiSdkTool"});
        channel->submittingUserInformation("t", "关羽", "9", "s", true);
        std::string call = java.calls.empty() ? "" : java.calls[0];
        // Cuts the signature, from the bracket to the first space, so that the table can list just
        // the name and the arguments.
        if (!call.empty()) call.erase(call.find('('), call.find(' ') - call.find('('));
        EXPECT_EQ(call, c.call);
    }
}

TEST_F(ChannelLoginTest, ALogoutLeadsBackToTheLogin) {
    logIn();
    // 999 is the number that a logout leaves, so the check below means something only if the login
    // has moved away from it.
    ASSERT_NE(ServerTool::getInstance()->getCurServer(), 999);
    channel->channelLoginout(0);
    EXPECT_EQ(container->getChildrenCount(), 0);
    for (const int type : {2, 3}) {
        channel->channelLoginout(type);
        frames();
        // After the second logout there is still one child: the login screens do not pile up.
        ASSERT_EQ(container->getChildrenCount(), 1);
        EXPECT_TRUE(dynamic_cast<SysLogoLayer*>(container->getChildren()[0]));
        EXPECT_EQ(ServerTool::getInstance()->getCurServer(), 999);
    }
}
