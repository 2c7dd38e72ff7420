#pragma once

#include "battle/hud/TalkLayer.h"
#include "battle/view/BattleScreen.h"
#include "battle/view/LabelSprite.h"

inline constexpr int kPlainWar = 201; // it has no story

// Starts the war and hurries through its opening to the player's first command.
inline BattleScreen* openWar(int warId, int battleType) {
    constexpr int kLongestOpening = 3000; // frames
    history->curWarId = warId;
    history->battleType = battleType;
    history->dispatchFunction({{0, 1}, {1, 2}, {2, 3}, {3, 4}});
    BattleScreen* screen = BattleScreen::current();
    for (int frame = 0; screen && frame < kLongestOpening; ++frame) {
        if (Layer* banner = std::exchange(screen->openLayer, nullptr)) banner->removeFromParent();
        screen->talkLayer->setVisible(false);
        screen->tipBox->setVisible(false);
        const bool isFree = screen->controler.state == BattleControler::kFreeCommand;
        screen->controler.Ontimer();
        if (isFree) return screen;
        screen = BattleScreen::current();
    }
    return nullptr;
}
