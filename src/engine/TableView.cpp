/*
 * Shows a long list with cells for just the rows in sight. measure asks the source for the row
 * sizes and keeps their running ends; inSight turns the scroll offset into a range of rows, and
 * showCells recycles the cells outside it and asks the source for the missing ones. Recycled cells
 * wait in free until dequeueCell hands them out again. recycleAll raises generation, by which code
 * that called the source notices that the table was reloaded meanwhile.
 */
#include "engine/TableView.h"

namespace engine {

TableViewCell* TableViewCell::create() { return createRef<TableViewCell>(); }

TableView* TableView::create(TableViewDataSource* source, const Size& viewSize, Node* container) {
    return createRef<TableView>(source, viewSize, container);
}

TableView::TableView() = default;

TableView::~TableView() = default;

bool TableView::init(TableViewDataSource* data, const Size& size, Node* node) {
    direction = Direction::VERTICAL;
    if (!ScrollView::init(size, node)) return false;
    source = data;
    reloadData();
    return true;
}

void TableView::setVerticalFillOrder(VerticalFillOrder value) {
    order = value;
    reloadData(); // also for the same order: rows may know their heights only now
}

void TableView::setDirection(ScrollView::Direction value) {
    if (value == direction) return;
    ScrollView::setDirection(value);
    reloadData();
}

// --- rows ---------------------------------------------------------------------------

void TableView::reloadData() {
    // Source and delegate are called below and may let go of the table; this holds it until the
    // end.
    const RefPtr<Node> keep(this);
    recycleAll();
    measure();
    const Vec2 first(0, runsDown() ? minContainerOffset().y : maxContainerOffset().y);
    setContentOffset(first);
}

// Heights of 40, 60 and 50 give ends of 40, 100 and 150; a row starts where the one before ends. A
// negative count means no rows.
void TableView::measure() {
    const long count = source ? std::max(source->numberOfCellsInTableView(this), 0L) : 0;
    ends.resize(static_cast<size_t>(count));
    float end = 0;
    for (long i = 0; i < count; ++i) {
        const Size size = source->tableCellSizeForIndex(this, i);
        end += motion.horizontal ? size.width : size.height;
        ends[static_cast<size_t>(i)] = end;
    }
    setContentSize(motion.horizontal ? Size(end, viewSize.height) : Size(viewSize.width, end));
}

// The row that covers a distance from the first row's start.
long TableView::indexAt(float along) const { return std::upper_bound(ends.begin(), ends.end(), along) - ends.begin(); }

// Gives the first row and one past the last. Take heights 40, 60 and 50 running down in a view 100
// high: offset -50 makes from 0 and gives rows 0 and 1, as row 2 only touches the edge; offset -40
// makes from 10, and row 2 joins.
std::pair<long, long> TableView::inSight() const {
    const Vec2 offset = getContentOffset();
    float from = -offset.y, length = viewSize.height;
    if (motion.horizontal)
        from = -offset.x, length = viewSize.width;
    else if (runsDown())
        from = getContentSize().height + offset.y - viewSize.height;
    const long count = static_cast<long>(ends.size());
    // indexAt skips rows that end at from: heights 0, 0 and 40 give row 2 for from 0, and the loop
    // below goes back to row 0.
    long first = std::min(indexAt(from), count);
    // Rows without a height are built too: some know theirs only then.
    const auto startOf = [this](long index) { return index > 0 ? ends[static_cast<size_t>(index) - 1] : 0; };
    while (first > 0 && startOf(first) == from && startOf(first - 1) == from) --first;
    // A row that only touches the edge is not in sight.
    const long last = std::lower_bound(ends.begin(), ends.end(), from + length) - ends.begin();
    return {first, from + length <= 0 ? first : std::min(last + 1, count)};
}

Vec2 TableView::placeOf(long index) const {
    const float start = index > 0 ? ends[static_cast<size_t>(index) - 1] : 0;
    if (motion.horizontal) return {start, 0};
    // This is the cell's lower left corner: in content 150 high, a first row of 40 that runs down
    // sits at 110.
    return {0, runsDown() ? getContentSize().height - ends[static_cast<size_t>(index)] : start};
}

void TableView::showCells() {
    const auto [first, last] = inSight();
    // Recycling comes before building, so that cells leaving on one side can serve rows coming in
    // on the other.
    for (auto it = used.begin(); it != used.end();) {
        const RefPtr<TableViewCell> cell = it->second;
        if (it->first >= first && it->first < last) {
            ++it;
            continue;
        }
        it = used.erase(it);
        recycle(cell);
    }
    const unsigned long present = generation;
    for (long i = first; i < last && present == generation; ++i)
        if (!used.contains(i)) showCell(i);
}

void TableView::showCell(long index) {
    if (!source) return;
    const unsigned long present = generation;
    const RefPtr<TableViewCell> cell(source->tableCellAtIndex(this, index));
    // The source may have reloaded the table while making the cell; the index is then out of date
    // and the cell is not placed.
    if (!cell || present != generation) return;
    cell->setIdx(index);
    cell->setAnchorPoint(Vec2(0, 0));
    cell->setPosition(placeOf(index));
    if (cell->getParent() != container) container->addChild(cell);
    used[index] = cell;
}

void TableView::recycle(TableViewCell* cell) {
    const RefPtr<TableViewCell> keep(cell);
    // Done before the index becomes -1, so the delegate still learns which row loses its
    // highlight. onTouchEnded takes a negative index as a recycled cell.
    if (cell == touched) unhighlight();
    cell->setIdx(-1);
    if (cell->getParent()) cell->getParent()->detachChild(cell);
    free.emplace_back(cell);
}

void TableView::recycleAll() {
    ++generation;
    const auto cells = std::exchange(used, {});
    for (const auto& [index, cell] : cells) recycle(cell);
}

TableViewCell* TableView::dequeueCell() {
    if (free.empty()) return nullptr;
    const RefPtr<TableViewCell> cell = free.back();
    free.pop_back();
    cell->reset();
    // The pool has given up its reference; this one lasts until the autorelease, so the caller
    // gets a live pointer.
    cell->retain();
    cell->autorelease();
    return cell;
}

TableViewCell* TableView::cellAtIndex(long index) const {
    const auto found = used.find(index);
    return found == used.end() ? nullptr : found->second.get();
}

void TableView::updateCellAtIndex(long index) {
    const auto found = used.find(index);
    if (found == used.end()) return;
    const RefPtr<TableViewCell> cell = found->second;
    used.erase(found);
    recycle(cell);
    showCell(index);
}

void TableView::rebuildInPlace() {
    const RefPtr<Node> keep(this);
    // Keeps the content's top edge where it is while rows change: at offset -50 and height 150 it
    // lies at 100, so a new height of 200 asks for offset -100.
    const float fromTop = getContentOffset().y + getContentSize().height;
    recycleAll();
    measure();
    motion.setRange(viewSize, getContentSize());
    const float y = runsDown() ? fromTop - getContentSize().height : getContentOffset().y;
    setContentOffset(motion.clamp(Vec2(getContentOffset().x, y)));
}

// The index is not needed: the source must already count the new row, and the rows in sight are
// built anew.
void TableView::insertCellAtIndex(long) { rebuildInPlace(); }

void TableView::removeCellAtIndex(long) { rebuildInPlace(); }

void TableView::onScrolled() {
    showCells();
    ScrollView::onScrolled();
}

// --- touch --------------------------------------------------------------------------

bool TableView::onTouchBegan(Touch* touch, Event* event) {
    if (!ScrollView::onTouchBegan(touch, event)) return false;
    const Vec2 point = container->convertTouchToNodeSpace(touch);
    const float along = motion.horizontal ? point.x : runsDown() ? getContentSize().height - point.y : point.y;
    // indexAt gives 0 for a distance before the first row, hence the check. Past the last row
    // there is no cell, and touched becomes null.
    touched = along < 0 ? nullptr : cellAtIndex(indexAt(along));
    if (touched && tableDelegate) tableDelegate->tableCellHighlight(this, touched);
    return true;
}

void TableView::unhighlight() {
    // Cleared before the delegate hears of it, so a highlight gets one unhighlight at most.
    const RefPtr<TableViewCell> cell = std::exchange(touched, {});
    if (cell && tableDelegate) tableDelegate->tableCellUnhighlight(this, cell);
}

void TableView::onTouchMoved(Touch* touch, Event* event) {
    ScrollView::onTouchMoved(touch, event);
    if (dragged) unhighlight();
}

void TableView::onTouchEnded(Touch* touch, Event* event) {
    const RefPtr<Node> keep(this);
    // Kept here because unhighlight clears touched before the delegate is told of the tap.
    const RefPtr<TableViewCell> cell = touched;
    ScrollView::onTouchEnded(touch, event);
    unhighlight();
    // A cell that was recycled meanwhile shows another row.
    if (!cell || cell->getIdx() < 0 || dragged || !opensTouchesAt(touch->getLocation())) return;
    if (tableDelegate) tableDelegate->tableCellTouched(this, cell);
}

void TableView::onTouchCancelled(Touch* touch, Event* event) {
    ScrollView::onTouchCancelled(touch, event);
    unhighlight();
}

} // namespace engine
