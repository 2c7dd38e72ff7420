/*
 * Checks the page of the VIP levels and what a level brings: rewards claimed in their order, gifts
 * sold once, gold mailed each week and larger stores. The page's buttons are tapped and the
 * holdings before and after are compared, while requests that the page should not offer go
 * straight to the server. The tests lean on the veteran being at the fifth level, since the page
 * opens there.
 */
#include "screens/paid_events/VipLayer.h"

#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "server/City.h"
#include "server/Clock.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

class VipLevels : public ShopTest {
protected:
    void openLevels() {
        closeScreens();
        openScreen(VipLayer::create());
        frames(2);
    }
    void turnTo(const char* arrow) {
        tapOn(arrow);
        seconds(0.3f);
    }
    // A question is confirmed if one comes up. When nothing is granted, the result is an empty
    // map.
    Amounts tapAndSeeChange(const char* button) {
        const Amounts before = holdings();
        tapOn(button);
        if (Node* question = opened("DJPopLayer")) tapOn("sure", question);
        untilAnswered();
        close("TakeGoodsLayer");
        return changeSince(before);
    }
    int mailsNamed(const char* title) {
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        return static_cast<int>(
            std::count_if(mails.begin(), mails.end(), [=](const Json::Value& mail) { return mail["title"] == title; }));
    }
};

// The veteran has reached the fifth.
TEST_F(VipLevels, PayInTheirOrderAndSellTheirGiftsOnce) {
    openLevels();
    EXPECT_EQ(tapAndSeeChange("getRewardMenu"), Amounts()) << "the fourth isn't claimed";
    // Four turns lead from the fifth page to the first.
    for (int level = 5; level > 1; --level) turnTo("menuUp");
    const VipData& first = *vxData->m_mVipData[1];
    EXPECT_EQ(tapAndSeeChange("getRewardMenu"), Amounts(first.reword.begin(), first.reword.end()));
    EXPECT_FALSE(isShown("getRewardMenu"));

    Amounts gift(first.buyList.begin(), first.buyList.end());
    // Subtracted, not set, because the gift may hold gold of its own.
    gift[kGold] -= first.buygold;
    EXPECT_EQ(tapAndSeeChange("buyMenu"), gift);
    EXPECT_FALSE(isShown("buyMenu"));
    EXPECT_TRUE(ask("buyVipGifts", {{"vip", 1}}).isNull()) << "once";
    EXPECT_TRUE(ask("buyVipGifts", {{"vip", 6}}).isNull()) << "not before the level";

    turnTo("menuDown");
    EXPECT_NE(tapAndSeeChange("getRewardMenu"), Amounts()) << "the second's turn has come";
}

TEST_F(VipLevels, APageFollowsTheFingerAndTurnsWhenItWentFar) {
    openLevels();
    const Vec2 start(400, 200);
    const auto page = [] {
        const auto* scroll = dynamic_cast<ScrollView*>(find("pages"));
        return std::lround(-scroll->getContentOffset().x / scroll->getViewSize().width);
    };
    // Each drag starts from the page that the last one reached: 60 springs back to 4, 140 turns to
    // 3, -140 returns to 4.
    const std::pair<float, long> drags[] = {{60, 4}, {140, 3}, {-140, 4}, {-60, 4}};
    for (const auto& [distance, reached] : drags) {
        drag(start, start + Vec2(distance, 0));
        seconds(0.3f);
        EXPECT_EQ(page(), reached) << distance;
        EXPECT_TRUE(isShown("buyMenu"));
    }
}

TEST_F(VipLevels, MailTheWeeksGoldOnceAndStoreWhatOverflows) {
    EXPECT_EQ(mailsNamed("贵族每周元宝"), 1);
    passTime(0);
    EXPECT_EQ(mailsNamed("贵族每周元宝"), 1);
    passTime(kWeek);
    EXPECT_EQ(mailsNamed("贵族每周元宝"), 2);

    constexpr long kYears = 1000 * kDay;
    Json::Value player = parseJson(R"({"harvestedAt": 1, "warStar": {"101": 3, "102": 3}})");
    // After so long a time the stores are full, so the levels differ by the ceiling alone and not
    // by the speed of the levy.
    const int stores = levyStock(player, kYears);
    player["vip"] = vxData->m_mVipData[5]->exp;
    EXPECT_EQ(levyStock(player, kYears), stores + vxData->m_mVipData[5]->inventoryCeiling);
    EXPECT_EQ(levyStock(player, -kYears), 0) << "the clock was set back";
    // The order matters: this moment still lies long before harvestedAt, so the call above must
    // have moved that date back in player.
    EXPECT_GT(levyStock(player, -kYears + kHour), 0) << "nobody waits for a date to come again";
}

} // namespace
