#pragma once

#include "core/Geometry.h"
#include "core/YxLayer.h"

// The lowest layer of the one scene: it drives the kernel once a frame, shows what the
// full screens paint, and hands them the touches that no screen or dialog above it took.
// A touch that rests for 19 frames is a long press.
class ChessLayer : public YxLayer {
public:
    static ChessLayer* create() { return createRef<ChessLayer>(); }
    const char* className() const override { return "ChessLayer"; }

    bool init() override;
    void update(float delta) override;
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

private:
    // One chat message a frame goes to the listeners of "NET_MESSAGE_EVENT", who copy it.
    static void postNetMessage();
    DPoint pointOf(const Touch* touch) const;
};
