// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The campaign's chapters and their stages.
class WarSelectLayer : public PlaceholderPanel {
public:
    static WarSelectLayer* create(int) { return createRef<WarSelectLayer>(); }
    const char* className() const override { return "WarSelectLayer"; }
};
