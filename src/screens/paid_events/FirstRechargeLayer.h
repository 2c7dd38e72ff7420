// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Offers the first top-up with its bonus.
class FirstRechargeLayer : public PlaceholderPanel {
public:
    static FirstRechargeLayer* create() { return createRef<FirstRechargeLayer>(); }
    const char* className() const override { return "FirstRechargeLayer"; }
};
