// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Uses an item that needs a target.
class BagUseItemLayer : public PlaceholderPanel {
public:
    static BagUseItemLayer* create(int /*goodsId*/) { return createRef<BagUseItemLayer>(); }
    const char* className() const override { return "BagUseItemLayer"; }
};
