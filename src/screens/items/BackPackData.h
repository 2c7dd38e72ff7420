// What the backpack lists, and in which order.
#pragma once

// One thing in the backpack: a treasure, or all that the player has of some counted goods.
struct BackPackData {
    int goodsId = -1;
    bool counted = false;
    int wearer = 0;      // a hero id, 0 in the bag
    int useKind = 0;     // the item's "canUse", for what is listed among the props
    std::string netId{}; // of a treasure
};

// The treasures' lists have the number of their stars, 1 to 9.
enum BackPackList { kUnlisted = 0, kConsumablesList = 10, kSpecialList = 11, kPropsList = 12 };
using BackPackLists = std::map<int, std::vector<BackPackData>>;

// Treasures by falling sort key, those in the bag before worn ones of the same key; counted
// goods by their ids.
BackPackLists listBackPack();
