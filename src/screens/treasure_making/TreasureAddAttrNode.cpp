/*
 * Lets the player look through the enchantment positions of a treasure and pick one to enchant.
 * reloadList makes a position current, refills the list with the effects that belong to it and
 * ends in reloadEquAttr, which redraws whatever depends on the treasure. Both work from
 * positionIndex, as does the enchant button.
 */
#include "screens/treasure_making/TreasureAddAttrNode.h"

#include "screens/treasure_making/Workshop.h"
#include "screens/treasure_strengthening/EnchantParts.h"
#include "ui/generals/SeidElemSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr float kIconScale = 0.8f, kPressedScale = 0.9f;
constexpr Color4B kIdleText{125, 125, 125, 255};

SeidElemSprite* addIcon(Node* holder) { return addCentred(holder, SeidElemSprite::create(1, kIconScale, 0)); }

// An effect of no known position stands with those of the first.
int positionOf(const EnchantListData& effect) {
    // lv counts from 1 and positions from 0: an lv of 3 gives 2, while 0, 1 and anything above
    // kEnchantSlots give 0.
    return effect.lv > 1 && effect.lv <= kEnchantSlots ? effect.lv - 1 : 0;
}

} // namespace

// --- building -------------------------------------------------------------------

void TreasureAddAttrNode::initElemShow() {
    initCsbNodeAndAction("AddAttrNode.csb");
    assignUINode(stateText, "tex_show_lv");
    assignUINode(effectList, "list");
    assignUINode(rowModel, "cell");
    Node* slotHolder = findChildNode("p_select", this);
    treasureBox = addTreasureSlot(slotHolder, middleOf(slotHolder));
    positionIcon = addIcon(findChildNode("p_show_icon", this));
    for (int index = 0; index < kEnchantSlots; ++index) addPosition(index);
    addEnchantButton();
}

void TreasureAddAttrNode::addPosition(int index) {
    auto& [icon, tab] = positions[index];
    Widget* holder = nullptr;
    // In the layout the holders are numbered from 1 and the tabs from 0, so index 0 takes p_show1
    // and btn_0.
    assignUINode(holder, Fmt("p_show%d", index + 1));
    icon = addIcon(holder);
    addLabel(icon, Fmt("+%d", enchantSlotLevels[index]), {.size = 12, .anchor = kAtTop}, {middleOf(icon).x, -5});
    assignUINode(tab, Fmt("btn_%d", index));
    static_cast<Text*>(findChildNode("Text_24", tab))->setString(enchantSlotTitle(index));
    // Icon and tab both choose the position, so either can be tapped.
    for (Widget* chooser : {holder, static_cast<Widget*>(tab)})
        addBtnEvent(chooser, ButtonClickEffect::NONE, [this, index] { reloadList(index); });
}

void TreasureAddAttrNode::addEnchantButton() {
    assignUINode(enchantButton, "btn_go");
    enchantButton->addClickEventListener([this](Ref*) { openTicketPicker(positionIndex); });
    enchantButton->addTouchEventListener([this](Ref*, TouchEventType event) {
        // A moving finger keeps the current size; only the end or the cancelling of the touch sets
        // it back to 1.
        if (event == TouchEventType::MOVED) return;
        const bool isPressed = event == TouchEventType::BEGAN;
        enchantButton->setScale(isPressed && isEnchantSlotOpen(chosenTreasure(), positionIndex) ? kPressedScale : 1);
    });
}

// --- showing --------------------------------------------------------------------

void TreasureAddAttrNode::resetShow() {
    // The choice is emptied before reloadList, which redraws the slots from it.
    chosen.clear();
    star = 1;
    reloadList(0);
}

void TreasureAddAttrNode::reloadList(int position) {
    // Must be set first, because reloadEquAttr reads it for the tabs, the state text and the
    // button.
    positionIndex = position;
    effectList->removeAllItems();
    for (const auto& [no, effect] : vxData->m_mEnchantList)
        if (positionOf(*effect) == position) addEffectRow(*effect);
    effectList->jumpToItem(0);
    reloadEquAttr();
}

void TreasureAddAttrNode::addEffectRow(const EnchantListData& effect) {
    Widget* row = rowModel->clone();
    // A clone takes over the visibility of its model, so the row is shown explicitly.
    row->setVisible(true);
    static_cast<Text*>(findChildNode("cell_name", row))->setString(effect.name);
    static_cast<Text*>(findChildNode("cell_desc", row))->setString(effect.description);
    addIcon(findChildNode("p_icon", row))->updateShowById(effect.seid, 0, false);
    effectList->pushBackCustomItem(row);
}

void TreasureAddAttrNode::reloadEquAttr() {
    HistoryGoods* treasure = chosenTreasure();
    showInSlot(treasureBox, treasure);
    for (int index = 0; index < kEnchantSlots; ++index) {
        showEnchantment(positions[index].icon, enchantmentIn(treasure, index));
        positions[index].icon->enableTouch(false); // its tap chooses the position
        // The current tab is disabled, which marks it and keeps a second tap from reloading the
        // same list.
        positions[index].tab->setEnabled(index != positionIndex);
    }

    const int held = enchantmentIn(treasure, positionIndex);
    showEnchantment(positionIcon, held);
    // There are three cases: a held enchantment shows its name, an empty position of a treasure
    // shows the level it needs, and without a treasure a fixed hint appears.
    if (held > 0)
        stateText->setString(enchantmentName(held));
    else
        stateText->setString(treasure ? Fmt(LL("qhlvkq"), enchantSlotLevels[positionIndex]) : std::string(LL("bwwxz")));
    stateText->setTextColor(held > 0 ? Color4B(kEnoughColour) : kIdleText);
    // Only the colour changes here; a tap on a grey button still reaches openTicketPicker.
    enchantButton->setColor(isEnchantSlotOpen(treasure, positionIndex) ? Color3B::WHITE : Color3B::GRAY);
}
