/*
 * Plays single turns on a small field and checks who acts, in which order and with what result.
 * Before each test the fixture opens a plain field, on which the test places its generals. It then
 * drives the controller through clicks or direct calls, lets the battle settle and compares
 * story(), a running account of the actions. In that account "1>2" is a blow of 1 at 2, "1*2" a
 * skill cast, "1." the end of his action and "|" the end of the round. A bystander with the number
 * 20 stands on the own side too, so he has to act before the own side is through.
 */
#include "data/EffectTypes.h"
#include "tests/battle/flow/FlowTest.h"

namespace {

using enum BattleControler::State;

constexpr int kFire = 1;

class Turns : public FlowTest {
protected:
    void SetUp() override {
        FlowTest::SetUp();
        openPlain();
    }
    void standBy(const HistoryActor& general) {
        select(general);
        controler().SelectAction(BattleControler::kStandBy);
        settle();
    }
    // RunFunction(1) ends the player's turn directly, without a box that has to be confirmed.
    // Settling afterwards lets the other camps act before the test looks at the story.
    void endTurn() {
        screen().RunFunction(1);
        settle();
    }
};

TEST_F(Turns, AWalkCanBeTakenBackAndABlowFromAfarWalksFirst) {
    own(1, 3, 5), enemy(2, 6, 5);
    select(hero(1));
    clickCell(3, 7);
    awaitState(kChoosingTarget);
    EXPECT_TRUE(standsOn(&hero(1), 3, 7));
    // From (3,7) the enemy at (6,5) is three columns and two rows away, so no blow is on offer
    // after this walk.
    EXPECT_TRUE(ai().gainList.empty());

    controler().SelectAction(BattleControler::kUndoMove);
    EXPECT_EQ(controler().state, kChoosingWay);
    EXPECT_TRUE(standsOn(&hero(1), 3, 5));
    // Clicking the enemy's cell while he is out of reach orders the walk and the blow together.
    // The walk that was taken back leaves no mark in the story.
    clickCell(6, 5);
    EXPECT_EQ(controler().state, kWalkingToStrike);
    settle();
    EXPECT_EQ(story(), "1>2 2>1 1.");
    EXPECT_LT(hero(2).GetCurHp(), kHp);
}

TEST_F(Turns, OfTheBlowsAtOneCellTheHardestWinsThenTheNearest) {
    own(1, 3, 5), enemy(2, 6, 5);
    select(hero(1));
    ASSERT_GE(ai().gainList.size(), 3u);
    // With equal gains only the way can decide. From (3,5) the cell (5,5) is two steps off, while
    // (6,4) and (6,6) are four. Reversing the list shows that the choice doesn't hang on the order
    // of the entries.
    for (const auto& blow : ai().gainList) blow->totalGain = 10;
    std::ranges::reverse(ai().gainList);
    EXPECT_EQ(controler().getActionGain(6, 5)->move.x, 5);
    // One point more outweighs any shorter way. The lookup goes by the cell that is hit, so (6,6),
    // where nobody stands, yields null.
    ai().gainList.front()->totalGain = 11;
    EXPECT_EQ(controler().getActionGain(6, 5), ai().gainList.front().get());
    EXPECT_EQ(controler().getActionGain(6, 6), nullptr);

    controler().SelectAction(BattleControler::kPincerAttack);
    EXPECT_TRUE(ai().gainList.empty());
}

TEST_F(Turns, OwnAlliedAndEnemyGeneralsActInThisOrderAndTheTurnEndsByItself) {
    // The comma joins separate expressions, so aiType is set for general 4 alone. In the story he
    // ends his action without a blow.
    own(1, 1, 1), plain(3, kFriendCamp, 3, 5), enemy(2, 6, 5), enemy(4, 0, 13).aiType = 2;
    controler().RoundStartOwn();
    settle();
    standBy(hero(1));
    standBy(hero(kBystander));
    // Nobody calls endTurn() here. Once both own generals have stood by, ally 3 and then the
    // enemies act, and the round counter moves on by itself.
    ASSERT_TRUE(runUntil([] { return history->GetCurRound() == 2; }));
    settle();
    EXPECT_EQ(story(), "1. 20. 3>2 2>3 3. 2>3 3>2 2. 4. |");
    EXPECT_FALSE(hero(1).action_finished());
}

TEST_F(Turns, OnAutoTheGeneralWhomThePlayerLookedAtIsNotPlayed) {
    own(1, 5, 5), enemy(2, 6, 5);
    hero(kBystander).aiType = 2;
    // The current actor is an enemy when the computer takes over. If it simply went on with him,
    // the story would begin with 2 instead of the two own generals.
    history->curActor = &hero(2);
    history->autoBattle = 1;
    ASSERT_TRUE(runUntil([] { return history->turnSide != kOwnCamp; }));
    EXPECT_EQ(story(), "20. 1>2 2>1 1.");
}

TEST_F(Turns, AnExtraActionComesOnce) {
    // The enemy's barred attacks keep his counters out of the story. The first blow is therefore
    // followed directly by the second, and "1." appears only after that one.
    give(own(1, 5, 5), kActsTwice), give(enemy(2, 6, 5), kBarsAttacks);
    for (int action = 0; action < 2; ++action) {
        attack(hero(1), hero(2));
        settle();
    }
    EXPECT_EQ(story(), "1>2 1>2 1.");
}

TEST_F(Turns, AFreeSkillIsFreeOnlyForItsCasterAndOnlyFromWhereHeStood) {
    own(1, 5, 5), own(3, 5, 6), own(4, 5, 3), enemy(2, 6, 5);
    // The flag is changed in the skill's own row, so the former value is kept and put back before
    // the story is checked.
    const int formerCost = std::exchange(skill(kFire)->no_cost, 1);
    cast(hero(1), kFire, hero(2));
    settle();
    standBy(hero(3));

    // General 1 cast from where he stood, so no "1." follows his cast. General 4 first walks from
    // (5,3) to (5,4), and the same skill then ends his action.
    select(hero(4));
    clickCell(5, 4);
    awaitState(kChoosingTarget);
    controler().SelectSkill(skill(kFire), 0);
    clickCell(6, 5);
    settle();
    skill(kFire)->no_cost = formerCost;
    EXPECT_EQ(story(), "1*2 3. 4*2 4.");
}

TEST_F(Turns, ASecondWalkHasThePointsThatWereLeftAndEndsHisAction) {
    give(own(1, 3, 5), 603), give(enemy(2, 6, 5), kBarsAttacks);
    attack(hero(1), hero(2));
    settle();
    // Measured from the cell he really struck from: had he walked from (3,5) to (5,5), walked
    // would be 2 and two points would be missing from his speed.
    const int walked = std::abs(hero(1).cellX - 3) + std::abs(hero(1).cellY - 5);
    EXPECT_EQ(hero(1).postActionMove, hero(1).GetActorSpeed(1) - walked);
    EXPECT_FALSE(hero(1).action_finished());

    // Neither of these may grant him more.
    give(hero(1), kActsTwice), give(hero(1), kWalksAgain, {5});
    hero(1).seidCounters[kWalksAgain] = 1;
    select(hero(1));
    // The second walk is for moving only, so no blows are offered, and arriving ends his action
    // without any further command.
    EXPECT_TRUE(ai().gainList.empty());
    clickCell(hero(1).cellX - 1, hero(1).cellY);
    settle();
    EXPECT_TRUE(hero(1).action_finished());
}

TEST_F(Turns, ASkillWithoutAimThatReachesNobodyIsRefusedAndTheBlowsAreOfferedAgain) {
    own(1, 5, 5), enemy(2, 6, 5);
    // A copy, so that the changed fields leave the skill's row as it is. Starting from the skill's
    // own range, the loop looks for one whose count is -5 and stops at kRanges at the latest.
    SkillAttr aimless = *skill(kFire);
    while (aimless.atkid < RangeTables::kRanges && vxData->m_aAtkRange[aimless.atkid].count != -5) ++aimless.atkid;
    aimless.object = 8; // a building, for which his own cell has no room
    select(hero(1));
    controler().SelectAction(BattleControler::kAttack);
    controler().SelectSkill(&aimless, 0);
    EXPECT_TRUE(screen().tipBox->isVisible());
    // The refused skill must be let go, for aimless lives only as long as this test. A null skill
    // in the one remaining entry marks it as a plain blow.
    EXPECT_EQ(controler().selectedSkill, nullptr);
    ASSERT_EQ(ai().gainList.size(), 1u);
    EXPECT_EQ(ai().gainList[0]->skill, nullptr);
}

TEST_F(Turns, ABossPlaysAllHisSkillsAndThenActs) {
    give(own(1, 5, 5), kBarsAttacks);
    enemy(2, 6, 5).bossMarker = 1;
    // Each of the two skills gives "2*1 2.", and his ordinary action follows as "2>1 2.". General
    // 1 may not attack, so no counters come between them.
    hero(2).roundBossSkills = {{101, 1}, {104, 1}};
    endTurn();
    EXPECT_EQ(story(), "2*1 2. 2*1 2. 2>1 2. |");
}

TEST_F(Turns, TheFallenLeaveAfterTheirLastWordsAndOthersGainByIt) {
    constexpr int kGainsByDeaths = 1331, kStackingBuff = 17;
    own(1, 5, 5).curHp = 0;
    enemy(2, 6, 5).curHp = 0;
    // Each fallen general adds one to the buff's count. Generals 1 and 2 both fall, which makes
    // the 2 expected at the end.
    give(enemy(4, 9, 9), kGainsByDeaths, {kStackingBuff, 1});
    history->keyOwnActor = 0;
    controler().backToScript();

    run(3);
    EXPECT_TRUE(screen().talkLayer->isVisible());
    ASSERT_TRUE(runUntil([] { return hero(1).battleState != BattleActor::kStanding; }));
    EXPECT_EQ(hero(1).battleState, BattleActor::kFadingAway);
    settle();
    EXPECT_EQ(hero(2).battleState, BattleActor::kDying);
    EXPECT_TRUE(hero(1).hidden && hero(2).hidden);
    EXPECT_EQ(hero(4).getBuffAddNum(kStackingBuff), 2);
}

TEST_F(Turns, FogLiesWhereNoOwnGeneralSeesAndNoAllyReaches) {
    plain(3, kFriendCamp, 2, 1), enemy(2, 7, 1);
    own(1, 6, 1).hidden = 1;
    history->fogOfWar = 1;
    BattleControler::calculateFogMap();
    // A reference, so it also shows the second calculation below. The row comes first: fog[1][2]
    // is the ally's cell with x 2 and y 1.
    const auto& fog = history->fogGrid;
    EXPECT_EQ(fog[kSide - 2][kSide - 1], 0);
    EXPECT_EQ(fog[1][3], 0);
    EXPECT_EQ(fog[1][2], 10); // his own cell, alone within his reach
    EXPECT_EQ(fog[0][0], 11); // fog only below it
    EXPECT_EQ(fog[1][4], 4);  // clear only to its left
    EXPECT_EQ(fog[0][6], 2);  // at the upper edge
    EXPECT_EQ(fog[1][6], 5);

    history->fogOfWar = 0;
    BattleControler::calculateFogMap();
    EXPECT_EQ(fog, history->terrainGrid);
}

TEST_F(Turns, SomeModesCarryStrengthOverUpToTheMaximum) {
    own(1, 5, 5), own(3, 6, 5);
    history->battleType = kDefensiveBattle;
    history->guardMapId = 7;
    // The outer key is the map, the inner one the general. Of map 7, general 1 gets his 40 and
    // general 3 is cut from twice kHp to kHp. The bystander's 1 belongs to map 8 and must not be
    // applied.
    history->guardHeroHp = {{7, {{1, 40}, {3, 2 * kHp}}}, {8, {{kBystander, 1}}}};
    history->guardHeroMp = {{7, {{1, 0}}}};
    controler().EnterBattle();
    EXPECT_EQ(hero(1).GetCurHp(), 40);
    EXPECT_EQ(hero(1).GetCurMp(), 0);
    EXPECT_EQ(hero(3).GetCurHp(), kHp);
    EXPECT_EQ(hero(kBystander).GetCurHp(), kHp);
}

TEST_F(Turns, InTheArenaTheServersLotDecidesWhoOpens) {
    history->battleType = kArenaBattle;
    for (const bool ownOpens : {true, false}) {
        history->netBattleData["firstRandom"] = ownOpens;
        controler().battleInit(false);
        EXPECT_EQ(controler().state, ownOpens ? kOwnRound : kEnemyRound);
    }
}

} // namespace
