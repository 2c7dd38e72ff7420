// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The rules of a function of the strengthen page.
class StrengthenPromptLayer : public PlaceholderPanel {
public:
    static StrengthenPromptLayer* create(int /*function*/) { return createRef<StrengthenPromptLayer>(); }
    const char* className() const override { return "StrengthenPromptLayer"; }
};
