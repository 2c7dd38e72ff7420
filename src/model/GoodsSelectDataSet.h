#pragma once

#include "model/ItemDataCount.h"

// What DataSetTool keeps.
class DataSet : public Ref {
public:
    virtual void generateDataSet() = 0;
    virtual void updateDataSet() = 0;
    virtual void clearDataSet() = 0;
};

// The goods that a choice offers, which of them is chosen, and whether the next request
// spends it. Slots and choices change it and post "GOODSSELECT_UPDATE"; whoever keeps one
// for later retains it, since a new player gets new sets.
class GoodsSelectDataSet : public DataSet {
public:
    using GoodsList = std::map<int, ItemDataCount>; // by place, from 0

    void updateDataSet() override; // the choice stays at its place
    void clearDataSet() override;

    // An open choice works on an index of its own.
    void startUseDataSet() { pickIndex = selectIndex; }
    void endUseDataSet() { selectIndex = pickIndex; }

    int getSelectGoodId() const; // 0 for none
    int getSelectGoodCount() const;
    int getUsedGoodId() const { return isUsed ? getSelectGoodId() : 0; } // sent as "ticketID"
    GoodsList getGoodsList() const { return goodsList; }

    // Drops what the player has used up meanwhile.
    void verifyData();
    void verifyGoodsList();
    void verifySelect();

    int selectIndex = 0;
    int pickIndex = 0;
    bool isUsed = false;

protected:
    void add(int goodsId, int count);

private:
    GoodsList goodsList;
};
