#pragma once

#include "ui/kit/ListLayer.h"

// What the selected task asks of its generals, a line for each condition, and how many of those who
// are chosen count for it. It only shows.
class DispatchConditionTableView : public ListLayer {
public:
    struct Condition {
        std::string caption, names, status;
    };

    static DispatchConditionTableView* create() { return createRef<DispatchConditionTableView>(); }
    DispatchConditionTableView() : ListLayer(false) {}
    const char* className() const override { return "DispatchConditionTableView"; }
    bool init() override;

    // heroes: hero ids, each to 1.
    void updateCondition(int taskId, const std::map<int, int>& heroes);
    const Condition& getCondition(int line) const { return conditions.at(line); }

private:
    int itemCount() const override { return static_cast<int>(conditions.size()); }
    ListCell* makeCell() override;

    std::vector<Condition> conditions;
};
