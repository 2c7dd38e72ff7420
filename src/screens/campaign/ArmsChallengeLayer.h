// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The stages in which each arm proves itself.
class ArmsChallengeLayer : public PlaceholderPanel {
public:
    const char* className() const override { return "ArmsChallengeLayer"; }
};
