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

// Rows that exist only while they can be seen. They exist as soon as `create`, a
// change of the fill order or `reloadData` returns, before the table is in a scene;
// each of the three asks for count, sizes and cells anew. Recycled cells keep their
// timers and actions. Content shorter than the view hangs from the top.
class TableView : public ScrollView {
public:
    enum class VerticalFillOrder { TOP_DOWN, BOTTOM_UP };
    static TableView* create(TableViewDataSource* source, const Size& viewSize, Node* container = nullptr);
    TableView();
    ~TableView() override;

    void setDataSource(TableViewDataSource* value) { source = value; }
    void setDelegate(TableViewDelegate* value) { tableDelegate = value; delegate = value; }
    TableViewDelegate* getDelegate() const { return tableDelegate; }
    void setVerticalFillOrder(VerticalFillOrder value);
    void setDirection(ScrollView::Direction value);
    // Back to the first row.
    void reloadData();
    // A cell that is out of use, or null.
    TableViewCell* dequeueCell();
    // Null while off screen.
    TableViewCell* cellAtIndex(long index) const;
    void updateCellAtIndex(long index);
    void insertCellAtIndex(long index);
    void removeCellAtIndex(long index);

    void onTouchEnded(Touch* touch, Event* event) override;
    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void onScrolled() override;

private:
    void measure();
    void showCells();
    long indexAt(float along) const;
    Vec2 placeOf(long index) const;
    void recycle(TableViewCell* cell);
    void unhighlight();

    TableViewDataSource* source = nullptr;
    TableViewDelegate* tableDelegate = nullptr;
    VerticalFillOrder order = VerticalFillOrder::TOP_DOWN;
    std::vector<float> ends;            // of each row along the scrolling direction
    std::map<long, RefPtr<TableViewCell>> used;
    std::vector<RefPtr<TableViewCell>> free;
    RefPtr<TableViewCell> touched;
};

} // namespace engine
