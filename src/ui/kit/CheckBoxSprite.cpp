/*
 * Builds a check box from two given pictures or from the standard pair. The shorter create hands
 * on to the longer one, which gives the caption its dark red, and the checked state is kept by
 * ChooseBoxSprite.
 */
#include "ui/kit/CheckBoxSprite.h"

#include "ui/kit/Kit.h"

static constexpr Color3B kTextColor{102, 0, 0};

CheckBoxSprite* CheckBoxSprite::create(Sprite* unchecked, Sprite* checked, Label* caption, Ref* target,
                                       Selector selector) {
    auto* box = createRef<CheckBoxSprite>(unchecked, checked, caption, target, selector);
    // This replaces whatever colour the caption came with; another one has to be set after create.
    if (box) box->setTextColor(kTextColor);
    return box;
}

CheckBoxSprite* CheckBoxSprite::create(Label* caption, Ref* target, Selector selector) {
    Sprite* unchecked = uiPicture("new_ui/battle/box_no.png");
    Sprite* checked = uiPicture("new_ui/battle/box_ok.png");
    return create(unchecked, checked, caption, target, selector);
}

void CheckBoxSprite::setTextColor(const Color3B& color) {
    if (caption) caption->setColor(color);
}

bool CheckBoxSprite::onTouchBegan(Touch* touch, Event* event) {
    return !isVisible() || ChooseBoxSprite::onTouchBegan(touch, event);
}
