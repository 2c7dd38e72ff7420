#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"

class OneTimeReward;

// The panel of the reward for a proved real name, with the way to the form that proves it.
class RealNameActiveLayer : public YxLayer, public HubPanel {
public:
    const char* className() const override { return "RealNameActiveLayer"; }
    RealNameActiveLayer() : YxLayer(false) {}
    bool init() override;

    void refresh(ActiveElemData& shown, const HubState&) override;
    void claimed(int, const Json::Value&) override { showState(); }
    // From the form, once the name is proved.
    void connectingCallBack(int) override { showState(); }

private:
    void showState();

    const ActiveElemData* entry = nullptr; // the hub's
    OneTimeReward* reward = nullptr;
};
