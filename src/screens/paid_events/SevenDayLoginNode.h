#pragma once

#include "core/YxNode.h"
#include "screens/activity_hub/HubPanel.h"

class Countdown;

// The welfare hub's strip of seven rewards, one for each day on which the player logs in. One button takes all
// that is due.
class SevenDayLoginNode : public YxNode, public HubPanel {
public:
    const char* className() const override { return "SevenDayLoginNode"; }

    using YxNode::init;
    bool init() override;
    void refresh(ActiveElemData& entry, const HubState& state) override;

private:
    void placeLayout(Node*) override {} // at the lower left corner

    void showRewardsOfDays(const ActiveElemData& entry);
    void setStatusShow(const Json::Value& result);
    void SendNetRequest();

    std::vector<Node*> days;
    Widget* claimButton = nullptr;
    Countdown* countdown = nullptr;
};
