// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Lets the player choose what his chests hold; the delegate hears the choices.
class SelectAllTreasureLayer : public PlaceholderPanel {
public:
    static SelectAllTreasureLayer* create(std::map<int, int>, EventDelegate*) {
        return createRef<SelectAllTreasureLayer>();
    }
    const char* className() const override { return "SelectAllTreasureLayer"; }
};
