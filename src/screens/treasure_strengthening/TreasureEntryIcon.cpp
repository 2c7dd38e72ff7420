/*
 * Lays the icon and all marks on one point at the start; show then fills the icon and only
 * switches the marks on and off, so a list can use the node again for another entry.
 */
#include "screens/treasure_strengthening/TreasureEntryIcon.h"

#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

bool TreasureEntryIcon::init() {
    icon = uiAdd(this, GoodsElemSprite::create(0, 1, 1.0f, false), {});
    icon->closeTouchFun();
    equipmentSp = addMark("icon14");
    canNotReset = addMark("icon19");
    canNotDecom = addMark("icon21");
    canNotChoice = addMark("icon22");
    selectSp = addMark("select_bg2");
    return true;
}

Sprite* TreasureEntryIcon::addMark(const std::string& name) {
    return addPicture(this, "img_ui/actor_info/" + name + ".png", {});
}

void TreasureEntryIcon::show(const TreasureTransformData& entry, PickBar bar, bool selected) {
    icon->updateSprite(entry.getPtrGoods(), entry.getGoodsId(), entry.getConsumeNum());
    setSelect(selected);
    canNotReset->setVisible(bar == PickBar::cannotReset);
    canNotDecom->setVisible(bar == PickBar::cannotDecompose);
    canNotChoice->setVisible(bar == PickBar::usedElsewhere);
    // All marks share one place, so the worn mark gives way to any bar.
    equipmentSp->setVisible(entry.getEquipmentActorId() > 0 && bar == PickBar::none);
}
