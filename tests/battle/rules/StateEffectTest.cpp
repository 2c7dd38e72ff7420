/*
 * Checks which states a blow puts on its target and which it throws back on the attacker. A table
 * pairs the effects each side carries with the ids expected in the blow's addBuff and in
 * action.reboundBuffId; the other tests fix a roll, vary who is on the field, or swap a shared
 * table of debuffs. The fixture only strips the ids out of the results, so those can be compared
 * as plain lists.
 */
#include "tests/battle/rules/Encounter.h"

namespace {

class StateEffectTest : public Encounter {
protected:
    using Buffs = std::vector<int>;

    static Buffs idsOf(const Ids& states) {
        // Vector equality depends on order, so the expected lists must follow the order in which
        // the ids are iterated.
        Buffs buffIds;
        for (const auto& [buffId, _] : states) buffIds.push_back(buffId);
        return buffIds;
    }
};

TEST_F(StateEffectTest, StatesAreGivenThrownBackAndResisted) {
    struct Exchange {
        const char* name;
        Buffs given, returned;
        Effects ofAttacker, ofTarget;
        bool isBoss = false;
    };
    // Harmful, helpful, deepening, and one that cannot be removed.
    const Effect brings = {1320, {2, 8, 13, 130}, 1};
    const Buffs all = {2, 8, 13, 130};
    const Effect resistsAll = {111, {kAny, 100}}, reboundsAll = {112, {kAny, 0}};
    // Against resistsAll, 2 and 13 are stopped, while 8 is helpful and 130 cannot be removed, so
    // {8, 130} still lands.
    const Exchange cases[] = {
        {"nothing", {}, {}, {}, {}},
        {"each by its chance", {2}, {}, {{101, {2, 100, 3, 0}, 2}}, {}},
        {"picks end with the candidates", {1, 2, 3}, {}, {{102, {100, 100, 5, 1, 0, 2, 3}}}, {}},
        {"not above the HP", {}, {}, {{102, {99, 100, 5, 1}}}, {}},
        {"the bonus is for the first such effect",
         {1},
         {},
         {{102, {100, 0, 1, 1}}, {103, {100, 0, 1, 2}}, {1026, {100}}},
         {}},
        {"only the first comes back", {}, {2}, {}, {{899, {100, 2, 100, 3}, 2}}},
        {"a rebound does not spare him", all, {2, 13, 130}, {brings}, {reboundsAll}},
        {"a rebound by type", all, {130}, {brings}, {{112, {3, 100}}}},
        {"can be barred", all, {}, {brings, {763}}, {reboundsAll}},
        {"or shed, but for the deepening", all, {13}, {brings, {930}}, {reboundsAll}},
        {"or resisted", all, {130}, {brings, resistsAll}, {reboundsAll}},
        {"resistance", {8, 130}, {}, {brings}, {resistsAll}},
        {"that to skills is another", all, {}, {brings}, {{113, {kAny, 100}}}},
        {"a list takes even what cannot be removed", {2, 8, 13}, {}, {brings}, {{905, {8, 130}}}},
        {"the irresistible", {2, 8, 130}, {}, {brings, {2041, {2}}}, {resistsAll, {905, {2}}}},
        {"pierced", all, {}, {brings, {857, {100}}}, {resistsAll}},
        {"a boss is not", {8, 130}, {}, {brings, {857, {100}}}, {resistsAll}, true},
        {"the last of his side", {8, 13}, {}, {brings}, {{869, {0, 1}}}},
    };
    for (const Exchange& one : cases) {
        meet();
        equip(*a, one.ofAttacker);
        equip(*t, one.ofTarget);
        t->bossMarker = one.isBoss;
        EXPECT_EQ(idsOf(blow().addBuff), one.given) << one.name;
        // action holds the outcome of the latest blow(), so this must follow the line above.
        EXPECT_EQ(idsOf(action.reboundBuffId), one.returned) << one.name;
    }
}

TEST_F(StateEffectTest, AnAreaSkillsRollMustExceedItsFigure) {
    equip(*a, {{1056, {0, 1}}});
    skill.mpid = 1;
    // The comparison is strict: against a figure of 0 a roll of 0 gives nothing, and 1 gives the
    // state.
    nextRollIs(0);
    EXPECT_TRUE(cast().addBuff.empty());
    nextRollIs(1);
    EXPECT_EQ(cast().addBuff.size(), 1u);
}

TEST_F(StateEffectTest, TheLastStandCountsThoseOnTheField) {
    equip(*t, {{869, {0, 2}}});
    enemy(0, 0);
    HistoryActor& third = enemy(1, 0);
    EXPECT_FALSE(getType869Answer(t));
    // With the target himself there were three against a limit of 2; hiding one leaves two.
    third.hidden = 1;
    EXPECT_TRUE(getType869Answer(t));
}

TEST_F(StateEffectTest, DrawsFromTheDebuffsAlwaysEnd) {
    IntMap& debuffs = vxData->m_mBuffIdsByDebuff.slot(1);
    // The slot is shared data, so this copy is put back at the end; leaving the test early would
    // keep the altered list.
    const IntMap former = debuffs;
    // In the last list 129 is passed over and the attacker already has 2, so only 3 can be
    // returned.
    const std::pair<IntMap, Buffs> cases[] = {{{}, {}}, {{{0, 129}, {1, 138}}, {}}, {{{0, 129}, {1, 2}, {2, 3}}, {3}}};
    for (const auto& [list, returned] : cases) {
        meet();
        putIn(*a, {2});
        equip(*t, {{861, {2}}});
        debuffs = list;
        blow();
        EXPECT_EQ(idsOf(action.reboundBuffId), returned);
    }
    debuffs = former;
}

} // namespace
