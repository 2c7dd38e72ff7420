// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Opens chests, or makes things of fragments.
class SelectNewTreasureLayer : public PlaceholderPanel {
public:
    static SelectNewTreasureLayer* create(int /*goodsId*/, EventDelegate* /*opener*/) {
        return createRef<SelectNewTreasureLayer>();
    }
    const char* className() const override { return "SelectNewTreasureLayer"; }
};
