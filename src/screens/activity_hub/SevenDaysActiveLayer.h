#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

// The panel of the days on which the player signs in: each has its reward, in any order.
class SevenDaysActiveLayer : public ListLayer, public HubPanel {
public:
    const char* className() const override { return "SevenDaysActiveLayer"; }
    SevenDaysActiveLayer() : ListLayer(false) {}
    using ListLayer::init;
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;

    // --- for its rows -------------------------------------------------------
    const ActiveElemGoodsData& getDay(int index) const { return entry->rows[index]; }
    bool isReceived(const ActiveElemGoodsData& day) const { return timesClaimed(*entry, day.gid) != 0; }
    bool isReached(const ActiveElemGoodsData& day) const;
    void claim(int index) { host->claim(getDay(index).gid); }

private:
    int itemCount() const override { return entry ? static_cast<int>(entry->rows.size()) : 0; }
    ListCell* makeCell() override;
    void tellClaimable();

    const ActiveElemData* entry = nullptr; // the hub's
    Label* timeLeft = nullptr;
};
