// Placeholder
#pragma once

#include "ui/PlaceholderPanel.h"

class EventDelegate;

// The profile card of a player. The opener hears updateState() when the own face changed.
class PlayerLayer : public PlaceholderPanel {
public:
    static PlayerLayer* create(EventDelegate*, int) { return createRef<PlayerLayer>(); } // kind 0: his own
    const char* className() const override { return "PlayerLayer"; }
    void initData(Json::Value) {}
};
