/*
 * Builds the tip shown when an item gains a level or a general learns a strategy. The two creators
 * end in different init methods, but both go through initControl first, since the content is
 * placed on bgSprite and measured by its height. The item variant then shows the icon with old and
 * new level, the strategy variant the picture with its name.
 */
#include "ui/generals/LevelOrTacticsIncrease.h"

#include "core/NumberText.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/GoodsItem.h"
#include "data/SkillAttr.h"
#include "net/ITools.h"
#include "ui/goods/GoodsElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kTitleFromTop = 26;
constexpr float kNameHeight = 55;
constexpr float kLevelHeight = 25;
constexpr float kTextSize = 14;
constexpr float kLevelSize = 16;
constexpr float kIconScale = 0.8f;
constexpr Color4B kNewLevelColor{9, 182, 9, 255};

} // namespace

// Built by hand because both variants take two ints: an init(int, int) call would pick the item
// variant. Autorelease comes before init, so a failed tip is still released by the pool.
LevelOrTacticsIncrease* LevelOrTacticsIncrease::createSkill(int skillId, int actorId) {
    auto* tip = new LevelOrTacticsIncrease;
    tip->autorelease();
    return tip->initSkill(skillId, actorId) ? tip : nullptr;
}

bool LevelOrTacticsIncrease::init(int goodsId, int newLevel) {
    if (!initControl()) return false;
    showItem(goodsId, newLevel);
    return true;
}

bool LevelOrTacticsIncrease::initSkill(int skillId, int actorId) {
    if (!initControl()) return false;
    showStrategy(skillId, actorId);
    return true;
}

bool LevelOrTacticsIncrease::initControl() {
    if (!YxLayer::init()) return false;
    addPanel("img_ui/war_ui/war_hero_bg10.png");
    closeSoon();
    return true;
}

void LevelOrTacticsIncrease::showStrategy(int skillId, int actorId) {
    // Actor ids count from 1 and the table from 0, so actor 1 is read under key 0. Without a
    // record the title is made with an empty name.
    ActorAttr* general = vxData->m_mDicHero[actorId - 1];
    addTitle(LF("xidecelue", general ? general->getActorName() : ""), kTitleFromTop);
    const SkillAttr* skill = vxData->skillById(skillId);
    // An unknown skill leaves a tip with its title only.
    if (!skill) return;
    // The table counts the pictures from 1, the record from 0.
    Sprite* icon = ITools::getInstance()->getSpriteWithPath(Fmt("img/Skill/%d.png", skill->imgid + 1));
    uiAdd(bgSprite, icon, place(0, bgSprite->getContentSize().height / 2))->setScale(kIconScale);
    const Size size = icon->getContentSize();
    // The frame is a child of the icon, so it is centred in the icon's unscaled size and shrinks
    // with it by kIconScale.
    addPicture(icon, "img_ui/bg_frame/se_frame60.png", Vec2(size.width / 2, size.height / 2));
    addText(skill->name, kTextSize, place(0, kNameHeight));
}

void LevelOrTacticsIncrease::showItem(int goodsId, int newLevel) {
    const GoodsItem* item = vxData->m_mGoodsItem[goodsId];
    // Whatever is not armour, a missing item included, gets the wuqi title.
    const bool armour = item && item->goodsKind == GoodsItem::armour;
    addTitle(std::string(LL(armour ? "fangju" : "wuqi")) + LL("dengjitisheng"), kTitleFromTop);
    if (!item) return;
    GoodsElemSprite* icon = GoodsElemSprite::create(goodsId, 1, kIconScale, false);
    icon->updateSprite(goodsId, 1, 0);
    icon->closeTouchFun();
    uiAdd(bgSprite, icon, place(0, bgSprite->getContentSize().height / 2));
    addText(item->name, kTextSize, place(0, kNameHeight));

    addText(LL("dengji"), kTextSize, place(-42, kLevelHeight));
    // The old level is not passed in but taken as one below: newLevel 5 gives "4    >>" and then a
    // green 5.
    addText(Fmt("%d    >>", newLevel - 1), kLevelSize, place(15, kLevelHeight));
    addText(IntToString(newLevel), kLevelSize, place(65, kLevelHeight))->setTextColor(kNewLevelColor);
}
