// Placeholder
#pragma once

#include "core/Screen.h"

class ChoiceBoxLayer;
class MenuBarLayer;
class RedeMenuLayer;

// The story before a battle.
class RedeScreen : public Screen {
public:
    RedeScreen() : Screen(kStoryScreen) {}

    enum State { kRunning = 0, kWalking = 1, kMenu = 3, kStartingBattle = 9 };

    void gameEnding() {}

    int storyState = kRunning;
    std::vector<HistoryActor*> walkers;
    Layer* storyLayer = nullptr; // of its nodes, those below too
    RedeMenuLayer* menuLayer = nullptr;
    MenuBarLayer* menuBar = nullptr;
    ChoiceBoxLayer* choiceBox = nullptr; // while one is open, the script waits
};
