// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The rankings of the city war's defenders.
class DefendRankBgLayer : public PlaceholderPanel {
public:
    static DefendRankBgLayer* create(Json::Value) { return createRef<DefendRankBgLayer>(); }
    const char* className() const override { return "DefendRankBgLayer"; }
};
