// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The lord's levels with their privileges and rewards.
class VipLayer : public PlaceholderPanel {
public:
    static VipLayer* create() { return createRef<VipLayer>(); }
    const char* className() const override { return "VipLayer"; }
};
