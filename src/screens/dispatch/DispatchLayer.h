// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The missions on which generals are sent out.
class DispatchLayer : public PlaceholderPanel {
public:
    static DispatchLayer* create(Json::Value) { return createRef<DispatchLayer>(); }
    const char* className() const override { return "DispatchLayer"; }
};
