/*
 * Copies the entries of a RankList that have a rank above 0 into a dense vector, and the table
 * draws that vector with one RankLine to a cell. Cells keep no entry of their own but ask the list
 * for it at each show, so the rows must be replaced before the table is reloaded. A tap that lands
 * on a face goes through itemTapped to the screen as a nickname and a server.
 */
#include "screens/rankings/AllRankTableView.h"

#include "screens/rankings/RankLine.h"
#include "ui/kit/Kit.h"

namespace {

class AllRankElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const AllRankTableView* owner) {
        list = owner;
        line = uiAdd(this, createRef<RankLine>(RankLine::NodeNames{"rankLab", "nameLab", "levelLab", "numLab"}),
                     {0, kRankRowHeight / 2});
        addPicture(this, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        return true;
    }
    void show(int index) override { line->show(*list->getShowElem(index + 1)); }
    bool takesTap(const Touch* touch) const override { return line->isFaceTouched(touch); }

private:
    const AllRankTableView* list = nullptr;
    RankLine* line = nullptr;
};

} // namespace

bool AllRankTableView::init(const RankList& entries, EventDelegate* delegate) {
    if (!ListLayer::init()) return false;
    screen = delegate;
    takeRows(entries);
    addList(this, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}});
    return true;
}

// The map's order gives rising ranks. Of the ranks 0, 1, 2 and 5 the first is left out and rank 5
// becomes row index 2, so a row's index must not be taken for its rank.
void AllRankTableView::takeRows(const RankList& entries) {
    rows.clear();
    for (const auto& [rank, entry] : entries)
        if (rank > kOwnEntry) rows.push_back(entry);
}

void AllRankTableView::updateTbvShow(const RankList& entries, float offsetY) {
    takeRows(entries);
    reloadFromStart();
    // Right after the reload the current offset is that of the top, the lowest one: with 20 rows
    // 318 - 20 * 38 = -442. A saved offset at or below it, as from a longer list, is ignored, and
    // so is kNoOffset, which is above 0.
    if (offsetY <= 0 && offsetY > getTbvOffsetY()) getTable()->setContentOffset({0, offsetY});
}

const RankDataElem* AllRankTableView::getShowElem(int key) const {
    return key >= 1 && key <= itemCount() ? rows[key - 1].get() : nullptr;
}

ListCell* AllRankTableView::makeCell() { return createRef<AllRankElemCell>(this); }

void AllRankTableView::itemTapped(int index) {
    PlayEffect(kClickSound);
    setCellShow(index);
}

void AllRankTableView::setCellShow(int index) {
    const RankDataElem* entry = getShowElem(index + 1);
    if (entry && screen)
        screen->updateRTDate(std::map<int, std::string>{{0, entry->getNickName()}, {1, entry->getServerId()}});
}
