#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/ActiveElemData.h"

class OneTimeReward;

// The reward for the first purchase, on a page of its own, which leads to the mall before that.
// Nothing in the game opens it: a server of the system may.
class OperateActiveFirstChargeLayer : public YxLayer {
public:
    // record: its "activities" is the activity, with the goods in the "goods" of its "goods".
    static OperateActiveFirstChargeLayer* create(const Json::Value& record) {
        return createRef<OperateActiveFirstChargeLayer>(record);
    }
    const char* className() const override { return "OperateActiveFirstChargeLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& record);

    // By what the player has bought and claimed.
    void updataMenuState();
    // The mall has closed after a payment.
    void updateShow(int) override { updataMenuState(); }
    using YxLayer::updateShow;

private:
    void addTabs(const Node* page);
    void claim();

    ActiveElemData activity;
    OneTimeReward* reward = nullptr;
};
