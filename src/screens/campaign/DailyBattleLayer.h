// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The stages of one kind of daily map.
class DailyBattleLayer : public PlaceholderPanel {
public:
    static DailyBattleLayer* create(int, int) { return createRef<DailyBattleLayer>(); }
    const char* className() const override { return "DailyBattleLayer"; }
};
