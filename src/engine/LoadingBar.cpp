/*
 * Draws a texture cut off at a percentage. loadTexture and setPercent only store what to show, and
 * draw works out the visible part afresh from percent, direction and the content size, so a change
 * of any of them needs no other call to appear.
 */
#include "engine/LoadingBar.h"

#include "engine/Director.h"
#include "engine/Renderer.h"

namespace engine {

LoadingBar* LoadingBar::create(const std::string& path, float percent) {
    LoadingBar* bar = createRef<LoadingBar>();
    if (!bar) return nullptr;
    if (!path.empty()) bar->loadTexture(path);
    bar->setPercent(percent);
    return bar;
}

bool LoadingBar::init() { return Widget::init(); }

void LoadingBar::loadTexture(const std::string& path) {
    file = path;
    // An empty path drops the texture, after which draw paints nothing and the size comes from
    // Widget.
    texture = path.empty() ? nullptr : Director::getInstance()->getTextureCache()->addImage(path);
    adapt();
}

void LoadingBar::setPercent(float value) {
    // Not a number comes from a maximum of 0: an empty bar.
    percent = std::isnan(value) ? 0 : std::clamp(value, 0.f, 100.f);
}

void LoadingBar::setDirection(Direction value) { direction = value; }

Size LoadingBar::getVirtualRendererSize() const {
    return texture ? texture->getContentSize() : Widget::getVirtualRendererSize();
}

void LoadingBar::draw(Renderer* renderer, const Transform& transform, uint32_t) {
    if (!texture || percent <= 0) return;
    const Size size = getContentSize();
    const float part = percent / 100;
    // The same fractions serve as position and texture coordinate, so the picture is cut and not
    // squeezed. At 25 percent LEFT shows 0 to 0.25 and RIGHT shows 0.75 to 1.
    const float from = direction == Direction::LEFT ? 0 : 1 - part;
    const float to = from + part;
    const Color4B tint(getDisplayedColor(), getDisplayedOpacity());
    // The texture's vertical coordinate runs from 1 at the bottom edge to 0 at the top.
    const Vertex corners[4] = {{from * size.width, 0, from, 1, tint},
                               {to * size.width, 0, to, 1, tint},
                               {from * size.width, size.height, from, 0, tint},
                               {to * size.width, size.height, to, 0, tint}};
    renderer->drawQuad(texture, corners, transform, Renderer::shaderOf(this));
}

void LoadingBar::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const LoadingBar*>(widget);
    file = model->file;
    texture = model->texture;
    percent = model->percent;
    direction = model->direction;
    Widget::copyFrom(model);
}

} // namespace engine
