#include "screens/roster/FilterMenuSprite.h"

#include "ui/kit/Kit.h"

bool FilterMenuSprite::init(Sprite* normal, Sprite* selected, const Callback& callback) {
    if (!YxSprite::init()) return false;
    setContentSize(normal->getContentSize());
    m_pNormalSprite = addCentred(this, normal);
    m_pSelectedSprite = addCentred(this, selected);
    m_callback = callback;
    showFace();
    return true;
}

void FilterMenuSprite::setIsSelect(bool on) {
    m_bIsSelected = on;
    showFace();
}

void FilterMenuSprite::setTouched(bool touched) {
    m_bTouched = touched;
    showFace();
}

void FilterMenuSprite::showFace() {
    m_pSelectedSprite->setVisible(m_bIsSelected || m_bTouched);
    m_pNormalSprite->setVisible(!m_pSelectedSprite->isVisible());
}

bool FilterMenuSprite::isTouchSprite(Touch* touch) const { return isTouched(m_pNormalSprite, touch); }

bool FilterMenuSprite::onTouchBegan(Touch* touch, Event*) {
    setTouched(isVisibleInTree() && isTouchSprite(touch));
    return true;
}

void FilterMenuSprite::onTouchMoved(Touch* touch, Event*) {
    if (m_bTouched && !isTouchSprite(touch)) setTouched(false);
}

void FilterMenuSprite::onTouchEnded(Touch*, Event*) {
    if (!std::exchange(m_bTouched, false)) return;
    setIsSelect(!m_bIsSelected);
    if (m_callback) m_callback(this);
}
