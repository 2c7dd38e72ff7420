// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The research that strengthens the lord's country.
class GameInteriorLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "GameInteriorLayer"; }
};
