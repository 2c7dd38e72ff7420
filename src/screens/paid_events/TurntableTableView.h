#pragma once

#include "screens/activity_hub/ActiveElemData.h"
#include "ui/kit/ListLayer.h"

// All prizes of the jackpot's pool, five in a row. What has been drawn is ticked off.
class TurntableTableView : public ListLayer {
public:
    static constexpr int kColumns = 5;

    static TurntableTableView* create() { return createRef<TurntableTableView>(); }
    TurntableTableView() : ListLayer(false) {}
    const char* className() const override { return "TurntableTableView"; }

    using ListLayer::init;
    bool init() override;
    // Stays where the player has scrolled it.
    void show(const std::vector<ActiveTurntableData>& prizes);
    const ActiveTurntableData& getPrize(int index) const { return pool[index]; }

private:
    int itemCount() const override { return static_cast<int>(pool.size()); }
    ListCell* makeCell() override;

    std::vector<ActiveTurntableData> pool;
};
