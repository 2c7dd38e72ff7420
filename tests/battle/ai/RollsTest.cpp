#include "core/DMemoryReader.h"
#include "core/DMemoryWriter.h"
#include "tests/battle/ai/AiTest.h"

namespace {

class Rolls : public AiTest {
protected:
    Rolls() {
        activate(attacker);
        ai.mostGain = ai.GetAttackGain(4, 5, 5, 5, nullptr, false, 0);
    }

    float doubleChance(bool isMainBlow = true) { return ai.GetAttackTwiceProbably(&target, isMainBlow); }

    static int drawsOf(const std::function<void()>& roll) {
        srand(7);
        roll();
        const int next = rand();
        srand(7);
        int draws = 0;
        while (rand() != next) ++draws;
        return draws;
    }

    HistoryActor& attacker = own(4, 5);
    HistoryActor& target = enemy(5, 5);
};

TEST_F(Rolls, TheChanceOfADoubleBlowFollowsExplosion) {
    const struct {
        int explosion;
        float least, most;
    } cases[] = {
        {50, 1, 1}, {100, 2.999f, 3.001f}, {200, 19.9999f, 19.999999f}, {300, 89.999f, 89.99999f}, {400, 90, 90}};
    for (const auto& c : cases) {
        attacker.baseExplosion = attacker.curExplosion = c.explosion;
        EXPECT_GE(doubleChance(), c.least) << c.explosion;
        EXPECT_LE(doubleChance(), c.most) << c.explosion;
    }
    give(attacker, 305, {7});
    give(attacker, 304, {2});
    EXPECT_EQ(doubleChance(true), 97);
    EXPECT_EQ(doubleChance(false), 92);
    give(attacker, 1076, {kFourBeside});
    EXPECT_EQ(doubleChance(), 97);
    enemy(6, 5);
    EXPECT_EQ(doubleChance(), 100);
    give(attacker, 796, {1});
    EXPECT_EQ(doubleChance(), 0);
}

TEST_F(Rolls, ABlowIsRolledAfterWhatWaitedForItsChoice) {
    give(attacker, 305, {100});
    give(attacker, kMutualStrike, {100});
    EXPECT_EQ(drawsOf([&] { ai.GenerateAttackType(true); }), 2);
    const int attackerId = attacker.actorId + 1, targetId = target.actorId + 1;
    ASSERT_TRUE(ai.attackTwiceMap && ai.chainAttackMap);
    EXPECT_EQ(std::pair(ai.attackTwiceMap->striker, ai.attackTwiceMap->struck), std::pair(attackerId, targetId));
    EXPECT_EQ(ai.attackTwiceMap->after, SecondBlow::kMainBlow);
    EXPECT_EQ(std::pair(ai.chainAttackMap->striker, ai.chainAttackMap->struck), std::pair(attackerId, targetId));

    ai.clearMarks();
    give(target, kWaryAfterBreach, {100});
    ai.mostGain->whenChosen.push_back([&] { target.seidCounters[kWaryAfterBreach] = 1; });
    EXPECT_EQ(drawsOf([&] { ai.GenerateAttackType(true); }), 3);
    EXPECT_FALSE(ai.attackTwiceMap);
}

TEST_F(Rolls, ASecondCastComesFromEffects) {
    const auto chanceOf = [&](int skillId) { return ai.GetSkillTwiceProbably(&attacker, skillOf(skillId), true); };
    give(attacker, 450, {30});
    EXPECT_EQ(chanceOf(kHeal), 0);
    attacker.seidCounters[kRepeatsInState] = 1;
    EXPECT_EQ(chanceOf(kFire), 100);
    EXPECT_EQ(chanceOf(kFire), 30);
    give(attacker, 817, {1});
    EXPECT_EQ(chanceOf(kHeal), 100);
    EXPECT_EQ(drawsOf([&] { ai.GenerateSkillType(skillOf(kHeal), &attacker); }), 1);
    EXPECT_EQ(ai.skillTwice, 1);
    ai.mostGain->isBossSkill = true;
    EXPECT_EQ(chanceOf(kFire), 0);
}

TEST_F(Rolls, OnlyTheFirstTargetOfASkillIsDrawnButAnyIsPushed) {
    constexpr int kSeize = 60;
    ActionGain action;
    action.skill = skillOf(kSeize);
    ActionSingleGain &first = action.singleGains.addFor(&target), &second = action.singleGains.addFor(&attacker);
    second.probability = 100;
    first.drag = second.drag = 1;
    ai.GenerateSkillType(&action);
    EXPECT_EQ(std::pair(ai.assaultState, ai.dragFlag), std::pair(-1, 0));
    first.probability = 100;
    second.assault = 1;
    ai.GenerateSkillType(&action);
    EXPECT_EQ(std::pair(ai.assaultState, ai.dragFlag), std::pair(2, 1));
}

TEST_F(Rolls, AFollowUpInheritsFromTheActionBefore) {
    const Pincer pincer = {1, 2};
    ai.mostGain->pincerMap = pincer;
    ai.mostGain->canCounter = 1;
    ai.GenerateGain_AttackType(&attacker, 5, 5, BattleAI::kDoubleAttack, false);
    EXPECT_EQ(ai.mostGain->canCounter, 1);
    ai.GenerateGain_AttackType(&target, 4, 5, BattleAI::kCounterAttack, false);
    EXPECT_EQ(ai.mostGain->canCounter, 0);
    EXPECT_EQ(ai.mostGain->pincerMap, pincer);
    EXPECT_FALSE(ai.carriedAttackMap);
    EXPECT_EQ(struckBy(*ai.mostGain), (Generals{&attacker, &target})); // resolved: his own entry is there
}

TEST_F(Rolls, TheMarksComeBackFromTheirRecord) {
    ai.followUpBonus = 5;
    ai.skillActionType = BattleAI::kChainedCast;
    ai.strikeListCount = 2;
    ai.strikeList[9] = 33;
    ai.fightFollowMap = {4, {{2, 1}}};
    DMemoryWriter out;
    ai.saveBattleAI(&out);
    EXPECT_EQ(out.length, 4 * (1 + 26 + 1 + 21 + 5 + 1));

    BattleAI read;
    DMemoryReader in(out.data, out.length, false);
    read.readBattleAI(&in);
    EXPECT_EQ(in.position, out.length);
    EXPECT_EQ(read.actor, &attacker);
    EXPECT_EQ(std::tie(read.followUpBonus, read.skillActionType, read.strikeListCount, read.strikeList[9]),
              std::tuple(5, 48, 2, 33));
    ASSERT_TRUE(read.fightFollowMap);
    EXPECT_EQ(read.fightFollowMap->fighter, 4);
    EXPECT_EQ(read.fightFollowMap->fought, ai.fightFollowMap->fought);
}

} // namespace
