// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// A pack whose rewards come with the player's level.
class SysActivityLayer : public PlaceholderPanel {
public:
    static SysActivityLayer* create(EventDelegate*, std::string) { return createRef<SysActivityLayer>(); }
    const char* className() const override { return "SysActivityLayer"; }
};
