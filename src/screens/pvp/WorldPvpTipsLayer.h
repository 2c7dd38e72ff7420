#pragma once

#include "screens/pvp/WorldPvpClock.h"

// Calls to the cross-server war whoever has no line-up for it yet, while he can still set one.
class WorldPvpTipsLayer : public YxLayer {
public:
    // season: the result of "highGetInfo".
    static WorldPvpTipsLayer* create(Json::Value season) { return createRef<WorldPvpTipsLayer>(season); }
    const char* className() const override { return "WorldPvpTipsLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& season);

private:
    void initShow();
    void goToWar();

    Json::Value season;
    WorldPvpClock clock;
};
