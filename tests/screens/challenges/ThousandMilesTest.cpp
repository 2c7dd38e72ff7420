// The thousand-mile journey: its lists, its rules on the server, and the ride from the city and back.
#include "battle/flow/WarStart.h"
#include "data/JourneyRules.h"
#include "model/PassInfoTool.h"
#include "net/GetNetDateTool.h"
#include "screens/campaign/Sweeps.h"
#include "screens/challenges/ThousandActorElem.h"
#include "screens/challenges/ThousandCityListTableView.h"
#include "screens/challenges/ThousandHeroListTableView.h"
#include "screens/challenges/ThousandMilesWalkLayer.h"
#include "server/Clock.h"
#include "server/SampleWars.h"
#include "tests/battle/BattleTest.h"
#include "ui/kit/Kit.h"

namespace {

PassInfoTool& progress() { return *PassInfoTool::getInstance(); }

class ThousandMiles : public BattleTest {
protected:
    void press(const std::string& name, const std::string& screen) {
        ASSERT_TRUE(until([&] { return opened(screen) && isShown(name, opened(screen)) && !opened("WaitingLayer"); }))
            << name << " of " << screen;
        tapOn(name, opened(screen));
        run(30);
        frames();
    }
    ThousandMilesWalkLayer* openJourney(int difficulty = 0) {
        ThousandMilesWalkLayer* screen = ThousandMilesWalkLayer::create(difficulty);
        openScreen(screen);
        frames(2);
        return screen;
    }
    void chooseMap(int mapId) {
        ASSERT_TRUE(until([this] { return opened("ExpeditionNewMainLayer"); }));
        frames(2);
        tapOn("img_cell_bg", find(Fmt("map%d", mapId), opened("ExpeditionNewMainLayer")));
        frames(2);
    }
    static MenuItem& city(int index) { return *find<MenuItem>(Fmt("cityPathS%d", index)); }

    // The result, or null after a refusal.
    Json::Value ask(const char* function, const NetForm& form) {
        Json::Value answer;
        ITools::getInstance()->call(function, form, scene, [&](const Json::Value& result) { answer = result; });
        untilAnswered();
        frames();
        return answer;
    }
    Json::Value askOfMap(const char* function, int mapId) {
        return ask(function, NetForm::ofPlayer().add("type", mapId));
    }
    // Without a battle; false when the server does not let him in.
    bool report(int warId, const std::vector<int>& team, bool won = true) {
        changesOneSide();
        const Json::Value start = ask("VerificationWar", warStartForm(warId, team));
        if (start.isNull()) return false;
        return !ask("breakWarSuccess", NetForm::ofPlayer().add("id", start["id"].asString()).add("s", won ? 1 : 0))
                    .isNull();
    }

    void winOnAuto(unsigned seed) {
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
        seedDice(seed);
        history->autoBattle = 1;
        ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 100000));
        ASSERT_TRUE(until([this] { return isShown("victory") || isShown("fail_Bg"); }));
        ASSERT_TRUE(isShown("victory")) << "war " << history->curWarId << " is too hard";
        run(120);
        frames();
        tapOn("confirm", find("victory"));
        ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
        untilAnswered();
        frames(2);
    }
    void rideToFirstCity() {
        application->removeAllFunctionLayer();
        // As the city's building does, where an offer may open over it.
        GetNetDateTool::getInstance()->sendExpeditionRequestByTag(1);
        chooseMap(2001);
        press("btn_confirm", "ConfirmLayer");
        press("cityPathS0", "ThousandMilesWalkLayer");
    }
};

// Who keeps the first city changes with the week.
class ThousandMilesOfNewPlayer : public ThousandMiles, public testing::WithParamInterface<int> {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        options.clock->advance((GetParam() + 3 - weekOf(options.clock->now()) % 3) * kWeek);
        logIn();
    }
};

TEST_P(ThousandMilesOfNewPlayer, WinsTheFirstCityAsSoonAsItOpensAndCollects) {
    EXPECT_FALSE(report(3001, {1, 2, 3})) << "below its level";
    for (const int warId : {101, 102}) {
        application->removeAllFunctionLayer();
        startWarOfTables(warId, {1, 2, 3});
        ASSERT_NO_FATAL_FAILURE(winOnAuto(1));
    }
    ASSERT_GE(history->getMasterLv(), 3);
    ASSERT_NO_FATAL_FAILURE(rideToFirstCity());
    const int boss = vxData->m_mQianLiBoss[history->qianLiMap[3001][1]]->hero_id;
    EXPECT_TRUE(says(vxData->m_mDicHero[boss - 1]->getActorName(), find("boss")));
    press("faceSp0", "ThousandHeroListTableView");
    EXPECT_TRUE(says(vxData->m_mSeid[251]->sename, opened("ThousandHeroInfoLayer")));
    tap({5, 270});
    press("battle", "ThousandHeroListTableView");
    for (const int heroId : {1, 2, 3}) press(Fmt("general%d", heroId), "ActorListLayer");
    picture("thousand-roster");
    const int silver = history->getMoney(), gold = history->getGold(), iron = history->getConsumeNum(5020);
    press("battleBtn", "ActorListLayer");
    ASSERT_NO_FATAL_FAILURE(winOnAuto(1));
    EXPECT_EQ(history->actorMap.at(boss - 1)->bossMarker, 1) << "whom the list showed";
    EXPECT_EQ(history->getGold(), gold + 10);
    EXPECT_EQ(history->getMoney(), silver) << "it waits in the chest";

    ASSERT_TRUE(opened("ThousandMilesWalkLayer"));
    EXPECT_FALSE(city(0).isEnabled());
    press("getItemsBtn", "ThousandMilesWalkLayer");
    press("confirm", "AccumulateShowReward");
    picture("thousand-collect");
    press("btn_confirm", "ConfirmLayer");
    ASSERT_TRUE(until([this] { return opened("TakeGoodsLayer"); }));
    seconds(1);
    picture("thousand-goods");
    EXPECT_TRUE(says("600", opened("TakeGoodsLayer")));
    EXPECT_EQ(history->getMoney(), silver + 600);
    EXPECT_EQ(history->getConsumeNum(5020), iron + 1);
    close("TakeGoodsLayer");
    press("getItemsBtn2", "ThousandMilesWalkLayer");
    EXPECT_TRUE(says(LL("wklqdgkjl")));
    press("disMenuItem", "ThousandMilesWalkLayer");
    EXPECT_TRUE(says(LL("ysddqndgk")));
}
INSTANTIATE_TEST_SUITE_P(Weeks, ThousandMilesOfNewPlayer, testing::Range(0, 3));

TEST_F(ThousandMiles, CitiesFallInTheirOrderOnceAWeekAndGeneralsTire) {
    EXPECT_FALSE(report(3002, {1, 2})) << "won already";
    EXPECT_FALSE(report(3004, {1, 2})) << "not reached";
    EXPECT_FALSE(report(3301, {1, 2})) << "not opened";
    EXPECT_TRUE(report(3003, {1, 2}, false));
    for (int warId = 3003; warId < 3003 + kJourneyEntries; ++warId) ASSERT_TRUE(report(warId, {1, 2})) << warId;
    EXPECT_FALSE(report(3015, {1, 3}));
    EXPECT_TRUE(report(3015, {3, 4}));
    EXPECT_TRUE(report(3201, {1, 2})) << "another difficulty counts for itself";

    EXPECT_EQ(askOfMap("getExpeditionReceive", 2001)["receiveGoods"], 3015);
    EXPECT_TRUE(askOfMap("getExpeditionReceive", 2001).isNull());
    for (const char* function : {"getExpeditionReceive", "setPlanExpeditionType"})
        EXPECT_TRUE(askOfMap(function, 2002).isNull()) << function;
    EXPECT_FALSE(report(3202, {1, 2}));
    logInVeteran();
    EXPECT_EQ(progress().expeditionType, 2001);
    EXPECT_EQ(history->playerInfo->weekHeroPlayCounts[1][2], kJourneyEntries);

    const int boss = history->qianLiMap[3001][1];
    options.clock->advance(kWeek);
    logInVeteran();
    EXPECT_EQ(progress().receiveGoods + progress().expeditionType + progress().getspacialWeekPassCount(), 0);
    EXPECT_EQ(history->playerInfo->lastWeekWars.size(), 16u);
    EXPECT_NE(history->qianLiMap[3001][1], boss);
    EXPECT_TRUE(report(3001, {1, 2}));
    options.clock->advance(2 * kWeek);
    logInVeteran();
    EXPECT_TRUE(history->playerInfo->lastWeekWars.empty());
}

TEST_F(ThousandMiles, ACityWonAfterTheWeekHasEndedDoesNotForfeitThoseBeforeIt) {
    const std::string battle = ask("VerificationWar", warStartForm(3003, {1, 2}))["id"].asString();
    options.clock->advance(kWeek);
    ASSERT_FALSE(ask("breakWarSuccess", NetForm::ofPlayer().add("id", battle).add("s", 1)).isNull());
    ASSERT_TRUE(report(3001, {1, 2}));
    EXPECT_EQ(askOfMap("getExpeditionReceive", 2001)["receiveGoods"], 3001);
}

TEST_F(ThousandMiles, ASweepFillsTheChestForThePriceThatIsShown) {
    const auto sweepOne = [this](const char* warIds) {
        return ask("batchSweepWar", NetForm::ofPlayer().add("warIDs", warIds, kRawJson));
    };
    EXPECT_TRUE(sweepOne("[3002]").isNull()) << "won in this week";
    for (const char* warIds : {"[3201]", R"({"0":3201})"})
        EXPECT_TRUE(sweepOne(warIds).isNull()) << "not won in the last";
    const int sweeps = sweepsLeft(), silver = history->getMoney();
    ThousandMilesWalkLayer* screen = openJourney();
    EXPECT_FALSE(isShown("sweepMI"));
    screen->clickSweepMenu();
    EXPECT_TRUE(says(Fmt(LL("yuanzhengsaodang"), 36)));
    press("sure", "DJPopLayer");
    ASSERT_TRUE(until([] { return !city(17).isEnabled(); }));
    EXPECT_EQ(sweepsLeft(), sweeps - 36);
    EXPECT_EQ(history->getMoney(), silver);

    logInVeteran();
    EXPECT_EQ(sweepsLeft(), sweeps - 36);
    const std::vector<int> waiting = uncollectedStages(journeyStages()[0]);
    EXPECT_EQ(waiting.size(), 18u);
    changesOneSide();
    EXPECT_EQ(askOfMap("getExpeditionReceive", 2001)["silver"], silver + rewardsOfStages(waiting)[kSilver]);
}

TEST_F(ThousandMiles, APlanShowsItsOwnMapAlsoBehindOneThatIsClosed) {
    changesOneSide();
    ThousandMilesWalkLayer* screen = openJourney();
    press("disMenuItem", "ThousandMilesWalkLayer");
    chooseMap(2003);
    EXPECT_FALSE(opened("ConfirmLayer"));
    chooseMap(2002);
    press("btn_confirm", "ConfirmLayer");
    ASSERT_TRUE(until([this] { return !opened("ExpeditionNewMainLayer"); }));
    EXPECT_EQ(city(0).getTag(), 3201);
    EXPECT_FALSE(isShown("getItemsBtn"));

    screen->showSelectHardNode(true);
    frames(2);
    press("map2001", "ThousandMilesWalkLayer");
    ASSERT_TRUE(until([] { return city(0).getTag() == 3001; }));
    EXPECT_TRUE(isShown("getItemsBtn"));

    const JourneyStages stages = journeyStages();
    for (const int warId : stages.at(2)) progress().addFirstPass(warId);
    progress().expeditionTypePlan = 2004;
    NotificationCenter::getInstance()->postNotification(kJourneyPlanned);
    frames();
    EXPECT_EQ(city(17).getTag(), 3418);

    // From the city, the way leads to the planned map again.
    progress().expeditionTypePlan = 2002;
    application->removeAllFunctionLayer();
    GetNetDateTool::getInstance()->sendExpeditionRequestByTag(0);
    ASSERT_TRUE(until([this] { return opened("ThousandMilesWalkLayer"); }));
    EXPECT_EQ(city(0).getTag(), 3201);
}

TEST_F(ThousandMiles, AStageAdmitsOnlyWhoHasComeSoFar) {
    Json::Value guide;
    guide["type"] = "guide";
    const auto pressByGuide = [&](int warId) {
        application->removeAllFunctionLayer();
        ThousandHeroListTableView* list = ThousandHeroListTableView::create(warId);
        openScreen(list);
        list->childCallBack(guide);
        frames(2);
    };
    pressByGuide(3004);
    EXPECT_FALSE(find<MenuItem>("battle")->isEnabled());
    EXPECT_TRUE(says(Fmt(LL("tgdgkkq"), 3)));
    vxData->m_mNetWarInfo[3003]->allow_lv = 200;
    pressByGuide(3003);
    EXPECT_TRUE(says(Fmt(LL("mydddwj"), 200)));
    EXPECT_FALSE(opened("ActorListLayer"));
    pressByGuide(3201);
    EXPECT_TRUE(opened("ActorListLayer"));
    EXPECT_EQ(history->battleWarDifficulty, 1);
}

TEST_F(ThousandMiles, TheListHasTheBossesAndOneEnemyOfEachJob) {
    changesOneSide();
    vxData->m_mNetWarInfo[3001]->enemy_lv = {{0, 20}};
    history->qianLiMap[3001] = {{1, 2}, {2, 999}};
    std::vector<ThousandActorElem> enemies = listStageEnemies(3001, parseJson(R"([
        {"hero_id": 161, "army_id": 2, "equip": "1,2,3,301", "seid": "3103,251", "copy_id": 4},
        {"hero_id": 162, "army_id": 2}, {"hero_id": 163, "army_id": 2, "plus_lv": 1, "equip": "1,2,3,301,5"},
        {"hero_id": 241, "army_id": 1}, {"hero_id": 181, "army_id": 2},
        {"hero_id": 0, "army_id": 2}, {"hero_id": 2500, "army_id": 2},
        {"hero_id": 68, "army_id": 2, "is_boss": 1}, {"hero_id": 191, "army_id": 2},
        {"hero_id": 69, "army_id": 2, "is_boss": 2, "seid": "201"}])"));
    std::ranges::sort(enemies, compHero);
    std::string told;
    for (const ThousandActorElem& enemy : enemies)
        told +=
            Fmt("%d:%d,%d,%d ", enemy.ActorId, enemy.Level, enemy.FashionId, static_cast<int>(enemy.seidMap.size()));
    EXPECT_EQ(told, "69:20,0,0 73:20,0,2 161:20,301,2 163:21,0,0 ");
}

TEST_F(ThousandMiles, TheEleventhEnemyStandsOnASecondPage) {
    ThousandHeroListTableView* list = ThousandHeroListTableView::create(3018);
    openScreen(list);
    for (int i = 0; i < 2; ++i) press("right", "ThousandHeroListTableView");
    ASSERT_TRUE(list->cellOf(1));
    EXPECT_EQ(list->getScrolled(), 457);
    EXPECT_FALSE(isShown("faceSp1", list->cellOf(1)));
    tapOn("faceSp0", list->cellOf(1));
    EXPECT_TRUE(says("西凉谋士", opened("ThousandHeroInfoLayer")));
    EXPECT_TRUE(close("ThousandHeroInfoLayer"));
    press("left", "ThousandHeroListTableView");
    EXPECT_EQ(list->getScrolled(), 0);
}

TEST_F(ThousandMiles, StagesAreCountedInWordsAndSortedByTheirIds) {
    const std::pair<int, const char*> names[] = {{3, "第三关"},    {10, "第十关"},     {12, "第十二关"},
                                                 {20, "第二十关"}, {45, "第四十五关"}, {100, "100"}};
    for (const auto& [number, name] : names) EXPECT_EQ(ThousandMilesWalkLayer::getGKIndexName(number), name);
    const std::pair<int, int> difficulties[] = {{3000, -1}, {3001, 0}, {3200, 0}, {3201, 1},
                                                {3300, 1},  {3301, 2}, {3400, 2}, {3401, 3}};
    for (const auto& [warId, difficulty] : difficulties) EXPECT_EQ(journeyDifficultyOf(warId), difficulty) << warId;
}

} // namespace
