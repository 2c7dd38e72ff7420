// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The chapter challenge.
class YellowSkyMainLayer : public PlaceholderPanel {
public:
    static YellowSkyMainLayer* create() { return createRef<YellowSkyMainLayer>(); }
    const char* className() const override { return "YellowSkyMainLayer"; }
};
