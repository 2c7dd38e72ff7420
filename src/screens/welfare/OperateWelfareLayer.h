#pragma once

#include "screens/activity_hub/HubLayer.h"

// The welfare hub: the day's sign-in, which its opening performs, and whatever else the player
// gets for being there. It opens on the sign-in.
class OperateWelfareLayer : public HubLayer {
public:
    // result: of "getWelfare".
    static OperateWelfareLayer* create(Json::Value result) { return createRef<OperateWelfareLayer>(result); }
    const char* className() const override { return "OperateWelfareLayer"; }

    using HubLayer::init;
    bool init(const Json::Value& result);

private:
    void clickClose() override { runFadeOutAction(this, true); }
    void beforeShow(ActiveElemData& entry, const StateRequest& request) override;
};
