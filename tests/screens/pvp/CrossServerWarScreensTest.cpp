// The veteran's way through a round of the cross-server war.
#include "data/GameIds.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/pvp/WorldPvpMainLayer.h"
#include "screens/roster/ActorListLayer.h"
#include "server/Clock.h"
#include "tests/ServerTest.h"

namespace {

class CrossServerWarScreens : public ServerTest {
protected:
    // So long after the next Monday's beginning; the login sets the client's clock too.
    void goTo(long sinceMonday) {
        options.clock->advance(leftOf(kWeek, options.clock->now()) + sinceMonday);
        application->removeAllFunctionLayer();
        logInVeteran();
        history->loginInfo->setCurGuideState(50);
    }
    void enter() {
        GetNetDateTool::getInstance()->sendEnterPVPRequest();
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    ActorListLayer* roster() const { return static_cast<ActorListLayer*>(opened("ActorListLayer")); }
};

TEST_F(CrossServerWarScreens, ARoundGoesFromTheLastRankingThroughTheLineUpToAFight) {
    goTo(kHour);
    enter();
    ASSERT_TRUE(opened("WorldPvpRankShowLayer"));

    goTo(13 * kHour);
    enter();
    ASSERT_TRUE(opened("WorldPvpMainLayer"));
    tapOn("sure");
    EXPECT_TRUE(says(std::string(LL("zhandou")) + LL("weikaiqi1")));
    EXPECT_FALSE(roster());
    tapOn("lineUp");
    ASSERT_TRUE(until([this] { return roster() != nullptr; }));
    const int first = roster()->getActorList().at(0);
    tapOn(Fmt("general%d", first));
    tapOn("menuItem1");
    ASSERT_TRUE(until([this] { return says(LL("baocunwanbi")); }));

    goTo(kDay + kHour);
    enter();
    tapOn("lineUp");
    ASSERT_TRUE(until([this] { return roster() != nullptr; }));
    EXPECT_EQ(roster()->getActorList().size(), 4u);
    EXPECT_FALSE(roster()->m_bCanDetail) << "the fights have begun";
    close("ActorListLayer");

    application->removeAllFunctionLayer();
    enter();
    tapOn("sure");
    ASSERT_TRUE(roster());
    EXPECT_EQ(roster()->getMode(), kCrossServerAttackRoster);
    tapOn("menuItem1");
    ASSERT_TRUE(until([] { return !history->netBattleData["stepF"].isNull(); }));
    EXPECT_EQ(history->battleType, kCrossServerBattle);
    changesOneSide(); // the battle goes on
}

TEST_F(CrossServerWarScreens, TheRankingFollowsTheRoundsWhileItStaysOpen) {
    const auto refresh = [this] {
        seconds(61);
        ASSERT_TRUE(untilAnswered());
        frames(2);
    };
    const auto timeLeft = [] { return find<Label>("time")->getString(); };
    goTo(kHour);
    enter();
    EXPECT_TRUE(timeLeft().starts_with(std::string(LL("xbsshengyushijian")) + ":0" + LL("tian") + "1"));
    options.clock->advance(12 * kHour); // he could fight now
    refresh();
    ASSERT_TRUE(opened("WorldPvpRankShowLayer"));
    options.clock->advance(leftOf(kWeek, options.clock->now()) + 3 * kHour);
    refresh();
    EXPECT_TRUE(timeLeft().starts_with(std::string(LL("xbsshengyushijian")) + ":0" + LL("tian") + "8")) << timeLeft();
    changesOneSide(); // the days have passed on the server alone
}

} // namespace
