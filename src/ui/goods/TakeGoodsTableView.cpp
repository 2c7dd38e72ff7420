/*
 * Turns a map of goods into numbered rows for a list and opens a matching description when a row
 * is tapped. The cells read both maps through the getters.
 */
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
    goods = std::move(gained);
    // The map is sorted by id, so ids 7 and 12 become rows 0 and 1. This precedes addList, because
    // itemCount is the size of rows.
    for (const auto& [id, amount] : goods) rows.emplace(static_cast<int>(rows.size()), id);

    addList(this, {.view = kView, .cell = kRow});
    return true;
}

ListCell* TakeGoodsTableView::makeCell() { return TakeGoodsCell::create(this); }

void TakeGoodsTableView::itemTapped(int row) {
    const int goodsId = rows.at(row);
    const HistoryGoods goodsOfRow(goodsId);
    // Ids that are no goods have no description, so the tap does nothing.
    if (!goodsOfRow.isGoods()) return;
    if (!goodsOfRow.isConsume()) return openItemInfo(goodsOfRow, kDialogZ);
    ChessApplication::getInstance()->AddFunctionLayer(ConsumeInfoLayer::create(goodsId, false), kDialogZ);
}
