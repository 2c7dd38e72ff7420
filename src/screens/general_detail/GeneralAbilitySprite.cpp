/*
 * Lists a general's abilities in a column of name and value rows, with his personality in the last
 * one. init builds the rows with empty values and fills them through updateShow, which can be
 * called again for another general without rebuilding.
 */
#include "screens/general_detail/GeneralAbilitySprite.h"

#include "ui/generals/PanelTitle.h"
#include "ui/kit/Kit.h"

namespace {

// The order matters: updateShow writes ability 0 to the first row, ability 1 to the second and so
// on, and the personality to the last.
constexpr const char* kRowNames[] = {"wuli", "zhili", "tongshuai", "minjie", "xingyun", "gexing"}; // from the top
constexpr float kTopRow = 132, kRowPitch = 24;

} // namespace

bool GeneralAbilitySprite::init(int generalId, bool withTitle) {
    if (!Sprite::init()) return false;
    Sprite* background = addPicture(this, "img_ui/actor_info/ability_bg.png", {}, kAtBottomLeft);
    constexpr Color4B kOutline{0, 0, 0, 100};
    for (const char* name : kRowNames) {
        // values.size() is the number of rows built so far, so the first row lies at 132 and the
        // sixth at 132 - 24 * 5 = 12.
        const float line = kTopRow - kRowPitch * static_cast<float>(values.size());
        addLabel(background, LL(name), {.size = 14, .outline = kOutline}, {35, line});
        values.push_back(addLabel(background, "", {.size = 14, .outline = kOutline, .anchor = kAtRight}, {182, line}));
        values.back()->setName(name);
    }
    const float title =
        withTitle ? addPanelTitle(background, "img_ui/actor_info/text4.png")->getContentSize().height : 0;
    setContentSize({background->getContentSize().width + 1, background->getContentSize().height + title});
    updateShow(generalId);
    return true;
}

void GeneralAbilitySprite::updateShow(int generalId) {
    const ActorAttr* design = vxData->m_mDicHero[generalId - 1];
    const auto general = history->actorMap.find(generalId - 1);
    // An unknown general leaves the previous texts standing.
    if (!design || general == history->actorMap.end()) return;
    for (int ability = 0; ability < kFiveAbilities; ++ability)
        values[ability]->setString(std::to_string(general->second->GetAllBaseAbility(ability)));
    values.back()->setString(design->nature);
}
