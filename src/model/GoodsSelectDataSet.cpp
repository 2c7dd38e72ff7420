/*
 * Keeps the goods on offer by place and the choice as an index into them. add numbers the places
 * from 0 without gaps, which verifySelect relies on when it pulls the index back into range.
 */
#include "model/GoodsSelectDataSet.h"

#include "model/History.h"

void GoodsSelectDataSet::updateDataSet() {
    clearDataSet();
    generateDataSet();
}

void GoodsSelectDataSet::clearDataSet() {
    isUsed = false;
    goodsList.clear();
}

void GoodsSelectDataSet::add(int goodsId, int count) {
    ItemDataCount& entry = goodsList[static_cast<int>(goodsList.size())];
    entry.goodID = goodsId;
    entry.count = count;
}

int GoodsSelectDataSet::getSelectGoodId() const {
    const auto chosen = goodsList.find(selectIndex);
    return chosen == goodsList.end() ? 0 : chosen->second.goodID;
}

int GoodsSelectDataSet::getSelectGoodCount() const {
    const auto chosen = goodsList.find(selectIndex);
    return chosen == goodsList.end() ? 0 : chosen->second.count;
}

void GoodsSelectDataSet::verifyData() {
    const int chosen = getSelectGoodId();
    if (!chosen || history->getConsumeNum(chosen) > 0) return;
    // The chosen place may soon hold a different good, which must not be spent unasked.
    isUsed = false;
    verifyGoodsList();
    verifySelect();
}

void GoodsSelectDataSet::verifyGoodsList() {
    // exchange empties the member while the loop walks the old list, so add numbers the remaining
    // goods from 0 again.
    for (const auto& [place, entry] : std::exchange(goodsList, {}))
        if (history->getConsumeNum(entry.goodID) > 0) add(entry.goodID, entry.count);
}

void GoodsSelectDataSet::verifySelect() {
    // If the last of three goods, index 2, is used up, the index becomes 1. An empty list gives 0,
    // where getSelectGoodId finds nothing.
    selectIndex = std::clamp(selectIndex, 0, std::max(static_cast<int>(goodsList.size()) - 1, 0));
}
