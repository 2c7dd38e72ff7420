/*
 * Checks how an item computes its attributes, what copying keeps and how experience turns into
 * levels. The fixture places one sword and its growth values into the tables of vxData, and a
 * HistoryGoods finds them there by the item's number.
 */
#include "model/HistoryGoods.h"

#include "tests/data/TableFolder.h"

namespace {

class Goods : public TableFolder {
protected:
    Goods() {
        sword.good_id = 11;
        sword.itid = 3;
        sword.name = "sword";
        sword.goodsKind = GoodsItem::weapon;
        sword.atk = 8;
        sword.atk_up = 0.8f;
        sword.hp = 100;
        // The table gets the address of a member, so lookups of item 11 hold only while the
        // fixture lives.
        vxData->m_mGoodsItem.slot(11) = &sword;
        steel.allPlus = 50;
        vxData->m_mNetStrengthen.slot(6) = &steel;
        vxData->m_mTreasureLevelUpAttr.slot(3) = 2;
        vxData->m_mStarAttrList.slot(4) = IntMap{{0, 5}, {1, 7}, {2, 100}};
    }

    GoodsItem sword;
    NetStrengthen steel;
};

TEST_F(Goods, AttributesGrowInTheirOrder) {
    HistoryGoods item(11);
    item.setLevel(5);
    // The sum is 11.2 and comes back as 11.
    EXPECT_EQ(item.GetGoodsAtk(), 11); // 8 + 4 * 0.8
    sword.star = 4;
    EXPECT_EQ(item.GetGoodsAtk(), 8); // treasures grow by levels of their own
    item.setTreasureLv(2);
    EXPECT_EQ(item.GetGoodsAtk(), 20);
    item.setStrengLv(6);
    item.setGoodsRandomAttr(0, 3);
    // The order matters: 20 and its half make 30, plus 3 is 33. With the random part added first
    // it would be 34.5.
    EXPECT_EQ(item.GetGoodsAtk(), 33); // 20 + 50 percent, then the random part
    EXPECT_EQ(item.GetPrimaryAbility(), 33);
    EXPECT_EQ(item.GetGoodsHp(), 100);
    EXPECT_EQ(item.GetGoodsDef(), 0);
}

TEST_F(Goods, CopiesAreNotWornAndSlotsStay) {
    HistoryGoods worn(11);
    worn.netId = "n1";
    worn.wearer = 4;
    worn.setStrengLv(6);
    // The copy drops the wearer, 4, while setGoods below leaves the slot its own wearer, 9.
    EXPECT_EQ(HistoryGoods(&worn).wearer, -1);
    HistoryGoods slot;
    slot.wearer = 9;
    slot.setGoods(&worn);
    EXPECT_EQ(slot.getNetIdS(), "n1");
    EXPECT_EQ(slot.wearer, 9);
    slot.setSGoods(12, 4, 70); // the same instance has become an item that nobody knows
    EXPECT_FALSE(slot.isGoods());
    EXPECT_EQ(slot.getNetIdS(), "n1");
    EXPECT_EQ(slot.getStrengLv(), 6);
    // Item 12 has no table entry, so the name shows just the number asked for, and the attributes
    // count as 0.
    EXPECT_EQ(slot.GetGoodsName(2), "x2");
    EXPECT_EQ(slot.GetGoodsAtk() + slot.GetPrimaryAbility() + slot.GetUIStar(), 0);
    EXPECT_TRUE(slot.getSeid().empty());
}

TEST_F(Goods, ExperienceFillsLevels) {
    HistoryGoods item(11);
    EXPECT_FALSE(item.addGoodsExp(99));
    // The 99 from the refused call are kept. Together with 201 they make 300, which reaches level
    // 4 with nothing left over.
    EXPECT_TRUE(item.addGoodsExp(201));
    EXPECT_EQ(item.getLevel(), 4);
    EXPECT_EQ(item.getGoodsExp(), 0);
}

} // namespace
