// What a player finds in the activity hub beside lists of rewards: codes, his real name, a box
// and a shop.
#include "host/gallery/Hubs.h"
#include "screens/activity_hub/ActiveElemData.h"
#include "screens/activity_hub/DiscountShopBuyLayer.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/ServerFunctions.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

constexpr int kPoints = 5023;

// Once, since the cheat of another test asks for it too.
const ServesFunction gift("giveForHubTest", [](ServerCall& call) {
    Json::Value result, &isGiven = call.player["giftForHubTest"];
    if (isGiven.asBool()) return call.refuse("");
    isGiven = true;
    giveGoods(call.player, {{kPoints, 50}, {kGold, 500}}, result);
    return result;
});

class HubPanels : public ShopTest {
protected:
    // Of the activity hub, opened anew.
    void openAt(int type) {
        closeScreens();
        openHubAt(kActivityHub, type);
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    void logInAnew() {
        closeScreens();
        logIn();
        ASSERT_TRUE(untilAnswered());
        closeScreens();
    }
    EditBox* box(const char* name) { return static_cast<EditBox*>(find(name)); }
    void enterCode(const std::string& code) {
        box("code")->setText(code);
        tapOn("redeem");
        ASSERT_TRUE(untilAnswered());
    }
    void proveName() {
        tapOn("mallItem");
        Node* form = opened("RealNameAuthenticationLayer");
        ASSERT_TRUE(form);
        const char* texts[] = {"刘玄德", "11010519491231002X"};
        int next = 0;
        findIf(form, [&](Node* node) {
            if (auto* entry = dynamic_cast<EditBox*>(node)) entry->setText(texts[next++]);
            return next == std::ssize(texts);
        });
        tapOn("confirm", form);
        ASSERT_TRUE(untilAnswered());
    }
};

TEST_F(HubPanels, ANewPlayerHasEachOnceAndKeepsIt) {
    options.skipsTutorial = false; // which would prove his name
    restartServer();
    logInAnew();

    const Json::Value mails = ask("getAllEmail");
    const std::string code = "TAOYUAN3";
    EXPECT_NE(Json::FastWriter().write(mails).find(code), std::string::npos) << "his welcome mail names it";
    openAt(ActivityType::giftCode);
    Amounts before = holdings();
    enterCode("TAO 3333");
    EXPECT_EQ(changeSince(before), Amounts());
    enterCode(code);
    const Amounts gifts{{kGold, 50}, {kSilver, 10000}, {5013, 5}};
    EXPECT_EQ(changeSince(before), gifts);
    EXPECT_EQ(box("code")->getText(), "");
    closeScreens();
    openAt(ActivityType::giftCode);
    enterCode(code);
    EXPECT_EQ(changeSince(before), gifts) << "once";
    EXPECT_EQ(box("code")->getText(), code);

    openAt(ActivityType::realName);
    EXPECT_FALSE(isShown("receiveItem"));
    proveName();
    before = holdings();
    tapOn("receiveItem");
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(changeSince(before), (Amounts{{kSilver, 50000}, {kJadeSeal, 100}, {5168, 1}, {5257, 5}}));
    EXPECT_TRUE(isShown("receivedSp"));
    expectSameAtNextLogin();

    options.clock->advance(kDay); // what is sold begins on his second day
    logInAnew();
    ask("giveForHubTest");
    ask("selectGoods", {{"goodID", 5168}, {"arr", parseJson("[7506]")}}); // a general for the token
    logInAnew();
    EXPECT_TRUE(history->isOwnActor(6));
    openAt(ActivityType::box);
    before = holdings();
    tapOn("open");
    tapOn("sure", opened("DJPopLayer"));
    ASSERT_TRUE(untilAnswered());
    EXPECT_TRUE(opened("LotteryLayer"));
    EXPECT_EQ(changeSince(before)[kPoints], -36);

    openAt(ActivityType::discountShop);
    const Amounts beforeShop = holdings();
    tapOn("realBuy", find("offer1"));
    for (int more = 0; more < 2; ++more) tapOn("plus");
    tapOn("goumai");
    ASSERT_TRUE(untilAnswered());
    EXPECT_EQ(changeSince(beforeShop), (Amounts{{kGold, -30}, {5013, 6}}));
    EXPECT_TRUE(says(LF("goumaicishudd", 3, 10)));

    expectSameAtNextLogin();
    logInAnew();
    openAt(ActivityType::discountShop);
    EXPECT_TRUE(says(LF("goumaicishudd", 3, 10)));
    openAt(ActivityType::realName);
    EXPECT_TRUE(isShown("receivedSp"));
}

TEST_F(HubPanels, APurchaseEndsAtTheLimitAndAtThePurse) {
    ActiveElemGoodsData offer;
    offer.time = 5;
    offer.consume = {{.goodID = kGold, .count = history->getGoodsCount(kGold) / 3}};
    int bought = 0;
    const auto open = [&](int before) {
        closeScreens();
        openScreen(DiscountShopBuyLayer::create(offer, before, [&bought](int count) { bought = count; }));
        frames();
    };
    open(3);
    for (int tap = 0; tap < 3; ++tap) tapOn("plus");
    tapOn("goumai");
    EXPECT_EQ(std::exchange(bought, 0), 2);
    open(0);
    for (int tap = 0; tap < 3; ++tap) tapOn("plus");
    tapOn("goumai");
    EXPECT_EQ(bought, 0) << "he can't pay for four";
    tapOn("minus");
    tapOn("goumai");
    EXPECT_EQ(bought, 3);
}

} // namespace
