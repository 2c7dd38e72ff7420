// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The guild's boss war, over the screen that opened it.
class GuildFBListLayer : public PlaceholderPanel {
public:
    static GuildFBListLayer* create(Json::Value, EventDelegate*) { return createRef<GuildFBListLayer>(); }
    const char* className() const override { return "GuildFBListLayer"; }
};
