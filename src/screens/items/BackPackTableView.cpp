/*
 * Shows one list of the backpack at a time, out of a copy of them all that listBackPack makes;
 * listKey says which. A tap finds the entry by its position and opens a dialog for a treasure or
 * for counted goods. The dialogs answer through updateRTDate and RunFunction, the first sending a
 * request that ends in a fresh copy, the second leaving for the workshop.
 */
#include "screens/items/BackPackTableView.h"

#include "screens/items/BackPackCellShow.h"
#include "screens/items/BackPackLayer.h"
#include "screens/items/BagRequests.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "screens/items/GoodsInfoDialogLayer.h"
#include "screens/items/SelectNewTreasureLayer.h"
#include "screens/items/TreasureTransformData.h"
#include "screens/treasure_strengthening/TreasureFunLayer.h"
#include "ui/kit/TouchVeil.h"

namespace {

constexpr ListLook kGrid{
    .view = {735, 404}, .cell = {72, 72}, .columns = 10, .selects = true, .emptyText = "noItemsHere"};
constexpr Vec2 kGridPlace{57, 6};

int listOfTab(int tab, int starFilter) {
    switch (tab) {
    // Filter 0 means one star, which is list 1, and filter 8 means list 9.
    case BackPackLayer::kEquipment: return starFilter + 1;
    case BackPackLayer::kConsumables: return kConsumablesList;
    case BackPackLayer::kSpecial: return kSpecialList;
    default: return kPropsList;
    }
}

} // namespace

// The observers registered in init capture this grid, so they must not outlive it.
BackPackTableView::~BackPackTableView() { NotificationCenter::getInstance()->removeAllObservers(this); }

bool BackPackTableView::init(EventDelegate* screen) {
    if (!ListLayer::init()) return false;
    // Stays null if the opener is no node; the closing methods then do nothing.
    backPack = dynamic_cast<Node*>(screen);
    lists = listBackPack();
    addList(this, kGrid, kGridPlace);
    for (const char* change : {"EQU_RE_SCE", "BACKBAG_UPDATE"})
        NotificationCenter::getInstance()->addObserver(
            this, [this](Ref*) { updateDataAndShow(); }, change);
    return true;
}

// --- the lists ------------------------------------------------------------------

void BackPackTableView::setMyType(int tab, int starFilter) {
    // The selection is a position in the old list, so it is dropped before the list changes.
    select(kNoItem);
    listKey = listOfTab(tab, starFilter);
    reloadFromStart();
}

void BackPackTableView::updateDataAndShow() {
    select(kNoItem);
    // Replaces the entries: pointers and references to earlier ones are invalid from here on.
    lists = listBackPack();
    reloadKeepingPlace();
}

int BackPackTableView::itemCount() const {
    // A list that nothing was put into has no key at all, so a missing key counts as empty.
    const auto list = lists.find(listKey);
    return list == lists.end() ? 0 : static_cast<int>(list->second.size());
}

const BackPackData* BackPackTableView::getMyAllMapListByIndex(int position) const {
    // The range check comes first and fails for a missing key, so at() finds its list.
    return position >= 0 && position < itemCount() ? &lists.at(listKey)[position] : nullptr;
}

ListCell* BackPackTableView::makeCell() { return createRef<BackPackCellShow>(this); }

// --- taps -----------------------------------------------------------------------

void BackPackTableView::setClickByIndex(int position) {
    const BackPackData* entry = getMyAllMapListByIndex(position);
    if (!entry) return;
    select(position);
    tappedGoodsId = entry->goodsId;
    if (entry->counted)
        openCountedGoods(*entry);
    else
        openTreasure(*entry);
}

void BackPackTableView::openTreasure(const BackPackData& entry) {
    // The entry holds an id and not the treasure itself, which may be gone since the lists were
    // made.
    HistoryGoods* treasure = findOwnedTreasure(entry.netId).goods;
    if (!treasure) return;
    auto* dialog = GoodsInfoDialogLayer::create(treasure, GoodsInfoDialogLayer::kInBackpack, entry.wearer, this);
    if (!dialog) return;
    dialog->viewKind = GoodsInfoDialogLayer::kGeneralView;
    dialog->setGoodAttachVisible(true);
    itemDialog = dialog;
    openScreen(dialog);
}

void BackPackTableView::openCountedGoods(const BackPackData& entry) {
    ConsumeInfoLayer* dialog = ConsumeInfoLayer::create(entry.goodsId, true);
    openScreen(dialog);
    // useKind is 0 outside the props' list, and such goods get a dialog that just informs.
    if (dialog && entry.useKind > 0) dialog->setIsCanUse(entry.useKind, this, false);
}

// --- what the dialogs ask for ---------------------------------------------------

void BackPackTableView::updateRTDate(int kind, std::map<int, int> values) {
    using Dialog = SelectNewTreasureLayer;
    if (values.empty()) return;
    const auto listAnew = [this] { updateDataAndShow(); };
    // The answer holds the choices but not the chest, hence the goods id kept from the tap.
    if (kind == Dialog::kChoices)
        requestChestContents(this, tappedGoodsId, values, listAnew);
    else if (kind == Dialog::kMaking)
        requestFragmentProduct(this, values[Dialog::kProductKey], values[Dialog::kCountKey], listAnew);
}

void BackPackTableView::RunFunction(int functionId) {
    // The workshop is opened before the dialog and the backpack go. closeBackPack stays last,
    // because removing the backpack can destroy this grid with it.
    auto* workshop = createRef<TreasureFunLayer>();
    workshop->setStrengthMenuState(functionId);
    openScreen(workshop);
    if (itemDialog) itemDialog->removeFromParent();
    closeBackPack();
}

void BackPackTableView::RemoveAllParentLayer() {
    if (backPack) closeBehindNext(backPack.get());
}

void BackPackTableView::closeBackPack() {
    if (backPack) backPack->removeFromParent();
}
