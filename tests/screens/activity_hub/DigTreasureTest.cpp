#include "host/gallery/Hubs.h"
#include "model/JsonFields.h"
#include "screens/activity_hub/DigTreasureChestLayer.h"
#include "screens/activity_hub/GoodsPicks.h"
#include "screens/activity_hub/HubLayer.h"
#include "server/Treasures.h"
#include "tests/screens/shops/ShopTest.h"

namespace {

TEST(GoodsPicks, TakesAsManyOfEachGroupAsItAsksFor) {
    GoodsPicks picks({{5, 2}, {3, 1}});
    EXPECT_EQ(picks.firstOf(1), 6);
    for (const int number : {4, 7, 2}) EXPECT_TRUE(picks.pick(number));
    EXPECT_TRUE(picks.isComplete());
    EXPECT_FALSE(picks.pick(1));
    picks.unpick(4);
    EXPECT_EQ(picks.getPicked(), (std::vector{7, 2})) << "the later ones move up";
    EXPECT_FALSE(picks.isGroupFull(0));
    EXPECT_FALSE(picks.pick(8)) << "that group is still full";
    EXPECT_TRUE(picks.pick(5));
}

TEST(DigFloors, OpenWithTheDoorOfTheFloorBefore) {
    DigFloors floors;
    floors.read(parseJson(R"({
        "reward": {"1": {"goods": [{"goodID": 5, "count": 2}]}, "2": {}, "3": {}},
        "task": {"1": {"goods": [{"goodID": 5, "count": 2}]}},
        "rank": {"1": {"initPos": {"7": 1}, "status": [7, 8], "normal": {"8": {"goodID": 6, "count": 3}}}}})"));
    EXPECT_EQ(floors.digCount(), 2);
    EXPECT_TRUE(floors.at(0).isAllFound());
    EXPECT_EQ(floors.at(0).goodsIn(7)->goodID, 5);
    EXPECT_EQ(floors.at(0).goodsIn(8)->count, 3);
    EXPECT_FALSE(floors.at(0).goodsIn(9));
    EXPECT_FALSE(floors.isChoiceOpen(1));
    // A claim tells only its own floor.
    floors.read(parseJson(R"({"rank": {"1": {"initPos": {"7": 1, "0": 0}, "status": [0]}}})"));
    EXPECT_TRUE(floors.at(0).isDoor(0));
    EXPECT_TRUE(floors.isChoiceOpen(1));
    EXPECT_FALSE(floors.isChoiceOpen(0));
    EXPECT_FALSE(floors.isReached(2));
    // Or the cell of each item, the door's first.
    floors.read(parseJson(R"({"rank": {"1": {"initPos": [12, 7]}, "2": {"initPos": [12, 7], "status": [12]}}})"));
    EXPECT_TRUE(floors.at(0).isAllFound());
    EXPECT_TRUE(floors.at(1).isDoor(12));
}

class DigTreasure : public ShopTest {
protected:
    void open() {
        closeScreens();
        openHubAt(kActivityHub, ActivityType::digging);
        untilAnswered();
        frames(2);
    }
    // The first goods of each group, as many as it asks for.
    void chooseGoods(const DigTreasureData& floor) {
        for (int group = 0, number = 1; group < std::ssize(floor.totalGroups); ++group) {
            if (group > 0) tapOn("nextGroup");
            for (int pick = 0; pick < floor.totalGroups[group].num; ++pick) tapOn(Fmt("goodBg%d", number + pick));
            number += floor.totalGroups[group].total;
        }
        tapOn("mallItem");
        tapOn("sure", opened("DJPopLayer"));
        untilAnswered();
        frames(2);
    }
    void dig(int cell) {
        tapOn(Fmt("cell%d", cell));
        tapOn("sure", opened("DJPopLayer"));
        untilAnswered();
        frames(2);
        if (opened("TakeGoodsLayer")) close("TakeGoodsLayer");
    }
    const DigTreasureData& floor(int index) const {
        return static_cast<DigTreasureChestLayer*>(opened("DigTreasureChestLayer"))->getDatabyIndex(index);
    }
    int activityId() const {
        const auto* hub = static_cast<HubLayer*>(opened("OperateActiveLayer"));
        return hub->getEntry(hub->selectedIndex()).activeId;
    }
};

TEST_F(DigTreasure, LeadsFromFloorToFloorToTheBigBox) {
    constexpr int kFloors = 4;
    open();
    tapOn("cell0");
    close("DJPopLayer"); // no goods are chosen yet
    tapOn("openSp", find("floor0"));
    for (int index = 0; index < kFloors; ++index) {
        ASSERT_NE(opened("DigChooseGoodLayer"), nullptr) << "the door opens the next floor's choice";
        chooseGoods(floor(index));
        const Amounts before = holdings();
        fixRolls({1, 20, 0, 0}); // the first chosen goods, common ones, the door
        for (const int cell : {0, 12, 24}) dig(cell);
        const ActiveGoods &found = floor(index).chosenGoods[0], &cost = floor(index).digCost;
        ASSERT_TRUE(floor(index).isFound(1));
        ASSERT_TRUE(floor(index).goodsIn(12));
        Amounts expected{{cost.goodID, -3 * cost.count}};
        for (const ActiveGoods& won : {found, *floor(index).goodsIn(12)}) expected[won.goodID] += won.count;
        std::erase_if(expected, [](const auto& entry) { return entry.second == 0; });
        EXPECT_EQ(changeSince(before), expected);
        tapOn("cell24");
        frames(2);
    }
    const int id = activityId();
    tapOn("rewardBox");
    untilAnswered();
    EXPECT_NE(opened("TakeGoodsLayer"), nullptr);
    const Amounts after = holdings();

    logInVeteran();
    EXPECT_EQ(changeSince(after), Amounts());
    open();
    EXPECT_TRUE(floor(kFloors - 1).isDoor(24));
    EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", kFloors + 1}, {"goodID", kFloors + 1}}).isNull()) << "once";
    EXPECT_TRUE(ask("activitiesItem", {{"aid", id}, {"gid", 1}, {"goodID", 0}}).isNull()) << "a cell is dug once";
    passTime(kWeek);
    open();
    EXPECT_TRUE(floor(0).chosenGoods.empty());
}

// What no screen sends.
TEST_F(DigTreasure, NeitherSkipsAFloorNorTakesMoreThanItsGoods) {
    changesOneSide();
    open();
    const int id = activityId();
    const auto claim = [&](int gid, const char* name, const Json::Value& choice) {
        return !ask("activitiesItem", {{"aid", id}, {"gid", gid}, {name, choice}}).isNull();
    };
    EXPECT_FALSE(claim(1, "goodID", 0)) << "nothing is chosen";
    for (const char* choice : {"[]", "[1]", "[1,1,5]", "[1,2,3]", "[1,2,99]", "[1,2,5,6]", "[0,1,5]"})
        EXPECT_FALSE(claim(1, "idArr", parseJson(choice))) << choice;
    EXPECT_TRUE(claim(1, "idArr", parseJson("[5,2,1]")));
    EXPECT_FALSE(claim(1, "idArr", parseJson("[1,2,6]"))) << "chosen already";
    for (const int cell : {-1, 25}) EXPECT_FALSE(claim(1, "goodID", cell));
    EXPECT_FALSE(claim(2, "idArr", parseJson("[1,2,5,6]")));
    EXPECT_FALSE(claim(5, "goodID", 5)) << "the box lies behind four doors";
}

} // namespace
