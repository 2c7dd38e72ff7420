#pragma once

#include "core/YxLayer.h"

// What the guild's boss wars have brought the player since he last looked, by war. The goods are
// his already.
class GuildBossWarRewardLayer : public YxLayer {
public:
    static GuildBossWarRewardLayer* create(const Json::Value& bossGoods) {
        return createRef<GuildBossWarRewardLayer>(bossGoods);
    }
    const char* className() const override { return "GuildBossWarRewardLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& bossGoods);
};
