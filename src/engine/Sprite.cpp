/*
 * Draws a texture, or a rectangle of it, as one quad. The ways of creating a sprite end in the
 * initWithTexture with three arguments, which stores texture, rectangle and turn and gives the
 * node the rectangle's size. Nothing is prepared for drawing: draw calls buildQuad each time, so a
 * changed texture, rectangle, size or flip shows at the next draw.
 */
#include "engine/Sprite.h"

#include "engine/Director.h"
#include "engine/PicturePart.h"

namespace engine {

namespace {

// type_identity_t keeps the arguments out of the deduction, so the types written at the call
// choose the init overload. A sprite whose init fails is released and null comes back.
template <class... Args>
Sprite* make(bool (Sprite::*init)(Args...), std::type_identity_t<Args>... args) {
    Sprite* sprite = new Sprite();
    if ((sprite->*init)(args...)) {
        sprite->autorelease();
        return sprite;
    }
    sprite->release();
    return nullptr;
}

Rect wholeOf(const Texture2D* texture) { return texture ? Rect({}, texture->getContentSize()) : Rect(); }

} // namespace

Sprite* Sprite::create() { return createRef<Sprite>(); }
Sprite* Sprite::create(const std::string& path) { return make<const std::string&>(&Sprite::initWithFile, path); }
Sprite* Sprite::create(const std::string& path, const Rect& rect) {
    return make<const std::string&, const Rect&>(&Sprite::initWithFile, path, rect);
}
Sprite* Sprite::createWithTexture(Texture2D* texture) { return make<Texture2D*>(&Sprite::initWithTexture, texture); }
Sprite* Sprite::createWithTexture(Texture2D* texture, const Rect& rect, bool rotated) {
    return make<Texture2D*, const Rect&, bool>(&Sprite::initWithTexture, texture, rect, rotated);
}
Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame) {
    return make<SpriteFrame*>(&Sprite::initWithSpriteFrame, frame);
}
Sprite* Sprite::createWithSpriteFrameName(const std::string& name) {
    // An unknown name gives a null frame and so an empty sprite, not null.
    return createWithSpriteFrame(SpriteFrameCache::getInstance()->getSpriteFrameByName(name));
}

Sprite::Sprite() { setAnchorPoint(Vec2(0.5f, 0.5f)); }
Sprite::~Sprite() = default;

bool Sprite::init() { return initWithTexture(nullptr, Rect(), false); }

bool Sprite::initWithFile(const std::string& path) {
    return initWithTexture(Director::getInstance()->getTextureCache()->addImage(path));
}

bool Sprite::initWithFile(const std::string& path, const Rect& part) {
    return initWithTexture(Director::getInstance()->getTextureCache()->addImage(path), part, false);
}

bool Sprite::initWithTexture(Texture2D* value) { return initWithTexture(value, wholeOf(value), false); }

bool Sprite::initWithTexture(Texture2D* value, const Rect& part, bool turned) {
    if (!Node::init()) return false;
    texture = value;
    setTextureRect(part, turned, part.size);
    return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame) {
    if (!frame) return init();
    return initWithTexture(frame->getTexture(), frame->getRect(), frame->isRotated());
}

void Sprite::setTexture(Texture2D* value) {
    // The first texture replaces a rectangle and size set before it. After a null texture the next
    // one counts as the first again.
    const bool first = !texture;
    texture = value;
    if (first && value) setTextureRect(wholeOf(value));
}

void Sprite::setTexture(const std::string& path) {
    texture = Director::getInstance()->getTextureCache()->addImage(path);
    setTextureRect(wholeOf(texture));
}

void Sprite::setTextureRect(const Rect& value) { setTextureRect(value, false, value.size); }

// The size need not match the rectangle: a part 50 pixels wide at size 100 is drawn at double
// width.
void Sprite::setTextureRect(const Rect& value, bool turned, const Size& size) {
    rect = value;
    rotated = turned;
    setContentSize(size);
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    // Null keeps the old picture, so an unknown name given to the overload below changes nothing.
    if (!frame) return;
    texture = frame->getTexture();
    setTextureRect(frame->getRect(), frame->isRotated(), frame->getRect().size);
}

void Sprite::setSpriteFrame(const std::string& frameName) {
    setSpriteFrame(SpriteFrameCache::getInstance()->getSpriteFrameByName(frameName));
}

SpriteFrame* Sprite::getSpriteFrame() const {
    return texture ? SpriteFrame::createWithTexture(texture, rect, rotated) : nullptr;
}

bool Sprite::buildQuad(Vertex corners[4]) const {
    if (!texture) return false;
    const Size& size = getContentSize();
    const Color4B color(getDisplayedColor(), getDisplayedOpacity());
    // The upright part: a turned one has its width along the picture's height.
    const float pixelsWide = static_cast<float>(texture->getPixelsWide());
    const float pixelsHigh = static_cast<float>(texture->getPixelsHigh());
    PictureSpan x{0, size.width, rect.getMinX(), rect.getMaxX()};
    PictureSpan y{0, size.height, rect.getMinY(), rect.getMaxY()};
    // A turned part of {{10,20},{30,40}} covers 40 by 30 pixels in the picture: its upright width
    // runs down from pixel 20 to 50, its height to the right from 10 to 50. So x is cut at the
    // picture's height and y at its width.
    if (rotated) {
        x = {0, size.width, rect.getMinY(), rect.getMinY() + rect.size.width};
        y = {0, size.height, rect.getMinX(), rect.getMinX() + rect.size.height};
    }
    // Pixels count from the top, the node from the bottom. A turned part's top is the
    // picture's right side.
    if (!x.cut(rotated ? pixelsHigh : pixelsWide) || !y.cut(rotated ? pixelsWide : pixelsHigh)) return false;
    if (!rotated) {
        // The spans count from the top here: at height 100, a part left from 0 to 30 lies between
        // 70 and 100 in the node.
        const float bottom = size.height - y.to, top = size.height - y.from;
        buildCorners({x.from, x.to, x.pixelFrom, x.pixelTo}, {bottom, top, y.pixelTo, y.pixelFrom}, *texture, color,
                     corners);
    } else {
        // The turned height already counts from the bottom, as the part's bottom is on the
        // picture's left, so y stays as it is. Dividing by the picture's pixels gives texture
        // coordinates from 0 to 1.
        const float up = 1 / pixelsWide, along = 1 / pixelsHigh;
        corners[0] = {x.from, y.from, y.pixelFrom * up, x.pixelFrom * along, color};
        corners[1] = {x.to, y.from, y.pixelFrom * up, x.pixelTo * along, color};
        corners[2] = {x.from, y.to, y.pixelTo * up, x.pixelFrom * along, color};
        corners[3] = {x.to, y.to, y.pixelTo * up, x.pixelTo * along, color};
    }
    for (int i = 0; i < 4; ++i) {
        // Mirrors the positions and leaves the texture coordinates, so a cut part changes sides
        // too: at width 100, 0 to 30 becomes 100 to 70.
        if (flippedX) corners[i].x = size.width - corners[i].x;
        if (flippedY) corners[i].y = size.height - corners[i].y;
    }
    return true;
}

void Sprite::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    Vertex corners[4];
    if (buildQuad(corners)) renderer->drawQuad(texture, corners, transform, Renderer::shaderOf(this), blend);
}

} // namespace engine
