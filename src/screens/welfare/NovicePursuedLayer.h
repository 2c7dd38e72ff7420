#pragma once

#include "core/YxLayer.h"

// Tells a new player of the plan that lets him catch up: until when, and with which goods.
// It gives nothing itself.
class NovicePursuedLayer : public YxLayer {
public:
    static NovicePursuedLayer* create() { return createRef<NovicePursuedLayer>(); }
    const char* className() const override { return "NovicePursuedLayer"; }

    bool init() override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addTexts();
    void addGoods(int goodsId, int amount, const Vec2& place);

    Sprite* bgSprite = nullptr;
};
