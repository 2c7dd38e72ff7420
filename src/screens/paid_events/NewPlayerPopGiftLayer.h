// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// A pack offered to new players.
class NewPlayerPopGiftLayer : public PlaceholderPanel {
public:
    static NewPlayerPopGiftLayer* create(int) { return createRef<NewPlayerPopGiftLayer>(); }
    const char* className() const override { return "NewPlayerPopGiftLayer"; }
};
