// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

// The first picture: the advice for healthy playing.
class AntiAddictionLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "AntiAddictionLayer"; }
};
