/*
 * Puts a second light on an item's icon and plays the movement that the caller names. The
 * constructor loads the armature file before init() runs, because the base class already makes a
 * light of its own while it builds the icon.
 */
#include "ui/goods/AnimationGoodElemSprite.h"

#include "ui/goods/ItemIconParts.h"

AnimationGoodElemSprite* AnimationGoodElemSprite::create(int id, int count, float scale, bool warItem) {
    return createRef<AnimationGoodElemSprite>(id, count, scale, warItem);
}

AnimationGoodElemSprite* AnimationGoodElemSprite::create(HistoryGoods* item, float scale) {
    return createRef<AnimationGoodElemSprite>(item, scale);
}

AnimationGoodElemSprite::AnimationGoodElemSprite() {
    ArmatureDataManager::getInstance()->addArmatureFileInfo(strengthenLightFile());
}

AnimationGoodElemSprite::~AnimationGoodElemSprite() {
    ArmatureDataManager::getInstance()->removeArmatureFileInfo(strengthenLightFile());
}

void AnimationGoodElemSprite::addAnimation(std::string movement) {
    // A repeated call replaces the light of the call before, so the two do not lie on top of each
    // other.
    if (armature) armature->removeFromParent();
    const Size size = frameSprite->getContentSize();
    armature = addPart(this, makeStrengthenLight(iconScale), Vec2(size.width / 2, size.height / 2));
    armature->getAnimation()->play(movement);
    armVisible = false;
}

void AnimationGoodElemSprite::setArmVisible(bool on) {
    armVisible = on;
    showNode(armature, on);
}
