#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/ListLayer.h"

// The welfare hub's tasks. They further themselves while the player plays, and each reward is claimed
// here.
class WelfareTaskLayer : public ListLayer, public HubPanel {
public:
    WelfareTaskLayer() : ListLayer(false) {}
    const char* className() const override { return "WelfareTaskLayer"; }

    using ListLayer::init;
    bool init() override;
    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int, const Json::Value& result) override;

    // --- for the rows -------------------------------------------------------
    const ActiveElemGoodsData& getTask(int index) const { return entry->rows[index]; }
    int countOf(const ActiveElemGoodsData& task) const;
    bool isDone(const ActiveElemGoodsData& task) const { return countOf(task) >= task.time; }
    bool isReceived(const ActiveElemGoodsData& task) const { return timesClaimed(*entry, task.gid) > 0; }
    void claim(int index) { host->claim(getTask(index).gid); }

private:
    int itemCount() const override { return entry ? static_cast<int>(entry->rows.size()) : 0; }
    ListCell* makeCell() override;

    void take(const Json::Value& result);

    ActiveElemData* entry = nullptr;
    std::map<int, int> counts; // done so far, by the task's gid
    PanelHeader header;
};
