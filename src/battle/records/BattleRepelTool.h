// Placeholder
#pragma once

// Plays a recorded battle.
class BattleRepelTool {
public:
    void loadJson(Json::Value) {}
    int getIsFirstRandom() const { return 0; }
};
