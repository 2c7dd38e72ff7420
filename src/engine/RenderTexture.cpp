/*
 * Draws nodes into a texture and shows it through a child sprite. clear() and render() each open
 * the texture as target and close it again; closing sends the commands.
 */
#include "engine/RenderTexture.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

namespace engine {

RenderTexture* RenderTexture::create(int width, int height) { return createRef<RenderTexture>(width, height); }

bool RenderTexture::init(int width, int height) {
    // createRef() turns this failure into null.
    if (!Node::init() || width <= 0 || height <= 0) return false;
    texture = Texture2D::createTarget(width, height);
    sprite = Sprite::createWithTexture(texture);
    sprite->setAnchorPoint(Vec2(0, 0));
    setContentSize(texture->getContentSize());
    addChild(sprite);
    return true;
}

void RenderTexture::clear(const Color4B& color) {
    Renderer* renderer = Director::getInstance()->getRenderer();
    renderer->pushTarget(texture);
    renderer->clear(color);
    renderer->popTarget();
}

void RenderTexture::render(Node* node) {
    Renderer* renderer = Director::getInstance()->getRenderer();
    renderer->pushTarget(texture);
    // Starts from the identity, so the node's own position counts from the texture's corner.
    node->visit(renderer, Transform(), 0);
    renderer->popTarget();
}

bool RenderTexture::saveToFile(const std::string& path) {
    // May be null, which counts as a failed save.
    const Image* image = texture->readImage();
    return image && image->savePNG(path);
}

} // namespace engine
