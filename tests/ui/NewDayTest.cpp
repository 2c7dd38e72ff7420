// The game stays open over midnight in China, from a Sunday to a Monday.
#include "ui/kit/NewDay.h"

#include "model/JsonFields.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "net/NetPromptTool.h"
#include "net/ServerTool.h"
#include "screens/activity_hub/HubLayer.h"
#include "screens/campaign/DailyElemLayer.h"
#include "screens/campaign/DailyInfoLayer.h"
#include "screens/campaign/WarSelectLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "server/Clock.h"
#include "server/LimitedLoop.h"
#include "server/ServerFunctions.h"
#include "tests/ServerTest.h"

namespace {

constexpr int kStage = 101, kDailyMap = 11, kDailyStage = 1101;

// What a day and a week may have left in the record.
const ServesFunction spendDay("spendDayForNewDayTest", [](ServerCall& call) {
    const Json::Value counts = parseJson(R"({"dayGive": 1, "vipPrivilege": {"crusadeNum": 3},
        "todayPlayNumObj": {"101": {"num": 1}, "1101": {"num": 3}, "dailyBuyNum": {"1101": 1}},
        "weekPlayNumObj": {"2001": {"1": 2}, "60001": {"num": 1}, "receiveGoods": 60001, "expeditionType": 2001},
        "weekLimitGoodObj": {"5012": 2}, "weekLotteryCount": 30, "weekLotteryChestArr": [1],
        "heroEntryNumObj": {"1": 4}})");
    for (const std::string& name : counts.getMemberNames()) call.player[name] = counts[name];
    call.player["specialGoods"][std::to_string(kMonthCoin)] = 30;
    return Json::Value(Json::objectValue);
});

class NewDay : public ServerTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.clock->advance(leftOf(kWeek, options.clock->now()) - kHour / 2);
        logInVeteran();
    }
    void poll() {
        NetPromptTool::getInstance()->StartSendNetData(0);
        untilAnswered();
        frames(2);
    }
    void passMidnight() {
        options.clock->advance(leftOf(kDay, options.clock->now()) + 1);
        poll();
    }
};

// The test's end compares all else with what a login brings.
TEST_F(NewDay, ReplacesTheCountsInTheGameAndOnItsScreens) {
    client().call("spendDayForNewDayTest", {{"gameToken", ServerTool::getInstance()->getGameToken()}});
    catchUp();
    openScreen(createRef<WarSelectLayer>(kStage));
    openScreen(createRef<DailyElemLayer>());
    openScreen(DailyInfoLayer::create(kDailyMap));
    const auto isStamped = [] { return find("spr_end", find(std::to_string(kStage)))->isVisible(); };
    const auto triesOnCard = [] { return find<Label>("numLab", find("elem1"))->getString(); };
    const auto tries = [] { return find<Text>("tex_cnt")->getString(); };
    poll();
    EXPECT_TRUE(isStamped());
    EXPECT_EQ(triesOnCard(), "今日可挑战1次");
    EXPECT_EQ(tries(), "1");

    passMidnight();
    EXPECT_FALSE(isStamped());
    EXPECT_EQ(triesOnCard(), "今日可挑战3次");
    EXPECT_EQ(tries(), "3");
    EXPECT_GT(PassInfoTool::getInstance()->getWarStarNumByWarId(kStage), 0) << "what he has won stays";
    EXPECT_EQ(history->playerInfo->getArmsChallengeTime(), startOfDay(options.clock->now()) + kDay);

    PassInfoTool::getInstance()->addDayWarData(kDailyStage, 1);
    poll();
    EXPECT_EQ(PassInfoTool::getInstance()->dayWarPassWarNum(kDailyStage), 1) << "only once a day";
    PassInfoTool::getInstance()->eraseDayWarData(kDailyStage);
}

TEST_F(NewDay, AScreenOfOneReplyIsAskedForAnewWhenItIsInFront) {
    GetNetDateTool* const requests = GetNetDateTool::getInstance();
    requests->sendPvpRequest(0);
    requests->SendDailyActiveNetRequest();
    until([this] { return opened("PvpMainLayer") && opened("DailyActiveLayer"); });
    const Weak<Node> arena(opened("PvpMainLayer")), tasks(opened("DailyActiveLayer"));
    const auto lower = [&] { return arena.get() == container->getChildren().front() ? arena : tasks; }();
    const auto upper = lower.get() == arena.get() ? tasks : arena;

    passMidnight();
    until([&] { return !upper.get(); });
    EXPECT_TRUE(lower.get());
    EXPECT_EQ(container->getChildrenCount(), 2);
    container->getChildren().back()->removeFromParent();
    until([&] { return !lower.get(); });
    EXPECT_EQ(container->getChildrenCount(), 1);
}

TEST_F(NewDay, AHubOpensAnewAtTheEntryThatWasShown) {
    const auto hub = [this] { return static_cast<HubLayer*>(container->getChildren().back()); };
    const auto shows = [&] { return hub()->getEntry(hub()->selectedIndex()).type; };
    GetNetDateTool::getInstance()->sendActiveRequest();
    until([this] { return opened("OperateActiveLayer"); });
    untilAnswered();
    ASSERT_NE(shows(), ActivityType::exchange);
    hub()->showEntry(ActivityType::exchange);
    until([&] { return shows() == ActivityType::exchange; });

    const Weak<Node> former(hub());
    passMidnight();
    until([&] { return !former.get(); });
    until([&] { return shows() == ActivityType::exchange; });
}

TEST_F(NewDay, TheCityCountsDownToWhatFollows) {
    openScreen(GameMainPage::create(false, false));
    untilAnswered();
    const auto hasClock = [this](int function) {
        seconds(1.1f);
        const Node* text = findIf(find(Fmt("function%d", function)), [](Node* node) {
            return dynamic_cast<Label*>(node) && static_cast<Label*>(node)->getString().find(':') != std::string::npos;
        });
        return text && text->isVisibleInTree();
    };
    ASSERT_TRUE(hasClock(CityFunction::luckyTurntable) && hasClock(CityFunction::crossServerWar));
    Json::Value over;
    over["luckyTurntable"]["endTime"] = Json::Int64(ServerTool::getInstance()->getServerTime());
    history->playerInfo->loadEvents(over);
    EXPECT_FALSE(hasClock(CityFunction::luckyTurntable));
    passMidnight();
    EXPECT_TRUE(hasClock(CityFunction::luckyTurntable));

    const int64_t end = ServerTool::getInstance()->getServerTime();
    history->playerInfo->setDuiyiTime(end);
    until([end] { return history->playerInfo->getDuiyiTime() > end; });
    EXPECT_TRUE(hasClock(CityFunction::crossServerWar));
}

TEST_F(NewDay, TheCityGetsTheButtonsOfWhatBeginsInTheirPlaces) {
    const auto buttons = [] {
        std::map<std::string, Vec2> places;
        findIf(find(GameMainPage::kPageName), [&](Node* node) {
            if (node->getName().starts_with("function") && node->isVisibleInTree())
                places[node->getName()] = node->convertToWorldSpace({});
            return false;
        });
        return places;
    };
    const auto enterCity = [this] {
        close("GameMainPage");
        openScreen(GameMainPage::create(false, false));
        untilAnswered();
    };
    Json::Value goesOn; // the lucky wheel, whose button comes before the month event's, doesn't
    goesOn["newPlayerWeekActivityVerb"]["statu"] = 1;
    goesOn["mainStartActivity"]["endTime"] = 600;
    goesOn["mainStartActivity"]["img"] = history->playerInfo->getLimitedLoopBtnImgStr();
    history->playerInfo->loadEvents(goesOn);
    enterCity();
    const size_t before = buttons().size();
    passMidnight();
    const std::map<std::string, Vec2> followed = buttons();
    EXPECT_GT(followed.size(), before);
    enterCity();
    EXPECT_EQ(followed, buttons());
}

TEST_F(NewDay, ThePackOfTheSecondDayHasItsButtonWhileItIsOnSale) {
    logIn();
    openScreen(GameMainPage::create(false, false));
    untilAnswered();
    const std::string button = Fmt("function%d", CityFunction::newPlayerLoginGift);
    EXPECT_FALSE(isShown(button));
    passMidnight();
    EXPECT_TRUE(isShown(button));
    closeOffers();
    picture("city-second-day");
    options.clock->advance(3 * kDay);
    poll();
    EXPECT_FALSE(isShown(button));
}

TEST_F(NewDay, TheCityWarsMapCountsDownOnlyToItsEnd) {
    GetNetDateTool::getInstance()->sendDataWithGametoken("getMyCityInfo");
    until([this] { return opened("CityBattleMainLayer") != nullptr; });
    EXPECT_TRUE(isShown("clockSp"));
    passMidnight();
    EXPECT_FALSE(isShown("clockSp")) << "the new war has hours left, for which the clock has no room";
}

TEST_F(NewDay, TheMonthEventsCoinsEndWithItsRoundInTheOpenCity) {
    options.clock->advance(monthRound(options.clock->now()).end - options.clock->now() - kHour / 2);
    client().call("spendDayForNewDayTest", {{"gameToken", ServerTool::getInstance()->getGameToken()}});
    logInVeteran();
    openScreen(GameMainPage::create(false, false));
    untilAnswered();
    EXPECT_EQ(history->getConsumeNum(kMonthCoin), 30);
    passMidnight();
    EXPECT_EQ(history->getConsumeNum(kMonthCoin), 0);
    options.clock->advance(-kDay);
    logInVeteran();
    GetNetDateTool::getInstance()->sendLimitedLoopUpdateRequest(false);
    untilAnswered();
    EXPECT_EQ(history->getConsumeNum(kMonthCoin), 30) << "the clock was ahead";
}

} // namespace
