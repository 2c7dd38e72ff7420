/*
 * Places a panel above a tab and closes it on a touch, telling the opener first.
 */
#include "battle/hud/UnitPanel.h"

#include "battle/hud/HudParts.h"

Sprite* UnitPanel::addFrame(const char* picture, float left, float tipX) {
    Sprite* tip = addPicture(this, "img_ui/war_ui/war_hero_bg1_jd.png", {tipX, 0}, kAtBottom);
    m_panel = addPicture(this, picture, {left, heightOf(tip)}, kAtBottomLeft);
    return tip;
}

bool UnitPanel::onTouchBegan(Touch* touch, Event*) {
    m_touchInside = isTouched(m_panel, touch);
    return true;
}

void UnitPanel::onTouchEnded(Touch* touch, Event*) {
    if (m_touchInside && keepsTouches()) return;
    // The opener may drop this panel while being told, so a reference is held to the end.
    // m_delegate is checked twice because the first call may end the opener too.
    const RefPtr<Node> keep(this);
    if (m_delegate) m_delegate->RunFunction(number);
    if (m_delegate) m_delegate->childTouchPenetration(touch, number);
    removeFromParent();
}
