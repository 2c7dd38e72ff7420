#pragma once

#include "screens/roster/RosterOrder.h"
#include "ui/kit/ListLayer.h"

class FilterMenuSprite;

// All switches of the roster's filter, a group to a row. Each is named "filter<group>_<value>".
class ActorFilterCell : public ListCell {
public:
    static constexpr float kWidth = 744, kLeastHeight = 360;
    // Grows with the number of job classes.
    static float height();

    // Without any selections everything is on.
    static ActorFilterCell* create(const RosterFilter& selections) { return createRef<ActorFilterCell>(selections); }
    using ListCell::init;
    bool init(const RosterFilter& selections);
    void show(int) override {}

    // A group of which nothing is on is left out.
    RosterFilter getFilterCondition() const;

private:
    struct Group;
    static std::vector<Group> groups();
    void addGroup(const Group& group, const RosterFilter& selections);
    void switched(int group, int value);

    std::map<int, std::map<int, FilterMenuSprite*>> m_mapGroupButtons; // by group and value
};
