// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// The guild's missions of the day.
class GuildMissionTableView : public PlaceholderPanel {
public:
    static GuildMissionTableView* create(int /*guildLevel*/) { return createRef<GuildMissionTableView>(); }
    const char* className() const override { return "GuildMissionTableView"; }
};
