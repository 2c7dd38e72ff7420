#pragma once

#include "screens/activity_hub/DigTreasureData.h"

// Which goods of a floor the player has picked so far, as many of each group as it asks for.
// Goods are numbered from 1, through all groups.
class GoodsPicks {
public:
    explicit GoodsPicks(std::vector<DigGroup> wanted = {});

    int groupCount() const { return static_cast<int>(groups.size()); }
    const DigGroup& group(int index) const { return groups.at(index); }
    int firstOf(int group) const;
    bool isGroupFull(int group) const;
    int wantedCount() const;
    bool isComplete() const { return std::ssize(picked) == wantedCount(); }

    // In the order in which they were picked.
    const std::vector<int>& getPicked() const { return picked; }
    bool isPicked(int number) const { return std::ranges::count(picked, number) > 0; }
    // False when its group is full.
    bool pick(int number);
    void unpick(int number) { std::erase(picked, number); }

private:
    int groupOf(int number) const;

    std::vector<DigGroup> groups;
    std::vector<int> picked;
};
