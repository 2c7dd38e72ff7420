/*
 * Follows a player from the logo screen through notice, server list and role creation into the
 * city, and back out when the server refuses his login. Most tests start from readyLogo or logIn,
 * then spoil one thing, such as the mark, the salt or the server data, and look at which screen is
 * open afterwards. The screens share the global history and the ServerTool and ITools instances,
 * so a test changes what the game knows by writing there. Replies come later, hence the waiting
 * with opens and until before a result is checked.
 */
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/ITools.h"
#include "net/ServerTool.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/NoticeLayer.h"
#include "screens/login/ReturnToLogin.h"
#include "screens/login/RoleCreateLayer.h"
#include "screens/login/ServerPrecinctLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/main_page/GuidePlayLayer.h"
#include "tests/screens/login/LoginScreenTest.h"

namespace {

class EnterGameTest : public LoginScreenTest {
protected:
    // The logo screen as a login leaves it, its notice read.
    SysLogoLayer* readyLogo(int request, const std::string& name) {
        // The logo is both the screen on display and the listener of the login below, so it has to
        // exist before the request is sent.
        SysLogoLayer* logo = SysLogoLayer::create(true);
        application->AddFunctionLayer(logo);
        history->loginInfo->SendLoginOrRegister(
            request, request == LoginInfo::login ? LoginInfo::account : LoginInfo::registration, name, "peach01", logo);
        // EXPECT rather than ASSERT, as a fatal assertion can't be used in a function that returns
        // a value.
        EXPECT_TRUE(until([] { return label(LL("jinruyouxi")) != nullptr; }));
        return logo;
    }
    // Somebody has the same account on another device, and the game asks for something.
    void loseLogin() {
        // The same credentials are used in a direct call beside the game's own ITools, and its
        // reply is only compared here. The game therefore learns of the other login from the
        // answer to its next request, which askForGuild sends.
        const ServerTool* servers = ServerTool::getInstance();
        const CloudClient::Fields login = {
            {"objID", servers->getObjID()}, {"deviceType", "ios"}, {"serverID", servers->getCurServer()}};
        ASSERT_EQ(client().call("getPlayerInfo", login, {{"markCode", servers->getMarkCode()}}).result["t"], 1);
        askForGuild();
    }
    static void askForGuild() { ITools::getInstance()->call("getMyGuildInfo", NetForm::ofPlayer(), nullptr, {}); }
    // Depth first: a table that is a direct child is returned before its own children are
    // searched, and null means that no branch holds one.
    static Node* tableIn(Node* root) {
        for (Node* child : root->getChildren()) {
            if (dynamic_cast<TableView*>(child)) return child;
            if (Node* found = tableIn(child)) return found;
        }
        return nullptr;
    }
};

constexpr const char* kReason = "登录已失效，账号可能已在别处登录，请重新登录。";

} // namespace

TEST_F(EnterGameTest, TheServerIsAskedFirstAndItsNoticeShownAfterTheLogin) {
    SysLogoLayer* logo = SysLogoLayer::create(false);
    application->AddFunctionLayer(logo);
    frames(2);
    EXPECT_FALSE(label(LL("jinruyouxi")));
    ASSERT_TRUE(opens<EnterLayer>());
    EXPECT_FALSE(shown<NoticeLayer>());
    // With the login screen taken away by hand, the result is reported straight to the logo, so no
    // account is needed to see what follows a login.
    shown<EnterLayer>()->removeFromParent();
    logo->connectingCallBack(1);
    frames(2);
    NoticeLayer* notice = shown<NoticeLayer>();
    ASSERT_TRUE(notice);
    EXPECT_TRUE(label("开服公告"));
    tap(Vec2(30, 30)); // goes nowhere
    EXPECT_TRUE(shown<NoticeLayer>());
    tap(Vec2(480 + 220, 270 + 200));
    EXPECT_FALSE(shown<NoticeLayer>());
    // The notice has been closed by now, and a further update of the logo must not bring it back.
    logo->updateState();
    EXPECT_FALSE(shown<NoticeLayer>()) << "shown once";
}

TEST_F(EnterGameTest, ANewPlayerNamesHisRoleAndStandsInTheCity) {
    readyLogo(LoginInfo::registering, "newplayer");
    // The first tap comes before the box is ticked and must end in a prompt. The same tap after it
    // leads on to the role.
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    EXPECT_TRUE(label(LL("noagree"))) << "nothing is sent without the agreement";
    tap(find("agreementBox"));
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    ASSERT_TRUE(opens<RoleCreateLayer>());
    EXPECT_TRUE(history->loginInfo->loadMiAgreeLogin());

    RoleCreateLayer* creation = shown<RoleCreateLayer>();
    EditBox* nickname = boxesIn(creation)[0];
    const struct {
        const char *name, *fault;
    } refused[] = {
        {"", "nichengcuowu"},      {"a", "nichengcuowu"},     {"一二三四五六", "nichengguochang"},
        {"刘 备", "feifanicheng"}, {" 刘备", "feifanicheng"}, {"系统消息", "feifanicheng"},
    };
    // Five characters are accepted further down, so six is the first length that is too long; one
    // letter is too short. A space is refused inside the name as well as before it.
    for (const auto& [name, fault] : refused) {
        SCOPED_TRACE(name);
        nickname->setText(name);
        creation->callBackCreate();
        EXPECT_TRUE(label(LL(fault)));
        // Lets the prompt run out, since two rows in a row can expect the same text and the older
        // prompt would satisfy the later check.
        passPrompt();
    }
    tap(find("dice", creation));
    // The size is in bytes: a Chinese character takes three in UTF-8, so 6 stands for a name of
    // two such characters.
    EXPECT_GE(nickname->getText().size(), 6u);

    nickname->setText("一二三四五");
    creation->callBackCreate();
    ASSERT_TRUE(opens<GameMainPage>());
    EXPECT_FALSE(shown<RoleCreateLayer>());
    EXPECT_FALSE(shown<SysLogoLayer>());
    EXPECT_EQ(history->playerInfo->getName(), "一二三四五");
    EXPECT_EQ(history->playerInfo->getIsNoob(), 1) << "told to new players only";
    EXPECT_FALSE(ServerTool::getInstance()->getGameToken().empty());

    // The next time he has one.
    application->removeAllFunctionLayer();
    // The same account again, now with a role, so the tap leads straight to the city. The
    // agreement box isn't ticked this time, because the consent given above was saved.
    readyLogo(LoginInfo::login, "newplayer");
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    ASSERT_TRUE(opens<GameMainPage>());
    EXPECT_FALSE(shown<SysLogoLayer>());
}

// His object id is known to others.
TEST_F(EnterGameTest, OnlyTheLoginsOwnMarkOpensTheGame) {
    SysLogoLayer* logo = readyLogo(LoginInfo::registering, "careful");
    // The object id stays right and only the mark is replaced, so the refusal can't come from an
    // unknown player.
    ServerTool::getInstance()->setMarkCode("guessed");
    logo->testServerRole();
    EXPECT_TRUE(until([] { return label("登录已过期，请重新登录。") != nullptr; }));
    EXPECT_FALSE(shown<RoleCreateLayer>());
    EXPECT_FALSE(shown<GameMainPage>());
    EXPECT_TRUE(opens<EnterLayer>()); // to log in anew
}

TEST_F(EnterGameTest, WhoseAccountLogsInElsewhereCanLogInAgainWhileHeNamesHisRole) {
    SysLogoLayer* logo = readyLogo(LoginInfo::registering, "nameless");
    logo->testServerRole();
    ASSERT_TRUE(opens<RoleCreateLayer>());
    // The role screen was opened with a good mark. Replacing it afterwards puts the refusal on the
    // creation request itself, which has to close this screen as well as open the login.
    ServerTool::getInstance()->setMarkCode("former");
    boxesIn(shown<RoleCreateLayer>())[0]->setText("刘玄德");
    shown<RoleCreateLayer>()->callBackCreate();
    EXPECT_TRUE(until([] { return label("登录已过期，请重新登录。") != nullptr; }));
    EXPECT_FALSE(shown<RoleCreateLayer>());
    EXPECT_TRUE(opens<EnterLayer>());
}

TEST_F(EnterGameTest, WhoseAccountLogsInElsewhereIsLedOutOfTheGame) {
    logIn();
    history->battleType = kEventBattle; // which has a bag and effects of its own
    loseLogin();
    // A second request straight after the one in loseLogin, so two refusals are on their way when
    // the login screen opens.
    askForGuild();
    ASSERT_TRUE(opens<EnterLayer>());
    EXPECT_EQ(history->battleType, kNoBattle);
    Node* notice = label(kReason);
    ASSERT_TRUE(notice);
    // The reference keeps the logo alive, so a new logo can't be given the same address and pass
    // the comparison below by chance.
    const RefPtr<SysLogoLayer> logo(shown<SysLogoLayer>());
    untilAnswered();
    EXPECT_EQ(shown<SysLogoLayer>(), logo.get()) << "the second answer is of a former login";
    // label finds only the first match. With this notice removed, any other with the same text
    // would be found now.
    notice->removeFromParent();
    EXPECT_FALSE(label(kReason)) << "nor does it repeat the reason";
}

TEST_F(EnterGameTest, TheTutorialLetsHimReadThatAndBeginsAnewWithHisNextLogin) {
    // The option takes effect with the restart, which has to come before logIn.
    options.skipsTutorial = false;
    restartServer();
    const auto isHeld = [] { return GuidePlayLayer::getInstance()->isShowingStep(); };
    const auto enterCity = [] { openScreen(GameMainPage::create(false, false)); };
    logIn();
    enterCity();
    ASSERT_TRUE(until(isHeld));
    loseLogin();
    ASSERT_TRUE(opens<EnterLayer>());
    ASSERT_TRUE(label(kReason));
    tapOn("sure");
    EXPECT_FALSE(label(kReason));

    logInVeteran();
    enterCity();
    // That something doesn't appear can't be waited for with until, so a fixed time passes before
    // the check.
    seconds(3);
    EXPECT_FALSE(isHeld()) << "another player has it behind him";
    returnToLogin();
    logIn();
    enterCity();
    EXPECT_TRUE(until(isHeld));
}

TEST_F(EnterGameTest, OtherRefusalsKeepTheLogin) {
    const RefPtr<SysLogoLayer> logo(readyLogo(LoginInfo::registering, "patient"));
    // The restarted server checks requests with a salt the game doesn't share. Such a refusal says
    // nothing about the login, so the logo must stay where it is.
    options.salt = "another";
    restartServer();
    logo->testServerRole();
    ASSERT_TRUE(until([] { return label("请求校验有误。") != nullptr; }));
    EXPECT_EQ(shown<SysLogoLayer>(), logo.get());
    EXPECT_TRUE(label(LL("jinruyouxi")));
}

TEST_F(EnterGameTest, ServersAreListedByStateAndChosenByATap) {
    SysLogoLayer* logo = readyLogo(LoginInfo::registering, "chooser");
    ServerTool* servers = ServerTool::getInstance();
    // The positions checked below fit two columns filled row by row in the order s2 s4, s7 s1, s3
    // s5, s6. By status that is 2, 4, 0, 1, 1, 3, 7, so the list follows neither the numbers nor
    // the order of the data.
    servers->loadServerData(parseJson(
        R"([{"num": 1, "areaName": "s1", "status": 1}, {"num": 2, "areaName": "s2", "status": 2},
            {"num": 3, "areaName": "s3", "status": 1}, {"num": 4, "areaName": "s4", "status": 4},
            {"num": 5, "areaName": "s5", "status": 3}, {"num": 6, "areaName": "s6", "status": 7},
            {"num": 7, "areaName": "s7", "status": 0}])"));
    servers->setCurServer(1);
    const auto openList = [&] {
        logo->changeServer();
        frames();
        return shown<ServerPrecinctLayer>() != nullptr;
    };
    ASSERT_TRUE(openList());
    EXPECT_FALSE(label(LL("jinruyouxi")));
    const auto place = [&](const char* name) {
        // Searches below the table alone, because the logo behind can show the name of the chosen
        // server too. A name that isn't found gives the point (0, 0).
        const Label* found = label(name, tableIn(shown<ServerPrecinctLayer>()));
        return found ? centreOf(found) : Vec2();
    };
    const float left = place("s2").x;
    EXPECT_GT(place("s4").x, left);
    EXPECT_EQ(place("s4").y, place("s2").y);
    EXPECT_EQ(place("s7").x, left) << "closed, then smooth, maintained, unknown";
    EXPECT_EQ(place("s3").y, place("s5").y);
    EXPECT_EQ(place("s6").x, left);
    EXPECT_FALSE(label("s8"));

    // A finger that strays scrolls, one beside the panel does nothing, one on it closes.
    drag(place("s4"), place("s4") + Vec2(6, 0));
    tap(Vec2(20, 520));
    EXPECT_TRUE(shown<ServerPrecinctLayer>());
    tap(Vec2(480, 130));
    EXPECT_FALSE(shown<ServerPrecinctLayer>());
    // Neither the drag that began on s4 nor the tap that closed the panel has changed the choice
    // made with setCurServer.
    EXPECT_EQ(servers->getCurServer(), 1);
    EXPECT_TRUE(label(LL("jinruyouxi")));

    // So does one on the list where no server stands.
    ASSERT_TRUE(openList());
    tap(place("s7") + Vec2(340, 0));
    EXPECT_FALSE(shown<ServerPrecinctLayer>());
    EXPECT_EQ(servers->getCurServer(), 1);

    // A closed server can be entered all the same.
    ASSERT_TRUE(openList());
    tap(place("s7"));
    EXPECT_FALSE(shown<ServerPrecinctLayer>());
    EXPECT_EQ(servers->getCurServer(), 7);
    ASSERT_TRUE(label("s7"));
    ASSERT_TRUE(label(LL("guanbi")));
    EXPECT_EQ(label(LL("guanbi"))->getColor(), Color3B::GRAY);

    // Scrolling through many neither chooses one nor closes the list.
    Json::Value many;
    for (int number = 1; number <= 20; ++number) {
        many[number - 1]["num"] = number;
        many[number - 1]["areaName"] = "t" + std::to_string(number);
        many[number - 1]["status"] = 1;
    }
    servers->loadServerData(many);
    ASSERT_TRUE(openList());
    // Taken before the drag, as the row itself moves. Of the 80 units dragged more than 40 must
    // remain once 30 frames have passed.
    const Vec2 start = place("t9");
    drag(start, start + Vec2(0, 80));
    frames(30);
    ASSERT_TRUE(shown<ServerPrecinctLayer>());
    EXPECT_GT(place("t9").y, start.y + 40);
}

TEST_F(EnterGameTest, ChannelsLogInAfterATap) {
    // Set before the logo is created. With it, the logo waits for a tap and doesn't open
    // EnterLayer.
    funConst->HuaweiChannel = true;
    SysLogoLayer* logo = SysLogoLayer::create(false);
    application->AddFunctionLayer(logo);
    const Sprite* prompt = nullptr;
    const auto isPromptShown = [&] {
        // The prompt has no name to find it by, so it is recognised by its place and its type
        // among the children of the logo's second child.
        for (Node* child : logo->getChildren()[1]->getChildren())
            if (child->getPosition() == Vec2(480, 80) && dynamic_cast<Sprite*>(child))
                prompt = static_cast<Sprite*>(child);
        return prompt->isVisible();
    };
    EXPECT_FALSE(isPromptShown());
    ASSERT_TRUE(until(isPromptShown));
    EXPECT_FALSE(shown<EnterLayer>());
    tap(Vec2(300, 300));
    EXPECT_FALSE(isPromptShown());
    // The result 2 leaves the prompt hidden, while 1 brings it back together with a message.
    logo->RunFunction(2);
    EXPECT_FALSE(isPromptShown());
    logo->RunFunction(1);
    EXPECT_TRUE(isPromptShown());
    EXPECT_TRUE(label(LL("denglushibaiqingchongshi")));
}

TEST_F(EnterGameTest, TheVersionNamesThePatch) {
    // A new logo is built for each check, so its text is made with the patch number of that
    // moment. The whole label is compared: with patch 7 the version ends in ".7", and before that
    // nothing may follow it.
    const auto hasLabel = [&](const std::string& text) {
        application->removeAllFunctionLayer();
        application->AddFunctionLayer(SysLogoLayer::create(true));
        return label(LL("banbenhao") + text) != nullptr;
    };
    EXPECT_TRUE(hasLabel(Application::getVersion()));
    history->patchNumber = 7;
    EXPECT_TRUE(hasLabel(Application::getVersion() + ".7"));
}
