// The month event's stages: from the hub into their battles and back, and what lasts through a round.
#include "battle/flow/Armies.h"
#include "model/AcBreakData.h"
#include "model/AcStarData.h"
#include "model/LimitedLoopDataModel.h"
#include "net/GetNetDateTool.h"
#include "server/Belongings.h"
#include "server/LimitedLoop.h"
#include "server/ServerTables.h"
#include "tests/battle/ModeScreensTest.h"

namespace {

// Adds a call to the test server that makes a lord ready without playing: he gets the level that
// opens the month event, his generals the level asked for, and each is promoted to match. The
// player is changed in place on the server, so the game needs catchUp afterwards. The answer is an
// empty object because null stands for a refusal.
const ServesFunction grow("growForMonthTest", [](ServerCall& call) {
    const int level = jsonInt(call.fields, "level");
    call.player["LV"] = jsonInt(serverRow("dic_openlevel", "id", CityFunction::monthEvent), "openlevel");
    for (Json::Value& general : call.player["heroes"]) {
        general["lv"] = level;
        promoteToHisLevel(general);
    }
    return Json::Value(Json::objectValue);
});

LimitedLoopDataModel& event() { return *LimitedLoopDataModel::getInstance(); }
// Callers may cast the result to AcStarData only for AC_STAR and to AcBreakData only for AC_BREAK.
AcLevelData& levelsOf(LimitedLoopAcType kind) { return *event().getData<AcLevelData>(kind); }

class MonthStages : public ModeScreensTest {
protected:
    // Starts in the first hour of a new round, so 28 days later is the round after it.
    void SetUp() override {
        ServerTest::SetUp();
        const long now = options.clock->now();
        options.clock->advance(monthRound(now).end - now + kHour);
    }
    void openHub() {
        application->removeAllFunctionLayer();
        GetNetDateTool::getInstance()->sendLimitedLoopRequest();
        awaitScreen("LimitedLoopLayer");
    }
    void openStages(LimitedLoopAcType kind) {
        openHub();
        press(Fmt("activity%d", kind), opened("LimitedLoopLayer"));
        awaitScreen("ActivityLevelMainLayer");
    }
    // Past the screens. Null when it is refused.
    Json::Value win(const char* start, const char* report, int warId, CloudClient::Fields more = {}) {
        // A refused start ends it at once with null; otherwise the report's answer is returned.
        // Only activityWarSuccess is given the id that the start returned.
        const Json::Value begun = ask(start, {{"aid", event().getAcId()}, {"warID", warId}});
        if (begun.isNull()) return begun;
        CloudClient::Fields fields{{"warID", warId}, {"s", 1}};
        if (std::string_view(report) == "activityWarSuccess") fields.push_back({"id", begun["id"]});
        fields.insert(fields.end(), more.begin(), more.end());
        return ask(report, fields);
    }
};

TEST_F(MonthStages, TheCurrentWarPartsTheLevels) {
    // Levels up to the current war are open and those before it passed: 7114 is the fourth, so
    // four are open, three passed and index 3 is selected. A current war of 0 means that all ten
    // are won, and the selection goes back to 0.
    const struct {
        int current;
        int open, passed, selected;
    } cases[] = {{7111, 1, 0, 0}, {7114, 4, 3, 3}, {7120, 10, 9, 9}, {0, 10, 10, 0}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.current);
        AcStarData stars;
        Json::Value data;
        data["1"]["curWarID"]["warID"] = one.current;
        for (const char* warId : {"7111", "7112", "7113"}) data["1"]["war_star"][warId] = 3;
        stars.loadJson(data);
        const auto count = [](const auto& flags) {
            return std::ranges::count_if(flags, [](const auto& flag) { return flag.second != 0; });
        };
        EXPECT_EQ(count(stars.levelStatusMap[0]), one.open);
        EXPECT_EQ(count(stars.levelPassMap[0]), one.passed);
        EXPECT_EQ(stars.getSelectedLevel(), one.selected);
        EXPECT_EQ(stars.boxStatusMap[0][10], AcStarData::kNotReached) << "nine stars";
    }

    AcBreakData arrays;
    arrays.loadJson(parseJson(R"({"1": {"curWarID": {"warID": 7131}, "seid_war": {"camp": 2, "seidArr": [3101, 3102]},
        "enemy_hero": [{"heroID": 5}], "enemy_goods": [{"goodID": 101}]}})"));
    EXPECT_TRUE(arrays.isTabOpen(0) && !arrays.isTabOpen(1));
    EXPECT_EQ(arrays.warSeidId, 3102);
    // A camp that is no number leaves the old one, 2, in place, while the seids and goods missing
    // here are emptied instead of kept.
    arrays.loadEffect(parseJson(R"({"seid_war": {"camp": "x"}, "enemy_hero": [{"heroID": 6}]})"));
    EXPECT_EQ(arrays.warSeidCamp, 2);
    EXPECT_TRUE(arrays.enemies.warSeids.empty() && arrays.enemies.goods.empty());
}

TEST_F(MonthStages, ANewLordWinsTheFirstLevelOfEachKindAndTheNextRoundIsNew) {
    logIn();
    ask("growForMonthTest", {{"level", 11}});
    catchUp();
    // Carried from one kind to the next, so each victory has to add coins of its own.
    int coins = 0;
    for (const LimitedLoopAcType kind : {AC_STAR, AC_DEFENCE, AC_ROMANCE, AC_BREAK, AC_ARMS_CHALLENGE}) {
        SCOPED_TRACE(kind);
        openStages(kind);
        press("btn_battle");
        ASSERT_NO_FATAL_FAILURE(sendOut({1, 2, 3}));
        // Left to the computer he wins three fights of four; the dice shall not decide here.
        for (HistoryActor* enemy : armyOf(kEnemyCamp)) enemy->SetCurHp(enemy->GetCurHp() / 2, 0);
        ASSERT_NO_FATAL_FAILURE(winAndReturnTo("ActivityLevelMainLayer"));
        EXPECT_TRUE(levelsOf(kind).levelPassMap[0][0]);
        EXPECT_EQ(levelsOf(kind).getSelectedLevel(), 1);
        EXPECT_GT(event().getCoinNum(), coins);
        coins = event().getCoinNum();
        if (kind == AC_STAR) EXPECT_GT(levelsOf(kind).levelStarMap[0][0], 0);
        picture(Fmt("month-stages-%d", kind).c_str());
    }

    const int aid = event().getAcId();
    options.clock->advance(28 * kDay);
    openHub();
    EXPECT_EQ(event().getAcId(), aid + 1);
    EXPECT_EQ(event().getCoinNum(), 0);
    EXPECT_FALSE(levelsOf(AC_STAR).levelPassMap[0][0]);
    // Still the old aid: a reward left behind in one round cannot be fetched in the next.
    const CloudClient::Fields box{{"star", 10}, {"aid", aid}, {"warID", 9998}};
    EXPECT_TRUE(ask("getActivitiesRewardDetail", box).isNull()) << "of the former round";
}

TEST_F(MonthStages, StarsOpenTheBoxesOfTheirTab) {
    logInVeteran();
    openStages(AC_STAR);
    const int gold = history->getGold();
    press("box", findChildNode("boxPanel_2", scene)); // not reached: it shows what it holds
    ASSERT_TRUE(close("AccumulateShowReward"));
    EXPECT_EQ(history->getGold(), gold);
    press("box", findChildNode("boxPanel_0", scene));
    ASSERT_TRUE(close("TakeGoodsLayer"));
    auto& stars = static_cast<AcStarData&>(levelsOf(AC_STAR));
    EXPECT_EQ(stars.boxStatusMap[0][10], AcStarData::kClaimed);
    press("box", findChildNode("boxPanel_0", scene));
    EXPECT_FALSE(opened("TakeGoodsLayer"));
    const int aid = event().getAcId();
    // The box already claimed, one for more stars, one of another table, and a table 0: the server
    // has to refuse each by itself.
    for (const auto& [table, star] : {std::pair{9998, 10}, {9998, 20}, {9999, 10}, {0, 10}})
        EXPECT_TRUE(ask("getActivitiesRewardMonth", {{"star", star}, {"aid", aid}, {"warID", table}}).isNull())
            << table << " " << star;

    // A level is paid once a round, its stars never fall, and those after the next stay closed.
    const int next = stars.levelWarIdMap[0][stars.getSelectedLevel()];
    const auto fight = [&](int warId, int earned) {
        return win("activityVerificationWar", "activityWarSuccess", warId, {{"star", earned}});
    };
    EXPECT_TRUE(fight(next + 1, 3).isNull());
    EXPECT_FALSE(fight(next, 2)["goods"].empty());
    EXPECT_TRUE(fight(next, 1)["goods"].empty());
    // The fights went past the screens, so the stages are opened again to load their result. The
    // wars begin at 7111, which makes next - 7111 the level's index; its 2 stars outlast the later
    // win with 1.
    openStages(AC_STAR);
    EXPECT_EQ(levelsOf(AC_STAR).levelStarMap[0][next - 7111], 2);
}

TEST_F(MonthStages, WoundsOfADefenceLastUntilItIsReset) {
    logInVeteran();
    openStages(AC_DEFENCE);
    const int current = levelsOf(AC_DEFENCE).getSelectedWar();
    // The team gives a hero for each place: {"1": 2} sends hero 2 alone. A refused start returns
    // null without a report.
    const auto fight = [&](int warId, const char* team, const char* hp) {
        const Json::Value begun = ask("enterGuardWar", {{"id", 1}, {"warID", warId}, {"heros", parseJson(team)}});
        if (begun.isNull()) return begun;
        return ask("resultGuardWar", {{"id", 1}, {"warId", warId}, {"s", 1}, {"hurtHeroHpArr", parseJson(hp)}});
    };
    // Hero 1 comes back with 40 and hero 2 with 0, which counts as fallen and keeps him out until
    // the reset.
    ASSERT_FALSE(fight(current, R"({"1": 1, "2": 2})", R"({"1": 40, "2": 0})").isNull());
    EXPECT_TRUE(fight(current, R"({"1": 2})", "{}").isNull()) << "he has fallen";
    EXPECT_TRUE(ask("activityVerificationWar", {{"aid", event().getAcId()}, {"warID", current}}).isNull())
        << "only the defence's own start knows the wounds";
    openStages(AC_DEFENCE);
    EXPECT_EQ(history->guardHeroHp[0].at(1), 40);
    EXPECT_TRUE(history->guardDeadHeroes[0].contains(2));

    // The reset brings back the fallen and begins again at the first level, but what was paid
    // stays paid: hero 2 may fight once more, and his victory brings no goods.
    press("btn_reset");
    press("btn_confirm");
    EXPECT_TRUE(history->guardDeadHeroes[0].empty());
    EXPECT_EQ(levelsOf(AC_DEFENCE).getSelectedLevel(), 0);
    EXPECT_FALSE(levelsOf(AC_DEFENCE).levelPassMap[0][0]);
    const Json::Value again = fight(levelsOf(AC_DEFENCE).getSelectedWar(), R"({"1": 2})", "{}");
    ASSERT_FALSE(again.isNull());
    EXPECT_TRUE(again["goods"].empty()) << "paid once a round";
}

TEST_F(MonthStages, ArraysOpenOneByOneAndTheirEnemiesStayUntilTheyAreExchanged) {
    logInVeteran();
    openStages(AC_BREAK);
    // Returns a copy, so first keeps the old enemies for comparison when the model is loaded
    // again.
    const auto enemies = [] { return static_cast<AcBreakData&>(levelsOf(AC_BREAK)).enemies.heroes; };
    const Json::Value first = enemies();
    EXPECT_FALSE(first.empty());
    openStages(AC_BREAK);
    EXPECT_EQ(enemies(), first);
    // An exchange costs one tally and brings other enemies; merely opening the stages again left
    // them as they were.
    const int tallies = history->getConsumeNum(kBreakTally);
    press("btn_reset", findChildNode("infoBg", opened("ActivityLevelMainLayer")));
    press("btn_confirm");
    EXPECT_EQ(history->getConsumeNum(kBreakTally), tallies - 1);
    EXPECT_NE(enemies(), first);

    logIn("关云长");
    ask("growForMonthTest", {{"level", 11}});
    catchUp();
    openStages(AC_BREAK);
    EXPECT_EQ(enemies().size(), 2U);
    EXPECT_FALSE(levelsOf(AC_BREAK).isTabOpen(1));
    // The second tab is still closed, so the tap must leave the first one selected.
    tapOn("tab1");
    EXPECT_EQ(levelsOf(AC_BREAK).getTabSelectedIndex(), 0);
    // Runs over a copy, so the loop does not depend on the model's own map while battles are
    // reported. The map is ordered by its keys, which takes the levels from first to last, as each
    // opens only after the one before.
    for (const auto& [_, warId] : std::map<int, int>(levelsOf(AC_BREAK).levelWarIdMap[0])) {
        ASSERT_FALSE(win("breakVerificationWar", "breakWarSuccess", warId).isNull()) << warId;
        EXPECT_TRUE(win("breakVerificationWar", "breakWarSuccess", warId).isNull()) << "won";
    }
    // With the first tab won to its end, the second is open and selected without a tap.
    openStages(AC_BREAK);
    EXPECT_EQ(levelsOf(AC_BREAK).getTabSelectedIndex(), 1);
    EXPECT_TRUE(levelsOf(AC_BREAK).levelPassMap[0][4]);
}

} // namespace
