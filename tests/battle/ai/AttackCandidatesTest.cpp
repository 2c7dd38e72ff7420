#include <numeric>

#include "tests/battle/ai/AiTest.h"

namespace {

// The attacker stands on (4, 5) and strikes to the right.
class AttackCandidates : public AiTest {
protected:
    AttackCandidates() { activate(attacker); }

    GainPtr blow() { return ai.GetAttackGain(4, 5, 5, 5, nullptr, true, 0); }

    static std::vector<int> lossesOf(const ActionGain& action) {
        std::vector<int> losses;
        for (const auto& entry : action.singleGains) losses.push_back(-entry->gain_hp);
        return losses;
    }

    HistoryActor& attacker = own(4, 5);
    HistoryActor& target = enemy(5, 5);
};

TEST_F(AttackCandidates, OneForEachOpponentWhoCanBeTargeted) {
    give(enemy(4, 4), kUnseen);
    give(enemy(3, 5), kAsleep);
    enemy(4, 6).setJobId(kArcherJob);
    enemy(5, 6);
    ai.GenerateAttackGainList(0, true);
    ASSERT_EQ(aims(), (Cells{{3, 5}, {5, 5}, {4, 6}}));
    EXPECT_FALSE(ai.gainList[0]->canCounter);
    EXPECT_TRUE(ai.gainList[1]->canCounter);
    EXPECT_FALSE(ai.gainList[2]->canCounter); // too near for a bow

    const int loss = ai.gainList[1]->totalGain;
    ASSERT_GT(loss, 0);
    target.curHp = target.maxHp = loss + 1;
    EXPECT_EQ(blow()->killCount, 0);
    target.curHp = target.maxHp = loss;
    EXPECT_EQ(blow()->killCount, 1);
}

TEST_F(AttackCandidates, WiderFormsReachOthers) {
    HistoryActor &behind = enemy(6, 5), &above = enemy(5, 4), &back = enemy(3, 5);
    above.curHp -= 1;
    const int full = blow()->totalGain;
    ASSERT_GT(full, 10);
    const int most = full * 8 / 10, half = full / 2;
    const struct {
        std::map<int, std::vector<int>> effects;
        Generals struck;
        std::vector<int> losses;
        size_t noted;
    } cases[] = {
        {{{208, {kCross}}}, {&target, &above, &behind}, {full, most, most}, 3},
        {{{208, {kCross}}, {261, {50}}}, {&target, &above, &behind}, {full, most + most / 2, most + most / 2}, 3},
        {{{208, {kShortLine}}}, {&target, &behind}, {full, full}, 1},
        {{{208, {kShortLine}}, {1221, {kCross, 50}}}, {&target, &above, &behind}, {full, half, half}, 3},
        {{{760, {1}}, {208, {kCross}}}, {&target, &behind}, {full, full}, 2},
        {{{760, {2}}}, {&target, &above}, {full, full}, 2},
        {{{870, {3, 50}}, {1036, {0, kFourBeside}}}, {&target, &behind}, {full - half, full - half}, 1},
        {{{870, {1, 50}}}, {&target}, {full}, 0},
        {{{2014, {50}}}, {&target, &above}, {full, half}, 0},
        {{{872, {kCross, 50}}}, {&target, &back}, {full, full}, 0},
        {{{1036, {0, kFourBeside}}}, {&target, &above, &behind}, {full, 100, 100}, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        attacker.seidMap.clear();
        for (const auto& [type, parameters] : c.effects) give(attacker, type, parameters);
        const GainPtr action = blow();
        EXPECT_EQ(struckBy(*action), c.struck);
        EXPECT_EQ(lossesOf(*action), c.losses);
        EXPECT_EQ(action->hitHp, c.losses[0]);
        EXPECT_EQ(action->totalGain, std::accumulate(c.losses.begin(), c.losses.end(), 0));
        EXPECT_EQ(action->hitActorIds.size(), c.noted);
    }

    // A blow around him kills only by its lessened share.
    back.curHp = back.maxHp = full;
    attacker.seidMap.clear();
    give(attacker, 872, {kCross, 50});
    EXPECT_EQ(blow()->killCount, 0);
    give(attacker, 872, {kCross, 100});
    EXPECT_EQ(blow()->killCount, 1);
    EXPECT_EQ(blow()->aroundActorIds, (ActionGain::Ids{{0, back.actorId}}));
}

TEST_F(AttackCandidates, FreshNeighboursOfTheTargetJoinAPincer) {
    own(5, 4).set_action_finished(1);
    own(6, 6); // the target is out of his range
    own(6, 4).setJobId(kArcherJob);
    ai.GenerateAttackGainList(0, true);
    EXPECT_FALSE(ai.gainList.at(0)->pincerMap);

    const int friendId = ally(6, 5).actorId + 1, ownId = own(5, 6).actorId + 1;
    ai.GenerateAttackGainList(0, true);
    EXPECT_EQ(ai.gainList.at(0)->pincerMap, (Pincer{attacker.actorId + 1, target.actorId + 1, {ownId, friendId}}));
}

} // namespace
