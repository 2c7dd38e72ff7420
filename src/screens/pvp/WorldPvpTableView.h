#pragma once

#include "screens/pvp/WorldPvpData.h"
#include "ui/kit/ListLayer.h"

// The opponents of the cross-server war. Who taps a challenge button tells the
// delegate's updateRTDate the opponent's place in the list.
class WorldPvpTableView : public ListLayer {
public:
    using Rows = std::vector<const WorldPvpData*>; // of the screen

    static WorldPvpTableView* create(Rows rows, EventDelegate* delegate) {
        return createRef<WorldPvpTableView>(std::move(rows), delegate);
    }
    const char* className() const override { return "WorldPvpTableView"; }

    WorldPvpTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(Rows opponents, EventDelegate* delegate);

    const WorldPvpData& getDataByIndex(int index) const { return *rows[index]; }
    void challenge(int index);

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    Rows rows;
    Weak<EventDelegate> screen;
};

// Everybody in the round, the first rank first.
class WorldPvpRankTableView : public ListLayer {
public:
    using Rows = WorldPvpTableView::Rows;

    static WorldPvpRankTableView* create(Rows rows) { return createRef<WorldPvpRankTableView>(std::move(rows)); }
    const char* className() const override { return "WorldPvpRankTableView"; }

    WorldPvpRankTableView() : ListLayer(false) {}
    using ListLayer::init;
    bool init(Rows players);

    const WorldPvpData& getDataByIndex(int index) const { return *rows[index]; }

private:
    int itemCount() const override { return static_cast<int>(rows.size()); }
    ListCell* makeCell() override;

    Rows rows;
};
