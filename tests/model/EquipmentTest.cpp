/*
 * Moves two copies of one item, told apart by netId, between the shared bag and the first slot of
 * two generals. Every step starts from what the one before left, so the order of the calls is part
 * of the test. An item that is displaced must return to the bag, and the attack and effect 251 it
 * brought must leave with it.
 */
#include "model/Equipment.h"

#include "tests/model/ModelTest.h"

namespace {

class Equipment : public ModelTest {
protected:
    Equipment() {
        history->loadUserData();
        for (const char* netId : {"a", "b"}) {
            history->bagGoods.addElement(new HistoryGoods(104)); // with effects
            history->bagGoods.elementAt(history->bagGoods.size() - 1)->netId = netId;
        }
    }

    static std::string inBag() {
        std::string ids;
        for (int i = 0; i < history->bagGoods.size(); ++i) ids += history->bagGoods.elementAt(i)->getNetIdS();
        return ids;
    }
};

TEST_F(Equipment, GoesFromBagToGeneralToGeneral) {
    HistoryActor& first = fresh(1, 60);
    HistoryActor& second = fresh(2, 60);
    const int attack = first.getRealBaseAbility(0);
    // The slot object is kept while its contents change, so this pointer is still good after the
    // swaps below.
    HistoryGoods* const slot = first.equipSlots[0];

    ASSERT_TRUE(equip(first, history->bagGoods.elementAt(0)));
    EXPECT_EQ(inBag(), "b");
    EXPECT_EQ(first.equipSlots[0], slot);
    EXPECT_EQ(slot->wearer, 1);
    EXPECT_TRUE(first.isHadSpecial(251));
    EXPECT_GT(first.getRealBaseAbility(0), attack);

    ASSERT_TRUE(equip(first, history->bagGoods.elementAt(0)));
    EXPECT_EQ(slot->getNetIdS(), "b");
    EXPECT_EQ(inBag(), "a");
    EXPECT_EQ(history->bagGoods.elementAt(0)->wearer, -1);

    ASSERT_TRUE(equip(second, slot));
    EXPECT_EQ(second.equipSlots[0]->getNetIdS(), "b");
    EXPECT_FALSE(slot->isGoods());
    EXPECT_EQ(first.getRealBaseAbility(0), attack);
    EXPECT_FALSE(first.isHadSpecial(251));

    // The bag still holds a from the swap, so b is put behind it.
    ASSERT_TRUE(unequip(second, 0));
    EXPECT_EQ(inBag(), "ab");
    EXPECT_FALSE(unequip(second, 0));
    EXPECT_FALSE(equip(second, second.equipSlots[0]));
}

} // namespace
