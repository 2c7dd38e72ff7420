// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The stages of one arm's challenge.
class ArmsChallengeInfoLayer : public PlaceholderPanel {
public:
    static ArmsChallengeInfoLayer* create(int /*mapId*/) { return createRef<ArmsChallengeInfoLayer>(); }
    const char* className() const override { return "ArmsChallengeInfoLayer"; }
};
