#pragma once

#include "core/YxLayer.h"

// The way into the page of pay methods: a picture to tap. A tap beside it closes it. Nothing
// in the game opens it.
class BuyGoldLayer : public YxLayer {
public:
    static BuyGoldLayer* create() { return createRef<BuyGoldLayer>(); }
    const char* className() const override { return "BuyGoldLayer"; }

    bool init() override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    Sprite* entry = nullptr;
    bool beganInside = false;
};

// A sample order with two ways to pay. Neither starts a payment: real ones go through PaymentTool.
class BuyGoldPayLayer : public YxLayer {
public:
    static BuyGoldPayLayer* create() { return createRef<BuyGoldPayLayer>(); }
    const char* className() const override { return "BuyGoldPayLayer"; }

    bool init() override;
};
