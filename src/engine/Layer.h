// Screen-sized nodes.
#pragma once

#include "engine/Node.h"

namespace engine {

// As large as the full design size and placed by its lower left corner. Its touch
// and key operations are called by listeners that a derived class installs.
class Layer : public Node {
public:
    static Layer* create();
    Layer();
    bool init() override;

    virtual bool onTouchBegan(Touch* touch, Event* event);
    virtual void onTouchMoved(Touch* touch, Event* event);
    virtual void onTouchEnded(Touch* touch, Event* event);
    virtual void onTouchCancelled(Touch* touch, Event* event);
    virtual void onKeyPressed(int keyCode, Event* event);
    virtual void onKeyReleased(int keyCode, Event* event);
};

// A layer filled with one colour.
class LayerColor : public Layer {
public:
    static LayerColor* create(const Color4B& color);
    static LayerColor* create(const Color4B& color, float width, float height);
    using Layer::init;
    bool init(const Color4B& color, float width, float height);
    void draw(Renderer* renderer, const Transform& transform, uint32_t flags) override;
};

} // namespace engine
