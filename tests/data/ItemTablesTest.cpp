/*
 * Checks how items get their kind from the item types, how stars and frames are chosen, and how
 * bag rules, jewel limits and choice boxes are read. The item types are loaded before the items,
 * because an item's kind, its attribute text and the lists by kind rest on its type. Stars and
 * frames need no table: they follow from an item's own fields.
 */
#include "tests/data/TableFolder.h"

namespace {

class ItemTablesTest : public TableFolder {};

TEST_F(ItemTablesTest, ItemTypesGiveItemsTheirKind) {
    // The place decides the kind: 0, 1, 2, 3 and 4 give 4, 1, 2, 16 and 256. An unlisted place
    // such as 9 gives 0, as does an item whose type is unknown, like item 7.
    write("json/dic_itemType.json",
          R"([{"itid": 10, "itpos": 0}, {"itid": 11, "itpos": 1, "itname": "剑"}, {"itid": 12, "itpos": 2},
                                        {"itid": 999, "itpos": 3}, {"itid": 14, "itpos": 4}, {"itid": 15, "itpos": 9}])");
    write("json/dic_item.json", R"([
        {"good_id": 1, "itid": 10, "seid": "5"}, {"good_id": 2, "itid": 11, "burst": 12, "nextgood2": 7, "ueid": 8, "name": 5},
        {"good_id": 3, "itid": 12, "nextgood2": "x"}, {"good_id": 4, "itid": 999}, {"good_id": 5, "itid": 14}, {"good_id": 6, "itid": 15},
        {"good_id": 7, "itid": 77}])");
    vxData->getItemType();
    vxData->getDicItem();

    const struct {
        int id, kind;
        bool consumable;
    } cases[] = {{1, 4, false},   {2, 1, false}, {3, 2, false}, {4, 16, true},
                 {5, 256, false}, {6, 0, false}, {7, 0, false}};
    for (const auto& c : cases) {
        EXPECT_EQ(vxData->m_mGoodsItem[c.id]->goodsKind, c.kind) << c.id;
        EXPECT_EQ(vxData->m_mGoodsItem[c.id]->consumable, c.consumable) << c.id;
        EXPECT_EQ(vxData->isConsume(c.id, false), c.consumable) << c.id;
        EXPECT_EQ(vxData->isConsume(c.id, true), c.id == 4) << c.id;
    }
    EXPECT_FALSE(vxData->isConsume(99, false));

    const GoodsItem& sword = *vxData->m_mGoodsItem[2];
    EXPECT_EQ(sword.burst, 12);
    EXPECT_EQ(sword.burst_up, 12.0f);
    EXPECT_EQ(sword.nextgood2, 7);
    // A number in a text column is kept as its text, while the text "x" in a number column becomes
    // 0.
    EXPECT_EQ(sword.name, "5");
    EXPECT_EQ(sword.GetAttributeInfo(), "剑");
    // A missing seid is read as a list with a single 0, not as an empty one.
    EXPECT_EQ(sword.seid, (IntMap{{0, 0}}));
    EXPECT_EQ(vxData->m_mGoodsItem[3]->nextgood2, 0);
    EXPECT_EQ(vxData->m_mPlainGoodsKind1, (IntMap{{2, 1}}));
    EXPECT_TRUE(vxData->m_mPlainGoodsKind4.empty()); // the accessory has an effect
    // Items without a ueid are not gathered under 0, so there is just one group.
    EXPECT_EQ(vxData->m_mGoodsIdsByUeid[8], (IntMap{{2, 1}}));
    EXPECT_EQ(vxData->m_mGoodsIdsByUeid.size(), 1u);
}

TEST_F(ItemTablesTest, StarsAndFramesFollowTheRank) {
    // For four stars, dianfeng 5 raises stars and frame to 8, while dianfeng 2 changes only the
    // frame, to 12. When all the marks are set, lingwei decides the stars, 9, and newgood the
    // frame, 10.
    const struct {
        int star, dianfeng, newgood, lingwei, stars, frame;
    } cases[] = {{4, 0, 0, 0, 4, 4},  {4, 2, 0, 0, 4, 12}, {4, 5, 0, 0, 8, 8},
                 {4, 0, 1, 0, 4, 10}, {4, 0, 0, 1, 9, 9},  {4, 5, 1, 1, 9, 10}};
    for (const auto& c : cases) {
        GoodsItem item;
        item.star = c.star;
        item.dianfeng = c.dianfeng;
        item.newgood = c.newgood;
        item.lingwei = c.lingwei;
        EXPECT_EQ(item.GetUIStar(), c.stars);
        EXPECT_EQ(item.GetUIBgFrame(), c.frame);
    }
}

TEST_F(ItemTablesTest, BagRulesLimitsAndBoxes) {
    write("json/dic_bagList.json",
          R"([{"goodId": 1, "level_range": "5,10"}, {"goodId": 2, "level_range": "5", "list": "7,8"}])");
    write("json/dic_face.json", R"([{"hero": 9, "info": "a"}, {"hero": 4}])");
    write("json/dic_max_jewel.json", R"([{"no": 1, "hp": 50, "def": 6}])");
    write("json/dic_goodsSelect_item.json", R"([{"good_id": 1, "goods": "7,1|8,2"}])");
    vxData->getCanUseItem();
    vxData->getJewelLimitData();
    vxData->getGoodsSelectData();
    EXPECT_EQ(vxData->m_mBagUseList[1]->levelMin, 5);
    EXPECT_EQ(vxData->m_mBagUseList[1]->levelMax, 10);
    // A range with a single number has no upper level, which is stored as 0.
    EXPECT_EQ(vxData->m_mBagUseList[2]->levelMax, 0);
    // The faces have no call of their own here; one of the three loaders above reads them too. The
    // value is the row from 0.
    EXPECT_EQ(vxData->m_mFacePosByHero[4], 1);
    // Each attribute has a fixed index, hp 0 and def 3, and those without a cell get no entry.
    EXPECT_EQ(vxData->m_mJewelSeidLimit[1]->limits, (IntMap{{0, 50}, {3, 6}}));
    EXPECT_EQ(vxData->m_mGoodsSelect[1], (IntMap{{7, 1}, {8, 2}}));
}

} // namespace
