#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/welfare/DailyScore.h"
#include "ui/kit/ListLayer.h"

class ChestBar;

// The day's tasks with the boxes that their points open, as a part of another screen. It claims
// by itself, and of its host it only asks to close, once a task has led to another screen.
class AccumulateLayer : public ListLayer, public HubPanel {
public:
    AccumulateLayer() : ListLayer(false) {}
    const char* className() const override { return "AccumulateLayer"; }

    using ListLayer::init;
    bool init() override;
    // Shows the state's result, which is that of "getScoreActivity".
    void refresh(ActiveElemData&, const HubState& state) override;

    const AccumulatePointData& getCellDataByIndex(int row) const { return day.tasks[row]; }
    void getClickByCell(int type);

private:
    void updateBoxShow();
    void tapBox(int box);

    int itemCount() const override { return static_cast<int>(day.tasks.size()); }
    ListCell* makeCell() override;

    DailyScore day;
    Label* titleNum = nullptr;
    ChestBar* boxes = nullptr;
};
