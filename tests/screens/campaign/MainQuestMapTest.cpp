// The main quest's map: where it opens, what its slots offer, and its sweeps.
#include "screens/campaign/MainQuestLayer.h"
#include "screens/campaign/Sweeps.h"
#include "server/SampleWars.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

class MainQuestMap : public CampaignTest {
protected:
    void open(int warId) {
        close("MainQuestLayer");
        map = MainQuestLayer::create(warId);
        openScreen(map);
        frames();
    }
    void tapAndWait(const std::string& name, const char* screen = "MainQuestLayer") {
        ASSERT_TRUE(until([&] { return opened(screen) != nullptr; })) << screen;
        tapOn(name, opened(screen));
        seconds(0.4f);
    }
    // Of the three stars above an item, those that shine.
    static int starsOf(const StageSlot& slot) {
        int shown = 0;
        for (int tag = 4; tag <= 6; ++tag) shown += slot.starBg->getChildByTag(tag)->isVisible();
        return shown;
    }

    MainQuestLayer* map = nullptr;
};

TEST_F(MainQuestMap, OpensWhereThePlayerIsAndPagesInACircle) {
    forgetSideStages();
    open(-1);
    EXPECT_TRUE(isShown("301"));
    EXPECT_FALSE(isShown("line") || isShown("108") || isShown("302") || isShown("sweepMI"));
    tapAndWait("pagingLeftMI");
    EXPECT_TRUE(isShown("601") && isShown("line"));
    tapAndWait("pagingRightMI");
    EXPECT_TRUE(isShown("301"));
    EXPECT_FALSE(isShown("601"));

    clear({301, 302, 303, 501, 502, 503});
    for (const int entry : {-1, 503, 901}) {
        open(entry);
        EXPECT_TRUE(isShown("501") && isShown("901")) << entry;
    }
    open(503);
    picture("main-quest-chapter");
    tapAndWait("pagingLeftMI");
    EXPECT_TRUE(isShown("sweepMI"));
    picture("main-quest-elite");
    tapAndWait("close");
    EXPECT_FALSE(opened("MainQuestLayer"));
}

TEST_F(MainQuestMap, AnItemKeepsItsDaysAndShowsItsGradeOverItsStars) {
    forgetSideStages();
    NetWarInfo war = *vxData->m_mNetWarInfo[301];
    war.week = {{2, 1}, {4, 1}};
    StageSlot slot = StageSlot::addItem(scene);
    for (int day = 1; day <= 7; ++day) {
        slot.show(war, day);
        EXPECT_EQ(slot.isOpen, day == 2 || day == 4) << day;
    }
    clear({301}, 1);
    for (const auto& [grade, stars] : {std::pair(0, 1), {2, 1}, {3, 2}, {5, 3}, {7, 1}}) {
        war.star_garde = grade;
        slot.show(war, 2);
        EXPECT_EQ(starsOf(slot), stars) << grade;
    }
}

TEST_F(MainQuestMap, OnlyAnOpenStageLeadsToItsBattle) {
    open(501);
    tapAndWait("502");
    tapAndWait("battleBtn", "MainQuestDialogLayer");
    EXPECT_FALSE(opened("ActorListLayer"));
    close("MainQuestDialogLayer");

    tapAndWait("pagingLeftMI");
    tapAndWait("301");
    tapAndWait("enterBtn", "MainQuestDialogLayer");
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
    for (const char* pick : {"general1", "general2", "battleBtn"}) tapAndWait(pick, "ActorListLayer");
    EXPECT_TRUE(until([&] { return opened("BattleTitleLayer") != nullptr; }));
    EXPECT_EQ(history->battleType, kCampaignBattle);
    EXPECT_EQ(history->curWarId, 301);
}

TEST_F(MainQuestMap, AnItemWithThreeStarsIsSwept) {
    bool won = false;
    announceWar(301, {1, 2}, Entry::asPlayer, [&] {
        const NetForm report = NetForm::ofPlayer().add("warID", 301).add("s", 1).add("star", 3);
        ITools::getInstance()->call("nounBattleResult", report, scene, [&](const Json::Value&) { won = true; });
    });
    ASSERT_TRUE(until([&] { return won; }));
    options.clock->advance(kDay); // it can be won once a day
    clear({301});
    open(301);
    const int sweeps = sweepsLeft(), silver = history->getMoney();

    // The idle sweep's screen, gone without a word, must not turn the next sweep into a batch.
    tapAndWait("sweepMI");
    ASSERT_TRUE(close("MainQuestSweepLayer", true));
    tapAndWait("301");
    tapAndWait("sweepBtn", "MainQuestDialogLayer");
    tapAndWait("sure", "SweepPromptLayer");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
    EXPECT_EQ(sweepsLeft(), sweeps - 1);
    EXPECT_GT(history->getMoney(), silver);
    EXPECT_TRUE(progress->dayWarIsPassWar(301));

    tapAndWait("sweepMI");
    tapAndWait("chooseAllItem", "MainQuestSweepLayer");
    tapAndWait("saodang", "MainQuestSweepLayer");
    tapAndWait("sure", "SweepPromptLayer");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_FALSE(opened("MainQuestSweepLayer"));
    EXPECT_TRUE(progress->dayWarIsPassWar(101));
}

} // namespace
