#pragma once

#include "ui/kit/FigureFile.h"
#include "ui/kit/ListLayer.h"

// The task guide's pane that tells how to come by goods: a bar of them, and below it the
// ways to the chosen one.
class OperateGetGoodTableView : public ListLayer {
public:
    // The target is asked to close (RemoveAllParentLayer) when a way was taken.
    static OperateGetGoodTableView* create(EventDelegate* target) { return createRef<OperateGetGoodTableView>(target); }
    const char* className() const override { return "OperateGetGoodTableView"; }

    OperateGetGoodTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(EventDelegate* window);

    void updateTableViewShowByClick(int position);
    // Null for a way that the tables lack.
    const GetGoodTypeDate* getDataByIdx(int row) const;
    void takeWay(int row);

private:
    int itemCount() const override;
    ListCell* makeCell() override;

    void initShowElem();
    void addArrow(const char* name, float x, int step);
    void clickChooseMenu(int step);

    const FigureFile highlight{"huodong_gailvtisheng"};
    Weak<EventDelegate> target;
    ListLayer* goodsBar = nullptr;
    int chosenGood = 0;
};
