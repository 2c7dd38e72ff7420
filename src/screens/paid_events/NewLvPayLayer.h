#pragma once

#include "core/YxLayer.h"

// The pack that the server offers for a while after a new level, for real money. It is gone
// before the purchase begins, which shows by itself what comes of it.
class NewLvPayLayer : public YxLayer {
public:
    // The offer as the server tells it: "img" its ground, "goods", "time" left in seconds,
    // "key" the product.
    static NewLvPayLayer* create(Json::Value offer) { return createRef<NewLvPayLayer>(std::move(offer)); }
    const char* className() const override { return "NewLvPayLayer"; }

    using YxLayer::init;
    virtual bool init(Json::Value offer);
    void initControl(Json::Value offer);

private:
    void addGoods(const Json::Value& goods);
    void addButtons(const std::string& key);
    void buy(const std::string& key);

    Sprite* panel = nullptr;
};
