/*
 * Checks what befalls a general and those beside him when a round starts and when an action ends.
 * The tests put an effect with its parameters straight into seidMap, call updateRoundState,
 * RoundStartUpdataBuff or handleActionFinished, and read shields, counters, hit points and states.
 * In the fixture an ally and an enemy stand next to him, both within the nine cells. An action
 * ends once, so a further check needs set_action_finished(0) first.
 */
#include "battle/view/BattleActor.h"
#include "model/ActorBuff.h"
#include "tests/model/ModelTest.h"

namespace {

class Rounds : public ModelTest {
protected:
    Rounds() : general(field(2, 0, 5, 5)), ally(field(3, 0, 6, 5)), enemy(field(5, 2, 4, 5)) {}
    ~Rounds() override {
        for (HistoryActor* one : {&general, &ally, &enemy}) one->clearActorBuff();
        // The move list is static; one left behind would make the general of the next test count
        // as having moved.
        BattleActor::clearMoveList();
    }

    HistoryActor& general;
    HistoryActor& ally;
    HistoryActor& enemy;
};

constexpr int kAround = 7; // the nine cells

TEST_F(Rounds, BeginWithShields) {
    general.maxHp = 1000;
    general.curHp = 400;
    general.curMp = 50;
    general.curIntelligence = 300;
    const int ability = general.getRealAbility(1, true, true, -1, -1, -1, false, false);
    // Shields as percentages: 10 of the current 400 points is 40, 20 of the 50 magic points is 10,
    // 5 of the full 1000 is 50. Effect 879 gives 30 percent of 1000 while he stands below its
    // first parameter: 400 of 1000 is 40 percent, below 50 but not below 40. The last two take
    // half of ability 1.
    const struct {
        int effect;
        std::map<int, int> parameters;
        int shield;
        bool breaks; // when the mark of a broken shield is set
    } cases[] = {
        {794, {{0, 10}}, 40, true},
        {1095, {{0, 20}}, 10, true},
        {879, {{0, 50}, {1, 30}}, 300, true},
        {879, {{0, 40}, {1, 30}}, 0, true},
        {774, {{0, 5}}, 50, true},
        {2043, {{0, 952}, {1, 50}}, ability / 2, true},
        {1085, {{0, 952}, {1, 50}}, ability / 2, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE("effect " + std::to_string(c.effect));
        general.seidMap = {{c.effect, c.parameters}};
        general.defShield = 0;
        // A set mark costs him the shield of one round start and is used up by it, so the second
        // call gives the shield. Effect 1085 ignores the mark and leaves it standing.
        general.seidCounters[862] = 1;
        general.updateRoundState();
        EXPECT_EQ(general.getDefShield(), c.breaks ? 0 : c.shield);
        EXPECT_EQ(general.seidCounters[862], c.breaks ? 0 : 1);
        general.seidCounters[862] = 0;
        general.updateRoundState();
        EXPECT_EQ(general.getDefShield(), c.shield);
    }
}

TEST_F(Rounds, StandingStillGathersStrength) {
    // Adds 10 for each round start without a move and stops at 30.
    general.seidMap[1080] = {{0, 10}, {1, 30}};
    for (const int gathered : {10, 20, 30, 30}) {
        general.updateRoundState();
        EXPECT_EQ(general.seidCounters[1080], gathered);
    }
    // That a list exists is enough to count as a move; it need not hold a path.
    BattleActor::moveList = new DList<MovePath>(true); // he has moved
    general.seidCounters[1080] = 0;
    general.updateRoundState();
    EXPECT_EQ(general.seidCounters[1080], 0);
}

TEST_F(Rounds, ActionsEndOnce) {
    general.seidMap[1104] = {{0, kAround}, {1, 10}};
    // The healing is 10 percent of the healer's ability 1, not of the points of those he heals.
    const int healed = general.getRealAbility(1, true, true, -1, -1, -1, false, false) * 10 / 100;
    ally.SetCurHp(1, 0);
    EXPECT_EQ(general.handleActionFinished(), 0);
    EXPECT_EQ(ally.GetCurHp(), 1 + healed);
    EXPECT_EQ(general.handleActionFinished(), -1);
    EXPECT_EQ(ally.GetCurHp(), 1 + healed);

    // Who is barred from healing receives less, nobody more than he can hold.
    ally.SetCurHp(1, 0);
    // Effect 555 halves what the ally receives. The general is healed too, and with one point
    // missing he must stop at his total.
    ally.seidMap[555] = {{0, 50}};
    general.SetCurHp(general.getTotalAbility(1) - 1, 0);
    general.set_action_finished(0);
    general.handleActionFinished();
    EXPECT_EQ(ally.GetCurHp(), 1 + healed * 50 / 100);
    EXPECT_EQ(general.GetCurHp(), general.getTotalAbility(1));
}

TEST_F(Rounds, ActionsHarmThoseAround) {
    general.clearGoodEffect();
    general.curIntelligence = 300;
    const int ability = general.getRealAbility(1, true, true, -1, -1, -1, false, false);
    enemy.maxHp = enemy.curHp = 1000;
    // Opens the action again and refills the enemy, so that the result is the loss from one action
    // alone.
    const auto act = [&](int effect, std::map<int, int> parameters) {
        general.seidMap = {{effect, std::move(parameters)}};
        general.set_action_finished(0);
        enemy.curHp = 1000;
        general.handleActionFinished();
        return 1000 - enemy.curHp;
    };
    // The last parameter is a ceiling: half the ability fits under 2000 but is cut to 100 in the
    // next call.
    EXPECT_EQ(act(1363, {{0, kAround}, {1, 952}, {2, 50}, {3, 2000}}), ability / 2);
    EXPECT_EQ(act(1363, {{0, kAround}, {1, 952}, {2, 50}, {3, 100}}), 100);
    // The 3 stored for effect 20 multiplies its 10 percent. The harm is the same for area 1, since
    // the enemy stands directly beside him, and ends when he is moved to x 9.
    general.seidStates[20] = {{1, 3}};
    EXPECT_EQ(act(20, {{0, kAround}, {1, 952}, {2, 10}, {3, 2000}}), ability * 10 * 3 / 100);
    EXPECT_EQ(act(20, {{0, 1}, {1, 952}, {2, 10}, {3, 2000}}), ability * 10 * 3 / 100);
    enemy.cellX = 9;
    EXPECT_EQ(act(20, {{0, kAround}, {1, 952}, {2, 10}, {3, 2000}}), 0);

    // A burning general loses a share, at the end the last point.
    general.seidStates[1204] = {{0, 1}, {1, 2}};
    // 5 percent of 1000 is 50, which leaves 950. From a single point he ends at exactly 0.
    general.maxHp = general.curHp = 1000;
    act(1204, {{0, 3}, {1, 5}});
    EXPECT_EQ(general.GetCurHp(), 950);
    general.curHp = 1;
    act(1204, {{0, 3}, {1, 5}});
    EXPECT_EQ(general.GetCurHp(), 0);
}

// Who fell in the action still stands on the field when it ends.
TEST_F(Rounds, NobodyRisesAtAnActionsEndOrFeedsOnTheFallen) {
    // For the first three effects the fallen ally must not be healed himself. Effect 1364 feeds
    // the general on others, so he must gain nothing, either when he has fallen or when the enemy
    // has.
    const struct {
        int effect;
        std::map<int, int> parameters;
        HistoryActor &fallen, &unhealed;
    } cases[] = {
        {1104, {{0, kAround}, {1, 10}}, ally, ally},
        {566, {{0, kAround}, {1, 5}}, ally, ally},
        {1099, {{0, 952}, {1, 50}}, ally, ally},
        {1364, {{0, kAround}, {1, 10}, {2, 500}}, general, general},
        {1364, {{0, kAround}, {1, 10}, {2, 500}}, enemy, general},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        // At half their points there is room for healing to show; with full points the check would
        // pass for the wrong reason.
        for (HistoryActor* one : {&general, &ally, &enemy}) one->SetCurHp(one->getTotalAbility(1) / 2, 0);
        c.fallen.SetCurHp(0, 0);
        const int hp = c.unhealed.GetCurHp();
        general.seidMap = {{c.effect, c.parameters}};
        general.set_action_finished(0);
        general.handleActionFinished();
        EXPECT_EQ(c.unhealed.GetCurHp(), hp);
    }
}

TEST_F(Rounds, StatesAreTakenFromThoseAround) {
    // One state is to be taken, and 2 goes. State 3 and the helpful 101 in slot 31 stay.
    general.seidMap = {{567, {{0, kAround}, {1, 1}}}};
    ally.updateActorBuff({{2, 1}, {3, 1}, {101, 1}, {131, 1}}, nullptr, nullptr, false);
    general.handleActionFinished();
    EXPECT_FALSE(ally.getBuffElem(2));
    EXPECT_TRUE(ally.getBuffElem(3) && ally.getBuffElem(31));

    // 101, 103 and 105 lie in slots 31, 32 and 33. The two named in the parameters are both taken
    // from the enemy, and their entries leave buffs altogether.
    general.seidMap = {{2057, {{0, kAround}, {1, 1}, {2, 5}, {3, 101}, {4, 103}}}};
    enemy.updateActorBuff({{101, 1}, {103, 1}, {105, 1}}, nullptr, nullptr, false);
    general.set_action_finished(0);
    general.handleActionFinished();
    EXPECT_EQ(enemy.buffs.size(), 1u);
    EXPECT_TRUE(enemy.getBuffElem(33));
}

TEST_F(Rounds, EffectsGiveAndCleanseStates) {
    const SeidType* rules = vxData->m_mSeidType[115];
    // Effect 115 cleanses state 2 but keeps its entry at 0 stacks, so the check below reads the
    // stacks and not a null pointer. 101 is left alone.
    general.updateActorBuff({{2, 1}, {101, 1}}, nullptr, nullptr, false);
    general.seidMap[115] = {{0, rules->seidClass}};
    general.seidMap[1360] = {{0, 1}, {1, 103}, {2, 1}}; // alone; his ally stands beside him
    general.seidMap[1362] = {{0, kAround}, {1, 17}, {2, 2}};
    general.seidMap[1329] = {{0, 105}, {1, 1}};
    general.RoundStartUpdataBuff();
    EXPECT_EQ(general.getBuffElem(2)->stacks, 0);
    EXPECT_EQ(general.getBuffElem(31)->stacks, 1);
    EXPECT_FALSE(general.getBuffElem(32));
    EXPECT_EQ(general.getBuffElem(17)->stacks, 2);
    EXPECT_TRUE(general.getBuffElem(33));

    // With the ally out of the way he is alone, and effect 1360 gives him 103, which lies in slot
    // 32.
    ally.cellX = 9;
    history->SetCurRound(2, 0);
    general.RoundStartUpdataBuff();
    EXPECT_TRUE(general.getBuffElem(32));
}

TEST_F(Rounds, SharedStatesGoRound) {
    HistoryActor& third = field(4, 0, 9, 9);
    vxData->m_mSeidType[615]->groupWidth = 1;
    // The first round start reaches him and the ally, the second also the third general, far off
    // at (9, 9).
    general.seidMap[615] = {{0, 101}};
    general.RoundStartUpdataBuff();
    EXPECT_TRUE(general.getBuffElem(31) && ally.getBuffElem(31));
    EXPECT_FALSE(third.getBuffElem(31));
    general.RoundStartUpdataBuff();
    EXPECT_TRUE(third.getBuffElem(31));
    // The fixture knows nothing of this general, so the test has to clear him itself.
    third.clearActorBuff();
}

} // namespace
