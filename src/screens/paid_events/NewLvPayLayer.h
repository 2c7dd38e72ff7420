// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The gift that a new level offers.
class NewLvPayLayer : public PlaceholderPanel {
public:
    static NewLvPayLayer* create(Json::Value) { return createRef<NewLvPayLayer>(); }
    const char* className() const override { return "NewLvPayLayer"; }
};
