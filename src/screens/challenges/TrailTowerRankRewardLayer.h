#pragma once

#include "ui/kit/ListLayer.h"

struct BossWarRankListData;

// What the ranks of the trial tower bring, each day and each week. It only shows the table.
class TrailTowerRankRewardLayer : public ListLayer {
public:
    enum Tab { kDaily, kWeekly };

    static TrailTowerRankRewardLayer* create() { return createRef<TrailTowerRankRewardLayer>(); }
    const char* className() const override { return "TrailTowerRankRewardLayer"; }
    bool init() override;

    const BossWarRankListData& rowAt(int index) const { return *rows.at(index); }
    int getTab() const { return iTab; }

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;
    void addTabs(Node* panel);

    std::vector<const BossWarRankListData*> rows;
    int iTab = kDaily;
};
