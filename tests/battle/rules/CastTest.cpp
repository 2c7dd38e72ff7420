/*
 * Works out single casts with cast() and checks the returned entry together with what the cast
 * leaves in the action, such as its cost, the caster's own gains and a score for states. The
 * fixture reshapes one shared skill: wits() sets up its chance, makeKind() what it does and
 * makeHeal() a helpful variant. Most tables go through check() with the attacker's effects before
 * the target's. The last tests make sure that weighing a cast changes neither the preview without
 * being asked nor the generals.
 */
#include "tests/battle/rules/Encounter.h"

#include <random>

namespace {

class CastTest : public Encounter {
protected:
    // Intelligence and fortune add up to these.
    std::function<void()> wits(int own, int other, int hitPercent = 100) {
        return [=, this] {
            a->curIntelligence = own, t->curIntelligence = other;
            a->curFortune = t->curFortune = 0;
            skill.hit_per = hitPercent;
        };
    }
    // Replaces the kind, its power and its figures together, so that nothing of an earlier kind
    // stays in special_effe. Other fields, such as hit_per and prop_per, are left as they are.
    void makeKind(int kind, int power, const IntMap& figures = {}) {
        skill.seid = kind;
        skill.power = power;
        skill.special_effe = figures;
    }
    void makeHeal() {
        makeKind(60, 0, {{0, 4}, {1, 100}});
        skill.object = 1;
    }
};

TEST_F(CastTest, HitChanceFollowsWits) {
    // With 200 against 100 a hit_per of 20 leaves 20, and the second try adds half of the missing
    // 80, which makes 60. The floor comes after that: 35 raised by a second try would be more.
    // Bonus and evasion are added first, 10 - 40 = -30, so 90 * 0.7 = 63; the 50 belong to another
    // skill type and stay out.
    check({{"equal", 90, {}, {}, wits(100, 100)},
           {"half", 60, {}, {}, wits(50, 100)},
           {"none starts from 30", 60, {}, {}, wits(0, 100, 200)},
           {"thrice starts from 110", 55, {}, {}, wits(300, 100, 50)},
           {"a second try", 60, {{454, {50}}}, {}, wits(200, 100, 20)},
           {"never below 35", 35, {}, {}, wits(200, 100, 10)},
           {"sure skills", 100, {}, {{442, {kAny, 90}}}, wits(0, 100, -1)},
           {"the confused", 100, {}, {{4}}, wits(0, 100)},
           {"bonus and evasion by type", 63, {{441, {905, 10, 900, 50}, 2}}, {{442, {kAny, 40}}}, wits(100, 100)}},
          [this] { return cast().probability; });
}

TEST_F(CastTest, StateChanceHasItsOwnPercent) {
    // Equal wits give 90, and 80 percent of that are the 72 of the plain row.
    const auto likely = [this] { wits(100, 100)(), skill.buff_hit_per = 80, skill.buff_id = {{0, 4}}; };
    check({{"none is the floor", 35},
           {"help always takes hold", 100, {}, {}, [this] { skill.object = 1; }},
           {"plain", 72, {}, {}, likely},
           {"raised", 82, {{1383, {10}}}, {}, likely},
           {"a neighbour wards it off",
            52,
            {},
            {},
            [=, this] {
                // The triples name a state and a percentage. The one for state 4 matches, so 72 -
                // 20 = 52, and the 30 for state 5 do not count.
                likely(), equip(soldier(enemy(6, 4)), {{778, {1, 4, 20, 1, 5, 30}, 3}});
            }}},
          [this] { return cast().buffProbability; });
}

TEST_F(CastTest, DamageGoesThroughBothPercentsAndTheCuts) {
    const auto doubled = [this] { skill.power = 200; };
    // In weather 2 the fire keeps its plain 99, so the rows that use this show the element's bonus
    // alone.
    const auto fire = [this] { skill.skill_type = 900, history->setCurAir(2); };
    const auto scorch = [this](int weather) {
        return [=, this] { skill.skill_type = 900, history->setCurAir(weather); };
    };
    // Double power makes 198. Raises of 40 and 50 percent are added, 198 * 1.9 = 376, but a cut is
    // taken from the raised damage: 30 percent of 297 are 89, and 208 remain. Fractions of a cut
    // are dropped before it is subtracted, which is why rain leaves 70 of 99 and not 69. The floor
    // of one point holds for skills that do harm; one without power stays at 0. In the row of the
    // kill, 50 percent of the ordinary 99 are added to 2000.
    check(
        {{"plain", -100, {}, {}, [this] { a->level = 12; }},
         {"physical", -108, {}, {}, [this] { skill.type = 1, a->curPower = 300, t->curDefence = 100, a->level = 20; }},
         {"power and flat part", -208, {}, {}, [this] { skill.power = 200, skill.hurt_num = 10; }},
         {"both percents are of the same damage", -376, {{401, {905, 40}}, {650, {50}}}, {}, doubled},
         {"a cut is of the whole", -208, {{650, {50}}}, {{651, {30}}}, doubled},
         {"one point is always left", -1, {}, {{402, {kAny, 150}}}},
         {"a skill that only brings a state stays harmless", 0, {}, {{651, {30}}}, [this] { skill.power = 0; }},
         {"two skills pass the cuts", -99, {}, {{651, {30}}}, [this] { skill.skid = 89; }},
         {"rain damps fire", -70, {}, {}, scorch(3)},
         {"another element's bonus", -99, {{401, {901, 30}}}, {}, fire},
         {"counts when they are joined", -128, {{401, {901, 30}}, {1093}}, {}, fire},
         {"or is lent up to a limit", -118, {{401, {901, 30}}, {1313, {20, 901}}}, {}, fire},
         {"a changed type", -128, {{1318, {904}}, {401, {904, 30}}}, {}, [this] { skill.skid = 91; }},
         {"from afar",
          -75,
          {},
          {{345, {99, 25}}},
          [this] {
              // The distance is taken from the cell that he moves to. A quarter of 99 is cut to
              // 24, which leaves 75.
              action.move = {3, 4};
          }},
         {"not from nearby", -99, {}, {{345, {99, 25}}}},
         {"segments by type and class", -148, {{561, {900, 10, 1, 905, 50, 3, 1, 1}}}},
         {"an amount is no class", -99, {{561, {905, 1, 3}}}},
         {"ten-thousandths for every type", -106, {{1309, {999, 800, 1}}}},
         {"a kill grows with the percents", -2049, {{650, {50}}}, {}, [this] { makeKind(304, 100); }}},
        [this] { return cast().gain_hp; });
}

TEST_F(CastTest, HealsAreLessenedRaisedAndNeverTurnedIntoDamage) {
    const auto heal = [this] { makeHeal(); };
    // Raises of a heal build on each other, unlike those of damage: 200 * 1.5 * 1.1 = 330, where a
    // sum of 60 percent would give 320.
    check({{"plain", 200, {}, {}, heal},
           {"lessened", 140, {}, {{555, {30}}}, heal},
           {"each effect raises what the last left", 330, {{426, {905, 50}}, {1211, {kAny, 10}}}, {}, heal},
           {"who was saved can be healed", 200, {}, {{818, {10, 30}}}, [this] { makeHeal(), t->avoidDead = 1; }},
           {"a great heal", 2000, {}, {}, [this] { makeKind(28, 0); }},
           {"a share", 250, {}, {}, [this] { makeKind(133, 0), skill.prop_num = 25; }}},
          [this] { return cast().gain_hp; });

    meet();
    makeHeal();
    skill.mp_consume = 40;
    // Only 50 HP are missing, so 150 of the 200 are wasted. The cost is first halved from 40 to
    // 20; three quarters of it are 15, and half of that is cut to 7.
    t->curHp = 950;
    equip(*a, {{1013, {50}}, {1094, {905, 50}}});
    cast();
    EXPECT_EQ(action.mpCost, 20);
    EXPECT_EQ(action.gain_mp, 7) << "half the cost of the three quarters that are wasted";
}

TEST_F(CastTest, KindsTradeHpAndMp) {
    makeKind(3, 60, {{0, 50}});
    EXPECT_EQ(cast().gain_mp, -49);
    EXPECT_EQ(cast().gain_hp, 0);
    // The skill has been cast twice by now, yet the action holds the gain of one cast.
    EXPECT_EQ(action.gain_mp, 49);

    makeKind(59, 100);
    cast();
    EXPECT_EQ(action.gain_hp, 99);

    makeKind(24, 0, {{0, 100}, {1, 40}});
    // The cast is aimed at the other general, but this kind looks at the caster's own MP and pays
    // with his HP.
    EXPECT_TRUE(cast().noEffect) << "his MP are full";
    a->curMp = 0;
    EXPECT_EQ(cast().gain_mp, 40);
    EXPECT_EQ(action.selfHpLoss, 100);
}

TEST_F(CastTest, KindsMoveGeneralsOnlyWhereThereIsRoom) {
    skill.prop_per = 50;
    makeKind(101, 100);
    EXPECT_EQ(cast().assault, 1);
    makeKind(113, 100);
    EXPECT_EQ(std::pair(cast().assault113, cast().gain_hp), std::pair(1, -148));

    // Takes the cell behind the target. The same skill now moves nobody, and its damage falls from
    // 148 to 50 instead of being raised.
    enemy(6, 4);
    EXPECT_EQ(std::pair(cast().assault113, cast().gain_hp), std::pair(0, -50));
    makeKind(105, 100);
    EXPECT_EQ(std::pair(cast().assault105, cast().gain_hp), std::pair(-1, -148));
    // The flag is static and outlives the test, so it has to be set back below. With it the push
    // starts from the planned cell (5, 3) and goes down to a free cell, not right into the enemy
    // at (6, 4).
    BattleControler::auto_run = 1;
    action.move = {5, 3};
    EXPECT_EQ(cast().assault105, 1) << "the computer pushes from the cell that it weighs";

    makeKind(130, 0);
    EXPECT_TRUE(cast().noEffect);
    BattleControler::auto_run = 0;
    EXPECT_EQ(cast().effect130, 1);
}

TEST_F(CastTest, KindsWinOverAndSummon) {
    vxData->m_mDicHero[t->actorId]->hero_grade = 1;
    makeKind(74, 30);
    // Just below 30 percent of 1000 HP. The entry names the general by actorId + 1, so that 0 can
    // mean nobody.
    t->curHp = 299;
    EXPECT_EQ(cast().inductActorId, t->actorId + 1);
    t->level = 12;
    EXPECT_TRUE(cast().noEffect);
    EXPECT_EQ(cast().inductActorId, 0);

    makeKind(126, 902);
    // A raise of damage is equipped on purpose: it must not turn the number 902 in the power field
    // into harm.
    equip(*a, {{650, {50}}});
    EXPECT_EQ(cast().effectCode, 2);
    EXPECT_EQ(cast().gain_hp, 0) << "its power names the machine";
}

TEST_F(CastTest, ASkillStrikesAGeneralOnlySoOften) {
    skill.skid = 4;
    skill.hero_times = 2;
    // The hits are counted under skid + 1, here 5. The limit of 2 still lets the second hit
    // through and stops the third.
    t->skillHitCounts = {{5, 1}};
    EXPECT_FALSE(cast().noEffect);
    t->skillHitCounts = {{5, 2}};
    EXPECT_TRUE(cast().noEffect);
}

TEST_F(CastTest, StatesAreScoredByWhatTheyChange) {
    const auto giving = [this](int buffId, int held = 0) {
        return [=, this] { skill.buff_id = {{0, buffId}}, putIn(*t, {held}); };
    };
    // A state that he already has brings nothing, unless it has ended, and then renewing it is
    // worth 1. States 4 and 125 share a type, so together they score 6 and not 12.
    check({{"confusion", 6, {}, {}, giving(4)},
           {"that he is in", 0, {}, {}, giving(4, 4)},
           {"that has ended", 1, {}, {}, [=, this] { giving(4, 4)(), t->CancleActorAllDebuff(); }},
           {"the opposite of what he has", 5, {}, {}, giving(102, 101)},
           {"a type counts once",
            6,
            {},
            {},
            [this] {
                skill.buff_id = {{0, 4}, {1, 125}};
            }},
           {"a cure counts where there is something to cure",
            1,
            {},
            {},
            [this] {
                skill.recover_type = {{1, 1}, {2, 2}}, putIn(*t, {2});
            }}},
          [this] { return cast(), action.stateScore; });
}

TEST_F(CastTest, HelpfulStatesAreTurnedIntoTheirOpposites) {
    equip(*a, {{673, {20}}});
    // Without a helpful state to turn, the effect adds 20 percent to the damage, 99 to 118. Once
    // there is one, the damage stays plain and state 105 is replaced by 106 with certainty.
    EXPECT_EQ(cast().gain_hp, -118);
    putIn(*t, {8, 105});
    const ActionSingleGain entry = cast();
    EXPECT_EQ(entry.gain_hp, -99);
    EXPECT_EQ(entry.eliminatePlusBuff, (Ids{{33, 1}}));
    EXPECT_EQ(entry.addBuff, (Ids{{106, 1}}));
    EXPECT_EQ(entry.buffProbability, 100);
}

TEST_F(CastTest, CountersWaitUntilTheActionIsChosen) {
    putIn(*t, {9});
    equip(*a, {{969, {9, 905, 50, 0}}, {970, {9, 905, 10}}});
    // The entry lists the type, 11, that state 9 belongs to.
    EXPECT_EQ(cast().eliminateBuff, (Ids{{11, 1}}));
    EXPECT_TRUE(a->seidCounters.empty());
    action.runWhenChosen();
    EXPECT_EQ(a->seidCounters, (Ids{{969, 1}, {970, 1}}));
}

TEST_F(CastTest, CleansingEndsWhenNothingCanBeDrawn) {
    makeHeal();
    equip(*a, {{779, {905, 2}}});
    putIn(*t, {130});
    t->getBuffElem(3)->undispellable = false;
    // With nothing that may be taken away, the search has to stop before it draws, or it would go
    // on for ever.
    EXPECT_EQ(drawsOf([this] { EXPECT_TRUE(cast().eliminateBuff.empty()); }), 0);
    putIn(*t, {1, 2});
    EXPECT_EQ(cast().eliminateBuff, (Ids{{1, 1}, {2, 1}}));
}

TEST_F(CastTest, APreviewIsWrittenOnceAndKeepsLuckSecret) {
    BattleControler controler;
    controler.onInit();
    meet(); // the controller has laid out a field of its own
    auto* unit = new BattleActor(t);
    controler.units.addElement(unit);
    equip(*a, {{458, {kAny, 100, 50}}, {745, {100, 0}}, {991, {100, 40}}});
    // An ordinary cast gets the full luck of 148 and leaves the preview alone.
    EXPECT_EQ(cast().gain_hp, -148);
    EXPECT_EQ(unit->hpPreview, 0);

    // The preview shows 99, not the lucky 148. The attack that follows finds it filled and must
    // not overwrite it; after clearPreview() it writes its own 100, while its entry holds 140.
    CalcSkillSingleGain(a, t, &skill, &action, true, marks);
    EXPECT_EQ(std::tuple(unit->hpPreview, unit->hitRate, unit->secondRate), std::tuple(-99, 100, 35));
    CalcAttackSingleGain(a, t, &action, true, 0, 0, marks);
    EXPECT_EQ(unit->hpPreview, -99);

    unit->clearPreview();
    EXPECT_EQ(CalcAttackSingleGain(a, t, &action, true, 0, 0, marks)->gain_hp, -140);
    EXPECT_EQ(std::tuple(unit->hpPreview, unit->hitRate), std::tuple(-100, 95));
}

// Every effect type with figures of every sort, among them 0 as divisor and as range.
TEST_F(CastTest, NoMixOfEffectsMakesWeighingChangeAGeneral) {
    const auto recordsOf = [](const HistoryActor& g) {
        // std::tuple copies these fields here. References would compare the generals with
        // themselves later on.
        return std::tuple(g.seidCounters, g.seidStates, g.roundSeidRecords, g.tempSeidValues, g.roundHitCounts, g.curHp,
                          g.curMp, g.bloodShield, g.defShield, g.avoidShield, g.buffs, g.seidMap);
    };
    constexpr int kFigures[] = {0, 1, 2, 3, 9, 30, 100, 905, 951, 952, 957, kAny};
    // A fixed seed makes a failing mix come again under the same number.
    std::mt19937 dice(1);
    for (int mix = 0; mix < 60; ++mix) {
        meet();
        walk(mix % 5);
        for (HistoryActor* general : {a, t, &soldier(own(4, 5)), &soldier(enemy(5, 5))}) {
            putIn(*general, {2, 9, 101});
            // Gives a weighed blow something to spend: the shield and the mark that breaks it.
            general->defShield = general->tempSeidValues[231] = 1;
            for (int type = 100; type < 2100; ++type) {
                // One type in four is equipped, about 500 of the 2000, with up to five figures.
                if (dice() % 4) continue;
                Effect effect{type, std::vector<int>(dice() % 6)};
                for (int& parameter : effect.parameters) parameter = kFigures[dice() % std::size(kFigures)];
                equip(*general, {effect});
            }
        }
        // Taken after the equipping, so that a difference can come from blow() and cast() alone.
        const auto before = std::pair(recordsOf(*a), recordsOf(*t));
        EXPECT_LT(blow().gain_hp, 0);
        const int chance = cast().probability;
        EXPECT_TRUE(chance >= 35 && chance <= 100);
        EXPECT_TRUE(before == std::pair(recordsOf(*a), recordsOf(*t))) << mix;
    }
}

} // namespace
