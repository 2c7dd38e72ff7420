// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The ranking lists.
class AllRankBgLayer : public PlaceholderPanel {
public:
    static AllRankBgLayer* create(Json::Value) { return createRef<AllRankBgLayer>(); }
    const char* className() const override { return "AllRankBgLayer"; }
};
