#pragma once

#include "ui/kit/ListLayer.h"

class BackPackTableView;
class HistoryGoods;

// One place of the backpack's grid: an item with its count, or with all that has been done to it.
class BackPackCellShow : public ListCell {
public:
    using ListCell::init;
    bool init(const BackPackTableView* owner);

    void show(int position) override;
    void showSelected(bool on) override { selectSp->setVisible(on); }
    bool takesTap(const Touch* touch) const override;

private:
    void addMarks();
    void addLabels();
    void showDesign(const GoodsItem& item);
    void showGrowth(const HistoryGoods* treasure);

    const BackPackTableView* list = nullptr;
    Sprite* bgSp = nullptr; // holds all the others
    Sprite* goodSp = nullptr;
    Sprite* bgWSp = nullptr;
    Sprite* psSp = nullptr;
    Sprite* starSp = nullptr;
    Sprite* selectSp = nullptr;
    Sprite* equipIconSp = nullptr;
    Sprite* levelPlate = nullptr;
    Label* numLab = nullptr;
    Label* strLvLab = nullptr;
    Label* levelLab = nullptr;
    Armature* armaElem = nullptr; // null until the cell shows a strengthened treasure
};
