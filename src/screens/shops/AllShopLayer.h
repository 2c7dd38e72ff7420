// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The shops that take one currency each.
class AllShopLayer : public PlaceholderPanel {
public:
    static AllShopLayer* create(Json::Value, int) { return createRef<AllShopLayer>(); }
    static AllShopLayer* create(int) { return createRef<AllShopLayer>(); }
    const char* className() const override { return "AllShopLayer"; }
};
