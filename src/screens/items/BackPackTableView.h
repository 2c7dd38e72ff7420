#pragma once

#include "screens/items/BackPackData.h"
#include "ui/kit/ListLayer.h"

// The backpack's grid. A tap opens the item's dialog, and the dialogs that follow act
// through it: it opens chests, makes things of fragments and leads to the workshop. It lists
// anew at "EQU_RE_SCE" and "BACKBAG_UPDATE".
class BackPackTableView : public ListLayer {
public:
    static BackPackTableView* create(EventDelegate* screen) { return createRef<BackPackTableView>(screen); }
    BackPackTableView() : ListLayer(false) {}
    ~BackPackTableView() override;
    const char* className() const override { return "BackPackTableView"; }
    using ListLayer::init;
    bool init(EventDelegate* screen);

    // starFilter counts from 0, and only on the first tab.
    void setMyType(int tab, int starFilter);
    void updateDataAndShow();
    bool isEmpty() const { return itemCount() == 0; }
    // In the list that is shown; null beyond its ends.
    const BackPackData* getMyAllMapListByIndex(int position) const;
    void setClickByIndex(int position);

    // The answer of SelectNewTreasureLayer.
    void updateRTDate(int kind, std::map<int, int> values) override;
    // Leaves for this function of the workshop.
    void RunFunction(int functionId) override;
    // Closes the backpack once the workshop has covered it.
    void RemoveAllParentLayer() override;

private:
    int itemCount() const override;
    ListCell* makeCell() override;
    void itemTapped(int position) override { setClickByIndex(position); }

    void openTreasure(const BackPackData& entry);
    void openCountedGoods(const BackPackData& entry);
    void closeBackPack();

    Weak<Node> backPack;
    Weak<Node> itemDialog;
    BackPackLists lists;
    int listKey = 1;
    int tappedGoodsId = 0; // the chest that an answer is about, wherever it stands by then
};
