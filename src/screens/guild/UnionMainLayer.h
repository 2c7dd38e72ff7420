// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The guild hall.
class UnionMainLayer : public PlaceholderPanel {
public:
    static UnionMainLayer* create(Json::Value) { return createRef<UnionMainLayer>(); }
    const char* className() const override { return "UnionMainLayer"; }
};
