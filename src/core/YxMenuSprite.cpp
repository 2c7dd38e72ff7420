/*
 * Turns a node into a button by following each touch from its start to its end. The listener
 * claims touches that miss the picture too, so the flag pressed tells whether the current one
 * began on it. Moving too far or off the picture clears the flag, and a touch that ends with the
 * flag still set calls back.
 */
#include "core/YxMenuSprite.h"

#include "core/NodeTouches.h"

YxMenuSprite* YxMenuSprite::create(Node* sprite, Callback callback, float pressScale) {
    return createRef<YxMenuSprite>(sprite, std::move(callback), pressScale);
}

YxMenuSprite::YxMenuSprite() : touchListener(listenToTouches(this, false)) {}

YxMenuSprite::~YxMenuSprite() { Director::getInstance()->getEventDispatcher()->removeListener(touchListener); }

bool YxMenuSprite::init(Node* sprite, Callback value, float scale) {
    if (!sprite || !Sprite::init()) return false;
    displaySprite = sprite;
    callback = std::move(value);
    pressScale = scale;
    // The child list keeps the picture alive, as displaySprite is a weak reference.
    addChild(sprite);
    return true;
}

void YxMenuSprite::setCallback(Callback value) {
    callback = std::move(value);
    if (!displaySprite) displaySprite = this;
}

bool YxMenuSprite::isOnPicture(const Touch* touch) const {
    const Vec2 point = convertTouchToNodeSpace(touch);
    // The point is in this node's own space, while its bounding box would be in the parent's. A
    // child's bounding box is in this space, so it can be used as it is.
    if (displaySprite.get() == this) return Rect(Vec2(), getContentSize()).containsPoint(point);
    return displaySprite->getBoundingBox().containsPoint(point);
}

bool YxMenuSprite::onTouchBegan(Touch* touch, Event*) {
    if (!displaySprite || !isVisible() || !displaySprite->isVisible() || !isOnPicture(touch)) return true;
    // When the menu sprite is its own picture, this reaches the overridden setScale and the node
    // does not change its size.
    displaySprite->setScale(pressScale);
    pressed = true;
    return true;
}

void YxMenuSprite::onTouchMoved(Touch* touch, Event*) {
    if (!pressed) return;
    const Vec2 way = touch->getLocation() - touch->getStartLocation();
    const bool near = std::abs(way.x) <= maxOffsetX && std::abs(way.y) <= maxOffsetY;
    // Once let go, the press does not come back when the finger returns to the picture.
    if (!near || !displaySprite || !isOnPicture(touch)) letGo();
}

void YxMenuSprite::onTouchEnded(Touch*, Event*) {
    if (!pressed) return;
    // The copy keeps the function alive while it runs, even if it calls setCallback and replaces
    // the member.
    const Callback present = callback;
    if (present) present(this);
    letGo();
}

void YxMenuSprite::onTouchCancelled(Touch*, Event*) {
    if (pressed) letGo();
}

void YxMenuSprite::letGo() {
    if (displaySprite) displaySprite->setScale(1);
    pressed = false;
}
