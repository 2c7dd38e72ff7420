// Where a general can go, and where others can push, pull and drag him.
#include <queue>

#include "battle/view/BattleActor.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

// Marks cells not yet reached as well as goals without a way. A way must cost less than this to be
// recorded at all.
constexpr int kUnreachable = 65535;
// No diagonal steps. The order matters when ways cost the same, because the cell discovered first
// is visited first.
constexpr std::pair<int, int> kSteps[] = {{0, -1}, {0, 1}, {1, 0}, {-1, 0}};

int sign(int value) { return (value > 0) - (value < 0); }

// 0 when the job cannot enter the cell.
int stepCost(int job, int x, int y) {
    if (!isOnMap(x, y)) return 0;
    if (history->HasElem(x, y, static_cast<short>(job))) return 0;
    // A cost set by a barrier replaces that of the terrain; 0 means there is none and the terrain
    // decides.
    if (const int spent = history->getBarrierMoveSpend(job, x, y)) return spent;
    const int cost = vxData->m_ppJobWalk[job][history->terrainGrid[static_cast<size_t>(y)][static_cast<size_t>(x)]];
    // The table's mark for impassable becomes 0, so callers can use the cost as a yes or no.
    return cost == JobTables::kImpassable ? 0 : cost;
}

// The cheapest way over neighbouring cells; who stands there never blocks it.
struct Way {
    std::vector<DPoint> cells; // from the first step to the goal
    int cost = kUnreachable;
};

// Dijkstra's search over the map's cells. An object serves for one search only, because neither
// the places nor the queue are reset; callers make a new one each time.
class WaySearch {
public:
    explicit WaySearch(int job)
        : job(job), width(history->mapWidth), places(static_cast<size_t>(width * history->mapHeight)) {}

    Way find(int x1, int y1, int x2, int y2) {
        if (!isOnMap(x1, y1) || !isOnMap(x2, y2)) return {};
        // Cells are numbered row by row: on a map 20 wide, (3, 2) is 43, and 43 % 20 and 43 / 20
        // give 3 and 2 back.
        const int start = y1 * width + x1, goal = y2 * width + x2;
        open(start, start, 0);
        while (!queue.empty()) {
            const auto [cost, _, place] = queue.top();
            queue.pop();
            // The cost of the goal is final only when it leaves the queue, not when it is first
            // discovered.
            if (place == goal) break;
            // A cell is queued again whenever a cheaper way to it turns up; the older, dearer
            // entries are passed over here.
            if (cost == at(place).cost) visitNeighbours(place, cost);
        }
        // When start and goal are the same, the cost is 0 and the list of cells is empty.
        return at(goal).cost == kUnreachable ? Way() : Way{trace(start, goal), at(goal).cost};
    }

private:
    struct Place {
        int cost = kUnreachable;
        int from = -1;
    };
    using Entry = std::tuple<int, int, int>; // cost, turn of its discovery, place

    Place& at(int place) { return places[static_cast<size_t>(place)]; }

    void open(int place, int from, int cost) {
        at(place) = {cost, from};
        queue.emplace(cost, found++, place);
    }

    void visitNeighbours(int place, int cost) {
        for (const auto& [dx, dy] : kSteps) {
            const int x = place % width + dx, y = place / width + dy;
            const int step = stepCost(job, x, y);
            // Cells off the map have a step of 0, so testing the step first keeps their numbers
            // away from the places.
            if (step && cost + step < at(y * width + x).cost) open(y * width + x, place, cost + step);
        }
    }

    // Follows the cells back from the goal and then turns them round. The start is left out.
    std::vector<DPoint> trace(int start, int goal) {
        std::vector<DPoint> cells;
        for (int place = goal; place != start; place = at(place).from) cells.push_back({place % width, place / width});
        std::reverse(cells.begin(), cells.end());
        return cells;
    }

    int job;
    // Must stay declared before the places, whose number is worked out from it.
    int width;
    std::vector<Place> places;
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> queue;
    int found = 0;
};

// Pushing and pulling take the striker's word for what can be entered.
bool isFreeFor(HistoryActor& striker, int x, int y) {
    return isOnMap(x, y) && !generalOnCell(x, y) && stepCost(striker.getJobId(), x, y);
}

// Works on one axis and moves one cell away from the striker: on 5, a striker on 4 or 2 gives 6. A
// striker on the same line leaves the value unchanged.
int pushed(int own, int strikers) {
    const int distance = strikers - own;
    return std::abs(distance) < 2 ? 2 * own - strikers : own - sign(distance);
}

// One cell towards the striker: from 5 with him on 8 it gives 6. Directly beside him it gives his
// own cell, which isFreeFor refuses while he stands there.
int pulled(int own, int strikers) {
    const int distance = strikers - own;
    return std::abs(distance) > 1 ? own + sign(distance) : strikers;
}

} // namespace

int HistoryActor::MapisMoveable(int x, int y) { return stepCost(jobId, x, y); }

// Turns the 0 of MapisMoveable back into the table's mark, so a blocked cell does not look free of
// cost.
int HistoryActor::getMoveSpeedUsed(int x, int y, int) {
    const int cost = MapisMoveable(x, y);
    return cost ? cost : JobTables::kImpassable;
}

int HistoryActor::GenerateNearMove(int x1, int y1, int x2, int y2) {
    return WaySearch(jobId).find(x1, y1, x2, y2).cost;
}

// Searches like GenerateNearMove, but also leaves the way in BattleActor's shared move list,
// replacing what was there. Without a way the list is new and empty and the flag is still set, so
// callers should look at the returned cost.
int HistoryActor::GenerateDefaultMove(int x1, int y1, int x2, int y2, int) {
    const Way way = WaySearch(jobId).find(x1, y1, x2, y2);
    BattleActor::clearMoveList();
    BattleActor::moveList = new DList<MovePath>(true);
    BattleActor::is_default_move = 1;
    if (way.cost == kUnreachable) return way.cost;
    auto* path = new MovePath(x2, y2, way.cost);
    for (const DPoint& cell : way.cells) path->path.addElement(new DPoint(cell));
    BattleActor::moveList->addElement(path);
    return way.cost;
}

// The cell goes out through x and y only on success; otherwise both keep their values.
bool HistoryActor::needAssault(HistoryActor* striker, int& x, int& y) {
    const int toX = pushed(cellX, striker->cellX), toY = pushed(cellY, striker->cellY);
    if (isHadSpecial(kImmovable) || !isFreeFor(*striker, toX, toY)) return false;
    x = toX;
    y = toY;
    return true;
}

bool HistoryActor::needAssaultRev(HistoryActor* striker, int& x, int& y) {
    const int toX = pulled(cellX, striker->cellX), toY = pulled(cellY, striker->cellY);
    if (isHadSpecial(kImmovable) || !isFreeFor(*striker, toX, toY)) return false;
    x = toX;
    y = toY;
    return true;
}

// Here x and y come in: they are the cell from which the striker would push.
bool HistoryActor::needAssault(int x, int y, HistoryActor* striker) {
    return !isHadSpecial(kImmovable) && isFreeFor(*striker, pushed(cellX, x), pushed(cellY, y));
}

// Only along a row or column. The cells strictly between must be passable for this general and
// empty, except for the other one; the end cell itself is not tested.
bool HistoryActor::CanDrag(int x, int y, HistoryActor* other, bool) {
    if (x != cellX && y != cellY) return false;
    const int dx = sign(x - cellX), dy = sign(y - cellY);
    for (int atX = cellX + dx, atY = cellY + dy; (dx || dy) && (atX != x || atY != y); atX += dx, atY += dy) {
        const HistoryActor* there = generalOnCell(atX, atY);
        if (!MapisMoveable(atX, atY) || (there && there != other)) return false;
    }
    return true;
}

int HistoryActor::getHitbackStep(int x1, int y1, int x2, int y2) {
    // Goes on only when exactly one coordinate differs; no movement and slanted lines give 0.
    if ((x1 == x2) == (y1 == y2)) return 0;
    const int dx = sign(x2 - x1), dy = sign(y2 - y1);
    const int length = std::max(std::abs(x2 - x1), std::abs(y2 - y1));
    // His own cell counts as empty, since he leaves it as he moves.
    const auto standing = [this](int x, int y) {
        HistoryActor* other = generalOnCell(x, y);
        return other == this ? nullptr : other;
    };
    bool pushes = false;
    int reached = 0;
    for (int step = 1; step <= length; ++step) {
        const int x = x1 + dx * step, y = y1 + dy * step;
        if (!MapisMoveable(x, y)) break;
        HistoryActor* there = standing(x, y);
        const bool meets = there && !isSameCamp(there);
        if (meets && pushes) break;
        pushes = pushes || meets;
        // While an opponent is pushed ahead, the cell beyond must be passable and empty too. From
        // (2, 3) to (6, 3) with an opponent on x 4 and x 6 impassable, he gets to x 4 and the
        // result is 2.
        if (pushes && (!MapisMoveable(x + dx, y + dy) || standing(x + dx, y + dy))) break;
        // A friend can be passed but not stopped on, so his cell does not count as reached.
        if (!there || meets) reached = step;
    }
    // One of the two signs is 0, so the sum gives the direction: negative for left or up.
    return reached * (dx + dy);
}
