// The dialog's buttons, and what it does with the panels beside it.
#include "core/ChessApplication.h"
#include "data/ChessData.h"
#include "model/AthleticsDataManager.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/QuickPlans.h"
#include "screens/general_growth/ActorPopLayer.h"
#include "screens/general_growth/GrowthPrices.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/GoodsAttachPanels.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/treasure_making/TreasureRepairLayer.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kSideButton = "img_ui/city_battle/btn_4_1.png";
constexpr float kButtonY = 27;
constexpr int kMakingTab = 0;

// An index without an entry for the workshop leaves it open. Otherwise the master's level must
// reach openlevel, and being equal to it is enough.
bool isWorkshopOpen() {
    if (!vxData->m_mOpenLevelIndex.count(CityFunction::workshop)) return true;
    return history->getMasterLv() >=
           vxData->m_mOpenLevelList[vxData->m_mOpenLevelIndex[CityFunction::workshop]]->openlevel;
}

// The first word follows the state passed in. The button does not watch attachShown itself, so its
// caption has to be set again whenever that flag flips.
std::string attachCaption(bool shown) { return Fmt("%s%s", LL(shown ? "yincang" : "xianshi"), LL("xiaoguo")); }

} // namespace

// --- buttons --------------------------------------------------------------

void GoodsInfoDialogLayer::addBottomButtons() {
    const bool selects = showMode == kToSelect || showMode == kToDeselect;
    // Testing goods here is what allows isTreasure() to be called on it below. A dialog that was
    // opened with a goods id alone gets no buttons for equipping, and neither does the battle
    // view.
    const bool equips = goods && viewKind != kBattleView && (showMode == kInSlot || showMode == kBesideList);
    if (!selects && !equips) return;
    const float middle = middleOf(panelSprite).x;
    addPicture(panelSprite, "img_ui/bg/bg_line.png", {middle, 61});
    // This return has to come before goods is used, since a picker may have given only an id and
    // goods is then null.
    if (selects) return addSelectButton();
    if (goods->isTreasure()) return addChangeButtons();
    addButton(panelSprite, "strengMenuItem",
              {.picture = kRedButton, .captionPicture = "img_ui/text/text56.png", .press = Press::tint},
              {middle, kButtonY}, [this] { clickStrengLayer(); });
}

// One button serves both modes and sends the same answer from each, so the opener has to know
// itself whether the material was chosen before. Without selectEnabled the button is still shown,
// but takes no taps.
void GoodsInfoDialogLayer::addSelectButton() {
    const ButtonLook look{.picture = kRedButton,
                          .caption = LL(showMode == kToSelect ? "xuanzecailiao" : "quxiaoxuanze"),
                          .text = {.size = 20},
                          .press = Press::tint};
    addButton(panelSprite, "selectMenuItem", look, {middleOf(panelSprite).x, kButtonY}, [this] {
        clickSelectLayer();
    })->setEnabled(selectEnabled);
}

// The two buttons are created together, and in the other dialogs both pointers stay null. Code
// that runs for any mode must test for that, as setUnloadable and updateGoodAttachBtn do.
void GoodsInfoDialogLayer::addChangeButtons() {
    const auto look = [](const char* picture, const char* caption, const Vec2& anchor) {
        return ButtonLook{.picture = picture,
                          .captionPicture = caption,
                          .captionShift = {0, 2},
                          .press = Press::tint,
                          .anchor = anchor};
    };
    const float middle = middleOf(panelSprite).x;
    // The anchors are the facing edges, so the gap of 12 in the middle stays the same however wide
    // the pictures are.
    changeButton = addButton(panelSprite, "changeMenuItem",
                             look("img_ui/event/_0022_button1.png", "img_ui/text/text31.png", kAtRight),
                             {middle - 6, kButtonY}, [this] { clickChangeLayer(); });
    unloadButton = addButton(panelSprite, "unloadMenuItem",
                             look("img_ui/event/_0021_button2.png", "img_ui/text/text55.png", kAtLeft),
                             {middle + 6, kButtonY}, [this] { clickUnloadLayer(); });
}

// It stands upright against the panel's right edge.
void GoodsInfoDialogLayer::addForgeButton() {
    if (showMode != kInSlot && showMode != kInBackpack) return;
    if (!goods || !goods->isTreasure() || viewKind == kBattleView || !isWorkshopOpen()) return;
    // What is made of lent gear would be undone when the roster takes it back.
    if (AthleticsDataManager::getInstance()->isLendingGear()) return;
    // The wrap width equals the font size of 18, so a caption in full-width characters breaks
    // after each of them and runs downwards.
    const ButtonLook look{.picture = kSideButton,
                          .caption = LL(goods->getTatter() == 1 ? "xiufu" : "duanzao"),
                          .text = {.size = 18, .color = {220, 220, 220}, .width = 18},
                          .press = Press::tint,
                          .anchor = kAtBottomLeft};
    PictureButton* button = addButton(panelSprite, "forgeMenuItem", look, {}, [this] { clickToStrengLayer(); });
    // The turn of 90 degrees goes clockwise around the bottom left corner, so the button's width
    // then reaches down from this point. A picture of 100 by 40 covers the 40 to the right of the
    // panel and the heights 0 to 100. The caption is turned back by the same angle to stay
    // readable.
    button->setPosition({panelSprite->getContentSize().width, button->getContentSize().width});
    button->setRotation(90);
    button->getCaption()->setRotation(-90);
}

// The opener is held weakly. If it has gone by the time of the tap, the answer is dropped.
void GoodsInfoDialogLayer::tellOpener(Answer answer) {
    if (EventDelegate* listener = opener) listener->RunFunction(answer);
}

void GoodsInfoDialogLayer::clickSelectLayer() {
    // The opener may take this dialog off the screen while it handles the answer. Without this
    // reference the object could be freed before removeFromParent runs.
    const RefPtr<Node> keep(this);
    tellOpener(kSelectAsked);
    removeFromParent();
}

void GoodsInfoDialogLayer::clickChangeLayer() {
    if (showMode == kBesideList) return tellOpener(kChangeAsked);
    // The list is given the opener itself and not this dialog, which leaves the screen right
    // afterwards.
    openScreen(ChangeEquipmentTableView::create(actorId, goods->GetGoodsType(), opener, 0));
    removeFromParent();
}

// Beside a list the opener does the work and the dialog stays. Otherwise the slot icon unloads the
// item, and the dialog closes even when the opener is gone or is no slot icon.
void GoodsInfoDialogLayer::clickUnloadLayer() {
    if (showMode == kBesideList) return tellOpener(kUnloadAsked);
    const RefPtr<Node> keep(this);
    if (auto* slot = dynamic_cast<GearSlotSprite*>(opener.get())) slot->unloadActorGoods(goods);
    removeFromParent();
}

void GoodsInfoDialogLayer::setUnloadable(bool on) {
    if (unloadButton) unloadButton->setEnabled(on);
}

// An assist item is refused before its level is looked at. The price is worked out at each tap, so
// it fits the level that the item has by then. The pop-up reports back to this dialog, which
// passes the answer on.
void GoodsInfoDialogLayer::clickStrengLayer() {
    if (goods->isAssist()) return toast(LL("bukeshengji"));
    if (goods->GetLvIsMax()) return toast(LL("yijingdaodazuidadengji"));
    openScreen(ActorPopLayer::create(kItemLevelUpPop, this,
                                     {{ActorPopLayer::kJadeSealPrice, gearLevelPrice(actorId, *goods)}}));
}

// Both numbers are dropped: the opener hears 0 and 0, and childNode becomes null.
void GoodsInfoDialogLayer::popLayerCallBack(int, int) { popLayerCallBackAndChildNode(0, 0, nullptr); }

void GoodsInfoDialogLayer::popLayerCallBackAndChildNode(int answer, int value, Node* node) {
    // The opener receives this dialog as the node, not the pop-up, so the pop-up is remembered
    // here before the opener runs.
    childNode = node;
    if (EventDelegate* listener = opener) listener->popLayerCallBackAndChildNode(answer, value, this);
}

// A treasure whose tatter is 1 goes to the repair screen, any other to the workshop's making tab.
// Only the second way asks the opener to clear its parent layers, which may include this dialog;
// the reference held here keeps it alive until the last line.
void GoodsInfoDialogLayer::clickToStrengLayer() {
    const RefPtr<Node> keep(this);
    if (goods->getTatter() == 1) {
        openScreen(TreasureRepairLayer::create(goods));
    } else if (TreasureFunLayer* workshop = TreasureFunLayer::create()) {
        openScreen(workshop);
        workshop->chooseFunMenu(kMakingTab);
        if (EventDelegate* listener = opener) listener->RemoveAllParentLayer();
    }
    removeFromParent();
}

// --- the panels of casting and enchanting ---------------------------------

void GoodsInfoDialogLayer::addAttachButton() {
    const ButtonLook look{
        .picture = kSideButton, .caption = attachCaption(false), .text = {.size = 21}, .press = Press::none};
    attachButton = addButton(panelSprite, "attachMenuItem", look, {238, 340}, [this] { clickAttachInfo(); });
    attachButton->setScale(0.7f);
    // It stays hidden until updateGoodAttach docks the dialog. The caption above matches
    // attachShown, which starts as false.
    attachButton->setVisible(false);
}

void GoodsInfoDialogLayer::initBattltShow() {
    // An item that fails isGoods() leaves the panels as they were filled before.
    if (goods && goods->isGoods()) attachPanels->fill(*goods, {.inBattle = viewKind == kBattleView});
}

void GoodsInfoDialogLayer::addBattltShow() {
    if (!goods || !goods->isGoods()) return;
    attachPanels->placeBesideMiddle(355);
    attachPanels->fill(*goods, {.castsAnyItem = true});
}

void GoodsInfoDialogLayer::setGoodAttachVisible(bool shown) {
    // The item of a general's slot is gone once it is unloaded.
    if (const GoodsItem* item = record()) attachPanels->show(shown, *item);
}

void GoodsInfoDialogLayer::resetGoodAttachPos() { attachPanels->placeBesideMiddle(); }

// The panels are only moved here. Whether they are seen still depends on attachShown, which the
// button flips.
void GoodsInfoDialogLayer::updateGoodAttach() {
    setSwallow(false);
    attachButton->setVisible(true);
    attachPanels->placeBesideDock();
    updateGoodAttachBtn();
}

void GoodsInfoDialogLayer::clickAttachInfo() {
    // The flag flips first because caption and panels both follow it. On the first tap it turns
    // from false to true and the panels appear.
    attachShown = !attachShown;
    attachButton->setCaption(attachCaption(attachShown));
    setGoodAttachVisible(attachShown);
}

// Flips nothing: it applies the present state again, so that the panels stay open or closed as the
// player left them when the item has changed.
void GoodsInfoDialogLayer::clickGooodAttach() {
    setGoodAttachVisible(attachShown);
    updateGoodAttachBtn();
}

// Looks through the slots of all positions in the general's plans. An empty slot has an empty id
// and is skipped, or else an item without a net id would match it. goods must not be null.
bool GoodsInfoDialogLayer::isInPreset() const {
    for (const auto& [position, slots] : quickPlansOf(generalId))
        for (const auto& [slot, netId] : slots)
            if (!netId.empty() && netId == goods->getNetIdS()) return true;
    return false;
}

void GoodsInfoDialogLayer::updateGoodAttachBtn() {
    // Outside a preset, or without a general, both buttons stay as they were. Testing changeButton
    // covers unloadButton too, since they are created together.
    if (listMode != kQuickPlanMode || generalId < 1 || !changeButton) return;
    const bool isUsed = isInPreset();
    changeButton->setVisible(!isUsed);
    unloadButton->setVisible(isUsed);
    // Only one of the two is visible now, so each is moved from its side of the gap to the middle.
    // Doing it again for the next item changes nothing.
    for (Node* button : {changeButton, unloadButton}) {
        button->setAnchorPoint(kAtCentre);
        button->setPositionX(middleOf(panelSprite).x);
    }
}
