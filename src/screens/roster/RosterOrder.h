// In which order the roster shows its generals, and which of them a filter lets through.
#pragma once

#include "screens/roster/RosterEntries.h"

enum RosterSortType {
    kByLevel = 1,
    kByJob,
    kByCost,
    kByPower, // and the other four abilities in their order
    kByCombatPower = 9,
};

enum RosterSortSequence { kFirstDirection = 1, kReversed };

std::string sortTypeName(int sortType);
int rosterSortKey(int sortType, int heroId);
// A choice of the key in use turns the order round; another key starts in its first direction.
void chooseSortType(int chosen, int& sortType, int& sequence);

// Those whom the war demands, the great heroes, the favourites, the rest. Within each the
// highest key comes first, but the lowest job, and of equals the lowest id; or all that
// reversed. Writes the entries' sort texts.
std::vector<ActorListData*> sortRoster(std::vector<ActorListData>& entries, int sortType, int sequence);

enum FilterGroup { kGenderGroup = 1, kGradeGroup, kStageGroup, kJobClassGroup, kRoleGroup, kCampGroup };

// Group to the values that it admits, each to 1. A group that is missing admits nobody.
using RosterFilter = std::map<int, std::map<int, int>>;
// The value of a group's "all" button. It admits nobody by itself.
inline constexpr int kWholeGroup = 0;

bool passesFilter(const RosterFilter& filter, int heroId, int mode);
// The panel hides the camps, so nobody has chosen to leave them all out.
RosterFilter withAllCampsIfNone(RosterFilter filter);
