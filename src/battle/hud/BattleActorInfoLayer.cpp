/*
 * Draws a general's abilities as eleven bars in two columns, next to his nature and six equipment
 * slots. For each row figureOf fetches the value and the part of it that his states cause, barOf
 * turns both into shares of a bar, and addRow draws them. The values are read once, while init
 * builds the panel.
 */
#include "battle/hud/BattleActorInfoLayer.h"

#include "battle/hud/HudParts.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/generals/GearSlotSprite.h"

namespace {

constexpr const char* kRowNames[] = {"wuli",     "zhili",  "tongshuai", "minjie", "yunqi", "gongji",
                                     "jingshen", "fangyu", "baofa",     "shiqi",  "yidong"};
constexpr int kMoveRow = 10;
constexpr int kAbilityScale = 200, kMoveScale = 10;
// The marks are stretched from this width: a share of 0.1 on a bar 100 wide is 10 points, so the
// scale is 5.
constexpr float kMarkWidth = 2; // of the marks' pictures
constexpr int kSlotsInRow = 3, kShownSlots = 6;

struct Figure {
    int value = 0;
    int byStates = 0;
};

Figure figureOf(HistoryActor& general, int row) {
    // Base abilities report no part by states, so their bars carry no mark.
    if (row < kFiveAbilities) return {general.GetAllBaseAbility(row)};
    const auto measure = [&](bool withStates) {
        if (row == kMoveRow) return general.GetActorSpeed(withStates ? 1 : 2);
        return general.getRealAbility(row - kFiveAbilities, withStates, true, -1, -1, -1, false, false);
    };
    const int value = measure(true);
    // The part by states is the difference between two measurements: 230 with them and 200 without
    // gives 30, and a loss comes out negative.
    return {value, value - measure(false)};
}

} // namespace

BattleActorInfoLayer* BattleActorInfoLayer::create(HistoryActor* actor, EventDelegate* delegate) {
    return createRef<BattleActorInfoLayer>(actor, delegate);
}

bool BattleActorInfoLayer::init(HistoryActor* actor, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    m_actor = actor;
    m_delegate = delegate;
    addFrame("img_ui/war_ui/war_hero_bg1.png", 6, 105);
    for (int row = 0; row < std::ssize(kRowNames); ++row) addRow(row);
    addNature();
    addEquipment();
    return true;
}

// A battle value outgrows any one scale, so its bar stands for the next multiple above it.
BattleActorInfoLayer::Bar BattleActorInfoLayer::barOf(int row, int value, int byStates) {
    const int step = row == kMoveRow ? kMoveScale : kAbilityScale;
    // For a lowered value this is what it would be without the loss. With 190 and -40 it is 230,
    // so the scale becomes 400; taken from 190 it would be 200, with no room for the lost 40.
    const int reference = value - std::min(byStates, 0);
    // Nothing to draw, and it keeps the division below from a zero.
    if (reference <= 0) return {};
    // Base abilities always use 200. The others take the next multiple strictly above, so a
    // reference of exactly 200 is drawn on a scale of 400.
    const float filled = filledShare(value, row < kFiveAbilities ? step : step * (reference / step + 1));
    return {filled, filled * static_cast<float>(std::abs(byStates)) / static_cast<float>(reference)};
}

void BattleActorInfoLayer::addRow(int row) {
    const bool isBase = row < kFiveAbilities;
    // Rows count afresh in the right column: row 7 is its third, at 141 - 24 * 2 = 93.
    const Vec2 place(isBase ? 10 : 184, 141 - 24 * (isBase ? row : row - kFiveAbilities));
    const auto [value, byStates] = figureOf(*m_actor, row);
    const Bar shown = barOf(row, value, byStates);

    const Label* name = addLabel(m_panel, LL(kRowNames[row]), outlinedText(14, kAtLeft), place);
    Sprite* ground =
        addPicture(m_panel, "img_ui/war_ui/war_hero_bar_bg.png", place + Vec2(widthOf(name) + 2, 0), kAtLeft);
    Sprite* bar = addPicture(ground, "img_ui/war_ui/war_hero_bar1.png", leftMiddleOf(ground, 1), kAtLeft);
    bar->setScaleX(shown.filled);
    if (byStates != 0) {
        const bool raised = byStates > 0;
        // A gain lies within the filled bar and ends where it ends, hence the right anchor. A loss
        // begins at that point and runs on into the empty part.
        addPicture(ground, raised ? "img_ui/war_ui/war_hero_bar1_1.png" : "img_ui/war_ui/war_hero_bar1_2.png",
                   leftMiddleOf(ground, widthOf(bar) * shown.filled + 1), raised ? kAtRight : kAtLeft)
            ->setScaleX(widthOf(bar) * shown.marked / kMarkWidth);
    }
    addLabel(m_panel, Fmt("%d", value), outlinedText(14), ground->getPosition() + Vec2(widthOf(ground) + 25, 0));
}

void BattleActorInfoLayer::addNature() {
    const Label* name = addLabel(m_panel, LL("gexing"), outlinedText(14, kAtLeft), {10, 21});
    // A general without an entry gets the heading alone.
    if (const ActorAttr* design = vxData->m_mDicHero[m_actor->actorId])
        addLabel(m_panel, design->nature, outlinedText(14), name->getPosition() + Vec2(widthOf(name) + 107, 0));
}

void BattleActorInfoLayer::addEquipment() {
    constexpr Vec2 kTreasures{356, 122}, kRowStep{0, 76};
    TextLook upright = outlinedText(16, kAtLeft, Color3B::YELLOW);
    // So narrow a width breaks the heading after each letter, which makes it read downwards.
    upright.width = 14;
    addLabel(m_panel, LL("baowu"), upright, kTreasures);
    addLabel(m_panel, LL("putong"), upright, kTreasures - kRowStep);

    for (int slot = 0; slot < kShownSlots; ++slot) {
        // An empty slot still holds an object, and isGoods tells whether it is a real item. The
        // icon gets null for an empty one but is placed all the same.
        HistoryGoods* item = m_actor->equipSlots.at(slot);
        const bool isTreasure = slot < kSlotsInRow;
        GearSlotSprite* icon = GearSlotSprite::create(item->isGoods() ? item : nullptr, 0.8f);
        if (item->isGoods()) icon->updateSprite(item, false);
        icon->setDelegate(this);
        icon->setIsBattle(GoodsInfoDialogLayer::kBattleView);
        icon->setAttribute(m_actor->actorId + 1, slot);
        // Slots 0 to 2 form the upper row and 3 to 5 the lower: slot 4 stands 50 + 62 * 1 = 112 to
        // the right of the lower heading.
        uiAdd(m_panel, icon,
              (isTreasure ? kTreasures : kTreasures - kRowStep) + Vec2(50 + 62 * (slot % kSlotsInRow), 0));
    }
}
