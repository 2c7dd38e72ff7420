// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The form on which a player proves his real name.
class RealNameAuthenticationLayer : public PlaceholderPanel {
public:
    static RealNameAuthenticationLayer* create(EventDelegate*) { return createRef<RealNameAuthenticationLayer>(); }
    const char* className() const override { return "RealNameAuthenticationLayer"; }
};
