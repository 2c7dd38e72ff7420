/*
 * Draws a check box from two pictures on the same spot, shows one of them by state, and toggles on
 * a tap. A touch sets pressed when it begins on the box and clears it once it slides off; the end
 * of the touch toggles if pressed is still set, then calls the selector.
 */
#include "ui/goods/ChooseBoxSprite.h"

#include "core/NodeTouches.h"
#include "ui/kit/Kit.h"

static constexpr float kCaptionX = 28;

ChooseBoxSprite* ChooseBoxSprite::create(Label* caption, Ref* target, Selector selector) {
    Sprite* unchecked = uiPicture("img_ui/treasure/frame_select0.png");
    Sprite* checked = uiPicture("img_ui/treasure/frame_select1.png");
    return createRef<ChooseBoxSprite>(unchecked, checked, caption, target, selector);
}

ChooseBoxSprite::ChooseBoxSprite() : touchListener(listenToTouches(this, false)) {}

ChooseBoxSprite::~ChooseBoxSprite() { Director::getInstance()->getEventDispatcher()->removeListener(touchListener); }

bool ChooseBoxSprite::init(Sprite* unchecked, Sprite* check, Label* text, Ref* listener, Selector handler) {
    if (!Sprite::init()) return false;
    uncheckedImage = unchecked;
    checkedImage = check;
    caption = text;
    target = listener;
    selector = handler;
    addChild(uncheckedImage);
    addChild(checkedImage);
    if (caption) {
        caption->setAnchorPoint(0, 0.5f);
        caption->setPosition(kCaptionX, 0);
        addChild(caption);
    }
    setCheckedState(false);
    return true;
}

void ChooseBoxSprite::setCheckedState(bool on) {
    checked = on;
    uncheckedImage->setVisible(!on);
    checkedImage->setVisible(on);
}

// The unchecked picture gives the tap area even while it is hidden, so the area is the same in
// both states. The caption does not count.
bool ChooseBoxSprite::isOnBox(const Touch* touch) const {
    return uncheckedImage->getBoundingBox().containsPoint(convertTouchToNodeSpace(touch));
}

bool ChooseBoxSprite::onTouchBegan(Touch* touch, Event*) {
    pressed = isOnBox(touch);
    return true;
}

void ChooseBoxSprite::onTouchMoved(Touch* touch, Event*) { pressed = pressed && isOnBox(touch); }

void ChooseBoxSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(pressed, false)) return;
    setCheckedState(!checked);
    // The state is already changed here, so the listener reads the new value from
    // getCheckedState().
    if (Ref* listener = selector ? target.get() : nullptr) (listener->*selector)(this);
}
