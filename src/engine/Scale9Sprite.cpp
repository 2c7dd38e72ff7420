/*
 * Draws one part of a texture as a grid of up to nine quads. The insets are stored as given; draw
 * derives the grid anew from the node's size, the texture part and the insets, so a change to them
 * shows with the next drawing. slice works out each axis on its own, and draw pairs each row with
 * each column. Without a texture nothing is drawn.
 */
#include "engine/Scale9Sprite.h"

#include "engine/Director.h"
#include "engine/PicturePart.h"

namespace engine {

namespace {

// One axis: the two ends keep their size, or share what there is; the middle stretches.
struct Slices {
    PictureSpan spans[3];
    int count = 0;
};

// length is the size on the node, the other measures are picture pixels. Ends that together exceed
// length shrink by one factor but still show their full pixels: ends of 20 and 40 in a length of
// 30 are halved to 10 and 20, which leaves the middle no room.
Slices slice(float length, float pixelStart, float pixels, float firstEnd, float lastEnd, float limit) {
    const float ends = firstEnd + lastEnd;
    const float shrink = ends > length && ends > 0 ? length / ends : 1;
    const float from = firstEnd * shrink, to = length - lastEnd * shrink;
    const PictureSpan all[3] = {{0, from, pixelStart, pixelStart + firstEnd},
                                {from, to, pixelStart + firstEnd, pixelStart + pixels - lastEnd},
                                {to, length, pixelStart + pixels - lastEnd, pixelStart + pixels}};
    Slices result;
    // Spans that cut turns down are left out, so count may end below 3.
    for (PictureSpan span : all)
        if (span.cut(limit)) result.spans[result.count++] = span;
    return result;
}

} // namespace

Scale9Sprite* Scale9Sprite::create() { return createRef<Scale9Sprite>(); }

Scale9Sprite* Scale9Sprite::create(const std::string& path) { return create(path, Rect()); }

Scale9Sprite* Scale9Sprite::create(const std::string& path, const Rect& capInsets) {
    return createWithTexture(Director::getInstance()->getTextureCache()->addImage(path), capInsets);
}

Scale9Sprite* Scale9Sprite::createWithTexture(Texture2D* texture, const Rect& capInsets) {
    Scale9Sprite* sprite = create();
    if (sprite) sprite->initWithTexture(texture, Rect(), capInsets);
    return sprite;
}

// Without a frame the sprite comes back with no picture.
Scale9Sprite* Scale9Sprite::createWithSpriteFrame(SpriteFrame* frame, const Rect& capInsets) {
    Scale9Sprite* sprite = create();
    if (sprite && frame) sprite->initWithTexture(frame->getTexture(), frame->getRect(), capInsets);
    return sprite;
}

Scale9Sprite::Scale9Sprite() { setAnchorPoint(Vec2(0.5f, 0.5f)); }

bool Scale9Sprite::init() { return Node::init(); }

bool Scale9Sprite::initWithTexture(Texture2D* value, const Rect& part, const Rect& capInsets) {
    // With the old texture forgotten, setTexture treats the new one as the first and gives the
    // node its size.
    texture = nullptr;
    setTexture(value, part);
    insets = capInsets;
    return true;
}

void Scale9Sprite::setTexture(const std::string& path) {
    setTexture(Director::getInstance()->getTextureCache()->addImage(path));
}

void Scale9Sprite::setTexture(Texture2D* value, const Rect& part) {
    // True again after a null texture was set, so the next picture sets the size anew.
    const bool first = !texture;
    texture = value;
    rect = value && part.size == Size() ? Rect({}, value->getContentSize()) : part;
    if (first && value) setContentSize(rect.size);
}

void Scale9Sprite::setCapInsets(const Rect& value) { insets = value; }

void Scale9Sprite::setScale9Enabled(bool on) { sliced = on; }

void Scale9Sprite::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (!texture) return;
    const Size& size = getContentSize();
    Rect middle({}, rect.size);
    // Only the size decides: insets of zero size count as unset wherever their origin lies.
    if (sliced && insets.size == Size())
        middle = Rect(rect.size.width / 3, rect.size.height / 3, rect.size.width / 3, rect.size.height / 3);
    else if (sliced)
        middle = insets;
    // Each far edge is clamped against the near one, so no end gets a negative size: at a width of
    // 90, insets from 80 to 120 give left 80, right 90 and a last end of 0.
    const float left = std::clamp(middle.getMinX(), 0.0f, rect.size.width);
    const float right = std::clamp(middle.getMaxX(), left, rect.size.width);
    const float top = std::clamp(middle.getMinY(), 0.0f, rect.size.height);
    const float bottom = std::clamp(middle.getMaxY(), top, rect.size.height);
    // Both axes from the top left, as the picture counts.
    const Slices columns = slice(size.width, rect.getMinX(), rect.size.width, left, rect.size.width - right,
                                 static_cast<float>(texture->getPixelsWide()));
    const Slices rows = slice(size.height, rect.getMinY(), rect.size.height, top, rect.size.height - bottom,
                              static_cast<float>(texture->getPixelsHigh()));
    const Color4B color(getDisplayedColor(), getDisplayedOpacity());
    // Flipping maps x to width - x: at a width of 100 the point 20 lands on 80.
    const Transform mirrored =
        transform * Transform{flippedX ? -1.0f : 1.0f,   0, 0, flippedY ? -1.0f : 1.0f, flippedX ? size.width : 0,
                              flippedY ? size.height : 0};
    Shader* shader = Renderer::shaderOf(this);
    for (int row = 0; row < rows.count; ++row) {
        const PictureSpan& y = rows.spans[row];
        // Rows count down from the top, node space counts up: at a height of 100 the row from 0 to
        // 20 becomes 80 to 100, and its pixel ends swap to keep the picture upright.
        const PictureSpan upright{size.height - y.to, size.height - y.from, y.pixelTo, y.pixelFrom};
        for (int column = 0; column < columns.count; ++column) {
            Vertex corners[4];
            buildCorners(columns.spans[column], upright, *texture, color, corners);
            renderer->drawQuad(texture, corners, mirrored, shader);
        }
    }
}

} // namespace engine
