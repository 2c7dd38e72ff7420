/*
 * Loads a box from a layout file and fills it with a general's figure and name. initElemShow has
 * to succeed before updateActorShow or the selection methods run, since they use its nodes without
 * a check.
 */
#include "screens/general_growth/ActorElem.h"

#include "ui/kit/Kit.h"

bool ActorElem::init(int generalId) {
    if (!YxWidget::init() || !initElemShow()) return false;
    updateActorShow(generalId);
    return true;
}

bool ActorElem::initElemShow() {
    constexpr int kNameZ = 99;
    initCsbNodeAndAction("ActorElem.csb");
    Node* holder = nullptr;
    if (!assignUINode(box, "actor") || !assignUINode(holder, "imgNode") || !assignUINode(nameText, "actorName") ||
        !assignUINode(selectFrame, "selectBg"))
        return false;
    setContentSize(box->getContentSize());
    // Clears what the layout put there, leaving the figure as the only child.
    holder->removeAllChildren();
    figure = uiAdd(holder, Sprite::create(), {10, 10});
    nameText->setLocalZOrder(kNameZ);
    nameText->enableOutline(Color4B::BLACK, 1);
    addBtnEvent(box, ButtonClickEffect::NONE, [this] { onClickElem(); });
    box->setSwallowTouches(false); // a list around it still scrolls
    return true;
}

void ActorElem::updateActorShow(int generalId) {
    constexpr int kStandingFrame = 6;
    // Both tables are keyed one below the id: general 5 is found under 4.
    const auto general = history->actorMap.find(generalId - 1);
    ActorAttr* design = vxData->m_mDicHero[generalId - 1];
    const bool isThere = design && general != history->actorMap.end();
    figure->setVisible(isThere);
    nameText->setVisible(isThere);
    if (!isThere) return;
    showUnitFrame(figure, general->second->getActorSImgPath("mov", -1, true), kStandingFrame);
    nameText->setString(design->getActorName());
}

void ActorElem::setTouchEnabled(bool enabled) {
    YxWidget::setTouchEnabled(enabled);
    // The box takes the taps, so it must follow the widget's state. It is null until the layout is
    // loaded.
    if (box) box->setTouchEnabled(enabled);
}

void ActorElem::onClickElem() {
    if (clickCallback)
        clickCallback();
    else
        setSelected(!isSelected());
}
