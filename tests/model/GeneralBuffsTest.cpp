/*
 * Follows the states of a general through their life: given, meeting others in a slot, changing
 * abilities, cancelled, ticking at round starts and spreading as auras. give() lands a state
 * through updateActorBuff and held() reads back what is left of it. A slot is named by the type of
 * the state's effect and not by the state's id, so 101, 102 and 147 all meet in slot 31. The
 * fixture clears his states at the end of a test.
 */
#include "model/ActorBuff.h"
#include "tests/model/ModelTest.h"

namespace {

class Buffs : public ModelTest {
protected:
    Buffs() { general = &field(2, 0, 5, 5); }
    ~Buffs() override { general->clearActorBuff(); }

    // A value other than zero travels as the skill's prop_per and becomes the strength by which
    // two states in one slot are compared. Zero passes no skill at all.
    void give(int buffId, int stacks = 1, int value = 0) {
        SkillAttr skill;
        skill.prop_per = value;
        general->updateActorBuff({{buffId, stacks}}, value ? &skill : nullptr, nullptr, false);
    }

    // Rounds and stacks left in the slot.
    std::pair<int, int> held(int slot) const {
        // A slot that was never filled and an entry that has run out both read as (0, 0); where
        // the difference matters a test must look at the entry itself.
        const ActorBuff* buff = general->getBuffElem(slot);
        return buff ? std::pair(buff->rounds, buff->stacks) : std::pair(0, 0);
    }

    // A state with the effect of that row.
    static int addState(int seid, int rounds, int stacks, int helps = 1) {
        // The rows stay in the shared tables after a test, so the counter runs on and every state
        // gets an id of its own.
        static int buffId = 9000;
        auto* row = new BuffElem;
        row->buff_id = ++buffId;
        row->seid = seid;
        row->round = rounds;
        row->max_overlay = stacks;
        row->effect_type = helps;
        row->reset = 1;
        vxData->m_mBuffElem.slot(buffId) = row;
        return buffId;
    }

    HistoryActor* general;
};

TEST_F(Buffs, MeetInTheirSlot) {
    enum { power = 31, poison = 1, strongPoison = 12, bleeding = 13 };
    struct Step {
        int buffId, stacks, value;
    };
    // State 101 brings 3 rounds, 147 and 102 bring 2, so the rounds tell which one holds the slot:
    // 147 at strength 10 leaves the 3 of a 101 at 40, while at an equal 20 it takes over with its
    // 2. Three times two stacks of 17 stop at 5.
    const struct {
        const char* what;
        std::vector<Step> steps;
        int slot, rounds, stacks;
    } cases[] = {
        {"a new one", {{101, 1, 0}}, power, 3, 1},
        {"a weaker one changes nothing", {{101, 1, 40}, {101, 1, 40}, {147, 1, 10}}, power, 3, 1},
        {"an equal one begins anew", {{101, 1, 20}, {147, 1, 20}}, power, 2, 1},
        {"opposites cancel each other", {{101, 1, 0}, {102, 1, 0}}, power, 0, 0},
        {"and leave the slot open", {{101, 1, 0}, {102, 1, 0}, {102, 1, 0}}, power, 2, 1},
        {"stacks are limited", {{17, 2, 0}, {17, 2, 0}, {17, 2, 0}}, 17, 3, 5},
        {"strong poison bars the plain one", {{11, 1, 0}, {1, 1, 0}}, poison, 0, 0},
        {"and drives it out", {{1, 1, 0}, {11, 1, 0}}, poison, 0, 0},
        {"bleeding only deepens", {{13, 1, 0}, {13, 1, 0}}, bleeding, 3, 1},
        {"an unknown one is passed over", {{77777, 1, 0}}, -1, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        general->clearActorBuff();
        general->seidStates.clear();
        for (const Step& step : c.steps) give(step.buffId, step.stacks, step.value);
        // The slot number is also the effect's type, so the effect must be present exactly while
        // stacks are left.
        EXPECT_EQ(held(c.slot), std::pair(c.rounds, c.stacks));
        EXPECT_EQ(general->isHadSpecial(c.slot), c.stacks > 0);
    }
    // Bleeding stays at one stack, and a separate number counts the wounds. Cancelling the state
    // resets that number, so the next wound counts as 1 and not as 3.
    EXPECT_EQ(general->getBuffAddNum(bleeding), 0);
    give(13);
    give(13);
    EXPECT_EQ(general->getBuffAddNum(bleeding), 2);
    general->CancleActorAllDebuff();
    give(13);
    EXPECT_EQ(general->getBuffAddNum(bleeding), 1); // a new wound

    // Of two in one map the lower id lands.
    general->clearActorBuff();
    general->updateActorBuff({{101, 1}, {147, 1}}, nullptr, nullptr, false);
    EXPECT_EQ(general->getBuffElem(power)->buffId, 101);
}

// What a timed state adds to an ability is there once, and only while it lasts.
TEST_F(Buffs, AbilitiesReturnWhenTheirStateEnds) {
    const int power = general->getRealBaseAbility(0), maxHp = general->getTotalAbility(1);
    const int stronger = addState(501, 2, 0), healthier = addState(3136, 2, 0);
    // gained is 0 or 1: row 501 gives 30 power and row 3136 gives 200 hit points.
    const auto expectGained = [&](int gained, const char* when) {
        EXPECT_EQ(general->getRealBaseAbility(0), power + gained * 30) << when;
        EXPECT_EQ(general->getTotalAbility(1), maxHp + gained * 200) << when;
    };
    const auto giveBoth = [&] { general->updateActorBuff({{stronger, 1}, {healthier, 1}}, nullptr, nullptr, false); };
    giveBoth(); // in one slot: the first one alone
    EXPECT_EQ(general->getRealBaseAbility(0), power + 30);
    EXPECT_EQ(general->getTotalAbility(1), maxHp);
    general->clearActorBuff();
    expectGained(0, "cleared");

    // Giving a state again, rebuilding the gear effects and a passing round must each leave the
    // bonus at 30, neither doubled nor lost. The state has two rounds, so the second round start
    // ends it.
    for (int i = 0; i < 3; ++i) give(stronger);
    EXPECT_EQ(general->getRealBaseAbility(0), power + 30) << "refreshed";
    general->UpdataGoodEffect(1);
    EXPECT_EQ(general->getRealBaseAbility(0), power + 30) << "gear changed";
    general->RoundStartUpdataBuff();
    EXPECT_EQ(general->getRealBaseAbility(0), power + 30) << "a round later";
    general->RoundStartUpdataBuff();
    expectGained(0, "ended");

    give(healthier);
    EXPECT_EQ(general->getTotalAbility(1), maxHp + 200);
    // The key is the slot. The healthier state has row 3136, whose type is 501, the same as that
    // of the stronger one.
    general->CancleActorPlusBuff({{501, 1}});
    expectGained(0, "cancelled");
    EXPECT_LE(general->GetCurHp(), maxHp);
}

TEST_F(Buffs, EffectsOfHisOwnSurviveAState) {
    // The state covers the value 7 he has of his own; cancelling must bring that value back
    // instead of removing the effect altogether.
    general->seidMap[251] = {{0, 7}};
    give(23); // brings effect 251 as well
    EXPECT_NE(general->getSpecialInt(251), 7);
    general->CancleActorPlusBuff({{251, 1}});
    EXPECT_EQ(general->getSpecialInt(251), 7);
}

TEST_F(Buffs, CancellingTakesStacks) {
    const int fixed = addState(7, 3, 3, 0);
    vxData->m_mBuffElem[fixed]->cantRemove = 1;
    const struct {
        const char* what;
        int buffId, slot;
        bool asDebuff;
        int left;
    } cases[] = {
        {"a debuff", 27, 27, true, 1},
        {"no help among the debuffs", 17, 17, true, 2},
        {"help", 17, 17, false, 1},
        {"a debuff that stays", fixed, 7, true, 2},
    };
    // Two stacks are given and one is to be taken, so 1 means it went and 2 that it was refused,
    // for state 17 because it is no debuff and for the last because of cantRemove.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        general->clearActorBuff();
        give(c.buffId, 2);
        if (c.asDebuff)
            general->CancleActorDebuff({{c.slot, 1}});
        else
            general->CancleActorPlusBuff({{c.slot, 1}});
        EXPECT_EQ(held(c.slot).second, c.left);
    }
}

TEST_F(Buffs, TickAtEachRoundStart) {
    // Two stacks of two rounds last four round starts: when the rounds run out one stack goes and
    // the other begins again with 2.
    const int stacking = addState(7, 2, 3, 0);
    give(stacking, 2);
    const std::pair<int, int> expected[] = {{1, 2}, {2, 1}, {1, 1}, {0, 0}};
    for (const auto& left : expected) {
        general->RoundStartUpdataBuff();
        EXPECT_EQ(held(7), left);
    }
    // The entry stays in its slot, marked as ended, after its effect has gone.
    EXPECT_EQ(general->getBuffElem(7)->state, ActorBuff::ended);
    EXPECT_FALSE(general->isHadSpecial(7));
}

TEST_F(Buffs, AurasOfBothSidesReachHim) {
    enum { cancelling = 35, giving = 36 };
    HistoryActor& ally = field(3, 1, 6, 5);
    HistoryActor& away = field(4, 0, 6, 6);
    away.hidden = 1;
    HistoryActor& enemy = field(5, 2, 4, 5);
    HistoryActor& second = field(6, 2, 4, 6);
    constexpr int kAround = 7; // the nine cells
    for (HistoryActor* holder : {&ally, &away}) {
        holder->rangeEffects[cancelling] = {{kAround, 4, 100, 0}};
        holder->rangeEffects[giving] = {{kAround, 101, 100, 1}, {kAround, 102, 100, 2}};
    }
    // Key 0 holds the states to give, key 1 what is to be cancelled. The ally's giving entry that
    // ends in 1 counts here, the one that ends in 2 does not, and the hidden general adds nothing
    // although he stands as near. The cell passed in decides, not the one he stands on, so (11,
    // 11) yields nothing.
    const std::map<int, std::map<int, int>> expected = {{0, {{101, 1}}}, {1, {{4, 1}}}};
    EXPECT_EQ(general->getRangeAddBuffIdList(5, 5), expected);
    EXPECT_TRUE(general->getRangeAddBuffIdList(11, 11).empty());
    EXPECT_TRUE(enemy.getRangeAddBuffIdList(5, 5).empty());

    const int burning = addState(7, 2, 3, 0);
    EXPECT_FALSE(general->addEnemyDebuffEffect());
    // Both enemies add a stack of the burning state, which makes 2 rounds and 2 stacks. Their
    // entry for 101 ends in 1 instead of 0 and does not land on an opponent.
    for (HistoryActor* holder : {&enemy, &second})
        holder->rangeEffects[cancelling] = {{kAround, burning, 100, 0}, {kAround, 101, 100, 1}};
    EXPECT_TRUE(general->addEnemyDebuffEffect());
    EXPECT_EQ(held(7), std::pair(2, 2));
    EXPECT_EQ(general->getBuffElem(31), nullptr);
}

} // namespace
