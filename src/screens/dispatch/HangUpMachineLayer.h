// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// What the generals gained while the player was away.
class HangUpMachineLayer : public PlaceholderPanel {
public:
    static HangUpMachineLayer* create(EventDelegate*, int, Json::Value) { return createRef<HangUpMachineLayer>(); }
    const char* className() const override { return "HangUpMachineLayer"; }
};
