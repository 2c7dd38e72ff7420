// The strip along the top of screens.
#include "model/AchievementTool.h"
#include "screens/login/PlayerLayer.h"
#include "screens/login/SetLayer.h"
#include "screens/mail/MailLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "tests/ui/PlayedGameTest.h"
#include "ui/kit/TitleShowSprite.h"

namespace {

constexpr const char* kTitle = "img_ui/event/new/text_arm_challenge.png";

// Lies under the bar and counts what the bar lets through, without claiming it.
class Below : public YxLayer {
public:
    const char* className() const override { return "Below"; }
    bool onTouchBegan(Touch*, Event*) override {
        ++touches;
        return false;
    }
    int touches = 0;
};

// Each test adds its own bars, compact or full, changes the history and looks at what the bars
// show. No test refreshes a bar by hand, so the changes must reach it by themselves.
class StatusBar : public PlayedGameTest {
protected:
    void SetUp() override {
        PlayedGameTest::SetUp();
        // Name and face are fixed because the full bar shows the name as one of its texts.
        history->playerInfo->setName("刘玄德");
        history->playerInfo->setFaceID(1);
        history->playerInfo->setFaceCircleID(1);
        below = show(createRef<Below>());
    }
    TitleShowSprite* add(bool fullMode) {
        auto* bar = TitleShowSprite::create(fullMode, fullMode ? "" : kTitle);
        // Hung by its upper left corner from the top of a screen 540 high, so that the points
        // tapped below can be given as screen positions.
        bar->setAnchorPoint({0, 1});
        bar->setPosition(0, 540);
        scene->addChild(bar);
        frames(2);
        return bar;
    }
    using Texts = std::vector<std::string>;
    // The first of the VIP level's digits is the picture that holds the other.
    static Node* vipDigit(Node* bar) {
        // Known by its structure: a sprite that has a child with tag 1. Null if the bar has none,
        // and the callers use the result unasked.
        for (Node* part : bar->getChildren()[0]->getChildren())
            if (dynamic_cast<Sprite*>(part) && part->getChildByTag(1)) return part;
        return nullptr;
    }
    template <class T>
    bool closeOpened() {
        // Removes whatever it found, even if that was not exactly one, so that the next check
        // starts without leftovers. Asking twice therefore gives false the second time.
        const auto opened = open<T>(container);
        for (T* layer : opened) layer->removeFromParent();
        return opened.size() == 1;
    }

    Below* below = nullptr;
};

TEST_F(StatusBar, ShowsWhatThePlayerOwnsAsItChanges) {
    history->setJadeSeal(7);
    TitleShowSprite* compact = add(false);
    EXPECT_EQ(texts(compact), (Texts{"7", "0", "0"}));
    TitleShowSprite* full = add(true);
    history->setGold(99999);
    history->setMoney(2345678);
    // From 100000 on amounts are shown in units of ten thousand, with the rest dropped: 2345678
    // becomes 234万. 99999 is still written out.
    EXPECT_EQ(texts(compact), (Texts{"7", "99999", "234万"}));
    history->setGold(100000);

    // Closing one leaves the other listening.
    compact->removeFromParent();
    history->setJadeSeal(8);
    history->setMasterExp(31);
    history->setMasterLv(1);
    EXPECT_EQ(texts(full), (Texts{"8", "10万", "234万", "1", "刘玄德", "31/40"}));
    // The last key of the table is the highest level, which has no next one to count towards.
    history->setMasterLv(vxData->m_mRankExp.rbegin()->first);
    EXPECT_EQ(texts(full).back(), "MAX");
}

TEST_F(StatusBar, ALongNameEndsBeforeTheTitle) {
    history->playerInfo->setName("WilliamWallace1");
    // 1 << 30 is 1073741824, enough experience for a level of two digits, which takes the most
    // room beside the name.
    history->setVipExp(1 << 30);
    TitleShowSprite* full = add(true);
    picture("status-long-name");
    const Label* name = label("WilliamWallace1", full);
    // Both numbers are in the coordinates of a parent, so they can be compared as long as the name
    // and the sign share one.
    EXPECT_LT(name->getBoundingBox().getMaxX(), find("vip", full)->getPositionX());
}

TEST_F(StatusBar, VipDigitsComeWithTheFirstExperienceInFullModeOnly) {
    TitleShowSprite* compact = add(false);
    TitleShowSprite* full = add(true);
    EXPECT_FALSE(vipDigit(full)->isVisible());
    history->setVipExp(1 << 30);
    // A level below 10 would need one digit, and the check of the second one would mean nothing.
    ASSERT_GE(history->playerInfo->getVIP(), 10);
    EXPECT_TRUE(vipDigit(full)->isVisible());
    EXPECT_EQ(vipDigit(full)->getPositionX(), 226);
    EXPECT_TRUE(vipDigit(full)->getChildByTag(1)->isVisible());
    EXPECT_FALSE(vipDigit(compact)->isVisible());
}

TEST_F(StatusBar, TheCitysBarTellsOfVipRewardsAlsoWhenAnotherHasClosed) {
    TitleShowSprite* full = add(true);
    // Opened and closed again at once: its going must not take the listening away from the first
    // bar.
    add(false)->removeFromParent();
    history->setVipExp(1 << 30);
    const Node* point = full->getChildren()[0]->getChildren().back(); // drawn above all else
    // The level alone doesn't light the point; there has to be a reward to receive.
    EXPECT_FALSE(point->isVisible());
    AchievementTool::getInstance()->setAchReceiveState(-1);
    ASSERT_TRUE(AchievementTool::getInstance()->getVipReceive());
    EXPECT_TRUE(point->isVisible());
}

TEST_F(StatusBar, FaceAndButtonsOpenTheirScreens) {
    TitleShowSprite* bar = add(false);
    // The layer opens on the press, so it is looked for and closed before the release.
    press({40, 510});
    EXPECT_TRUE(closeOpened<PlayerLayer>()); // before the finger is lifted
    release({40, 510});
    const int touches = below->touches;
    tap({400, 500});
    EXPECT_EQ(below->touches, touches + 1); // beside the face the bar lets touches pass

    tap({960 - 28, 515});
    EXPECT_TRUE(closeOpened<SetLayer>());
    // The same screen can be asked for by a message, without a touch.
    history->updateMoneyShow("OpenPlayerLayer");
    EXPECT_TRUE(closeOpened<PlayerLayer>());

    // A hidden bar still hangs in the scene, yet it must not answer touches.
    bar->setVisible(false);
    tap({40, 510});
    EXPECT_FALSE(closeOpened<PlayerLayer>());
    bar->removeFromParent();
    add(true);
    // Tapped before and after the experience is given, to show that the level makes the button and
    // not the place.
    tap({200, 520});
    EXPECT_TRUE(open<VipLayer>(container).empty()); // a player without VIP has no such button
    history->setVipExp(1 << 30);
    tap({200, 520});
    EXPECT_TRUE(closeOpened<VipLayer>());
    tap({960 - 84, 515}); // last, for it waits for a server that is not there
    EXPECT_TRUE(closeOpened<MailLayer>());
}

} // namespace
