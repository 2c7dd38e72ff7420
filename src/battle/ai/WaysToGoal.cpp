#include "battle/ai/WaysToGoal.h"

#include "battle/ai/Aiming.h"

using namespace aiming;

WaysToGoal::WaysToGoal(HistoryActor& walker, DPoint goal)
    : walker(walker), costs(history->mapWidth * history->mapHeight, kUnreachable) {
    if (!liesOnMap(goal)) return;
    costs[placeOf(goal)] = 0;
    open.emplace(0, placeOf(goal));
}

int WaysToGoal::costFrom(DPoint cell) {
    if (!liesOnMap(cell)) return kUnreachable;
    const int& cost = costs[placeOf(cell)];
    while (!open.empty() && open.top().first < cost) spreadFromCheapest();
    return cost;
}

// A step costs what the cell costs that it enters, so all neighbours pay for this one. The
// goal can always be entered: an opponent may stand where the walker can only shoot.
void WaysToGoal::spreadFromCheapest() {
    const auto [cost, place] = open.top();
    open.pop();
    const DPoint cell{place % history->mapWidth, place / history->mapWidth};
    if (cost != costs[place]) return;
    const int entering = std::max(walker.MapisMoveable(cell.x, cell.y), cost == 0 ? 1 : 0);
    if (entering == 0) return;
    for (const DPoint step : kSteps) {
        const DPoint from = shifted(cell, step);
        if (!liesOnMap(from) || cost + entering >= costs[placeOf(from)]) continue;
        costs[placeOf(from)] = cost + entering;
        open.emplace(cost + entering, placeOf(from));
    }
}
