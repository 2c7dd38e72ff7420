// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The handbook of all items.
class NewBookListLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "NewBookListLayer"; }
};
