// Long lists.
#pragma once

#include <map>
#include <vector>

#include "engine/ScrollView.h"

namespace engine {

class TableView;

class TableViewCell : public Node {
public:
    static TableViewCell* create();
    long getIdx() const { return index; }
    void setIdx(long value) { index = value; }
    // Before a used cell is handed out again.
    virtual void reset() {}

private:
    long index = -1;
};

class TableViewDataSource {
public:
    virtual ~TableViewDataSource() = default;
    virtual long numberOfCellsInTableView(TableView*) { return 0; }
    // May differ from row to row.
    virtual Size tableCellSizeForIndex(TableView*, long) { return {}; }
    virtual TableViewCell* tableCellAtIndex(TableView*, long) { return nullptr; }
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    // After the cell's own listeners, and only when the table was not dragged.
    virtual void tableCellTouched(TableView*, TableViewCell*) {}
    virtual void tableCellHighlight(TableView*, TableViewCell*) {}
    virtual void tableCellUnhighlight(TableView*, TableViewCell*) {}
};

// Rows that exist only while they can be seen. They exist as soon as `create`,
// `setVerticalFillOrder` or `reloadData` returns, before the table is in a scene; each
// of the three asks for count, sizes and cells anew. Recycled cells keep their timers
// and actions. Content shorter than the view hangs from the top.
class TableView : public ScrollView {
public:
    enum class VerticalFillOrder { TOP_DOWN, BOTTOM_UP };
    static TableView* create(TableViewDataSource* source, const Size& viewSize, Node* container = nullptr);
    TableView();
    ~TableView() override;
    using ScrollView::init;
    bool init(TableViewDataSource* source, const Size& viewSize, Node* container);

    // Not owned, as the delegate: it outlives the table, or is taken off.
    void setDataSource(TableViewDataSource* value) { source = value; }
    void setDelegate(TableViewDelegate* value) { delegate = tableDelegate = value; }
    TableViewDelegate* getDelegate() const { return tableDelegate; }
    void setVerticalFillOrder(VerticalFillOrder value);
    VerticalFillOrder getVerticalFillOrder() const { return order; }
    // Rows for a vertical table, columns for a horizontal one.
    void setDirection(ScrollView::Direction value);
    // Back to the first row.
    void reloadData();
    // A cell that is out of use, or null.
    TableViewCell* dequeueCell();
    // Null while off screen.
    TableViewCell* cellAtIndex(long index) const;
    // Asks for this cell anew, if it can be seen.
    void updateCellAtIndex(long index);
    // The source has one row more, or one less: the table stays where it is.
    void insertCellAtIndex(long index);
    void removeCellAtIndex(long index);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void onScrolled() override;

private:
    bool runsDown() const { return !motion.horizontal && order == VerticalFillOrder::TOP_DOWN; }
    void measure();
    void rebuildInPlace();
    void showCells();
    void showCell(long index);
    // The rows in sight, the last one excluded.
    std::pair<long, long> inSight() const;
    long indexAt(float along) const;
    Vec2 placeOf(long index) const;
    void recycle(TableViewCell* cell);
    void recycleAll();
    void unhighlight();

    TableViewDataSource* source = nullptr;
    TableViewDelegate* tableDelegate = nullptr;
    VerticalFillOrder order = VerticalFillOrder::TOP_DOWN;
    std::vector<float> ends; // of each row, from the first one's start
    std::map<long, RefPtr<TableViewCell>> used;
    std::vector<RefPtr<TableViewCell>> free;
    RefPtr<TableViewCell> touched;
    unsigned long generation = 0; // counts the reloads
};

} // namespace engine
