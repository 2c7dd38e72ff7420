// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The handbook of all items.
class NewBookListLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "NewBookListLayer"; }
};
