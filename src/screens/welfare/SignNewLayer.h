#pragma once

#include "screens/activity_hub/HubPanel.h"
#include "ui/kit/ListLayer.h"

// The calendar of the daily sign-ins, four weeks that begin anew. The request that opens the
// welfare hub has signed the player in; this shows what that has brought.
class SignNewLayer : public ListLayer, public HubPanel {
public:
    SignNewLayer() : ListLayer(false) {}
    const char* className() const override { return "SignNewLayer"; }

    using ListLayer::init;
    bool init() override;
    void refresh(ActiveElemData& shown, const HubState&) override;

    // Null for a day without a reward.
    const ActiveGoods* getDataByIndex(int day) const;
    // After 28 days none is marked: the next one is the first of a new calendar.
    bool isSigned(int day) const;

private:
    int itemCount() const override;
    ListCell* makeCell() override;

    const ActiveElemData* entry = nullptr;
};
