// The list of the daily maps' stages: what is open today, its sweep, and its way to a battle.
#include "screens/campaign/Chapters.h"
#include "screens/campaign/DailyBattleLayer.h"
#include "screens/campaign/Sweeps.h"
#include "server/Clock.h"
#include "tests/screens/campaign/CampaignTest.h"

namespace {

class DailyBattleList : public CampaignTest {
protected:
    void open(int kind) {
        close("DailyBattleLayer");
        openScreen(DailyBattleLayer::create(kind, kNoWarId));
        frames();
    }
    void press(const std::string& name, const char* screen = "DailyBattleLayer") {
        ASSERT_TRUE(until([&] { return opened(screen) != nullptr; })) << screen;
        tapOn(name, opened(screen));
        seconds(0.4f);
    }
    bool offers(int warId, const char* button) {
        press(std::to_string(warId));
        const auto* item = dynamic_cast<MenuItem*>(find(button, opened("MainQuestDialogLayer")));
        EXPECT_TRUE(item) << button;
        const bool enabled = item && item->isEnabled();
        close("MainQuestDialogLayer");
        return enabled;
    }
    // The sample game's weekly maps are 11 for Monday to 17.
    int weeklyStage(int daysAhead) const {
        return (11 + (weekdayOf(options.clock->now()) - 1 + daysAhead) % 7) * 100 + 1;
    }
};

TEST_F(DailyBattleList, OnlyTodaysWeeklyMapIsOpenAndCardsAddTries) {
    changesOneSide();
    const int today = weeklyStage(0);
    open(DailyBattleLayer::kWeekly);
    EXPECT_FALSE(isShown("extraLabel"));
    EXPECT_TRUE(offers(today, "enterBtn"));
    for (int ahead = 1; ahead <= 7; ++ahead) {
        press("pagingRightMI");
        EXPECT_EQ(offers(weeklyStage(ahead), "enterBtn"), ahead == 7) << ahead;
    }
    press("pagingLeftMI");
    EXPECT_TRUE(isShown(std::to_string(weeklyStage(6))));
    picture("daily-list-closed");

    progress->AddBattleWinDate(today, 3);
    open(DailyBattleLayer::kWeekly);
    EXPECT_FALSE(offers(today, "enterBtn") || offers(today, "sweepBtn"));
    history->playerInfo->setChallengeCard(1);
    open(DailyBattleLayer::kWeekly);
    EXPECT_TRUE(isShown("extraLabel"));
    EXPECT_TRUE(offers(today, "enterBtn") && offers(today, "sweepBtn"));
    picture("daily-list-card");
    press("close");
    EXPECT_FALSE(opened("DailyBattleLayer"));
}

TEST_F(DailyBattleList, SweepsOneStageForTodayAndFightsAnotherAgain) {
    changesOneSide();
    const int sweeps = sweepsLeft(), goods = history->getConsumeNum(5134);
    open(DailyBattleLayer::kOnceADay);
    EXPECT_FALSE(isShown("pagingRightMI"));
    press("1801");
    press("sweepBtn", "MainQuestDialogLayer");
    press("cancel", "SweepPromptLayer");
    EXPECT_EQ(sweepsLeft(), sweeps);
    press("sweepBtn", "MainQuestDialogLayer");
    press("sure", "SweepPromptLayer");
    ASSERT_TRUE(close("TakeGoodsLayer", true));
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
    EXPECT_EQ(sweepsLeft(), sweeps - 1);
    EXPECT_GT(history->getConsumeNum(5134), goods);
    EXPECT_FALSE(offers(1801, "enterBtn") || offers(1801, "sweepBtn"));
    picture("daily-list-swept");

    progress->addDayWarData(1901, 5);
    open(DailyBattleLayer::kUnlimited);
    press("1901");
    press("battleBtn", "MainQuestDialogLayer");
    EXPECT_FALSE(opened("MainQuestDialogLayer"));
    for (const char* pick : {"general1", "general2", "battleBtn"}) press(pick, "ActorListLayer");
    EXPECT_TRUE(until([&] { return opened("BattleTitleLayer") != nullptr; }));
    EXPECT_EQ(history->curWarId, 1901);
    EXPECT_EQ(history->dailyMapId, 19);
}

} // namespace
