#include "ui/kit/ListLayer.h"

#include "core/Texts.h"
#include "data/GameIds.h"
#include "ui/kit/Labels.h"
#include "ui/kit/Taps.h"

namespace {

// The cells that stand side by side. One is made when an item first needs it.
class Row : public TableViewCell {
public:
    std::vector<ListCell*> cells;
};

} // namespace

TableView* ListLayer::addList(Node* parent, const ListLook& wanted, const Vec2& place) {
    look = wanted;
    table = TableView::create(nullptr, look.view);
    if (look.horizontal) table->setDirection(ScrollView::Direction::HORIZONTAL);
    table->setPosition(place);
    parent->addChild(table);
    // The container hears after the cells' buttons and before the table, which swallows.
    listenToTaps(table->getContainer(), [this](Touch* touch) { tapped(touch); });
    table->setDataSource(this);
    table->reloadData();
    if (look.emptyText) {
        emptyNote = addLabel(parent, LL(look.emptyText), {.color = kEmptyColor},
                             place + Vec2(look.view.width, look.view.height) / 2);
        emptyNote->setVisible(itemCount() == 0);
    }
    return table;
}

// --- rows and cells -------------------------------------------------------------

long ListLayer::numberOfCellsInTableView(TableView*) { return (itemCount() + look.columns - 1) / look.columns; }

float ListLayer::rowLength(int) const { return look.horizontal ? look.cell.width : look.cell.height; }

Size ListLayer::tableCellSizeForIndex(TableView*, long row) {
    const float length = rowLength(static_cast<int>(row));
    return look.horizontal ? Size(length, look.cell.height) : Size(look.cell.width, length);
}

TableViewCell* ListLayer::tableCellAtIndex(TableView* view, long rowIndex) {
    auto* row = static_cast<Row*>(view->dequeueCell());
    if (!row) row = createRef<Row>();
    for (ListCell* cell : row->cells) cell->setVisible(false);

    const Size size = tableCellSizeForIndex(view, rowIndex);
    const int first = static_cast<int>(rowIndex) * look.columns;
    for (int column = 0; column < std::min(look.columns, itemCount() - first); ++column) {
        if (column == std::ssize(row->cells)) row->addChild(row->cells.emplace_back(makeCell()));
        ListCell* cell = row->cells[column];
        cell->setContentSize(size);
        cell->setPosition(look.horizontal ? Vec2(0, size.height * (look.columns - 1 - column))
                                          : Vec2(size.width * column, 0));
        cell->setVisible(true);
        showItem(cell, first + column);
    }
    return row;
}

void ListLayer::showItem(ListCell* cell, int index) {
    cell->shownIndex = index;
    cell->show(index);
    cell->showSelected(selectedId && *selectedId == itemId(index));
}

ListCell* ListLayer::cellOf(int index) const {
    if (!table || index < 0 || index >= itemCount()) return nullptr;
    const auto* row = static_cast<Row*>(table->cellAtIndex(index / look.columns));
    const int column = index % look.columns;
    return row && column < std::ssize(row->cells) ? row->cells[column] : nullptr;
}

void ListLayer::refreshItem(int index) {
    if (ListCell* cell = cellOf(index)) showItem(cell, index);
}

void ListLayer::reloadKeepingPlace() { reloadAt(getScrolled()); }

void ListLayer::reloadFromStart() { reloadAt(0); }

void ListLayer::reloadAt(float distance) {
    table->reloadData();
    setScrolled(distance);
    if (emptyNote) emptyNote->setVisible(itemCount() == 0);
    if (selectedIndex() == kNoItem) select(kNoItem);
}

// --- the place ------------------------------------------------------------------

float ListLayer::getScrolled() const {
    const Vec2 offset = table->getContentOffset();
    return look.horizontal ? -offset.x : offset.y - table->minContainerOffset().y;
}

void ListLayer::setScrolled(float distance) {
    const Vec2 least = table->minContainerOffset(), most = table->maxContainerOffset();
    table->setContentOffset(look.horizontal ? Vec2(std::clamp(-distance, least.x, most.x), most.y)
                                            : Vec2(0, std::clamp(least.y + distance, least.y, most.y)));
}

void ListLayer::scrollToItem(int index) {
    float distance = 0;
    for (int row = 0; row < std::min(index, itemCount()) / look.columns; ++row) distance += rowLength(row);
    setScrolled(distance);
}

// --- taps and the selection -----------------------------------------------------

int ListLayer::itemAt(const Touch* touch) const {
    if (!table->opensTouchesAt(touch->getLocation())) return kNoItem;
    for (const Node* child : table->getContainer()->getChildren()) {
        const auto* row = dynamic_cast<const Row*>(child);
        if (!row) continue;
        for (const ListCell* cell : row->cells)
            if (cell->isVisible() && isTouched(cell, touch) && cell->takesTap(touch)) return cell->getIndex();
    }
    return kNoItem;
}

void ListLayer::tapped(const Touch* touch) {
    const int index = itemAt(touch);
    if (index == kNoItem || index >= itemCount()) return;
    const RefPtr<Node> keep(this); // a choice may close the screen
    if (look.selects) {
        PlayEffect(kClickSound);
        select(index);
    }
    itemTapped(index);
}

int ListLayer::selectedIndex() const {
    for (int index = 0; selectedId && index < itemCount(); ++index)
        if (itemId(index) == *selectedId) return index;
    return kNoItem;
}

void ListLayer::select(int index) {
    const std::optional<std::string> id =
        index >= 0 && index < itemCount() ? std::optional(itemId(index)) : std::nullopt;
    if (id == selectedId) return;
    if (ListCell* former = cellOf(selectedIndex())) former->showSelected(false);
    selectedId = id;
    if (ListCell* cell = cellOf(index)) cell->showSelected(true);
    selectionChanged();
}
