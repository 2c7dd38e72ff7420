#pragma once

#include "screens/city_war/DefendRankLine.h"
#include "ui/kit/ListLayer.h"

// The list of one of the city war's rankings.
class DefendRankTableView : public ListLayer {
public:
    using Rows = std::map<int, RankDataElem1>; // by rank; 0 is the player's own, which the list leaves out

    static DefendRankTableView* create(const Rows& rows) { return createRef<DefendRankTableView>(rows); }
    DefendRankTableView() : ListLayer(false) {}
    const char* className() const override { return "DefendRankTableView"; }
    using ListLayer::init;
    bool init(const Rows& shown);

    // Null for a rank that nobody has.
    const RankDataElem1* getShowElem(int rank) const;
    void updateTbvShow(const Rows& shown);

protected:
    int itemCount() const override { return std::max(static_cast<int>(rows.size()) - 1, 0); }
    ListCell* makeCell() override;

private:
    Rows rows;
};
