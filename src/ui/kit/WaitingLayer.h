#pragma once

#include "core/YxLayer.h"

// Keeps the player's hands off while a request is open, under a turning ring. Only
// ITools makes one: for the first of several waits, until the last has ended.
class WaitingLayer : public YxLayer {
public:
    // delayed: blocks touches at once and shows itself only after a second.
    static WaitingLayer* create(bool delayed);
    const char* className() const override { return "WaitingLayer"; }

    using YxLayer::init;
    virtual bool init(bool delayed);
    // Not a screen: neither the layer manager nor the tutorial hears of it.
    void onEnter() override { Layer::onEnter(); }
    void onExit() override { Layer::onExit(); }
    bool onTouchBegan(Touch*, Event*) override { return true; }
    void onTouchMoved(Touch*, Event*) override {}
    void onTouchEnded(Touch*, Event*) override {}

private:
    void initControl();
    void addWaitLayer(float);
    void callBackNull(Ref*) {}

    Menu* blockMenu = nullptr;
};
