// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The list of achievements.
class AchievementTableView : public PlaceholderPanel {
public:
    static AchievementTableView* create() { return createRef<AchievementTableView>(); }
    const char* className() const override { return "AchievementTableView"; }
};
