// Placeholder
#pragma once

#include "ui/kit/PlaceholderPanel.h"

// Tributes to the guild, and the chests of its vitality.
class GuildTributeLayer : public PlaceholderPanel {
public:
    static GuildTributeLayer* create(const Json::Value& /*hall*/, EventDelegate* /*opener*/) {
        return createRef<GuildTributeLayer>();
    }
    const char* className() const override { return "GuildTributeLayer"; }
};
