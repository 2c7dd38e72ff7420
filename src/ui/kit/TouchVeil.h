#pragma once

#include "core/YxLayer.h"

// Lies over a screen and keeps all touches from it, until it is removed.
class TouchVeil : public YxLayer {
public:
    static TouchVeil* cover(Node* screen);
    const char* className() const override { return "TouchVeil"; }
};

// For a screen that has sent the player elsewhere: it stays for a second, until the next one is there. Nothing
// on it can be tapped meanwhile, since it would be gone when the answer comes.
void closeBehindNext(Node* screen);
