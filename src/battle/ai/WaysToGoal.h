#pragma once

#include <queue>

#include "core/Geometry.h"

// What the cheapest way from any cell to one goal costs a general; other generals never block
// it. One search spreads from the goal, and only as far as it is asked.
class WaysToGoal {
public:
    static constexpr int kUnreachable = 65535;

    WaysToGoal(HistoryActor& walker, DPoint goal);

    int costFrom(DPoint cell);

private:
    using OpenCell = std::pair<int, int>; // cost, place

    void spreadFromCheapest();

    HistoryActor& walker;
    std::vector<int> costs;
    std::priority_queue<OpenCell, std::vector<OpenCell>, std::greater<>> open;
};
