#pragma once

#include "core/YxLayer.h"

// The base of the month event's screens: a layout over the blurred game. Both fade in when the
// screen opens, and out when it closes.
class EventScreen : public YxLayer {
public:
    void onEnter() override {
        YxLayer::onEnter();
        runFadeInAction(bg);
        runFadeInAction(blurBackground);
    }

protected:
    void close() {
        runFadeOutAction(bg, true);
        runFadeOutAction(blurBackground, true);
    }

    Node* bg = nullptr; // in the layout
};
