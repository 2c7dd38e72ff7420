// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

enum BattleType { kDefensiveWar, kBossWar };

// The map of the defensive war, or of the boss war.
class DefensiveBattleMainLayer : public PlaceholderPanel {
public:
    static DefensiveBattleMainLayer* create(Json::Value) { return createRef<DefensiveBattleMainLayer>(); }
    const char* className() const override { return "DefensiveBattleMainLayer"; }
    static DefensiveBattleMainLayer* create(Json::Value, BattleType) { return createRef<DefensiveBattleMainLayer>(); }
    // After a battle: opens the city again.
    void layerFightBack(int) {}
};
