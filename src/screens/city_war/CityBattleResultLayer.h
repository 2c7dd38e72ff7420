// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Shows how an attack on a strongpoint has ended.
class CityBattleResultLayer : public PlaceholderPanel {
public:
    static CityBattleResultLayer* create() { return createRef<CityBattleResultLayer>(); }
    const char* className() const override { return "CityBattleResultLayer"; }
    void playResult(int) {}
};
