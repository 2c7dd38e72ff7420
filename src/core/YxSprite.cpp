/*
 * Listens to touches from construction until closeTouchFun or destruction, with empty handlers for
 * subclasses to fill.
 */
#include "core/YxSprite.h"

#include "core/NodeTouches.h"

YxSprite::YxSprite() : touchListener(listenToTouches(this, false)) {}

YxSprite::~YxSprite() { closeTouchFun(); }

// Claiming the touch is what brings the later move, end and cancel events here.
bool YxSprite::onTouchBegan(Touch*, Event*) { return true; }
void YxSprite::onTouchMoved(Touch*, Event*) {}
void YxSprite::onTouchEnded(Touch*, Event*) {}
void YxSprite::onTouchCancelled(Touch*, Event*) {}

void YxSprite::setSwallow(bool on) {
    if (touchListener) touchListener->setSwallowTouches(on);
}

void YxSprite::closeTouchFun() {
    if (touchListener) Director::getInstance()->getEventDispatcher()->removeListener(touchListener);
    // Null marks the listener as gone, so setSwallow and the destructor's second call do nothing.
    touchListener = nullptr;
}
