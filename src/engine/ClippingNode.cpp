/*
 * Draws its children only inside the shape of a stencil, or only outside it when inverted. visit()
 * pushes a clip, draws like any node and pops the clip again. The stencil is not drawn as a child,
 * so entering, leaving and visiting are passed on to it by hand.
 */
#include "engine/ClippingNode.h"

#include "engine/DrawNode.h"
#include "engine/Layer.h"
#include "engine/Renderer.h"
#include "engine/Sprite.h"

namespace engine {

namespace {

// Whether a stencil is nothing but a filled rectangle, which needs no stencil buffer.
bool isPlainRect(const Node* node, Rect* rect) {
    if (!node->isVisible() || node->getChildrenCount() > 0) return false;
    *rect = Rect({}, node->getContentSize());
    if (dynamic_cast<const LayerColor*>(node)) return true;
    if (const auto* shape = dynamic_cast<const DrawNode*>(node)) return shape->isOneRect(rect);
    const auto* sprite = dynamic_cast<const Sprite*>(node);
    if (!sprite || !sprite->getTexture() || !sprite->getTexture()->isOpaque()) return false;
    // A part that starts at 60 and is 8 wide ends at 68; in a texture of 64 that is no plain
    // rectangle, and the mask is used.
    const Rect& part = sprite->getTextureRect();
    return part.getMinX() >= 0 && part.getMinY() >= 0 && part.getMaxX() <= sprite->getTexture()->getPixelsWide() &&
           part.getMaxY() <= sprite->getTexture()->getPixelsHigh();
}

} // namespace

ClippingNode* ClippingNode::create() { return createRef<ClippingNode>(); }

ClippingNode* ClippingNode::create(Node* stencil) {
    ClippingNode* node = create();
    if (node) node->setStencil(stencil);
    return node;
}

ClippingNode::~ClippingNode() = default;

void ClippingNode::setStencil(Node* node) {
    if (stencil == node) return;
    // Keeps the old stencil alive until its onExit is done, as the assignment may drop the last
    // hold on it.
    const RefPtr<Node> former = stencil;
    stencil = node;
    if (former && former->isRunning()) former->onExit();
    if (stencil && isRunning()) stencil->onEnter();
}

void ClippingNode::onEnter() {
    Node::onEnter();
    if (stencil) stencil->onEnter();
}

void ClippingNode::onExit() {
    if (stencil) stencil->onExit();
    Node::onExit();
}

void ClippingNode::visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) {
    if (!isVisible()) return;
    if (!stencil) {
        // No stencil is an empty shape: nothing lies inside it, everything outside.
        if (inverted) Node::visit(renderer, parentTransform, flags);
        return;
    }
    // Drawing the children may change the stencil; this one lives until the clip is popped.
    const RefPtr<Node> mask = stencil;
    const Transform transform = parentTransform * getNodeToParentTransform();
    Rect rect;
    // What lies outside a rectangle is no rectangle, so inverted needs the mask. The rectangle
    // gets the stencil's own transform here, while visit() adds it by itself.
    if (!inverted && isPlainRect(mask, &rect))
        renderer->pushClipRect(rect, transform * mask->getNodeToParentTransform());
    else
        renderer->pushClipMask([&] { mask->visit(renderer, transform, flags); }, alphaThreshold, inverted);
    Node::visit(renderer, parentTransform, flags);
    renderer->popClip();
}

} // namespace engine
