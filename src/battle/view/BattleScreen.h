// Placeholder
#pragma once

#include "battle/flow/BattleControler.h"
#include "core/EventDelegate.h"
#include "core/Screen.h"

class BattlefieldInfoLayer;
class ChoiceBoxLayer;
class LabelSprite;

// The screen of a battle.
class BattleScreen : public Screen, public EventDelegate {
public:
    BattleScreen() : Screen(kBattleScreen) {}

    void nextRound() {} // asks whether to end the round
    // The clock of a turn that must end in time.
    void endTime() {}
    void startTime() {}

    BattleControler controler;
    BattlefieldInfoLayer* infoLayer = nullptr;
    Layer* mapLayer = nullptr;           // of what hangs above the units
    ChoiceBoxLayer* choiceBox = nullptr; // while one is open, battle and script wait
    LabelSprite* tipBox = nullptr;
};
