#pragma once

#include "screens/activity_hub/HubLayer.h"

// The activity hub: what the server runs at the moment, first what has something to take.
class OperateActiveLayer : public HubLayer {
public:
    // result: of "getAllActivities".
    static OperateActiveLayer* create(Json::Value result) { return createRef<OperateActiveLayer>(result); }
    const char* className() const override { return "OperateActiveLayer"; }

    using HubLayer::init;
    bool init(const Json::Value& result);
    void onExit() override;

private:
    void clickClose() override;
};
