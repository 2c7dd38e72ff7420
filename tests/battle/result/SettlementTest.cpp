/*
 * Brings battles to their result and checks the panel, the report to the server and what the
 * player gains or loses. announce and settle get there without a fight: the first has the server
 * open the war and fills the own side, the second sets resultPending and opens the layer. begin
 * starts a war from the tables and stops where the player is to act. Leaving the panel clears
 * resultPending, which several tests use to see that the way out worked.
 */
#include <regex>

#include <gmock/gmock.h>

#include "battle/hud/BattleSuccessOrDefeatLayer.h"
#include "battle/records/ActorBattleGainData.h"
#include "battle/records/WinConditionTool.h"
#include "model/AchievementTool.h"
#include "model/JsonFields.h"
#include "model/PassInfoTool.h"
#include "screens/campaign/WarSelectLayer.h"
#include "server/Belongings.h"
#include "server/SampleWars.h"
#include "tests/battle/BattleTest.h"

namespace {

class Settlement : public BattleTest {
protected:
    // Waits until the server has agreed to the war, because its report is refused if it carries
    // another string id than the one given out here.
    void announce(int warId) {
        bool agreed = false;
        announceWar(warId, {1, 2}, Entry::drill, [&] { agreed = true; });
        ASSERT_TRUE(until([&] { return agreed; }));
        // The count goes back to 0 first, so actors left from an earlier war do not stay in the
        // list.
        history->ownBattleCount = 0;
        for (const int actorId : {1, 0})
            history->ownBattleActors[history->ownBattleCount++] = history->actorMap.at(actorId);
        WinConditionTool::getInstance()->GetWinCondition(warId);
        WinConditionTool::getInstance()->InitBattleCondition();
    }
    // defeat is what the client claims. The panel can still differ: a refused victory or a replay
    // with status 0 shows a defeat, and a lost boss hunt shows a victory. The layer is returned so
    // that a test can ask it for its report.
    BattleSuccessOrDefeatLayer* settle(bool defeat) {
        history->resultPending = 1;
        BattleSuccessOrDefeatLayer* layer = BattleSuccessOrDefeatLayer::create(defeat);
        openScreen(layer);
        return layer;
    }
    [[nodiscard]] bool shows(const char* name) {
        const bool found = until([name] { return find(name) != nullptr; });
        seconds(1); // its buttons come a moment later
        return found;
    }
    // A missing label gives "none", so the comparison fails where a null would crash.
    static std::string textOf(const char* name) { return find<Label>(name) ? find<Label>(name)->getString() : "none"; }
    static int litStars() {
        const auto& parts = find("victory")->getChildren();
        return static_cast<int>(std::ranges::count_if(parts, [](Node* part) { return part->getName() == "litStar"; }));
    }
    void begin(int warId) {
        startWarOfTables(warId, {1, 2, 3});
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        ASSERT_TRUE(runUntil(awaitsPlayer));
    }
    void expectWayBack() {
        tap(find("confirm", find("victory") ? find("victory") : find("fail_Bg")));
        // The battle has 100 frames to close, and two more let the panel go before it is looked
        // for.
        ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
        frames(2);
        EXPECT_FALSE(find("victory") || find("fail_Bg"));
        const auto& screens = container->getChildren();
        EXPECT_TRUE(std::ranges::any_of(screens, [](Node* shown) { return dynamic_cast<WarSelectLayer*>(shown); }));
    }
};

TEST_F(Settlement, ANewPlayerWinsTheFirstWarLosesTheSecondAndKeepsWhatHeWon) {
    logIn();
    const int silver = history->getMoney();
    // The extra power lets automatic play win the first war, on which the stars, silver and levels
    // below depend.
    for (const int actorId : {0, 1, 2}) history->actorMap.at(actorId)->basePower += 500;
    begin(101);
    EXPECT_EQ(textOf("winCon1"), "击败所有敌军");
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 60000));
    EXPECT_TRUE(screen().lossByLeaving()) << "until the server has heard of it";
    ASSERT_TRUE(shows("victory"));
    EXPECT_FALSE(screen().lossByLeaving());
    picture("settlement-victory");
    const int stars = litStars(), level = history->actorMap.at(1)->GetActorLv();
    EXPECT_GE(stars, 2);
    EXPECT_GT(level, 1);
    EXPECT_EQ(textOf("silverLab"), "300");
    EXPECT_EQ(textOf("expLab"), "100(+0%)");
    EXPECT_TRUE(find("reward801"));
    EXPECT_EQ(history->getMoney(), silver + 300);
    expectWayBack();

    history->autoBattle = 0;
    begin(102);
    // The state is set by hand, so the second war is lost without being played out.
    controler().state = BattleControler::kDefeat;
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }));
    ASSERT_TRUE(shows("fail_Bg"));
    picture("settlement-defeat");
    EXPECT_FALSE(find("arrow4")->isVisible());
    expectWayBack();

    // Taken before the login, which loads the player anew from the server. Equal values afterwards
    // show that the server has booked the victory as the client did, and that the lost war changed
    // none of them.
    const auto feats = AchievementTool::getInstance()->getAchDataNumByType(9);
    const auto items = history->getConsumeNum(801);
    EXPECT_GT(feats, 0);
    logIn();
    EXPECT_EQ(PassInfoTool::getInstance()->getWarStarNumByWarId(101), stars);
    EXPECT_FALSE(PassInfoTool::getInstance()->isFirstPass(102));
    EXPECT_EQ(history->getMoney(), silver + 300);
    EXPECT_EQ(std::pair(history->getMasterLv(), history->getMasterExp()), std::pair(3, 0));
    EXPECT_EQ(history->actorMap.at(1)->GetActorLv(), level);
    EXPECT_EQ(history->getConsumeNum(801), items);
    EXPECT_EQ(AchievementTool::getInstance()->getAchDataNumByType(9), feats);
}

TEST_F(Settlement, TheServerAcceptsTheReportOfEveryTypeOfBattle) {
    struct Case {
        int type, warId;
        const char *function, *form, *panel;
    };
    // The names stand in the order in which the form sends them, because they are joined and
    // compared as one text.
    const std::string stage = "seidList id arr consume s star a_arr killList casterSkill ";
    const std::string plain = stage + "hurtList", guildBoss = stage + "hurtHP hurtList";
    // The form pointers lead into plain and guildBoss, which must outlive the table and stay
    // unchanged.
    const Case cases[] = {
        {1, 101, "warSuccess", plain.c_str(), "victory"},
        {4, 4101, "romanceSuccess", "seidList aid warID s id", "victory"},
        {7, 4000, "arenaWarSuccess", "id s hurtList", "ladder"},
        {8, 200201, "warSuccess", guildBoss.c_str(), "victory"},
        {12, 8001, "nounBattleResult", "id s hurtHeroHpArr hurtHeroMpArr hurtList", "victory"},
        {13, 6101, "resultGuardWar", "seidList id warId s hurtHeroHpArr hurtHeroMpArr hurtList", "victory"},
        {14, 4001, "gloriousWarSuccess", "id s hurtList", "ladder"},
        {17, 7001, "warSuccess", plain.c_str(), "victory"},
        {18, 4002, "highWarSuccess", "id s round time", "ladder"},
        {19, 9001, "successGauntletWars", "id s hurtList", "ladder"},
        {20, 7002, "activityWarSuccess", "seidList aid box s id star", "victory"},
        {21, 50001, "breakWarSuccess", "seidList aid warID s", "victory"},
        {22, 50401, "warSuccess", plain.c_str(), "victory"},
        {26, 24205, "playerBossWarSuccess", "seidList id hurtBossHp s", "victory"},
    };
    // Gives the number that reportOf takes for a battle type. A type not listed, such as 21, uses
    // 2.
    const std::map<int, int> modes = {{7, 3}, {12, 5}, {13, 6}, {14, 7}, {18, 8}, {19, 9}};
    constexpr int kSteps = 9;
    AchievementTool* feats = AchievementTool::getInstance();
    feats->setBattleAchievementData(kSteps, 1);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.type);
        announce(c.warId);
        history->battleType = c.type;
        const int steps = feats->getAchDataNumByType(kSteps);
        // The item leaves the stock and is noted as used, as if it had been spent in the battle.
        --history->consumableCounts[801];
        WinConditionTool::getInstance()->AddBattleConsumes(801, 1);
        BattleSuccessOrDefeatLayer* layer = settle(c.type == 26); // a boss hunt is never lost
        const auto report = layer->reportOf(modes.count(c.type) ? modes.at(c.type) : 2);
        EXPECT_STREQ(report.function, c.function);
        std::string names;
        const std::string form = report.form.formText();
        // The iterator refers to both the text and the pattern while it runs, so form and field
        // must last through the loop and cannot be temporaries.
        const std::regex field("&([A-Za-z_]+)=");
        for (std::sregex_iterator name(form.begin(), form.end(), field), end; name != end; ++name)
            names += (names.empty() ? "" : " ") + name->str(1);
        EXPECT_EQ(names, c.form);
        EXPECT_TRUE(shows(c.panel));
        // The steps must rise exactly when the report carries a_arr: type 1 raises them, type 7
        // does not.
        EXPECT_EQ(feats->getAchDataNumByType(kSteps) > steps, names.find("a_arr") != std::string::npos);
        // Otherwise this panel could still be found when the next case looks for its own.
        application->removeAllFunctionLayer();
    }
}

TEST_F(Settlement, AWarOfEveryTypeStartsWithBothSidesOnTheField) {
    std::map<int, int> firstWars;
    // emplace leaves an existing entry alone, so each type keeps the first of its wars met in the
    // table.
    for (const auto& [warId, _] : vxData->m_mNetWarInfo) firstWars.emplace(battleTypeOfWar(warId), warId);
    for (const auto& [type, warId] : firstWars) {
        SCOPED_TRACE(warId);
        // The wait below ends at any current screen, so the one from the war before has to be
        // gone.
        kernel->removeAllScreen();
        frames();
        startWarOfTables(warId, veteransTeam(warId), Entry::drill);
        ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
        skipStory();
        EXPECT_TRUE(
            runUntil([] { return BattleScreen::current() && controler().state == BattleControler::kFreeCommand; }));
        EXPECT_GT(history->getBattleOwnNum(), 0);
        EXPECT_GT(history->getBattleEnemyNum(), 0);
    }
}

TEST_F(Settlement, AGeneralAmongTheRewardsJoinsOnce) {
    logIn();
    int card = 0;
    // There is no break, so the last fitting card is used. Its general must not be owned yet, or
    // the count below could not rise.
    for (const auto& [goodsId, item] : vxData->m_mGoodsItem)
        if (item->heroid > 0 && !history->isOwnActor(item->heroid)) card = goodsId;
    ASSERT_GT(card, 0);
    const size_t generals = history->ownHeroIndexList.size();
    changesOneSide();
    Json::Value record, result;
    giveGoods(record, {{card, 1}}, result);
    history->onHttpGoodsAdd(result, true, false, false);
    EXPECT_EQ(history->ownHeroIndexList.size(), generals + 1);
}

TEST_F(Settlement, StarsFollowTheConditionsAndAStageYieldsItsSilverOnce) {
    const int yield = PassInfoTool::getInstance()->getSilverOrigin();
    announce(101);
    // No blow was struck, so the victory is set by hand. It is worth two stars, both in the report
    // and on the panel.
    WinConditionTool::getInstance()->battleWon = true;
    // The 4 comes out as atkNum of general 2. General 1 has no figures, yet the report lists him
    // with zeros.
    history->battleStats->setActorGetExpData(2, 3, 4);
    const Json::Value body = parseJson(settle(false)->reportOf(2).form.body());
    EXPECT_EQ(body["star"], 2);
    EXPECT_EQ(body["arr"],
              parseJson(R"({"1":{"atkNum":0,"beAtkNum":0,"exp":0},"2":{"atkNum":4,"beAtkNum":0,"exp":0}})"));
    ASSERT_TRUE(shows("victory"));
    EXPECT_EQ(litStars(), 2);
    EXPECT_EQ(PassInfoTool::getInstance()->getSilverOrigin(), yield);
}

TEST_F(Settlement, ARefusedVictoryIsADefeatWhoseAdviceCanBeTaken) {
    changesOneSide();
    announce(101);
    // The server does not know this string id and refuses the report, so the claimed victory turns
    // into a defeat.
    history->setCurWarStringId("another");
    const int items = history->getConsumeNum(801);
    // Nothing is taken from the stock here, so the return of the used items shows as two more than
    // before.
    WinConditionTool::getInstance()->AddBattleConsumes(801, 2);
    settle(false);
    ASSERT_TRUE(shows("fail_Bg"));
    EXPECT_EQ(history->getConsumeNum(801), items + 2);

    const Vec2 row = centreOf(find("arrow5")) + Vec2(100, 0);
    // Six points of movement make this a drag, which must not choose the row. A tap on the same
    // spot does, and the row of arrow5 is kept as 6.
    drag(row, row + Vec2(6, 0));
    EXPECT_TRUE(history->resultPending);
    tap(row);
    EXPECT_FALSE(history->resultPending);
    EXPECT_EQ(history->getFailString(), 6);
}

TEST_F(Settlement, WithoutAServerThePlayerCanSendAgainOrLeave) {
    announce(101);
    // With no server the report cannot arrive. The player can send it again with sure, or give up
    // with cancel, which leaves a defeat to confirm.
    server.reset();
    settle(false);
    ASSERT_TRUE(shows("sure"));
    tap(find("sure"));
    ASSERT_TRUE(shows("cancel"));
    frames(10);
    picture("settlement-offline");
    tap(find("cancel"));
    ASSERT_TRUE(shows("fail_Bg"));
    tap(find("confirm"));
    EXPECT_FALSE(history->resultPending);
    restartServer();
}

TEST_F(Settlement, ATrialGoesOnWithItsNextWar) {
    announce(5101);
    history->ownBattleActors[history->ownBattleCount++] = history->actorMap.at(2); // it asks for all three brothers
    // Kept because the next war must get a string id of its own, neither empty nor this one.
    const std::string fought = history->getCurWarStringId();
    settle(false);
    ASSERT_TRUE(shows("again"));
    tap(find("again"));
    ASSERT_TRUE(until([] { return !history->resultPending; }));
    EXPECT_EQ(history->curWarId, 5102);
    EXPECT_EQ(history->getIsDailyAgain(), 1);
    EXPECT_THAT(history->getCurWarStringId(), testing::Not(testing::AnyOf("", fought)));

    announce(5110);
    settle(false);
    ASSERT_TRUE(shows("victory"));
    EXPECT_FALSE(find("again"));
}

TEST_F(Settlement, ATrialStopsOnlyWhereItsNextWarBarsOneOfTheTeam) {
    // A reference into the shared table, so the ban acts on the next war itself and has to be
    // lifted at the end.
    IntMap& barred = vxData->m_mNetWarInfo[5102]->avoid_hid;
    // The team is heroes 1, 2 and 3. Barring 3 keeps the trial at 5101, while 9 is not in the
    // team, so the trial goes on to 5102.
    for (const auto& [heroId, warAfter] : {std::pair(3, 5101), {9, 5102}}) {
        barred = {{heroId, 1}};
        announce(5101);
        history->ownBattleActors[history->ownBattleCount++] = history->actorMap.at(2);
        settle(false);
        ASSERT_TRUE(shows("again"));
        tap(find("again"));
        ASSERT_TRUE(until([] { return !history->resultPending && !find("again"); }));
        EXPECT_EQ(history->curWarId, warAfter) << heroId;
    }
    barred.clear();
}

// He has 1385 points, and has won the last two.
TEST_F(Settlement, ALadderPartsTheStreakFromTheVictory) {
    // A win gives 10 and the streak's bonus comes on top: 1385 + 10 + 2 = 1397, then 1397 + 10 + 3
    // = 1410. The defeat takes 10 and leaves 1400. Each case starts from the score of the one
    // before, so their order counts.
    for (const auto& [defeat, line, figure, score] :
         {std::tuple(false, "bonus", "+2", "1397"), {false, "bonus", "+3", "1410"}, {true, "loss", "-10", "1400"}}) {
        announce(4000);
        settle(defeat);
        ASSERT_TRUE(shows("ladder"));
        EXPECT_EQ(textOf(line), figure);
        EXPECT_EQ(textOf("score"), score);
        tap(Vec2(100, 100));
        EXPECT_FALSE(history->resultPending);
        // The tap ends the pending result at once, but the panel takes a moment to go.
        seconds(0.7f);
        EXPECT_FALSE(find("ladder"));
    }
}

TEST_F(Settlement, AReplayShowsWhatTheServerJudged) {
    history->battleType = kAthleticsReplay;
    // settle is told of a victory, but in a replay the status 0 decides, and the defeat is shown.
    history->netBattleData["status"] = 0;
    settle(false);
    EXPECT_TRUE(find("fail_Bg"));
    EXPECT_FALSE(find("arrow0")->isVisible()) << "it would only lead back to the list";
    frames();
    picture("settlement-replay");
}

TEST_F(Settlement, ABattleWithoutAReportDoesNotKeepTheNextLoginFromItsAchievements) {
    AchievementTool* achievements = AchievementTool::getInstance();
    // The 7 is counted for a battle that does not report, so the login must drop it and start from
    // 0.
    achievements->battleInitAchievementData();
    achievements->addAchievementNum(3, 7);
    logIn();
    EXPECT_EQ(achievements->getAchDataNumByType(3), 0);
}

} // namespace
