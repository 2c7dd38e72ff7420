/*
 * Draws material entries in a scrolling grid and passes taps on to a delegate. Two numbers must be
 * kept apart: a position counts cells in the present list, while an entry's index is its own
 * number, used for the tag and for marking. Cells hold no entry but read it from the list whenever
 * they are shown.
 */
#include "screens/treasure_making/TreasureTransformTableView.h"

#include "screens/treasure_strengthening/TreasureEntryIcon.h"
#include "ui/kit/Kit.h"

namespace {

constexpr ListLook kGrid{.view = {312, 388}, .cell = {78, 72}, .columns = 4, .emptyText = "noMaterials"};
constexpr Vec2 kGridPlace{4, 8}, kIconPlace{39, 36};

class TreasureTransformCell : public ListCell {
public:
    using ListCell::init;
    bool init(const TreasureTransformTableView* list) {
        owner = list;
        icon = uiAdd(this, createRef<TreasureEntryIcon>(), kIconPlace);
        // When a press ends, the icon falls back to the entry's own mark, so a selected one stays
        // lit.
        listenToPresses(
            this, [this](const Touch* touch) { return owner->itemAt(touch) == getIndex(); },
            [this](bool pressed) { icon->setSelect(pressed || isSelect); });
        return true;
    }

    void show(int position) override {
        const TreasureTransformData& entry = *owner->getElemDataByIndex(position);
        setTag(entry.getIndex() + 1);
        isSelect = entry.getIsSelect();
        icon->show(entry, TreasurePickRules{owner->getFunctionType()}.barOf(entry), isSelect);
    }

private:
    const TreasureTransformTableView* owner = nullptr;
    TreasureEntryIcon* icon = nullptr;
    bool isSelect = false;
};

} // namespace

bool TreasureTransformTableView::init(TreasureList listed, EventDelegate* owner, int function) {
    if (!ListLayer::init()) return false;
    entries = std::move(listed);
    delegate = owner;
    functionType = function;
    // The list asks this object for its count and cells, so the fields are filled first.
    addList(this, kGrid, kGridPlace);
    return true;
}

ListCell* TreasureTransformTableView::makeCell() { return createRef<TreasureTransformCell>(this); }

const TreasureTransformData* TreasureTransformTableView::getElemDataByIndex(int position) const {
    // The pointer leads into the list and is good only until updateTbvData replaces it.
    return position >= 0 && position < itemCount() ? &entries[position] : nullptr;
}

// The offset counts from the last row.
void TreasureTransformTableView::updateTbvData(TreasureList listed, bool keepOffset, int function) {
    // Read before the reload, which moves the list back to its start.
    const float offset = getTable()->getContentOffset().y;
    entries = std::move(listed);
    functionType = function;
    reloadFromStart();
    const float firstRowOnTop = getTable()->minContainerOffset().y;
    // Ten rows of 72 in a view of 388 give a lowest offset of -332. An old offset of -200 then
    // becomes 132 below the top. A list that fits the view has nothing to restore.
    if (keepOffset && firstRowOnTop < 0) setScrolled(-std::abs(offset) - firstRowOnTop);
}

void TreasureTransformTableView::updateCellSelect(int entryIndex, bool on) {
    for (int position = 0; position < itemCount(); ++position) {
        // Entries already in the wanted state are passed over, so only cells that change are
        // redrawn.
        if (entries[position].getIndex() != entryIndex || entries[position].getIsSelect() == on) continue;
        entries[position].setIsSelect(on);
        refreshItem(position);
    }
}

void TreasureTransformTableView::itemTapped(int position) {
    // The delegate is held weakly; once it is gone, taps are dropped.
    if (EventDelegate* owner = delegate) owner->elemCallBack(cellOf(position));
}
