// The changes of a general's gear. Which function of the server makes them depends on the
// screen: line-ups and presets keep gear of their own, and each such RosterMode has its row in the
// table there. What a reply grants is booked here, also when the screen that asked has been closed meanwhile.
#pragma once

class HistoryGoods;

struct GearSlot {
    int heroId = 0;
    int position = 0; // 0 to 2 treasures, 3 to 5 plain gear
    int mode = 0;     // of the screen: a RosterMode, or kQuickPlanMode for a preset
    int plan = 0;     // of a preset, and the place in it
    int planSlot = 0;
};

struct GearChange {
    GearChange(const GearSlot& place, HistoryGoods* moved, int wearer, bool putsOn);

    GearSlot slot;
    HistoryGoods* item; // may be gone when the player or the server answers
    std::string netId;
    int holderId; // the general who wears it; below 1: the bag, or the slot's own general
    bool equips;
};

using Done = std::function<void()>; // hears only of what was granted

// What the player is asked before he takes an item from its holder; both texts empty: nothing.
struct GearQuestion {
    std::string text;
    std::string note;
};
GearQuestion questionBefore(const GearChange& change);

void sendGearChange(const GearChange& change, Done done);
void sendGearLevelUp(const GearSlot& slot, Done done);

// To the screens around a roster of that mode: the generals wear something else.
void tellOfOwnGear(int mode);

// Line-ups whose plain gear cannot be changed.
bool isLineUpGear(int mode);
