// What the city's side buttons sell, from the occasion to the next login.
#include "data/GameIds.h"
#include "model/FirstRechargeModel.h"
#include "model/NewPlayerPopGiftData.h"
#include "model/PayActivityDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "platform/PaymentTool.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/paid_events/PopGiftLayer.h"
#include "screens/paid_events/SysActivityLayer.h"
#include "screens/shops/ShoppingMallData.h"
#include "screens/shops/ShoppingMallTableView.h"
#include "server/Clock.h"
#include "tests/ServerTest.h"

namespace {

using Amounts = std::map<int, int>;

// Two ways lead to the server here: the taps go through the game's screens, while ask goes past
// them and so can request what no button offers. Most tests take goodsNow, buy something and let
// expectGain compare.
class PaidOffers : public ServerTest {
protected:
    // Past the screens; null when it is refused.
    Json::Value ask(const char* function, CloudClient::Fields fields = {}) {
        // The token is read at each call and put in front of the caller's fields, so after another
        // login the same question is asked with that login's token.
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        return client().call(function, fields).result;
    }
    // A fight takes two requests: the first yields an id, the second reports the outcome under it,
    // 1 for a victory and -1 for a defeat. Only the second answer stays in result, so a later
    // fight replaces what an earlier one brought.
    void fight(int warId, int outcome) {
        const Json::Value id = ask("VerificationWar", {{"warID", warId}, {"heroes", parseJson("[1,2,3]")}})["id"];
        result = ask("warSuccess", {{"id", id}, {"s", outcome}, {"star", 3}});
    }
    void enterCity() {
        ServerTool::getInstance()->setSignStatu(0); // the welfare hub would come first
        openScreen(GameMainPage::create(false, false));
        settle();
    }
    void settle() {
        untilAnswered();
        frames(2);
    }
    // The choice of payment must already be on the screen; whoever sells something calls this
    // after the tap that leads there.
    void pay() {
        tapOn("zhifubao");
        settle();
    }
    // In the open mall.
    const ShoppingMallData& buy(const char* product) {
        auto* offers = static_cast<ShoppingMallTableView*>(opened("ShoppingMallTableView"));
        // The search has no end of its own, so the product must be in the list of the tab that is
        // open.
        int index = 0;
        while (offers->getElemByIndex(index)->payName != product) ++index;
        // A tap needs the row on the screen, so the list is scrolled and a frame is run first.
        offers->scrollToItem(index);
        frames();
        tapOn(Fmt("buy_%s", product));
        frames(2);
        tapOn("goumai");
        pay();
        close("TakeGoodsLayer");
        // The element is fetched again after the payment, so a caller sees what the purchase has
        // changed, such as isSoldOut.
        return *offers->getElemByIndex(index);
    }
    void topUp(const char* product) {
        GetNetDateTool::getInstance()->sendShoppingMallRequest(kTopUpTab, nullptr);
        settle();
        buy(product);
        container->removeAllChildren();
    }
    // The screens go first, then the clock moves, then the login sees the new day. With 0 days it
    // is a plain second login, which shows what the server has kept.
    void nextDays(int days) {
        container->removeAllChildren();
        options.clock->advance(days * kDay);
        logIn();
    }
    // Gold, silver and jade seals are put beside the consumables under their own goods ids, so
    // that one map can be compared at once.
    static Amounts goodsNow() {
        Amounts goods = history->consumableCounts;
        goods[kGold] = history->getGold();
        goods[kSilver] = history->getMoney();
        goods[kJadeSeal] = history->getJadeSeal();
        return goods;
    }
    static void expectGain(const Amounts& before, const Amounts& gain) {
        Amounts now = goodsNow();
        // What was used up since then turns negative, because operator[] starts a vanished entry
        // at 0. Entries without a change are erased, so 10 before and 13 now leave 3, and a gain
        // that the test has not listed fails it.
        for (const auto& [goodsId, count] : before) now[goodsId] -= count;
        std::erase_if(now, [](const auto& entry) { return entry.second == 0; });
        EXPECT_EQ(now, gain);
    }

    Json::Value result;
};

TEST_F(PaidOffers, TheFirstTopUpIsDoubledAndBringsItsBonusOnce) {
    logIn();
    ASSERT_TRUE(history->getNewFirstRecharge());
    FirstRechargeModel::getInstance()->sendGetNetDataRequest();
    settle();
    ASSERT_TRUE(opened("FirstRechargeLayer"));
    EXPECT_TRUE(says("元宝*120"));
    const Amounts before = goodsNow();
    tapOn("btn_buy", find("panel_cell1"));
    ASSERT_TRUE(opened("SpecialConfirmLayer"));
    // Closing the dialog must leave the card usable, so it is tapped a second time below.
    tapOn("btn_close", opened("SpecialConfirmLayer"));
    EXPECT_FALSE(opened("SpecialConfirmLayer"));
    tapOn("btn_buy", find("panel_cell1"));
    // In spite of its name, btn_cancel is the way on to the payment; btn_close is the one that
    // gives up.
    tapOn("btn_cancel", opened("SpecialConfirmLayer"));
    pay();
    const Amounts bonus{{kJadeSeal, 200}, {5015, 5}, {5203, 1}, {5199, 10}};
    Amounts gain = bonus;
    gain[kGold] = 120;
    expectGain(before, gain);
    EXPECT_FALSE(opened("FirstRechargeLayer"));
    EXPECT_FALSE(history->getNewFirstRecharge());
    EXPECT_TRUE(ask("newRecharge").isNull());

    const Amounts after = goodsNow();
    // Gold is the whole gain this time: none of the bonus goods may come again with a second
    // top-up.
    topUp("gold_30");
    expectGain(after, {{kGold, 600}});

    // Nothing but a new login happens here, so the flag has to stay off by what the server
    // answers, not by what the client remembers.
    nextDays(0);
    EXPECT_FALSE(history->getNewFirstRecharge());
}

TEST_F(PaidOffers, AFirstTopUpInTheMallBringsTheBonusToo) {
    logIn();
    history->setNewFirstRechargePop(true); // a victory has asked for it, and the mall came first
    topUp("gold_6");
    // One of the bonus goods stands for the rest. The count is taken as it is, not as a
    // difference, so a new player has to begin with none.
    EXPECT_EQ(history->getConsumeNum(5199), 10);
    EXPECT_FALSE(history->getNewFirstRecharge());
    EXPECT_FALSE(history->getNewFirstRechargePop());
}

TEST_F(PaidOffers, NewPlayersPacksComeOnTheirOccasionAndGoWithIt) {
    logIn();
    const auto packs = [] {
        // It stays null until the first append, which is why having no packs is compared with
        // Json::Value() and not with an empty array. The war pack is looked up first, hence the
        // order in the expected lists.
        Json::Value known;
        for (const int type : {ActivityType::newPlayerWarGift, ActivityType::newPlayerLoginGift})
            if (const auto* gift =
                    dynamic_cast<NewPlayerPopGiftData*>(PayActivityDataModel::getInstance()->getAcSpDataByType(type)))
                known.append(gift->key);
        return known;
    };
    EXPECT_EQ(packs(), Json::Value());
    for (const int warId : {101, 102, 103}) fight(warId, 1);
    // This is the answer to the third victory, the last one that fight has stored.
    EXPECT_EQ(result["popupGift"]["201"]["key"], "pack_war");
    nextDays(1);
    EXPECT_EQ(packs(), parseJson(R"(["pack_war", "pack_login"])"));

    enterCity();
    ASSERT_TRUE(until([this] { return opened("NewPlayerPopGiftLayer") != nullptr; }));
    const Amounts before = goodsNow();
    tapOn("btn_buy");
    pay();
    expectGain(before, {{kGold, 60}, {kSilver, 30000}, {5013, 10}, {5199, 3}});
    close("TakeGoodsLayer");
    seconds(1);
    EXPECT_FALSE(opened("NewPlayerPopGiftLayer"));

    // The login pack was the one bought in the city, so after a new login only the war pack may be
    // left.
    nextDays(0);
    EXPECT_EQ(packs(), parseJson(R"(["pack_war"])"));
    // Only the clock moves, without a login, so the order is refused by the server itself, two
    // days after the victories that brought the pack.
    options.clock->advance(kDay);
    EXPECT_TRUE(ask("createOrder", {{"payType", "ALIPAY"}, {"id", "pack_war"}}).isNull()) << "its time is over";
    logInVeteran();
    EXPECT_EQ(packs(), Json::Value()) << "another's packs";
}

TEST_F(PaidOffers, ADefeatBringsAGiftForLessThanAnHour) {
    logIn();
    fight(101, -1);
    // The field's presence announces the gift, not its value: the first defeat answers with 0, the
    // second leaves the field out.
    EXPECT_EQ(result["isGift"], 0);
    fight(101, -1);
    EXPECT_FALSE(result.isMember("isGift")) << "one a day";
    // The fights went past the client, which has to learn of the gift before the city can show it.
    catchUp();
    enterCity();
    ASSERT_TRUE(until([this] { return opened("PopGiftLayer") != nullptr; }));
    const Amounts before = goodsNow();
    tapOn("btn_pay");
    pay();
    expectGain(before, {{kGold, 60}, {kSilver, 20000}, {kJadeSeal, 40}, {5013, 8}});
    EXPECT_FALSE(opened("PopGiftLayer"));
    EXPECT_FALSE(history->playerInfo->getisGift());
    EXPECT_TRUE(history->playerInfo->giftInfo.isNull()) << "the next one would not be asked for";
    EXPECT_FALSE(ask("isPopupGift")["isok"].asBool());

    nextDays(1);
    fight(101, -1);
    EXPECT_TRUE(ask("isPopupGift")["isok"].asBool());
    // Exactly one hour after the defeat the gift is already gone; the end of the hour does not
    // belong to it.
    options.clock->advance(kHour);
    EXPECT_FALSE(ask("isPopupGift")["isok"].asBool());
    // 3725 seconds are 62 minutes and 5 seconds: the minutes run on past 59 and the first field
    // stays at 00.
    for (const auto& [left, text] : std::map<int, const char*>{{9, "00:00:09后结束"}, {3725, "00:62:05后结束"}})
        EXPECT_EQ(PopGiftLayer::clockText(left), text);
}

TEST_F(PaidOffers, TopUpRewardsWaitForTheMoneyAndTheStage) {
    logIn();
    fight(101, 1);
    catchUp();
    const auto open = [this](const char* tab) {
        container->removeAllChildren();
        GetNetDateTool::getInstance()->sendFirstRecodeRequest();
        settle();
        tapOn(tab);
        frames(2);
    };
    // Each tab has its btn_receive, so a button is looked for only inside the "objects" node that
    // is visible at the moment.
    const auto page = [this] {
        return findIf(scene, [](Node* node) { return node->getName() == "objects" && node->isVisibleInTree(); });
    };
    EXPECT_TRUE(GameMainPage::hasFirstGift());
    open("btn_first");
    Amounts before = goodsNow();
    tapOn("btn_receive", page());
    pay();
    expectGain(before, {{kGold, 60}, {kSilver, 20000}, {5013, 10}, {5199, 2}});
    EXPECT_FALSE(isShown("btn_receive", page()));

    open("btn_second");
    EXPECT_TRUE(says("当前充值：6/68 元"));
    EXPECT_TRUE(ask("activitiesItem", {{"aid", 1}, {"gid", 2}}).isNull());
    // With too little paid, the same button leads to the mall instead of giving the reward, and
    // buy relies on that.
    tapOn("btn_receive", page());
    settle();
    buy("gold_128");
    tapOn("close", opened("ShoppingMallLayer"));
    settle();
    // The total is 6 + 128 = 134 by now, but the page shows no more than the 68 that are asked
    // for.
    EXPECT_TRUE(says("当前充值：68/68 元")) << "or he might pay twice";
    before = goodsNow();
    tapOn("btn_receive", page());
    settle();
    expectGain(before, {{kJadeSeal, 200}, {5014, 10}, {5015, 3}, {5199, 5}});
    EXPECT_TRUE(ask("activitiesItem", {{"aid", 1}, {"gid", 2}}).isNull()) << "a second time";

    open("btn_third");
    before = goodsNow();
    tapOn("btn_receive", find("row0", page()));
    settle();
    expectGain(before, {{kGold, 60}});
    EXPECT_TRUE(ask("activitiesItem", {{"aid", 1}, {"gid", 4}}).isNull()) << "the stage is not won";
    // The reward for the stage that is not won is still to come, so the city must go on offering
    // the page.
    EXPECT_TRUE(GameMainPage::hasFirstGift());
}

TEST_F(PaidOffers, TheGrowthFundIsSoldOnceAndPaysByTheLordsLevel) {
    logIn();
    SysActivityLayer* fund = SysActivityLayer::create(nullptr, "QDRMB5");
    openScreen(fund);
    frames(2);
    picture("offers-fund-page");
    EXPECT_FALSE(static_cast<MenuItem*>(find("receiveItem1"))->isEnabled());
    tapOn("buy", fund);
    pay();
    EXPECT_TRUE(history->playerInfo->conditionalPackages.contains("QDRMB5"));
    EXPECT_FALSE(static_cast<MenuItem*>(find("buy", fund))->isEnabled());
    EXPECT_FALSE(static_cast<MenuItem*>(find("receiveItem1"))->isEnabled()) << "his level";
    EXPECT_TRUE(ask("createOrder", {{"payType", "ALIPAY"}, {"id", "QDRMB5"}}).isNull()) << "once";
    // The request names the condition, not the button's number; further down, receiveItem4 is the
    // one with condition 20.
    EXPECT_TRUE(ask("getCPItem", {{"id", "QDRMB5"}, {"condition", 5}}).isNull());

    // The veteran has taken the first three.
    container->removeAllChildren();
    logInVeteran();
    openScreen(SysActivityLayer::create(nullptr, "QDRMB5"));
    EXPECT_FALSE(static_cast<MenuItem*>(find("receiveItem3"))->isEnabled());
    const Amounts before = goodsNow();
    tapOn("receiveItem4");
    settle();
    expectGain(before, {{kGold, 1200}, {5014, 4}});
    EXPECT_TRUE(ask("getCPItem", {{"id", "QDRMB5"}, {"condition", 20}}).isNull()) << "a second time";
    EXPECT_TRUE(ask("getCPItem", {{"id", "QDRMB5"}, {"condition", 21}}).isNull());
}

TEST_F(PaidOffers, TheMallSellsTheGrowthFundAndTheCityHasItsButtonThen) {
    logIn();
    enterCity();
    closeOffers();
    GetNetDateTool::getInstance()->sendShoppingMallRequest(kPackageTab, nullptr);
    settle();
    // The offer is read after the payment and must be sold out without the mall being opened anew.
    EXPECT_TRUE(buy("QDRMB5").isSoldOut());
    close("ShoppingMallLayer");
    picture("offers-city");
    tapOn("QDRMB5");
    frames(2);
    picture("offers-fund-bought");
    EXPECT_TRUE(opened("SysActivityLayer"));
}

// Each payment is confirmed when the screen that has sold it is long closed.
TEST_F(PaidOffers, WhatIsPaidLateIsBookedInFullAndIsNoLongerOffered) {
    logIn();
    nextDays(1);
    // The defeat brings the gift that getisGift reports further down; the victory follows on the
    // same stage.
    for (const int outcome : {-1, 1}) fight(101, outcome);
    catchUp();
    const auto payLate = [this](const char* product) {
        // The payment starts at the tool itself, so the booking cannot lean on the layer that
        // usually sells the product.
        PaymentTool::getInstance()->startPay(product, "", nullptr, 0);
        frames(2);
        pay();
        close("TakeGoodsLayer");
    };
    // The city's buttons carry their function as the tag. A hidden button counts as none, since it
    // may only have been made invisible.
    const auto hasButton = [this](int function) {
        return findIf(scene, [function](Node* node) {
                   return dynamic_cast<MenuItem*>(node) && node->getTag() == function && node->isVisibleInTree();
               }) != nullptr;
    };
    payLate("fund_30");
    EXPECT_TRUE(says(LL("zhifuchenggong"))) << "nothing else tells him";
    payLate("pack_login");
    enterCity();
    seconds(1);
    EXPECT_FALSE(opened("NewPlayerPopGiftLayer"));
    closeOffers();
    // Two payments are booked by now, yet neither the fund nor the login pack uses up the first
    // top-up.
    EXPECT_TRUE(hasButton(CityFunction::firstTopUp));
    EXPECT_TRUE(history->playerInfo->getisGift());
    // The city stays open during these payments, so its buttons have to come and go without a new
    // entry.
    for (const char* product : {"gold_6", "topup_first", "pack_rescue_1", "QDRMB5"}) payLate(product);
    EXPECT_FALSE(hasButton(CityFunction::firstTopUp) || history->playerInfo->getisGift());
    EXPECT_TRUE(isShown("QDRMB5"));
}

TEST_F(PaidOffers, TheDiscountShopSellsOnlyWhatIsLackingAndHasNewOffersEveryDay) {
    logInVeteran();
    const auto offers = [this] {
        std::set<int> goods;
        // The answer needs a name: operator[] returns a reference into it, which would dangle in
        // the loop if the answer were a temporary.
        const Json::Value shop = ask("unparalleledGetShop");
        for (const Json::Value& offer : shop["curShop"]) goods.insert(jsonInt(offer, "goodID"));
        return goods;
    };
    const std::set<int> first = offers();
    // The set drops duplicates, so 8 means eight different goods.
    EXPECT_EQ(first.size(), 8u);
    for (const int goodsId : first) {
        const HistoryGoods goods(goodsId);
        if (goods.GetHeroId() > 0) EXPECT_FALSE(history->isOwnActor(goods.GetHeroId())) << goodsId;
    }
    GetNetDateTool::getInstance()->sendUnparalleledShopRequest();
    settle();
    const Json::Value shop = ask("unparalleledGetShop")["curShop"];
    // The last position with an empty key is bought; if there is none, it stays with the first.
    std::string position = "1";
    for (const std::string& name : shop.getMemberNames())
        if (jsonText(shop[name], "key").empty()) position = name;
    const int goodsId = jsonInt(shop[position], "goodID"), gold = history->getGold();
    // Positions count from 1, the cells from 0, and four cells come before the arrow. Position 6
    // gives index 5, so the page is turned and item_bg_5 is tapped.
    const int index = std::atoi(position.c_str()) - 1;
    if (index >= 4) tapOn("btn_right_arrow");
    tapOn("btn_buy", find(Fmt("item_bg_%d", index)));
    tapOn("btn_confirm", opened("ConfirmLayer"));
    settle();
    EXPECT_EQ(history->getGold(), gold - jsonInt(shop[position], "gold"));
    EXPECT_TRUE(ask("unparalleledShopBuy", {{"id", std::atoi(jsonText(shop[position], "id").c_str())}}).isNull());

    container->removeAllChildren();
    options.clock->advance(kDay);
    logInVeteran();
    EXPECT_FALSE(offers().contains(goodsId));
}

} // namespace
