/*
 * Checks the level offer and the gear prices by calculation alone, without opening a screen. Small
 * case tables go through the borders of level blocks, qualities and gear levels, each for an
 * ordinary and a special general. The expected prices rest on the loaded game tables, and one test
 * changes a row of them for a while and must put it back.
 */
#include "screens/general_growth/GrowthPrices.h"

#include "data/GameIds.h"
#include "tests/ServerTest.h"

namespace {

constexpr int kOrdinary = 1, kSpecial = 433;

class GrowthPrices : public ServerTest {
protected:
    // Ids count from 1 while init takes an index from 0. The other values are set after init, so
    // that it cannot overwrite them.
    static LevelOffer offerOf(int heroId, int quality, int level, int exp = 0) {
        HistoryActor general;
        general.init(heroId - 1);
        general.grade = static_cast<unsigned short>(quality);
        general.level = level;
        general.exp = exp;
        return LevelOffer(general);
    }
};

TEST_F(GrowthPrices, TheOfferIsTheRestOfTheBlockThatHisQualityAllows) {
    const struct {
        const char* what;
        int heroId, quality, level;
        // A position counts levels from the start of a block of 20. At level 43 the block starts
        // at 40, so the next level is position 4 and position 20 means level 60.
        int lowest, highest, lastTarget;
        bool capped;
    } cases[] = {
        {"within a block", kOrdinary, 3, 43, 4, 20, 60, false},
        {"below his quality's block", kOrdinary, 3, 20, 1, 20, 40, false},
        {"at his quality's end", kOrdinary, 3, 60, 20, 20, 60, true},
        {"top quality", kOrdinary, 5, 85, 6, 19, 99, false},
        {"highest level", kOrdinary, 5, 99, 19, 19, 99, true},
        {"special, where others end", kSpecial, 5, 85, 6, 20, 100, false},
        {"special, top quality", kSpecial, 8, 140, 1, 19, 159, false},
        {"special, one level left", kSpecial, 8, 159, 20, 20, 160, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const LevelOffer offer = offerOf(c.heroId, c.quality, c.level);
        EXPECT_EQ(offer.minPosition, c.lowest);
        EXPECT_EQ(offer.maxPosition, c.highest);
        EXPECT_EQ(offer.targetAt(offer.maxPosition), c.lastTarget);
        EXPECT_EQ(offer.capped, c.capped);
        EXPECT_EQ(offer.costAt(offer.maxPosition) == 0, c.capped);
    }
}

TEST_F(GrowthPrices, OnlyTheMissingExperienceOfTheFirstLevelIsPaidFor) {
    // Row 44 is the step from level 43. With 250 of 1000 experience three quarters are missing,
    // 7.5 of the price of 10, which comes out as 8; the following level costs its full row.
    ActorGeneralExp& next = *vxData->m_mGeneralExp[44];
    const ActorGeneralExp asLoaded = next;
    next.exp = 1000;
    next.consume = 10;
    const LevelOffer offer = offerOf(kOrdinary, 3, 43, 250);
    EXPECT_EQ(offer.costAt(4), 8);
    EXPECT_EQ(offer.costAt(5), 8 + vxData->m_mGeneralExp[45]->consume);
    EXPECT_FLOAT_EQ(offer.progress, 0.25f);

    // The existing offer is asked again: costAt reads the table at each call, so the changed row
    // shows at once.
    next.exp = 0;
    EXPECT_EQ(offer.costAt(4), 10) << "a level that needs no experience";
    EXPECT_EQ(offerOf(kOrdinary, 3, 43, 250).progress, 0);
    // The row belongs to the table that other tests read too.
    next = asLoaded;
}

TEST_F(GrowthPrices, ASpecialGeneralPaysFivefoldForTheFirstStepsOfHisGear) {
    HistoryGoods sword(1);
    // The factor of five ends between levels 4 and 5: 20 becomes 100 and 14 becomes 70, but 13
    // stays 13.
    const struct { int level, exp, ordinary, special; } cases[] = {{4, 0, 20, 100}, {4, 33, 14, 70}, {5, 50, 13, 13}};
    for (const auto& c : cases) {
        sword.setLevel(c.level);
        sword.setGoodsExp(c.exp);
        EXPECT_EQ(gearLevelPrice(kOrdinary, sword), c.ordinary) << c.level << ", " << c.exp;
        EXPECT_EQ(gearLevelPrice(kSpecial, sword), c.special) << c.level << ", " << c.exp;
    }
    // The sword is still at level 5 from the last case, yet advancing it costs a special general
    // five times as much of every item.
    std::map<int, int> price = gearAdvancePrice(kOrdinary, sword);
    ASSERT_GT(price.size(), 1u);
    EXPECT_GT(price.at(kSilver), 0);
    for (auto& [goodsId, amount] : price) amount *= 5;
    EXPECT_EQ(gearAdvancePrice(kSpecial, sword), price);
}

} // namespace
