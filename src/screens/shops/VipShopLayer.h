// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The shop of the VIP levels.
class VipShopLayer : public PlaceholderPanel {
public:
    static VipShopLayer* create(Json::Value) { return createRef<VipShopLayer>(); }
    const char* className() const override { return "VipShopLayer"; }
};
