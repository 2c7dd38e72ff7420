#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/ListLayer.h"

// The panel of all activities that are a list of rewards, offers or exchanges, in both hubs.
class OperateActiveTableView : public ListLayer, public HubPanel {
public:
    const char* className() const override { return "OperateActiveTableView"; }
    OperateActiveTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;

    // --- for its rows -------------------------------------------------------
    const ActiveElemData& getEntry() const { return *entry; }
    bool isInWelfareHub() const { return host->isWelfareHub(); }
    RowState stateOf(const ActiveElemGoodsData& row) const { return stateOfRow(*entry, row, progress); }
    // How far the player is with it, such as "2/5"; empty where that is not told.
    std::string progressText(const ActiveElemGoodsData& row) const;
    // Claims, buys or exchanges, whatever the row's state allows.
    void act(int index);

private:
    int itemCount() const override { return entry ? static_cast<int>(entry->rows.size()) : 0; }
    ListCell* makeCell() override;

    void claim(const ActiveElemGoodsData& row);
    void exchange(const ActiveElemGoodsData& row);
    int progressOf(int key) const;

    const ActiveElemData* entry = nullptr; // the hub's
    ActiveProgress progress;
    PanelHeader header;
};
