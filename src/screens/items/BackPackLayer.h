// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// What the player carries.
class BackPackLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "BackPackLayer"; }
};
