#pragma once

#include "ui/kit/ListLayer.h"

// The grid of what a chest offers. One candidate is always highlighted, the first to begin
// with, and the opener's updateShow hears its goods id at every change.
class SelectTreasureTableView : public ListLayer {
public:
    // What the chest's row of the bag-use table lists.
    static SelectTreasureTableView* create(int chestGoodsId, EventDelegate* opener);
    // Every treasure of these stars and this peak rank; of peak treasures only the divine ones.
    static SelectTreasureTableView* create(int star, int peak, EventDelegate* opener);
    SelectTreasureTableView() : ListLayer(false) {}
    const char* className() const override { return "SelectTreasureTableView"; }
    using ListLayer::init;
    bool init(std::vector<int> goodsIds, EventDelegate* delegate);

    const std::vector<int>& getCandidates() const { return candidates; }

private:
    int itemCount() const override { return static_cast<int>(candidates.size()); }
    ListCell* makeCell() override;
    void selectionChanged() override;

    std::vector<int> candidates;
    Weak<EventDelegate> opener;
};
