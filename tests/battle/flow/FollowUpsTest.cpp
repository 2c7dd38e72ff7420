/*
 * Checks what follows a blow or a skill and in which order: counters, second blows, shifts,
 * pursuits, further casts and blows on others. Most cases are rows of a table run by one test,
 * which orders the action, writes into the BattleAI what chance would have decided, lets the
 * battle play and compares its story. The tests after it cover what a row cannot hold, such as
 * several actions in a battle, choices of the player, or amounts of HP. They change skills through
 * BorrowedSkill, because skill data is shared by the whole program.
 */
#include "data/EffectTypes.h"
#include "model/AchievementTool.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

// Skill ids. The effects below that cast a skill of their own get kFire as a parameter.
constexpr int kFire = 1, kHardBlow = 49;

using T = FlowTest;

// Keeps a general from striking back, so that a story holds no counters that are beside the point.
void disarm(HistoryActor& general) { T::give(general, kBarsAttacks); }
// With 1 HP he falls to the first blow that lands.
void weaken(HistoryActor& general) {
    disarm(general);
    general.curHp = 1;
}

// Own general 1 at (5, 5) attacks enemy 2 at (6, 5), or casts the skill at him.
struct Case {
    // Becomes part of the test's name, so it has to be unique and made of letters and digits.
    const char* name;
    const char* story;
    // Runs when 1 and 2 are placed but nothing is ordered yet; it may move them, as the clicks go
    // to the cells where they stand afterwards.
    void (*before)() = nullptr;
    void (*marks)(BattleAI& ai) = nullptr; // what the rolls would have left
    // 0 orders a plain attack.
    int skillId = 0;
};

// In "1>2 2@7,5 1." the blow pushes 2 from x = 6 to 7. He is then two cells from 1, out of reach
// for a general on foot, and so no "2>1" follows before the action ends.
const Case kCases[] = {
    {"Counter", "1>2 2>1 1."},
    {"RefusedCounter", "1>2 1.", nullptr, [](BattleAI& ai) { ai.mostGain->firstEntry()->skillBackBlock = 100; }},
    {"SecondBlowComesBeforeTheCounter", "1>2 1>2 2>1 1.", nullptr,
     [](BattleAI& ai) {
         ai.attackTwiceMap = {1, 2, SecondBlow::kMainBlow};
     }},
    {"NothingFollowsOnTheFallen", "1>2 1.", [] { T::hero(2).curHp = 1; },
     [](BattleAI& ai) {
         // The second blow is due as in the case above, but 2 had 1 HP and the first has felled
         // him.
         ai.attackTwiceMap = {1, 2, SecondBlow::kMainBlow};
     }},
    {"CounterOfTwoBlows", "1>2 2>1 2>1 1.",
     [] {
         // Every plain general holds this effect; it is taken away so that the counter may be two
         // blows.
         T::hero(2).seidMap.erase(T::kNeverStrikesTwice);
         T::give(T::hero(2), 304, {100});
     }},
    {"MutualStrike", "1>2 2>1 1>2 1.", [] { T::give(T::hero(1), kMutualStrike, {100}); }},
    {"FirstStrikeAllowsNoPursuit", "1! 2>1 1>2 1.",
     [] {
         // 4 stands next to 1 and could pursue, yet the story has no blow of his.
         T::give(T::hero(2), 201);
         T::give(T::enemy(4, 5, 4), kPursues, {0, 1});
     }},
    {"FirstStrikeBarred", "1>2 2>1 1.",
     [] {
         T::give(T::hero(2), 201);
         T::give(T::hero(1), kBarsFirstStrike);
     }},
    {"PushedOutOfReach", "1>2 2@7,5 1.", [] { T::give(T::hero(1), kPushes, {10}); }},
    {"PushAgainstAnother", "1>2 2>1 1.",
     [] {
         // 4 fills the cell that 2 would be pushed to, so 2 stays within reach and counters.
         T::give(T::hero(1), kPushes, {10});
         T::enemy(4, 7, 5);
     }},
    {"PushOntoTheFirstColumn", "1>2 2@0,0 1.",
     [] {
         // The push goes from x = 1 to 0, along the top row: a destination of 0, 0 is a real cell
         // and must not be taken for no destination.
         T::give(T::hero(1), kPushes, {10});
         T::hero(1).cellX = 2, T::hero(2).cellX = 1;
         T::hero(1).cellY = T::hero(2).cellY = 0;
     }},
    {"Swap", "1>2 1@4,5 2@5,5 2>1 1.", nullptr, [](BattleAI& ai) { ai.swapFlag = 1; }},
    {"SwapWithoutRoom", "1>2 2>1 1.", [] { T::own(3, 4, 5); }, [](BattleAI& ai) { ai.swapFlag = 1; }},
    {"ShoveMovesTheImmovable", "1>2 2@9,5 1.", [] { T::give(T::hero(2), kImmovable, {1}); },
     [](BattleAI& ai) { ai.shoveSteps = 3; }},
    {"StepIn", "1*2 1@7,5 1.", nullptr, [](BattleAI& ai) { ai.assault113Flag = 1; }, kHardBlow},
    {"TradePlaces", "1*2 2@7,5 1@6,5 1.", nullptr, [](BattleAI& ai) { ai.assault105Flag = 1; }, kHardBlow},
    {"DrawIn", "1*2 2@6,5 1.", [] { T::hero(2).cellX = 8; }, [](BattleAI& ai) { ai.dragFlag = 1; }, kFire},
    {"SecondCast", "1*2 1*2 1.", nullptr, [](BattleAI& ai) { ai.skillTwice = 1; }, kFire},
    {"ChainCasts", "1*2 1*2 1*2 1.", nullptr,
     [](BattleAI& ai) {
         // The 2 stands for casts beyond the one ordered, so the story has three.
         ai.skillFollowMap = {87, 2};
     },
     kFire},
    {"SkillBackInsteadOfACounter", "1>2 2*1 1.", [] { T::give(T::hero(2), kAnswersWithSkill, {kFire}); }},
    {"SpecialSkillKeepsTheCounter", "1>2 2*1 2>1 1.", nullptr,
     [](BattleAI& ai) {
         // Unlike the case before, where the skill takes the place of the counter, here 2 casts
         // and then still strikes.
         ai.specialSkillGiven = 1;
         ai.mostGain->firstEntry()->specialSkillId = kFire;
     }},
    {"PincerPartnerDoesNotPursue", "1>2 2>1 3>2 2>3 1.",
     [] {
         // 3 faces 1 across the target and strikes as his partner. His pursuit would add a second
         // "3>2".
         T::give(T::own(3, 7, 5), kPursues, {0, 1});
     }},
    {"PincerPassesOverWhoCannotReach", "1>2 2>1 3>2 2>3 1.", [] { T::own(3, 7, 5); },
     [](BattleAI& ai) {
         // The bystander is named first but stands at (13, 13), far from the target, so the turn
         // passes to 3.
         ai.mostGain->pincerMap = {1, 2, {T::kBystander, 3}};
     }},
    {"Pursuit", "1>2 3>2 1.",
     [] {
         // Three could reach 2, but only 3 pursues: 5 has acted, which his third parameter rules
         // out, and 6 has already used a pursuit.
         disarm(T::hero(2));
         T::give(T::own(3, 7, 6), kPursues, {0, 1});
         T::give(T::own(5, 7, 4), kPursues, {0, 1, 1}); // only while he has not acted
         T::give(T::own(6, 5, 6), kPursues, {0, 1});
         T::hero(6).pursuitCount = 1;
         for (const int heroId : {3, 5, 6}) T::hero(heroId).set_action_finished(1); // or they would join a pincer
     }},
    {"Assist", "1>2 3*2 1.",
     [] {
         // 3 is two cells from the target and casts; 5 holds the same effect but is too far off in
         // the corner.
         disarm(T::hero(2));
         T::give(T::own(3, 6, 7), kAssistsWithSkill, {0, kFire, 1});
         T::give(T::own(5, 0, 0), kAssistsWithSkill, {0, kFire, 1});
     }},
    {"RelayDoesNotRelayItself", "1*2 1*2 1.", [] { T::give(T::hero(1), kRelaysSkill, {kFire}); },
     [](BattleAI& ai) {
         // The relayed skill is kFire, the same that set the effect off. Two casts in the story
         // show that the second does not call up a third.
         ai.strikeListCount = 1;
         ai.strikeList[0] = 0, ai.strikeList[1] = 1;
     },
     kFire},
    {"InductStopsAtItsLimit", "1>2 1>4 1>5 1.",
     [] {
         // All four stand around 1. Since 5 falls too and 6 is still within reach, it is the limit
         // of two further blows that ends the row, not a survivor.
         T::give(T::hero(1), kStrikesOnAfterKill, {2});
         weaken(T::hero(2)), weaken(T::enemy(4, 5, 4)), weaken(T::enemy(5, 4, 5)), disarm(T::enemy(6, 5, 6));
     },
     [](BattleAI& ai) {
         ai.inductFollowMap = {1, 2};
     }},
    {"BreakingStopsAtASurvivor", "1>2 1>4 1>5 1.",
     [] {
         // The blows run along the row over x = 6, 8 and 10, so the next target need not be
         // adjacent. 2 and 4 fall, 5 has full HP and survives, which ends it.
         T::give(T::hero(1), kBreaksThrough, {9});
         weaken(T::hero(2)), weaken(T::enemy(4, 8, 5)), disarm(T::enemy(5, 10, 5)), disarm(T::enemy(6, 13, 0));
     },
     [](BattleAI& ai) {
         ai.destroyFollowMap = {1, {{1, 1}}};
     }},
    {"FightStrikesEachOnce", "1>2 1>4 1.", [] { disarm(T::hero(2)), disarm(T::enemy(4, 5, 4)); },
     [](BattleAI& ai) {
         // Nobody falls and both remain within reach, yet 1 does not return to 2 after striking 4.
         ai.fightFollowMap = {1, {{2, 1}}};
     }},
    {"Sweep", "1>2 1>4 1.", [] { disarm(T::hero(2)), disarm(T::enemy(4, 5, 4)); },
     [](BattleAI& ai) {
         ai.splashActor = &T::hero(1);
         ai.splashTargets = {&T::hero(4)};
     }},
    {"Interception", "1>2 3>2 1.",
     [] {
         // 3 is two cells from the target, which a general on foot could not reach. His job is set
         // after own, because that gives him the common one.
         disarm(T::hero(2));
         T::own(3, 8, 5).setJobId(T::archerJob());
     },
     [](BattleAI& ai) { ai.interceptCount = 2; }},
};

class FollowUps : public FlowTest, public testing::WithParamInterface<Case> {};

// The marks have to be written when the click has resolved the action, or the rolls would
// overwrite them, and before settle, which plays it. The check for kActing proves that the test
// stands exactly between the two.
TEST_P(FollowUps, ComeInTheirOrder) {
    const Case& given = GetParam();
    openPlain();
    own(1, 5, 5), enemy(2, 6, 5);
    if (given.before) given.before();
    given.skillId ? cast(hero(1), given.skillId, hero(2)) : attack(hero(1), hero(2));
    ASSERT_EQ(controler().state, BattleControler::kActing);
    if (given.marks) given.marks(ai());
    settle();
    EXPECT_EQ(story(), given.story);
    EXPECT_TRUE(hero(1).action_finished());
    // The gains that the action was played from have to be dropped with its end.
    EXPECT_FALSE(ai().mostGain);
}

INSTANTIATE_TEST_SUITE_P(Flow, FollowUps, testing::ValuesIn(kCases), [](const auto& info) { return info.param.name; });

// Gives a sample skill another kind for one test.
struct BorrowedSkill {
    BorrowedSkill(int skillId, int kind) : skill(FlowTest::skill(skillId)), former(*skill) { skill->seid = kind; }
    // Puts back the whole skill, so a test may change further fields, and does so even if an
    // assertion ends the test early.
    ~BorrowedSkill() { *skill = former; }

    // Declared before the copy, as members are initialised in this order and the copy reads
    // through the pointer.
    SkillAttr* skill;
    SkillAttr former;
};

TEST_F(FlowTest, ASkillJumpsOnToTheCastersNeighboursUpToItsLimit) {
    openPlain();
    BorrowedSkill jumping(kFire, 102);
    // The limit counts the first target as well: 2, 3 and 4 are struck, 5 is not, though he too is
    // next to the caster.
    jumping.skill->prop_num = 3;
    own(1, 5, 5), enemy(2, 6, 5), enemy(3, 5, 4), enemy(4, 6, 6), enemy(5, 4, 5);
    cast(hero(1), kFire, hero(2));
    settle();
    EXPECT_EQ(story(), "1*2 1*3 1*4 1.");
}

TEST_F(FlowTest, ASkillGrantsTwoBlowsToThePlayerAndToTheComputer) {
    openPlain();
    BorrowedSkill granting(kHardBlow, 71);
    own(1, 5, 5), own(3, 6, 6), disarm(enemy(2, 6, 5));
    // 3 stands beside the target too; having acted, he stays out of the fight.
    hero(3).set_action_finished(1);
    cast(hero(1), kHardBlow, hero(2));
    // The skill gives the choice of a target back to the player twice, and each blow waits for his
    // click.
    for (int blow = 0; blow < 2; ++blow) {
        awaitState(BattleControler::kChoosingTarget);
        clickCell(6, 5);
    }
    settle();
    EXPECT_EQ(story(), "1*2 1>2 1>2 1.");

    hero(3).set_action_finished(0);
    cast(hero(3), kHardBlow, hero(2));
    // Set after the cast, so that the computer makes both choices; no click follows here.
    BattleControler::auto_run = 1;
    settle();
    EXPECT_EQ(story(), "3*2 3>2 3>2 3.");
}

TEST_F(FlowTest, AWalkCountsOnceWhateverFollowsIt) {
    // Reads the count of steps from the data gathered for the end of the battle.
    const auto steps = [] {
        constexpr int kSteps = 9;
        return AchievementTool::getInstance()->getBattleEndAchievementData(true)[kSteps];
    };
    openPlain();
    BorrowedSkill granting(kHardBlow, 71);
    own(1, 3, 5), disarm(enemy(2, 6, 5));
    select(hero(1));
    clickCell(5, 5);
    awaitState(BattleControler::kChoosingTarget);
    controler().SelectSkill(skill(kHardBlow), 0);
    clickCell(6, 5);
    for (int blow = 0; blow < 2; ++blow) {
        awaitState(BattleControler::kChoosingTarget);
        clickCell(6, 5);
    }
    settle();
    // The walk from x = 3 to 5 is two steps, and neither the skill nor the two blows may add it
    // again.
    EXPECT_EQ(steps(), 2);

    openPlain();
    own(1, 3, 5), enemy(2, 13, 5);
    // Hero 1 is then the only one of his side left to move.
    hero(kBystander).set_action_finished(1);
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return hero(1).action_finished() != 0; }));
    EXPECT_GT(hero(1).cellX, 3);
    // The computer picks the cell, so the count is compared with the distance from (3, 5): ending
    // on (7, 6) would make 4 + 1 = 5. The two steps of the first battle are not in it.
    EXPECT_EQ(steps(), hero(1).cellX - 3 + std::abs(hero(1).cellY - 5));
}

TEST_F(FlowTest, TheForecastOfAPiercingBlowIsWhatItTakes) {
    constexpr int kPierces = 870;
    openPlain();
    give(own(1, 4, 5), kPierces, {3, 20});
    disarm(enemy(2, 5, 5)), disarm(enemy(3, 6, 5));
    select(hero(1));
    // Read after the selection, which shows the forecast, and before the blow. It is negative: -50
    // would leave 950 HP.
    const int forecast = unitOf(hero(2)).hpPreview;
    clickCell(5, 5);
    settle();
    EXPECT_EQ(hero(2).GetCurHp(), kHp + forecast);
}

TEST_F(FlowTest, AChargeThatAWallStopsHurtsNobody) {
    constexpr int kCharge = 53;
    openPlain();
    own(1, 3, 5), disarm(enemy(2, 6, 5));
    history->terrainGrid[5][5] = Terrain::wall;
    cast(hero(1), kCharge, hero(2));
    settle();
    // The charge ends at x = 4, the last cell before the wall. Adding 0 and int{} make plain ints
    // of the field and the enumerator.
    EXPECT_EQ(std::pair(hero(1).cellX + 0, hero(1).GetCurHp()), std::pair(4, int{kHp}));
    EXPECT_EQ(hero(2).GetCurHp(), kHp);
}

// An effect of the first who falls heals his comrades, one of whom falls with him.
TEST_F(FlowTest, NobodyRisesAgainInTheActionThatFellsHim) {
    constexpr int kFireCross = 3, kHealsAtDeath = 2023, kAround = 7;
    openPlain();
    // 2 and 3 fall to the same skill, 2 first; his healing then meets a comrade with no HP left. 4
    // stands far off and keeps the enemy side from being empty.
    own(1, 4, 5), enemy(2, 6, 5).curHp = 1, enemy(3, 7, 5).curHp = 1, enemy(4, 13, 0);
    give(hero(2), kHealsAtDeath, {kAround, 20});
    cast(hero(1), kFireCross, hero(2));
    settle();
    EXPECT_EQ(std::pair(hero(2).hidden + 0, hero(3).hidden + 0), std::pair(1, 1));
}

TEST_F(FlowTest, ThePlayerMovesADispatchedGeneralAndTheComputerLetsHimStand) {
    openPlain();
    own(1, 5, 5), own(3, 9, 5), disarm(enemy(2, 6, 5));
    attack(hero(1), hero(2));
    ai().effect130ActorId = 3;
    awaitState(BattleControler::kDispatching);
    // 3 goes from x = 9 to 7, next to the target, which the attack further down relies on. His
    // shift comes after the end of the action of 1.
    clickCell(7, 5);
    settle();
    EXPECT_EQ(story(), "1>2 1. 3@7,5");

    attack(hero(3), hero(2));
    ai().effect130ActorId = 1;
    BattleControler::auto_run = 1;
    settle();
    EXPECT_EQ(story(), "3>2 3.");
}

TEST_F(FlowTest, WhenTheDefenderBreaksThroughItIsStillTheAttackersActionThatEnds) {
    openPlain();
    own(1, 5, 5), disarm(own(3, 9, 5)), disarm(enemy(2, 6, 5));
    attack(hero(1), hero(2));
    // The defender is the one who breaks through here, so the blow on 3 is his, while the closing
    // "1." has to name the attacker.
    ai().destroyFollowMap = {2, {{0, 1}}};
    settle();
    EXPECT_EQ(story(), "1>2 2>3 1.");
    EXPECT_FALSE(hero(2).action_finished());
}

TEST_F(FlowTest, AHarderCounterTakesMore) {
    constexpr int kHarderCounters = 233;
    // Opens the field anew for both runs, so they differ in nothing but the bonus.
    const auto lostToCounter = [this](int bonus) {
        openPlain();
        // The enemy gets the value that the own have, so that his counter does not miss.
        own(1, 5, 5), enemy(2, 6, 5).curExplosion = 1000;
        if (bonus) give(hero(2), kHarderCounters, {bonus});
        attack(hero(1), hero(2));
        settle();
        return kHp - hero(1).curHp;
    };
    const int usual = lostToCounter(0);
    // 75 + 30 = 105, so a usual loss of 100 would become 140. Rounding may shift it by 1, and the
    // check that follows keeps the loss large enough for that to mean little.
    EXPECT_NEAR(lostToCounter(30), usual * 105 / 75, 1) << "of a whole blow, 75 percent become 105";
    EXPECT_GT(usual, 10);
}

} // namespace
