/*
 * Fights battles to their end, on auto, by hand and from records, and checks that they are decided
 * and that a replay arrives at the same result. A test sets up a war or a plain field, runs frames
 * until the state is victory or defeat, and compares outcome() or a few values of the generals.
 * For a replay the same field is set up again and the record loaded into the new screen. The
 * seeded battles draw team, war and effects from one generator, so a failing fight can be repeated
 * from its seed alone.
 */
#include <numeric>
#include <random>

#include "battle/records/BattleRepelTool.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "tests/Settings.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using enum BattleControler::State;

// kMostFrames bounds a battle that is never decided: runUntil gives up and the test fails with the
// outcome so far instead of hanging.
constexpr int kWar = 201, kMostFrames = 200000;

class WholeBattle : public FlowTest {
protected:
    void start(const std::vector<int>& team, unsigned seed, int warId = kWar) {
        startWar(warId, team, vxData->m_mNetWarInfo[warId]->battleType);
        skipStory();
        // The dice are seeded after the story has been skipped, so the battle itself starts from
        // the seed.
        seedDice(seed);
        history->battleRecordOn = 1;
        BattleRepelRecord::getInstance()->getStringData(false);
    }
    // Victory and defeat are passing states, for the controller goes on to kLeaving. The check has
    // to run while frames pass, not at some later time.
    static bool isDecided() { return controler().state == kVictory || controler().state == kDefeat; }
    // Who has won in which round, and who stands where with what.
    static std::string outcome() {
        // One string holds everything that two fights are compared by, and it doubles as the
        // failure message. A general at (3,5) with 40 HP adds " 1@3,5=40" if his id is 1; whoever
        // has left the field adds nothing.
        std::string told = Fmt("state %d in round %d:", controler().state, history->GetCurRound());
        for (const HistoryActor* general : allArmies())
            told += isOnField(general)
                        ? Fmt(" %d@%d,%d=%d", heroIdOf(general), general->cellX, general->cellY, general->GetCurHp())
                        : "";
        return told;
    }
    // A failed expectation doesn't stop the function, so the outcome is returned even when the
    // limit was reached.
    std::string fightOnAuto() {
        history->autoBattle = 1;
        EXPECT_TRUE(runUntil(isDecided, kMostFrames)) << outcome();
        return outcome();
    }
    // Call this after the battle has been set up, since both calls go to the screen that is open
    // at that moment.
    void playBack(const Json::Value& record) {
        screen().repelTool->loadJson(record);
        screen().setPlayback(true);
    }
};

TEST_F(WholeBattle, OnAutoItIsWonAndItsRecordPlaysToTheSameEnd) {
    start({1, 2, 3}, 1);
    const std::string fought = fightOnAuto();
    EXPECT_EQ(controler().state, kVictory);
    const Json::Value record = takeRecord();
    awaitState(kLeaving);
    EXPECT_TRUE(history->resultPending);

    // Another seed than in the first fight, so an equal end has to come from the record and not
    // from equal dice.
    start({1, 2, 3}, 2);
    playBack(record);
    ASSERT_TRUE(runUntil(isDecided, kMostFrames)) << outcome();
    EXPECT_EQ(outcome(), fought);
}

TEST_F(WholeBattle, AChargeEndsOnTheSameCellAndCostsTheSameInTheReplay) {
    constexpr int kCharge = 53;
    for (const bool meetsAWall : {false, true}) {
        const auto setUp = [&] {
            openPlain();
            // In the second pass the enemy stands one cell further off and a wall fills the cell
            // (5,5) right before him, so the charge can't end next to him on that line.
            own(1, 3, 5), enemy(2, meetsAWall ? 6 : 5, 5);
            if (meetsAWall) history->terrainGrid[5][5] = Terrain::wall;
        };
        // Adding 0 promotes a narrower coordinate to int, so that a failure prints it as a number.
        const auto result = [] { return std::tuple(hero(1).cellX + 0, hero(1).cellY + 0, hero(1).GetCurMp()); };
        setUp();
        cast(hero(1), kCharge, hero(2));
        settle();
        const auto fought = result();
        // Unless the charge has moved him, equal cells in fight and replay would prove nothing.
        ASSERT_FALSE(standsOn(&hero(1), 3, 5));
        EXPECT_EQ(hero(1).GetCurMp(), kMp - skill(kCharge)->mp_consume);
        const Json::Value record = takeRecord();

        setUp();
        playBack(record);
        ASSERT_TRUE(runUntil(isDecided));
        EXPECT_EQ(result(), fought);
    }
}

TEST_F(WholeBattle, WhoIsSavedFromADeathblowKeepsHisLastHpInTheReplay) {
    constexpr int kFire = 1;
    const auto setUp = [this] {
        openPlain();
        // Only the enemy's HP are set to 5, as the assignment binds tighter than the comma. The
        // replay starts from 5 again, so the 1 at its end is the work of the replayed blow.
        own(1, 3, 5), enemy(2, 4, 5).curHp = 5;
        give(hero(2), kSurvivesWithOneHp, {1});
    };
    setUp();
    cast(hero(1), kFire, hero(2));
    settle();
    ASSERT_EQ(hero(2).GetCurHp(), 1);
    const Json::Value record = takeRecord();

    setUp();
    playBack(record);
    ASSERT_TRUE(runUntil(isDecided));
    EXPECT_EQ(hero(2).GetCurHp(), 1);
}

TEST_F(WholeBattle, ByHandItIsWonByStrikingAndLostByStandingBy) {
    for (const bool strikes : {true, false}) {
        start({1, 2, 3}, 1);
        // Each pass waits until an own general can act or the battle is decided. When the frame
        // limit is reached the loop ends too, and the check of the state below then fails.
        while (runUntil([] { return (awaitsPlayer() && history->getNextActiveOwn()) || isDecided(); }) &&
               !isDecided()) {
            // Barred attacks leave the list of blows empty, so he falls through to standing by.
            // This is repeated for whoever is next, in every turn.
            if (!strikes) give(*history->getNextActiveOwn(), kBarsAttacks); // no counters either
            tapCell(*history->getNextActiveOwn());
            if (ai().gainList.empty())
                controler().SelectAction(BattleControler::kStandBy);
            else
                tapCell(ai().gainList[0]->hit.x, ai().gainList[0]->hit.y);
        }
        EXPECT_EQ(controler().state, strikes ? kVictory : kDefeat) << outcome();
        awaitState(kLeaving);
    }
}

TEST_F(WholeBattle, ARecordThatEndsEarlyIsDecidedByTheLiving) {
    // The bystander is the only own general left standing. Against one enemy that is enough for
    // victory, against two it counts as defeat.
    for (const int enemies : {1, 2}) {
        openPlain();
        for (int i = 0; i < enemies; ++i) enemy(2 + i, 6, 5 + i);
        // The cell lies beyond every way, and the action's end is missing.
        playBack(parseJson(R"([{"index":1,"state":2,"curActorId":20,"move_x":0,"move_y":0}])"));
        ASSERT_TRUE(runUntil(isDecided));
        EXPECT_EQ(controler().state, enemies == 1 ? kVictory : kDefeat);
        EXPECT_TRUE(standsOn(&hero(kBystander), 0, 0));
    }
}

TEST_F(WholeBattle, AReplayWithoutRecordLeadsBack) {
    history->netBattleData = parseJson(R"({"zdhf":"lost"})");
    startWar(kWar, {}, kAthleticsReplay);
    skipStory();
    // Ten frames must be enough to leave: without a usable record there is nothing to wait for.
    EXPECT_TRUE(runUntil([] { return !BattleScreen::current(); }, 10));
    EXPECT_EQ(history->battleType, kNoBattle);
}

// --- seeded battles ---------------------------------------------------------------
// VX_BATTLES=2000 fights that many, VX_FIRST_SEED=n from that seed on.

class SeededBattles : public WholeBattle {
protected:
    // Everything is drawn from dice in a fixed order: team, its size, the war, then each general's
    // equipment. A draw added or moved changes all that follow it, and a known seed then stands
    // for another battle.
    std::string fight(unsigned seed) {
        dice.seed(seed);
        std::vector<int> team(kVeteransGenerals);
        std::iota(team.begin(), team.end(), 1);
        // The standard doesn't fix how shuffle uses the generator, so another library may form
        // other teams from the same seed.
        std::ranges::shuffle(team, dice);
        // draw(6) gives 0 to 5, so two to seven generals take part.
        team.resize(2 + draw(6));
        start(team, seed, drawWar());
        // start() has switched recording on; these battles are not replayed.
        history->battleRecordOn = 0;
        // The generals are equipped only once the map is shown, so that the changes reach those
        // who have been set up for this war.
        EXPECT_TRUE(runUntil([] { return history->battleMapShown != 0; })) << "war " << history->curWarId;
        for (HistoryActor* general : allArmies()) equip(*general);

        // This condition also acts: each time it is asked, it switches auto on again, checks the
        // order between actions and ends a turn that waits for the player. The first failure stops
        // the fight, so the message shows the state at that moment.
        const auto ends = [] {
            history->autoBattle = 1;
            if (controler().state == kFreeCommand && !screen().isPaused()) expectOrder();
            // Once all enemies have gone, the script waits for a player who ends his turn.
            if (awaitsPlayer()) screen().RunFunction(1);
            return HasFailure() || isDecided();
        };
        EXPECT_TRUE(runUntil(ends, 5 * kMostFrames)) << "war " << history->curWarId << ", " << outcome();
        for (const std::string& line : logged) EXPECT_EQ(line.find("does not come to an end"), line.npos) << line;
        return outcome();
    }

private:
    static constexpr int kVeteransGenerals = 26;

    // Yields 0 to count - 1. The count must be above zero, because it is the divisor.
    int draw(int count) { return static_cast<int>(dice() % count); }

    // Of those in which the player's own generals fight.
    int drawWar() {
        const std::set<int> copiedTeams = {kArenaBattle,      kTowerBattle,    kGloriousBattle, kCrossServerBattle,
                                           kTrialTowerBattle, kEventPvpBattle, kRankBattle,     kRoomBattle};
        std::vector<int> wars;
        for (const auto& [warId, war] : vxData->m_mNetWarInfo)
            if (!copiedTeams.count(war->battleType) && !war->scenes.empty()) wars.push_back(warId);
        return wars[draw(static_cast<int>(wars.size()))];
    }

    // Makes him anyone's match, and deals him effects of the tables and some that start follow-ups.
    void equip(HistoryActor& general) {
        constexpr int kFollowUps[] = {201, 202, 203, 204, 205, 212, 231, 252,  411,  412,
                                      450, 601, 602, 603, 616, 936, 937, 1083, 1343, 2037};
        for (int* ability : {&general.curPower, &general.curIntelligence, &general.curDefence, &general.curExplosion})
            *ability = 150 + draw(100);
        // Both values come from the same draw, 200 to 599, so he starts with as much as his full
        // measure.
        general.pvpHp = general.curHp = 200 + draw(400);
        for (int i = 0; i < 4; ++i) {
            auto row = vxData->m_mSeid.begin();
            // The map's iterator can't jump, so it is moved on one step at a time. The same effect
            // may be dealt twice.
            for (int place = draw(vxData->m_mSeid.size()); place > 0; --place) ++row;
            general.addSpecialEffect(row->first, 0, 1);
        }
        for (int i = 0; i < 2; ++i) {
            const int effect = kFollowUps[draw(std::size(kFollowUps))];
            // Effects 231 and 450 get a first value of 1 to 100, the others 1 to 4. Within braces
            // the draws run from left to right, which keeps a seed's battle the same; as plain
            // function arguments they would have no fixed order.
            give(general, effect, {1 + draw(effect == 231 || effect == 450 ? 100 : 4), 1 + draw(4), draw(3)});
        }
    }

    static void expectOrder() {
        const ActionMarks& marks = ai();
        // Between actions nothing may be left of the last one: neither a best blow, nor a repeated
        // skill or attack, nor pursuers.
        EXPECT_FALSE(ai().mostGain || marks.skillTwice || !marks.pursuers.empty() || marks.attackTwiceMap);
        std::set<std::pair<int, int>> cells;
        for (HistoryActor* general : allArmies()) {
            if (!isOnField(general)) continue;
            EXPECT_TRUE(isOnMap(general->cellX, general->cellY)) << outcome();
            // emplace reports false when the pair is already in the set, that is, when two
            // generals share a cell.
            EXPECT_TRUE(cells.emplace(general->cellX, general->cellY).second)
                << heroIdOf(general) << " in " << outcome();
            EXPECT_TRUE(general->curHp >= 0 && general->curHp <= general->getTotalAbility(kTotalHp)) << outcome();
            EXPECT_TRUE(general->curMp >= 0 && general->curMp <= general->getTotalAbility(kTotalMp))
                << heroIdOf(general) << " has " << general->curMp << " MP";
        }
    }

    std::mt19937 dice;
};

class SeededBattle : public SeededBattles, public testing::WithParamInterface<int> {};

TEST_P(SeededBattle, EndsAndKeepsOrder) { fight(GetParam()); }

// The end of the range is excluded. Without settings the seeds are 0, 1 and 2; with
// VX_FIRST_SEED=10 and VX_BATTLES=5 they are 10 to 14.
INSTANTIATE_TEST_SUITE_P(Flow, SeededBattle,
                         testing::Range(setting("VX_FIRST_SEED", 0),
                                        setting("VX_FIRST_SEED", 0) + setting("VX_BATTLES", 3)),
                         testing::PrintToStringParamName());

TEST_F(SeededBattles, TheSameSeedGivesTheSameBattle) {
    const std::string first = fight(7);
    // The second fight needs a fresh fixture. The framework calls TearDown once more at the end,
    // which pairs with the SetUp made here.
    TearDown();
    SetUp();
    EXPECT_EQ(fight(7), first);
}

} // namespace
