// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// Shows what was gained.
class TakeGoodsLayer : public PlaceholderPanel {
public:
    // All three arguments are dropped, so the panel is created alike whatever the caller passes.
    static TakeGoodsLayer* create(EventDelegate*, std::map<int, int>, bool) { return createRef<TakeGoodsLayer>(); }
    const char* className() const override { return "TakeGoodsLayer"; }
};
