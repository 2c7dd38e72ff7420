/*
 * Turns a menu item into a button that listens to touches by itself. A touch that begins on it
 * presses it through selected, moving off releases it through unselected, and lifting the finger
 * while it is still pressed runs the callback set in init. Both ways lead to showState, which
 * derives picture, scale and tint from the pressed and enabled flags. Whatever changes the face's
 * size must go through fitToFace, so that the touch area follows.
 */
#include "ui/kit/Buttons.h"

#include "core/NodeTouches.h"
#include "core/SpriteGray.h"
#include "ui/kit/Taps.h"

namespace {

// The search begins at the node itself and climbs to the root, so a list counts at whatever depth
// the button lies in it.
bool liesInScroller(const Node* node) {
    for (; node; node = node->getParent())
        if (dynamic_cast<const ScrollView*>(node) || dynamic_cast<const ScrollWidget*>(node)) return true;
    return false;
}

} // namespace

PictureButton* addButton(Node* parent, const std::string& name, const ButtonLook& look, const Vec2& place,
                         std::function<void()> onTap) {
    PictureButton* button = createRef<PictureButton>(look, std::move(onTap));
    button->setName(name);
    return uiAdd(parent, button, place, look.anchor);
}

bool PictureButton::init(const ButtonLook& wanted, std::function<void()> onTap) {
    look = wanted;
    // The sound is copied into the callback, so it stays the one that init was given.
    setCallback([sound = look.sound, onTap = std::move(onTap)](Ref*) {
        if (sound != kSilent) PlayEffect(sound);
        if (onTap) onTap();
    });
    Sprite* picture = look.picture.empty() ? Sprite::create() : uiPicture(look.picture);
    shownPicture = look.picture;
    // With neither picture nor size the face is empty until setCaption gives it the size of its
    // text.
    if (look.picture.empty()) picture->setContentSize(look.size);
    picture->setCascadeOpacityEnabled(true);
    picture->setCascadeColorEnabled(true);
    addOwnChild(picture, 0);
    face = picture;
    fitToFace();
    if (!look.captionPicture.empty()) addPicture(face, look.captionPicture, middleOf(face) + look.captionShift);
    if (!look.caption.empty()) setCaption(look.caption);
    listener = listenToTouches(this, true);
    return true;
}

// --- look -----------------------------------------------------------------------

void PictureButton::setPicture(const std::string& path) {
    // Both names change together, so showState won't load the same picture again; it only swaps it
    // if a pressed or disabled one is due.
    look.picture = shownPicture = path;
    uiSetPicture(face, path);
    fitToFace();
    showState();
}

void PictureButton::setCaption(const std::string& text) {
    if (!caption) caption = addLabel(face, "", look.text, {});
    caption->setString(text);
    // The text is the whole button here, so a longer caption also widens the area that can be
    // tapped.
    if (isTextAlone()) face->setContentSize(caption->getContentSize());
    fitToFace();
    showState();
}

// The caption is a child of the face, but may be placed by the button's middle because both have
// just been given the same size.
void PictureButton::fitToFace() {
    setContentSize(face->getContentSize());
    face->setPosition(middleOf(this));
    if (caption) caption->setPosition(middleOf(this) + look.captionShift);
}

void PictureButton::showState() {
    // Disabled wins over pressed. If the picture wanted for the state is missing, the usual one
    // stays, and scale, tint or grey must show the difference.
    const std::string& special = enabled ? look.pressedPicture : look.disabledPicture;
    const bool showsSpecial = (pressed || !enabled) && !special.empty();
    const std::string& picture = showsSpecial ? special : look.picture;
    if (picture != shownPicture) uiSetPicture(face, shownPicture = picture);

    face->setScale(pressed && look.press == Press::shrink ? look.pressedScale : 1);
    if (look.press == Press::tint) {
        if (isTextAlone() && caption)
            caption->setTextColor(Color4B(pressed ? look.tint : look.text.color));
        else
            face->setColor(pressed ? look.tint : Color3B::WHITE);
    }
}

void PictureButton::selected() {
    MenuItem::selected();
    showState();
}

void PictureButton::unselected() {
    MenuItem::unselected();
    showState();
}

void PictureButton::setEnabled(bool on) {
    MenuItem::setEnabled(on);
    showState();
    // A picture of its own already shows the disabled state, so the grey is only for buttons
    // without one.
    if (!look.disabledPicture.empty()) return;
    if (on)
        removeSpriteGrayAndChild(face, -1);
    else
        addSpriteGrayAndChild(face, -1);
}

// --- touches --------------------------------------------------------------------

bool PictureButton::canTake(const Touch* touch) const { return enabled && isVisibleInTree() && isTouched(this, touch); }

bool PictureButton::onTouchBegan(Touch* touch, Event*) {
    // Inside a Menu the menu handles the touch; taking it here as well would run the callback
    // twice.
    if (dynamic_cast<Menu*>(getParent()) || !canTake(touch)) return false;
    // A list must hear of the touch too, to scroll if it becomes a drag.
    listener->setSwallowTouches(!liesInScroller(this));
    selected();
    return true;
}

void PictureButton::onTouchMoved(Touch* touch, Event*) {
    // Outside a list the finger may leave the button and come back to press it again. In a list, a
    // drag releases it for good: pressed is then false, and moving back can't restore it.
    const bool staysPressed = listener->isSwallowTouches() || (pressed && !isDragged(touch));
    if (staysPressed && canTake(touch))
        selected();
    else
        unselected();
}

void PictureButton::onTouchEnded(Touch* touch, Event*) {
    // This must be read before unselected, which ends the press.
    const bool tapped = pressed && canTake(touch);
    unselected();
    if (!tapped) return;
    Director::getInstance()->getEventDispatcher()->claimTouch(listener);
    // Activating comes last because the callback may remove the button, as that of a closing cross
    // does.
    activate();
}

void PictureButton::onExit() {
    // A button that leaves the scene under a finger would otherwise come back still looking
    // pressed.
    unselected();
    MenuItem::onExit();
}
