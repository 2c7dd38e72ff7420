// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// A new player's first seven days.
class NewPlayerSevenDayLayer : public PlaceholderPanel {
public:
    static NewPlayerSevenDayLayer* create(Json::Value) { return createRef<NewPlayerSevenDayLayer>(); }
    const char* className() const override { return "NewPlayerSevenDayLayer"; }
};
