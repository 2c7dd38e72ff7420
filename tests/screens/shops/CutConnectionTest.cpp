// Buys in every shop over a line that breaks before or after the server has granted the
// purchase. The server is started anew before the game asks again.
#include "data/PostRules.h"
#include "data/WheelRules.h"
#include "host/gallery/Hubs.h"
#include "model/AcMineData.h"
#include "model/CustomGiftData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "platform/PaymentTool.h"
#include "screens/activity_hub/HubLayer.h"
#include "screens/dispatch/DispatchTask.h"
#include "screens/paid_events/PopGiftLayer.h"
#include "screens/paid_events/SevenDaysMainLayer.h"
#include "screens/paid_events/VipLayer.h"
#include "screens/posts/GameInteriorLayer.h"
#include "screens/posts/PositionMainLayer.h"
#include "screens/shops/CrystalShopLayer.h"
#include "screens/shops/MallOffers.h"
#include "screens/shops/NewPlayerItemsNode.h"
#include "screens/shops/ShoppingMallLayer.h"
#include "screens/shops/SjtbLayer.h"
#include "server/LimitedLoop.h"
#include "server/LuckyWheel.h"
#include "server/OlderGoals.h"
#include "tests/screens/shops/ShopTest.h"
#include "tests/server/BreakingLine.h"

namespace {

using Amounts = ShopTest::Amounts;

// From when on the goods are the player's.
enum class Due {
    whenGranted,
    whenSent,     // the money has gone before the request leaves
    whenAnswered, // an order: without its number no money is taken
};

struct Purchase {
    const char* function; // the request that pays
    // Opens the shop and taps until that request leaves. Is called four times, and answers how
    // the player's holdings are to change: the price below zero, the goods above.
    std::function<Amounts(ShopTest&)> order;
    // The goods are a matter of luck: `order` answers the price, and the server's first reply the rest.
    bool isDrawn = false;
    Due due = Due::whenGranted;
    std::function<void(ShopTest&)> prepare = nullptr; // what changes the holdings before
};

// Up to two units of the first goods that are left, of that currency where one is named.
std::function<Amounts(ShopTest&)> inCurrencyShop(int type, int currency = 0) {
    return [=](ShopTest& test) {
        test.openShop(type);
        const AllShopGoodsData goods = test.pick([currency](const AllShopGoodsData& each) {
            return !each.isSoldOut() && (currency == 0 || each.currency == currency);
        });
        const int units = std::min(goods.mostToBuy(), 2);
        test.order(units);
        return test.changeOfBuying(goods, units);
    };
}

Amounts refreshDayShop(ShopTest& test) {
    test.openShop(kDayShop);
    test.tapOn("refreshItem");
    const int price = test.askedRefreshPrice();
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{kGold, -price}};
}

// Opens the mall on a tab, or the VIP shop, in a new week with all its limits.
constexpr int kVipShop = -1;
std::function<Amounts(ShopTest&)> inMall(int tab, std::vector<const char*> taps, Amounts change) {
    return [=](ShopTest& test) {
        test.passTime(kWeek);
        GetNetDateTool* requests = GetNetDateTool::getInstance();
        if (tab == kVipShop)
            requests->sendVipShopRequest();
        else
            requests->sendShoppingMallRequest(tab, nullptr);
        for (const char* button : taps) {
            test.untilAnswered();
            test.frames(2);
            test.tapOn(button);
        }
        return change;
    };
}

// Strengthening stones for a crystal: outfits are sold only once.
Amounts inTreasureHunt(ShopTest& test) {
    test.closeScreens();
    openScreen(SjtbLayer::create());
    for (const char* button : {"switchMenu1", "btn_tag3"}) {
        test.untilAnswered();
        test.tapOn(button);
    }
    test.frames(2);
    test.tapOn("select", test.find("tile1"));
    test.tapOn("confirm", test.opened("ActorPopLayer"));
    return {{5021, -1}, {5013, 1}};
}

Amounts inCrystalPopUp(ShopTest& test) {
    test.closeScreens();
    openScreen(CrystalShopLayer::create(test.ask("getCrystalShop")));
    test.frames(2);
    test.tapOn("buy", test.find("goods5013"));
    test.tapOn("confirm", test.opened("ActorPopLayer"));
    return {{5021, -1}, {5013, 1}};
}

Amounts topUp(ShopTest& test) {
    const bool isDoubled = !history->playerInfo->purchaseRecord.contains("gold_6");
    return inMall(kTopUpTab, {"buy_gold_6", "goumai", "zhifubao"},
                  {{kGold, isDoubled ? 120 : 60}, {kVipExp, 60}})(test);
}

// The first that is left.
Amounts newPlayersPack(ShopTest& test) {
    static ActiveElemData activity; // outlives its page
    test.closeScreens();
    activity.newPlayerMap = readNewPlayerPacks(test.ask("getAllActivities")["noviceGift"]);
    NewPlayerItemsNode* page = NewPlayerItemsNode::create();
    page->refresh(activity, {});
    test.container->addChild(page);
    test.frames(2);
    int index = 0;
    while (activity.newPlayerMap.at(index).remaining() == 0) ++index;
    const ActiveNewPlayerData& pack = activity.newPlayerMap[index];
    Amounts change = pack.goods;
    change[kVipExp] = pack.price / 10;
    test.tapOn("img_buy", test.find(Fmt("tile%d", index)));
    test.tapOn("goumai");
    test.tapOn("zhifubao");
    return change;
}

Amounts drawOnWheel(ShopTest& test) {
    test.closeScreens();
    openHubAt(kActivityHub, ActivityType::luckyDraw);
    test.untilAnswered();
    test.tapOn("_btn");
    const int price = std::atoi(static_cast<Label*>(test.find("jfLabel"))->getString().c_str());
    test.tapOn("_pointBtn");
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{5189, -price}};
}

std::function<Amounts(ShopTest&)> drawOnLuckyWheel(const char* button, int price) {
    return [=](ShopTest& test) {
        test.closeScreens();
        GetNetDateTool::getInstance()->sendLuckyTurntableRequest();
        test.untilAnswered();
        test.tapOn(button);
        return Amounts{{kWheelCharm, -price}};
    };
}

HubLayer* openHub(ShopTest& test, int type) {
    test.closeScreens();
    openHubAt(kActivityHub, type);
    test.untilAnswered();
    return static_cast<HubLayer*>(test.opened("OperateActiveLayer"));
}

// The next general who has reached his level.
Amounts claimInHub(ShopTest& test) {
    HubLayer* hub = openHub(test, ActivityType::generalLevel);
    const ActiveElemData& entry = hub->getEntry(hub->selectedIndex());
    const auto row = std::ranges::find_if(entry.rows, [&](const ActiveElemGoodsData& each) {
        return each.selectOne.empty() && stateOfRow(entry, each, {}) == RowState::claimable;
    });
    Amounts change;
    for (const ActiveGoods& goods : row->goods) change[goods.goodID] = goods.count;
    hub->claim(row->gid);
    return change;
}

Amounts exchangeInHub(ShopTest& test) {
    openHub(test, ActivityType::exchange);
    test.tapOn("exchangeMI", test.find("row1"));
    return {{801, -2}, {5013, 1}};
}

// Of a new week.
Amounts timedGift(ShopTest& test) {
    test.passTime(kWeek);
    openHub(test, ActivityType::timedGift);
    test.tapOn("menuItem", test.find("GiftLayer"));
    test.tapOn("zhifubao");
    return {{kGold, 60}, {5013, 20}, {5014, 6}, {5613, 2}, {kVipExp, 300}};
}

// The first gift of a new week, with the first goods of each slot.
Amounts buyGiftOfOwnChoice(ShopTest& test) {
    test.passTime(kWeek);
    openHub(test, ActivityType::customGift);
    auto* gifts =
        dynamic_cast<CustomGiftData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(ActivityType::customGift));
    gifts->itemSelectList[0] = {{0, 0}, {1, 0}, {2, 0}};
    test.tapOn("img_buy", test.find("gift0"));
    test.untilAnswered();
    test.tapOn("zhifubao");
    return {{kGold, 60}, {801, 15}, {kSilver, 20000}, {5012, 5}, {kVipExp, 60}};
}

// The former one is over by then.
Amounts buyFund(ShopTest& test) {
    test.passTime(kWeek);
    openHub(test, ActivityType::funds);
    test.tapOn("tab1");
    test.tapOn("img_buy", test.find("TimeLimitedFundNode"));
    test.tapOn("zhifubao");
    return {{kVipExp, 980}};
}

Amounts drawFromJackpot(ShopTest& test) {
    openHub(test, ActivityType::jackpot);
    test.tapOn("Image_draw1");
    return {{5199, -1}};
}

Amounts openHubBox(ShopTest& test) {
    openHub(test, ActivityType::box);
    test.tapOn("open");
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{kWheelPoints, -36}};
}

// Of a new day, on which he has lost a battle.
Amounts giftAfterDefeat(ShopTest& test) {
    test.passTime(kDay);
    const Json::Value battle = test.ask("VerificationWar", {{"warID", 101}, {"heroes", parseJson("[1]")}});
    const Json::Value lost = test.ask("warSuccess", {{"id", battle["id"]}, {"s", -1}});
    history->playerInfo->setGift(jsonInt(lost, "isGift"), jsonInt(lost, "gifttype"));
    test.untilAnswered();
    test.closeScreens();
    openScreen(PopGiftLayer::create());
    test.tapOn("btn_pay");
    test.tapOn("zhifubao");
    return {{kGold, 300}, {kJadeSeal, 200}, {5015, 4}, {844, 1}, {kVipExp, 300}};
}

// The first general or outfit for gold that is left.
Amounts buyPeerless(ShopTest& test) {
    test.closeScreens();
    GetNetDateTool::getInstance()->sendUnparalleledShopRequest();
    test.untilAnswered();
    const std::vector<Json::Value> offers = jsonNumbered(test.ask("unparalleledGetShop")["curShop"]);
    const auto offer = std::ranges::find_if(
        offers, [](const Json::Value& each) { return each["statu"] != 1 && jsonText(each, "key").empty(); });
    const auto index = offer - offers.begin();
    if (index >= 4) test.tapOn("btn_right_arrow");
    test.tapOn("btn_buy", test.find(Fmt("item_bg_%d", static_cast<int>(index))));
    test.tapOn("btn_confirm", test.opened("ConfirmLayer"));
    return {{kGold, -jsonInt(*offer, "gold")}};
}

// Two strengthening stones, twice.
Amounts buyAtDiscount(ShopTest& test) {
    openHub(test, ActivityType::discountShop);
    test.frames(2);
    test.tapOn("realBuy", test.find("offer1"));
    test.tapOn("plus");
    test.tapOn("goumai");
    return {{kGold, -20}, {5013, 4}};
}

// Once a week. The hub signs him in when it opens.
void signInNextWeek(ShopTest& test) {
    test.passTime(kWeek);
    test.ask("getWelfare");
    test.passTime(0);
}

Amounts buyBountyPass(ShopTest& test) {
    test.closeScreens();
    openHubAt(kWelfareHub, ActivityType::bounty);
    test.untilAnswered();
    for (const char* button : {"buyPass", "buy", "zhifubao"}) test.tapOn(button);
    return {{kVipExp, 300}};
}

std::function<Amounts(ShopTest&)> drawInWelfareHub(int times) {
    return [times](ShopTest& test) {
        test.closeScreens();
        openHubAt(kWelfareHub, ActivityType::luckyDraw);
        test.untilAnswered();
        test.tapOn(Fmt("draw%d", times));
        test.tapOn("sure", test.opened("DJPopLayer"));
        return Amounts{{5189, -times}};
    };
}

// The veteran has some that wait, and sends out others.
Amounts collectFromDispatch(ShopTest& test) {
    const auto open = [&test] {
        test.closeScreens();
        GetNetDateTool::getInstance()->sendDispatchRequest();
        test.untilAnswered();
        test.frames(2);
        return DispatchTask::getInstance()->getTaskElem(0);
    };
    const DispatchElem* task = open();
    if (!task->hasReward()) {
        test.tapOn("oneKey");
        test.untilAnswered();
        test.passTime(12 * kHour);
        task = open();
    }
    Amounts change;
    for (const ActGoods& goods : task->rewards) change[goods.goodsId] += goods.count;
    test.tapOn("collect");
    return change;
}

Amounts digForTreasure(ShopTest& test) {
    constexpr int kSilverForADig = 1000;
    const HubLayer* hub = openHub(test, ActivityType::digging);
    const int id = hub->getEntry(hub->selectedIndex()).activeId;
    test.ask("activitiesItem", {{"aid", id}, {"gid", 1}, {"idArr", parseJson("[1,2,5]")}}); // refused when it is chosen
    openHub(test, ActivityType::digging);
    int cell = 0;
    while (!test.find(Fmt("maskSp%d", cell))->isVisible()) ++cell;
    test.tapOn(Fmt("cell%d", cell));
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{kSilver, -kSilverForADig}};
}

void openInMonthEvent(ShopTest& test, LimitedLoopAcType kind) {
    test.closeScreens();
    GetNetDateTool::getInstance()->sendLimitedLoopRequest();
    test.untilAnswered();
    test.frames(2);
    test.tapOn(Fmt("activity%d", kind));
    test.frames(2);
}

Amounts digInMine(ShopTest& test) {
    openInMonthEvent(test, AC_MINE);
    const auto* mine = LimitedLoopDataModel::getInstance()->getData<AcMineData>(AC_MINE);
    int cell = 0;
    while (mine->contentOf(0, cell).first != 0) ++cell;
    test.tapOn(Fmt("dig%d", cell + 1));
    test.tapOn("sure", test.opened("DJPopLayer"));
    return {{5133, -1}};
}

// Two shovels.
Amounts spendMonthCoins(ShopTest& test) {
    openInMonthEvent(test, AC_SHOP);
    test.tapOn("btn_buy", test.find("item0"));
    test.tapOn("img_add");
    test.tapOn("btn_buy", test.opened("LimitedLoopShopBuyLayer"));
    return {{kMonthCoin, -16}, {5133, 2}};
}

Amounts exchangeArray(ShopTest& test) {
    openInMonthEvent(test, AC_BREAK);
    test.tapOn("btn_reset", findChildNode("infoBg", test.opened("ActivityLevelMainLayer")));
    test.tapOn("btn_confirm", test.opened("ComplexTipLayer"));
    return {{kBreakTally, -1}};
}

// Of the second tier's civil posts the next one.
Amounts openPost(ShopTest& test) {
    test.closeScreens();
    openScreen(PositionMainLayer::create(nullptr));
    test.frames(2);
    test.tapOn("civilianBtn");
    int post = 15;
    while (history->openPosts.contains(post)) ++post;
    test.tapOn(Fmt("post%d", post));
    test.tapOn("open");
    test.tapOn("confirm", test.opened("ActorPopLayer"));
    return {{kSilver, -20000}, {kPostToken, -10}};
}

// The next level of the first line, which begins at the fourth, then of the second.
Amounts research(ShopTest& test) {
    test.closeScreens();
    openScreen(createRef<GameInteriorLayer>());
    test.close("ActorDetailGuideLayer");
    test.tap(test.find(history->getInteriorOpenState(105) ? "line2" : "line1"));
    const int price = std::atoi(static_cast<Label*>(test.find("consumeLab"))->getString().c_str());
    test.tapOn("menuItem");
    return {{kSilver, -price}};
}

void openGuild(ShopTest& test) {
    test.closeScreens();
    GetNetDateTool::getInstance()->sendUnionRequest(false, false);
    test.untilAnswered();
    test.frames(2);
}

Amounts changeGuildBadge(ShopTest& test) {
    openGuild(test);
    for (const char* button : {"manage", "badge"}) test.tapOn(button);
    test.frames(2);
    test.tapOn(history->getGuildBadge() == 1 ? "badge2" : "badge1");
    for (const char* dialog : {"SetGuildBadgeLayer", "GuildPopLayer"}) test.tapOn("confirm", test.opened(dialog));
    return {{kGold, -1000}};
}

// Once a day.
Amounts payTribute(ShopTest& test) {
    test.passTime(kDay);
    openGuild(test);
    test.tapOn("tribute");
    test.untilAnswered();
    test.frames(2);
    test.tapOn("gMenuItem2");
    test.tapOn("confirm", test.opened("GuildPopLayer"));
    return {{kGold, -100}, {kGuildCoin, 50}};
}

// Late in the evening, when the members have done their deeds.
Amounts openVitalityChest(ShopTest& test) {
    test.passTime(startOfDay(test.now()) + 2 * kDay - kHour / 2 - test.now());
    openGuild(test);
    test.tapOn("tribute");
    test.untilAnswered();
    test.frames(2);
    test.tapOn("xMenuItem1");
    return {{kGuildCoin, 20}, {kSilver, 2000}};
}

// In the place of the one that he leads.
Amounts foundGuild(ShopTest& test) {
    test.ask("dissolveGuild");
    openGuild(test);
    test.tapOn("create");
    Node* dialog = test.opened("CreateUnionLayer");
    static_cast<EditBox*>(test.find("name"))->setText("西凉铁骑");
    test.tapOn("confirm", dialog);
    test.tapOn("confirm", test.opened("GuildPopLayer"));
    return {{kGold, -3000}};
}

// One level's after the other: he has reached the fifth.
Amounts buyVipGift(ShopTest& test) {
    test.closeScreens();
    openScreen(VipLayer::create());
    test.frames(2);
    int vip = 5;
    for (; !test.isShown("buyMenu"); --vip) {
        test.tapOn("menuUp");
        test.seconds(0.3f);
    }
    const VipData& level = *vxData->m_mVipData[vip];
    test.tapOn("buyMenu");
    test.tapOn("sure", test.opened("DJPopLayer"));
    Amounts change(level.buyList.begin(), level.buyList.end());
    change[kGold] -= level.buygold;
    return change;
}

void waitForTomorrow(ShopTest& test) { test.passTime(kDay); }

// The older seven days sell one each day, to be had until they are over.
Amounts buyPackOfTheDay(ShopTest& test) {
    constexpr int kPack = 6, kBought = 2;
    test.closeScreens();
    const Json::Value reply = test.ask("newPlayerWeekActivityData", {{kOlderGoalsField, 1}});
    openScreen(SevenDaysMainLayer::create(reply));
    test.frames(2);
    const auto& goals = reply["weekLimitActivity"]["data"];
    const auto next = std::ranges::find_if(goals, [](const Json::Value& goal) {
        return vxData->m_mSevenDaysActivity[jsonInt(goal, "id")]->Type == kPack && jsonInt(goal, "status") != kBought;
    });
    const SevenDaysNetActivityData& pack = *vxData->m_mSevenDaysActivity[jsonInt(*next, "id")];
    test.tapOn(Fmt("day%d", pack.Day));
    for (const char* button : {"type4", "buy"}) test.tapOn(button);
    test.tapOn("sure", test.opened("DJPopLayer"));
    Amounts change(pack.Goods.begin(), pack.Goods.end());
    change[kGold] -= pack.Need[0];
    return change;
}

const Purchase kPurchases[] = {
    // These are first, since later ones pass weeks: the month event's coins end with its round, and so do the
    // veteran's first days; the guild's chests come to ask for more.
    {"explore_receiveRewards", collectFromDispatch},
    {"treasureMine", digInMine, true},
    {"treasureShopExchange", spendMonthCoins},
    {.function = "newPlayerWeekActivityBuy", .order = buyPackOfTheDay, .prepare = waitForTomorrow},
    {"getVitalityChest", openVitalityChest},
    {"buyVipGifts", buyVipGift},
    {"resetActivitiesBreakWar", exchangeArray},
    {"dayShopBuy", inCurrencyShop(kDayShop)},
    {"dayShopRefresh", refreshDayShop},
    {"arenaBuyOne", inCurrencyShop(kArenaShop)},
    {"gloriousBuyOne", inCurrencyShop(kGloriousShop)},
    {"gloriousBuyOne", inCurrencyShop(kGloriousShop, kGloryMedal)},
    {"buyCrystalShop", inCurrencyShop(kCrystalShop)},
    {"buyCrystalShop", inTreasureHunt},
    {"buyCrystalShop", inCrystalPopUp},
    {.function = "newIOSPay", .order = newPlayersPack, .due = Due::whenSent},
    {"highShopBuy", inCurrencyShop(kCrossServerShop)},
    {"highShopBuy", inCurrencyShop(kCrossServerShop, 5210)},
    {"buyShopOne", inCurrencyShop(kSilverShop)},
    {"cityBuyOne", inCurrencyShop(kCityShop)},
    {"buyGuildShopOne", inCurrencyShop(kGuildShop)},
    {"buyShopTwoGoldGoods", inMall(kPackageTab, {"buy_pack_points", "goumai"}, {{kGold, -540}, {kWheelPoints, 54}})},
    {"openTreasure", inMall(kChestTab, {"buy_chest_one", "goumai"}, {{kGold, -100}, {kSilver, 1000}}), true},
    {"openTreasure", inMall(kChestTab, {"buy_token_one", "jiaohuan"}, {{kExchangeToken, -10}}), true},
    {"lottery", inMall(kWheelTab, {"drawOnce"}, {{kWheelPoints, -kOneDrawPoints}}), true},
    {.function = "newIOSPay",
     .order = inMall(kVipShop, {"buy_vip_supplies", "goumai", "zhifubao"},
                     {{kSilver, 200000}, {kJadeSeal, 100}, {kVipExp, 60}}),
     .due = Due::whenSent},
    {"activitiesItem", drawOnWheel, true},
    {"turnable", drawOnLuckyWheel("btn_buyOne", 1), true},
    {"turnable", drawOnLuckyWheel("btn_buyTen", 9), true},
    {.function = "newIOSPay", .order = buyBountyPass, .due = Due::whenSent, .prepare = signInNextWeek},
    {"activitiesItem", drawInWelfareHub(1), true},
    {.function = "activitiesItem", .order = drawInWelfareHub(10), .isDrawn = true, .prepare = signInNextWeek},
    {"activitiesItem", claimInHub},
    {"activitiesItem", exchangeInHub},
    {.function = "newIOSPay", .order = timedGift, .due = Due::whenSent},
    {.function = "newIOSPay", .order = giftAfterDefeat, .due = Due::whenSent},
    {"unparalleledShopBuy", buyPeerless, true},
    {.function = "newIOSPay", .order = buyGiftOfOwnChoice, .due = Due::whenSent},
    {.function = "newIOSPay", .order = buyFund, .due = Due::whenSent},
    {"preasureRandomGet", drawFromJackpot, true},
    {"openTreasure", openHubBox, true},
    {"activitiesItem", buyAtDiscount},
    {"activitiesItem", digForTreasure, true},
    {"openPost", openPost},
    {"interior", research},
    {.function = "createOrder", .order = topUp, .due = Due::whenAnswered},
    {.function = "newIOSPay", .order = topUp, .due = Due::whenSent},
    {"changeBadge", changeGuildBadge},
    {"guildTribute", payTribute},
    {"createGuild", foundGuild},
};

// A general's card is no holding: he joins at once.
void addPrizes(Amounts& amounts, const Json::Value& result) {
    for (const Json::Value& prize : result["goods"]) {
        const int goodsId = jsonInt(prize, "goodID");
        if (vxData->m_mGoodsItem[goodsId]->heroid == 0) amounts[goodsId] += jsonInt(prize, "count");
    }
}

class CutConnectionTest : public ShopTest {
protected:
    // At the beginning of a round of the month event.
    void SetUp() override {
        ServerTest::SetUp();
        const long now = options.clock->now();
        options.clock->advance(monthRound(now).end - now + kHour);
        logInVeteran();
    }
    void buyOverBrokenLine(BreakingLine& line, const Purchase& purchase, Cut where, bool sendsAgain) {
        if (purchase.prepare) purchase.prepare(*this);
        const Amounts before = holdings();
        line.cut(purchase.function, where);
        Amounts expected = purchase.order(*this);
        ASSERT_TRUE(until([&] { return opened("PopLayer") != nullptr; })) << "no offer to send again";
        EXPECT_EQ(changeSince(before), Amounts()) << "booked without a reply";

        restartServer();
        line.leadTo(server->getPort());
        line.mend();
        if (sendsAgain)
            tapOn("sure", opened("PopLayer"));
        else
            close("PopLayer"); // as when he ends the game
        untilAnswered();
        if (purchase.isDrawn) addPrizes(expected, line.grantedResult());
        const bool isGranted = purchase.due == Due::whenGranted && where == Cut::afterTheServer;
        if (!sendsAgain && !isGranted && purchase.due != Due::whenSent) expected.clear();
        std::erase_if(expected, [](const auto& entry) { return entry.second == 0; });
        if (sendsAgain) EXPECT_EQ(changeSince(before), expected) << "as the client counts";

        closeScreens();
        logInVeteran();
        PaymentTool::getInstance()->completePurchases();
        untilAnswered();
        EXPECT_EQ(changeSince(before), expected) << "after the next login";
        closeScreens();
    }
};

TEST_F(CutConnectionTest, NothingIsPaidOrGivenTwiceAndNothingPaidIsMissing) {
    BreakingLine line(server->getPort(), options);
    for (const Purchase& purchase : kPurchases)
        for (const Cut where : {Cut::beforeTheServer, Cut::afterTheServer})
            for (const bool sendsAgain : {true, false}) {
                SCOPED_TRACE(Fmt("%s, cut %s the server, %s", purchase.function,
                                 where == Cut::beforeTheServer ? "before" : "after",
                                 sendsAgain ? "sent again" : "not sent again"));
                ASSERT_NO_FATAL_FAILURE(buyOverBrokenLine(line, purchase, where, sendsAgain));
            }
}

} // namespace
