// The county map: where it opens, which stages it admits, and the ways to a sweep and a battle.
#include "screens/campaign/Sweeps.h"
#include "screens/county/CampaignLayer.h"
#include "tests/screens/campaign/CampaignTest.h"
#include "ui/kit/Kit.h"

namespace {

// Weekdays as CountyMaps takes them, and as the keys of a stage's week.
constexpr int kMonday = 1, kTuesday = 2;

class CountyTest : public CampaignTest {
protected:
    // Replaces the county that is open, so county points at the newest layer and selections of the
    // former one are gone.
    void openCounty(int warId) {
        close("CampaignLayer");
        county = CampaignLayer::create(warId);
        openScreen(county);
        frames();
    }
    void press(const std::string& name) { tapOn(name, county); }
    bool isEnabled(const std::string& name) const { return static_cast<MenuItem*>(find(name, county))->isEnabled(); }
    // The half second lets the prompt arrive before its button is looked up. Fails unless the
    // goods are shown afterwards.
    void confirmSweep() {
        seconds(0.5f);
        tapOn("sure", opened("SweepPromptLayer"));
        EXPECT_TRUE(close("TakeGoodsLayer", true));
    }

    CampaignLayer* county = nullptr;
};

TEST_F(CountyTest, ItOpensBehindTheFurthestClearedStage) {
    const struct {
        std::vector<int> cleared;
        // Progress adds up from step to step. Gaps don't matter: after 105 comes 106 though 103 is
        // missing. The end of a chapter leads on, from 108 to 501, and the last city stage, 606,
        // to the side stage 301.
        int selected;
    } steps[] = {{{}, 101}, {{101, 102}, 103}, {{105}, 106}, {{108}, 501}, {{506, 601}, 602}, {{104, 606}, 301}};
    progress->loadMapJson({});
    for (const auto& step : steps) {
        clear(step.cleared);
        openCounty(0);
        EXPECT_EQ(county->getSelectedWarId(), step.selected);
    }
    // With 301 fought today, the next side stage is chosen.
    progress->addDayWarData(301, 1);
    openCounty(201); // a hard stage has no view here
    EXPECT_EQ(county->getSelectedWarId(), 302);
}

TEST_F(CountyTest, LevelDayAndTodaysBattlesCloseAndPassStages) {
    changesOneSide();
    const int level = history->getMasterLv();
    const struct {
        CountyView view;
        int warId, rank;
        IntMap week;
        // The order of the rows matters, because a battle that one row books stays booked for
        // those after it: 301 and 1101 come first unfought, then fought.
        bool isFought, isOpen, isPassed;
    } cases[] = {{kCityView, 104, level, {{0, 1}}, false, true, true},
                 {kCityView, 104, level + 1, {{0, 1}}, false, false, false},
                 {kSideView, 301, 0, {{2, 1}, {4, 1}}, false, false, false},
                 {kSideView, 301, 0, {{kMonday, 1}}, true, true, true},
                 {kSideView, 901, 0, {{0, 1}}, false, false, false},
                 {kWeekView, 1101, 0, {{0, 1}}, false, true, false},
                 {kWeekView, 1201, 0, {{0, 1}}, false, false, false},
                 {kWeekView, 1101, 0, {{0, 1}}, true, true, true},
                 {kDailyView, 1801, 0, {{0, 1}}, true, true, true},
                 {kEndlessView, 1901, 0, {{0, 1}}, true, true, false}};
    const CountyMaps maps(kMonday);
    EXPECT_TRUE(maps.isWeekEventOpen());
    EXPECT_GT(maps.countOpenDailyStages(), 0);
    for (const auto& one : cases) {
        // A copy, so that the rank and week set here don't reach the shared table.
        NetWarInfo war = *vxData->m_mNetWarInfo[one.warId];
        war.rank = one.rank;
        war.week = one.week;
        // One battle more than his challenge cards, so that the stage is used up however many he
        // holds.
        if (one.isFought) progress->addDayWarData(one.warId, 1 + history->playerInfo->getChallengeCard());
        const CountyMaps::StageState state = maps.stateOf(one.view, war);
        EXPECT_EQ(std::pair(state.isOpen, state.isPassed), std::pair(one.isOpen, one.isPassed)) << &one - cases;
    }
    // The same maps object now answers differently: it reads the day's battles at each call.
    // Tuesday's event has not been fought and stays open.
    EXPECT_FALSE(maps.isWeekEventOpen());
    EXPECT_TRUE(CountyMaps(kTuesday).isWeekEventOpen());
}

TEST_F(CountyTest, ArrowsGoRoundAndTabsKeepTheirSelection) {
    openCounty(104);
    EXPECT_FALSE(isEnabled("menuItem"));
    // Left of the first map lies the last one, with 601 chosen. The way back chooses anew and ends
    // on 108, not on the 104 it started from, whereas a change of tab below returns to 102.
    press("pagingLeftMI");
    EXPECT_EQ(county->getSelectedWarId(), 601);
    press("pagingRightMI");
    EXPECT_EQ(county->getSelectedWarId(), 108);
    press("102");
    press("tab2");
    EXPECT_EQ(county->getSelectedWarId(), 301);
    press("tab1");
    EXPECT_EQ(county->getSelectedWarId(), 102);

    press("reward0");
    EXPECT_TRUE(says(vxData->m_mNetWarInfo[102]->describe, county));
    EXPECT_TRUE(opened("ConsumeInfoLayer"));
}

TEST_F(CountyTest, SweepsBookOneStageOrAllThatAreLeft) {
    const int sweeps = sweepsLeft();
    openCounty(303);
    // The single sweep is closed for 303, but it can be used for 302 below.
    EXPECT_FALSE(isEnabled("crusadeMI"));
    press("sweepMI");
    seconds(0.5f);
    tapOn("cancel", opened("SweepPromptLayer"));
    seconds(0.5f);
    press("302");
    press("crusadeMI");
    // Sweeps the selected 302 alone, so 301 is still to be fought.
    confirmSweep();
    EXPECT_FALSE(progress->dayWarIsPassWar(301));
    EXPECT_EQ(county->getSelectedWarId(), 302);
    EXPECT_FALSE(isEnabled("dispatchMI"));

    press("sweepMI");
    confirmSweep();
    EXPECT_TRUE(progress->dayWarIsPassWar(301));
    // One for 302 and one for 301: the cancelled prompt has cost nothing.
    EXPECT_EQ(sweepsLeft(), sweeps - 2);
    EXPECT_FALSE(isEnabled("sweepMI"));
    picture("county-swept");

    press("close");
    EXPECT_FALSE(opened("CampaignLayer"));
    EXPECT_TRUE(opened("GameMainPage"));
}

TEST_F(CountyTest, ASpecialEventLeadsToItsBattle) {
    openCounty(104);
    press("tab3");
    // The panel must catch this tap, so the selection stays at 104.
    press("105"); // under the panel
    EXPECT_EQ(county->getSelectedWarId(), 104);
    press("event2");
    press("go");
    EXPECT_FALSE(isShown("go", county));
    EXPECT_FALSE(isShown("pagingLeftMI", county));
    press("tab3");
    // No event is picked this time, and the way leads to 1901.
    press("go");
    ASSERT_EQ(county->getSelectedWarId(), 1901);

    press("menuItem");
    seconds(0.5f);
    ASSERT_TRUE(opened("ActorListLayer"));
    // The order counts: the team needs its generals before the battle can begin.
    for (const char* pick : {"general1", "general2", "battleBtn"}) {
        tapOn(pick, opened("ActorListLayer"));
        seconds(0.3f);
    }
    until([&] { return opened("BattleTitleLayer") != nullptr; });
    EXPECT_TRUE(opened("BattleTitleLayer"));
    EXPECT_EQ(history->curWarId, 1901);
    // The map is the stage number without its last two digits: 1901 / 100 = 19.
    EXPECT_EQ(history->dailyMapId, 19);
}

} // namespace
