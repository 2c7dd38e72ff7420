/*
 * Works out single blows with blow() and compares the returned entry (chance, damage, MP, states)
 * with figures reckoned by hand. The larger tests are tables for check(): a row holds a label, the
 * expected figure, the effects on the attacker, those on the target and an arrangement, and the
 * lambda at the end says what to measure. The other tests go step by step, because they look at
 * what a blow leaves in the action or on the generals. Weighing a blow may write totals into the
 * action, but shields and counters of the generals must stay untouched until runWhenChosen().
 */
#include "tests/battle/rules/Encounter.h"

namespace {

using BlowTest = Encounter;

// Pins the curve at chosen ratios of curExplosion. From equal to half the chance falls by 30
// points, from 95 to 65, and to a quarter by another 20. The same slope would end at 25 for no
// explosion at all, but 35 is the floor. Above equality it climbs slowly, to 105 for twice as
// much.
TEST_F(BlowTest, HitChanceFollowsExplosionAndFortune) {
    const auto explosion = [this](int own, int other) {
        // The figures are copied, because the returned function runs after explosion() has ended.
        // The generals are looked up through this when it runs.
        return [=, this] { a->curExplosion = own, t->curExplosion = other; };
    };
    // An evasion of 50 halves the chance, so that what lies above 100 shows.
    const Effects halved = {{322, {50}}};
    check({{"equal", 95},
           {"twice", 52, {}, halved, explosion(200, 100)},
           {"thrice is clamped to 110", 55, {}, halved, explosion(300, 100)},
           {"three quarters", 80, {}, {}, explosion(75, 100)},
           {"half", 65, {}, {}, explosion(50, 100)},
           {"a quarter", 45, {}, {}, explosion(25, 100)},
           {"none", 35, {}, {}, explosion(0, 100)},
           {"against none", 55, {}, halved, explosion(100, 0)},
           {"none against none", 35, {}, {}, explosion(0, 0)},
           {"lucky attacker", 55, {}, halved, [this] { a->baseFortune += 1500; }},
           {"lucky target", 35, {}, {}, [this] { t->baseFortune += 1500; }}},
          [this] { return blow().probability; });
}

TEST_F(BlowTest, EffectsOnTheHitChanceMeet) {
    const auto archer = [this] { makeArcher(*a); };
    const Effect evasive = {322, {50}};
    // Evasions of 20 and 30 leave 0.8 * 0.7 = 56 percent of 95, hence 53; added up to 50 they
    // would leave 47. A run-up comes on top of the evaded chance: 47 and twice 10 make 67, while
    // adding it first would give 57. The guard's 0 lies below the floor of 35, so it has to be
    // decided apart from the ordinary limits.
    check({{"evasions combine as chances", 53, {}, {{322, {20}}, {954, {2, 90, 1, 30}, 2}}},
           {"hundredths are cut", 96, {{1306, {250}}}},
           {"also below 0", 93, {{1306, {-250}}}},
           {"never below 35", 35, {}, {{322, {100}}}},
           {"the confused are always hit", 100, {}, {evasive, {4}}},
           {"the disarmed hit half as often", 47, {{6}}},
           {"unless they were above the whole", 100, {{6}, {321, {20}}}},
           {"a guard stops even a sure shot", 0, {{385}}, {{381}}, archer},
           {"but not in its sleep", 100, {}, {{381}, {5}}, archer},
           {"nor a blade", 100, {{385}}, {{381}, evasive}},
           {"aiming at a state passes the guard", 57, {{385}, {865, {kAny, 10}}}, {{381}, evasive}, archer},
           {"a run-up of one step is none", 47, {{211, {10, 2}}}, {evasive}, [this] { walk(1); }},
           {"a run-up counts to its limit", 67, {{211, {10, 2}}}, {evasive}, [this] { walk(3); }},
           {"hits taken this round",
            66,
            {},
            {{822, {15, 5}}},
            [this] {
                // Twice the 15 makes an evasion of 30 percent: 95 * 0.7 = 66.5, cut to 66.
                t->roundHitCounts = {{0, 1}, {1, 2}};
            }},
           {"a charge goes beyond the whole", 101, {{1072, {2, 3, 4}}}, {}, [this] { walk(5); }}},
          [this] { return blow().probability; });
}

TEST_F(BlowTest, BaseDamageFollowsPowerDefenceAndRestraint) {
    // Of a defence of 1000 and a power of 2000, four points make one of the 316 of damage.
    const auto armoured = [this](int defence) { return [=, this] { a->curPower = 2000, t->curDefence = defence; }; };
    // A defence of 999 shows which part loses its fraction. Effect 362 cuts what is left, 699.3 to
    // 699, and 1057 cuts what is taken away, 299.7 to 299, so that 700 remain. A quarter of 2003
    // less the defence, and 66 more, then makes 392 or 391.
    const auto scholar = [this] { a->curPower = 2003, t->curDefence = 999, t->curIntelligence = 500; };
    // Of a defence of 1000, one cut of 50 percent leaves 500, and 1500 / 4 + 66 = 441. The second
    // cut takes half of the rest, so 250 remain and the damage is 503; cuts added up to 100
    // percent would give 566.
    check(
        {{"plain", -99, {}, {}, [this] { a->level = 10; }},
         {"hopeless", -1, {}, {}, [this] { a->level = 1, a->curPower = 100, t->curDefence = 900; }},
         {"footmen restrain spears, whom the plain favours", -109, {}, {}, [this] { t->setJobId(15); }},
         {"and are restrained by fists", -90, {}, {}, [this] { t->setJobId(25); }},
         {"unknown types of hero leave out the power",
          -21,
          {},
          {},
          [this] { vxData->m_mDicHero[a->actorId]->hero_type = 9, t->curDefence = 100; }},
         {"a cut that leaves 699", -392, {{362, {30}}}, {}, scholar},
         {"a cut that leaves 700", -391, {{1057, {30}}}, {}, scholar},
         {"the weaker side replaces earlier cuts", -441, {{1057, {90}}, {768}}, {}, scholar},
         {"a class listed twice counts once", -441, {{839, {50, 1, 1}}}, {}, armoured(1000)},
         {"or twice", -503, {{2060, {50, 1, 1}}}, {}, armoured(1000)},
         {"power by the hit chance is capped", -131, {{1025, {10, 5, 30}}}},
         {"the water under him, not that of his move",
          -183,
          {{1074, {10, 80}}},
          {},
          [this] {
              // The water lies under his present cell and the move points elsewhere, so the two
              // readings cannot give the same damage.
              history->terrainGrid[4][4] = 9, action.move = {5, 3};
          }},
         {"defence joins only an answer", -100, {{1200, {100}}}},
         {"such as a counter", -126, {{1200, {100}}}, {}, [this] { marks.actionType = ActionMarks::kCounterAttack; }}},
        [this] { return blow().baseDamage; });
}

// Percents of both sides are summed before they are applied: 30 up and 20 down make 110, where one
// after the other would make 104.
TEST_F(BlowTest, PercentsAddUp) {
    // Out of 1000 HP. At 500 half is lost, five steps of 10 percent at 3 each, and the 15 are
    // capped at 12. At 370 the loss is 63 percent, which holds six full steps of 10, so the damage
    // is 160.
    const auto hp = [this](int left) { return [=, this] { t->curHp = left; }; };
    // Walks the same five cells that earn 8 percent in the row above it; carried as a partner's
    // attack, the blow gets nothing for them.
    const auto partner = [this] { walk(5), marks.carriedAttackMap = {9, 2, {a->actorId + 1}}; };
    // Holds both states that effect 902 lists below. The 10 percent of state 8 come first, so the
    // 40 of state 17 are not reached.
    const auto helped = [this] { putIn(*t, {8, 17, 103, 107, 111}); };
    // Rows worth tracing: after three uses 30 - 3 * 10 leaves nothing, so the floor of 5 gives
    // 105. From (4, 4) to (4, 8) there are three cells in between, not four, hence 130. With 400
    // of 1000 HP the threshold of 50 is met and that of 30 is not, so 8 - 20 gives 88. In the last
    // row 20 are added to the doubled 200, after the percents.
    check({{"plain", -100},
           {"raise and resistance", -110, {{251, {30}}}, {{341, {20}}}},
           {"one point is always left", -1, {}, {{341, {120}}}},
           {"some always feel a twentieth", -5, {}, {{341, {120}}}, [this] { t->copyId = 335; }},
           {"wounds are capped", -112, {{1081, {10, 3, 12}}}, {}, hp(500)},
           {"deep wounds count in steps", -160, {{1202, {50, 10}}}, {}, hp(370)},
           {"a list counts once", -120, {{256, {20, 1, kAny}}}},
           {"class bonuses can be denied", -100, {{256, {20, 1}}, {1303, {500, 1}}}, {{348}}},
           {"hundredths", -105, {{1303, {550, 1}}}},
           {"343 alone has no figures", -100, {}, {{343, {1, 30}}}},
           {"it takes those of 342", -70, {}, {{343}, {342, {1, 30}}}},
           {"a protector's least", -75, {}, {{784, {1, 5, 1, 15}, 2}, {984, {10}}}},
           {"a neighbour protects",
            -85,
            {},
            {},
            [this] {
                equip(soldier(enemy(6, 4)), {{784, {1, 15}}});
            }},
           {"a charge", -108, {{1072, {2, 3, 4}}}, {}, [this] { walk(5); }},
           {"is not the pincer partner's", -100, {{1072, {2, 3, 4}}, {254, {1, 5}}}, {}, partner},
           {"unused move points", -115, {{836, {3, 99}}}, {}, [this] { walk(0), a->baseSpeed = 5; }},
           {"the swift take no less", -100, {{263, {5, 1}}}},
           {"debuffs are capped",
            -115,
            {{777, {5, 15}}},
            {},
            [this] {
                // Four states at 5 percent would make 20, which is above the limit of 15.
                putIn(*t, {1, 2, 3, 7});
            }},
           {"the underdog needs no state", -125, {{918, {25, 0}}}, {}, [this] { a->curHp = 900; }},
           {"a state makes him one", -125, {{918, {25, 0, 2}}}, {}, [this] { putIn(*t, {2}); }},
           {"three states are dispelled at most", -120, {{309, {5}}}, {}, helped},
           {"cells between them", -130, {{761, {10}}}, {}, [this] { t->cellX = 4, t->cellY = 8; }},
           {"not on a slant", -100, {{761, {10}}}, {}, [this] { t->cellY = 5; }},
           {"the first matching state ends the search", -90, {}, {{902, {8, 10, 17, 40}, 2}}, helped},
           {"a fading bonus has a floor", -105, {{662, {30, 10, 5}}}, {}, [this] { a->seidCounters[662] = 3; }},
           {"the opening blow", -130, {{659, {30, 10, 2}}}},
           {"is not the second", -100, {{659, {30, 10, 2}}}, {}, [this] { a->seidCounters[659] = 1; }},
           {"thresholds of both", -88, {{723, {50, 8, 30, 99}, 2}}, {{721, {50, 20}}}, hp(400)},
           {"flat damage is not raised", -220, {{251, {100}}, {291, {10}}}}},
          [this] { return blow().gain_hp; });
}

// A fifth of a defence of 1000 is 200, and at four points for one of damage that makes 50. It is
// reported as extraDamage, apart from the base damage.
TEST_F(BlowTest, IgnoredDefenceBringsDamageOfItsOwn) {
    t->curDefence = 1000;
    equip(*a, {{745, {30, 20}}});
    // The chance is 30 of 100 and rolls start at 0, so 29 is the last that succeeds and 30 the
    // first that fails.
    nextRollIs(29);
    EXPECT_EQ(blow().extraDamage, -50);
    nextRollIs(30);
    EXPECT_EQ(blow().extraDamage, 0);
    // A single draw for the whole blow. A further one before it would take the prepared roll and
    // shift the later results.
    EXPECT_EQ(drawsOf([this] { blow(); }), 1);

    equip(*a, {{991, {60, 50}}});
    nextRollIs(59);
    EXPECT_EQ(blow().extraDamage, -75);
}

TEST_F(BlowTest, FinishedDamageFeedsAndCostsTheAttacker) {
    equip(*a, {{509, {50, 40}}, {555, {30}}, {510, {7}}, {511, {9}}});
    // The entry has to be in the action before blow() weighs the next one, which then no longer
    // counts as the first target. Half of 100 damage would restore 50 HP, and the 30 percent of
    // effect 555 lessen that to 35.
    action.singleGains.add(CalcAttackSingleGain(a, t, &action, false, 0, 0, marks));
    EXPECT_EQ(action.gain_hp, 35);
    EXPECT_EQ(blow().gain_mp, -9);
    EXPECT_EQ(action.gain_mp, 7) << "only the first target gives MP";

    // Starts again with a new encounter, so that the feeding effects from above do not mix with
    // the costs.
    meet();
    equip(*a, {{532}});
    EXPECT_EQ(blow().mpDamage, -100);
    EXPECT_EQ(action.mpCost, 10);
    a->curMp = 20;
    equip(*a, {{1101, {20, 45}}, {819}});
    EXPECT_EQ(blow().mpDamage, -45);
    EXPECT_EQ(action.mpCost, 0);
}

TEST_F(BlowTest, WakesTheSleeper) {
    putIn(*t, {5});
    EXPECT_EQ(blow().eliminateBuff, (Ids{{5, 1}}));
}

TEST_F(BlowTest, AnEndedPoisonIsGivenAnew) {
    equip(*a, {{308, {20}}});
    putIn(*t, {9});
    EXPECT_EQ(blow().gain_hp, -120);
    // The cancelling goes by type, 11, while addBuff below names the state itself, 9. With the
    // poison ended the extra 20 percent are gone too, and the blow brings the poison instead.
    t->CancleActorDebuff({{11, 1}});
    EXPECT_EQ(blow().gain_hp, -100);
    EXPECT_EQ(blow().addBuff, (Ids{{9, 1}}));
}

TEST_F(BlowTest, WritesOnGeneralsWaitUntilTheActionIsChosen) {
    HistoryActor& second = soldier(enemy(4, 5));
    equip(*a, {{1032}, {1057, {10}}, {1047, {1, 2, 3}}});
    equip(*t, {{1321, {50}}, {822, {5, 5}}});
    a->tempSeidValues[231] = 1;
    t->defShield = second.defShield = 300;
    blow();
    // A second target is weighed for the same action before anything has been written, so both see
    // the mark at 1. This is the case in which a write made too early, or made twice, would show.
    CalcAttackSingleGain(a, &second, &action, false, 0, 0, marks);
    EXPECT_EQ(t->defShield, 300);
    EXPECT_TRUE(t->seidCounters.empty() && t->tempSeidValues.empty() && t->roundHitCounts.empty());
    EXPECT_EQ(a->tempSeidValues, (Ids{{231, 1}}));

    // Carries out the writes that both weighings have put off. One shield is broken, the mark
    // falls to 0, and the counters appear on the generals for the first time.
    action.runWhenChosen();
    EXPECT_EQ(t->defShield, 0);
    EXPECT_EQ(second.defShield, 300) << "the mark is spent on the first target";
    EXPECT_EQ(t->seidCounters, (Ids{{910, 0}, {1321, 1}}));
    EXPECT_EQ(t->roundHitCounts, (Ids{{0, 1}, {1, 0}}));
    EXPECT_EQ(second.tempSeidValues, (Ids{{11047, 3}, {11048, 2}}));
    EXPECT_EQ(a->tempSeidValues, (Ids{{231, 0}}));
}

// The other two effects are equipped but have no bearing on this blow. Looking them up without
// need would put them into consultedSeids and fail here.
TEST_F(BlowTest, OnlyEffectsThatAreReadCountAsConsulted) {
    equip(*a, {{251, {10}}, {766, {10}}, {1031, {1}}});
    blow();
    EXPECT_EQ(a->consultedSeids, (Ids{{251, 1}}));
}

} // namespace
