#pragma once

#include "core/YxLayer.h"

// The player's latest fights in the city war.
class CityBattleRecordsLayer : public YxLayer {
public:
    // result: that of "getCityWarRecord".
    static CityBattleRecordsLayer* create(Json::Value result) { return createRef<CityBattleRecordsLayer>(result); }
    const char* className() const override { return "CityBattleRecordsLayer"; }
    using YxLayer::init;
    bool init(const Json::Value& result);

private:
    void initControl(const Json::Value& result);
};
