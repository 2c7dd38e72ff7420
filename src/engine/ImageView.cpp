/*
 * Shows a picture by passing settings on to a Scale9Sprite made in init(). File, part, slicing and
 * flip are also kept here, so that copyFrom() can repeat them on a clone. Each change of texture
 * or part ends in adapt().
 */
#include "engine/ImageView.h"

namespace engine {

ImageView* ImageView::create(const std::string& path) {
    ImageView* view = createRef<ImageView>();
    if (view && !path.empty()) view->loadTexture(path);
    return view;
}

bool ImageView::init() {
    if (!Widget::init()) return false;
    picture = Scale9Sprite::create();
    picture->setScale9Enabled(false);
    picture->setAnchorPoint(Vec2(0, 0));
    addOwnChild(picture, 0);
    return true;
}

void ImageView::loadTexture(const std::string& path) {
    file = path;
    // The part belonged to the previous texture; a new one starts without.
    part = {};
    if (path.empty())
        picture->setTexture(nullptr);
    else
        picture->setTexture(path);
    adapt();
}

void ImageView::loadTexture(Texture2D* texture) {
    file.clear();
    part = {};
    picture->setTexture(texture);
    adapt();
}

void ImageView::setTextureRect(const Rect& rect) {
    part = rect;
    picture->setTexture(picture->getTexture(), rect);
    adapt();
}

void ImageView::setScale9Enabled(bool on) {
    sliced = on;
    picture->setScale9Enabled(on);
    // Slicing is meant for sizes other than the picture's own, so the size stops following the
    // content. Switching slicing off does not undo this.
    if (on) ignoreContentAdaptWithSize(false);
}

void ImageView::setCapInsets(const Rect& insets) { picture->setCapInsets(insets); }

void ImageView::setFlippedX(bool on) {
    flippedX = on;
    picture->setFlippedX(on);
}

Size ImageView::getVirtualRendererSize() const {
    return picture->getTexture() ? picture->getOriginalSize() : Widget::getVirtualRendererSize();
}

void ImageView::fitParts() { picture->setContentSize(getContentSize()); }

void ImageView::onLookChanged() { shadePart(picture); }

void ImageView::copyFrom(const Widget* widget) {
    // The cast requires an ImageView, which createCloned() provides. The texture is taken over
    // directly, not loaded again from the file.
    const auto* model = static_cast<const ImageView*>(widget);
    file = model->file;
    part = model->part;
    picture->setTexture(model->getTexture(), part);
    setScale9Enabled(model->sliced);
    setCapInsets(model->picture->getCapInsets());
    setFlippedX(model->flippedX);
    Widget::copyFrom(model);
}

} // namespace engine
