// Days of a player who does not leave the game, as the welfare hub shows them.
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/shops/ShoppingMallLayer.h"
#include "screens/welfare/NewBattleActivityLayer.h"
#include "screens/welfare/OperateWelfareLayer.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerTables.h"
#include "tests/screens/mail/ClaimTest.h"
#include "tests/screens/shops/ShopTest.h"
#include "ui/kit/Buttons.h"

namespace {

using Amounts = ShopTest::Amounts;

class WelfareJourney : public ClaimTest {
protected:
    void SetUp() override {
        ClaimTest::SetUp();
        // A Monday, so that a round of a week lasts for the whole journey.
        options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
        // Comes after the clock has been moved, so that this login already falls in the new week,
        // one hour after its start.
        logIn();
    }
    void closeScreens() {
        container->removeAllChildren();
        frames();
    }
    // The hub signs the player in when it opens.
    void visit(int type) {
        closeScreens();
        GetNetDateTool::getInstance()->sendSignRequest();
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(untilAnswered());
        frames(2);
        close("CompleteSign");
        static_cast<OperateWelfareLayer*>(opened("OperateWelfareLayer"))->showEntry(type);
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    // What the entry brings by being opened.
    Amounts broughtBy(int type) {
        // Opening the hub signs him in, which may bring goods of its own. This first visit gets
        // that over with, so that the difference holds only what the entry itself brings.
        visit(ActivityType::signIn);
        const Amounts before = ShopTest::holdings();
        visit(type);
        return ShopTest::changeSince(before);
    }
    bool isHot(int kind) {
        const Json::Value news = ask("GameTimer");
        // Any kind but the wish pool is answered with the flag of the daily score.
        return jsonBool(news, kind == ActivityType::wishPool ? "desireGoodsHot" : "scoreActivityHot");
    }
    void tapAndWait(const std::string& name) {
        tapOn(name);
        ASSERT_TRUE(untilAnswered());
        frames();
    }
};

TEST_F(WelfareJourney, WishesComeOneADayInThePlayersOrderAndWaitForHim) {
    EXPECT_TRUE(isHot(ActivityType::wishPool));
    visit(ActivityType::wishPool);
    // The second tap on slot 2 adds nothing, so three wishes are chosen: 4, 0, 2.
    for (const int slot : {4, 0, 2, 2}) tapOn(Fmt("goodSp%d", slot)); // once each
    for (const int type : {ActivityType::dailyScore, ActivityType::wishPool}) tapAndWait(Fmt("entry%d", type));
    EXPECT_TRUE(isShown("rewardSp2") && !isShown("rewardSp3")) << "what he has chosen stays until it is sent";
    // Takes out the second choice, slot 0, and the later ones move up: 4, 2. The taps below append
    // 0, 6 and 8, and slot n holds wish 101 + n, hence the order 105, 103, 101, 107, 109 in the
    // loop.
    tapOn("rewardSp1");
    for (const int slot : {0, 6, 8}) tapOn(Fmt("goodSp%d", slot));
    tapAndWait("mallItem");
    EXPECT_FALSE(isHot(ActivityType::wishPool));
    // A new order is refused while the one just sent still has wishes to come.
    EXPECT_TRUE(
        ask("selectDesireGoods", NetForm::ofPlayer().add("newOrder", "[101,102,103,104,105]", kRawJson)).isNull());

    for (const int wish : {105, 103, 101, 107, 109}) {
        // Nothing comes on the day of sending, nor a second time on a day that has already brought
        // its wish.
        EXPECT_EQ(broughtBy(ActivityType::wishPool), Amounts());
        // Days on which he doesn't come bring none, and a clock that is set back keeps none waiting.
        options.clock->advance(wish == 103 ? 3 * kDay : wish == 101 ? -30 * kDay : kDay);
        EXPECT_TRUE(isHot(ActivityType::wishPool));
        EXPECT_EQ(broughtBy(ActivityType::wishPool),
                  goodsOfText(jsonText(serverRow("server_wishes", "id", wish), "goods")));
    }
    close("TakeGoodsLayer");
    // With all five wishes delivered, a new order can be chosen and sent.
    for (int slot = 0; slot < 5; ++slot) tapOn(Fmt("goodSp%d", slot));
    tapAndWait("mallItem");
    const Amounts before = ShopTest::holdings();
    logIn();
    // What the client counted up by itself has to equal what a fresh login reports.
    EXPECT_EQ(ShopTest::changeSince(before), Amounts());
    EXPECT_EQ(broughtBy(ActivityType::wishPool), Amounts());
}

TEST_F(WelfareJourney, BoxesOfTheDaysTasksOpenInTheHub) {
    visit(ActivityType::dailyScore);
    EXPECT_TRUE(isShown("boxArmature0") && !isShown("boxArmature1"));
    EXPECT_TRUE(isHot(ActivityType::dailyScore));
    // Taken before both taps, so the exact amounts expected after box 0 also show that box 1 gave
    // nothing.
    const Amounts before = ShopTest::holdings();
    tapAndWait("boxMenu1");
    EXPECT_TRUE(close("AccumulateShowReward")) << "too few points: it only tells what is inside";
    tapAndWait("boxMenu0");
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kSilver, 5000}, {kSweepTicket, 5}}));
    EXPECT_TRUE(close("TakeGoodsLayer") && isShown("boxOpen0") && !isShown("boxMenu0"));
    EXPECT_FALSE(isHot(ActivityType::dailyScore));

    tapOn("menuSp"); // raising generals
    // The panel leads away with a delay, so the hub is looked for only after more than a second.
    seconds(1.1f);
    ASSERT_TRUE(untilAnswered());
    EXPECT_TRUE(opened("ActorListLayer"));
    EXPECT_FALSE(opened("OperateWelfareLayer"));

    closeScreens();
    GetNetDateTool::getInstance()->SendDailyActiveNetRequest(); // the same in the window that the city opens
    ASSERT_TRUE(untilAnswered());
    frames(2);
    EXPECT_TRUE(isShown("boxOpen0"));
    tapOn("menuSp");
    seconds(1.1f);
    EXPECT_TRUE(opened("ActorListLayer") && !opened("DailyActiveLayer"));

    // A day later the box that was opened is ready again.
    options.clock->advance(kDay);
    visit(ActivityType::dailyScore);
    EXPECT_TRUE(isShown("boxArmature0"));
    const Amounts after = ShopTest::holdings();
    logIn();
    EXPECT_EQ(ShopTest::changeSince(after), Amounts());
}

TEST_F(WelfareJourney, WhatTheMallIsToBringIsThereWhenItCloses) {
    visit(ActivityType::severalDeeds);
    // Names such as mallItem and receiveItem occur in more than one row, so the search is limited
    // to the row of the task.
    tapOn("mallItem", find("row1"));
    ASSERT_TRUE(untilAnswered());
    auto* mall = static_cast<ShoppingMallLayer*>(opened("ShoppingMallLayer"));
    ASSERT_TRUE(mall);
    mall->switchShow(kGoldGoodsTab);
    tapOn("buy_silver_1");
    frames(2);
    tapAndWait("goumai");
    close("TakeGoodsLayer");
    tapOn("close", mall);
    // Closing the mall sets off a request whose answer renews the hub below it. Without this wait
    // the reward would be asked for on the old state of the row.
    ASSERT_TRUE(untilAnswered());
    // Read after the purchase, so that the silver bought in the mall is not taken for the reward.
    const Amounts before = ShopTest::holdings();
    tapOn("receiveItem", find("row1"));
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kSilver, 5000}, {5013, 2}}));
}

TEST_F(WelfareJourney, ABountyPaysInTheCallThatEndsItAndBeginsAnewWithTheWeek) {
    // The levels are gained before the clock moves on, so the points belong to a day on which the
    // bounty page was never opened.
    for (const int level : {2, 3, 4}) ask("heroUp", NetForm::ofPlayer().add("heroID", 1).add("toLV", level));
    logIn();
    history->loginInfo->setVerification(true);
    options.clock->advance(kDay);
    const auto points = [](int score) { return Fmt(LL("xuanshangling"), score); };
    const auto isShownButton = [](Node* node) { return node->getName() == "menuItem" && node->isVisibleInTree(); };
    // Presses the visible button in the top cell, whichever state it is in. If there is none,
    // nothing is tapped and the call merely waits, which the check for an empty list below relies
    // on.
    const auto tapFirst = [&] {
        const auto* panel = dynamic_cast<NewBattleActivityLayer*>(find("OfferRewardLayer"));
        if (const Node* button = findIf(panel->cellOf(0), isShownButton)) tap(button);
        ASSERT_TRUE(untilAnswered());
        frames();
    };
    visit(ActivityType::bounty);
    EXPECT_TRUE(says(points(10))) << "of yesterday, when he did not look";
    Amounts before = ShopTest::holdings();
    tapOn("choose1");
    frames();
    tapFirst(); // a task, which leads away: the hub stays for a moment
    // Changes the page while the hub is about to close. The tap that follows must not pay, and the
    // same tap after a new visit must, so 5000 silver is the sum of both.
    tapOn("choose0");
    frames();
    tapFirst();
    EXPECT_EQ(ShopTest::changeSince(before), Amounts());
    seconds(1.1f);
    EXPECT_FALSE(opened("OperateWelfareLayer"));
    visit(ActivityType::bounty);
    tapFirst();
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kSilver, 5000}}));
    close("TakeGoodsLayer");

    // The free reward is taken, so the same button now asks whether to buy the pass.
    tapFirst();
    tapOn("sure", opened("DJPopLayer"));
    tapOn("buy", opened("OfferRewardBuyLayer"));
    tapAndWait("zhifubao");
    EXPECT_FALSE(static_cast<PictureButton*>(find("buyPass"))->isEnabled());
    closeScreens();
    visit(ActivityType::bounty);
    before = ShopTest::holdings();
    // With the pass, the tier that has already paid its free reward pays its second one.
    tapFirst();
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kJadeSeal, 20}, {5013, 3}}));
    close("TakeGoodsLayer");
    tapFirst(); // nothing is left
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kJadeSeal, 20}, {5013, 3}}));
    before = ShopTest::holdings();
    logIn();
    EXPECT_EQ(ShopTest::changeSince(before), Amounts());

    // The journey began on a Monday and one day has passed, so six more reach the next Monday.
    // Points and pass both belong to the round and are gone.
    options.clock->advance(6 * kDay);
    visit(ActivityType::bounty);
    EXPECT_TRUE(says(points(0)));
    EXPECT_TRUE(static_cast<PictureButton*>(find("buyPass"))->isEnabled());
}

} // namespace
