/*
 * Checks how the growth tables set a general's highest level and grade, the cost of the next
 * level, the ability bonuses and the restraint between types. The fixture loads one general
 * without a hero_type and one with type 1, and the tests ask for both, since each kind follows its
 * own columns and limits. Each test writes its tables before it calls their loaders.
 */
#include "data/GrowthTables.h"

#include "tests/data/TableFolder.h"

namespace {

constexpr int kOrdinary = 1;
constexpr int kExtended = 2;

class GrowthTablesTest : public TableFolder {
protected:
    GrowthTablesTest() {
        write("json/dic_hero.json", R"([{"hid": 1}, {"hid": 2, "hero_type": 1}])");
        vxData->getDicHero();
    }
};

TEST_F(GrowthTablesTest, OrdinaryLevelsEndAtTheFirstEmptyRow) {
    EXPECT_EQ(vxData->getMaxHeroLv(kOrdinary), 1);
    write("json/net_generalExp.json", R"([
        {"lv": 1, "exp": 5, "sp_exp": 1}, {"lv": 2, "exp": 10, "sp_exp": 2}, {"lv": 3, "exp": 20, "consume": 4, "sp_exp": 3, "sp_consume": 9},
        {"lv": 4, "sp_exp": 4}, {"lv": 5, "exp": 1, "sp_exp": 5}
    ])");
    // This loader reads net_generalExp.json; getNetGeneralExp, used in the next test, reads
    // net_power_grown.json. Row 4 has no exp, so the ordinary top is 3 although row 5 has one
    // again.
    vxData->getNetPowerGrown();
    EXPECT_EQ(vxData->getMaxHeroLv(kOrdinary), 3);
    EXPECT_EQ(vxData->getMaxHeroLv(kExtended), 5);

    const ActorGeneralExp next = vxData->getHeroGeneraExpData(kOrdinary, 2);
    EXPECT_EQ(next.lv, 3);
    EXPECT_EQ(next.exp, 20);
    const ActorGeneralExp extended = vxData->getHeroGeneraExpData(kExtended, 2);
    // An extended general gets sp_exp and sp_consume in the ordinary fields, and sp_exp itself is
    // left at 0.
    EXPECT_EQ(extended.exp, 3);
    EXPECT_EQ(extended.consume, 9);
    EXPECT_EQ(extended.sp_exp, 0);
    EXPECT_EQ(vxData->getHeroGeneraExpData(kOrdinary, 5).lv, 0); // beyond the table
}

TEST_F(GrowthTablesTest, AbilityBonusesAddUp) {
    write("json/net_power_grown.json", R"([{"pnum": 100, "grow_up": 5}, {"pnum": 200, "grow_up": 7}])");
    vxData->getNetGeneralExp();
    // Bonuses accumulate in file order: 200 holds 5 + 7 = 12.
    EXPECT_EQ(vxData->m_mPowerGrown, (IntMap{{100, 5}, {200, 12}}));
}

TEST_F(GrowthTablesTest, GradesAndRestraint) {
    write("json/net_hero_gradeup.json", R"([{"grade": 1}, {"grade": 5}, {"grade": 8}])");
    write("json/dic_exhero_pk.json",
          R"([{"heroType": 1, "heroTypeCnt": 2, "0": "100,90", "1": "110,95", "2": "5,5"}])");
    vxData->getNetHeroGradeup();
    vxData->getDicHeroPk();
    EXPECT_EQ(vxData->getMaxHeroQuality(kOrdinary), 5);
    EXPECT_EQ(vxData->getMaxHeroQuality(kExtended), 8);
    // heroTypeCnt is 2, so only columns "0" and "1" are read and "2" is passed over.
    EXPECT_EQ(getHeroPKHartnum(1, 1), (IntMap{{0, 110}, {1, 95}}));
    EXPECT_TRUE(getHeroPKHartnum(1, 2).empty());
    EXPECT_TRUE(getHeroPKHartnum(3, 0).empty());
}

} // namespace
