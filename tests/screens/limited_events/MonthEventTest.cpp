// The month event from the city's button on: its hub and calendar, and the activities without battles.
#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/WinConditionTool.h"
#include "data/GameIds.h"
#include "model/AcActorTrainingData.h"
#include "model/AcCalendarData.h"
#include "model/AcMineData.h"
#include "model/AcShopData.h"
#include "model/JsonFields.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/NetForm.h"
#include "net/NetPromptTool.h"
#include "screens/main_page/GameMainPage.h"
#include "server/LimitedLoop.h"
#include "server/SampleWars.h"
#include "tests/ServerTest.h"
#include "tests/server/CityWarPlayers.h"

namespace {

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }

class MonthEvent : public ServerTest {
protected:
    // On a day of the round, from 1.
    void SetUp() override {
        ServerTest::SetUp();
        goToDay(2);
    }
    // Runs to the end of the present round and counts the days from there, so it lands in a later
    // round: day 2 is that end plus one day and one hour. The extra hour keeps the clock off the
    // boundary.
    void goToDay(int day) {
        const long now = options.clock->now();
        options.clock->advance(monthRound(now).end - now + (day - 1) * kDay + kHour);
    }
    void openHub() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
        settle();
    }
    void press(const std::string& name, Node* root) {
        ASSERT_TRUE(root) << name;
        tapOn(name, root);
        settle();
    }
    void press(const std::string& name, const char* screenName) { press(name, opened(screenName)); }
    // The answer has to come first: the frames then give the layers it opened time to appear.
    void settle() {
        ASSERT_TRUE(untilAnswered());
        frames(20);
    }
    // A refusal shows only in that the callback never runs, so the flag starts as false. The wait
    // must end before the return, since the callback writes to this local variable by reference.
    bool isGranted(const char* function, const NetForm& form) {
        bool granted = false;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value&) { granted = true; });
        EXPECT_TRUE(untilAnswered());
        return granted;
    }
};

} // namespace

// Activities with status 2 come first, by their timeZone: 3000, 9000, 9999 give ids 4, 2, 5.
// Status 1 follows and status 0 is last, though id 3 has the smallest timeZone of all. Id 6, of
// type 103, is left out of the list.
TEST_F(MonthEvent, TheCalendarBeginsWithWhatRuns) {
    event().loadJson(parseJson(R"({"activityAll": [
        {"id": 1, "type": 1, "status": 0, "timeZone": 5000}, {"id": 2, "type": 2, "status": 2, "timeZone": 9000},
        {"id": 3, "type": 3, "status": 1, "timeZone": 1000}, {"id": 4, "type": 4, "status": 2, "timeZone": 3000},
        {"id": 5, "type": 5, "status": 2, "timeZone": 9999}, {"id": 6, "type": 103, "status": 2}],
        "activity_data": {"6": {}}})"));
    std::vector<int> ids;
    for (const AcData& activity : event().getData<AcCalendarData>(AC_CALENDAR)->activityList)
        ids.push_back(activity.id);
    EXPECT_EQ(ids, (std::vector{4, 2, 5, 3, 1}));
}

// The victory screen needs them before the hub has ever been opened.
TEST_F(MonthEvent, TheLoginBringsItsDataAndTheCityLeadsToIt) {
    // Emptied so that an open activity below can only come from what is loaded after this.
    event().loadJson(Json::Value());
    logInVeteran();
    openScreen(GameMainPage::create(true, false));
    settle();
    EXPECT_TRUE(event().isActivityOpen(AC_ACTOR_TRAINING));
    closeOffers();
    tap(findIf(scene,
               [](Node* node) { return dynamic_cast<MenuItem*>(node) && node->getTag() == CityFunction::monthEvent; }));
    settle();
    ASSERT_TRUE(opened("LimitedLoopLayer"));
    EXPECT_TRUE(says("武将历练", opened("LimitedLoopCalendarLayer")));
    // The model is one object for all players, so the second login has to replace what the first
    // one loaded.
    logIn();
    EXPECT_FALSE(event().isActivityOpen(AC_ACTOR_TRAINING)) << "another player's, who may not have reached it";
}

TEST_F(MonthEvent, AfterABattleItsActivityOpensOnce) {
    logInVeteran();
    event().setShowBtn(AC_SHOP);
    GetNetDateTool::getInstance()->sendLimitedLoopRequest();
    ASSERT_TRUE(until([this] { return opened("LimitedLoopLayer") != nullptr; }));
    press("activity102", "LimitedLoopLayer"); // while the hub fades in
    EXPECT_TRUE(close("LimitedLoopShopLayer"));
    // A second shop would mean that the mark set above and the tap had each opened one.
    EXPECT_FALSE(close("LimitedLoopShopLayer"));
}

TEST_F(MonthEvent, CoinsBuyUpToTheLimitAndEndWithTheRound) {
    logInVeteran();
    openHub();
    const int coins = event().getCoinNum(), shovels = history->getConsumeNum(5133);
    EXPECT_GT(coins, 100);
    press("activity102", "LimitedLoopLayer");
    press("btn_buy", findChildNode("item0", opened("LimitedLoopShopLayer")));
    // The two reductions must leave the count at 0: only then do three additions end at 3.
    for (const char* step : {"img_min", "img_min", "img_add", "img_add", "img_add"}) tapOn(step);
    EXPECT_EQ(event().getData<AcShopData>(AC_SHOP)->buyNum, 3);
    press("btn_buy", "LimitedLoopShopBuyLayer");
    EXPECT_FALSE(opened("LimitedLoopShopBuyLayer"));
    EXPECT_EQ(history->getConsumeNum(5133), shovels + 3);
    EXPECT_EQ(event().getCoinNum(), coins - 24);
    EXPECT_TRUE(says(std::to_string(coins - 24), opened("LimitedLoopLayer")));
    EXPECT_TRUE(says(LF("xgdd", 3, 60)));

    const auto purchase = [](int aid, int count) {
        return NetForm::ofPlayer().add("aid", aid).add("gid", 1).add("num", count);
    };
    const int aid = event().getAcId();
    // Three of 60 are bought, so 57 are left and 58 is one too many.
    EXPECT_FALSE(isGranted("treasureShopExchange", purchase(aid, 58))) << "beyond the limit";
    EXPECT_FALSE(isGranted("treasureShopExchange", purchase(aid - 1, 1)));
    options.clock->advance(28 * kDay);
    EXPECT_FALSE(isGranted("treasureShopExchange", purchase(aid, 1))) << "the round is over";
    // Opening the hub loads the next round: its id is one higher, and neither coins nor purchases
    // come along.
    openHub();
    EXPECT_EQ(event().getAcId(), aid + 1);
    EXPECT_EQ(event().getCoinNum(), 0);
    EXPECT_EQ(event().getData<AcShopData>(AC_SHOP)->boughtCounts[0], 0);
}

TEST_F(MonthEvent, CoinsAlsoEndWithARoundThatIsOverDuringABattle) {
    logInVeteran();
    openHub();
    EXPECT_GT(event().getCoinNum(), 0);
    application->removeAllFunctionLayer(); // as the battle does
    options.clock->advance(28 * kDay);
    // The hub is not opened again, so the count must fall to 0 through this request and the city's
    // own opening.
    NetPromptTool::getInstance()->StartSendNetData(0);
    ASSERT_TRUE(untilAnswered());
    openScreen(GameMainPage::create(false, false));
    settle();
    EXPECT_EQ(event().getCoinNum(), 0);
}

TEST_F(MonthEvent, TheMineIsDugDownToItsLastRewardWhichIsHadOnce) {
    logInVeteran();
    openHub();
    press("activity51", "LimitedLoopLayer");
    const auto mine = [] { return event().getData<AcMineData>(AC_MINE); };
    EXPECT_EQ(mine()->maxFloor, 2) << "the veteran has found the first door";
    const int shovels = history->getConsumeNum(5133);
    int digs = 0;
    // Goes through the 25 cells of a floor in order until it finds the door. Content 0 is a cell
    // not yet dug; those already open cost no shovel and are not counted.
    for (int floor = 0, cell = 0; floor < AcMineData::kLastStage; ++cell) {
        ASSERT_LT(cell, 25) << "no door on floor " << floor;
        if (mine()->contentOf(floor, cell).first == 0) {
            tapOn(Fmt("dig%d", cell + 1), opened("MineNode"));
            tapOn("sure", opened("DJPopLayer"));
            ASSERT_TRUE(untilAnswered());
            close("TakeGoodsLayer");
            ++digs;
        }
        if (mine()->contentOf(floor, cell).first != AcMineData::kDoor) continue;
        tapOn(Fmt("dig%d", cell + 1), opened("MineNode"));
        ++floor;
        // The loop's own ++cell turns this into 0, the first cell of the next floor.
        cell = -1;
    }
    EXPECT_EQ(history->getConsumeNum(5133), shovels - digs);
    const int gold = history->getGold();
    press("btn_last_get", "MineNode");
    EXPECT_EQ(history->getGold(), gold + 500);
    ASSERT_TRUE(close("TakeGoodsLayer"));
    EXPECT_FALSE(
        isGranted("treasureMine", NetForm::ofPlayer().add("aid", event().getAcId()).add("gid", 6).add("goodID", 7)));
}

TEST_F(MonthEvent, WhoIsChosenForTrainingIsNamedAfterAVictory) {
    logInVeteran();
    openHub();
    press("activity104", "LimitedLoopLayer");
    const AcActorTrainingData& training = *event().getData<AcActorTrainingData>(AC_ACTOR_TRAINING);
    // Picks whichever of the first two places is not chosen now, since saving the present choice
    // again would prove nothing.
    const int chosen = training.selectedHeroIndex == 0 ? 1 : 0, heroId = training.heroAt(chosen);
    ASSERT_NE(heroId, 0);
    press(Fmt("general%d", heroId), "ActorTrainingLayer");
    press("btn_save", "ActorTrainingLayer");
    EXPECT_EQ(training.selectedHeroIndex, chosen);

    application->removeAllFunctionLayer();
    // No battle is fought: the war is announced, its conditions are set up and the result is
    // marked as pending before the result screen is opened directly.
    announceWar(201, {1, 2}, Entry::drill, [] {});
    settle();
    WinConditionTool::getInstance()->GetWinCondition(201);
    WinConditionTool::getInstance()->InitBattleCondition();
    history->resultPending = 1;
    openScreen(BattleSuccessOrDefeatLayer::create(false));
    ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
    press("training", find("victory"));
    ASSERT_TRUE(opened("ActorTrainingLayer"));
    // Coming from the victory, the player can see the choice but not change it.
    EXPECT_FALSE(isShown("btn_save", opened("ActorTrainingLayer")));
}

TEST_F(MonthEvent, WhoIsInTrainingLearnsTwiceAsMuchFromAVictory) {
    // Speaks to the server without any screen. Heroes 1 and 2 win the same war, so the first shows
    // the usual gain and the second, who is in training, the doubled one.
    CloudClient lord = client();
    lord.enter("player02", "关云长");
    growForCityWar(lord, false);
    const auto ask = [&lord](const char* function, CloudClient::Fields fields) {
        fields.insert(fields.begin(), {"gameToken", lord.gameToken});
        return lord.call(function, fields).result;
    };
    ask("changeSelectedHero", {{"id", 2}});
    const Json::Value war = ask("VerificationWar", {{"warID", 101}, {"heroes", parseJson("[1,2]")}});
    // The report carries the id that the start of the war returned, so the war has to be begun
    // first.
    const Json::Value result = ask("warSuccess", {{"id", war["id"]},
                                                  {"arr", parseJson(R"({"1": {}, "2": {}})")},
                                                  {"consume", parseJson("{}")},
                                                  {"s", 1},
                                                  {"star", 2},
                                                  {"a_arr", parseJson("{}")}});
    const int usual = jsonInt(result["newHeroes"][0], "EXP");
    // Without this a gain of 0 would pass as twice 0.
    EXPECT_GT(usual, 0);
    EXPECT_EQ(jsonInt(result["newHeroes"][1], "EXP"), 2 * usual);
}
