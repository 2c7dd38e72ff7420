#pragma once

#include "core/YxLayer.h"

// Who has received goods of the guild's storehouse, and how many.
class GuildGoodsReceiveLayer : public YxLayer {
public:
    // result: of "allocateRecord".
    static GuildGoodsReceiveLayer* create(int goodsId, const Json::Value& result) {
        return createRef<GuildGoodsReceiveLayer>(goodsId, result);
    }
    const char* className() const override { return "GuildGoodsReceiveLayer"; }
    using YxLayer::init;
    bool init(int goodsId, const Json::Value& result);

private:
    void addReceivers(Sprite* panel, const Json::Value& receivers);
};
