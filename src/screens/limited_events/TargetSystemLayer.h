// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The growth targets.
class TargetSystemLayer : public PlaceholderPanel {
public:
    static TargetSystemLayer* create() { return createRef<TargetSystemLayer>(); }
    const char* className() const override { return "TargetSystemLayer"; }
};
