// How each account on this device likes its roster.
#pragma once

#include "screens/roster/RosterOrder.h"

struct RosterSettings {
    int sortType = kByLevel;
    int sortSequence = kFirstDirection;
    int filterState = 0;             // written, but a roster always opens unfiltered
    std::map<int, int> favourites{}; // hero id to 1
    RosterFilter filter{};           // what the filter panel offers next

    bool operator==(const RosterSettings&) const = default;
};

// Those of the account that is logged in; none when it has saved none.
std::optional<RosterSettings> readRosterSettings();
// Accounts that the device has forgotten lose theirs.
void writeRosterSettings(const RosterSettings& settings);

// The hero ids whom the account that is logged in sent into its last battle.
std::vector<int> readLastTeam();
void writeLastTeam(const std::map<int, int>& team);
