/*
 * Numbers the goods of all groups in one row and keeps the player's picks within what each group
 * allows.
 */
#include "screens/activity_hub/GoodsPicks.h"

GoodsPicks::GoodsPicks(std::vector<DigGroup> wanted) : groups(std::move(wanted)) {}

int GoodsPicks::firstOf(int group) const {
    int first = 1;
    for (int before = 0; before < group; ++before) first += groups[before].total;
    return first;
}

// With totals of 3 and 4, group 1 starts at number 4: number 3 gives group 0, number 4 group 1.
// Numbers past the end stay in the last group.
int GoodsPicks::groupOf(int number) const {
    int group = 0;
    while (group + 1 < groupCount() && number >= firstOf(group + 1)) ++group;
    return group;
}

bool GoodsPicks::isGroupFull(int index) const {
    const auto isHere = [this, index](int number) { return groupOf(number) == index; };
    return std::ranges::count_if(picked, isHere) >= group(index).num;
}

int GoodsPicks::wantedCount() const {
    int wanted = 0;
    for (const DigGroup& group : groups) wanted += group.num;
    return wanted;
}

bool GoodsPicks::pick(int number) {
    // Emptiness is tested first, since isGroupFull() would ask for a group 0 that is not there.
    if (groups.empty() || isPicked(number) || isGroupFull(groupOf(number))) return false;
    picked.push_back(number);
    return true;
}
