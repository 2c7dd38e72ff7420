// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// Brings the resources up to date and fills the data store.
class AutoUpdateScene : public PlaceholderPanel {
public:
    const char* className() const override { return "AutoUpdateScene"; }
};
