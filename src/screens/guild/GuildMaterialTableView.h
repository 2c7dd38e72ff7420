// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The guild's storehouse.
class GuildMaterialTableView : public PlaceholderPanel {
public:
    static GuildMaterialTableView* create() { return createRef<GuildMaterialTableView>(); }
    const char* className() const override { return "GuildMaterialTableView"; }
};
