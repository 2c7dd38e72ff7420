// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The hunt for crystals.
class SjtbLayer : public PlaceholderPanel {
public:
    static SjtbLayer* create() { return createRef<SjtbLayer>(); }
    const char* className() const override { return "SjtbLayer"; }
};
