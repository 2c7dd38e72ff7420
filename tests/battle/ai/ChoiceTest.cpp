#include "battle/ai/ActionChoice.h"
#include "tests/battle/ai/AiTest.h"

namespace {

// The chooser is an enemy on (1, 5).
class Choice : public AiTest {
protected:
    Choice() { BattleControler::auto_run = 1; }

    const ActionGain& choose() {
        activate(chooser);
        ai.GenerateMostGain();
        return *ai.mostGain;
    }
    const ActionGain& choose(ActionChoice::Order order) {
        chooser.aiType = order;
        return choose();
    }

    bool waits() { return choose().pointIndex == ActionGain::kNothingFound; }

    void expectWalk(const ActionGain& action, Cell to) {
        EXPECT_EQ(cellOf(action.move), to);
        EXPECT_EQ(cellOf(BattleActor::moveList->elementAt(action.pointIndex)->cell()), to);
        EXPECT_TRUE(action.singleGains.empty());
    }

    HistoryActor& chooser = enemy(1, 5);
};

TEST_F(Choice, OnlySomeSeekAnOpponentOutOfReach) {
    EXPECT_TRUE(waits());
    own(9, 5), own(11, 11);
    give(own(1, 0), kUnseen);
    expectWalk(choose(ActionChoice::kSeeksFight), {4, 5});
    chooser.aiType = ActionChoice::kFightsInReach;
    EXPECT_TRUE(waits());
    chooser.aiType = ActionChoice::kHoldsPosition;
    HistoryActor& passer = own(3, 5);
    EXPECT_TRUE(waits());
    EXPECT_EQ(choose(ActionChoice::kFightsInReach).firstTarget(), &passer);
    passer.cellX = 2;
    EXPECT_EQ(choose(ActionChoice::kHoldsPosition).firstTarget(), &passer);
}

TEST_F(Choice, HeWalksAroundWallsAndOntoNobody) {
    for (int y = 0; y < 9; ++y) history->terrainGrid[y][3] = 15;
    ally(5, 5);
    expectWalk(choose(), {1, 8});
    enemy(1, 8);
    expectWalk(choose(), {2, 7});
}

TEST_F(Choice, HePrefersAKillThenABlowThatIsNotAnswered) {
    HistoryActor &soldier = own(3, 4), &archer = own(3, 7);
    archer.setJobId(kArcherJob);
    EXPECT_EQ(choose().firstTarget(), &archer);
    EXPECT_FALSE(ai.mostGain->canCounter);
    give(archer, kAsleep);
    EXPECT_EQ(choose().firstTarget(), &soldier);
    soldier.hidden = 1;
    EXPECT_EQ(choose().firstTarget(), &archer); // a sleeper is better than nobody
    archer.seidMap.clear();
    soldier.hidden = 0;
    soldier.curHp = 1;
    EXPECT_EQ(choose().firstTarget(), &soldier);
    EXPECT_EQ(ai.mostGain->killCount, 1);
    chooser.moveAgainPhase = 2;
    EXPECT_TRUE(choose().singleGains.empty());
}

TEST_F(Choice, HeCastsWhereItDoesMostAndWhatHeCanPay) {
    own(7, 5), own(8, 5), own(8, 4), own(9, 5);
    chooser.skills = {{kFire, 1}, {kFireCross, 1}};
    EXPECT_EQ(choose().skill, skillOf(kFireCross));
    EXPECT_EQ(cellOf(ai.mostGain->hit), Cell(8, 5));
    EXPECT_EQ(cellOf(ai.mostGain->move), cellOf(BattleActor::moveList->elementAt(ai.mostGain->pointIndex)->cell()));
    chooser.curMp = skillOf(kFire)->mp_consume;
    EXPECT_EQ(choose().skill, skillOf(kFire));
    give(chooser, kSilenced);
    expectWalk(choose(), {4, 5});
}

TEST_F(Choice, ASweepStrikesAroundTheCellHeWalksTo) {
    constexpr int kSweep = 51;
    chooser.skills = {{kSweep, 1}};
    give(chooser, kDisarmed);
    HistoryActor& weak = own(2, 6);
    weak.curHp = kPlainHp / 10 - 1;
    ASSERT_EQ(choose().firstTarget(), &weak);
    EXPECT_LE(std::max(std::abs(ai.mostGain->move.x - 2), std::abs(ai.mostGain->move.y - 6)), 1);
}

TEST_F(Choice, HeHealsOnlyRealWounds) {
    chooser.skills = {{kHeal, 1}};
    HistoryActor& comrade = enemy(6, 5);
    comrade.curHp -= 1;
    EXPECT_TRUE(waits());
    comrade.curHp = 200;
    EXPECT_EQ(choose().firstTarget(), &comrade);
    EXPECT_GT(ai.mostGain->firstEntry()->gain_hp, 0);
}

TEST_F(Choice, HeImitatesTheSkillOfANeighbour) {
    constexpr int kBlessing = 81;
    chooser.curHp = 200;
    give(chooser, kImitates);
    enemy(4, 6).skills = {{kBlessing, 1}};
    EXPECT_EQ(choose().skillMark, kBlessing);
    EXPECT_EQ(ai.mostGain->move.x, 3);
}

TEST_F(Choice, APlacingSkillTakesTheNearestFreeCell) {
    const Changed skill(skillOf(kHeal));
    skill->object = 3;
    skill->atkid = kEverywhere - 1;
    chooser.skills = {{kHeal, 1}};
    chooser.curHp = 200;
    enemy(0, 5);
    const ActionSingleGain* entry = choose(ActionChoice::kHoldsPosition).firstEntry();
    ASSERT_TRUE(entry);
    EXPECT_EQ(Cell(entry->placeX, entry->placeY), Cell(1, 4));
}

TEST_F(Choice, AChainSkillKeepsItsCasts) {
    const Changed skill(skillOf(kFire));
    skill->special_skill = {{0, 2}, {1, 3}};
    chooser.skills = {{kFire, 1}};
    own(7, 5);
    choose();
    ai.GenerateSkillType(ai.mostGain.get());
    EXPECT_EQ(ai.skillFollowMap, (CastChain{kFire, 3}));
}

TEST_F(Choice, AHunterStrikesHisPreyBeforeAnEasierTarget) {
    HistoryActor &prey = own(1, 11), &other = own(11, 5);
    chooser.aiTargetActor = static_cast<short>(prey.actorId);
    expectWalk(choose(ActionChoice::kHuntsGeneral), {1, 8});
    prey.cellY = 9;
    other.cellX = 4;
    other.curHp = 1;
    EXPECT_EQ(choose().firstTarget(), &prey);
    prey.hidden = 1;
    EXPECT_EQ(choose().firstTarget(), &other);
    EXPECT_EQ(chooser.aiType, ActionChoice::kSeeksFight);
    EXPECT_EQ(chooser.aiTargetActor, 0);
}

TEST_F(Choice, OnTheWayToAGoalOneFightsAndOneFlees) {
    chooser.aiTargetX = 1;
    chooser.aiTargetY = 0;
    expectWalk(choose(ActionChoice::kFightsOnWayToGoal), {1, 2});
    HistoryActor& passer = own(4, 5);
    EXPECT_EQ(choose().firstTarget(), &passer);
    expectWalk(choose(ActionChoice::kFleesToGoal), {1, 2});

    chooser.skills = {{kHeal, 1}, {kFire, 1}};
    chooser.curHp = 200;
    EXPECT_EQ(choose().firstTarget(), &chooser);
    EXPECT_EQ(cellOf(ai.mostGain->move), Cell(1, 2));
    EXPECT_EQ(cellOf(ai.mostGain->hit), Cell(1, 2));

    chooser.skills.erase(kHeal);
    chooser.aiTargetY = 5;
    EXPECT_EQ(choose().firstTarget(), &passer);
    EXPECT_EQ(chooser.aiType, ActionChoice::kHoldsPosition);
}

TEST_F(Choice, OneWhoApproachesFightsWhereHeArrivesAndAFollowerNever) {
    chooser.aiTargetActor = static_cast<short>(enemy(9, 5).actorId);
    own(1, 2);
    expectWalk(choose(ActionChoice::kApproachesGeneral), {4, 5});
    HistoryActor& blocker = own(4, 6);
    EXPECT_EQ(choose().firstTarget(), &blocker);
    EXPECT_TRUE(choose(ActionChoice::kFollowsGeneral).singleGains.empty());
    EXPECT_GE(ai.mostGain->move.x, 3);

    chooser.aiTargetActor = 200;
    for (const auto order : {ActionChoice::kApproachesGeneral, ActionChoice::kFollowsGeneral}) {
        EXPECT_EQ(choose(order).pointIndex, ActionGain::kNothingFound);
        EXPECT_EQ(chooser.aiType, ActionChoice::kHoldsPosition);
    }
}

TEST_F(Choice, GrantedBlowsPassOverThoseAlreadyStruck) {
    HistoryActor &first = own(2, 5), &second = own(1, 7);
    first.curHp = 1;
    ai.mostGain = std::make_unique<ActionGain>();
    ai.mostGain->roleMap = {{"destroys", 1}};
    ai.GenerateMoveList(&chooser, true);
    ai.GeneratePoZhenAttackMostGain({{first.actorId, 1}});
    EXPECT_EQ(ai.mostGain->firstTarget(), &second);

    const BattleAI::Ids fought = {{first.actorId + 1, 1}};
    ai.actor = &first;
    EXPECT_FALSE(ai.GenerateAttackHighestGain(&chooser, BattleAI::kFightAttack, &fought));
    EXPECT_EQ(ai.actor, &first);
    first.moveAgainPhase = 2; // what bars the former actor does not bar the striker
    EXPECT_TRUE(ai.GenerateAttackHighestGain(&chooser, BattleAI::kFightAttack, nullptr));
    EXPECT_EQ(ai.mostGain->firstTarget(), &first);
    EXPECT_EQ(ai.mostGain->roleMap.at("destroys"), 1);
}

// Any order, skill and effect of the patterns, with parameters that need not make sense.
TEST_F(Choice, OnSeededFieldsHeEndsOnAFreeCellAndHarmsNobodyByWeighing) {
    constexpr int kEffects[] = {208, 261, 262, 352,  425,  604,  606,  701, 760,
                                867, 870, 872, 1036, 1041, 1221, 1317, 2014};
    for (unsigned seed = 1; seed <= 30; ++seed) {
        SCOPED_TRACE(seed);
        seedDice(seed);
        clearField();
        nextHeroId = 1;
        history->battleType = seed % 3 ? kCampaignBattle : kArenaBattle;
        Generals all;
        for (int i = 0; i < 8; ++i) {
            HistoryActor& general = *all.emplace_back(&infantry(i % 3, i, rand() % 8));
            general.setJobId(rand() % 60);
            general.baseSpeed = 2;
            general.curHp = 1 + rand() % kPlainHp;
            general.aiType = static_cast<short>(i);
            general.aiTargetActor = static_cast<short>(rand() % 12);
            general.aiTargetX = general.aiTargetY = static_cast<short>(rand() % 14);
            for (int n = 0; n < 3; ++n) {
                general.skills[1 + rand() % vxData->m_nSkillNum] = 1;
                give(general, kEffects[rand() % std::size(kEffects)], {rand() % 26 - 1, rand() % 26, rand() % 26});
            }
        }
        const auto states = [&] {
            std::vector<std::tuple<int, int, int, ActionGain::Ids>> seen;
            for (const HistoryActor* g : all) seen.emplace_back(g->curHp, g->curMp, g->bloodShield, g->seidCounters);
            return seen;
        };
        const auto before = states();
        for (HistoryActor* general : all) {
            activate(*general);
            ai.GenerateMostGain();
            const ActionGain& action = *ai.mostGain;
            if (action.pointIndex == ActionGain::kNothingFound) continue;
            ASSERT_EQ(cellOf(action.move), cellOf(BattleActor::moveList->elementAt(action.pointIndex)->cell()));
            const HistoryActor* standing = history->FindActorPosition(action.move.x, action.move.y);
            EXPECT_TRUE(!standing || standing == general);
            if (action.skill) EXPECT_LE(action.skill->GetMpConsume(general, 0), general->curMp);
        }
        EXPECT_EQ(states(), before);
    }
}

class Ranking : public Choice {
protected:
    struct Figures {
        int total = 0, hitHp = 0, kills = 0, canCounter = 0, skillId = 0, stateScore = 0, bonus = 0, moveX = 1;
    };

    ActionGain actionOf(const Figures& figures) {
        ActionGain action;
        action.totalGain = figures.total;
        action.hitHp = figures.hitHp;
        action.killCount = figures.kills;
        action.canCounter = figures.canCounter;
        action.skill = skillOf(figures.skillId);
        action.stateScore = figures.stateScore;
        action.bonusGain = figures.bonus;
        action.move = {figures.moveX, 5};
        action.singleGains.addFor(&target).gain_hp = -figures.total;
        return action;
    }

    bool beats(const Figures& candidate, const Figures& best) {
        constexpr int kPoint = 7;
        ai.actor = &chooser;
        ActionGain held = actionOf(best);
        ActionRanking(ai).UpdateMostGain(held, actionOf(candidate), kPoint, target.actorId + 1);
        return held.pointIndex == kPoint;
    }

    int answer() { return ai.GetAttackGain(2, 5, 1, 5, &target, false, -1)->totalGain; }

    HistoryActor& target = own(2, 5);
};

TEST_F(Ranking, InWarTheAnswerCountsInFull) {
    const int harm = answer();
    ASSERT_GT(harm, 10);
    EXPECT_TRUE(beats({.total = 1, .kills = 1}, {.total = 900}));
    EXPECT_FALSE(beats({.total = 900}, {.total = 1, .kills = 1}));
    EXPECT_TRUE(beats({.total = 50, .hitHp = 50}, {.total = 50, .hitHp = 30}));
    EXPECT_FALSE(beats({.total = 50}, {.total = 50}));
    EXPECT_TRUE(beats({.total = 50}, {.total = 50 + harm, .canCounter = 1}));
    EXPECT_FALSE(beats({.total = 50}, {.total = 51 + harm, .canCounter = 1}));
    EXPECT_TRUE(beats({.total = 51 + harm, .canCounter = 1}, {.total = 50}));
    EXPECT_FALSE(beats({.total = 50 + harm, .canCounter = 1}, {.total = 50}));

    chooser.curHp = kPlainHp / 10 - 1;
    EXPECT_TRUE(beats({.total = 1}, {.total = 900, .canCounter = 1}));
    EXPECT_TRUE(beats({.bonus = 1}, {.total = 900}));
}

TEST_F(Ranking, AHealCountsAsFarAsItIsNeeded) {
    ai.actor = &chooser;
    chooser.curHp -= 30;
    HistoryActor& other = enemy(0, 0);
    other.curHp = 500;
    ActionGain best, heal;
    heal.singleGains.addFor(&chooser).gain_hp = 100;
    heal.totalGain = -100;
    ActionRanking(ai).UpdateMostGain(best, heal, 1);
    EXPECT_EQ(best.totalGain, 0);
    const int maxHp = std::exchange(chooser.maxHp, 40); // he is dying, and has less than the heal gives
    chooser.curHp = 1;
    heal.singleGains.front()->gain_hp = 100;
    ActionRanking(ai).UpdateMostGain(best, heal, 1);
    EXPECT_EQ(best.totalGain, 39);
    chooser.maxHp = maxHp;
    chooser.curHp = maxHp - 30;
    best = ActionGain();
    heal.singleGains.front()->gain_hp = 100;
    heal.singleGains.addFor(&other).gain_hp = 100;
    heal.totalGain = -200;
    ActionRanking(ai).UpdateMostGain(best, heal, 1);
    EXPECT_EQ(best.totalGain, 130);
}

TEST_F(Ranking, BetweenPlayersStatesAndFavouriteSkillsCount) {
    constexpr int kFavourite = 89, kSecondFavourite = 90;
    const int tenth = answer() / 10;
    EXPECT_FALSE(beats({.skillId = kFire, .stateScore = 4}, {.total = 50}));
    history->battleType = kArenaBattle;
    EXPECT_TRUE(beats({.skillId = kFire, .stateScore = 4}, {.total = 50}));
    EXPECT_FALSE(beats({.total = 100, .skillId = kHeal}, {.total = 51}));
    EXPECT_TRUE(beats({.total = 1, .skillId = kSecondFavourite}, {.total = 900, .skillId = kFire}));
    EXPECT_TRUE(beats({.total = 50}, {.total = 50 + tenth, .canCounter = 1}));
    EXPECT_FALSE(beats({.total = 50}, {.total = 51 + tenth, .canCounter = 1}));

    target.cellX = 11; // far from the fight, nearness goes before strength
    EXPECT_TRUE(beats({.total = 1, .skillId = kFire, .moveX = 2}, {.total = 900}));
    EXPECT_FALSE(beats({.total = 900, .skillId = kFire}, {.total = 1}));

    target.cellX = 2;
    chooser.setJobId(kStrategistJob);
    EXPECT_TRUE(beats({.total = 1}, {.total = 900, .canCounter = 1}));
    EXPECT_TRUE(beats({.total = 1, .skillId = kFavourite}, {.total = 900, .skillId = kFire}));
    EXPECT_FALSE(beats({.total = 1, .skillId = kSecondFavourite}, {.total = 900, .skillId = kFire}));
}

} // namespace
