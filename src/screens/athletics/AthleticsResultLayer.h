// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Covers the screen while an athletics fight is decided; with a result, lists past fights.
class AthleticsResultLayer : public PlaceholderPanel {
public:
    static AthleticsResultLayer* create() { return createRef<AthleticsResultLayer>(); }
    static AthleticsResultLayer* create(Json::Value) { return create(); }
    const char* className() const override { return "AthleticsResultLayer"; }
    void playResult(int /*won*/, Json::Value /*fight*/) {}
};
