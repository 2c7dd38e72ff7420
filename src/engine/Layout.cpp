/*
 * Draws a panel's background and places its children in a row or a column. Changes only clear a
 * flag, and the next visit lays the children out once before anything is drawn. The picture is not
 * a child: draw() hands it the panel's size, tint and opacity and visits it directly.
 */
#include "engine/Layout.h"

#include "engine/Renderer.h"

namespace engine {

Layout* Layout::create() { return createRef<Layout>(); }

Layout::Layout() { setAnchorPoint(Vec2(0, 0)); }

Layout::~Layout() = default;

bool Layout::init() { return Widget::init(); }

void Layout::setLayoutType(Type value) {
    type = value;
    placed = false;
}

void Layout::settle() {
    if (!placed) forceDoLayout();
}

void Layout::setBackGroundColor(const Color3B& color, uint8_t opacity) { background = Color4B(color, opacity); }

void Layout::removeBackGroundColor() { background = {}; }

Scale9Sprite* Layout::ensureImage() {
    // Made on first need, so Scale9 and insets may be set before a path; draw() shows no picture
    // until there is one.
    if (image) return image;
    image = Scale9Sprite::create();
    image->setScale9Enabled(false);
    image->setAnchorPoint(Vec2(0, 0));
    return image;
}

void Layout::setBackGroundImage(const std::string& path) {
    if (path.empty()) return removeBackGroundImage();
    imageFile = path;
    ensureImage()->setTexture(path);
    onLookChanged();
}

void Layout::setBackGroundImageScale9Enabled(bool on) { ensureImage()->setScale9Enabled(on); }

void Layout::setBackGroundImageCapInsets(const Rect& insets) { ensureImage()->setCapInsets(insets); }

void Layout::removeBackGroundImage() {
    imageFile.clear();
    // Scale9 and insets go with the sprite and must be set again for a later picture.
    image = nullptr;
}

void Layout::forceDoLayout() {
    // Set for ABSOLUTE too, or settle() would come back at every visit.
    placed = true;
    if (type == Type::ABSOLUTE) return;
    float x = 0, y = getContentSize().height;
    for (Node* child : getChildren()) {
        const Size size = child->getContentSize();
        const Vec2 anchor = child->getAnchorPoint();
        if (type == Type::VERTICAL) y -= size.height;
        const float bottom = type == Type::VERTICAL ? y : y - size.height;
        // In a panel 100 high, a column of heights 30 and 20 has its bottoms at 70 and 50; a row
        // hangs from the top edge. The anchor is added so that any anchor gives the same place.
        // Hidden children take up room too, and scale is not counted.
        child->setPosition(Vec2(x + anchor.x * size.width, bottom + anchor.y * size.height));
        if (type == Type::HORIZONTAL) x += size.width;
    }
}

void Layout::visit(Renderer* renderer, const Transform& parentTransform, uint32_t flags) {
    if (!isVisible()) return;
    settle();
    if (!clipping) return Widget::visit(renderer, parentTransform, flags);
    // The rectangle is in the panel's own coordinates and so needs its full transform. Each push
    // must meet its pop, or later nodes would be clipped as well.
    renderer->pushClipRect(Rect({}, getContentSize()), parentTransform * getNodeToParentTransform());
    Widget::visit(renderer, parentTransform, flags);
    renderer->popClip();
}

void Layout::draw(Renderer* renderer, const Transform& transform, uint32_t flags) {
    const uint8_t opacity = getDisplayedOpacity();
    if (background.a > 0 && opacity > 0) {
        const Color3B tint = getDisplayedColor();
        const auto times = [](int a, int b) { return static_cast<uint8_t>(a * b / 255); };
        renderer->drawRect(Rect({}, getContentSize()),
                           Color4B(times(background.r, tint.r), times(background.g, tint.g),
                                   times(background.b, tint.b), times(background.a, opacity)),
                           transform);
    }
    if (!image || imageFile.empty()) return;
    image->setContentSize(getContentSize());
    image->setOpacity(opacity);
    image->setColor(getDisplayedColor());
    image->visit(renderer, transform, flags);
}

// Without clipping, children may be touched outside the panel's edges.
bool Layout::opensTouchesAt(const Vec2& world) const { return !clipping || hitTest(world); }

void Layout::onLookChanged() {
    if (image) shadePart(image);
}

void Layout::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const Layout*>(widget);
    clipping = model->clipping;
    type = model->type;
    background = model->background;
    if (model->image) {
        // The setters give the copy a sprite of its own. The path comes first, because an empty
        // one removes the sprite and with it the other two settings.
        setBackGroundImage(model->imageFile);
        setBackGroundImageScale9Enabled(model->image->isScale9Enabled());
        setBackGroundImageCapInsets(model->image->getCapInsets());
    }
    Widget::copyFrom(model);
}

} // namespace engine
