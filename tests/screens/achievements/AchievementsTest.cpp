#include "server/Achievements.h"
#include "model/AchievementTool.h"
#include "model/JsonFields.h"
#include "screens/achievements/AchievementTableView.h"
#include "server/Clock.h"
#include "server/Ladders.h"
#include "server/SampleWars.h"
#include "server/Wars.h"
#include "tests/battle/BattleTest.h"
#include "tests/screens/mail/ClaimTest.h"
#include "ui/kit/TabBar.h"

namespace {

using Types = std::vector<int>;

const ServesFunction beginDuel("test_beginDuel", [](ServerCall& call) {
    const Json::Value result = beginWar(call, War::find(4000), {1});
    call.player["openWar"]["ladder"] = kArenaLadder;
    return result;
});

class Achievements : public ClaimTest {
protected:
    void claim(int type) {
        tapOn("menuItem", find(Fmt("achievement%d", type)));
        ASSERT_TRUE(untilAnswered());
    }
    // Past the screen.
    bool isGranted(int type) {
        changesOneSide();
        return !ask("getAchievementAward", NetForm::ofPlayer().add("type", type)).isNull();
    }
};

TEST_F(Achievements, ClaimableRowsLeadAndMoveOnlyWhenNothingIsLeftToClaim) {
    constexpr int kField = 1, kSecrets = 3;
    AchievementLists lists;
    lists.initElemData({{2, {{0, 3000}, {1, 205}}},
                        {9, {{0, 1000}}},
                        {12, {{0, 10}}},
                        {52, {{0, 1}, {1, 5201}}},
                        {53, {{0, 0}}},
                        {57, {{0, 1}}}});
    EXPECT_EQ(lists.firstTab(), kField);
    EXPECT_EQ(lists.typesOf(kField, false), (Types{9, 12, 2, 3, 8, 10, 11, 13}));
    EXPECT_EQ(lists.typesOf(kField, true), (Types{9, 12, 3, 8, 10, 11, 13}));
    EXPECT_EQ(lists.typesOf(kSecrets, false), (Types{52, 57}));
    EXPECT_EQ(lists.rowOf(2).getEnableReceive(), AchievementElemData::kCompleted);

    lists.claim(9, 901);
    EXPECT_EQ(lists.rowOf(9).getIndex(), 902);
    EXPECT_EQ(lists.typesOf(kField, false).front(), 9);
    lists.claim(9, 902);
    EXPECT_EQ(lists.typesOf(kField, false), (Types{12, 2, 3, 8, 9, 10, 11, 13}));
    EXPECT_EQ(lists.typesOf(kSecrets, false), (Types{57, 52}));
}

TEST_F(Achievements, TheServerCountsEveryTypeOfTheTable) {
    Json::Value player =
        parseJson(R"({"LV": 7, "heroes": [{}, {}], "playOnlyObj": [101], "goods": [{"goodSTlv": 9}]})");
    Json::Value feats;
    for (const auto& [type, steps] : vxData->m_mNetAchievement) feats[std::to_string(type)] = 50;
    countFeats(player, feats);
    noteGrowth(player, 10 * kDay);
    player["goods"].clear();
    for (const long now : {10 * kDay + 1, 13 * kDay, 2 * kDay}) noteGrowth(player, now); // then the clock is set back

    // No report can tell these. Duels are counted where they end, and the VIP level at the claim.
    const std::map<int, int> own = {{kStagesWon, 1},         {kLordLevelReached, 7}, {kGeneralsOwned, 2},
                                    {kStrongestTreasure, 9}, {kArenaWins, 0},        {kDaysPlayed, 3},
                                    {kVipLevelReached, 0}};
    for (const auto& [type, steps] : vxData->m_mNetAchievement)
        EXPECT_EQ(jsonInt(player["achievement"][std::to_string(type)], "num"), own.count(type) ? own.at(type) : 50)
            << type;
}

TEST_F(Achievements, ANewPlayerEarnsHisFirstOnHisSecondDay) {
    logIn();
    for (const int type : {kDaysPlayed, kVipLevelReached, kArenaWins}) EXPECT_FALSE(isGranted(type)) << type;
    NetPromptTool::getInstance()->StartGetNetPrompt();
    ASSERT_TRUE(untilAnswered());
    options.clock->advance(kDay);
    const int silver = history->getMoney();
    openScreen(AchievementTableView::create()); // before the next poll is due
    ASSERT_TRUE(untilAnswered());
    NetPromptTool::getInstance()->StopGetNetPrompt();
    EXPECT_TRUE(AchievementTool::getInstance()->getAchievementReceive());
    claim(kDaysPlayed);
    EXPECT_EQ(history->getMoney(), silver + 2000);
    EXPECT_FALSE(AchievementTool::getInstance()->getAchievementReceive());
    EXPECT_FALSE(isGranted(kDaysPlayed));
}

TEST_F(Achievements, NewsLeavesThePlayerOnTheTabThatHeChose) {
    logIn();
    NetPromptTool::getInstance()->StartGetNetPrompt();
    ASSERT_TRUE(untilAnswered());
    options.clock->advance(kDay);
    openScreen(AchievementTableView::create());
    const auto* tabs = dynamic_cast<TabBar*>(find("tab2")->getParent());
    ASSERT_TRUE(tabs);
    tapOn("tab2");
    const int chosen = tabs->getChosen();
    ASSERT_TRUE(untilAnswered());
    NetPromptTool::getInstance()->StopGetNetPrompt();
    EXPECT_TRUE(AchievementTool::getInstance()->getAchievementReceive());
    EXPECT_EQ(tabs->getChosen(), chosen);
}

TEST_F(Achievements, OnlyDuelsThatAreWonCount) {
    logIn();
    for (const int outcome : {1, -1, 1, 1}) {
        EXPECT_FALSE(isGranted(kArenaWins));
        ask("arenaWarSuccess", NetForm::ofPlayer().add("id", jsonText(ask("test_beginDuel"), "id")).add("s", outcome));
    }
    EXPECT_TRUE(isGranted(kArenaWins));
}

TEST_F(Achievements, ALastStepWithAChestIsClaimedOnceAndKept) {
    constexpr int kSword = 103;
    logInVeteran();
    const int swords = owned(kSword);
    EXPECT_FALSE(isGranted(kGeneralsOwned)) << "nothing chosen";
    EXPECT_TRUE(isGranted(kVipLevelReached));
    openScreen(AchievementTableView::create());
    claim(kGeneralsOwned);
    chooseFromChests({kSword});
    EXPECT_TRUE(close("TakeGoodsLayer"));
    EXPECT_EQ(owned(kSword), swords + 1);

    logInAgain();
    EXPECT_EQ(owned(kSword), swords + 1);
    EXPECT_EQ(AchievementTool::getInstance()->getAchReceiveIndexByType(kGeneralsOwned), 1505);
    EXPECT_TRUE(
        ask("getAchievementAward", NetForm::ofPlayer().add("type", kGeneralsOwned).add("goodID", kSword)).isNull());
}

constexpr int kFallsByWeapon = 2;

const ServesFunction nearlyEarn("test_nearlyEarn", [](ServerCall& call) {
    countAchievement(call.player, kFallsByWeapon, 19);
    return Json::Value(Json::objectValue);
});

class AchievementsInBattle : public Achievements, public BattleTest {
protected:
    void SetUp() override { ServerTest::SetUp(); }
};

TEST_F(AchievementsInBattle, WhatABattleHasEarnedIsClaimedAtOnce) {
    logIn();
    ask("test_nearlyEarn");
    poll();
    EXPECT_FALSE(isGranted(kFallsByWeapon));
    for (const int actorId : {0, 1, 2}) history->actorMap.at(actorId)->basePower += 500;
    startWarOfTables(101, {1, 2, 3});
    ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
    skipStory();
    ASSERT_TRUE(runUntil(awaitsPlayer));
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 60000));
    ASSERT_TRUE(until([] { return find("victory") != nullptr; }));
    frames(2);
    tapOn("confirm", find("victory"));
    ASSERT_TRUE(runUntil([] { return !BattleScreen::current(); }, 100));
    ASSERT_TRUE(untilAnswered());

    application->removeAllFunctionLayer();
    const int silver = history->getMoney();
    openScreen(AchievementTableView::create());
    claim(kFallsByWeapon);
    EXPECT_EQ(history->getMoney(), silver + 2000);
    const int shown = AchievementTool::getInstance()->getAchDataNumByType(kFallsByWeapon);
    poll();
    EXPECT_EQ(AchievementTool::getInstance()->getAchDataNumByType(kFallsByWeapon), shown);
}

} // namespace
