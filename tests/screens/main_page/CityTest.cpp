#include "screens/main_page/GameMainPage.h"

#include "core/Texts.h"
#include "model/PassInfoTool.h"
#include "model/PlayerInfo.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/items/BackPackLayer.h"
#include "screens/main_page/ActivityPackLayer.h"
#include "screens/main_page/SysOpenTipDlg.h"
#include "server/Clock.h"
#include "tests/ServerTest.h"
#include "tests/model/Reply.h"
#include "ui/dialogs/DJPopLayer.h"

namespace {

constexpr int kHighLevel = 99;

// The page of a new player, as his login opens it.
class City : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        GameMainPage::setMapOffsetXNull();
        grantUnserved();
        logIn();
        ServerTool::getInstance()->setSignStatu(0); // or the welfare hub would open first
    }

    void enter(int level = 1) {
        show(GameMainPage::create(true, false));
        if (level == 1) return;
        changesOneSide();
        history->setMasterLv(level);
    }
    // Until its first calls are answered, also those for which nobody waits.
    void show(GameMainPage* newPage) {
        bool isGiftTold = false;
        NotificationCenter::getInstance()->addObserver(
            this, [&](Ref*) { isGiftTold = true; }, "SETUPGIT");
        page = newPage;
        application->AddFunctionLayer(page);
        EXPECT_TRUE(until([&] { return isGiftTold && !opened("WaitingLayer"); }));
        NotificationCenter::getInstance()->removeAllObservers(this);
        frames(2);
    }
    void leave() {
        page->removeFromParent();
        page = nullptr;
        frames();
    }

    Node* map() const { return page->getChildren().front(); }
    void tapMap(const Vec2& place) { tap(map()->convertToWorldSpace(place)); }

    template <class T>
    static void collect(Node* root, std::vector<T*>& found) {
        for (Node* child : root->getChildren()) {
            if (auto* match = dynamic_cast<T*>(child)) found.push_back(match);
            collect(child, found);
        }
    }
    template <class T>
    static std::vector<T*> all(Node* root) {
        std::vector<T*> found;
        collect(root, found);
        return found;
    }
    MenuItem* button(int function) const {
        for (MenuItem* item : all<MenuItem>(page))
            if (item->getTag() == function) return item;
        return nullptr;
    }
    // The text that a button carries, without it "".
    static std::string textOn(Node* node) {
        const std::vector<Label*> labels = all<Label>(node);
        return labels.empty() ? "" : labels.front()->getString();
    }
    static bool hasRedPoint(Node* node) {
        const std::vector<Armature*> points = all<Armature>(node);
        return !points.empty() && points.front()->isVisible();
    }

    // The page and what it is made of aside.
    Node* opened(const std::string& className) const {
        for (YxLayer* layer : all<YxLayer>(scene))
            if (layer != page && className == layer->className()) return layer;
        return nullptr;
    }
    bool opens(const std::string& className) {
        if (!until([&] { return opened(className) != nullptr; })) return false;
        opened(className)->removeFromParent();
        frames();
        return true;
    }

    GameMainPage* page = nullptr;
};

constexpr Vec2 kDaily{807, 229}, kCampaign{544, 363}, kArena{369, 249}, kCityWar{451, 454}, kEmptyPlace{932, 259};
constexpr Vec2 kMeadow{640, 440}; // where nothing stands

} // namespace

TEST_F(City, MapScrollsBetweenItsEndsAndStaysThere) {
    enter();
    const float middle = map()->getPositionX(), half = map()->getContentSize().width / 2;
    EXPECT_EQ(middle, 480);
    const Vec2 start = map()->convertToWorldSpace(kMeadow);
    drag(start, start + Vec2(-60, 30), 12);
    EXPECT_EQ(map()->getPosition(), Vec2(middle - 60, 270));
    for (int i = 0; i < 2; ++i) drag(start, start + Vec2(-150, 0), 15);
    EXPECT_GT(map()->getPositionX(), 960 - half);
    EXPECT_LE(map()->getPositionX(), 960 - half + 10);

    const float place = map()->getPositionX();
    leave();
    enter();
    EXPECT_EQ(map()->getPositionX(), place);
    leave();
    GameMainPage::setMapOffsetXNull();
    enter();
    EXPECT_EQ(map()->getPositionX(), middle);
}

TEST_F(City, BuildingsOpenByLevel) {
    changesOneSide();
    enter();
    tapMap(kCityWar);
    auto* tip = dynamic_cast<SysOpenTipDlg*>(opened("SysOpenTipDlg"));
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->getLblTitle()->getString(), LF("ggndjkq", 31) + LL("gongchengzhan"));
    picture("city_locked");
    tap({480, 60}); // on a button, which lies below the tip
    EXPECT_FALSE(opened("SysOpenTipDlg"));

    history->setMasterLv(31);
    tapMap(kCityWar);
    EXPECT_TRUE(opens("CityBattleMainLayer"));
    tapMap(kDaily);
    EXPECT_TRUE(opens("DailyElemLayer"));
    tapMap(kCampaign);
    EXPECT_TRUE(opens("WarSelectLayer"));
    tapMap(kArena);
    EXPECT_TRUE(opens("PvpMainLayer"));
}

TEST_F(City, APressThatIsCutOffLeavesNoLight) {
    enter(kHighLevel);
    frames(); // the building loses its lock
    const Vec2 place = map()->convertToWorldSpace(kDaily);
    const int calm = pixel(place).b;
    press(place);
    EXPECT_NE(pixel(place).b, calm);
    director->getEventDispatcher()->touchCancelled(0);
    frames();
    EXPECT_EQ(pixel(place).b, calm);
    seconds(0.5f);
    EXPECT_FALSE(opened("DailyElemLayer"));
}

TEST_F(City, ADragOverABuildingOpensNothing) {
    enter(kHighLevel);
    const Vec2 place = map()->convertToWorldSpace(kDaily);
    const float before = map()->getPositionX();
    drag(place, place + Vec2(6, 0), 3);
    seconds(0.5f);
    EXPECT_FALSE(opened("DailyElemLayer"));
    EXPECT_EQ(map()->getPositionX(), before + 6);
    tapMap(kEmptyPlace);
    seconds(0.5f);
    EXPECT_FALSE(opened("YellowSkyMainLayer"));
}

TEST_F(City, ButtonsOpenTheirScreens) {
    const std::pair<int, const char*> kScreens[] = {
        {10, "TreasureFunLayer"},    {11, "ActorListLayer"},
        {12, "GameInteriorLayer"},   {13, "AchievementTableView"},
        {14, "NewBookListLayer"},    {15, "BackPackLayer"},
        {16, "AllRankBgLayer"},      {17, "PositionMainLayer"},
        {18, "TrainingMainLayer"},   {20, "OperateWelfareLayer"},
        {21, "ShoppingMallLayer"},   {22, "AllShopLayer"},
        {25, "SjtbLayer"},           {27, "NewPlayerSevenDayLayer"},
        {32, "SecretMainLayer"},     {33, "DispatchLayer"},
        {41, "LuckyTurntableLayer"}, {42, "TargetSystemLayer"},
        {43, "YellowSkyMainLayer"},
    };
    enter(kHighLevel);
    for (const auto& [function, screen] : kScreens) {
        MenuItem* item = button(function);
        ASSERT_TRUE(item && item->isVisible()) << function;
        tap(item);
        EXPECT_TRUE(opens(screen)) << function;
        close("CompleteSign");          // over the welfare hub
        close("ActorDetailGuideLayer"); // over the interior
        untilAnswered();                // some ask as they close
    }
    EXPECT_TRUE(all<Label>(button(27)).front()->isVisibleInTree());
    page->addFunctionLayer(19); // none yet
    EXPECT_TRUE(opens("GlobalPrompt"));
}

TEST_F(City, SideButtonsCountDownAndFollowTheLevel) {
    options.clock->advance(13 * 366 * kDay); // to 2040: 32 bits count the seconds until 2038
    logIn();
    changesOneSide();
    const auto after = [](int seconds) { return ServerTool::getInstance()->getServerTime() + seconds; };
    PlayerInfo* player = history->playerInfo;
    EXPECT_GT(player->getLimitedLoopTime(), after(0));
    EXPECT_GT(player->getLuckyTurntableTime(), after(0));
    player->setSevenDaysActivityOpen(0);
    player->setSevenDaysActivityTime(after(2 * 86400 + 3 * 3600 + 4 * 60 + 50));
    player->setArmsChallengeTime(after(86400 + 3600 + 50));
    history->setNewFirstRecharge(false);
    enter();
    for (const int function : {32, 33, 37}) EXPECT_FALSE(button(function)->isVisible()) << function;
    EXPECT_EQ(textOn(button(27)), "2天3时4分");
    EXPECT_TRUE(textOn(button(37)).starts_with("1:01:00:")) << textOn(button(37));
    // Time also passes where no page counts it.
    player->setSevenDaysActivityTime(after(3 * 3600 + 50));
    player->setArmsChallengeTime(after(-5));
    seconds(1.1f);
    EXPECT_EQ(textOn(button(27)), "0天3时0分");
    EXPECT_EQ(textOn(button(37)), "0:00:00");
    EXPECT_FALSE(button(CityFunction::monthEvent));
    history->setMasterLv(kHighLevel);
    for (const int function : {32, 33, 37, int(CityFunction::monthEvent)}) {
        ASSERT_TRUE(button(function)) << function;
        EXPECT_TRUE(button(function)->isVisible()) << function;
    }

    EXPECT_FALSE(button(24)->isVisible());
    history->setVipExp(1 << 30);
    EXPECT_TRUE(button(24)->isVisible());
    EXPECT_FALSE(button(CityFunction::firstTopUp));
    history->setNewFirstRecharge(true);
    page->showTopBtns();
    ASSERT_TRUE(button(CityFunction::firstTopUp));
    history->setNewFirstRecharge(false);
    page->showTopBtns();
    EXPECT_FALSE(button(CityFunction::firstTopUp)->isVisible());
}

TEST_F(City, RedPointsFollowThePoll) {
    enter();
    EXPECT_FALSE(hasRedPoint(button(20)));
    NetPromptTool::getInstance()->StartSendNetData(0);
    ASSERT_TRUE(until([&] { return hasRedPoint(button(20)); }));
    tap(button(20)); // today's gifts are seen
    ASSERT_TRUE(opens("OperateWelfareLayer"));
    close("CompleteSign");
    NetPromptTool::getInstance()->StartSendNetData(0);
    EXPECT_TRUE(until([&] { return !hasRedPoint(button(20)); }));

    history->updateMoneyShow("AllRedPointShow");
    EXPECT_TRUE(hasRedPoint(button(21)));
    tap(button(21));
    EXPECT_FALSE(hasRedPoint(button(21)));
    history->redPointMap[4] = {{1, 0}};
    page->updateMoneyShow();
    EXPECT_TRUE(hasRedPoint(button(27)));
    history->updateMoneyShow("gold");
    EXPECT_FALSE(hasRedPoint(button(27)));
}

TEST_F(City, LevyBringsItsSilver) {
    enter();
    NetPromptTool::getInstance()->StartSendNetData(0);
    ASSERT_TRUE(until([] { return NetPromptTool::getInstance()->getStockNum() == 500; }));
    const int silver = history->getMoney();
    find<MenuItem>("levy", page)->activate();
    ASSERT_TRUE(until([=] { return history->getMoney() == silver + 500; }));
    EXPECT_EQ(NetPromptTool::getInstance()->getStockNum(), 0);
    frames(20);
    picture("city_levy");
    find<MenuItem>("levy", page)->activate();
    seconds(1);
    EXPECT_EQ(history->getMoney(), silver + 500);
}

TEST_F(City, AHigherVipLevelRaisesTheLevyAtOnce) {
    changesOneSide();
    enter();
    PassInfoTool* progress = PassInfoTool::getInstance();
    progress->addSilverCoinProduceNum(1000);
    history->setVipExp(1 << 30);
    ASSERT_GT(progress->getSilverCoinProduceNum(), 1000);
    EXPECT_TRUE(says(Fmt("%d/%s", progress->getSilverCoinProduceNum(), LL("xiaoshi"))));
}

TEST_F(City, LeavesNothingBehind) {
    int heard = 0;
    EventDispatcher* events = director->getEventDispatcher();
    RefPtr<CustomListener> other =
        events->addCustomListener("GameMainPage_updatePosition", [&](EventCustom*) { ++heard; });
    enter();
    const Weak<GameMainPage> gone(page);
    page->SendNetRequest();
    page->SendIsGiftRequest();
    leave();
    EXPECT_FALSE(gone);
    seconds(1); // the replies find nobody
    for (const char* name :
         {"GameMainPage_updataMenuState", "GameMainPage_updatePosition", "NEWFIRSTRECHARGELAYER_MAINUI_POP"})
        events->dispatchCustomEvent(name);
    for (const char* name : {"COLLECTION_REFRESH_EVENT", "GAMEMAINPAGE_UPDATE_REDPOINT", "SETUPGIT"})
        NotificationCenter::getInstance()->postNotification(name);
    history->updateMoneyShow("masterLv");
    NetPromptTool::getInstance()->setStockNum(3);
    EXPECT_EQ(heard, 1); // closing the page deafens nobody else
    events->removeListener(other);
}

TEST_F(City, WhatOpensByItselfWaitsForItsTurn) {
    enter();
    history->playerInfo->strengthDayPop = 1;
    history->setNewFirstRechargePop(true);
    seconds(1);
    EXPECT_FALSE(opened("StrengthDayLayer")) << "nothing interrupts a new player's first visit";
    leave();
    show(GameMainPage::create(false, false));
    ASSERT_TRUE(until([this] { return opened("StrengthDayLayer") != nullptr; }));
    seconds(1);
    EXPECT_FALSE(opened("FirstRechargeLayer"));
    openScreen(createRef<BackPackLayer>());
    EXPECT_TRUE(opens("StrengthDayLayer"));
    seconds(1);
    EXPECT_FALSE(opened("FirstRechargeLayer"));
    EXPECT_TRUE(opens("BackPackLayer"));
    EXPECT_TRUE(until([this] { return opened("FirstRechargeLayer") != nullptr; }));

    history->playerInfo->strengthDayPop = 1;
    closeOffers();
    EXPECT_TRUE(page->isInFront());
    EXPECT_EQ(history->playerInfo->strengthDayPop, 0);
}

TEST_F(City, AGiftOpensOnceAndEndsAlone) {
    show(GameMainPage::create(false, false));
    PlayerInfo* player = history->playerInfo;
    const int64_t end = ServerTool::getInstance()->getServerTime() + 100;
    UserDefault::getInstance()->setIntegerForKey(Fmt("%lld_upgiftkey", end * 1000), 0);
    player->giftInfo["endtime"] = Json::Int64(end * 1000);
    player->setisGift(true);
    NotificationCenter::getInstance()->postNotification("SETUPGIT");
    EXPECT_TRUE(opens("PopGiftLayer"));
    NotificationCenter::getInstance()->postNotification("SETUPGIT");
    seconds(0.6f);
    EXPECT_FALSE(opened("PopGiftLayer"));
    EXPECT_TRUE(textOn(button(CityFunction::popGift)).starts_with("00:01:"));
    picture("city-gift");

    // The task guide's red point goes on when the gift runs out.
    player->giftInfo["endtime"] = Json::Int64((end - 200) * 1000);
    seconds(0.6f);
    EXPECT_FALSE(button(CityFunction::popGift)->isVisible());
    const auto shownPoints = [&] {
        const std::vector<Armature*> figures = all<Armature>(page);
        return std::count_if(figures.begin(), figures.end(),
                             [](Armature* figure) { return figure->isVisibleInTree(); });
    };
    const auto before = shownPoints();
    history->redPointMap[3] = {{1, 1}};
    seconds(0.6f);
    EXPECT_EQ(shownPoints(), before + 1);
}

TEST_F(City, TheCityWarIsAnnouncedOnceAPage) {
    show(GameMainPage::create(false, false));
    history->playerInfo->setIsCityBattleTime(2161);
    page->updateMoneyShow();
    page->updateMoneyShow();
    seconds(1.1f);
    EXPECT_FALSE(opened("CityBattlePromptMessageLayer"));
    seconds(1);
    EXPECT_TRUE(opens("CityBattlePromptMessageLayer"));
    seconds(2);
    EXPECT_FALSE(opened("CityBattlePromptMessageLayer"));
    EXPECT_EQ(history->playerInfo->getIsCityBattleTime(), 2157);
}

TEST_F(City, TheGrowthFundHasItsButtonUntilAllIsPaid) {
    changesOneSide();
    enter();
    EXPECT_TRUE(all<MenuItem>(all<ActivityPackLayer>(page).front()).empty());
    leave();
    std::map<int, int>& paid = history->playerInfo->conditionalPackages["QDRMB5"];
    paid = {{5, 5}};
    show(GameMainPage::create(false, false));
    ActivityPackLayer* packs = all<ActivityPackLayer>(page).front();
    ASSERT_EQ(all<MenuItem>(packs).size(), 1u);
    MenuItem* fund = all<MenuItem>(packs).front();
    history->updateMoneyShow("AllRedPointShow");
    EXPECT_TRUE(hasRedPoint(fund));
    tap(fund);
    EXPECT_TRUE(opens("SysActivityLayer"));
    EXPECT_FALSE(hasRedPoint(fund));
    for (int level = 10; level <= 40; level += 5) paid[level] = level;
    packs->updateState();
    EXPECT_FALSE(fund->isVisible());
}

TEST_F(City, OtherPlayersDeedsWaitWhileAScreenCoversThePage) {
    enter(kHighLevel);
    closeOffers();
    NetPromptTool* poll = NetPromptTool::getInstance();
    const std::string sword = vxData->m_mGoodsItem[104]->name;
    openScreen(DJPopLayer::create());
    poll->AddNetPrompt(4, 104, 0);
    poll->onHttpRequestCompleted(nullptr, replyOf(R"({"result":{"sysMes":"即将维护"}})"));
    seconds(4.5f);
    EXPECT_TRUE(says("即将维护"));
    EXPECT_FALSE(says(sword));
    ASSERT_TRUE(close("DJPopLayer"));
    seconds(4.5f);
    EXPECT_TRUE(says(sword));
}
