// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The city, from which everything else opens.
class GameMainPage : public PlaceholderPanel {
public:
    const char* className() const override { return "GameMainPage"; }
    void setAchRemindVisible(bool) {}
};
