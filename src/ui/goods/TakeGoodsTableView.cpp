#include "ui/goods/TakeGoodsTableView.h"

#include "core/ChessApplication.h"
#include "model/HistoryGoods.h"
#include "screens/items/ConsumeInfoLayer.h"
#include "ui/goods/ItemIconParts.h"
#include "ui/goods/TakeGoodsCell.h"

namespace {

constexpr Size kView{258, 327};
constexpr Size kRow{258, 73};
constexpr int kDialogZ = 20;

} // namespace

TakeGoodsTableView* TakeGoodsTableView::create(EventDelegate*, std::map<int, int> goods) {
    return createRef<TakeGoodsTableView>(std::move(goods));
}

bool TakeGoodsTableView::init(std::map<int, int> gained) {
    if (!YxLayer::init()) return false;
    setSwallow(false);
    goods = std::move(gained);
    for (const auto& [id, amount] : goods) rows.emplace(static_cast<int>(rows.size()), id);

    TableView* table = TableView::create(this, kView);
    table->setDirection(ScrollView::Direction::VERTICAL);
    table->setVerticalFillOrder(TableView::VerticalFillOrder::TOP_DOWN);
    table->setDelegate(this);
    addChild(table);
    return true;
}

long TakeGoodsTableView::numberOfCellsInTableView(TableView*) { return static_cast<long>(goods.size()); }

Size TakeGoodsTableView::tableCellSizeForIndex(TableView*, long) { return kRow; }

TableViewCell* TakeGoodsTableView::tableCellAtIndex(TableView* table, long index) {
    const int row = static_cast<int>(index);
    auto* cell = static_cast<TakeGoodsCell*>(table->dequeueCell());
    if (!cell) return TakeGoodsCell::create(row, this);
    cell->UpDateCell(row);
    return cell;
}

void TakeGoodsTableView::tableCellTouched(TableView*, TableViewCell* cell) {
    const auto row = rows.find(static_cast<int>(cell->getIdx()));
    if (row == rows.end()) return;
    const HistoryGoods goodsOfRow(row->second);
    if (!goodsOfRow.isGoods()) return;
    if (!goodsOfRow.isConsume()) return openItemInfo(goodsOfRow, kDialogZ);
    ChessApplication::getInstance()->AddFunctionLayer(ConsumeInfoLayer::create(row->second, false), kDialogZ);
}
