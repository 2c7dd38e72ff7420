// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The shop of the peerless general.
class UnparalleledShopLayer : public PlaceholderPanel {
public:
    static UnparalleledShopLayer* create(Json::Value) { return createRef<UnparalleledShopLayer>(); }
    const char* className() const override { return "UnparalleledShopLayer"; }
};
