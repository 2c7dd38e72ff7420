#include <gmock/gmock.h>

#include "core/Texts.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/shops/CrystalShopLayer.h"
#include "screens/shops/FashionShopPage.h"
#include "screens/shops/NewPlayerItemsNode.h"
#include "screens/shops/SjtbLayer.h"
#include "screens/welfare/AccumulatePointLayer.h"
#include "screens/welfare/CompleteSign.h"
#include "screens/welfare/NovicePursuedLayer.h"
#include "server/Clock.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

constexpr int kCrystal = 5021, kHuntCoin = 5407;

class TreasureHunt : public ShopTest {
protected:
    void confirm() {
        tapOn("confirm", opened("ActorPopLayer"));
        untilAnswered();
    }
    void tapAndWait(const std::string& name, Node* root = nullptr) {
        tapOn(name, root);
        untilAnswered();
        frames(2);
    }
};

TEST_F(TreasureHunt, ListsWhatIsSearchedAndTheSoldOutLast) {
    const Json::Value shop = parseJson(R"({"unique": {"301": 0, "303": 1, "302": null}, "net_zhuanpan_shop": [
        {"list": [{"good_id": 301}, {"good_id": 302}, {"good_id": 303}, {"good_id": 312}]},
        {"list": [{"good_id": 5013}, {"good_id": 99999}]}]})");
    const struct {
        int tab;
        const char* searched;
        std::vector<int> goods;
    } cases[] = {{0, "", {302, 312, 303, 301}}, {0, "关羽", {302, 312}}, {0, "凯旋", {312}}, {0, "曹操", {}},
                 {1, "", {5013, 99999}},        {1, "强化", {5013}},     {2, "", {}}};
    for (const auto& [tab, searched, goods] : cases) {
        std::vector<int> listed;
        for (const FashionWare& ware : getShopList(shop, tab, searched)) listed.push_back(ware.goodsId);
        EXPECT_EQ(listed, goods) << tab << searched;
    }
    EXPECT_TRUE(getShopList(Json::Value(), 0, "").empty());
}

TEST_F(TreasureHunt, HuntsAndSpendsCrystalsOnAnOutfit) {
    openScreen(SjtbLayer::create());
    untilAnswered();
    tapAndWait("drawOnce");
    // The light runs round first.
    for (int second = 0; second < 12 && container->getChildren().back() == opened("SjtbLayer"); ++second) seconds(1);
    EXPECT_NE(container->getChildren().back(), opened("SjtbLayer")) << "the prize is not shown";
    EXPECT_EQ(history->playerInfo->getWeekLotteryCount(), 1);
    while (container->getChildren().back() != opened("SjtbLayer")) container->getChildren().back()->removeFromParent();

    tapAndWait("switchMenu1");
    EXPECT_FALSE(isShown("drawOnce"));
    tapAndWait("btn_tag2");
    tapOn("searchBox");
    EditBox::typeText("夏侯");
    EditBox::typeReturn();
    frames(2);
    EXPECT_TRUE(says("苍狼古铜袍-夏侯惇"));
    EXPECT_FALSE(says("青梅宴锦袍-曹操"));

    const Amounts before = holdings();
    tapOn("select", find("tile0"));
    confirm();
    const Amounts bought{{310, 1}, {kCrystal, -150}};
    EXPECT_EQ(changeSince(before), bought);
    ASSERT_TRUE(close("TakeGoodsLayer"));
    frames(2);
    EXPECT_TRUE(isShown("p_un", find("tile0")));
    tapOn("select", find("tile0"));
    EXPECT_FALSE(opened("ActorPopLayer"));
    tapOn("p_hero_select", find("tile0"));
    EXPECT_TRUE(opened("ActorDetailsLayer"));

    closeScreens();
    logInVeteran();
    EXPECT_EQ(changeSince(before), bought);
}

TEST_F(TreasureHunt, ANewPlayerCanNeitherHuntNorBuy) {
    logIn();
    openScreen(SjtbLayer::create());
    untilAnswered();
    tapOn("drawTen");
    EXPECT_TRUE(says(Fmt(LL("jifenbuzu"), 54)));
    tapAndWait("switchMenu1");
    const Amounts before = holdings();
    tapOn("select", find("tile0"));
    confirm();
    EXPECT_EQ(changeSince(before), Amounts());
    EXPECT_FALSE(isShown("p_un", find("tile0")));
}

TEST_F(TreasureHunt, ThePopUpSellsOnlyForCrystalsAndMarksWhatIsOwned) {
    openScreen(CrystalShopLayer::create(ask("getCrystalShop")));
    frames(2);
    EXPECT_FALSE(find("goods304")) << "costs the hunt's coins";
    EXPECT_FALSE(isShown("buy", find("goods306")));
    tapOn("goods306");
    EXPECT_TRUE(close("GoodsInfoDialogLayer"));

    const Amounts before = holdings();
    tapOn("buy", find("goods309"));
    EXPECT_TRUE(says("是否花费150水晶兑换青梅宴锦袍？"));
    confirm();
    EXPECT_EQ(changeSince(before), (Amounts{{309, 1}, {kCrystal, -150}}));
    EXPECT_FALSE(isShown("buy", find("goods309")));
    EXPECT_TRUE(says(std::to_string(before.at(kCrystal) - 150), opened("CrystalShopLayer")));
}

TEST_F(TreasureHunt, WhatReachesTheWeeksLimitIsSoldOut) {
    constexpr int kTab = 2, kLimited = 5203;
    const auto isSoldOut = [this] {
        for (const FashionWare& ware : getShopList(ask("getCrystalShop"), kTab, ""))
            if (ware.goodsId == kLimited) return ware.isSoldOut;
        return false;
    };
    changesOneSide();
    for (int count = 0; count < 3; ++count) {
        EXPECT_FALSE(isSoldOut()) << count;
        EXPECT_FALSE(ask("buyCrystalShop", {{"id", 19}}).isNull());
    }
    EXPECT_TRUE(isSoldOut());
}

TEST_F(TreasureHunt, ANewPlayersPackIsPaidOnceAndOfferedForAWeek) {
    const Json::Value gift = ask("getAllActivities")["noviceGift"];
    ActiveElemData activity;
    activity.endTime = jsonLong(gift, "endDate") / 1000;
    activity.newPlayerMap = readNewPlayerPacks(gift);
    NewPlayerItemsNode* page = NewPlayerItemsNode::create();
    page->refresh(activity, {});
    container->addChild(page);
    frames(2);
    EXPECT_TRUE(says("剩余06天23小时") || says("剩余07天00小时"));

    const Amounts before = holdings();
    tapOn("img_buy", find("tile3"));
    tapOn("goumai");
    tapOn("zhifubao");
    for (int second = 0; second < 30 && activity.newPlayerMap[3].buyCount == 0; ++second) {
        untilAnswered();
        seconds(1);
    }
    EXPECT_EQ(activity.newPlayerMap[3].remaining(), 0);
    EXPECT_EQ(changeSince(before)[kHuntCoin], 100);
    EXPECT_TRUE(isShown("p_un", find("tile3")));
    closeScreens();

    const auto orders = [this](const char* pack) {
        return ask("createOrder", {{"payType", "ALIPAY"}, {"id", pack}}).isObject();
    };
    EXPECT_EQ(readNewPlayerPacks(ask("getAllActivities")["noviceGift"])[3].buyCount, 1);
    EXPECT_FALSE(orders("novice_pack_4"));
    EXPECT_TRUE(orders("novice_pack_2"));
    options.clock->advance(kWeek);
    logInVeteran();
    EXPECT_FALSE(orders("novice_pack_2"));
    changesOneSide();
    EXPECT_TRUE(ask("getAllActivities")["noviceGift"].isNull());
}

using DailyPoints = TreasureHunt;

TEST(DailyPointsBar, GivesEachBoxAnEqualPart) {
    const std::map<int, int> five{{1, 10}, {2, 30}, {3, 50}, {4, 75}, {5, 100}};
    std::map<int, int> six = five;
    six[6] = 200;
    struct Case {
        int score;
        std::map<int, int> thresholds;
        int boxes;
        float share;
    };
    const Case cases[] = {{0, five, 5, 0},
                          {5, five, 5, 0.1f},
                          {40, five, 5, 0.5f},
                          {999, five, 5, 1},
                          {0, {}, 0, 1},
                          {100, six, 5, 1},
                          {10, {{1, 10}, {2, 10}, {3, 20}}, 3, 0.4f},
                          {65, {{1, 20}, {2, 50}, {3, 100}, {4, 150}}, 4, 0.46f}};
    for (const Case& each : cases) {
        DailyScore day;
        day.thresholds = each.thresholds;
        day.score = each.score;
        EXPECT_NEAR(day.filledShare(each.boxes, 5), each.share, 1e-5) << each.score;
    }
}

TEST_F(DailyPoints, TasksOpenBoxesOnceADay) {
    const auto claims = [this](int box) { return ask("rewardScoreActivity", {{"id", box}}).isObject(); };
    ask("getMyGuildInfo"); // which brings the missions up to date that his guild has finished
    EXPECT_FALSE(claims(5)) << "for 100 points";
    const int score = jsonInt(ask("getScoreActivity"), "score");
    ASSERT_TRUE(ask("buyShopTwoGoldGoods", {{"name", "none"}}).isNull());
    EXPECT_EQ(jsonInt(ask("getScoreActivity"), "score"), score) << "a refusal counts";
    openShop(kDayShop);
    pick([](const AllShopGoodsData&) { return true; });
    order(1);
    untilAnswered();
    closeScreens();

    openScreen(AccumulatePointLayer::create(ask("getScoreActivity")));
    frames(2);
    EXPECT_TRUE(says(std::to_string(score + 5)));
    const Amounts before = holdings();
    tapAndWait("boxMenu0");
    EXPECT_EQ(changeSince(before), (Amounts{{kSilver, 5000}, {kSweepTicket, 5}}));
    EXPECT_TRUE(isShown("boxOpen0") && !isShown("boxMenu0"));
    EXPECT_FALSE(claims(1));
    ASSERT_TRUE(close("TakeGoodsLayer"));

    // The third row is task 11, casting: ids are ordered as texts.
    tapOn("menuSp", static_cast<ListLayer*>(opened("AccumulatePointLayer"))->cellOf(2));
    seconds(1.1f);
    EXPECT_TRUE(opened("TreasureFunLayer"));
    EXPECT_FALSE(opened("AccumulatePointLayer"));

    options.clock->advance(kDay);
    closeScreens();
    logInVeteran();
    EXPECT_EQ(jsonInt(ask("getScoreActivity"), "score"), 10) << "his login";
    changesOneSide();
    EXPECT_TRUE(claims(1));
}

using SmallNotices = ShopTest;

TEST_F(SmallNotices, CloseAsTheyShould) {
    std::vector<std::string> heard;
    EventDispatcher* events = Director::getInstance()->getEventDispatcher();
    CustomListener* listener = events->addCustomListener(CompleteSign::kClosed, [&](EventCustom* event) {
        heard.push_back(*static_cast<std::string*>(event->getUserData()));
    });
    for (const Vec2& place : {Vec2(30, 30), Vec2(480, 165)}) { // beside it, and its button
        openScreen(CompleteSign::create(kSilver, 100));
        frames();
        tap(place);
        frames(2);
        EXPECT_FALSE(opened("CompleteSign"));
    }
    events->removeListener(listener);
    EXPECT_THAT(heard, testing::ElementsAre("CompleteSign", "CompleteSign"));

    openScreen(NovicePursuedLayer::create());
    frames();
    tapOn("goods4007");
    EXPECT_TRUE(close("ConsumeInfoLayer"));
    tap(Vec2(700, 150));
    EXPECT_TRUE(opened("NovicePursuedLayer"));
    tap(Vec2(30, 30));
    EXPECT_FALSE(opened("NovicePursuedLayer"));
}

} // namespace
