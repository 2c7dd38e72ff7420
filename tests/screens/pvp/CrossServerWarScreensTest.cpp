// The veteran's way through a round of the cross-server war.
#include "data/GameIds.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "tests/battle/ModeTest.h"

namespace {

// Both tests walk the same path: goTo picks the hour of the week and logs in, enter asks the
// server for the war, and the layer that opens depends on that hour.
class CrossServerWarScreens : public ModeTest {
protected:
    // So long after a Monday's beginning; the login sets the client's clock too.
    void goTo(long sinceMonday) {
        // Time only moves forward, to the next week's beginning and then on. After goTo(13 *
        // kHour) about 155 of the 168 hours are left, so goTo(kDay + kHour) adds those and 25 more
        // and lands on the following Tuesday.
        options.clock->advance(leftOf(kWeek, options.clock->now()) + sinceMonday);
        // What an earlier visit left open goes first, so that a later opened() cannot find an old
        // layer.
        application->removeAllFunctionLayer();
        logInVeteran();
        history->loginInfo->setCurGuideState(50); // he knows the rules
    }
    void enter() {
        GetNetDateTool::getInstance()->sendEnterPVPRequest();
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
};

TEST_F(CrossServerWarScreens, ARoundGoesFromTheLineUpThroughAFightAndBack) {
    goTo(13 * kHour);
    enter();
    // On Monday the button only brings up a message, put together from two texts, and no roster.
    press("sure", "WorldPvpMainLayer");
    EXPECT_TRUE(says(std::string(LL("zhandou")) + LL("weikaiqi1")));
    EXPECT_FALSE(opened("ActorListLayer"));
    press("lineUp", "WorldPvpMainLayer");
    ASSERT_TRUE(opened("ActorListLayer"));
    tapOn(Fmt("general%d", roster().getActorList().at(0)));
    press("menuItem1", "ActorListLayer");
    EXPECT_TRUE(says(LL("baocunwanbi")));

    goTo(kDay + kHour);
    enter();
    press("lineUp", "WorldPvpMainLayer");
    EXPECT_FALSE(roster().m_bCanDetail) << "the fights have begun";
    close("ActorListLayer");
    press("sure", "WorldPvpMainLayer");
    // The roster layer that took the line-up before now serves to choose who attacks; only its
    // mode tells the two apart.
    ASSERT_EQ(roster().getMode(), kCrossServerAttackRoster);
    EXPECT_EQ(roster().getActorList().size(), 4u);
    tapOn("menuItem1", &roster());
    ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
    skipStory();
    ASSERT_TRUE(runUntil(awaitsPlayer));
    EXPECT_EQ(history->battleType, kCrossServerBattle);
    // An ASSERT inside winBattle returns from winBattle alone; this macro carries the stop over to
    // the test.
    ASSERT_NO_FATAL_FAILURE(winBattle("ladder"));
    ASSERT_TRUE(opened("WorldPvpMainLayer"));
    EXPECT_TRUE(says(Fmt(LL("pvpentertimes"), 4, 5)));
    EXPECT_EQ(ask("highGetFightRecord")["list"].size(), 4u) << "with his earlier ones";

    // No new login here: the week turns under the open layer, and the next exchange with the
    // server has to bring the ranking instead.
    options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
    NetPromptTool::getInstance()->StartSendNetData(0);
    ASSERT_TRUE(until([this] { return opened("WorldPvpRankShowLayer"); }));
    EXPECT_FALSE(opened("WorldPvpMainLayer")) << "the round is over";
}

TEST_F(CrossServerWarScreens, TheRankingFollowsTheRoundsWhileItStaysOpen) {
    const auto refresh = [this] {
        scene->setVisible(false); // spares the painting
        seconds(61);
        scene->setVisible(true);
        ASSERT_TRUE(untilAnswered());
        frames(2);
    };
    const auto hasHoursLeft = [](const char* hours) {
        // Only the beginning is compared, with no days and the given hours, because whatever
        // follows the hours changes while the test runs.
        return text("time").starts_with(Fmt("%s:0%s%s%s", LL("xbsshengyushijian"), LL("tian"), hours, LL("xiaoshi")));
    };
    goTo(kHour);
    enter();
    // The count runs to the twelfth hour: 12 - 1 leaves 11, or 10 once some seconds have passed.
    // Three hours into the next week it is 12 - 3, so 9 or 8.
    EXPECT_TRUE(hasHoursLeft("11") || hasHoursLeft("10")) << text("time");
    // The server's clock alone moves, as there is no login, and the ranking has to stay open all
    // the same.
    options.clock->advance(12 * kHour); // he could fight now
    refresh();
    ASSERT_TRUE(opened("WorldPvpRankShowLayer"));
    options.clock->advance(leftOf(kWeek, options.clock->now()) + 3 * kHour);
    refresh();
    EXPECT_TRUE(hasHoursLeft("9") || hasHoursLeft("8")) << text("time");
    changesOneSide(); // the days have passed on the server alone
}

} // namespace
