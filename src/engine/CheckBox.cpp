/*
 * Shows a background or, while not bright, a disabled picture if there is one, and a cross while
 * selected. A touch, through onTapped(), and setSelected() change the same flag, and
 * onLookChanged() works out from it and the file names what is visible. Only the touch calls the
 * listener.
 */
#include "engine/CheckBox.h"

namespace engine {

CheckBox* CheckBox::create(const std::string& background, const std::string& cross) {
    CheckBox* box = createRef<CheckBox>();
    if (box) box->loadTextures(background, cross);
    return box;
}

// Indexes for pictures and files alike.
enum { BACKGROUND, CROSS, DISABLED };

bool CheckBox::init() {
    if (!Widget::init()) return false;
    // Not in the order of the numbers: the cross is added last, after both pictures it has to lie
    // on.
    for (int i : {BACKGROUND, DISABLED, CROSS}) {
        pictures[i] = Sprite::create();
        pictures[i]->setAnchorPoint(Vec2(0.5f, 0.5f));
        addOwnChild(pictures[i], 0);
    }
    setTouchEnabled(true);
    onLookChanged();
    return true;
}

void CheckBox::loadTextures(const std::string& background, const std::string& cross, const std::string& disabled) {
    const std::string paths[] = {background, cross, disabled};
    for (int i : {BACKGROUND, CROSS, DISABLED}) {
        files[i] = paths[i];
        // With an empty path the sprite keeps its former texture, but the empty file name hides
        // it.
        if (!paths[i].empty()) pictures[i]->setTexture(paths[i]);
    }
    adapt();
    onLookChanged();
}

void CheckBox::setSelected(bool on) {
    selectedNow = on;
    onLookChanged();
}

// After the touch and click listeners, which still see the former state.
void CheckBox::onTapped(Widget* source) {
    if (source == this) {
        setSelected(!selectedNow);
        if (callback) {
            const RefPtr<Node> keep(this);
            // The listener may set another one while it runs; the copy keeps the running function
            // alive.
            const Callback called = callback;
            called(this, selectedNow ? EventType::SELECTED : EventType::UNSELECTED);
        }
    }
    Widget::onTapped(source);
}

Size CheckBox::getVirtualRendererSize() const {
    return files[BACKGROUND].empty() ? Widget::getVirtualRendererSize() : pictures[BACKGROUND]->getTextureRect().size;
}

// The cross keeps its proportion to the box.
void CheckBox::fitParts() {
    const Size size = getContentSize();
    // A box of 80 by 40 with a background of 40 by 40 scales all three pictures by 2 and 1.
    // Without a background, or where its side is 0, the scale is 1.
    const Size natural = files[BACKGROUND].empty() ? size : pictures[BACKGROUND]->getTextureRect().size;
    for (Sprite* picture : pictures) {
        picture->setPosition(Vec2(size.width / 2, size.height / 2));
        picture->setScale(natural.width > 0 ? size.width / natural.width : 1,
                          natural.height > 0 ? size.height / natural.height : 1);
    }
}

void CheckBox::onLookChanged() {
    // Without a disabled picture the background stays visible.
    const bool showsDisabled = !isBright() && !files[DISABLED].empty();
    pictures[BACKGROUND]->setVisible(!files[BACKGROUND].empty() && !showsDisabled);
    pictures[DISABLED]->setVisible(showsDisabled);
    pictures[CROSS]->setVisible(!files[CROSS].empty() && selectedNow);
    for (Sprite* picture : pictures) shadePart(picture, showsDisabled);
}

void CheckBox::copyFrom(const Widget* widget) {
    const auto* model = static_cast<const CheckBox*>(widget);
    loadTextures(model->files[BACKGROUND], model->files[CROSS], model->files[DISABLED]);
    selectedNow = model->selectedNow;
    // The copy calls the same listener, but passes itself.
    callback = model->callback;
    Widget::copyFrom(model);
}

} // namespace engine
