// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The trial tower's cards, of which one is chosen for a slot.
class GameBattleSelectSeidLayer : public PlaceholderPanel {
public:
    static GameBattleSelectSeidLayer* create(int, EventDelegate*, int) {
        return createRef<GameBattleSelectSeidLayer>();
    }
    const char* className() const override { return "GameBattleSelectSeidLayer"; }
    void setCurSeidShow(int) {}
};
