// Placeholder
#pragma once

#include "core/Screen.h"

// The story before a battle.
class RedeScreen : public Screen {
public:
    RedeScreen() : Screen(kStoryScreen) {}
};
