// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The mall, open at one of its tabs.
class ShoppingMallLayer : public PlaceholderPanel {
public:
    static ShoppingMallLayer* create(Json::Value, int) { return createRef<ShoppingMallLayer>(); }
    const char* className() const override { return "ShoppingMallLayer"; }
    // Who hears of what was bought.
    void setActiveLayer(EventDelegate*) {}
};
