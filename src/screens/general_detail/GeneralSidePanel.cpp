/*
 * Builds the general's card, two boxes that share one place, and the grade strip, then refills
 * them from the shown general. init creates the nodes; refresh fetches the general's data anew, so
 * paging needs no rebuilding. Both boxes start out visible, and showEquipment leaves one of them
 * showing. What can be tapped depends on the open mode and onlyCheck, partly fixed while building
 * and partly decided in refresh. Whether the general is collected is kept by the screen, and the
 * heart merely mirrors it.
 */
#include "screens/general_detail/GeneralSidePanel.h"

#include "screens/general_detail/ActorDetailsInfoSprite.h"
#include "screens/general_detail/ActorDetailsLayer.h"
#include "screens/general_detail/JobKind.h"
#include "screens/general_growth/ActorStrengGoodsOrLvLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/roster/RosterMode.h"
#include "ui/generals/ArmyCapabilitySprite.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/generals/HpMpInfoSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kPanel = "img_ui/actor_info/equipment_bg.png";
constexpr Vec2 kPanelPlace{4, 209};
constexpr const char* kFullHeart = "img_ui/actor_info/icon9.png";
constexpr const char* kEmptyHeart = "img_ui/actor_info/icon10.png";
constexpr int kSlotsOfRow = 3; // the upper row holds his treasures

} // namespace

bool GeneralSidePanel::init() {
    addEquipment();
    addFigures();
    addCard();
    addGradeStrip();
    return true;
}

// --- building -------------------------------------------------------------------

void GeneralSidePanel::addCard() {
    actorInfo = uiAdd(this, ActorDetailsInfoSprite::create(shown().actorId, &screen), {4, 217}, kAtBottomLeft);
    actorInfo->setName("actorInfo");

    heart = uiPicture(kEmptyHeart);
    // Makes the tappable area 20 larger than the heart in both directions: a heart 30 wide gets a
    // button 50 wide.
    const Size room(heart->getContentSize().width + 20, heart->getContentSize().height + 20);
    PictureButton* toggle =
        addButton(actorInfo, "collMenuItem", {.size = room, .press = Press::none}, {262, 112}, [this] {
            screen.toggleCollected();
            // Reads the state back from the screen after the toggle, so the heart cannot drift
            // from what the screen holds.
            showCollected();
        });
    addCentred(toggle, heart);
    // Two separate cases: onlyCheck removes the heart altogether, while a profile shows it but
    // does not let it be tapped.
    toggle->setVisible(!shown().onlyCheck);
    if (shown().openMode == kProfileDetails) toggle->setEnabled(false);
}

void GeneralSidePanel::addEquipment() {
    equipBgSp = addPicture(this, kPanel, kPanelPlace, kAtTopLeft);
    equipBgSp->setName("equipBgSp");
    for (int slot = 0; slot < kSlots; ++slot) {
        // Slots 0 to 2 form the upper row and 3 to 5 the lower: slot 4 is row 1, column 1, at
        // (116, 10).
        const int row = slot / kSlotsOfRow, column = slot % kSlotsOfRow;
        GearSlotSprite* icon = slots[slot] = GearSlotSprite::create(nullptr, 0.8f);
        uiAdd(equipBgSp, icon, Vec2(38 + 78 * column, 74 - 64 * row), kAtBottomLeft);
        icon->setName(Fmt("slot%d", slot));
        icon->setIsBattle(GoodsInfoDialogLayer::kGeneralView);
        icon->rosterMode = shown().openMode;
        icon->setDelegate(&screen);
        if (shown().onlyCheck) icon->closeTouchFun();
        // Further on, a profile's icons get a callback of their own, which opens the item for
        // viewing only.
        if (shown().openMode != kProfileDetails) continue;
        icon->setCallback([this, slot](Ref*) {
            // Looked up at the tap and not when the callback is made, so after paging it is the
            // item of the general now shown. An empty slot opens nothing.
            HistoryGoods* item = general().equipSlots.at(slot);
            if (item->isGoods()) openScreen(GoodsInfoDialogLayer::create(item, GoodsInfoDialogLayer::kViewOnly));
        });
    }
}

void GeneralSidePanel::addFigures() {
    const int heroId = shown().actorId;
    infoBgSp = addPicture(this, kPanel, kPanelPlace, kAtTopLeft);
    infoBgSp->setName("infoBgSp");
    hpMpInfo =
        uiAdd(infoBgSp, HpMpInfoSprite::create(heroId, true, HpMpInfoSprite::kNarrowBars), {-4, 60}, kAtBottomLeft);
    armyCapability =
        uiAdd(infoBgSp, ArmyCapabilitySprite::create(heroId, false, false, ArmyCapabilitySprite::kSmallRows), {130, 10},
              kAtBottomLeft);
    // general() is evaluated at the tap, so the dialog opens for whoever is shown then.
    levelUpButton = addButton(infoBgSp, "levelUp", {.picture = "img_ui/actor_info/menu_btn8.png", .press = Press::tint},
                              {70, 32}, [this] { openScreen(ActorStrengGoodsOrLvLayer::create(&general(), &screen)); });
}

void GeneralSidePanel::addGradeStrip() {
    Sprite* strip = addPicture(this, "img_ui/actor_info/0_0046_cont4.png", {4, 3}, kAtBottomLeft);
    const Vec2 middle = middleOf(strip);
    addPicture(strip, "img_ui/actor_info/projection2.png", {middle.x, 0}, kAtBottom)->setFlippedY(true);
    addLabel(strip, LL("pinjie"), {.size = 16}, {42, middle.y});
    orderSp = uiAdd(strip, Sprite::create(), {88, middle.y});
    addLabel(strip, LL("shuxing"), {.size = 16}, {192, middle.y});
    attributeSp = uiAdd(strip, Sprite::create(), {248, middle.y});
}

// --- filling --------------------------------------------------------------------

void GeneralSidePanel::refresh() {
    const int heroId = shown().actorId, mode = shown().openMode;
    actorInfo->updateShow(heroId);
    hpMpInfo->updateShow(heroId);
    armyCapability->updateShow(heroId);
    for (int slot = 0; slot < kSlots; ++slot) showSlot(slot);

    // True where the general is merely looked at, either through onlyCheck or through one of three
    // modes.
    const bool isOnlyShown =
        shown().onlyCheck || mode == kEventBattleRoster || mode == kProfileDetails || mode == kPreviewDetails;
    // Has to come after the card's update above, because a refresh ends an earlier hideBall. The
    // trial tower hides the ball too, even for a general of the player's own.
    if (isOnlyShown || mode == kTrialTowerRoster) hideBall();
    // In the trial tower ownFlag alone decides: with onlyCheck set, an own general's button is
    // still enabled. In the other modes isOnlyShown disables it.
    levelUpButton->setEnabled(mode == kTrialTowerRoster ? general().ownFlag : !isOnlyShown);

    uiSetPicture(orderSp, Fmt("img_ui/actor_info/quality_%d.png", vxData->m_mDicHero[heroId - 1]->quality));
    uiSetPicture(attributeSp, jobKindPicture(general()));
    showCollected();
}

// Brings one icon up to date with the general's slot. A slot whose item is not real goods is
// passed on as null, so the previous general's item does not stay behind.
void GeneralSidePanel::showSlot(int slot) {
    GearSlotSprite* icon = slots[slot];
    if (HistoryGoods* item = general().equipSlots.at(slot); item->isGoods())
        icon->updateSprite(item, false);
    else
        icon->updateSprite(nullptr);
    icon->setAttribute(shown().actorId, slot);
    // Another player's general in the trial tower must not have his gear tapped. In other modes
    // touchEnabled is left as it is.
    if (shown().openMode == kTrialTowerRoster) icon->touchEnabled = general().ownFlag;
}

void GeneralSidePanel::showCollected() { uiSetPicture(heart, screen.isCollected() ? kFullHeart : kEmptyHeart); }

// The boxes cover the same place, so they are switched together and exactly one is visible after
// the call.
void GeneralSidePanel::showEquipment(bool on) {
    equipBgSp->setVisible(on);
    infoBgSp->setVisible(!on);
}

void GeneralSidePanel::hideBall() { actorInfo->canShowBall(false); }
