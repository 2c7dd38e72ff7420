// Placeholder
#pragma once

#include "screens/shops/ActiveNewPlayerData.h"

// One activity of the hub; so far what the new player's packs read of it.
class ActiveElemData {
public:
    int64_t getEndTime() const { return endTime; }
    void setEndTime(int64_t time) { endTime = time; }

    std::map<int, ActiveNewPlayerData> newPlayerMap; // by position

private:
    int64_t endTime = 0; // of the packs in milliseconds; 0: none
};
