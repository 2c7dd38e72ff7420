// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The trial tower.
class GameBattleTrailTowerLayer : public PlaceholderPanel {
public:
    static GameBattleTrailTowerLayer* create(Json::Value) { return createRef<GameBattleTrailTowerLayer>(); }
    const char* className() const override { return "GameBattleTrailTowerLayer"; }
};
