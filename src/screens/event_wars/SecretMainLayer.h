// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The list of the event wars.
class SecretMainLayer : public PlaceholderPanel {
public:
    static SecretMainLayer* create(Json::Value) { return createRef<SecretMainLayer>(); }
    const char* className() const override { return "SecretMainLayer"; }
    // Opens the screen of a kind of event, 2 to 4.
    void setNextLayer(int) {}
};
