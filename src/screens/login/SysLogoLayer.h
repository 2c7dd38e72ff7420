// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The logo and the login.
class SysLogoLayer : public PlaceholderPanel {
public:
    // skipStates: does not ask for the servers' states again.
    static SysLogoLayer* create(bool) { return createRef<SysLogoLayer>(); }
    const char* className() const override { return "SysLogoLayer"; }
};
