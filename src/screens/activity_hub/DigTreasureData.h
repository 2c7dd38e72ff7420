#pragma once

#include "screens/activity_hub/ActiveElemData.h"

// Goods that follow each other in a floor's choice, of which the player takes so many.
struct DigGroup {
    int total = 0;
    int num = 0;
};

// A floor of the treasure dig, as far as the player has dug it up. The last one is the big box.
struct DigTreasureData {
    static constexpr int kDoor = 0; // in `placement`; above it stand the chosen goods, from 1

    int gid = 0;
    std::string floorTitle;
    ActiveGoods digCost;
    std::vector<ActiveGoods> rewardGoods; // to choose from
    std::vector<DigGroup> totalGroups;
    std::vector<ActiveGoods> chosenGoods;   // empty until the player has chosen
    std::map<int, int> placement;           // by cell, what it hid
    std::map<int, ActiveGoods> normalGoods; // by cell, where nothing else was
    std::set<int> dugCells;

    // kDoor, or the number of one of the chosen goods.
    bool isFound(int item) const;
    bool isAllFound() const;
    bool isDoor(int cell) const;
    // What a dug cell gave; the door and covered cells have none.
    std::optional<ActiveGoods> goodsIn(int cell) const;
};

class DigFloors {
public:
    // From the reply of the activity's state, or of a claim, which tells only what has changed.
    void read(const Json::Value& result);
    void clear() { floors.clear(); }

    // Those that are dug; the box comes after them.
    int digCount() const { return std::max(static_cast<int>(floors.size()) - 1, 0); }
    bool isBox(int index) const { return index == digCount(); }
    const DigTreasureData& at(int index) const { return floors.at(index); }
    bool isReached(int index) const { return index == 0 || at(index - 1).isFound(DigTreasureData::kDoor); }
    bool isChoiceOpen(int index) const { return at(index).chosenGoods.empty() && isReached(index); }
    bool isBoxOpened() const { return !at(digCount()).dugCells.empty(); }

private:
    std::vector<DigTreasureData> floors;
};
