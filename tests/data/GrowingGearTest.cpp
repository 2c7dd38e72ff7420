// Strengthening and the workshop.
#include "tests/data/TableFolder.h"

namespace {

// Each test writes the small tables it needs and then calls their loaders itself, so the order of
// rows and the absence of a file are part of the case.
class GrowingGear : public TableFolder {};

// A row's total is the sum of the rows read up to it, whatever their levels. In the second case
// level 3 comes first and has 10, or 13 with its extra; level 1 then adds 5 and has 15 and 18;
// level 2 adds 5 and 2 and has 20 and 25.
TEST_F(GrowingGear, StrengtheningAddsUpInTheOrderOfTheFile) {
    const struct {
        const char* rows;
        std::map<int, std::pair<int, int>> totals; // for plain and peak items, by level
    } cases[] = {
        {R"([{"str_lv": 1, "plus": 5}, {"str_lv": 2, "plus": 5, "extra_plus": 2}, {"str_lv": 3, "plus": 10, "extra_plus": 3}])",
         {{1, {5, 5}}, {2, {10, 12}}, {3, {20, 25}}}},
        {R"([{"str_lv": 3, "plus": 10, "extra_plus": 3}, {"str_lv": 1, "plus": 5}, {"str_lv": 2, "plus": 5, "extra_plus": 2}])",
         {{3, {10, 13}}, {1, {15, 18}}, {2, {20, 25}}}},
    };
    // Item 2 is the peak item, for which extra_plus counts too. Item 1 has no dianfeng, and item
    // 99 is not in the table; both get the plain total.
    write("json/dic_item.json", R"([{"good_id": 1}, {"good_id": 2, "dianfeng": 1}])");
    vxData->getDicItem();
    for (const auto& c : cases) {
        write("json/net_str.json", c.rows);
        // Both cases use levels 1 to 3, so rows left from the first would blur what the second one
        // loads.
        vxData->m_mNetStrengthen.clear();
        vxData->getNetStrengthen();
        for (const auto& [level, totals] : c.totals) {
            const NetStrengthen& row = *vxData->m_mNetStrengthen[level];
            EXPECT_EQ(row.getAllPlus(1), totals.first) << level;
            EXPECT_EQ(row.getAllPlus(2), totals.second) << level;
            EXPECT_EQ(row.getAllPlus(99), totals.first) << "an unknown item at " << level;
        }
    }
}

TEST_F(GrowingGear, CostsAndChainsAreFoundByTheirNumbers) {
    // Two rows share star 2 and type 1, and the later one replaces the earlier. Its first cost,
    // "3001", has no count, which is read as 0 and not as 1.
    write("json/dic_risingstar_expend.json", R"([{"star": 2, "type": 1, "consume1": "9,9", "consume2": "9,9"},
                                                 {"star": 2, "type": 1, "consume1": "3001", "consume2": "5002,70"}])");
    write("json/net_refining.json",
          R"([{"no": 4, "good_id": 30, "name": "a"}, {"no": 5, "good_id": 31}, {"good_id": 32}])");
    // A lone "0" in fail means the same as a missing cell, an empty list, while "1,0" keeps both
    // of its numbers.
    write("json/net_str.json", R"([{"str_lv": 1, "fail": "0"}, {"str_lv": 2, "fail": "1,0"}, {"str_lv": 3}])");
    write("json/dic_star_level.json",
          R"([{"star": 8, "exp_list": "10,25", "attr_list": "1,2", "exp_value": 7, "strengthen_limit": 40}])");
    vxData->getDicEuqUpStarDatas();
    vxData->getNetRefining();
    vxData->getNetStrengthen();
    vxData->getStarData();

    const EquUpStarConsumeData& cost = *vxData->m_mEquUpStarConsume[2][1];
    EXPECT_EQ(cost.consumeId1, 3001);
    EXPECT_EQ(cost.consumeNum1, 0);
    EXPECT_EQ(cost.consumeId2, 5002);
    EXPECT_EQ(cost.consumeNum2, 70);
    EXPECT_EQ(vxData->m_mRefiningNoByGoods, (IntMap{{30, 4}, {31, 5}, {32, 0}}));
    // The next stage of an item is the row whose number is one higher: item 30 has number 4, and
    // row 5 holds item 31.
    EXPECT_EQ(vxData->m_mNetRefining[vxData->m_mRefiningNoByGoods[30] + 1]->good_id, 31);
    EXPECT_TRUE(vxData->m_mNetStrengthen[1]->fail.empty());
    EXPECT_EQ(vxData->m_mNetStrengthen[2]->fail.size(), 2u);
    EXPECT_TRUE(vxData->m_mNetStrengthen[3]->fail.empty());
    // Lists in a cell are keyed by position from 0, so "10,25" becomes 0 to 10 and 1 to 25.
    EXPECT_EQ(vxData->m_mStarExpList[8], (IntMap{{0, 10}, {1, 25}}));
    EXPECT_EQ(vxData->m_mStarStrengthenLimit[8], 40);
}

TEST_F(GrowingGear, MarksWhatTreasureLevelsRaise) {
    write("json/dic_item.json", R"([{"good_id": 1}, {"good_id": 2}])");
    write("json/dic_canLevelUp.json", R"([{"good_id": 2}, {"good_id": 77}])");
    // Items come first, because the marks are set on their records. Number 77 has no item, and
    // marking it must not add one.
    vxData->getDicItem();
    vxData->getTreasureCanLevel();
    EXPECT_FALSE(vxData->m_mGoodsItem[1]->canLevelUp);
    EXPECT_TRUE(vxData->m_mGoodsItem[2]->canLevelUp);
    EXPECT_FALSE(vxData->m_mGoodsItem.count(77));

    // Only the first row's type_attr counts. In the first case that row has none, so the 5 in the
    // second row is ignored; in the second case code 1003 keeps 2, although a later row says 4.
    for (const auto& [rows, codes] :
         {std::pair(R"([{"other": 1}, {"type_attr": {"5": 1}}])", IntMap()),
          {R"([{"type_attr": {"1003": 2, "12": 6}}, {"type_attr": {"1003": 4}}])", {{12, 6}, {1003, 2}}}}) {
        write("json/net_treasure_levelUp.json", rows);
        vxData->getTreasureLevelUp();
        EXPECT_EQ(vxData->m_mTreasureLevelUpAttr, codes);
    }
}

// Menus are kept as parsed JSON with their nested children. A text that breaks off, like an absent
// file, leaves null and not the entries read so far.
TEST_F(GrowingGear, WorkshopKeepsItsMenusWhole) {
    write("json/dic_TreasureMenu.json", R"([{"type": 13, "useGood": "5,1"}, {"child": [{"type": 6}]}])");
    write("json/dic_StrengthenMenu.json", R"([{"type": 1}, {"ty)");
    vxData->loadTreasureMenu();
    vxData->loadStrengthenMenu();
    vxData->getArtifactProtectMenu(); // has no file
    EXPECT_EQ(vxData->m_jTreasureMenu[1]["child"][0]["type"], 6);
    EXPECT_TRUE(vxData->m_jStrengthenMenu.isNull());
    EXPECT_TRUE(vxData->m_jArtifactProtectMenu.isNull());
}

TEST_F(GrowingGear, RecipesKeepTheirPlaces) {
    // These recipes are keyed by their row from 0 and not by heroid, so both rows of general 4
    // remain and the second is found at 1.
    write("json/dic_wjhc.json", R"([{"heroid": 4, "target_hero": "1,2"}, {"heroid": 4, "target_hero": "3"}])");
    write("json/net_synthesis.json", R"([{"paper_id": 501, "need": "104,1|5020,50"}, {"paper_id": 502}])");
    vxData->getSpiritWill();
    vxData->getDrawingData();
    EXPECT_EQ(vxData->m_mSpiritWill.size(), 2);
    EXPECT_EQ(vxData->m_mSpiritWill[1]->target_hero, (IntMap{{0, 3}}));
    EXPECT_EQ(vxData->m_mDrawingData[501]->need[1][1], 50);
    EXPECT_TRUE(vxData->m_mDrawingData[502]->need.empty());
}

// The six files load as a chain in the order of this list. If the third is missing, the first two
// tables hold 50 and the other four stay empty.
TEST_F(GrowingGear, TicketsStopAtTheFirstMissingFile) {
    const char* files[] = {"ActorEffect_GoldTicket", "strengthen_silverTicket", "promotion_silverTicket",
                           "cast_silverTicket",      "compose_silverTicket",    "enchant_silverTicket"};
    for (const char* missing : files) {
        for (const char* file : files)
            write(std::string("json/dic_") + file + ".json", R"([{"good_id": 9, "reduce": 50}])");
        // An empty file takes the place of a missing one and overwrites the good text written just
        // before.
        write(std::string("json/dic_") + missing + ".json", "");
        // Same order as files, since the checks pair the two lists by index.
        const IntMap* tables[] = {&vxData->m_mGoldTicketReduce,      &vxData->m_mStrengthenTicketReduce,
                                  &vxData->m_mPromotionTicketReduce, &vxData->m_mCastTicketReduce,
                                  &vxData->m_mComposeTicketReduce,   &vxData->m_mEnchantTicketReduce};
        // Tables filled in the round before would hide that the chain has stopped, so all six are
        // emptied first.
        for (const IntMap* table : tables) const_cast<IntMap*>(table)->clear();
        vxData->getCoinTicketData();
        bool reached = true;
        for (int i = 0; i < 6; ++i) {
            // Once false, reached stays false for the rest of the round. Comparing pointers is
            // enough, because missing is itself taken from files.
            reached = reached && files[i] != missing;
            EXPECT_EQ((*tables[i])[9], reached ? 50 : 0) << files[i] << " without " << missing;
        }
    }
}

} // namespace
