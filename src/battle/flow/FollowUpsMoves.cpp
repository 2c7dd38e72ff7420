// Who is moved by an action.
#include "battle/flow/Armies.h"
#include "battle/flow/FollowUps.h"
#include "data/GameIds.h"
#include "model/BattleField.h"

namespace {

// A difference in columns decides before one in rows, so a general at (3,5) turns right towards
// (4,1) although the rows lie further apart. On equal cells he keeps his facing.
void face(HistoryActor* general, const HistoryActor* other) {
    if (general->cellX != other->cellX)
        general->facing = general->cellX < other->cellX ? kFacingRight : kFacingLeft;
    else if (general->cellY != other->cellY)
        general->facing = general->cellY > other->cellY ? kFacingUp : kFacingDown;
}

// The first goes to the cell, the second to the one that the first has left.
void moveUp(HistoryActor* first, DPoint cell, HistoryActor* second) {
    // Read before anyone moves, because the second needs the cell as it was before the first was
    // placed.
    const DPoint left{first->cellX, first->cellY};
    place(first, cell.x, cell.y);
    place(second, left.x, left.y);
}

} // namespace

void BattleControler::FollowUps::shiftStruck(int mark, bool (HistoryActor::*findCell)(HistoryActor*, int&, int&)) {
    for (const auto& entry : action().singleGains) {
        // An entry counts if the mark takes all targets and it carries assault 1, or if the mark
        // takes the first target and it is that one.
        const bool isMeant = mark == ActionMarks::kMovesAllTargets
                                 ? entry->assault == 1
                                 : mark == ActionMarks::kMovesFirstTarget && entry.get() == action().firstEntry();
        if (!isMeant || !entry->hitActor || entry->probability <= 0) continue;
        DPoint cell;
        const bool isFree = (entry->hitActor->*findCell)(ai.actor, cell.x, cell.y);
        // The struck turns to the actor even when no cell is free, and does so from his old cell.
        face(entry->hitActor, ai.actor);
        if (isFree) place(entry->hitActor, cell.x, cell.y);
    }
}

void BattleControler::FollowUps::push() { shiftStruck(std::exchange(ai.assaultState, 0), &HistoryActor::needAssault); }

void BattleControler::FollowUps::pull() { shiftStruck(std::exchange(ai.dragState, 0), &HistoryActor::needAssaultRev); }

// He steps back and the target follows him.
void BattleControler::FollowUps::swap() {
    ai.swapFlag = 0;
    DPoint cell;
    if (controler.ActorAssault(target(), ai.actor, cell.x, cell.y, 1, false)) moveUp(ai.actor, cell, target());
}

void BattleControler::FollowUps::shove() {
    DPoint cell;
    // The steps are used up by the call itself, whether or not a cell is found.
    if (controler.ActorAssault(ai.actor, target(), cell.x, cell.y, std::exchange(ai.shoveSteps, 0), true))
        place(target(), cell.x, cell.y);
}

void BattleControler::FollowUps::stepIn() {
    ai.assault113Flag = 0;
    DPoint cell;
    // The same search as in push, but here the actor takes the cell and the target stays.
    if (target()->needAssault(ai.actor, cell.x, cell.y)) place(ai.actor, cell.x, cell.y);
}

void BattleControler::FollowUps::tradePlaces() {
    ai.assault105Flag = 0;
    DPoint cell;
    const bool isFree = action().skill ? target()->needAssault(ai.actor, cell.x, cell.y)
                                       : controler.ActorAssault(ai.actor, target(), cell.x, cell.y, 1, false) != 0;
    if (isFree) moveUp(target(), cell, ai.actor);
}

void BattleControler::FollowUps::drawIn() {
    ai.dragFlag = 0;
    // One step from his own coordinate towards the other's: own 5 and other 2 give 4, own 2 and
    // other 6 give 3.
    const auto beside = [](int own, int other) { return own - std::clamp(own - other, -1, 1); };
    DPoint cell{target()->cellX, target()->cellY};
    if (ai.actor->cellX != cell.x)
        cell.x = beside(ai.actor->cellX, cell.x);
    else
        cell.y = beside(ai.actor->cellY, cell.y);
    // Only one axis changes: with the actor at (5,5), a target at (2,7) comes to (4,7). One who is
    // already there finds his own cell occupied and stays.
    if (isOnMap(cell.x, cell.y) && !generalOnCell(cell.x, cell.y)) place(target(), cell.x, cell.y);
}
