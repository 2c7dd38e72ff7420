#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "screens/activity_hub/PanelBanner.h"
#include "ui/kit/ListLayer.h"

// The panel of the discount shop: goods and packages that are bought in numbers, up to the limit
// of each.
class DiscountShopLayer : public ListLayer, public HubPanel {
public:
    const char* className() const override { return "DiscountShopLayer"; }
    DiscountShopLayer() : ListLayer(false) {}
    using ListLayer::init;
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState& state) override;
    void claimed(int row, const Json::Value& result) override;

    // --- for its tiles ------------------------------------------------------
    const ActiveElemGoodsData& getOffer(int index) const { return entry->rows[index]; }
    int timesBought(int index) const { return timesClaimed(*entry, getOffer(index).gid); }
    void showContents(int index) const;
    void buy(int index);

private:
    int itemCount() const override { return entry ? static_cast<int>(entry->rows.size()) : 0; }
    ListCell* makeCell() override;

    const ActiveElemData* entry = nullptr; // the hub's
    PanelHeader header;
};
