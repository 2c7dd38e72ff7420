#pragma once

#include "core/YxLayer.h"
#include "screens/activity_hub/HubPanel.h"

// The panel on which a gift code is entered. The code stays in its box until one was accepted.
class OperateActiveRedeemCodeLayer : public YxLayer, public HubPanel {
public:
    const char* className() const override { return "OperateActiveRedeemCodeLayer"; }
    OperateActiveRedeemCodeLayer() : YxLayer(false) {}
    bool init() override;

    void refresh(ActiveElemData&, const HubState&) override {}
    void redeemed() override { codeBox->setText(""); }

private:
    void clickRedeemMenu();

    EditBox* codeBox = nullptr;
};
