#pragma once

#include "core/YxLayer.h"
#include "model/DataSetTool.h"

class GoodsElemSprite;
class GoodsSelectDataSet;

// Lets the player choose one of the goods of a data set. Who shows the choice hears
// "GOODSSELECT_UPDATE" once it is confirmed, and reads the set.
class GoodsSelectTableLayer : public YxLayer {
public:
    static GoodsSelectTableLayer* create(DataSetType type);
    // With a new set, for one thing out of the box of that goods id.
    static GoodsSelectTableLayer* create(DataSetType type, int goodsId);
    const char* className() const override { return "GoodsSelectTableLayer"; }

    bool init(DataSetType type);
    bool init(DataSetType type, int goodsId);
    void onEnter() override;

    void loadDataToShow();
    void updateSelectShow();
    void onClickConfirm();

private:
    void clearShow();
    void generateGoodsList();
    void addGoods(int index, int goodsId, int count);

    Node* bg = nullptr;
    ImageView* btnCancel = nullptr;
    ImageView* btnConfirm = nullptr;
    ListView* listGoods = nullptr;
    Widget* cellTemplate = nullptr;
    std::map<int, GoodsElemSprite*> icons;
    DataSetType setType{};
    int setParam = 0;
    RefPtr<GoodsSelectDataSet> dataSet; // null: nothing to choose
};
