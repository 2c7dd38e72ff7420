/*
 * Checks what spending earns: draws on the turntables of both hubs, and a place in the weekly
 * ranking that is paid at the weekend. The Turntable test covers the arithmetic of the running
 * light without a screen. The Spending tests begin on a fixed weekday, go through open() to the
 * panel, act on it and compare the holdings again after a new login, so that client and server
 * must agree.
 */
#include "host/gallery/Hubs.h"
#include "screens/activity_hub/HubLayer.h"
#include "screens/activity_hub/OperateConsumptionRankingLayer.h"
#include "screens/activity_hub/OperateTurntableLayer.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

TEST(Turntable, SlowsDownBeforeThePrize) {
    // The steps lie on both sides of each change on the way to prize 3: the rest is 0.064 at step
    // 14, 0.128 from 15 to 22, 0.256 at 23 and 0.512 from 24.
    const struct {
        int step, prize;
        float rest;
    } cases[] = {{14, 3, 0.064f}, {15, 3, 0.128f}, {22, 3, 0.128f}, {23, 3, 0.256f}, {24, 3, 0.512f}, {25, 3, 0.512f}};
    for (const auto& [step, prize, rest] : cases)
        EXPECT_FLOAT_EQ(OperateTurntableLayer::restOnStep(step, prize), rest) << step;
    // Boxes count from 0 and prizes from 1: the light for prize 1 must end on a step that divides
    // by kBoxes without remainder.
    for (int prize = 1; prize <= OperateTurntableLayer::kBoxes; ++prize)
        EXPECT_EQ(OperateTurntableLayer::lastStepTo(prize) % OperateTurntableLayer::kBoxes, prize - 1);
}

// The veteran has spent some gold and jade on the day of his first login, here a Wednesday.
class Spending : public ShopTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        // Goes to the start of the next week and two days on. This must precede the first login,
        // which dates the spending.
        options.clock->advance(leftOf(kWeek, options.clock->now()) + 2 * kDay);
        logInVeteran();
        ask("getWelfare"); // signs him in: else that is shown over the hub
        logInVeteran();
    }
    // The result refers into the open hub and ends with it, so an id that is needed after the next
    // call has to be copied.
    const ActiveElemData& open(HubKinds kind, int type) {
        closeScreens();
        openHubAt(kind, type);
        untilAnswered();
        frames(2);
        const auto* hub =
            static_cast<HubLayer*>(opened(kind == kActivityHub ? "OperateActiveLayer" : "OperateWelfareLayer"));
        return hub->getEntry(hub->selectedIndex());
    }
};

TEST_F(Spending, EarnsDrawsOnBothTurntables) {
    for (const auto& [hub, draws] : {std::pair{kActivityHub, 6}, {kWelfareHub, 8}}) {
        const ActiveElemData& entry = open(hub, ActivityType::spendingWheel);
        const int id = entry.activeId;
        EXPECT_TRUE(says(LF("shengyudci", draws)));
        const Amounts before = holdings();
        tapOn("drawItem");
        untilAnswered();
        EXPECT_EQ(opened("TakeGoodsLayer"), nullptr) << "not before the light has stopped";
        // A tap on close while the light runs must be ignored, or the prize would never be shown.
        tapOn("close");
        frames(2);
        ASSERT_NE(opened("OperateTurntableLayer"), nullptr) << "the hub waits for the light";
        for (int second = 0; second < 10 && !opened("TakeGoodsLayer"); ++second) seconds(1);
        ASSERT_NE(opened("TakeGoodsLayer"), nullptr);
        EXPECT_TRUE(says(LF("shengyudci", draws - 1)));
        const Amounts won = changeSince(before);
        // The whole change must equal one listed prize with its count, so a draw that also cost
        // something would fail.
        EXPECT_TRUE(std::ranges::any_of(entry.rows.front().goods, [&won](const ActiveGoods& prize) {
            return won == Amounts{{prize.goodID, prize.count}};
        }));
        logInVeteran();
        EXPECT_EQ(changeSince(before), won);
        // Starts at 1 because the screen has used one draw: of 6, five more succeed and the
        // seventh request is refused.
        for (int draw = 1; draw < draws; ++draw)
            EXPECT_FALSE(ask("activitiesItem", {{"aid", id}, {"gid", 1}}).isNull());
        EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", 1}}).isNull()) << "all are used";
        logInVeteran();
        open(hub, ActivityType::spendingWheel);
        tapOn("drawItem");
        EXPECT_TRUE(says(LL("sycsbz")));
    }
}

TEST_F(Spending, PaysTheRankAmongTheRivalsOnceAtTheWeekend) {
    const int id = open(kActivityHub, ActivityType::spendingRanking).activeId;
    // Looked up at each use, since open() closes the screens and builds a new layer.
    const auto ranking = [this] {
        return static_cast<OperateConsumptionRankingLayer*>(opened("OperateConsumptionRankingLayer"));
    };
    EXPECT_GT(ranking()->getOwnRank(), 0);
    EXPECT_TRUE(says("1350"));
    EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", 1}}).isNull()) << "it still runs";

    // Wednesday becomes Saturday: the round keeps its id but can now be claimed.
    passTime(3 * kDay);
    EXPECT_EQ(open(kActivityHub, ActivityType::spendingRanking).activeId, id);
    const std::vector<ActiveGoods> reward = ranking()->getGoodsList(ranking()->getOwnRank());
    ASSERT_FALSE(reward.empty());
    Amounts expected;
    // Adds up, as a reward may list the same goods twice.
    for (const ActiveGoods& goods : reward) expected[goods.goodID] += goods.count;
    const Amounts before = holdings();
    tapOn("rMenuItem");
    untilAnswered();
    EXPECT_EQ(changeSince(before), expected);
    EXPECT_FALSE(isShown("rMenuItem"));

    logInVeteran();
    EXPECT_EQ(changeSince(before), expected);
    open(kActivityHub, ActivityType::spendingRanking);
    EXPECT_FALSE(isShown("rMenuItem"));
    EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", 1}}).isNull()) << "once";

    // Saturday becomes Monday: a new round with another id, in which he has no rank yet.
    passTime(2 * kDay);
    EXPECT_NE(open(kActivityHub, ActivityType::spendingRanking).activeId, id);
    EXPECT_EQ(ranking()->getOwnRank(), 0);
}

} // namespace
