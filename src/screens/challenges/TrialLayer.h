// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The trials, floor by floor, with who passed them first.
class TrialLayer : public PlaceholderPanel {
public:
    static TrialLayer* create() { return createRef<TrialLayer>(); }
    const char* className() const override { return "TrialLayer"; }
};
