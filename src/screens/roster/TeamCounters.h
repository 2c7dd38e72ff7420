#pragma once

#include "screens/roster/Formations.h"

// In the bar over the roster's table: how many are in the team, and whatever else its mode
// limits: the cost, the job classes that the war demands, or the generals' grades.
class TeamCounters : public Node {
public:
    static TeamCounters* create(int mode, bool showCost) { return createRef<TeamCounters>(mode, showCost); }
    using Node::init;
    bool init(int mode, bool showCost);

    void show(const std::map<int, int>& team); // place to hero id

private:
    void addCostBox(const Vec2& place, bool shown);
    void addGradeMarks(const Vec2& place);
    void addArmsBox(const Vec2& place, bool shown);

    int most = 0;
    bool limitsGrades = false;
    const NetWarInfo* war = nullptr;
    Label* count = nullptr;
    Label* cost = nullptr;
    Label* arms = nullptr;
    struct Grade {
        Label* letter = nullptr;
        Label* mark = nullptr; // while a general of the team meets it
    };
    std::array<Grade, kFormationPlaces> grades;
};
