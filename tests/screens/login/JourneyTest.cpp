#include "core/Chess.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "platform/AutoUpdateScene.h"
#include "screens/login/AntiAddictionLayer.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/NoticeLayer.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "screens/login/RoleCreateLayer.h"
#include "screens/login/ServerPrecinctLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "tests/screens/login/LoginScreenTest.h"

namespace {

// A player with nothing but his finger and his keyboard, from the game's start.
class JourneyTest : public LoginScreenTest {
protected:
    void SetUp() override {
        LoginScreenTest::SetUp();
        UserDefault::getInstance()->reload();
        options.patchMilliseconds = 1000; // long enough to be seen
        restartServer();
    }

    // As in a new process: only what is saved is left of the former game.
    void startGame() {
        NetPromptTool::getInstance()->StopGetNetPrompt();
        HttpClient::getInstance()->cancelAll();
        application->removeAllFunctionLayer();
        frames(2);
        delete std::exchange(history, new History);
        ServerTool* servers = ServerTool::getInstance();
        servers->setCurServer(999);
        for (auto forget : {&ServerTool::setObjID, &ServerTool::setMarkCode, &ServerTool::setGameToken})
            (servers->*forget)("");
        kernel->didFinishLaunching();
        ASSERT_TRUE(shown<AntiAddictionLayer>());
        seconds(4.1f);
        ASSERT_FALSE(shown<AntiAddictionLayer>());
    }
    // How far the update's bar came until the login opened, in percent.
    float waitForLogin() {
        float furthest = 0;
        EXPECT_TRUE(until([&] {
            if (AutoUpdateScene* update = shown<AutoUpdateScene>())
                furthest = std::max(furthest, update->getLodingPercent());
            return shown<EnterLayer>() != nullptr;
        }));
        return furthest;
    }
    void type(const std::string& box, const std::string& text) { type(find<EditBox>(box, shown<EnterLayer>()), text); }
    void type(EditBox* box, const std::string& text) {
        tap(box);
        EditBox::typeText(text);
        EditBox::typeReturn();
    }
    void readNotice() {
        ASSERT_TRUE(opens<NoticeLayer>());
        tap(Vec2(480 + 220, 270 + 200));
        ASSERT_FALSE(shown<NoticeLayer>());
    }
};

} // namespace

TEST_F(JourneyTest, ANewPlayerComesToTheCityAndTheNextTimeWithOneTap) {
    startGame();
    EXPECT_GT(waitForLogin(), 0) << "the first start brings a patch";
    EXPECT_EQ(history->patchNumber, 1);
    tap(find("agreementBox", shown<EnterLayer>()));
    tap(find("register", shown<EnterLayer>()));
    type("inputuser", "zhugeliang");
    type("inputpassword", "longzhong207");
    picture("journey-register");
    tap(find("confirm", shown<EnterLayer>()));
    readNotice();
    EXPECT_FALSE(shown<EnterLayer>());
    picture("journey-servers");

    ASSERT_TRUE(tapText(LL("dianjihuanqu")));
    ASSERT_TRUE(shown<ServerPrecinctLayer>());
    ASSERT_TRUE(tapText("桃园结义"));
    EXPECT_FALSE(shown<ServerPrecinctLayer>());

    tap(find("agreementText", shown<SysLogoLayer>()));
    ASSERT_TRUE(shown<PrivacyAgreementLayer>());
    tap(Vec2(5, 535));
    ASSERT_FALSE(shown<PrivacyAgreementLayer>());
    tap(find("agreementBox", shown<SysLogoLayer>()));
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    ASSERT_TRUE(opens<RoleCreateLayer>());
    type(boxesIn(shown<RoleCreateLayer>())[0], "诸葛孔明");
    tap(Vec2(480, 270 - 165 + 55));
    ASSERT_TRUE(opens<GameMainPage>());
    EXPECT_FALSE(shown<SysLogoLayer>());
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
    seconds(1);
    picture("journey-city");

    startGame();
    EXPECT_EQ(waitForLogin(), 0);
    EXPECT_EQ(find<EditBox>("inputuser", shown<EnterLayer>())->getText(), "zhugeliang");
    tap(find("login", shown<EnterLayer>()));
    readNotice();
    EXPECT_TRUE(label("桃园结义")) << "where he played last";
    ASSERT_TRUE(tapText(LL("jinruyouxi")));
    ASSERT_TRUE(opens<GameMainPage>());
    EXPECT_EQ(history->playerInfo->getName(), "诸葛孔明");
}
