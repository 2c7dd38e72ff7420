/*
 * Supplies the parts of a question box. addPanel must come first, since it sets bgSprite, on which
 * addQuestion and addAnswer hang theirs; closeWith ends the box.
 */
#include "battle/hud/BattleQuestionBox.h"

#include "battle/hud/HudParts.h"

void BattleQuestionBox::addPanel(const Color4B& veil) {
    addChild(LayerColor::create(veil));
    bgSprite = addPicture(this, "img_ui/war_ui/war_hero_bg9.png", uiScreenCentre());
}

void BattleQuestionBox::addQuestion(const char* titlePicture, const char* key) {
    const Vec2 top(widthOf(bgSprite) / 2, heightOf(bgSprite));
    addCentred(addPicture(bgSprite, "img_ui/war_ui/war_border4.png", top, kAtTop), uiPicture(titlePicture));
    addLabel(bgSprite, LL(key), {.size = 20, .color = {241, 241, 241}}, top - Vec2(0, 90));
}

PictureButton* BattleQuestionBox::addAnswer(Side side, ButtonLook look, std::function<void()> onTap) {
    look.picture = side == kLeft ? "img_ui/war_ui/war_btn1.png" : "img_ui/war_ui/war_btn12.png";
    PictureButton* button = addButton(bgSprite, side == kLeft ? "cancel" : "confirm", look, {}, std::move(onTap));
    // The side is -1 or 1, which mirrors the buttons about the middle with 27 free on each side:
    // one 100 wide has its centre 77 away. The width is known only once the button exists.
    button->setPosition(widthOf(bgSprite) / 2 + static_cast<float>(side) * (27 + widthOf(button) / 2), 45);
    return button;
}

void BattleQuestionBox::closeWith(const std::function<void(EventDelegate&)>& answer) {
    const RefPtr<Node> keep(this); // the answer may close all screens
    if (delegate) answer(*delegate);
    removeFromParent();
}
