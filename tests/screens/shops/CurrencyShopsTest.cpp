#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "screens/guild/GuildShopLayer.h"
#include "screens/pvp/PvpShopLayer.h"
#include "screens/shops/BuyGoldLayer.h"
#include "server/ServerTables.h"
#include "tests/screens/shops/ShopTest.h"
#include "ui/kit/Buttons.h"

namespace {

using Ids = std::vector<int>;

Ids goodsIds(const ShopGoodsList& list) {
    Ids ids;
    for (const AllShopGoodsData& goods : list) ids.push_back(goods.goodId);
    return ids;
}

class CurrencyShopsTest : public ShopTest {
protected:
    static bool isEnabled(const char* button) { return find<PictureButton>(button)->isEnabled(); }
    void buy(int units) {
        order(units);
        untilAnswered();
        EXPECT_TRUE(close("TakeGoodsLayer"));
    }
    void slideToTheEnd() { drag(centreOf(find("countSlider")), centreOf(find("countSlider")) + Vec2(150, 0)); }
    // Past the screen; the reason of a refusal, or nothing.
    std::string refusalOf(const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", ServerTool::getInstance()->getGameToken()});
        const CloudClient::Reply reply = client().call(function, fields);
        return reply.status == 200 ? "" : reply.text;
    }
    void expectRefusal(const char* function, const CloudClient::Fields& fields, const char* reason) {
        EXPECT_NE(refusalOf(function, fields).find(reason), std::string::npos) << function << " " << reason;
    }
};

TEST_F(CurrencyShopsTest, TheTabsFollowLevelGuildAndSeason) {
    changesOneSide();
    const struct {
        int level, badge;
        bool isHighOpen;
        Ids types;
    } cases[] = {
        {1, 0, true, {kDayShop}},
        {31, 0, true, {kDayShop, kArenaShop}},
        {40, 2, false, {kDayShop, kArenaShop, kGuildShop}},
        {40, 0, true, {kDayShop, kArenaShop, kCrossServerShop}},
        {61, 0, false, {kDayShop, kArenaShop, kCityShop}},
    };
    vxData->m_mOpenLevelList[3]->openlevel = 40;
    vxData->m_mOpenLevelList[6]->openlevel = 70;
    for (const auto& [position, shop] : vxData->m_mShopList) shop->open = shop->id % 2;
    for (const auto& row : cases) {
        history->setMasterLv(row.level);
        history->setGuildBadge(row.badge);
        history->playerInfo->setisHighOpen(row.isHighOpen);
        Ids types;
        for (const AllShopListData& shop : listOpenShops()) types.push_back(shop.shopType());
        EXPECT_EQ(types, row.types) << row.level;
    }
}

TEST_F(CurrencyShopsTest, TabsLeadToTheShopsAndArrowsThroughTheirPages) {
    history->setGuildBadge(1);
    vxData->m_mShopList[2]->id = 9; // in place of the glorious shop: a sixth tab, without goods
    openShop(kDayShop);
    picture("shop-pages");
    const Ids dayGoods = goodsIds(shop()->getGoods());
    const auto tapFor = [this](const char* button) {
        tapOn(button);
        untilAnswered();
        return shop()->getShopType();
    };
    EXPECT_EQ(tapFor("shopMenu1"), kArenaShop);
    EXPECT_FALSE(isShown("refreshItem"));
    EXPECT_EQ(tapFor("shopMenu2"), 8);
    EXPECT_FALSE(isShown("buy"));
    EXPECT_EQ(tapFor("formerShops"), kGuildShop);
    EXPECT_FALSE(isShown("shopMenu1"));
    EXPECT_EQ(tapFor("nextShops"), kDayShop);
    EXPECT_EQ(goodsIds(shop()->getGoods()), dayGoods);
}

TEST_F(CurrencyShopsTest, TheCrystalShopReadsBothShapesAndPutsLastWhatIsGone) {
    const char* owned = R"({"id": 1, "good_id": 301})";
    const char* gone = R"({"id": 2, "good_id": 5015, "qty": 2})";
    const char* once = R"({"id": 3, "good_id": 5151})";
    const char* limited = R"({"id": 4, "good_id": 5014, "qty": 2})";
    const char* endless = R"({"id": 5, "good_id": 5013, "qty": 0})";
    for (const char* shape : {R"({"a": %s, "b": %s, "c": %s, "d": %s, "e": %s, "f": {"good_id": 99999}})",
                              R"([{"list": [%s, %s]}, {"list": [%s]}, {"list": [%s, %s]}])"}) {
        Json::Value result = parseJson(R"({"buyeds": {"5015": 1, "5014": 1}, "unique": {"5015": 2}})");
        result["net_zhuanpan_shop"] = parseJson(Fmt(shape, owned, gone, once, limited, endless));
        EXPECT_EQ(goodsIds(loadShopGoods(kCrystalShop, result)), (Ids{5013, 5014, 5151, 5015, 301})) << shape;
    }
}

TEST_F(CurrencyShopsTest, LongBalancesAreShownInTenThousands) {
    for (const auto& [balance, text] : {std::pair{-5, "0"}, {100000, "100000"}, {100001, "10万"}, {123456, "12万"}})
        EXPECT_EQ(balanceText(balance), text);
}

TEST_F(CurrencyShopsTest, TheButtonsFollowTheBalanceAndAHugeTotalDoesNotWrap) {
    changesOneSide();
    history->setPvpCoin(30);
    openShop(kArenaShop);
    pick(5020); // 60 each
    EXPECT_FALSE(isEnabled("plus"));
    pick(806); // 15 each, without a limit
    for (const bool isAffordable : {true, true, false}) {
        tapOn("plus");
        EXPECT_EQ(isEnabled("buy"), isAffordable);
    }
    history->setPvpCoin(45);
    EXPECT_TRUE(isEnabled("buy"));

    for (const auto& [id, row] : vxData->m_mPvpShop) row->consume = 4294968; // a thousand wrap to 704
    history->setPvpCoin(5000000);
    openShop(kArenaShop);
    pick(806);
    slideToTheEnd();
    EXPECT_TRUE(says("4294968000"));
    EXPECT_FALSE(isEnabled("buy"));
}

TEST_F(CurrencyShopsTest, TheGuildShopBarsGoodsAboveItsLevelAndTellsOfMissingCoins) {
    changesOneSide();
    history->setGuildCoin(30);
    openShop(kGuildShop);
    pick(5013); // 20 each
    for (const char* button : {"plus", "plus", "buy"}) tapOn(button);
    EXPECT_FALSE(opened("GuildPopLayer"));
    EXPECT_TRUE(says("所需货币不足"));

    history->setGuildCoin(5000);
    pick(842);
    tapOn("plus");
    EXPECT_FALSE(isEnabled("buy"));
}

TEST_F(CurrencyShopsTest, TheGuildShopByItselfObeysTheLevelItWasOpenedFor) {
    openScreen(GuildShopLayer::create(1));
    untilAnswered();
    frames(2);
    const Amounts before = holdings();
    buy(2);
    EXPECT_EQ(changeSince(before), (Amounts{{kGuildCoin, -40}, {5013, 2}}));
    static_cast<AllShopTableView*>(opened("AllShopTableView"))->select(3); // for guilds of the second
    tapOn("plus");
    EXPECT_FALSE(isEnabled("buy"));
}

TEST_F(CurrencyShopsTest, TheIconOpensWhatTellsOfTheGoods) {
    openShop(kCrystalShop);
    for (const auto& [goodsId, dialog] : {std::pair{5013, "ConsumeInfoLayer"}, {301, "ActorDetailsLayer"}}) {
        pick(goodsId);
        tapOn("goodsIcon", shop());
        EXPECT_TRUE(close(dialog, true)) << dialog;
    }
}

TEST_F(CurrencyShopsTest, ALimitHoldsOverALoginAndEndsWithItsPeriod) {
    constexpr long kMonth = 31 * kDay;
    const struct {
        int type, goodsId;
        long period; // 0: for good
    } cases[] = {
        {kArenaShop, 5020, kWeek}, {kArenaShop, 834, 0},        {kGloriousShop, 5209, kWeek},
        {kGloriousShop, 5212, 0},  {kCrystalShop, 5203, kWeek}, {kCrossServerShop, 837, 0},
        {kCityShop, 5016, kWeek},  {kGuildShop, 837, kMonth},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(Fmt("shop %d, goods %d", row.type, row.goodsId));
        openShop(row.type);
        const AllShopGoodsData goods = pick(row.goodsId);
        const Amounts before = holdings();
        slideToTheEnd();
        buy(0);
        EXPECT_EQ(changeSince(before), changeOfBuying(goods, goods.restrictedBuy));
        EXPECT_FALSE(isEnabled("plus"));
        for (const bool logsIn : {false, true}) {
            if (logsIn) logInVeteran();
            openShop(row.type);
            EXPECT_TRUE(pick(row.goodsId).isSoldOut());
        }
        passTime(row.period > 0 ? row.period : kMonth);
        openShop(row.type);
        EXPECT_EQ(pick(row.goodsId).isSoldOut(), row.period == 0);
    }
}

TEST_F(CurrencyShopsTest, TheServerRefusesWhatTheScreenWouldNotSend) {
    const Amounts before = holdings();
    expectRefusal("arenaBuyOne", {{"gid", 5020}, {"num", 6}}, "上限");
    expectRefusal("arenaBuyOne", {{"gid", 806}, {"num", -1}}, "数量");
    expectRefusal("arenaBuyOne", {{"gid", 806}, {"num", INT_MAX}}, "数量");
    expectRefusal("arenaBuyOne", {{"gid", 105}, {"num", 1}}, "没有此商品");
    expectRefusal("highShopBuy", {{"goodID", 5013}, {"count", 1000}}, "银两不足");
    expectRefusal("buyGuildShopOne", {{"gid", 842}, {"num", 1}}, "军团等级");
    expectRefusal("buyCrystalShop", {{"id", 1}}, "已拥有");
    logInVeteran();
    EXPECT_EQ(changeSince(before), Amounts());
}

TEST_F(CurrencyShopsTest, TheDayShopSellsOnceAndIsRefreshedFiveTimesADay) {
    openShop(kDayShop);
    const AllShopGoodsData first = pick(shop()->getGoods()[4].goodId);
    buy(1);
    EXPECT_TRUE(shop()->getGoods()[4].isSoldOut());
    expectRefusal("dayShopBuy", {{"id", first.iId}}, "已购买");

    for (const int price : {10, 20, 40, 60, 80}) {
        const int gold = history->getGold();
        tapOn("refreshItem");
        EXPECT_EQ(askedRefreshPrice(), price);
        tapOn("sure", opened("DJPopLayer"));
        untilAnswered();
        EXPECT_EQ(history->getGold(), gold - price);
    }
    EXPECT_FALSE(shop()->getGoods()[4].isSoldOut());
    EXPECT_FALSE(isEnabled("refreshItem"));
    expectRefusal("dayShopRefresh", {}, "已用完");
    expectRefusal("dayShopBuy", {{"id", first.iId}}, "已下架");
}

TEST_F(CurrencyShopsTest, MidnightStocksTheDayShopAnewAndAnOpenOrderBuysNothingElse) {
    openShop(kDayShop);
    const int formerId = shop()->getGoods()[0].iId;
    tapOn("plus");
    tapOn("buy");
    picture("shop-confirmation");
    passTime(kDay);
    ASSERT_TRUE(until([&] { return shop()->getGoods()[0].iId != formerId; }));
    const Amounts before = holdings();
    tapOn("confirm", opened("GuildPopLayer"));
    untilAnswered();
    logInVeteran();
    EXPECT_EQ(changeSince(before), Amounts());
}

TEST_F(CurrencyShopsTest, TheOlderScreenBuysFromTheSameStockUnlessThatHasChanged) {
    PvpShopLayer* older = PvpShopLayer::create(ask("dayGetShop"), PvpShopLayer::kDaily);
    openScreen(older);
    frames(2);
    const AllShopGoodsData first = older->getGoods()[0];
    const int gold = history->getGold();
    buy(1);
    EXPECT_EQ(history->getGold(), gold - first.iConsume);
    EXPECT_TRUE(older->getGoods()[0].isSoldOut());
    openShop(kDayShop);
    EXPECT_TRUE(shop()->getGoods()[0].isSoldOut());

    closeScreens();
    older = PvpShopLayer::create(ask("dayGetShop"), PvpShopLayer::kDaily);
    openScreen(older);
    ask("dayShopRefresh"); // on another phone
    logInVeteran();
    const Amounts before = holdings();
    static_cast<AllShopTableView*>(opened("AllShopTableView"))->select(1);
    order(1);
    untilAnswered();
    EXPECT_EQ(changeSince(before), Amounts());
    EXPECT_FALSE(older->getGoods()[0].isSoldOut());
}

TEST_F(CurrencyShopsTest, TheServersOwnTablesSellOnlyGoodsThatExist) {
    Ids sold;
    for (const Json::Value& shelf : serverTable("server_dayShop"))
        for (const Json::Value& goodsId : shelf["goods"]) sold.push_back(goodsId.asInt());
    for (const char* table : {"server_silverShop", "server_guildShop", "server_crystalShop"})
        for (const Json::Value& row : serverTable(table))
            sold.push_back(jsonInt(row, "good_id", jsonInt(row, "goodID")));
    ASSERT_FALSE(sold.empty());
    for (const int goodsId : sold) EXPECT_TRUE(vxData->m_mGoodsItem[goodsId]) << goodsId;
}

TEST_F(CurrencyShopsTest, ThePayEntryOpensThePayMethodsAndClosesAtATapBesideIt) {
    openScreen(BuyGoldLayer::create());
    tapOn("payEntry");
    tapOn("close", opened("BuyGoldPayLayer"));
    EXPECT_FALSE(opened("BuyGoldPayLayer"));
    ASSERT_TRUE(opened("BuyGoldLayer"));
    tap(Vec2(20, 20));
    EXPECT_FALSE(opened("BuyGoldLayer"));
}

} // namespace
