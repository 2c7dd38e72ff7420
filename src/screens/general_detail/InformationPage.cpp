/*
 * Lays out three value panels and two buttons once in init, then fills them for the shown general
 * on each refresh. init stores the pointers that refresh uses, so it has to run first. The button
 * actions ask for the general at the moment of the tap, so they need no update when another one is
 * shown.
 */
#include "screens/general_detail/InformationPage.h"

#include "battle/hud/SysGoodAndSkillLayer.h"
#include "screens/general_detail/BiographiesLayer.h"
#include "screens/general_detail/GeneralAbilitySprite.h"
#include "ui/generals/ArmyCapabilitySprite.h"
#include "ui/generals/HpMpInfoSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kWideBars = 100;

// A skill line that is only a 0 stands for none.
bool hasStrategies(const ActorAttr& design) {
    // Sizes are compared because a 0 may sit beside real skills: {0} gives 1 > 1, so none, while
    // {0, 12} gives 2 > 1.
    const NetHeroSkill* line = vxData->m_mHeroSkill[design.skill];
    return line && line->skills.size() > line->skills.count(0);
}

} // namespace

bool InformationPage::init() {
    const int heroId = shown().actorId;
    Sprite* frame = addPicture(this, "img_ui/actor_info/0_0025_cont12.png", {294, 14}, kAtBottomLeft);
    const Size size = frame->getContentSize();
    abilitySp = uiAdd(frame, GeneralAbilitySprite::create(heroId, true), {size.width / 2 + 1, 1}, kAtBottom);
    armyCapabilitySp = uiAdd(frame, ArmyCapabilitySprite::create(heroId, true, true, kWideBars),
                             {size.width / 2, abilitySp->getContentSize().height + 10}, kAtBottom);
    hpMpInfoSp = uiAdd(this, HpMpInfoSprite::create(heroId, false, kWideBars),
                       frame->getPosition() + Vec2(size.width + 4, size.height), kAtTopLeft);

    // The panel hangs by its upper left corner, so half its width is added to centre both buttons
    // under it.
    const float column = hpMpInfoSp->getPositionX() + middleOf(hpMpInfoSp).x;
    const auto look = [](const char* picture, const char* caption) {
        return ButtonLook{.picture = picture, .captionPicture = caption, .press = Press::tint};
    };
    addButton(this, "biography", look("img_ui/actor_info/0_0007_btn6.png", "img_ui/actor_info/text6.png"), {column, 45},
              [this] { openScreen(BiographiesLayer::create(shown().actorId)); });
    strategicMenu =
        addButton(this, "StrategicMenu", look("img_ui/actor_info/0_0008_btn5.png", "img_ui/actor_info/text5.png"),
                  {column, 105}, [this] { openScreen(SysGoodAndSkillLayer::create(&general())); });
    return true;
}

void InformationPage::refresh() {
    const int heroId = shown().actorId;
    abilitySp->updateShow(heroId);
    armyCapabilitySp->updateShow(heroId);
    hpMpInfoSp->updateShow(heroId);
    // Hero ids count from 1 but this table from 0, so hero 1 is entry 0.
    const ActorAttr& design = *vxData->m_mDicHero[heroId - 1];
    strategicMenu->setEnabled(hasStrategies(design));
    strategicMenu->setVisible(design.hero_type == 0);
}
