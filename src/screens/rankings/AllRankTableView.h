#pragma once

#include "screens/rankings/RankDataElem.h"
#include "ui/kit/ListLayer.h"

// The list of the ranking screen, which shows one ranking at a time. The player's own
// entry is no row of it, and ranks that the server skips leave no gap. A tap on a face
// tells the delegate's updateRTDate that player's nickname (0) and server (1).
class AllRankTableView : public ListLayer {
public:
    // As an offset: nothing was saved, so the list shows its first row.
    static constexpr float kNoOffset = 1;

    static AllRankTableView* create(const RankList& entries, EventDelegate* delegate) {
        return createRef<AllRankTableView>(entries, delegate);
    }
    const char* className() const override { return "AllRankTableView"; }
    AllRankTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(const RankList& entries, EventDelegate* delegate);

    // The offset is one that getTbvOffsetY answered for this ranking.
    void updateTbvShow(const RankList& entries, float offsetY);
    float getTbvOffsetY() const { return getTable()->getContentOffset().y; }
    // Of a row, from 1; null when there is no such row.
    const RankDataElem* getShowElem(int key) const;
    void setCellShow(int index);

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;
    void itemTapped(int index) override;
    void takeRows(const RankList& entries);

    Weak<EventDelegate> screen;
    std::vector<std::shared_ptr<RankDataElem>> rows;
};
