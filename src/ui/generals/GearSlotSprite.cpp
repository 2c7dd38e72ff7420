#include "ui/generals/GearSlotSprite.h"

#include "core/ChessSound.h"
#include "model/QuickPlans.h"
#include "screens/items/ChangeEquipmentTableView.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "ui/dialogs/DJPopLayer.h"
#include "ui/kit/Prompts.h"

namespace {

constexpr int kTreasureSlots = 3;

// The kind of item that a slot takes.
int slotKind(int position) {
    constexpr int kKinds[kTreasureSlots] = {GoodsItem::weapon, GoodsItem::armour, GoodsItem::accessory};
    return position >= 0 && position < kTreasureSlots ? kKinds[position] : -1;
}

} // namespace

// --- taps -----------------------------------------------------------------

void GearSlotSprite::onTapped() {
    PlayEffect(kClickSound);
    if (rosterMode == kQuickPlanMode) {
        if (quickPlansOf(heroId).count(quickPlanIndex)) openChoice(kQuickPlanMode);
        return;
    }
    if (heroId < 1) return;
    if (hasItem()) return openItem();
    if (viewKind != GoodsInfoDialogLayer::kBattleView) openChoice(0);
}

void GearSlotSprite::openItem() {
    if (isLineUpGear(rosterMode) && slotPosition >= kTreasureSlots) return;
    openScreen(GoodsInfoDialogLayer::create(goods, heroId, this, viewKind));
}

void GearSlotSprite::openChoice(int mode) {
    Layer* list = ChangeEquipmentTableView::create(heroId, slotKind(slotPosition), this, mode);
    if (!list) return toast(LF("myshwjdzb", LL("zhuangbei")));
    openScreen(list);
}

// --- what the dialogs ask -------------------------------------------------

void GearSlotSprite::equipActorGoods(HistoryGoods* item, Node* asker, int sourceHeroId) {
    const GearChange change(place(), item, sourceHeroId, true);
    const GearQuestion question = questionBefore(change);
    if (question.text.empty()) return send(change, asker);
    DJPopLayer* dialog = DJPopLayer::create();
    question.note.empty() ? dialog->setTitle(question.text) : dialog->setTitle(question.text, question.note);
    dialog->setCancelCallBack([dialog](Ref*) { dialog->removeFromParent(); });
    dialog->setConfirmCallBack([=, icon = Weak<GearSlotSprite>(this), list = Weak<Node>(asker)](Ref*) {
        const RefPtr<Node> keep(dialog);
        dialog->removeFromParent();
        if (icon) icon->send(change, list.get());
    });
    openScreen(dialog);
}

void GearSlotSprite::unloadActorGoods(HistoryGoods* item, Node* asker, int sourceHeroId) {
    send({place(), item, sourceHeroId, false}, asker);
}

void GearSlotSprite::send(const GearChange& change, Node* asker) {
    sendGearChange(change, [icon = Weak<GearSlotSprite>(this), list = Weak<Node>(asker)] {
        if (icon) icon->showChange(list.get());
    });
}

void GearSlotSprite::showChange(Node* asker) {
    if (rosterMode == kQuickPlanMode) {
        if (EventDelegate* listener = delegate) listener->updateParentShow();
        if (asker) asker->removeFromParent();
        return;
    }
    if (auto* list = dynamic_cast<ChangeEquipmentTableView*>(asker)) list->resetTableview();
    if (EventDelegate* listener = delegate) listener->updateShow(0);
}

void GearSlotSprite::RemoveAllParentLayer() {
    if (EventDelegate* listener = delegate) listener->RemoveAllParentLayer();
}

void GearSlotSprite::popLayerCallBackAndChildNode(int answer, int, Node* asker) {
    if (answer != 0) return;
    sendGearLevelUp(place(), [icon = Weak<GearSlotSprite>(this), shown = Weak<Node>(asker)] {
        if (auto* dialog = dynamic_cast<GoodsInfoDialogLayer*>(shown.get())) dialog->updateShow();
        if (EventDelegate* listener = icon ? icon->delegate.get() : nullptr) listener->updateShow(0);
    });
}
