// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Tells that the city war begins soon.
class CityBattlePromptMessageLayer : public PlaceholderPanel {
public:
    static CityBattlePromptMessageLayer* create() { return createRef<CityBattlePromptMessageLayer>(); }
    const char* className() const override { return "CityBattlePromptMessageLayer"; }
};
