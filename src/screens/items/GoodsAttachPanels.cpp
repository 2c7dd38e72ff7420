/*
 * Fills two side panels for an item: one line for each casting level, and below them a row for
 * each enchanting slot. fill() empties both panels, creates those that the item needs and do not
 * exist yet, and builds their contents anew. fillEnchanting() also remembers the icons of the
 * slots in use, with the effect's id as their tag. enchantAt() later looks a touch up among these
 * icons, so its answers belong to the item filled in last.
 */
#include "screens/items/GoodsAttachPanels.h"

#include "core/SpriteGray.h"
#include "data/ChessData.h"
#include "data/EnchantRules.h"
#include "data/TreasureRules.h"
#include "model/HistoryGoods.h"
#include "net/ITools.h"
#include "ui/goods/ItemIconParts.h"

namespace {

constexpr int kTappableSlots = 3;
constexpr int kSpiritTreasure = 2; // is neither cast nor enchanted
constexpr float kGap = 5, kRightMargin = 6;
constexpr Color3B kLocked{150, 104, 26};

// Answers the height of its lower edge.
float addTitle(Node* panel, const char* key) {
    const float top = panel->getContentSize().height - 10;
    const TextLook look{.size = 14, .color = {255, 223, 155}, .anchor = kAtTopLeft};
    return top - addLabel(panel, LL(key), look, {10, top})->getContentSize().height;
}

void addLine(Node* panel, const std::string& text, const Color3B& color, const Vec2& place) {
    Label* label = addLabel(panel, text, {.size = 16, .color = color, .anchor = kAtLeft}, place);
    shrinkToWidth(label, panel->getContentSize().width - place.x - kRightMargin);
}

// Null if the level has no entry or its effect id is not positive. Callers take null to mean that
// nothing is unlocked there.
const Seid* effectAt(const std::map<int, int>& effects, int level) {
    const auto found = effects.find(level);
    return found != effects.end() && found->second > 0 ? vxData->m_mSeid[found->second] : nullptr;
}

} // namespace

bool GoodsAttachPanels::init() {
    placeBesideMiddle();
    return Node::init();
}

void GoodsAttachPanels::placeBesideMiddle(float y) { setPosition({uiScreenCentre().x - 232, y}); }

// From the dock's corner, so on screens of every width.
void GoodsAttachPanels::placeBesideDock() { setPosition({-88, 330}); }

void GoodsAttachPanels::show(bool shown, const GoodsItem& item) {
    // Either panel may still be null here, since fill() calls this before it creates them.
    showNode(castingPanel, shown && item.treasure != kSpiritTreasure);
    showNode(enchantPanel, shown && item.treasure > 0);
}

void GoodsAttachPanels::fill(const HistoryGoods& goods, const Look& look) {
    const GoodsItem& item = *goods.getGoodAttr();
    // The icons are children of the enchant panel. The map has to let go of them before
    // removeAllChildren() frees them, or enchantAt() would use dead pointers.
    enchantIcons.clear();
    show(true, item);
    for (Sprite* panel : {castingPanel, enchantPanel})
        if (panel) panel->removeAllChildren();
    if (item.treasure == kSpiritTreasure || (item.treasure <= 0 && !look.castsAnyItem)) return;

    // The picture is chosen only when the panel is first made, so a later fill with another
    // `inBattle` keeps it.
    if (!castingPanel)
        castingPanel =
            addPicture(this, look.inBattle ? "img_ui/war_ui/frame_3.png" : "img_ui/bag/sub_interface/cont_4.png", {});
    fillCasting(goods);
    if (item.treasure <= 0) return;
    // Hangs 5 below the casting panel's lower edge, measured from that panel's middle, so the
    // casting panel must exist by now.
    if (!enchantPanel)
        enchantPanel =
            addPicture(this, look.inBattle ? "img_ui/war_ui/frame_4.png" : "img_ui/bag/sub_interface/cont_5.png",
                       {0, -middleOf(castingPanel).y - kGap}, kAtTop);
    fillEnchanting(goods, look.inBattle ? Color3B::WHITE : Color3B(233, 247, 255));
}

void GoodsAttachPanels::fillCasting(const HistoryGoods& goods) {
    Vec2 place(15, addTitle(castingPanel, "zhuzaoshuxing") - 19);
    for (const int level : kCastingLevels) {
        addPicture(castingPanel, "img_ui/bag/sub_interface/icon_1.png", place);
        // The item's level decides as well as the stored effect: an effect stored for level 10
        // stays locked at level 9, and the line names the level needed.
        const Seid* effect = goods.getStrengLv() >= level ? effectAt(goods.strSeids, level) : nullptr;
        addLine(castingPanel, effect ? effect->Info : LF("qxjdjs", level), effect ? Color3B::WHITE : kLocked,
                place + Vec2(15, 0));
        place.y -= 24;
    }
}

void GoodsAttachPanels::fillEnchanting(const HistoryGoods& goods, const Color3B& nameColor) {
    addTitle(enchantPanel, "fumoshuxing");
    for (int slot = 0; slot < std::ssize(enchantSlotLevels); ++slot) {
        const Vec2 corner(12, enchantPanel->getContentSize().height - 40 * static_cast<float>(slot + 1));
        Sprite* square = addPicture(enchantPanel, "img_ui/war_ui/terrain_iconBlackBg.png", corner, kAtTopLeft);
        const Seid* effect = effectAt(goods.enchantSeids, enchantSlotLevels[slot]);
        Sprite* icon = effect ? ITools::getInstance()->getSpriteWithPath(Fmt("img/Seid/%d.png", effect->img))
                              : uiPicture("img_ui/treasure/icon1.png");
        addCentred(square, icon)->setScale(0.5f);
        addCentred(square, uiPicture("img_ui/war_ui/terrain_frame.png"));
        const Vec2 beside = corner + Vec2(square->getContentSize().width + 6, -middleOf(square).y);
        if (!effect) {
            addLine(enchantPanel, LL("weikaiqis"), kLocked, beside);
            continue;
        }
        // An enchantment whose level is not reached is drawn grey with a red name, yet it is still
        // entered in enchantIcons and answers touches.
        const bool isActive = goods.getStrengLv() >= enchantSlotLevels[slot];
        if (!isActive) addSpriteGray(icon);
        addLine(enchantPanel, effect->sename, isActive ? nameColor : Color3B(235, 17, 17), beside);
        icon->setTag(effect->seid);
        enchantIcons[slot] = icon;
    }
}

std::optional<int> GoodsAttachPanels::enchantAt(const Touch* touch) const {
    for (const auto& [slot, icon] : enchantIcons) {
        // The map is ordered by slot, so the first slot past the limit ends the search. One hidden
        // icon ends it too, as all of them share a panel.
        if (slot >= kTappableSlots || !isShownWhole(icon)) break;
        const Size drawn = icon->getBoundingBox().size;
        // The touch is measured in the icon's own units, which are drawn at half size. An icon 40
        // wide and high is drawn as 20, so the area is 200 by 40 units, or 100 by 20 as drawn: the
        // icon and the name beside it.
        const Rect withName(0, 0, 10 * drawn.width, 2 * drawn.height);
        if (withName.containsPoint(icon->convertToNodeSpace(touch->getLocation()))) return icon->getTag();
    }
    return std::nullopt;
}
