#pragma once

#include "core/YxNode.h"
#include "screens/activity_hub/HubPanel.h"

// The activity hub's page of the wish: whoever tops up enough on a day gets one of ten prizes, by lot among those
// that he hasn't had yet.
class WishNode : public YxNode, public HubPanel {
public:
    const char* className() const override { return "WishNode"; }

    using YxNode::init;
    bool init() override;
    void refresh(ActiveElemData& entry, const HubState& state) override;

private:
    void placeLayout(Node*) override {} // at the lower left corner

    void showPrizes(const ActiveElemGoodsData& row);
    void setActivityStatus(const Json::Value& result);
    void SendNetRequest();

    int chargeNeed = 0; // in hundredths
    std::vector<Widget*> slots;
    Widget* claimButton = nullptr;
    Text* needText = nullptr;
};
