#pragma once

#include "screens/activity_hub/HubLayer.h"

inline constexpr HubLook kWelfareLook{.kind = kWelfareHub,
                                      .frame = "img_ui/recharge/fuli/bg.png",
                                      .listPlace = {99, 45},
                                      .panelPlace = {249, 35},
                                      .closePlace = {75, 91}};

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
