#pragma once

#include "battle/view/BattleScreen.h"

// The battle screen is no node, so this one carries its timers.
class onLineShowClass : public Layer {
public:
    static onLineShowClass* create(BattleScreen* screen) { return createRef<onLineShowClass>(screen); }
    bool init(BattleScreen* owner) {
        screen = owner;
        return Layer::init();
    }

    void UpdateOnlineTime(float seconds) { screen->UpdateOnlineTime(seconds); }
    void UpdateCurTime(float seconds) { screen->UpdateCurTime(seconds); }
    void ExitBattleFunc(float) { screen->ExitBattleFunc(); }

private:
    BattleScreen* screen = nullptr;
};
