// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Picks one thing out of a chest.
class SelectTreasureLayer : public PlaceholderPanel {
public:
    static SelectTreasureLayer* create(int /*chestGoodsId*/, EventDelegate* /*opener*/) {
        return createRef<SelectTreasureLayer>();
    }
    const char* className() const override { return "SelectTreasureLayer"; }
    void canUse(bool) {}
};
