// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Where the defence and boss wars begin.
class BossWithDefensiveLayer : public PlaceholderPanel {
public:
    static BossWithDefensiveLayer* create() { return createRef<BossWithDefensiveLayer>(); }
    const char* className() const override { return "BossWithDefensiveLayer"; }
};
