/*
 * Strikes with boss skills, whose behaviour comes from the type and parameters of a row in the
 * effect table. The fixture adds rows of its own to that table, points skill.seid at one and lets
 * strike() return the finished entry. Unlike a weighed blow, a strike takes from the shields at
 * once, so the order of strikes within a test matters.
 */
#include "tests/battle/rules/Encounter.h"

namespace {

class BossSkillTest : public Encounter {
protected:
    static constexpr int kFirstRow = 7000;

    // The table keeps bare pointers to these rows. A static deque keeps them alive after the test
    // and does not move them when it grows. Numbers start at 7001, because the size is read after
    // the insertion, so kFirstRow itself stays without a row and can stand for a missing one.
    static int addRow(int type, const std::vector<int>& parameters) {
        static std::deque<Seid> rows;
        Seid& row = rows.emplace_back();
        row.seid = kFirstRow + static_cast<int>(rows.size());
        row.type = static_cast<int16_t>(type);
        row.para = parameters;
        vxData->m_mSeid.slot(row.seid) = &row;
        return row.seid;
    }

    ActionSingleGain strike() { return *CalcBossSkillSingleGain(a, t, &skill, &action, marks); }
    // The row is added when the returned function runs, not when the case is listed.
    std::function<void()> kind(int type, const std::vector<int>& parameters) {
        return [=, this] { skill.seid = addRow(type, parameters); };
    }
};

TEST_F(BossSkillTest, TheRowsTypeSaysWhatItDoes) {
    const auto withSecond = [this](const std::function<void()>& arrange) {
        return [=, this] { arrange(), enemy(4, 5); };
    };
    // In a crowd of two, 10 percent of 1000 HP count twice and make 200, while the 200 that 50
    // percent of his power bring are halved to 100. With nobody in range the result has to be 0,
    // not a division by the empty crowd.
    check({{"no row", 0, {}, {}, [this] { skill.seid = kFirstRow; }},
           {"by his power", -200, {}, {}, kind(775, {50})},
           {"by the target's HP", -300, {}, {}, kind(824, {30})},
           {"more in a crowd", -200, {}, {}, withSecond(kind(851, {1, 10}))},
           {"shared by a crowd", -100, {}, {}, withSecond(kind(852, {1, 50}))},
           {"nobody in range",
            0,
            {},
            {},
            [this] {
                kind(852, {1, 50})(), t->cellX = 9;
            }},
           {"too few stacks",
            0,
            {},
            {},
            [this] {
                kind(847, {13, 2})(), putIn(*t, {13});
            }},
           {"enough to kill",
            -1000,
            {},
            {},
            [this] {
                kind(847, {13, 1})(), putIn(*t, {13});
            }},
           {"the last part of a compound counts",
            -200,
            {},
            {},
            [this] {
                // The parts are added first, since the compound needs their numbers. The result is
                // neither the sum of 300 and 200 nor spoiled by the missing row or the empty
                // compound at the end.
                kind(999, {addRow(824, {30}), kFirstRow, addRow(775, {50}), addRow(999, {})})();
            }}},
          [this] { return strike().gain_hp; });
}

TEST_F(BossSkillTest, ABorrowedSkillBringsItsOwnEntry) {
    kind(846, {35})();
    skill.hit_per = 10;
    const ActionSingleGain entry = strike();
    EXPECT_EQ(entry.subSkillId, 35);
    EXPECT_EQ(entry.gain_hp, 2000);
    EXPECT_EQ(entry.probability, 100);
}

TEST_F(BossSkillTest, ShieldsTakeTheDamageAtOnceAndInTurn) {
    kind(824, {30})();
    t->bloodShield = 500;
    ActionSingleGain entry = strike();
    EXPECT_EQ(std::tuple(entry.gain_hp, entry.gain_BShield, t->bloodShield), std::tuple(0, -300, 200));

    // Of 300 damage the shields take 100, 50 and 30 in this order. Of the remaining 120 the target
    // pays 50 with 100 MP and 70 with HP.
    t->bloodShield = 100;
    t->defShield = 50;
    t->avoidShield = 30;
    t->seidCounters[910] = 2;
    equip(*t, {{384, {50}}});
    entry = strike();
    EXPECT_EQ(std::tuple(entry.gain_BShield, entry.gain_DShield, entry.gain_AShield, entry.gain_mp, entry.gain_hp),
              std::tuple(-100, -50, -30, -100, -70));
    // The first two shields are used up, but avoidShield keeps its 30 and typeTimes counts the use
    // instead.
    EXPECT_EQ(std::tuple(t->bloodShield, t->defShield, t->avoidShield, t->typeTimes), std::tuple(0, 0, 30, 1));
}

TEST_F(BossSkillTest, SomeBlowsGoPastShields) {
    // The shield is larger than the 300 of damage, so a blow that it meets ends at 0 and the other
    // figures prove that it was passed.
    const auto shielded = [this] { kind(824, {30})(), t->defShield = 1000; };
    check({{"at a price", -240, {{798, {0, 20}}}, {}, shielded},
           {"or in full", -300, {{798, {0, 20}}, {944}}, {}, shielded},
           {"a shield against other classes", -300, {}, {{794, {1, 1, 2}}}, shielded},
           {"against his", 0, {}, {{794, {0, 0, 1}}}, shielded},
           {"against all", 0, {}, {{794, {0, 0, 2}}, {881}}, shielded}},
          [this] { return strike().gain_hp; });
}

} // namespace
