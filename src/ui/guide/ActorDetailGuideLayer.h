#pragma once

#include "core/YxLayer.h"

// Explains a screen with a picture, chosen by a number. Some lie in a frame and close at
// any tap, the others at a tap on the picture itself; long rules scroll in their frame.
// The first two of the main page say that they close, in the event "LAYER_CLOSE".
class ActorDetailGuideLayer : public YxLayer, public ScrollViewDelegate {
public:
    static ActorDetailGuideLayer* create(int kind);
    const char* className() const override { return "ActorDetailGuideLayer"; }

    using YxLayer::init;
    virtual bool init(int kind);
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch*, Event*) override {}
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addRules(const char* titleKey, const char* path);
    bool closesAt(const Touch* touch) const;
    void close();

    Sprite* picture = nullptr; // what a tap must hit; of rules the frame
    bool closeArmed = false;
    int kind = 0;
    Vec2 centre;
};
