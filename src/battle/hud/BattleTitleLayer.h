// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Covers the screen while a battle is set up.
class BattleTitleLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "BattleTitleLayer"; }
};
