#pragma once

#include "screens/main_page/OperateManualData.h"
#include "ui/kit/ListLayer.h"

// The task guide's pane with the tasks of one entry.
class OperateManualTableView : public ListLayer {
public:
    // The target is asked to claim (updateShow) and to close (RemoveAllParentLayer).
    static OperateManualTableView* create(EventDelegate* target) { return createRef<OperateManualTableView>(target); }
    const char* className() const override { return "OperateManualTableView"; }

    OperateManualTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(EventDelegate* window);

    // The entry stays the caller's and must outlive the pane.
    void updataAllShow(const OperateManualTypeData* shown);
    const OperateManualData& getDataByIdx(int position) const { return entry->tasks[position]; }
    // Follows the link of a task in progress, claims one that is complete.
    void act(int position);

private:
    int itemCount() const override { return entry ? static_cast<int>(entry->tasks.size()) : 0; }
    ListCell* makeCell() override;

    Weak<EventDelegate> target;
    const OperateManualTypeData* entry = nullptr;
    Label* title = nullptr;
};
