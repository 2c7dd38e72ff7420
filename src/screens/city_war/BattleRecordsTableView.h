#pragma once

#include "ui/kit/ListLayer.h"

// The player's fights in the city war: on each row how it ended for him, both line-ups with
// their fallen, against whom, where and when, and a button that replays it.
class BattleRecordsTableView : public ListLayer {
public:
    static BattleRecordsTableView* create(Json::Value list) { return createRef<BattleRecordsTableView>(list); }
    BattleRecordsTableView() : ListLayer(false) {}
    const char* className() const override { return "BattleRecordsTableView"; }
    using ListLayer::init;
    bool init(const Json::Value& list);

    // Without replays the column of words moves to the right.
    static float wordsShift() { return history->isRecord ? 0 : 60; }
    const Json::Value& recordOf(int index) const { return records[static_cast<Json::ArrayIndex>(index)]; }

protected:
    int itemCount() const override { return static_cast<int>(records.size()); }
    ListCell* makeCell() override;

private:
    Json::Value records;
};
