/*
 * Items that a menu presses, releases and activates. The base class keeps the callback and the
 * enabled and pressed flags, while the variants add what is seen: one switches between up to three
 * images, the other scales a label. Both hold their pictures as own children, so the node tree
 * retains them and the plain pointers here must be emptied when a child goes.
 */
#include "engine/MenuItem.h"

#include "engine/Sprite.h"

namespace engine {

namespace {

// How much a label grows while it is pressed.
constexpr float kPressedLabelScale = 1.2f;

// An empty path gives null, which MenuItemSprite takes as a missing image.
Node* pictureOf(const std::string& path) { return path.empty() ? nullptr : Sprite::create(path); }

} // namespace

MenuItem* MenuItem::create(Callback callback) { return createRef<MenuItem>(std::move(callback)); }

// Menu places items by their centres when it aligns them, which relies on this anchor.
MenuItem::MenuItem() { setAnchorPoint(0.5f, 0.5f); }

bool MenuItem::init(Callback value) {
    callback = std::move(value);
    return true;
}

void MenuItem::selected() { pressed = true; }

void MenuItem::unselected() { pressed = false; }

void MenuItem::activate() {
    if (!enabled || !callback) return;
    // The callback may remove the item from its menu, which could otherwise destroy it during the
    // call.
    const RefPtr<MenuItem> keep(this);
    // A copy is called, so that the callback may replace itself through setCallback while it runs.
    const Callback called = callback;
    called(this);
}

void MenuItem::setEnabled(bool value) {
    enabled = value;
    if (!value) pressed = false;
}

// --- images -------------------------------------------------------------------

MenuItemSprite* MenuItemSprite::create(Node* normal, Node* selected, Callback callback) {
    return create(normal, selected, nullptr, std::move(callback));
}

MenuItemSprite* MenuItemSprite::create(Node* normal, Node* selected, Node* disabled, Callback callback) {
    return createRef<MenuItemSprite>(normal, selected, disabled, std::move(callback));
}

bool MenuItemSprite::init(Node* normalImage, Node* selectedNode, Node* disabledImage, Callback value) {
    if (!MenuItem::init(std::move(value))) return false;
    setNormalImage(normalImage);
    setSelectedImage(selectedNode);
    setDisabledImage(disabledImage);
    return true;
}

void MenuItemSprite::setNormalImage(Node* image) {
    replace(normal, image);
    // Taking the normal image away leaves the last size, and with it the area that can be tapped.
    if (image) setContentSize(image->getContentSize());
}

void MenuItemSprite::setSelectedImage(Node* image) { replace(selectedImage, image); }

void MenuItemSprite::setDisabledImage(Node* image) { replace(disabled, image); }

void MenuItemSprite::replace(Node*& slot, Node* image) {
    if (slot == image) return;
    // The slot is emptied first, so that code run by the removal no longer finds the old image in
    // it.
    if (Node* old = std::exchange(slot, nullptr)) old->removeFromParent();
    if (image) {
        image->setAnchorPoint(0, 0);
        image->setPosition(0, 0);
        addOwnChild(image, 0);
        // Filled only after the child is added. If the image came from another slot of this item,
        // adding it first detaches it, and onChildrenChanged empties every slot whose image has no
        // parent here; a slot filled earlier would be emptied too.
        slot = image;
    }
    // Applies the current look again, so a new image is shown or hidden to match it.
    show(look);
}

// An image that the game took out is no longer one of the item's.
void MenuItemSprite::onChildrenChanged() {
    for (Node** slot : {&normal, &selectedImage, &disabled}) {
        if (*slot && (*slot)->getParent() != this) *slot = nullptr;
    }
}

// Images are hidden past the operation that the game may have overridden.
void MenuItemSprite::show(Look value) {
    look = value;
    Node* wanted = value == Look::SELECTED ? selectedImage : value == Look::DISABLED ? disabled : normal;
    // A missing selected image also falls back to the normal one, so a press then changes nothing
    // visible.
    if (!wanted) wanted = normal;
    for (Node* image : {normal, selectedImage, disabled}) {
        if (image) image->Node::setVisible(image == wanted);
    }
}

void MenuItemSprite::selected() {
    MenuItem::selected();
    show(Look::SELECTED);
}

// Shows the normal look even on a disabled item, which is why Menu calls it for enabled items
// only.
void MenuItemSprite::unselected() {
    MenuItem::unselected();
    show(Look::NORMAL);
}

void MenuItemSprite::setEnabled(bool value) {
    MenuItem::setEnabled(value);
    // Enabling always goes back to the normal look, even if the item was pressed.
    show(value ? Look::NORMAL : Look::DISABLED);
}

MenuItemImage* MenuItemImage::create(const std::string& normal, const std::string& selected, Callback callback) {
    return create(normal, selected, "", std::move(callback));
}

MenuItemImage* MenuItemImage::create(const std::string& normal, const std::string& selected,
                                     const std::string& disabled, Callback callback) {
    return createRef<MenuItemImage>(pictureOf(normal), pictureOf(selected), pictureOf(disabled), std::move(callback));
}

// --- labels -------------------------------------------------------------------

MenuItemLabel* MenuItemLabel::create(Node* label, Callback callback) {
    return createRef<MenuItemLabel>(label, std::move(callback));
}

bool MenuItemLabel::init(Node* node, Callback value) {
    if (!MenuItem::init(std::move(value))) return false;
    setLabel(node);
    return true;
}

void MenuItemLabel::setLabel(Node* node) {
    if (label == node) return;
    if (Node* old = std::exchange(label, nullptr)) old->removeFromParent();
    // Without a new label the item keeps its last size.
    if (!node) return;
    node->setAnchorPoint(0, 0);
    node->setPosition(0, 0);
    addOwnChild(node, 0);
    label = node;
    setContentSize(node->getContentSize());
}

// Does nothing unless the label is a Label; otherwise the size follows the new text, so the area
// that can be tapped grows or shrinks with it.
void MenuItemLabel::setString(const std::string& text) {
    auto* shown = dynamic_cast<Label*>(label);
    if (!shown) return;
    shown->setString(text);
    setContentSize(shown->getContentSize());
}

void MenuItemLabel::selected() {
    // A second call while pressed must not take the grown scale for the resting one. An item at
    // 0.5 grows to 0.6; recording 0.6 would leave it too large after release.
    if (!pressed) {
        restingScale = {getScaleX(), getScaleY()};
        Node::setScale(restingScale.x * kPressedLabelScale, restingScale.y * kPressedLabelScale);
    }
    MenuItem::selected();
}

void MenuItemLabel::unselected() {
    // Without a press restingScale may be out of date, and applying it would undo a scale set
    // since.
    if (pressed) Node::setScale(restingScale.x, restingScale.y);
    MenuItem::unselected();
}

} // namespace engine
