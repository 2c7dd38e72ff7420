#pragma once

#include "screens/shops/CurrencyShopLayer.h"

// The guild's shop by itself. Nothing in the game opens it: the hall leads to the shops' common screen.
class GuildShopLayer : public CurrencyShopLayer {
public:
    static GuildShopLayer* create(int guildLevel) { return createRef<GuildShopLayer>(guildLevel); }
    const char* className() const override { return "GuildShopLayer"; }

    using YxLayer::init;
    // Unseen until the server has answered.
    bool init(int level);

private:
    void loadGuildData(const Json::Value& result);
    void initShowElem();

    int guildLevel = 0;
};
