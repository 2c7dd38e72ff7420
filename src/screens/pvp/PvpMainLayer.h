// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The arena (0) or the glorious war (1).
class PvpMainLayer : public PlaceholderPanel {
public:
    static PvpMainLayer* create(Json::Value, int) { return createRef<PvpMainLayer>(); }
    const char* className() const override { return "PvpMainLayer"; }
};
