// Placeholder
#pragma once

#include "core/Screen.h"

class BattlefieldInfoLayer;

// The screen of a battle.
class BattleScreen : public Screen {
public:
    BattleScreen() : Screen(kBattleScreen) {}

    BattlefieldInfoLayer* infoLayer = nullptr;
    Layer* mapLayer = nullptr; // of what hangs above the units
};
