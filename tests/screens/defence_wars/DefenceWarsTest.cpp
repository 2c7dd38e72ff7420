// The defensive war and the boss war: from the day's tasks into their battles, and their weeks.
#include "net/GetNetDateTool.h"
#include "screens/defence_wars/DefensiveBattleSweepBoxLayer.h"
#include "screens/welfare/TaskPlaces.h"
#include "server/BossHunts.h"
#include "server/Clock.h"
#include "tests/battle/ModeScreensTest.h"

namespace {

// The numbers of the two daily tasks whose entries lead to these wars.
constexpr int kDefenceTask = 18, kBossTask = 19;

class DefenceWars : public ModeScreensTest {
protected:
    void SetUp() override {
        ServerTest::SetUp();
        // One hour into a fresh week. The tests then have days to spare before the week turns, and
        // it turns only when they advance by kWeek.
        options.clock->advance(leftOf(kWeek, options.clock->now()) + kHour);
        logInVeteran();
    }
    void openCity() {
        // Old screens go first, so that the city is opened anew from the task and doesn't show
        // what an earlier visit left.
        application->removeAllFunctionLayer();
        goToDailyTask(kDefenceTask);
        awaitScreen("DefensiveBattleMainLayer");
        press("Bg", opened("DefensiveBattleMainLayer")); // the first card
        awaitScreen("DefensiveBattleChooseLayer");
    }
    // Past the screens. hp: what is left to each general. Null when it is refused.
    Json::Value fight(int warId, const char* team, int outcome, const char* hp) {
        // The team maps a place to a general: {"1": 2} puts general 2 in place 1. The hp map is
        // keyed by general. The two functions spell the war's field differently, warID here and
        // warId for the result.
        const Json::Value begun = ask("enterGuardWar", {{"id", 62}, {"warID", warId}, {"heros", parseJson(team)}});
        if (begun.isNull()) return begun;
        return ask("resultGuardWar", {{"id", 62}, {"warId", warId}, {"s", outcome}, {"hurtHeroHpArr", parseJson(hp)}});
    }
    bool isCurrent(int slot) const { return isShown(Fmt("curSign%d", slot), opened("DefensiveBattleChooseLayer")); }
    static std::map<int, int> goodsOf(const Json::Value& result) {
        std::map<int, int> goods;
        // Counts of the same goods are added up. A null result gives an empty map too, so a test
        // that expects no pay must first make sure that the fight wasn't refused.
        for (const Json::Value& one : result["goods"]) goods[one["goodID"].asInt()] += one["count"].asInt();
        return goods;
    }
};

TEST_F(DefenceWars, ASiegeCarriesItsWoundsUntilItIsResetAndEndsWithTheWeek) {
    openCity();
    EXPECT_TRUE(isCurrent(0));
    press("cityBg0");
    press("fight");
    // A fatal failure inside sendOut would end only that helper; the macro ends the test as well.
    ASSERT_NO_FATAL_FAILURE(sendOut({3, 4, 5}));
    ASSERT_NO_FATAL_FAILURE(winAndReturnTo("DefensiveBattleChooseLayer"));
    EXPECT_TRUE(isCurrent(1));
    picture("siege-second-stage");

    // Fought past the client: general 1 is left with 40 and general 2 with 0. The new login below
    // fetches this state from the server.
    ASSERT_FALSE(fight(6102, R"({"1": 1, "2": 2})", 1, R"({"1": 40, "2": 0})").isNull());
    logInVeteran();
    openCity();
    EXPECT_TRUE(isCurrent(2));
    EXPECT_EQ(history->guardHeroHp[61].at(1), 40);
    EXPECT_EQ(history->guardDeadHeroes[61], (std::map<int, int>{{2, 1}}));
    // 6103 is the current stage, so the fallen general is the only thing against this fight. In
    // the next line general 1 is alive, so there it is the stage that is refused.
    EXPECT_TRUE(fight(6103, R"({"1": 2})", 1, "{}").isNull()) << "he has fallen";
    EXPECT_TRUE(fight(6101, R"({"1": 1})", 1, "{}").isNull()) << "no longer the current stage";

    press("reset");
    press("sure");
    EXPECT_TRUE(isCurrent(0));
    EXPECT_TRUE(history->guardDeadHeroes[61].empty());
    EXPECT_FALSE(history->guardDeadHeroes[62].empty()) << "another city's stay";
    // General 2 may fight again after the reset, and the first stage can be won again, but its
    // goods were already paid this week.
    const Json::Value again = fight(6101, R"({"1": 2})", 1, "{}");
    ASSERT_FALSE(again.isNull());
    EXPECT_TRUE(goodsOf(again).empty()) << "paid once a week";

    // What the box shows is what a sweep pays, once a day.
    openCity();
    close("DefensiveBattleChooseLayer");
    std::map<int, int> shown;
    const auto* box = DefensiveBattleSweepBoxLayer::create(61);
    for (const int index : {0, 1, 2}) shown[box->goodsAt(index).goodsId] = box->goodsAt(index).count;
    // Names the two stages that were won before the reset; their goods together must equal the
    // three entries of the box.
    const CloudClient::Fields sweep{{"id", 1}, {"warIDs", parseJson("[6101, 6102]")}};
    EXPECT_EQ(goodsOf(ask("sweepGuardWars", sweep)), shown);
    EXPECT_TRUE(ask("sweepGuardWars", sweep).isNull());
    options.clock->advance(kDay);
    // One stage that wasn't won refuses the whole request, though 6101 alone would do. The refusal
    // doesn't use up the day, as the sweep from the screen below still pays.
    EXPECT_TRUE(ask("sweepGuardWars", {{"id", 1}, {"warIDs", parseJson("[6101, 6105]")}}).isNull()) << "not yet won";
    openCity();
    close("DefensiveBattleChooseLayer");
    press("sweepBtn", opened("DefensiveBattleMainLayer"));
    EXPECT_TRUE(opened("TakeGoodsLayer"));
    EXPECT_FALSE(isShown("boxBtn", findIf(scene, [](Node* node) { return node->getName() == "Bg"; })));

    const Json::Value ranking = ask("getGuardRank", {{"id", 1}});
    EXPECT_EQ(ranking["myVerb"], 2);
    // Ranks count from 1 and the array from 0, hence the 1 taken off.
    EXPECT_EQ(ranking["rankData"][ranking["myRank"].asUInt() - 1]["name"], "百战老将");

    options.clock->advance(kWeek);
    const Json::Value next = ask("getGuardData");
    // The new week starts the siege at its first stage and drops the wins, sweeps, wounds and
    // fallen, so the same fight pays again.
    EXPECT_EQ(next["curWarId"]["1"], 6101);
    for (const char* member : {"passWarIds", "sweepWarIds", "heroHpArr", "dealHeroArr"})
        EXPECT_TRUE(next[member].isNull()) << member;
    EXPECT_FALSE(goodsOf(fight(6101, R"({"1": 2})", 1, "{}")).empty()) << "paid anew";
}

TEST_F(DefenceWars, TheBossOfTheWeekRanksTheBestBattleAndPaysByMail) {
    // Asked from the server's own rule, because the boss depends on the week that the clock shows.
    const int warId = bossOfWeek(options.clock->now());
    goToDailyTask(kBossTask);
    awaitScreen("DefensiveBattleMainLayer");
    // The cards share the name "Bg", so the open one is known by its lock not being shown.
    const Node* open = findIf(opened("DefensiveBattleMainLayer"),
                              [this](Node* node) { return node->getName() == "Bg" && !isShown("lockSp", node); });
    ASSERT_TRUE(open);
    tap(open);
    awaitScreen("ShowBossInfoLayer");
    press("fightMenu");
    ASSERT_NO_FATAL_FAILURE(sendOut({3, 4, 5}));
    EXPECT_GT(history->getBattleEnemyLevel(warId), 30) << "follows the team";
    ASSERT_NO_FATAL_FAILURE(fightOnAuto());
    // Either outcome will do, since the ranking goes by the damage dealt and not by a victory.
    ASSERT_TRUE(until([] { return find("defeat") || find("victory"); }));
    run(120);
    tapOn("confirm", find("defeat") ? find("defeat") : find("victory"));
    awaitScreen("DefensiveBattleMainLayer");

    const Json::Value first = ask("getPlayerGuardBossRank", {{"warID", warId}});
    EXPECT_GT(first["myMaxBossHp"].asInt(), 0);
    // A battle past the screens: VerificationWar hands out the id under which warSuccess must
    // report. The damage is given by round and then by attacker's entry.
    const auto hunt = [&](const char* hurtList) {
        const Json::Value id = ask("VerificationWar", {{"warID", warId}, {"heroes", parseJson("[1]")}})["id"];
        return ask("warSuccess", {{"id", id}, {"s", -1}, {"hurtList", parseJson(hurtList)}});
    };
    // A battle with a damage of 1 is accepted but must not lower the best result.
    ASSERT_FALSE(hunt(R"({"cur_1": {"78_1": 1}})").isNull());
    EXPECT_EQ(ask("getPlayerGuardBossRank", {{"warID", warId}})["myMaxBossHp"], first["myMaxBossHp"]);
    ASSERT_FALSE(hunt(R"({"cur_1": {"78_1": 400000, "78_2": 400000}, "cur_2": {"78_1": 5}})").isNull());
    // The sum over both rounds: 400000 + 400000 + 5. It replaces the earlier best because it is
    // higher.
    EXPECT_EQ(ask("getPlayerGuardBossRank", {{"warID", warId}})["myMaxBossHp"], 800005);
    EXPECT_EQ(ask("getPlayerGuardBossRank", {{"warID", warId}})["myRank"], 1);

    options.clock->advance(kWeek);
    EXPECT_NE(bossOfWeek(options.clock->now()), warId);
    // The old boss can't be fought once the week has turned, and the mail with the ranking's
    // reward has come.
    EXPECT_TRUE(ask("VerificationWar", {{"warID", warId}, {"heroes", parseJson("[1]")}}).isNull());
    const Json::Value mails = ask("getAllEmail")["allEmail"];
    EXPECT_TRUE(std::ranges::any_of(mails, [](const Json::Value& mail) { return mail["title"] == "强敌排名奖励"; }));
}

} // namespace
