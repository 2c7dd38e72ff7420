/*
 * Offers the gear that fits one slot of one general, from the bag and from what heroes wear,
 * beside a pane with the selected item's details. gather builds the entries, and the selected
 * index ties grid, pane and answer together: selectionChanged refreshes the pane, and RunFunction
 * turns the pane's answer into a call on the slot icon that opened the window. In quick plan mode
 * the same window fills a preset, which loosens what may be taken or given up.
 */
#include "screens/items/ChangeEquipmentTableView.h"

#include "data/ChessData.h"
#include "model/Equipment.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "model/Loans.h"
#include "model/QuickPlans.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/items/PickerWindow.h"
#include "ui/generals/GearSlotSprite.h"
#include "ui/kit/Kit.h"

namespace {

// Lent items are the client's own business: no request changes them.
bool isEventBattle() { return history->battleType == kEventBattle; }

// Kinds other than weapon and armour share the third slot.
int slotOfKind(int kind) { return kind == GoodsItem::weapon ? 0 : kind == GoodsItem::armour ? 1 : 2; }

// Those whose gear is on offer, by hero id.
std::vector<int> wearers() {
    // In these two battles the lent heroes take the place of the player's own.
    if (isEventBattle() || history->battleType == kTrialTowerBattle) return lentHeroIds();
    std::vector<int> heroIds;
    // Actor ids count from 0 and hero ids from 1, so actor 4 is hero 5.
    for (const auto& [position, actorId] : history->ownHeroIndexList) heroIds.push_back(actorId + 1);
    return heroIds;
}

// Draws one entry of the list with a mark for its wearer. A cell may be given another index later,
// so show sets every mark anew, on or off.
class ChangeEquipmentCell : public ListCell {
public:
    using ListCell::init;
    bool init(const ChangeEquipmentTableView* list) {
        listView = list;
        goodsElement = uiAdd(this, GoodsElemSprite::create(nullptr, 1), kPickerIconPlace);
        goodsElement->touchEnabled = false;
        equipment1Sp = addCentred(goodsElement, uiPicture("img_ui/actor_info/icon13.png"));
        equipment2Sp = addCentred(goodsElement, uiPicture("img_ui/actor_info/icon14.png"));
        selectSp = addPickerSelection(goodsElement);
        return true;
    }

    void show(int index) override {
        // The index must lie within the list, as a null entry is not handled here.
        const EquipmentElem& entry = *listView->getElemDataByIndex(index);
        goodsElement->setName(Fmt("goods%d", index));
        goodsElement->updateSprite(entry.goods, false);
        equipment1Sp->setVisible(entry.isOwn);
        equipment2Sp->setVisible(entry.actorId > 0 && !entry.isOwn);
    }
    void showSelected(bool on) override { selectSp->setVisible(on); }

private:
    const ChangeEquipmentTableView* listView = nullptr;
    GoodsElemSprite* goodsElement = nullptr;
    Sprite* equipment1Sp = nullptr; // he wears it
    Sprite* equipment2Sp = nullptr; // another does
    Sprite* selectSp = nullptr;
};

} // namespace

ChangeEquipmentTableView* ChangeEquipmentTableView::create(int generalId, int slotKind, EventDelegate* opener,
                                                           int listMode) {
    return createRef<ChangeEquipmentTableView>(generalId, slotKind, opener, listMode);
}

bool ChangeEquipmentTableView::init(int heroId, int kind, EventDelegate* opener, int mode) {
    if (!ListLayer::init()) return false;
    generalId = heroId;
    slotKind = kind;
    listMode = mode;
    // Null for an opener of another type; RunFunction then ignores the answers.
    openerDelegate = dynamic_cast<GearSlotSprite*>(opener);
    gather();
    // An empty list makes init fail, and initElemShow relies on this when it reads the first
    // entry.
    if (entries.empty()) return false;
    if (listMode == kQuickPlanMode) sortAttachGoods();
    initElemShow();
    return true;
}

// --- the list -------------------------------------------------------------

// Most stars first, then by the items' own order; of equals, those in the bag.
void ChangeEquipmentTableView::gather() {
    entries.clear();
    const HistoryActor* general = actorOfHero(generalId);
    if (!general) return;
    const auto fits = [&](const HistoryGoods* item) {
        // An item fits if its type suits the slot, the table allows its kind for the general's
        // job, and the item itself accepts this general.
        return item->isGoods() && item->GetGoodsType() == slotKind &&
               vxData->m_ppJobItem[general->getJobId()][item->getItId()] != 0 && item->EnableEquip(generalId);
    };
    // The bag is read before the wearers, and the stable sort below relies on that order for ties.
    const DList<HistoryGoods>& bag = isEventBattle() ? history->eventGoods : history->bagGoods;
    for (int index = 0; index < bag.size(); ++index)
        if (HistoryGoods* item = bag.elementAt(index); fits(item) && item->getGoodAttr()->shizhuang == 0)
            entries.push_back({item});
    for (const int heroId : wearers()) {
        const HistoryActor* wearer = actorOfHero(heroId);
        // A worn item is taken from the one slot that matches, then put to the same test as the
        // bag's, for this general and not for its wearer.
        HistoryGoods* item = wearer ? wearer->equipSlots.at(slotOfKind(slotKind)) : nullptr;
        if (item && fits(item)) entries.push_back({item, heroId, heroId == generalId});
    }
    const auto rank = [](const EquipmentElem& entry) {
        // Pairs compare stars first: (7, 1) comes before (6, 90), and the second number matters
        // just between equal stars.
        return std::pair(entry.goods->GetGoodsStar(), entry.goods->getGoodsSort());
    };
    std::stable_sort(entries.begin(), entries.end(), [&](const auto& a, const auto& b) { return rank(a) > rank(b); });
}

// What the presets of his class hold comes first.
void ChangeEquipmentTableView::sortAttachGoods() {
    // Empty net ids stand for unfilled slots and are skipped.
    std::set<std::string> planned;
    for (const auto& [plan, slots] : quickPlansOf(generalId))
        for (const auto& [slot, netId] : slots)
            if (!netId.empty()) planned.insert(netId);
    // Stable, so both halves keep their order by stars: with B planned, A B C becomes B A C.
    std::stable_partition(entries.begin(), entries.end(),
                          [&](const EquipmentElem& entry) { return planned.count(entry.goods->getNetIdS()) != 0; });
}

const EquipmentElem* ChangeEquipmentTableView::getElemDataByIndex(int index) const {
    return index >= 0 && index < itemCount() ? &entries[index] : nullptr;
}

void ChangeEquipmentTableView::resetTableview() {
    if (generalId < 1 || !vxData->m_mDicHero.count(generalId - 1)) return;
    // Dropped before gather replaces the entries, so that no index into the old ones stays
    // selected.
    select(kNoItem);
    gather();
    // With nothing left to offer the window closes itself, and no member may be used after that.
    if (entries.empty()) return removeFromParent();
    reloadFromStart();
    select(0);
}

// --- showing --------------------------------------------------------------

void ChangeEquipmentTableView::initElemShow() {
    Sprite* window = addPickerWindow(this, "img_ui/text/text52.png");
    GoodsInfoDialogLayer* details = GoodsInfoDialogLayer::create(entries[0].goods, this, entries[0].actorId);
    if (details) {
        details->listMode = listMode;
        details->generalId = generalId;
        details->updateGoodAttach();
        details->setPosition(kPickerPaneWidth, 0);
        window->addChild(details, kPickerDetailsOrder);
    }
    addList(window, kPickerGrid, kPickerGridPlace);
    addPickerClose(window, kClickSound, [this] { removeFromParent(); });
    select(0);
    detailDialog = details; // only now: it shows the first item already
    // select(0) ran while detailDialog was still unset, so selectionChanged returned early and
    // this part has to be done by hand.
    showWhetherWorn();
}

void ChangeEquipmentTableView::showWhetherWorn() {
    const EquipmentElem* entry = getElemDataByIndex(selectedIndex());
    // Taking off is offered for worn items, and in quick plan mode for any entry, since a preset
    // can give up an item that lies in the bag.
    if (GoodsInfoDialogLayer* details = detailDialog; details && entry)
        details->setUnloadable(listMode == kQuickPlanMode || entry->actorId != EquipmentElem::kInBag);
}

ListCell* ChangeEquipmentTableView::makeCell() { return createRef<ChangeEquipmentCell>(this); }

void ChangeEquipmentTableView::selectionChanged() {
    const EquipmentElem* entry = getElemDataByIndex(selectedIndex());
    GoodsInfoDialogLayer* details = detailDialog;
    // Without a selected entry the pane keeps what it showed last.
    if (!entry || !details) return;
    // The pane gets the item's wearer here and the general being equipped in the next line; the
    // two differ when another hero wears the item.
    details->updateAllShow(entry->goods, entry->actorId);
    details->generalId = generalId;
    details->initBattltShow();
    details->clickGooodAttach();
    showWhetherWorn();
}

// --- changing -------------------------------------------------------------

void ChangeEquipmentTableView::RunFunction(int answer) {
    const EquipmentElem* entry = getElemDataByIndex(selectedIndex());
    GearSlotSprite* icon = openerDelegate;
    // The answer is meant for the selected entry, and the icon that carries it out may be gone by
    // now.
    if (!entry || !icon) return;
    // A preset may take what he wears, and give up an item of the bag; a general may not.
    const bool fillsPreset = listMode == kQuickPlanMode;
    // Outside a preset, putting on what he already wears and taking off what lies in the bag are
    // ignored. For taking off, 0 is passed in place of the wearer when the item is the general's
    // own.
    if (answer == GoodsInfoDialogLayer::kChangeAsked && (fillsPreset || !entry->isOwn))
        icon->equipActorGoods(entry->goods, this, entry->actorId);
    else if (answer == GoodsInfoDialogLayer::kUnloadAsked && (fillsPreset || entry->actorId != EquipmentElem::kInBag))
        icon->unloadActorGoods(entry->goods, this, entry->isOwn ? 0 : entry->actorId);
}
