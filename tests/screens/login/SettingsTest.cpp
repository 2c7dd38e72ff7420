// The settings, from the status bar of the city and over a battle.
#include "core/ChessSound.h"
#include "core/Screen.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"
#include "screens/login/DeleteLayer.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "screens/login/SetLayer.h"
#include "screens/login/SysLogoLayer.h"
#include "screens/login/UserPhoneLayer.h"
#include "tests/screens/login/LoginScreenTest.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/goods/ChooseBoxSprite.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

class Settings : public LoginScreenTest {
protected:
    SetLayer* open(SetLayer* screen = SetLayer::create()) {
        application->AddFunctionLayer(screen);
        frames(2);
        return screen;
    }
    // By its caption; the box hangs from its corner.
    void toggle(const char* caption) {
        const Label* text = label(LL(caption));
        ASSERT_TRUE(text);
        tap(text->getParent()->convertToWorldSpace(Vec2()));
    }
    void close(SetLayer* screen) {
        const RefPtr<Node> keep(screen);
        tap(find("close", screen));
        EXPECT_FALSE(screen->getParent());
    }
    static bool plays() { return AudioEngine::getInstance()->isBackgroundMusicPlaying(); }
};

} // namespace

TEST_F(Settings, ActAtOnceAndAreKeptByTheCloseButton) {
    ChessPlayMp3(1, false);
    ASSERT_TRUE(plays());
    SetLayer* screen = open();
    toggle("tingbeijingyinyue");
    EXPECT_FALSE(plays());
    toggle("tingbeijingyinyue");
    EXPECT_TRUE(plays());
    for (const char* setting :
         {"tingbeijingyinyue", "tingyinxiao", "zhandoushixianshixuetiao", "zhandoushixianshizhanchangsuoluetu"})
        toggle(setting);
    toggle("zhandoushixianshixuetiao");
    const std::vector<int> wanted = {0, 0, 1, 0, 1};
    EXPECT_EQ(std::vector<int>(history->settingFlags, history->settingFlags + 5), wanted);
    tap(Vec2(20, 20));
    EXPECT_TRUE(shown<SetLayer>());
    close(screen);

    std::fill_n(history->settingFlags, 5, 1);
    vxData->loadSettingFlag();
    EXPECT_EQ(std::vector<int>(history->settingFlags, history->settingFlags + 5), wanted);
}

TEST_F(Settings, LookLikeTheScreenBelowThem) {
    ServerTool::getInstance()->setUploadAuthority(1);
    open();
    EXPECT_TRUE(label(LL("zxzh")));
    EXPECT_FALSE(label(LL("bdsjh"))); // without an account of the game's own
    EXPECT_FALSE(label(LL("shangchuancundang")));
    application->removeAllFunctionLayer();

    history->activeScreenId = kBattleScreen;
    open();
    picture("settings-battle");
    for (const char* caption : {"zxzh", "ysxy123", "qiehuanzhanghao"}) EXPECT_FALSE(label(LL(caption))) << caption;
    EXPECT_TRUE(label(LL("shangchuancundang")));
    ServerTool::getInstance()->setUploadAuthority(0);
}

TEST_F(Settings, LeadToTheAccountAndBackToTheLogin) {
    logIn();
    open();
    picture("settings");
    EXPECT_TRUE(label("player01"));
    EXPECT_TRUE(label(ServerTool::getInstance()->getCurCode()));
    ASSERT_TRUE(tapText(LL("bdsjh")));
    ASSERT_TRUE(shown<UserPhoneLayer>());
    shown<UserPhoneLayer>()->removeFromParent();
    history->loginInfo->setUserPhone("13800000000");
    shown<SetLayer>()->updateParentShow();
    EXPECT_TRUE(label(LL("ghbdsj")));
    ASSERT_TRUE(tapText(LL("ysxy123")));
    ASSERT_TRUE(shown<PrivacyAgreementLayer>());
    shown<PrivacyAgreementLayer>()->removeFromParent();

    UserDefault::getInstance()->setIntegerForKey("TrialId", 3);
    ASSERT_TRUE(tapText(LL("qiehuanzhanghao")));
    EXPECT_FALSE(shown<SetLayer>());
    EXPECT_TRUE(shown<SysLogoLayer>());
    EXPECT_EQ(ServerTool::getInstance()->getCurServer(), 999);
    EXPECT_EQ(UserDefault::getInstance()->getIntegerForKey("TrialId", 0), 1);
}

TEST_F(Settings, AskBeforeTheyLeadToTheDeletionOfTheAccount) {
    logIn();
    open();
    ASSERT_TRUE(tapText(LL("zxzh")));
    ASSERT_TRUE(shown<DJPopLayer>());
    picture("settings-delete");
    ASSERT_TRUE(tapText(LL("quxiao")));
    EXPECT_FALSE(shown<DJPopLayer>());
    EXPECT_TRUE(shown<SetLayer>());

    ASSERT_TRUE(tapText(LL("zxzh")));
    ASSERT_TRUE(tapText(LL("queding")));
    EXPECT_FALSE(shown<SetLayer>());
    ASSERT_TRUE(shown<DeleteLayer>());
    picture("settings-delete-page");
    shown<DeleteLayer>()->removeFromParent();
    EXPECT_TRUE(shown<SysLogoLayer>());
}
