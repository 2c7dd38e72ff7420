#pragma once

#include "ui/kit/ListLayer.h"

// The list in the pop-up of received goods: a row for each, by ascending id. A tap on a
// row tells what the item is.
class TakeGoodsTableView : public ListLayer {
public:
    static TakeGoodsTableView* create(EventDelegate* delegate, std::map<int, int> goods);
    const char* className() const override { return "TakeGoodsTableView"; }

    TakeGoodsTableView() : ListLayer(false) {}
    bool init(std::map<int, int> gained);
    const std::map<int, int>& getmyGoodsList() const { return goods; }
    const std::map<int, int>& getmyGoodIdList() const { return rows; }

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;
    void itemTapped(int row) override;

    std::map<int, int> goods; // id to amount
    std::map<int, int> rows;  // row to id
};
