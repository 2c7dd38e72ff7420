// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The settlement that ends every battle.
class BattleSuccessOrDefeatLayer : public PlaceholderPanel {
public:
    static BattleSuccessOrDefeatLayer* create(bool /*defeat*/) { return createRef<BattleSuccessOrDefeatLayer>(); }
    const char* className() const override { return "BattleSuccessOrDefeatLayer"; }
};
