// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The settings.
class SetLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "SetLayer"; }
};
