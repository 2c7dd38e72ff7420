/*
 * Keeps its own copy of a ranking and shows its places as rows. The list asks for cells by index,
 * and a cell looks its entry up through getShowElem() whenever it is shown, so replacing the rows
 * and reloading is enough to show another ranking.
 */
#include "screens/city_war/DefendRankTableView.h"

#include "ui/kit/Kit.h"

namespace {

class DefendRankElemCell : public ListCell {
public:
    using ListCell::init;
    bool init(const DefendRankTableView* list) {
        table = list;
        line = uiAdd(this, DefendRankLine::create("rankLab", "nameLab", -2), {0, kRankRowHeight / 2}, kAtBottomLeft);
        addPicture(this, "img_ui/rank/line_1.png", {kRankListWidth / 2, 0}, kAtBottom);
        return true;
    }
    // Index 0 is rank 1, since rank 0 is left out. A rank without an entry leaves the row's line
    // hidden.
    void show(int index) override {
        const RankDataElem1* entry = table->getShowElem(index + 1);
        line->setVisible(entry);
        if (entry) line->show(*entry);
    }

private:
    const DefendRankTableView* table = nullptr;
    DefendRankLine* line = nullptr;
};

} // namespace

bool DefendRankTableView::init(const Rows& shown) {
    if (!ListLayer::init()) return false;
    rows = shown;
    addList(this, {.view = {kRankListWidth, kRankListHeight}, .cell = {kRankListWidth, kRankRowHeight}});
    return true;
}

const RankDataElem1* DefendRankTableView::getShowElem(int rank) const {
    const auto found = rows.find(rank);
    return found == rows.end() ? nullptr : &found->second;
}

void DefendRankTableView::updateTbvShow(const Rows& shown) {
    rows = shown;
    reloadFromStart();
}

ListCell* DefendRankTableView::makeCell() { return createRef<DefendRankElemCell>(this); }
