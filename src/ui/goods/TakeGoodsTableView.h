#pragma once

#include "core/YxLayer.h"

// The list in the pop-up of received goods: a row for each, by ascending id. A tap on a
// row tells what the item is.
class TakeGoodsTableView : public YxLayer, public TableViewDataSource, public TableViewDelegate {
public:
    static TakeGoodsTableView* create(EventDelegate* delegate, std::map<int, int> goods);
    const char* className() const override { return "TakeGoodsTableView"; }

    bool init(std::map<int, int> gained);
    std::map<int, int> getmyGoodsList() const { return goods; }
    std::map<int, int> getmyGoodIdList() const { return rows; }

    long numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, long index) override;
    TableViewCell* tableCellAtIndex(TableView* table, long index) override;
    void tableCellTouched(TableView* table, TableViewCell* cell) override;

private:
    std::map<int, int> goods; // id to amount
    std::map<int, int> rows;  // row to id
};
