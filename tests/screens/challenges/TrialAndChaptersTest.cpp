// The trial and the chapter challenge: from the city into their battles and back.
#include "model/PassInfoTool.h"
#include "model/TrialData.h"
#include "model/YellowSkyDataModel.h"
#include "net/GetNetDateTool.h"
#include "net/ServerTool.h"
#include "screens/challenges/PracticeRewardTableView.h"
#include "screens/challenges/TrialChooseLayer.h"
#include "screens/main_page/GameMainPage.h"
#include "script/Forces.h"
#include "server/Clock.h"
#include "tests/battle/ModeScreensTest.h"

namespace {

// Wars can be run in two ways here: by bare requests through start and win, which is quick and
// skips the screens, or through the layers with a real battle. Tests mix them, using requests to
// get past the wars they are not about.
class TrialAndChapters : public ModeScreensTest {
protected:
    Json::Value start(int warId, const char* team = "[1,2,3]") {
        return ask("VerificationWar", {{"warID", warId}, {"heroes", parseJson(team)}});
    }
    // Starts a war and reports it won at once. A refused start gives back its null id, so the
    // caller finds no goods in it. The damage matters for the boss, whose ranking is kept by it.
    Json::Value win(int warId, const char* team = "[1,2,3]", int damage = 0) {
        const Json::Value id = start(warId, team)["id"];
        return id.isNull() ? id : ask("playerBossWarSuccess", {{"id", id}, {"hurtBossHp", damage}, {"s", 1}});
    }
    // This is no mere question: it sends the real start request, and when granted the war has
    // begun. It is not won by that, so the wars behind it stay closed.
    bool mayStart(int warId, const char* team = "[1,2,3]") { return start(warId, team)["id"].isString(); }

    TrialData& trials = *TrialData::getInstance();
    YellowSkyDataModel& chapters = *YellowSkyDataModel::getInstance();
};

TEST_F(TrialAndChapters, TheCurrentFloorFollowsTheClearedWars) {
    changesOneSide();
    // The floor is the first one not cleared: with 5101, 5102 and 5104 done it is 3, war 5103.
    // Finished depends on the last war alone, so 5110 by itself finishes the trial although its
    // floor is still 1. With all ten done the floor stays at 10.
    const struct {
        std::vector<int> cleared;
        int floor, warId;
        bool isFinished;
    } kCases[] = {
        {{}, 1, 5101, false},
        {{5101, 5102, 5104}, 3, 5103, false},
        {{5110}, 1, 5101, true},
        {{5101, 5102, 5103, 5104, 5105, 5106, 5107, 5108, 5109, 5110}, 10, 5110, true},
    };
    for (const auto& one : kCases) {
        // Empties the cleared wars, or those of the case before would count here too.
        PassInfoTool::getInstance()->loadMapJson({});
        for (const int warId : one.cleared) PassInfoTool::getInstance()->addFirstPass(warId);
        EXPECT_EQ(trials.getCurWarSum(1), one.floor);
        EXPECT_EQ(trials.getCurWarId(1), one.warId);
        EXPECT_EQ(trials.isCurGIdPass(1), one.isFinished);
    }
    std::string rows;
    const auto* rewards = PracticeRewardTableView::create(51);
    // The table answers with null past its last row, which ends the loop. The ten floors are
    // gathered into four rows of neighbours.
    for (int row = 0; const PracticeRewardData* data = rewards->GetDataByIdx(row); ++row)
        rows += Fmt("%d-%d ", data->firstFloor, data->lastFloor);
    EXPECT_EQ(rows, "1-4 5-5 6-9 10-10 ");
}

TEST_F(TrialAndChapters, TheStripSnapsToATrial) {
    trials.SendNetRequest();
    awaitScreen("TrialLayer");
    // Each drag starts from where the last one ended. One to the right at the first trial and one
    // to the left at the third go nowhere, and 90 is too short to turn the page.
    const std::pair<float, int> kDrags[] = {{300, 1}, {-90, 1}, {-300.6f, 2}, {-300, 3}, {-300, 3}, {300, 2}};
    for (const auto& [way, trialId] : kDrags) {
        drag({480, 250}, {480 + way, 250});
        run(110);
        // A page is 810 wide, so trial 3 rests at (1 - 3) * 810 = -1620. The comparison is exact:
        // after the uneven drag of 300.6 the strip must still lie on a whole page.
        EXPECT_EQ(find<ScrollView>("strip")->getContentOffset().x, (1 - trialId) * 810) << way;
        EXPECT_EQ(find<Label>("trialName")->getString(), vxData->m_mTrialBase[trialId]->name);
        EXPECT_TRUE(isShown("trialName"));
    }
    press("toggle");
    picture("trial-list");
    press("trial1");
    EXPECT_EQ(find<ScrollView>("strip")->getContentOffset().x, 0);
    // Choosing a trial moves the strip, and a tap beside the list puts the list away.
    tap({300, 250});
    EXPECT_FALSE(isShown("trial1"));
}

TEST_F(TrialAndChapters, AFloorIsFoughtAndTheLastOneMakesTheFirstKill) {
    const char* const kTeam = "[18,19,23]";
    // The second floor is refused before the first is won, and the first is refused to generals
    // who do not belong to this trial.
    EXPECT_FALSE(mayStart(5202, kTeam));
    EXPECT_FALSE(mayStart(5201));
    for (int warId = 5201; warId <= 5210; ++warId) ASSERT_TRUE(win(warId, kTeam).isMember("goods"));
    EXPECT_FALSE(mayStart(5210, kTeam));
    // The ten wins were bare requests, so the login is what brings them into the client.
    logInVeteran();

    openScreen(GameMainPage::create(false, false));
    run(30);
    ASSERT_TRUE(untilAnswered());
    static_cast<GameMainPage*>(opened("GameMainPage"))->addFunctionLayer(CityFunction::starTrial);
    awaitScreen("TrialLayer");
    const int silver = history->getMoney();
    press("challenge");
    ASSERT_NO_FATAL_FAILURE(sendOut({}));
    ASSERT_NO_FATAL_FAILURE(fightOnAuto());
    ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
    run(120);
    // Goes on to the next floor straight from the victory panel, with the same three generals and
    // without passing the trial's screen.
    press("again", find("victory"));
    // Round 1 alone could be met before the new enemies stand on the field, so both are awaited.
    ASSERT_TRUE(runUntil([] { return history->GetCurRound() == 1 && history->getBattleEnemyNum() > 0; }));
    EXPECT_EQ(history->getBattleOwnNum(), 3);
    ASSERT_NO_FATAL_FAILURE(winAndReturnTo("TrialLayer"));
    // Two floors have been won, one before and one after the button, so the third of ten is next.
    EXPECT_TRUE(says(LF("dangqiancengshu", 3, 10)));
    EXPECT_EQ(history->getMoney(), silver + 2000);
    // The first trial's first kill belongs to someone else, the second's to the veteran by his ten
    // wins, and the third's to nobody yet.
    ASSERT_TRUE(trials.getFirstData(1) && trials.getFirstData(2));
    EXPECT_NE(trials.getFirstData(1)->nickname, "百战老将");
    EXPECT_EQ(trials.getFirstData(2)->nickname, "百战老将");
    EXPECT_FALSE(trials.getFirstData(3));
}

TEST_F(TrialAndChapters, ATrialWithoutItsGeneralsListsThem) {
    logIn();
    openScreen(TrialChooseLayer::create());
    press("spNode1");
    EXPECT_TRUE(close("HeroListLayer"));
    press("spNode0");
    ASSERT_TRUE(opened("TrialLayer"));
    // Drags to the second trial, whose generals the newcomer lacks. Its challenge must list them
    // instead of opening the roster.
    drag({480, 250}, {180, 250});
    run(180);
    frames();
    picture("trial-locked");
    press("challenge");
    EXPECT_TRUE(opened("HeroListLayer"));
    EXPECT_FALSE(opened("ActorListLayer"));
    EXPECT_FALSE(mayStart(5101)); // his level is too low
    EXPECT_FALSE(mayStart(24101));
}

// With the three that he began with, at the lord's level and without treasures.
TEST_F(TrialAndChapters, TheFirstStagesAreWonAtTheLevelThatOpensThem) {
    logIn();
    for (const auto& [warId, level] : {std::pair{24101, 19}, std::pair{5101, 8}}) {
        for (const int heroId : {1, 2, 3}) {
            // Actors are kept from 0 while generals count from 1, hence the step back by one.
            // InitAbility has to come after the level, since the abilities follow from it.
            history->actorMap.at(heroId - 1)->SetActorLv(level, 0);
            history->actorMap.at(heroId - 1)->InitAbility();
        }
        ASSERT_TRUE(enterWar(warId, {1, 2, 3}, vxData->m_mNetWarInfo[warId]->battleType));
        history->autoBattle = 1;
        using enum BattleControler::State;
        // Stops at a defeat as well, so that a lost battle fails on its state and not by running
        // out of steps.
        ASSERT_TRUE(runUntil([] { return controler().state == kVictory || controler().state == kDefeat; }, 100000));
        EXPECT_EQ(controler().state, kVictory) << warId;
        history->autoBattle = 0;
        // The next war must start without the screens of this one.
        kernel->removeAllScreen();
        frames();
    }
}

TEST_F(TrialAndChapters, AChapterWarIsWonOnceAWeek) {
    GetNetDateTool::getInstance()->sendYellowSkyRequest();
    awaitScreen("YellowSkyMainLayer");
    EXPECT_FALSE(find("chapter3"));
    press("chapter1");
    press("war24102");
    // The second war cannot be picked before the first is won, so the press leaves the choice
    // where it was.
    EXPECT_EQ(chapters.getSelectedWarId(), 24101);
    press("battleBtn");
    ASSERT_NO_FATAL_FAILURE(sendOut({1, 2, 3}));
    ASSERT_NO_FATAL_FAILURE(winAndReturnTo("YellowSkyMainLayer"));
    EXPECT_EQ(find<Text>("scheduleNumText", find("chapter1"))->getString(), "11%");
    press("chapter1");
    EXPECT_FALSE(isShown("battleBtn"));
    press("war24102");
    EXPECT_TRUE(isShown("battleBtn"));
    picture("chapter-second-war");

    // Refused for three reasons: the first war is already won this week, the second still stands
    // before the third, and the third chapter is closed.
    EXPECT_FALSE(mayStart(24101));
    EXPECT_FALSE(mayStart(24103));
    EXPECT_FALSE(mayStart(24301));
    options.clock->advance(kWeek);
    // The new week opens the first war and closes the second again. The start granted here wins
    // nothing, so it does not open the second.
    EXPECT_TRUE(mayStart(24101));
    EXPECT_FALSE(mayStart(24102));
}

TEST_F(TrialAndChapters, TheGuardsLeadToTheDestinyBossAndHisRanking) {
    GetNetDateTool::getInstance()->sendYellowSkyRequest();
    awaitScreen("YellowSkyMainLayer");
    press("chapter2");
    // The boss is tried before his guards are beaten; neither the screen nor the server lets him
    // be fought.
    press("module3");
    press("battleBtn");
    EXPECT_FALSE(opened("ActorListLayer"));
    EXPECT_FALSE(mayStart(24205));
    press("module1");
    press("battleBtn");
    ASSERT_NO_FATAL_FAILURE(sendOut({1, 2, 3}));
    const int guard = chapters.destinyBossOf(24201)->hero_id;
    // The actor's id counts from 0 and hero_id from 1.
    EXPECT_EQ(history->enemyBattleActors[0]->actorId + 1, guard);
    ASSERT_NO_FATAL_FAILURE(winAndReturnTo("YellowSkyMainLayer"));

    // The other three guards are beaten by request. With the one fought above that makes four, and
    // the boss behind them opens.
    for (const int warId : {24202, 24203, 24204}) ASSERT_TRUE(win(warId).isMember("goods"));
    press("chapter2");
    press("module5");
    picture("chapter-destiny");
    press("battleBtn");
    ASSERT_NO_FATAL_FAILURE(sendOut({1, 2, 3}));
    ASSERT_NO_FATAL_FAILURE(winAndReturnTo("YellowSkyMainLayer"));
    EXPECT_TRUE(find("chapter3"));
    press("img_rank", find("chapter2"));
    EXPECT_TRUE(opened("BossBattleRankLayer"));

    const Json::Value ranking = ask("getPlayerGuardBossRank");
    // The record must be above 1, so that the hunt with a damage of 1 below is certain to be worse
    // and must leave it unchanged.
    EXPECT_GT(jsonInt(ranking, "myMaxBossHp"), 1);
    EXPECT_FALSE(win(24205, "[]", 1).isMember("goods")); // only the day's first hunt is paid
    EXPECT_EQ(ask("getPlayerGuardBossRank")["myMaxBossHp"], ranking["myMaxBossHp"]);

    options.clock->advance(kWeek);
    EXPECT_EQ(jsonInt(ask("getPlayerGuardBossRank"), "myRank"), 0);
    // Loads the new week into the client, where the first guard must now be another general and
    // the boss is closed again.
    chapters.loadBossWarNetData(ask("getPlayerBossWarDetail"));
    EXPECT_NE(chapters.destinyBossOf(24201)->hero_id, guard);
    EXPECT_FALSE(mayStart(24205));
    EXPECT_NE(ask("getAllEmail").toStyledString().find("5003"), std::string::npos);
}

TEST_F(TrialAndChapters, HungerCostsMpOnceARound) {
    ASSERT_TRUE(enterWar(24301, {2}, kFirstChapterBattle));
    HistoryActor& general = *history->actorMap.at(1);
    for (const int round : {2, 3}) {
        // The own side plays by itself until the enemy's turn. It is then switched off, so that
        // the next own turn waits for the player and mp can be read before anything is spent.
        history->autoBattle = 1;
        ASSERT_TRUE(runUntil([] { return history->turnSide == kEnemyCamp; }));
        history->autoBattle = 0;
        // Set during the enemy's turn, after the general has spent his own. The new round takes 5,
        // leaving 15, and setting 20 again in the second pass shows that each round costs the
        // same.
        general.curMp = 20;
        ASSERT_TRUE(runUntil(awaitsPlayer));
        EXPECT_EQ(history->GetCurRound(), round);
        EXPECT_EQ(general.GetCurMp(), 15);
    }
}

TEST_F(TrialAndChapters, ProgressIsReadInsideOrBesideItsObject) {
    for (
        const char* reply : {
            R"({"openPlayerMystery": {"warProcess": [{"chapter": 3, "passWar": {"2": [7, 7]}}], "playerBossWar": true}})",
            R"({"openPlayerMystery": {}, "warProcess": [{"chapter": 3, "passWar": {"2": [7, 8]}}], "playerBossWar": true})",
        }) {
        chapters.loadNetData(parseJson(reply));
        // Wars are counted by entry, so 7 listed twice makes two. The second reply replaces the
        // first, or the count would be 4.
        EXPECT_EQ(chapters.progress[3].passedCount, 2);
        EXPECT_TRUE(chapters.isBossChapterOpen);
    }
    chapters.loadBossWarNetData(parseJson(R"({"destinyBossWar": {"99": 1, "101": 2}, "destinyPassWar": {"101": 0}})"));
    chapters.selectedChapter = YellowSkyDataModel::kBossChapter;
    chapters.selectedModule = 1;
    EXPECT_EQ(chapters.getSelectedWarId(), 101);
    // Being listed is not enough: a 0 in destinyPassWar means that the war is not yet passed.
    EXPECT_FALSE(chapters.isCurChaCurModWarPass(101));
    chapters.selectedModule = 3;
    // The reply names two wars, so module 3 has none and the id is 0.
    EXPECT_EQ(chapters.getSelectedWarId(), 0);
}

} // namespace
