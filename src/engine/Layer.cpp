/*
 * Gives the screen-sized layer its size and its empty touch and key operations, and draws the
 * filled one. The fill is kept as the node's own colour and opacity, so tints and fades that reach
 * the node reach the fill.
 */
#include "engine/Layer.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

namespace engine {

Layer* Layer::create() { return createRef<Layer>(); }

Layer::Layer() {
    setAnchorPoint(0.5f, 0.5f);
    // The anchor in the middle then serves scaling and turning, while the position still means the
    // lower left corner.
    setIgnoreAnchorPointForPosition(true);
    Node::setContentSize(Director::getInstance()->getWinSize());
}

bool Layer::init() { return true; }

// A plain layer declines each touch; a derived class has to override this to take one.
bool Layer::onTouchBegan(Touch*, Event*) { return false; }
void Layer::onTouchMoved(Touch*, Event*) {}
void Layer::onTouchEnded(Touch*, Event*) {}
void Layer::onTouchCancelled(Touch*, Event*) {}
void Layer::onKeyPressed(int, Event*) {}
void Layer::onKeyReleased(int, Event*) {}

LayerColor* LayerColor::create(const Color4B& color) {
    const Size size = Director::getInstance()->getWinSize();
    return create(color, size.width, size.height);
}

LayerColor* LayerColor::create(const Color4B& color, float width, float height) {
    return createRef<LayerColor>(color, width, height);
}

bool LayerColor::init(const Color4B& color, float width, float height) {
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    // Replaces the full design size that the constructor has set.
    setContentSize({width, height});
    return true;
}

void LayerColor::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    const uint8_t alpha = getDisplayedOpacity();
    if (alpha > 0) renderer->drawRect({{}, getContentSize()}, Color4B(getDisplayedColor(), alpha), transform);
}

} // namespace engine
