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

    Layer* storyLayer = nullptr; // of its nodes, those below too
    RedeMenuLayer* menuLayer = nullptr;
    MenuBarLayer* menuBar = nullptr;
    ChoiceBoxLayer* choiceBox = nullptr; // while one is open, the script waits
};
