#pragma once

#include "core/YxLayer.h"

// Shows what a chest holds that can't be opened yet. A tap on an item tells about it, one beside the panel closes it.
class GuildTributeBoxLayer : public YxLayer {
public:
    // goods: id to count.
    static GuildTributeBoxLayer* create(const std::map<int, int>& goods) {
        return createRef<GuildTributeBoxLayer>(goods);
    }
    const char* className() const override { return "GuildTributeBoxLayer"; }
    using YxLayer::init;
    bool init(const std::map<int, int>& goods);
};
