/*
 * Plays through the mall, the VIP shop and the prize wheel against a test server and checks what
 * the player is charged and given. The Mall fixture offers two ways in: openMall, buy and pay tap
 * through the screens, while ask and the helpers built on it call the server directly, which
 * leaves the client's copy in history behind until the next login. Several tests compare the same
 * balances before and after logging in again, so client and server must agree. Time moves with
 * options.clock and chance with fixRolls, both set before the request that depends on them. The
 * last two tests check price texts and merged VIP levels without a login.
 */
#include "core/LayerManager.h"
#include "data/FunctionConst.h"
#include "data/WheelRules.h"
#include "model/LoginInfo.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/shops/CommodityDetailsLayer.h"
#include "screens/shops/ShoppingMallLayer.h"
#include "screens/shops/VipShopDetailLayer.h"
#include "screens/shops/VipShopElemData.h"
#include "server/Clock.h"
#include "server/Treasures.h"
#include "tests/ServerTest.h"

namespace {

// Keeps the codes it is sent in order, so a test can tell both what the mall reported and how
// often.
class Opener final : public EventDelegate {
public:
    void updateShow(int what) override { heard.push_back(what); }
    std::vector<int> heard;
};

class Mall : public ServerTest {
protected:
    void TearDown() override {
        // Rolls that one test fixed but did not use up must not decide the draws of the next.
        fixRolls({});
        ServerTest::TearDown();
    }

    // Null when no mall is open, which is what openMall asserts on.
    ShoppingMallLayer* mall() const { return dynamic_cast<ShoppingMallLayer*>(opened("ShoppingMallLayer")); }
    // A mall left from an earlier step is closed first, so that mall() and the taps find the new
    // one with its fresh data. The opener is handed on with the request and may be null.
    void openMall(int tab, EventDelegate* opener = nullptr) {
        close("ShoppingMallLayer");
        GetNetDateTool::getInstance()->sendShoppingMallRequest(tab, opener);
        settle();
        ASSERT_TRUE(mall());
    }
    // The answer comes first and the frames after it, because the screens built from the answer
    // need a moment before they can be tapped.
    void settle() {
        untilAnswered();
        frames(2);
    }
    // Two taps: the first opens the details of the goods, the second presses a button there,
    // "goumai" to buy or "jiaohuan" to exchange tokens. For goods sold for money this ends at the
    // choice of payment, where pay goes on.
    void buy(const std::string& name, const char* button = "goumai") {
        tapOn("buy_" + name);
        frames(2);
        tapOn(button);
        settle();
    }
    // Leaves the TakeGoodsLayer open when the payment succeeds, so callers close it before they
    // tap on.
    void pay(const std::string& name) {
        buy(name);
        tapOn("zhifubao");
        settle();
    }
    // Past the screens; null when it is refused.
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        // The call goes round the client's own model, so the server may change while history stays
        // as it was.
        changesOneSide();
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
    // Its number; empty when it is refused.
    std::string order(const char* product) {
        return jsonText(ask("createOrder", {{"payType", "ALIPAY"}, {"id", product}}), "payID");
    }
    // Paying is separate from ordering, so a test can make two orders while both are allowed and
    // pay them later.
    Json::Value payOrder(const std::string& id) {
        return ask("newIOSPay", {{"payID", id}, {"receipt", "receipt"}, {"tid", "1"}});
    }
    // A refusal comes back as null and so counts as false. History does not show the purchase
    // until the next login.
    bool buys(const char* name) { return ask("buyShopTwoGoldGoods", {{"name", name}}).isObject(); }
};

TEST_F(Mall, ATopUpGoesFromTheOrderToTheRewardAndOpensTheVipShop) {
    logIn();
    const int gold = history->getGold();
    Opener opener;
    openMall(kTopUpTab, &opener);
    tapOn("close", mall());
    // Closing the mall without a purchase tells the opener nothing.
    EXPECT_TRUE(opener.heard.empty());

    openMall(kTopUpTab, &opener);
    pay("gold_198");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    // The first purchase of gold_198 pays double, 3960. The second adds 1980 + 200 = 2180, which
    // makes the 3 * 1980 + 200 expected below.
    EXPECT_EQ(history->getGold(), gold + 2 * 1980);
    EXPECT_TRUE(says("700/2000", mall())) << "VIP 4";
    pay("gold_198");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(history->getGold(), gold + 3 * 1980 + 200);
    EXPECT_EQ(history->playerInfo->getVIP(), 5);

    tapOn("switchMenu5");
    pay("card_month");
    close("TakeGoodsLayer");
    EXPECT_FALSE(isShown("buy_card_month"));
    EXPECT_TRUE(isShown("buy_card_life"));
    picture("mall-card");
    tapOn("close", mall());
    // Three payments were made in this mall, yet the opener hears a single 1.
    EXPECT_EQ(opener.heard, std::vector{1});
    // A newly opened mall must hide the card as well, so the mark comes from the server and not
    // just from the screen that sold it.
    openMall(kCardTab);
    EXPECT_FALSE(isShown("buy_card_month"));
    close("ShoppingMallLayer");

    const int stones = history->getConsumeNum(5015);
    GetNetDateTool::getInstance()->sendVipShopRequest();
    settle();
    pay("vip_stones");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(order("vip_stones"), "") << "once a week at VIP 5";
    EXPECT_EQ(order("vip_recruits"), "") << "from VIP 6";
    EXPECT_EQ(ask("getVipShop")["obj"]["vip_stones"], 1);
    options.clock->advance(kWeek);
    logIn();
    EXPECT_NE(order("vip_stones"), "");
    // One pack was paid for, and it holds 3. The order made after the week is never paid, so it
    // adds nothing.
    EXPECT_EQ(history->getConsumeNum(5015), stones + 3);
}

TEST_F(Mall, ACardMailsItsGoldOnThirtyDaysTheFirstAtOnce) {
    logInVeteran();
    // Asks the server anew at each call and counts just the card's mails, by their title and their
    // 100 gold.
    const auto cardMails = [this] {
        const Json::Value mails = ask("getAllEmail")["allEmail"];
        return std::count_if(mails.begin(), mails.end(), [](const Json::Value& mail) {
            return mail["title"] == "月卡每日元宝" && mail["goods"][0]["count"] == 100;
        });
    };
    // Moves one day at a time, with a call to the server on each, so that no day of the card
    // passes unvisited.
    const auto spendDay = [this] {
        options.clock->advance(kDay);
        ask("GameTimer");
    };
    openMall(kCardTab);
    pay("card_month");
    close("TakeGoodsLayer");
    // The day of purchase counts as the first: 27 to 31 December are days 1 to 5, and 25 January
    // is day 30.
    EXPECT_TRUE(says("2027/01/25 到期", mall())) << "bought on 27 December";
    EXPECT_EQ(cardMails(), 1);
    logInVeteran();
    // A second login on the same day must not send the day's gold twice.
    EXPECT_EQ(cardMails(), 1);
    // Days 2 to 30 are 29 more days, which with the mail sent at once makes 30.
    for (int day = 2; day <= 30; ++day) spendDay();
    EXPECT_EQ(cardMails(), 30);
    EXPECT_EQ(order("card_month"), "") << "it still runs";
    spendDay();
    EXPECT_EQ(cardMails(), 29) << "the first is deleted by now, and no new one has come";

    // Both orders were made while he had none.
    const std::string first = order("card_month"), second = order("card_month");
    // Pays an order and returns when the card then ends. The factor 1000 below turns the clock's
    // unit into that of ykTime.
    const auto endAfter = [this](const std::string& paid) { return jsonLong(payOrder(paid)["ykTime"], "card_month"); };
    const int64_t end = endAfter(first);
    // The second card is added to the end of the first instead of starting today, so none of its
    // days are lost.
    EXPECT_EQ(endAfter(second), end + 30 * kDay * 1000);
    // There were 29 mails. The first payment starts a card and sends one at once; the second
    // merely extends it and sends none.
    EXPECT_EQ(cardMails(), 30);
}

// An open shop keeps the counts with which it opened, so its button outlasts the limit.
TEST_F(Mall, WhatIsOverItsLimitIsRefusedBeforeAnyMoneyIsTaken) {
    logInVeteran();
    GetNetDateTool::getInstance()->sendVipShopRequest();
    settle();
    pay("vip_frames1");
    ASSERT_TRUE(close("TakeGoodsLayer"));
    // The button is still there, so the purchase runs up to the order, which the server refuses.
    // Nothing is handed over and the record stays at 1.
    pay("vip_frames1");
    EXPECT_FALSE(opened("TakeGoodsLayer"));
    EXPECT_TRUE(says("已达到购买上限。"));
    EXPECT_EQ(history->playerInfo->purchaseRecord["vip_frames1"], 1);

    // Both orders were made while it could be had once.
    const std::string first = order("vip_stones"), second = order("vip_stones");
    EXPECT_EQ(payOrder(first)["goods"][0]["goodID"], 5013);
    // The first payment has used up the limit, so the second brings gold in place of the pack:
    // 180, with the record still at 1.
    const Json::Value paidBack = payOrder(second);
    ASSERT_EQ(paidBack["goods"].size(), 1u);
    EXPECT_EQ(paidBack["goods"][0]["goodID"], kGold);
    EXPECT_EQ(paidBack["goods"][0]["count"], 180);
    EXPECT_EQ(paidBack["record"]["vip_stones"], 1);
    EXPECT_EQ(order("vip_stones"), "");
}

TEST_F(Mall, ASlowPaymentMarksTheCardThatWasPaid) {
    logIn();
    openMall(kCardTab);
    buy("card_month");
    ASSERT_TRUE(close("SelectPayLayer"));
    // Another card's details are opened and closed while the first payment is still under way. The
    // mall must remember which product is being paid for, not which one was tapped last.
    tapOn("buy_card_life");
    ASSERT_TRUE(close("CommodityDetailsLayer"));
    // Stands in for the late news of the payment for card_month.
    mall()->RunFunction(kPaidAndBooked);
    frames(2);
    EXPECT_FALSE(isShown("buy_card_month"));
    EXPECT_TRUE(isShown("buy_card_life"));
}

TEST_F(Mall, ATestBuildSellsNothing) {
    logInVeteran();
    FunctionIsOpen test{1, "test"};
    vxData->m_mFunctionIsOpen.slot("test") = &test;
    openMall(kGoldGoodsTab);
    tapOn("buy_silver_1");
    EXPECT_TRUE(says(LL("lirrazhuce")));
    EXPECT_FALSE(opened("CommodityDetailsLayer"));
    close("ShoppingMallLayer");
    GetNetDateTool::getInstance()->sendVipShopRequest();
    settle();
    tapOn("buy_vip_stones");
    EXPECT_FALSE(opened("VipShopDetailLayer"));
    // The shop stays open: the switch is read at each tap, so the same button works from now on.
    test.isopen = 0;
    tapOn("buy_vip_stones");
    EXPECT_TRUE(opened("VipShopDetailLayer"));
    // The map holds the address of a local variable, so the entry must go before the test returns.
    vxData->m_mFunctionIsOpen.erase("test");
}

TEST_F(Mall, APackageIsBoughtForGoldUntilItIsSoldOut) {
    logInVeteran();
    const int gold = history->getGold(), points = history->getConsumeNum(kWheelPoints);
    openMall(kPackageTab);
    buy("pack_first");
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(history->getGold(), gold - 60);
    EXPECT_EQ(history->getConsumeNum(kWheelPoints), points + 12);
    picture("mall-sold-out");
    // The first pass taps in the mall where the package was bought, the second in one opened
    // afterwards. Inside the loop the name mall is the label and hides the method.
    for (const char* mall : {"the same", "another"}) {
        tapOn("buy_pack_first");
        EXPECT_FALSE(opened("CommodityDetailsLayer")) << mall;
        openMall(kPackageTab);
    }
    // Goods from other tabs are refused here by the server itself, so they cannot be had for gold
    // by naming them.
    EXPECT_FALSE(buys("gold_6")) << "money buys it";
    EXPECT_FALSE(buys("chest_one")) << "it is opened";
}

TEST_F(Mall, LimitsEndWithTheirPeriodsByTheServersClock) {
    // Noon of a Monday early in a month.
    const auto now = [&] { return options.clock->now(); };
    // Goes to the start of the next week and on to noon. The loop then adds weeks until the week
    // before lies in another month, so the Monday is one of the first seven days.
    options.clock->advance(leftOf(kWeek, now()) + 12 * kHour);
    while (monthOf(now()) == monthOf(now() - kWeek)) options.clock->advance(kWeek);
    logInVeteran();
    const auto buyAll = [&] {
        // Buys each package until it is refused and notes how often that worked. The cap of 9 ends
        // the loop if a limit fails to hold.
        std::vector<int> counts;
        for (const char* name : {"pack_tokens", "pack_notes", "pack_masters", "pack_first"}) {
            int& count = counts.emplace_back();
            while (count < 9 && buys(name)) ++count;
        }
        return counts;
    };
    // Hours to wait, then purchases expected. At 23:00 all is used up; at 1:00 on Tuesday the
    // daily tokens return; a week later the weekly notes do too. That Tuesday is the 9th to the
    // 15th, so four more weeks always reach a new month, which renews the masters. The last
    // package never returns.
    const std::pair<long, std::vector<int>> steps[] = {{0, {3, 3, 2, 1}},
                                                       {11 * kHour, {0, 0, 0, 0}},
                                                       {2 * kHour, {3, 0, 0, 0}},
                                                       {kWeek, {3, 3, 0, 0}},
                                                       {4 * kWeek, {3, 3, 2, 0}}};
    for (const auto& [wait, bought] : steps) {
        options.clock->advance(wait);
        logInVeteran();
        EXPECT_EQ(buyAll(), bought) << wait;
    }
}

TEST_F(Mall, ChestsCostWhatTheyShowAndDealTheirCards) {
    logInVeteran();
    ASSERT_TRUE(buys("pack_tokens"));
    // The tokens were bought past the screens, so the client learns of them by logging in again.
    logInVeteran();
    const int gold = history->getGold(), silver = history->getMoney(), tokens = history->getConsumeNum(kExchangeToken);
    openMall(kChestTab);
    buy("chest_ten");
    EXPECT_TRUE(close("LotteryLayer"));
    buy("token_one", "jiaohuan");
    EXPECT_TRUE(close("LotteryLayer"));
    EXPECT_TRUE(says(std::to_string(tokens - 10), mall()));
    // The first pass reads what the client worked out for itself; the login at its end replaces
    // that with the server's figures for the second.
    for (const char* whose : {"the client's count", "the server's"}) {
        EXPECT_EQ(history->getGold(), gold - 1000) << whose;
        EXPECT_EQ(history->getMoney(), silver + 10000) << whose;
        EXPECT_EQ(history->getConsumeNum(kExchangeToken), tokens - 10) << whose;
        close("ShoppingMallLayer");
        logInVeteran();
    }

    logIn();
    openMall(kChestTab);
    buy("token_one", "jiaohuan");
    // The exchange stops at the details, and the direct calls below are refused too, so the rule
    // does not rest on the screen alone.
    EXPECT_TRUE(opened("CommodityDetailsLayer")) << "he has no tokens";
    EXPECT_TRUE(ask("openTreasure", {{"type", 2}}).isNull());
    EXPECT_TRUE(ask("openTreasure", {{"type", 0}}).isNull());
}

TEST_F(Mall, ChestsKeepTheOddsOfTheirPictureAndHoldEveryFamily) {
    logInVeteran();
    // A card takes two rolls in this order: the first picks its stars, the second its family.
    const auto draw = [&](int starRoll, int familyRoll) {
        fixRolls({starRoll, familyRoll});
        return jsonInt(ask("openTreasure", {{"type", 1}})["goods"][0], "goodID");
    };
    // Both edges of each range are tried. Of 100 rolls, 0 to 39 give one star, 40 to 69 two, 70 to
    // 89 three, 90 to 97 four, and 98 and 99 five.
    for (const auto& [roll, star] :
         std::map<int, int>{{39, 1}, {40, 2}, {69, 2}, {70, 3}, {89, 3}, {90, 4}, {97, 4}, {98, 5}})
        EXPECT_EQ(draw(roll, 0), 100 + star) << roll;
    // Each family takes five ids in a row, so its five-star card is 105 + 5 * family: 105 for
    // family 0 and 220 for family 23. Roll 24 wraps round to family 0.
    for (int family = 0; family <= 24; ++family) EXPECT_EQ(draw(99, family), 105 + 5 * (family % 24));

    // Eleven cards at two rolls each need 22. All zeros ask for the poorest card, 101, so the 104
    // in last place can come only from the gift's own rule.
    fixRolls(std::vector(22, 0));
    const Json::Value cards = ask("openTreasure", {{"type", 3}})["goods"];
    ASSERT_EQ(cards.size(), 11u);
    EXPECT_EQ(cards[9]["goodID"], 101);
    EXPECT_EQ(cards[10]["goodID"], 104) << "the gift has four stars at least";
}

TEST_F(Mall, TheWheelPaysItsPrizesAndTheWeeksChest) {
    logIn();
    openMall(kTopUpTab);
    pay("gold_68");
    close("TakeGoodsLayer");
    openMall(kWheelTab);
    tapOn("drawOnce");
    // Without points the draw asks first, and agreeing leads to the tab of packages.
    tapOn("sure", opened("DJPopLayer"));
    ASSERT_EQ(mall()->getCurTab(), kPackageTab) << "where the points are sold";
    buy("pack_points");
    close("TakeGoodsLayer");
    buy("pack_first");
    close("TakeGoodsLayer");

    constexpr int kLuBu = 25, kSoulStone = 5172;
    openMall(kWheelTab);
    fixRolls({0});
    tapOn("drawOnce");
    settle();
    EXPECT_FALSE(opened("ActorRecruitOrJobUpLayer")) << "the light still runs";
    // Neither tap may have an effect while the light runs: the mall stays open for the draws
    // below, and one draw is charged.
    tapOn("close", mall());
    tapOn("drawOnce");
    seconds(4);
    EXPECT_EQ(history->getConsumeNum(kWheelPoints), 60) << "no second draw meanwhile";
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_TRUE(close("ActorRecruitOrJobUpLayer"));

    const int silver = history->getMoney();
    // One roll for each of the ten draws: the prize of the first draw again, then nine times
    // another.
    fixRolls({0, 4, 4, 4, 4, 4, 4, 4, 4, 4});
    tapOn("drawTen");
    settle();
    seconds(1);
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_TRUE(says("9", findIf(mall(), [](Node* node) { return node->getName() == "prize2"; })));
    tapOn("chestBox0");
    settle();
    EXPECT_TRUE(close("TakeGoodsLayer"));
    picture("mall-wheel");
    // The box numbered 0 on the screen is chest 1 in the request.
    EXPECT_TRUE(ask("lotteryCountChest", {{"id", 1}}).isNull()) << "claimed";
    EXPECT_TRUE(ask("lotteryCountChest", {{"id", 2}}).isNull()) << "not reached";
    for (const char* whose : {"the client's count", "the server's"}) {
        EXPECT_TRUE(history->isOwnActor(kLuBu)) << whose;
        EXPECT_EQ(history->getConsumeNum(kSoulStone), 5) << whose;
        EXPECT_EQ(history->getMoney(), silver + 9 * 10000 + 20000) << whose;
        EXPECT_EQ(history->getConsumeNum(kWheelPoints), 6) << whose;
        // The prize for roll 0 sets luck back to nothing, and the nine draws after it add 50 each,
        // which makes 450. The week's count keeps all 11 draws.
        EXPECT_EQ(history->playerInfo->getLuck(), 450) << whose;
        EXPECT_EQ(history->playerInfo->getWeekLotteryCount(), 11) << whose;
        close("ShoppingMallLayer");
        logIn();
    }
}

TEST_F(Mall, FullLuckBringsARarePrize) {
    logInVeteran();
    for (int i = 0; i < 3; ++i) {
        ASSERT_TRUE(buys("pack_points"));
        fixRolls(std::vector(10, 4));
        // Ten common draws add 50 each, so luck stands at 500, 1000 and 1500 after the three
        // rounds.
        EXPECT_EQ(ask("lottery", {{"times", 10}})["luck"], 500 * (i + 1));
    }
    ASSERT_TRUE(buys("pack_points"));
    fixRolls({4});
    const Json::Value lucky = ask("lottery", {{"times", 1}});
    // The roll is the same 4 as before, but with luck at 1500 it no longer decides. The rare prize
    // comes and luck starts again from 0.
    EXPECT_EQ(lucky["ids"][0], 5);
    EXPECT_EQ(lucky["luck"], 0);
}

TEST_F(Mall, LinksLandOnTheirTabs) {
    logIn();
    // From the number of a link to the tab it must open.
    for (const auto& [layer, tab] : std::map<int, int>{{26, 4}, {27, 1}, {28, 2}, {29, 3}, {30, 5}}) {
        LayerManager().createLayer(layer);
        settle();
        EXPECT_EQ(mall()->getCurTab(), tab);
        EXPECT_EQ(isShown("vipMenu2"), tab == kChestTab);
        close("ShoppingMallLayer");
    }
    // This answer has gold goods and nothing else, so the card tab asked for gets no button and
    // the mall falls back to the tab it has.
    const Json::Value few = parseJson(R"({"shopTwo": {"goldGoods": {"12": {"img": "_gift"}}}})");
    EXPECT_EQ(ShoppingMallLayer::create(few, kCardTab)->getCurTab(), kGoldGoodsTab) << "a tab without a button";
}

TEST_F(Mall, MoneyGoodsAskForTheRealNameAndAreNeverExchanged) {
    logInVeteran();
    const Json::Value offer = parseJson(R"({"type": 1, "typeStr": 3, "typeBtn": 1, "price": 648, "img": "_gift"})");
    ShoppingMallData goods;
    goods.loadJson(offer, 0, kChestTab);
    VipShopElemData pack;
    pack.loadJson(offer, 0);
    pack.img = "supplies";
    // Both pop-ups are built from the same offer and searched on their own, as the test does not
    // add them to the scene.
    for (Node* popUp : std::vector<Node*>{CommodityDetailsLayer::create(&goods, nullptr),
                                          VipShopDetailLayer::create(&pack, nullptr)}) {
        EXPECT_TRUE(isShown("goumai", popUp));
        EXPECT_FALSE(isShown("jiaohuan", popUp));
        EXPECT_TRUE(says("￥ 6", popUp));
    }

    changesOneSide(); // another account is named now
    history->loginInfo->SendLoginOrRegister(LoginInfo::registering, LoginInfo::registration, "liubei02", "secret123",
                                            nullptr);
    settle();
    // Goods for gold still open their details for an unverified account, while goods for money
    // lead to the real-name screen instead.
    history->loginInfo->setVerification(false);
    openMall(kGoldGoodsTab);
    tapOn("buy_silver_1");
    EXPECT_TRUE(close("CommodityDetailsLayer"));
    tapOn("switchMenu1");
    tapOn("buy_gold_6");
    EXPECT_FALSE(opened("CommodityDetailsLayer"));
    EXPECT_TRUE(opened("RealNameAuthenticationLayer"));
}

TEST_F(Mall, AbroadAProductCostsWhatItsStoreTakes) {
    EXPECT_EQ(productPriceText("gold_6", 600, " "), std::string(LL("rmb")) + " 6");
    funConst->GoogleChannel = true;
    // Prices are in hundredths. A product known to the store shows the store's own 4.99 instead of
    // 30.00; an unknown one falls back to its price, 3000 / 100, with two decimals.
    EXPECT_EQ(productPriceText("pack_recruits", 3000, " "), std::string(LL("dollar")) + " 4.99");
    EXPECT_EQ(productPriceText("unknown", 3000, " "), std::string(LL("dollar")) + " 30.00");
    // The flag is shared by all tests, so it is put back.
    funConst->GoogleChannel = false;
}

TEST(VipShopLevels, AnOfferTellsWhatTheHigherLevelsChange) {
    // The odd keys are deliberate input: "10" stands before "9" although offers are expected in
    // the order of their numbers, and "vip08" must not be read as level 8.
    const auto levels = readVipShop(parseJson(R"({"obj": {"a": 1},
        "vip5": {"10": {"vipLimit": 1}, "9": {"name": "a", "vipLimit": 2}},
        "vip6": {"10": {"vipLimit": 0}, "9": {"name": "a", "vipLimit": 2}, "11": {"vipLimit": 1}},
        "vip7": {"9": {"name": "a", "vipLimit": 5}}, "vip08": {"9": {"vipLimit": 9}}})"));
    using Signs = std::vector<std::array<int, 3>>; // the limit, from which level, the next limit
    // Level 1 sees each offer as it first appears, with -1 for the next limit. At level 5 offer 9
    // keeps its 2 until level 7 makes it 5, offer 10 falls to 0 at level 6, and offer 11 is
    // announced from level 6. Level 7 has nothing above it, hence the zeros, and level 8 has no
    // offers.
    const std::map<int, Signs> cases = {
        {1, {{2, 5, -1}, {1, 5, -1}, {1, 6, -1}}}, {5, {{2, 7, 5}, {1, 6, 0}, {1, 6, -1}}}, {7, {{5, 0, 0}}}, {8, {}}};
    for (const auto& [level, expected] : cases) {
        Signs signs;
        for (const auto& offer : mergeVipLevels(levels, level))
            signs.push_back({offer.vipLimit, offer.vipLevelLimit, offer.vipNextLimit});
        EXPECT_EQ(signs, expected) << level;
    }
    // The purchase count in "obj" finds its offer by the name "a".
    EXPECT_EQ(mergeVipLevels(levels, 7).front().hasBuy, 1);
}

} // namespace
