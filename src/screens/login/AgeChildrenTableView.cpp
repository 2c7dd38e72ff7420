#include "screens/login/AgeChildrenTableView.h"

#include "screens/login/AgeChildrenCell.h"

namespace {

const Size kViewSize{440, 360};

} // namespace

bool AgeChildrenTableView::init() {
    if (!Layer::init()) return false;
    initControl();
    return true;
}

void AgeChildrenTableView::initControl() {
    table = TableView::create(this, kViewSize);
    table->setDirection(ScrollView::Direction::VERTICAL);
    table->setDelegate(this);
    table->setVerticalFillOrder(TableView::VerticalFillOrder::TOP_DOWN); // with the height that is known by now
    addChild(table);
    table->setTouchEnabled(cellHeight > kViewSize.height);
}

Size AgeChildrenTableView::tableCellSizeForIndex(TableView*, long) { return {kViewSize.width, cellHeight}; }

TableViewCell* AgeChildrenTableView::tableCellAtIndex(TableView* view, long) {
    auto* cell = dynamic_cast<AgeChildrenCell*>(view->dequeueCell());
    if (cell)
        cell->updateCell();
    else
        cell = AgeChildrenCell::create();
    cellHeight = cell->getCellHeight();
    return cell;
}
