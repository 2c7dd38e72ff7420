// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The game's own login and registration. The opener hears updateState() once the player is logged in.
class EnterLayer : public PlaceholderPanel {
public:
    static EnterLayer* create(EventDelegate*) { return createRef<EnterLayer>(); }
    const char* className() const override { return "EnterLayer"; }
};
