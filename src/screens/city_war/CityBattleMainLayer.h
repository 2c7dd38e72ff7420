// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The map of the city war.
class CityBattleMainLayer : public PlaceholderPanel {
public:
    static CityBattleMainLayer* create(Json::Value) { return createRef<CityBattleMainLayer>(); }
    const char* className() const override { return "CityBattleMainLayer"; }
};
