#pragma once

#include "ui/kit/ListLayer.h"

// Floors in a row that pay the same.
struct PracticeRewardData {
    int firstFloor = 0;
    int lastFloor = 0;
    GroupMap reward;
};

// What the floors of a trial pay.
class PracticeRewardTableView : public ListLayer {
public:
    static PracticeRewardTableView* create(int mapId) { return createRef<PracticeRewardTableView>(mapId); }
    const char* className() const override { return "PracticeRewardTableView"; }
    using ListLayer::init;
    bool init(int mapId);

    // Null when there is no such row.
    const PracticeRewardData* GetDataByIdx(long row) const;

private:
    void LoadData(int mapId);
    void CreatInterface();
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    std::vector<PracticeRewardData> rows;
};
