/*
 * Leaves teams on won stages to earn goods over time, and checks what each stage pays, how often,
 * and when its generals are free again. The tests open the screen, tap a stage and compare the
 * change in holdings with the reward worked out from the stage's table. Direct calls to the server
 * check that a second payment is refused there too. The rules for shares and times are tested at
 * the end without any screen.
 */
#include "data/HangUpRules.h"
#include "net/GetNetDateTool.h"
#include "screens/dispatch/HangUpMachineLayer.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

// At the start of each test the team on 301 is done and waits to be collected, while the one on
// 302 is still out.
constexpr int kSideMap = 3, kFinished = 301, kRunning = 302;

class HangUp : public ShopTest {
protected:
    // The result belongs to the open screen, and the next call closes that screen first. Fetch it
    // anew after each call and don't use the old one. EXPECT is used because ASSERT can't stand in
    // a function that returns a value.
    const HangUpStages& openStages() {
        closeScreens();
        GetNetDateTool::getInstance()->sendHangUpRequest(nullptr, kSideMap);
        EXPECT_TRUE(until([&] { return opened("HangUpMachineLayer"); }));
        frames(2);
        return static_cast<HangUpMachineLayer*>(opened("HangUpMachineLayer"))->getStages();
    }
    void tapAndWait(const char* name, Node* root = nullptr) {
        tapOn(name, root);
        ASSERT_TRUE(untilAnswered());
    }
    // The lord's experience grows with his VIP level.
    static Amounts withoutExperience(Amounts change) {
        change.erase(kLordExp);
        return change;
    }
    static Amounts rewardOf(int warId, int percent, Amounts sum = {}) {
        // Each amount is rounded down by itself, but to no less than 1: at 50 percent, 5 gives 2
        // and 1 gives 1. Stages are therefore worked out one by one and then added.
        for (const auto& [_, goods] : vxData->m_mNetWarInfo[warId]->reward)
            sum[goods[0]] += std::max(goods[1] * percent / 100, 1);
        return sum;
    }
};

TEST_F(HangUp, AStageIsPaidOnceADay) {
    const HangUpStages* stages = &openStages();
    Amounts before = holdings();
    tapAndWait("stage301");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    const Amounts earned = withoutExperience(rewardOf(kFinished, kDoubleShare));
    EXPECT_EQ(withoutExperience(changeSince(before)), earned);
    EXPECT_EQ(stages->getStatus(kFinished), HangUpStages::kSettled);
    // Collecting 301 frees general 1, while general 4 remains bound to 302.
    EXPECT_EQ(history->hangUpHeroMap[1], 0);
    EXPECT_EQ(history->hangUpHeroMap[4], 1);
    // Neither a second tap, nor a direct claim, nor a new start on the same day may bring more.
    // The holdings are compared after a new login.
    tapAndWait("stage301");
    EXPECT_TRUE(ask("settleUnonlineHoldon", {{"warIDs", parseJson("[301]")}}).isNull());
    EXPECT_TRUE(ask("startUnonlineHoldon", {{"sweepBook", 0}, {"data", parseJson(R"({"301": [1]})")}}).isNull());
    logInVeteran();
    EXPECT_EQ(withoutExperience(changeSince(before)), earned);

    // On the next day all stages are free but for the one that waits.
    passTime(kDay);
    // The former screen is gone, so the pointer must be set to the new one.
    stages = &openStages();
    EXPECT_EQ(stages->getStatus(kRunning), HangUpStages::kFinished);
    EXPECT_EQ(stages->getStatus(kFinished), HangUpStages::kFree);
    before = holdings();
    tapAndWait("oneKey");
    tapAndWait("sure", opened("DJPopLayer"));
    EXPECT_EQ(stages->getStatus(kFinished), HangUpStages::kRunning);
    // Two tickets, for the two stages sent out here, 301 and 303. These pay the double share
    // below; 302, which was out before, pays half.
    const int tickets = before[kSweepTicket] - history->getConsumeNum(kSweepTicket);
    EXPECT_EQ(tickets, 2);
    passTime(8 * kHour);
    openStages();
    tapAndWait("collectAll");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    Amounts change = rewardOf(kFinished, kDoubleShare, rewardOf(303, kDoubleShare, rewardOf(kRunning, kHalfShare)));
    change[kSweepTicket] = -tickets;
    EXPECT_EQ(withoutExperience(changeSince(before)), withoutExperience(change));
}

TEST_F(HangUp, AStageWonMeanwhileIsPaidOnTheNextDay) {
    const auto collect = [this] { return ask("settleUnonlineHoldon", {{"warIDs", parseJson("[301]")}}); };
    // Winning 301 by a sweep uses up its pay for the day, so the waiting team can't be collected
    // until tomorrow. That payment then counts for the new day and rules out a sweep.
    EXPECT_FALSE(ask("sweepWar", {{"warID", kFinished}}).isNull());
    EXPECT_TRUE(collect().isNull());
    passTime(kDay);
    changesOneSide();
    EXPECT_FALSE(collect().isNull());
    EXPECT_TRUE(ask("sweepWar", {{"warID", kFinished}}).isNull());
}

TEST_F(HangUp, AWithdrawnTeamIsFreeAndBringsNothing) {
    const HangUpStages& stages = openStages();
    const Amounts before = holdings();
    tapAndWait("stage302");
    tapAndWait("toFightMenu");
    tapAndWait("sure", opened("DJPopLayer"));
    EXPECT_EQ(stages.getStatus(kRunning), HangUpStages::kFree);
    tapAndWait("face0");
    tapOn("general4", opened("ActorListLayer"));
    tapOn("general5", opened("ActorListLayer"));
    tapAndWait("battleBtn", opened("ActorListLayer"));
    // The same button sends a team from a free stage and withdraws it from a running one, the
    // latter after a question.
    tapAndWait("toFightMenu");
    EXPECT_EQ(stages.getStatus(kRunning), HangUpStages::kRunning);
    EXPECT_EQ(stages.getTeam(kRunning), (HangUpStages::Team{4, 5}));
    tapAndWait("toFightMenu");
    tapAndWait("sure", opened("DJPopLayer"));
    EXPECT_TRUE(stages.getTeam(kRunning).empty());
    // Nothing at all has changed, so sending and withdrawing cost no tickets either.
    EXPECT_EQ(changeSince(before), Amounts());
}

TEST(HangUpRules, TicketsHelpOnlyFromTheFourthGradeOn) {
    // Grade 0 is treated like the highest, 5. Grades 1 and 3 get half with or without a ticket,
    // and at grade 4 the ticket lifts half to double.
    const struct {
        int grade;
        HangUpShare plain, withTicket;
    } kCases[] = {{0, kWholeShare, kDoubleShare},
                  {1, kHalfShare, kHalfShare},
                  {3, kHalfShare, kHalfShare},
                  {4, kHalfShare, kDoubleShare},
                  {5, kWholeShare, kDoubleShare}};
    for (const auto& test : kCases) {
        EXPECT_EQ(hangUpShare(test.grade, false), test.plain) << test.grade;
        EXPECT_EQ(hangUpShare(test.grade, true), test.withTicket) << test.grade;
    }
    EXPECT_EQ(hangUpSeconds(1, 100), 8 * 3600);
    EXPECT_EQ(hangUpSeconds(3, 25), 5400);
}

} // namespace
