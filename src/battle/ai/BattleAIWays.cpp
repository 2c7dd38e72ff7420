// The cells that a general can walk to.
#include "battle/ai/BattleAI.h"

#include <queue>

#include "battle/ai/ActionChoice.h"
#include "battle/ai/Aiming.h"
#include "battle/view/BattleActor.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

namespace {

// Finds the cells a general can reach and how he gets there, leaving the result in BattleActor's
// shared moveList. Both list methods make the general the actor, start a new list with his own
// cell, and let MoveSearch spread from it by cost. What may be entered is asked through kindOf,
// which answers open, closed, or last, where a walk may end but not go on. A new call clears the
// former list, so pointers into it must not be kept.
constexpr int kRooted = 2;
constexpr int kSlipsPastEnemies = 604;
constexpr int kWalksThroughAll = 606;

// Rows are y and columns x. A grid with fewer rows than the map, or none, counts as clear beyond
// its end.
bool liesInFog(int x, int y) {
    const auto& fog = history->fogGrid;
    return isOnMap(x, y) && y < static_cast<int>(fog.size()) && fog[y][x] != 0;
}

DList<MovePath>& startMoveList(const HistoryActor& mover) {
    BattleActor::clearMoveList();
    BattleActor::moveList = new DList<MovePath>(true);
    BattleActor::is_default_move = 0;
    // The standing cell must be element 0 with cost 0, since MoveSearch starts from that place. It
    // also lets a general who cannot walk stay where he is.
    BattleActor::moveList->addElement(new MovePath(mover.cellX, mover.cellY, 0));
    return *BattleActor::moveList;
}

// Spreads from the list's first cell, always from the cheapest cell that is still open.
// The first way to a cell stays, even when a cheaper one turns up later.
class MoveSearch {
public:
    struct Rules {
        int movePoints;
        bool mayOverspend; // with points left, one last step may cost more than they are
        std::function<int(DPoint)> kindOf;
    };

    // reached has one flag for each map cell, so the map's size must not change during the search.
    MoveSearch(HistoryActor& mover, DList<MovePath>& ways, Rules rules)
        : mover(mover), ways(ways), rules(std::move(rules)), reached(history->mapWidth * history->mapHeight) {}

    void run() {
        if (!liesOnMap(cellOf(mover))) return;
        reached[placeOf(cellOf(mover))] = true;
        open.emplace(0, 0);
        while (!open.empty()) {
            // The list holds pointers, so this reference stays good while tryCell appends new
            // ways.
            const MovePath& from = *ways.elementAt(open.top().second);
            open.pop();
            for (const DPoint step : kSteps) tryCell(from, shifted(from.cell(), step));
        }
    }

private:
    using OpenWay = std::pair<int, int>; // cost and place in the list, so that equal costs keep their order

    void tryCell(const MovePath& from, DPoint cell) {
        if (!liesOnMap(cell) || reached[placeOf(cell)]) return;
        // Asked for as an open cell, whatever kind it turns out to be below.
        const int stepCost = mover.getMoveSpeedUsed(cell.x, cell.y, BattleAI::kOpenCell);
        if (!canAfford(from.cost, stepCost)) return;
        const int kind = rules.kindOf(cell);
        if (kind == BattleAI::kClosedCell) return;

        auto* way = new MovePath(cell.x, cell.y, from.cost + stepCost);
        // The points are copied, so that each way has its own. A path leaves out the starting cell
        // and ends with the cell reached.
        for (int i = 0; i < from.path.size(); ++i) way->path.addElement(new DPoint(*from.path.elementAt(i)));
        way->path.addElement(new DPoint(cell));
        // A last cell joins the list but is not opened, so nothing is reached through it. The size
        // is taken before the way is added and is therefore its place.
        if (kind == BattleAI::kOpenCell) open.emplace(way->cost, ways.size());
        ways.addElement(way);
        reached[placeOf(cell)] = true;
    }

    // With 5 points and 4 spent, a step of 3 is allowed if overspending is, for a total of 7. With
    // all 5 spent, no costly step is. Impassable ground is not reached by overspending.
    bool canAfford(int spent, int stepCost) const {
        if (spent + stepCost <= rules.movePoints) return true;
        return rules.mayOverspend && stepCost < JobTables::kImpassable && spent < rules.movePoints;
    }

    HistoryActor& mover;
    DList<MovePath>& ways;
    const Rules rules;
    std::vector<bool> reached;
    std::priority_queue<OpenWay, std::vector<OpenWay>, std::greater<>> open;
};

} // namespace

// The order matters: fog comes first, and a fallen general opens his cell before obstacles are
// looked at when deadDontBlock is set. An unseen general does not block, so walking does not give
// him away. A comrade's cell goes on to the later tests.
int BattleAI::GetMoveAttr(int x, int y, short jobId, bool deadDontBlock) const {
    if (actor->camp == kOwnCamp && liesInFog(x, y)) return kClosedCell;
    if (const HistoryActor* other = generalOnCell(x, y); other && !other->isHadSpecial(kUnseen)) {
        if (deadDontBlock && other->GetCurHp() <= 0) return kOpenCell;
        if (!other->isSameCamp(actor)) return kClosedCell;
    }
    if (history->HasElem(x, y, jobId)) return kClosedCell;
    // An enemy next to the cell stops the walk there.
    return actor->HasEnemyAside(x, y, deadDontBlock) ? kLastCell : kOpenCell;
}

int GetShockMoveAttr(int x, int y, int camp, short jobId) {
    if (history->HasElem(x, y, jobId)) return BattleAI::kClosedCell;
    const HistoryActor* other = generalOnCell(x, y);
    // A camp outside the known range is blocked by nobody, only by obstacles.
    if (!other || camp < kOwnCamp || camp > kEnemyCamp) return BattleAI::kOpenCell;
    // Sides are compared, not camps, so allies let each other pass. No cell here is a last one.
    return sideOfCamp(other->camp) == sideOfCamp(camp) ? BattleAI::kOpenCell : BattleAI::kClosedCell;
}

void BattleAI::GenerateMoveList(HistoryActor* mover, bool deadDontBlock) {
    actor = mover;
    DList<MovePath>& ways = startMoveList(*mover);
    // Points granted for moving after an action replace the usual speed; 0 means there are none.
    const int movePoints = mover->postActionMove ? mover->postActionMove : mover->GetActorSpeed(1);
    // Leaves after the list was started, so it still holds the standing cell.
    if (mover->isHadSpecial(kRooted) || mover->aiType == ActionChoice::kHoldsPosition) return;

    const auto job = static_cast<short>(mover->getJobId());
    const auto kindOf = [&](DPoint cell) -> int {
        // The first effect wins: one who slips past enemies is still blocked by their cells, while
        // walking through all ignores generals altogether. Neither has to stop beside an enemy.
        if (mover->isHadSpecial(kSlipsPastEnemies)) return GetShockMoveAttr(cell.x, cell.y, mover->camp, job);
        if (mover->isHadSpecial(kWalksThroughAll))
            return history->HasElem(cell.x, cell.y, job) ? kClosedCell : kOpenCell;
        return GetMoveAttr(cell.x, cell.y, job, deadDontBlock);
    };
    MoveSearch(*mover, ways, {movePoints, true, kindOf}).run();
}

// Stricter than GenerateMoveList: no overspending, no points left from an action, no walking
// effects, and the fallen block like the living.
void BattleAI::GenerateDispatchMoveList(HistoryActor* mover) {
    actor = mover;
    DList<MovePath>& ways = startMoveList(*mover);
    if (mover->aiType == ActionChoice::kHoldsPosition) return;
    const auto job = static_cast<short>(mover->getJobId());
    const auto kindOf = [&](DPoint cell) { return GetMoveAttr(cell.x, cell.y, job, false); };
    MoveSearch(*mover, ways, {mover->GetActorSpeed(1), false, kindOf}).run();
}
