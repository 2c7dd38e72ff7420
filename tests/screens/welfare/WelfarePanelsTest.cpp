// The welfare hub's lucky draw, its tasks and the reward for a bound phone.
#include "host/gallery/Hubs.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/activity_hub/HubLayer.h"
#include "server/Clock.h"
#include "tests/screens/login/AccountTest.h"
#include "tests/screens/shops/ShopTest.h"
#include "ui/kit/Buttons.h"

namespace {

using Amounts = ShopTest::Amounts;

// The goods that a draw costs, one for each.
constexpr int kWishingStone = 5189;

class WelfarePanels : public ShopTest {
protected:
    void openAt(int type) {
        // The old screens go first, so that the lookups by name meet only the panel built anew.
        closeScreens();
        openHubAt(kWelfareHub, type);
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    // What the tap brings, once the server has answered.
    Amounts tapped(const std::string& name, Node* below = nullptr) {
        // Returns the whole change of his holdings, costs as negative amounts. A question that
        // comes up is agreed to; without one the tap counts as it is.
        const Amounts before = holdings();
        tapOn(name, below);
        if (Node* question = opened("DJPopLayer")) tapOn("sure", question);
        untilAnswered();
        frames();
        return changeSince(before);
    }
};

// Chest 1 opens at the 12 draws made at the start, while chest 2 is still shut at 12 and open at
// 23, after one tenfold and one single draw.
TEST_F(WelfarePanels, DrawsOpenChestsAndBeginAnewWithTheWeek) {
    const auto made = [] { return static_cast<Label*>(find("ewjl"))->getString(); };
    openAt(ActivityType::luckyDraw);
    EXPECT_EQ(made(), "12");
    EXPECT_EQ(tapped("chestBox0"), Amounts()) << "opened before";
    EXPECT_EQ(tapped("chestBox1"), (Amounts{{5014, 2}, {kWishingStone, 1}}));
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(tapped("chestBox1"), Amounts());
    EXPECT_EQ(tapped("chestBox2"), Amounts()) << "it only tells what is inside";
    EXPECT_TRUE(close("TakeGoodsLayer"));

    // Only the stones are compared, since what else a draw brings is left open.
    EXPECT_EQ(tapped("draw10")[kWishingStone], -10);
    EXPECT_TRUE(opened("LotteryLayer"));
    openAt(ActivityType::luckyDraw);
    EXPECT_EQ(made(), "22");
    // Ten at once are refused as a whole and cost nothing, while the single draw below still goes
    // through.
    EXPECT_EQ(tapped("draw10"), Amounts());
    EXPECT_TRUE(says(LL("sycsbz"))) << "eight are left";
    openAt(ActivityType::luckyDraw);
    EXPECT_EQ(tapped("draw1")[kWishingStone], -1);
    openAt(ActivityType::luckyDraw);
    EXPECT_EQ(tapped("chestBox2"), (Amounts{{kGold, 50}, {5021, 3}}));

    closeScreens();
    passTime(kWeek);
    // He has to be signed in after the week has passed and before the hub is opened, since the
    // count of draws is read from there.
    ask("getWelfare"); // signs him in
    passTime(0);
    openAt(ActivityType::luckyDraw);
    EXPECT_EQ(made(), "0");
}

TEST_F(WelfarePanels, ATaskThatIsDonePaysOnce) {
    openAt(ActivityType::tasks);
    const auto isOffered = [](const char* task) {
        // Each task has a button named menuItem, so it is looked up below its own row.
        return static_cast<PictureButton*>(find("menuItem", find(task)))->isEnabled();
    };
    EXPECT_TRUE(isOffered("task1"));
    EXPECT_FALSE(isOffered("task2")) << "three of five";
    EXPECT_EQ(tapped("menuItem", find("task1")), (Amounts{{kSilver, 5000}, {801, 5}}));
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_TRUE(isShown("receiveSp", find("task1")));
    // Opened anew, the mark must come from what the server keeps and not from the panel that was
    // tapped.
    openAt(ActivityType::tasks);
    EXPECT_TRUE(isShown("receiveSp", find("task1")));
}

class BoundPhone : public AccountTest {};

TEST_F(BoundPhone, IsRewardedOnceAndBelongsToTheAccount) {
    const std::string phone = "13800138000";
    logIn();
    // Whether the hub lists it.
    const auto open = [this] {
        container->removeAllChildren();
        GetNetDateTool::getInstance()->sendSignRequest();
        EXPECT_TRUE(untilAnswered());
        frames(2);
        close("CompleteSign");
        return static_cast<HubLayer*>(ServerTest::opened("OperateWelfareLayer"))->showEntry(ActivityType::phone);
    };
    const auto press = [this](const char* button) {
        tapOn(button);
        EXPECT_TRUE(untilAnswered());
        frames();
    };
    // Stops the test here if the entry is missing, as all that follows works on its panel.
    ASSERT_TRUE(open());
    Node* panel = find("RealPhoneLayer");
    EXPECT_FALSE(find<PictureButton>("redeemItem1", panel)->isEnabled()) << "no code was sent";
    // Too few digits. The complaint is expected at once, so there is no wait for an answer.
    fill("phone", "138 0013 80", panel);
    tapOn("redeemItem");
    EXPECT_EQ(told(), LL("errorcode"));
    fill("phone", phone, panel);
    press("redeemItem");
    EXPECT_FALSE(find<PictureButton>("redeemItem", panel)->isEnabled()) << "another one has to wait";

    const std::string code = receivedCode();
    const Amounts before = ShopTest::holdings();
    // Picks a code that differs from the real one even if that happens to be all zeros.
    fill("code", code == "000000" ? "111111" : "000000", panel);
    press("redeemItem1");
    EXPECT_EQ(ShopTest::changeSince(before), Amounts()) << "a wrong code";
    fill("code", code, panel);
    press("redeemItem1");
    EXPECT_EQ(ShopTest::changeSince(before), (Amounts{{kGold, 50}, {kJadeSeal, 50}, {5013, 5}}));
    EXPECT_TRUE(isShown("getSp", panel));
    EXPECT_EQ(history->loginInfo->getUserPhone(), phone);

    // The entry is no longer listed once the reward has been paid.
    EXPECT_FALSE(open()) << "had once";
}

} // namespace
