// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The battles that the player's cities have seen.
class CityBattleRecordsLayer : public PlaceholderPanel {
public:
    static CityBattleRecordsLayer* create(Json::Value) { return createRef<CityBattleRecordsLayer>(); }
    const char* className() const override { return "CityBattleRecordsLayer"; }
};
