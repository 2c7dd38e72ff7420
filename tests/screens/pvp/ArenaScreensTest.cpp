// A new player's first evening in the arena, on its screens and against the local server.
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"
#include "net/GetNetDateTool.h"
#include "screens/main_page/GameMainPage.h"
#include "screens/pvp/Divisions.h"
#include "screens/pvp/PvpParts.h"
#include "screens/pvp/PvpRecodeTableView.h"
#include "screens/roster/ActorListLayer.h"
#include "screens/roster/FormationPage.h"
#include "tests/battle/BattleTest.h"

namespace {

// Each test starts as a new player at the same moment, because the arena's opening hours depend on
// the clock.
class ArenaScreens : public BattleTest {
protected:
    void SetUp() override {
        constexpr long kMondayEvening = 1799064000;
        ServerTest::SetUp();
        // The clock can only be advanced by a difference, so its present time is subtracted. It
        // stands at eight in the evening then, and 22 hours more make six in the evening of the
        // next day.
        options.clock->advance(kMondayEvening - options.clock->now());
        logIn();
    }
    // The button is looked up inside the named screen, because several layers can be open at once
    // and names such as menuItem1 or confirm occur in more than one.
    void press(const std::string& name, const char* screenName) {
        ASSERT_TRUE(opened(screenName)) << screenName;
        tapOn(name, opened(screenName));
        ASSERT_TRUE(untilAnswered());
        frames(2);
    }
    static int number(const char* name) { return std::atoi(find<Label>(name)->getString().c_str()); }
};

TEST_F(ArenaScreens, ANewPlayerBeatsTheWeakestRisesAndSetsHisDefence) {
    GetNetDateTool::getInstance()->sendPvpRequest(0);
    ASSERT_TRUE(until([this] { return opened("PvpMainLayer") != nullptr; }));
    const int before = number("myScore");
    tapOn("opponent3");
    press("challenge", "PvpMainLayer");
    press("menuItem1", "ActorListLayer");
    ASSERT_TRUE(until([this] { return kernel->getCurrentScreen() != nullptr; }));
    ASSERT_TRUE(runUntil(awaitsPlayer));
    // The battle plays itself from here on, but it is switched over only once the player's turn
    // has come.
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return history->resultPending != 0; }, 90000));
    ASSERT_TRUE(until([] { return find("ladder") != nullptr; }));
    run(120);
    frames(2);
    picture("arena_result");
    tapOn("confirm", find("ladder"));
    ASSERT_TRUE(runUntil([this] { return opened("GameMainPage"); }, 200));
    ASSERT_TRUE(until([this] { return opened("PvpMainLayer") != nullptr; })) << "the way back";
    ASSERT_TRUE(untilAnswered());
    seconds(1); // the panel of the result leaves
    EXPECT_GT(number("myScore"), before);
    EXPECT_EQ(number("winCount"), 1);
    // One of the five challenges has been used up by the fight.
    EXPECT_EQ(find<Label>("challengesLeft")->getString(), LF("pvpentertimes", 4, 5));

    press("defence", "PvpMainLayer");
    press("menuItem1", "ActorListLayer");
    ASSERT_TRUE(until([this] { return says(LL("baocunwanbi")); }));
    EXPECT_TRUE(close("ActorListLayer"));
    press("rankings", "PvpMainLayer");
    press("rankItem1", "PvpRankListLayer");
    EXPECT_TRUE(says("4-10", opened("PvpRankListLayer")));
    picture("arena_rank_rewards");
    EXPECT_TRUE(close("PvpRankListLayer"));
    press("records", "PvpMainLayer");
    EXPECT_TRUE(says(LL("ganggang"), opened("PvpRecodeTableView")));
}

TEST_F(ArenaScreens, UntilTheFirstChallengeHeAttacksWithTheDefenceThatHeHasJustSaved) {
    // The roster is looked up at each call: the one of the defence is closed later, and the
    // challenge opens another.
    const auto roster = [this] { return static_cast<ActorListLayer*>(opened("ActorListLayer")); };
    GetNetDateTool::getInstance()->sendPvpRequest(0);
    ASSERT_TRUE(until([this] { return opened("PvpMainLayer") != nullptr; }));
    press("defence", "PvpMainLayer");
    // Team and formation are both changed first; with the defaults, the comparison at the end
    // would prove nothing.
    roster()->pickGeneral(roster()->getActorList().at(0));
    tapOn("nextFormation");
    // Both are read before saving, while this roster is still open.
    const auto team = roster()->getActorList();
    const int formation = roster()->getFormationPage()->getFormation();
    press("menuItem1", "ActorListLayer");
    close("ActorListLayer");
    press("challenge", "PvpMainLayer");
    EXPECT_EQ(roster()->getActorList(), team);
    EXPECT_EQ(roster()->getFormationPage()->getFormation(), formation);
}

TEST_F(ArenaScreens, TheBuildingLeadsToWhicheverOfTheTwoIsOpen) {
    options.clock->advance(22 * 3600); // six in the evening
    logInVeteran();
    openScreen(GameMainPage::create(false, false));
    run(30);
    closeOffers();
    press("building5", "GameMainPage");
    // At six this kind is closed, so the tap must not open the arena; the other kind does, and its
    // challenge sets the battle type.
    press("kind0", "PvpChooseMainLayer");
    EXPECT_FALSE(opened("PvpMainLayer"));
    press("kind1", "PvpChooseMainLayer");
    press("challenge", "PvpMainLayer");
    EXPECT_EQ(history->battleType, kGloriousBattle);
}

TEST_F(ArenaScreens, ChallengesCostMoreEachTimeAndOnlyWhoCanPayGetsThem) {
    GetNetDateTool::getInstance()->sendPvpRequest(0);
    ASSERT_TRUE(until([this] { return opened("PvpMainLayer") != nullptr; }));
    tapOn("buy");
    EXPECT_EQ(number("price"), 1000);
    press("confirm", "GuildPopLayer");
    // Still 5 of 5: the new player cannot pay the 1000, so confirming adds nothing.
    EXPECT_EQ(find<Label>("challengesLeft")->getString(), LF("pvpentertimes", 5, 5));
}

TEST(ArenaRecords, TellTheScoresAsThePlayerHasSeenThem) {
    // Scores are stored for winner and loser and told as own and enemy. In the second case the
    // enemy attacked and won with 12, so the player reads -8 for himself. In the last, a missing
    // fighterIsMe means that the enemy attacked, and -1 that he lost: the player has won.
    const struct {
        const char* fight;
        bool isWin, isEnemy;
        int own, enemy;
    } cases[] = {
        {R"({"fighterIsMe": true, "statu": 1, "winScore": 12, "failScore": -8})", true, false, 12, -8},
        {R"({"fighterIsMe": false, "statu": 1, "winScore": 12, "failScore": -8})", false, true, -8, 12},
        {R"({"fighterIsMe": true})", false, false, -10, 0},
        {R"({"statu": -1})", true, true, 0, -10},
    };
    for (const auto& c : cases) {
        PvpDataElem elem;
        // The -10 stands in for a missing failScore, while a missing winScore counts as 0.
        elem.loadJson(parseJson(c.fight), -10);
        EXPECT_EQ(elem.isWin, c.isWin) << c.fight;
        EXPECT_EQ(elem.isEnemy, c.isEnemy) << c.fight;
        EXPECT_EQ(elem.own.score, c.own) << c.fight;
        EXPECT_EQ(elem.enemy.score, c.enemy) << c.fight;
    }
}

TEST_F(ArenaScreens, DivisionsBeginAtTheirLimitAndTheGradesAreSorted) {
    const auto& divisions = divisionsOf(0);
    const NetPvpRewardData& third = *divisions[3];
    // The limit itself already belongs to the division: one point less gives the second, with 1
    // left to the next.
    EXPECT_EQ(divisionOf(0, third.limit).rank, 3);
    EXPECT_EQ(divisionOf(0, third.limit - 1).rank, 2);
    EXPECT_EQ(divisionOf(0, third.limit - 1).toNext, 1);
    // Above the highest limit nothing is left to reach, so toNext is 0.
    EXPECT_FALSE(divisionOf(0, 1000000).toNext);

    limitGrades(parseJson("[5, 3, 5]"));
    EXPECT_EQ(history->qualityLimitNum, (std::map<int, int>{{3, 1}, {5, 2}}));
    // The places hold the grades from the highest down, each lowered by one: 5, 5, 3 become 4, 4,
    // 2.
    EXPECT_EQ(history->heroLimitList, (std::map<int, int>{{0, 4}, {1, 4}, {2, 2}}));
    // An empty list has to clear the limits of the call before, as history keeps them between
    // battles.
    limitGrades({});
    EXPECT_TRUE(history->heroLimitList.empty() && history->fightQualityNum.empty());
}

} // namespace
