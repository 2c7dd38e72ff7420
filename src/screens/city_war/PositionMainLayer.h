// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The official posts and who holds them.
class PositionMainLayer : public PlaceholderPanel {
public:
    static PositionMainLayer* create(EventDelegate*) { return createRef<PositionMainLayer>(); }
    const char* className() const override { return "PositionMainLayer"; }
};
