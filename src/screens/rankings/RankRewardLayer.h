#pragma once

#include "ui/kit/ListLayer.h"

struct RankReward {
    std::string title; // whom it is for
    GroupMap goods;    // goods id and count, by place
};

// What the ranks of a mode bring, a row for each range of them. A mode's own list derives from it: it builds the
// panel, adds its heading and whatever else stands above the list, and sets the rows.
class RankRewardLayer : public ListLayer {
public:
    // Null where there is none.
    const RankReward* cellUpdateByIndex(int row) const;

protected:
    // titleColumn: the heading of the first column. room: what is kept free above the columns' headings.
    Sprite* addRewardPanel(const std::string& titleColumn, float room = 0);
    static void addPictureHeading(Sprite* panel);
    void setRows(std::vector<RankReward> wanted);

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    std::vector<RankReward> rows;
};

struct BossWarRankListData;
// column: which of its rewards.
std::vector<RankReward> rankRewards(const RecordMap<BossWarRankListData>& table, GroupMap BossWarRankListData::*column);
