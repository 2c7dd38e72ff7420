/*
 * Checks how abilities come from base value, growth, gear, effects, states and control, how
 * experience turns into levels, and which default gear belongs to a level. Expected figures are
 * worked out by hand or read from the tables in vxData, and the generals come from fresh(). A
 * growth row and a constant are changed in shared data and put back by hand, so no test may be
 * left between the change and the restoring line.
 */
#include "tests/model/ModelTest.h"

namespace {

using Abilities = ModelTest;

enum { power, intelligence, defence, explosion, fortune, movePoints, hitPoints, magicPoints };

// The third argument is the terrain, as the lambda in the next test shows; -1 leaves terrain out
// of the result.
int plain(HistoryActor& general, int ability) {
    return general.getRealAbility(ability, true, true, -1, -1, -1, false, false);
}

TEST_F(Abilities, FollowTheFormulaStepByStep) {
    HistoryActor& general = fresh(1, 11);
    general.SetBasepower(90, 0);
    general.SetTrainingBook(power, 10, 0);
    GrownAbilityInfo* growth = vxData->m_mHeroGrown[vxData->m_mDicHero[0]->qid][general.getOccupationType()->cid];
    const float former = std::exchange(growth->atk, 0);
    // The growth is read while atk is zero, so it holds what other sources add, and the new atk
    // fills it up to 2.55. At level 11 he has risen ten times, which gives the 25 below; the 50 is
    // half of base 90 plus training 10.
    growth->atk = 2.55f - general.getGrownValue(power); // 2.5 a level, whatever rounding does
    general.InitFiveBaseAbility();
    // The shared row can go back already: InitFiveBaseAbility has taken the growth over, and the
    // values below no longer depend on the row.
    growth->atk = former;
    general.clearGoodEffect();
    const int terrain = 2;
    const int onTerrain = general.getLandAbilityGain(terrain);
    SkillAttr weakens;
    weakens.prop_per = 30;
    const auto value = [&](int ground = -1) {
        return general.getRealAbility(power, true, true, ground, -1, -1, false, false);
    };

    EXPECT_EQ(value(), 50 + 25);
    general.equipBonus[power] += 40;
    EXPECT_EQ(value(), 115);
    // Kind 2 is a percentage of what stands so far, 115 + 23 = 138. Kind 1 is added afterwards and
    // is not scaled, 138 + 15 = 153.
    general.setSeidAddAbility(power, 20, 2);
    EXPECT_EQ(value(), 138);
    general.setSeidAddAbility(power, 15, 1);
    EXPECT_EQ(value(), 153);
    // The loss is cut to a whole number before it is taken off: 30 percent of 153 is 45, which
    // leaves 108, where 70 percent would give 107.
    general.updateActorBuff({{102, 1}}, &weakens, nullptr, false);
    EXPECT_EQ(value(), 108);
    EXPECT_EQ(value(terrain), 108 * onTerrain / 100);
    // Control halves the 108 that the state has left. The base ability stays at 153, because
    // neither the state nor control enters it.
    general.controlRounds = 2;
    general.controlPercent = 50;
    EXPECT_EQ(value(), 54);
    EXPECT_EQ(general.getRealBaseAbility(power), 153);
    general.clearActorBuff();
}

TEST_F(Abilities, EffectsRaiseThemAsTheirCodesSay) {
    const struct {
        int row, level;
        int ability, gained;
    } cases[] = {
        {3136, 1, hitPoints, 200}, {3137, 1, magicPoints, 40}, {3138, 1, movePoints, 1},
        {501, 1, power, 30},       {3139, 1, fortune, 15},     {500, 1, power, 5}, // of fifty tenths
        {522, 41, power, 40},                                                      // a point a level above the first
    };
    for (const auto& c : cases) {
        SCOPED_TRACE("effect " + std::to_string(c.row));
        HistoryActor& general = fresh(2, c.level);
        const int before = plain(general, c.ability);
        general.addSpecialEffect(c.row, 0, 0);
        EXPECT_EQ(plain(general, c.ability) - before, c.gained);
    }
    // In percent of a hundredth of his level.
    HistoryActor& general = fresh(2, 40);
    const int percent = general.effectPercent[power];
    general.addSpecialEffect(829, 0, 0);
    EXPECT_EQ(general.effectPercent[power] - percent, 20);

    // Only an addition refills, and taking it away lowers what stands above.
    general.SetCurHp(1, 0);
    // Mode 1 leaves the single point as it is, mode 0 adds and fills up to the total, and mode 2
    // takes away and cuts the points down to the lowered total.
    general.addSpecialEffect(3136, 0, 1);
    EXPECT_EQ(general.GetCurHp(), 1);
    general.addSpecialEffect(3136, 0, 0);
    EXPECT_EQ(general.GetCurHp(), general.getTotalAbility(1));
    general.addSpecialEffect(3136, 0, 2);
    EXPECT_EQ(general.GetCurHp(), general.getTotalAbility(1));
}

TEST_F(Abilities, LevelsRiseUntilTheGradeStopsThem) {
    // Grade 1 ends at level 20. Experience gathers there up to need(20) and the surplus is lost; a
    // general already above it gains nothing and keeps his old 7. Reaching the highest level
    // leaves 0, however much was gained.
    const auto need = [](int level) { return vxData->getHeroGeneraExpData(1, level).exp; };
    const struct {
        const char* what;
        int level, exp, grade, gained;
        int risenTo, left;
    } cases[] = {
        {"not enough", 1, 0, 1, need(1) - 1, 1, need(1) - 1},
        {"two levels at once", 1, 0, 1, need(1) + need(2) + 5, 3, 5},
        {"held by the grade", 20, 3, 1, need(20) * 3, 20, need(20)},
        {"stopped on the way", 19, 0, 1, need(19) + need(20) + 9, 20, need(20)},
        {"above the grade", 21, 7, 1, 1000, 21, 7},
        {"at the highest", vxData->getMaxHeroLv(1) - 1, 0, 5, 1 << 28, vxData->getMaxHeroLv(1), 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        HistoryActor& general = fresh(1, c.level);
        general.exp = c.exp;
        general.grade = static_cast<unsigned short>(c.grade);
        // An odd number of points, to show that rising in level does not heal.
        general.SetCurHp(17, 0);
        general.battleUpdateExp(c.gained);
        EXPECT_EQ(general.GetActorLv(), c.risenTo);
        EXPECT_EQ(general.exp, c.left);
        EXPECT_EQ(general.GetCurHp(), 17);
    }
}

// The constant that the levels of default gear hang on is missing in some builds.
TEST_F(Abilities, DefaultGearFitsTheWearer) {
    // The rows fit ten item levels spread over as many general levels as the constant says: 19 *
    // 10 / 20 is 9, so item 6 at its tenth level, and 17 * 10 / 100 is 1, so its second. Level 20
    // begins item 7, and level 200 stops at item 10, level 10. With a constant of zero the first
    // item stays at level 1 whatever the general's level.
    const struct {
        int constant, level;
        int weapon, weaponLevel;
    } cases[] = {{20, 1, 6, 1},     {20, 19, 6, 10}, {100, 17, 6, 2}, {20, 20, 7, 1},
                 {20, 200, 10, 10}, {0, 19, 6, 1},   {0, 1, 6, 1}};
    const int former = modConst->GENERAL_EQUIPMENT_DEFAULT_LEVEL;
    for (const auto& c : cases) {
        SCOPED_TRACE("level " + std::to_string(c.level) + ", constant " + std::to_string(c.constant));
        modConst->GENERAL_EQUIPMENT_DEFAULT_LEVEL = c.constant;
        HistoryActor& rider = fresh(2, c.level);
        rider.SetDefaultGood(7, false);
        EXPECT_EQ(rider.equipSlots[3]->getGoodsId(), c.weapon);
        EXPECT_EQ(rider.equipSlots[3]->getLevel(), c.weaponLevel);
        EXPECT_TRUE(rider.equipSlots[4]->isGoods());
    }
    modConst->GENERAL_EQUIPMENT_DEFAULT_LEVEL = former;
}

} // namespace
