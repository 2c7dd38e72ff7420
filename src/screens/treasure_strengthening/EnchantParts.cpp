/*
 * Turns a slot's index into its level, effect and title, and builds the small pieces that the
 * enchanting screens share. enchantSlotLevels gives the strengthen level at which a slot opens,
 * and the treasure keeps its effects under that same level, not under the slot's index.
 */
#include "screens/treasure_strengthening/EnchantParts.h"

#include "data/EnchantRules.h"
#include "data/Seid.h"
#include "model/HistoryGoods.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

bool isEnchantSlotOpen(const HistoryGoods* treasure, int slot) {
    return treasure && treasure->getStrengLv() >= enchantSlotLevels[slot];
}

int enchantmentIn(const HistoryGoods* treasure, int slot) {
    // The open test comes first and also guards against a missing treasure. A negative entry
    // counts as no effect.
    return isEnchantSlotOpen(treasure, slot) ? std::max(0, treasure->getEnchantSeidArr()[enchantSlotLevels[slot]]) : 0;
}

std::string enchantmentName(int seid) {
    const Seid* effect = seid > 0 ? vxData->m_mSeid[seid] : nullptr;
    return effect ? effect->sename : "";
}

std::string enchantSlotTitle(int slot) { return Fmt("Lv.%d%s", enchantSlotLevels[slot], LL("fumoxiaoguo")); }

void showEnchantment(SeidElemSprite* icon, int seid) {
    const bool isHeld = seid > 0;
    // The icon may have shown another effect before, so picture and touch are set both ways.
    icon->setIconVisible(isHeld);
    icon->enableTouch(isHeld);
    if (isHeld)
        icon->updateShowById(seid, 0, false);
    else
        icon->setMaskVisible(true);
}

CheckBox* addTickBox(Node* parent, const std::string& name, const Vec2& place, const Vec2& anchor,
                     std::function<void(bool)> changed) {
    CheckBox* box = CheckBox::create(getRespath(kTickBoxPicture, 0, 1), getRespath(kTickPicture, 0, 1));
    box->setName(name);
    // Runs when the player taps the box, not when setSelected changes it.
    box->addEventListener([changed = std::move(changed)](Ref*, CheckBox::EventType event) {
        changed(event == CheckBox::EventType::SELECTED);
    });
    return uiAdd(parent, box, place, anchor);
}

void addEnchantDivider(Node* parent, float width, const Vec2& place, const Vec2& anchor) {
    Sprite* line = addPicture(parent, "img_ui/treasure/fumo/line_2.png", place, anchor);
    line->setScaleX(width / line->getContentSize().width);
}

void addCornerCross(Node* panel, std::function<void()> close) {
    const Size size = panel->getContentSize();
    addButton(panel, "close", {.picture = "img_ui/button/button9.png", .sound = kCloseSound},
              {size.width - 30, size.height - 25}, std::move(close));
}
