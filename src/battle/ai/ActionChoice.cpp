// What a general's order makes of the best actions from his points.
#include "battle/ai/ActionChoice.h"

#include "battle/ai/Aiming.h"
#include "battle/ai/BattleAI.h"
#include "battle/ai/WaysToGoal.h"
#include "battle/rules/Figures.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

using namespace aiming;

// Fills cells once, as a snapshot of who stands where before the actor walks. It is not updated
// while points are tried, so his own entry stays at the cell he would leave.
ActionChoice::ActionChoice(BattleAI& ai)
    : ai(ai), actor(*ai.actor), ranking(ai), forecasts(ai), cells(history->mapWidth * history->mapHeight),
      chosen(nothingFound()) {
    for (HistoryActor* general : generalsOnField(Side::both)) {
        // cells has room for the map only, so a general who is off the map must not be turned into
        // an index.
        if (!liesOnMap(cellOf(*general))) continue;
        Cell& cell = cells[placeOf(cellOf(*general))];
        // Who breaks a formation may share a cell with one whom he felled.
        if (!cell.anyone) cell.anyone = general;
        if (!cell.comrade && general->isSameCamp(&actor)) cell.comrade = general;
        if (!cell.target && !general->isSameCamp(&actor) && canBeTargeted(*general)) cell.target = general;
    }
    // The attack area is kept as offsets, so that tryBlows can lay it around each point.
    for (const auto& [_, offset] : actor.getAttackAreaPoint()) attackOffsets.push_back({offset.first, offset.second});
}

GainPtr ActionChoice::GenerateMostGain_old() {
    if (movePointCount() > 0) obey();
    // chosen is moved out, so an ActionChoice can answer only once. Without move points it is
    // still the empty action from the constructor.
    return std::move(chosen);
}

// Leaves the result in chosen. An aiType that is not listed leaves it empty. Some orders rewrite
// aiType on the way, and the actor keeps the new order after this choice.
void ActionChoice::obey() {
    const DPoint goal{actor.aiTargetX, actor.aiTargetY};
    switch (actor.aiType) {
    case kFightsInReach:
        for (int i = 0, nearId = getMostNearActorId(); i < movePointCount(); ++i) tryPointIfFound(i, nearId);
        return;
    case kSeeksFight: return fightOrApproach(getMostNearActorId());
    case kHoldsPosition: return holdPosition();
    case kHuntsGeneral: return hunt();
    case kFightsOnWayToGoal:
        for (int i = 0; i < movePointCount(); ++i) tryPoint(i);
        if (foundNothing()) walkTo(GenerateMostNearPos(goal));
        return;
    case kApproachesGeneral: return approach();
    case kFleesToGoal: return headFor(goal);
    case kFollowsGeneral: return follow();
    }
}

void ActionChoice::fightOrApproach(int nearId) {
    for (int i = 0; i < movePointCount(); ++i) tryPoint(i, nearId);
    // This overload writes the walk into chosen itself; the one with a goal only returns an index.
    if (foundNothing()) GenerateMostNearPos();
}

void ActionChoice::holdPosition() {
    // Other orders end here when their general is gone or their goal is reached, so the order is
    // stored for the next choice as well.
    actor.aiType = kHoldsPosition;
    tryPointIfFound(0);
}

// He takes the first point whose best action strikes his prey, however good the others are.
void ActionChoice::hunt() {
    const HistoryActor* prey = history->FindActor(actor.aiTargetActor);
    // A prey who is gone or hidden voids the order: he seeks any fight from now on, and already in
    // this choice.
    if (!prey || prey->hidden == 1) {
        actor.aiTargetActor = 0;
        actor.aiType = kSeeksFight;
        return fightOrApproach(0);
    }
    for (int i = 0; i < movePointCount(); ++i) {
        ActionGain found = GeneratePointMostGain(i, 0);
        if (found.pointIndex == ActionGain::kNothingFound) continue;
        // The ranking has already stamped found with its point index, so it can replace chosen
        // without another comparison.
        if (found.firstTarget() == prey) {
            *chosen = std::move(found);
            return;
        }
        ranking.UpdateMostGain(*chosen, std::move(found), i);
    }
    if (foundNothing()) walkTo(GenerateMostNearPos(cellOf(*prey)));
}

void ActionChoice::approach() {
    const HistoryActor* other = history->FindActor(actor.aiTargetActor);
    if (!other) return holdPosition();
    const int nearest = GenerateMostNearPos(cellOf(*other));
    // Only the point nearest to the other general is tried. He acts from there or just walks
    // there, even if another point offers a better action.
    tryPoint(nearest);
    if (foundNothing()) walkTo(nearest);
}

void ActionChoice::follow() {
    const HistoryActor* leader = history->FindActor(actor.aiTargetActor);
    if (!leader) return holdPosition();
    unsigned short x = leader->cellX, y = leader->cellY;
    // The leader stands on his own cell himself, so the search starts there and headFor gets the
    // cell that x and y hold after it.
    history->FindNearestBlackPos(&actor, x, y);
    headFor({x, y});
}

// On his way he does nothing but heal himself.
void ActionChoice::headFor(DPoint goal) {
    const int nearest = GenerateMostNearPos(goal);
    // The walk is noted first, so it remains the answer if nothing below finds an action.
    walkTo(nearest);
    // Compares the cell where he stands now, not the chosen point, with the target stored on the
    // actor. The order therefore changes in the choice after his arrival.
    if (isSame(cellOf(actor), {actor.aiTargetX, actor.aiTargetY})) return holdPosition();
    if (actor.GetCurHp() >= maxHpOf(actor)) return;
    ActionGain heal = GeneratePointMostGainOnlyAddHp(nearest);
    if (heal.pointIndex != ActionGain::kNothingFound) ranking.UpdateMostGain(*chosen, std::move(heal), nearest);
}

// An empty find is handed on too. If the ranking lets it win, it gets this point's index and
// becomes a mere walk.
void ActionChoice::tryPoint(int pointIndex, int nearId) {
    ranking.UpdateMostGain(*chosen, GeneratePointMostGain(pointIndex, nearId), pointIndex, nearId);
}

void ActionChoice::tryPointIfFound(int pointIndex, int nearId) {
    ActionGain found = GeneratePointMostGain(pointIndex, nearId);
    if (found.pointIndex == ActionGain::kNothingFound) return;
    ranking.UpdateMostGain(*chosen, std::move(found), pointIndex, nearId);
}

// Needs an index from the move list, since movePoint is dereferenced unchecked. The targets are
// cleared so that no earlier action is carried along with the walk.
void ActionChoice::walkTo(int pointIndex) {
    chosen->pointIndex = pointIndex;
    chosen->move = *movePoint(pointIndex);
    chosen->singleGains.clear();
}

// --- blows that the controller grants ---------------------------------------------------

GainPtr ActionChoice::bestBreakingBlow(const ActionGain::Ids& excludedActorIds) {
    // chosen was not touched yet, so this answers the empty action.
    if (actor.isHadSpecial(kDisarmed)) return std::move(chosen);
    // These exclusions are keyed by actorId, while bestBlowInPlace looks up actorId + 1.
    const auto isPassedOver = [&](const HistoryActor& target) {
        return target.GetCurHp() <= 0 || excludedActorIds.count(target.actorId);
    };
    Point point = pointAt(0, 0);
    // One Point serves for the whole list: its best is carried from cell to cell, and the running
    // index marks where the winning blow starts.
    for (; point.index < movePointCount(); ++point.index) {
        point.cell = *movePoint(point.index);
        // A cell held by somebody with no HP left counts as free, so he may step onto the one he
        // has just felled.
        if (!isTaken(point.cell) || at(point.cell).anyone->GetCurHp() <= 0) tryBlows(point, isPassedOver);
    }
    return std::make_unique<ActionGain>(std::move(point.best));
}

GainPtr ActionChoice::bestBlowInPlace(const ActionGain::Ids* excludedHeroIds) {
    // The index is 0, but the cell is replaced by his own, whatever the move list holds.
    Point point = pointAt(0, 0);
    point.cell = cellOf(actor);
    tryBlows(point, [&](const HistoryActor& target) {
        return target.GetCurHp() <= 0 || (excludedHeroIds && excludedHeroIds->count(target.actorId + 1));
    });
    return std::make_unique<ActionGain>(std::move(point.best));
}

// --- walking towards somebody ---------------------------------------------------------------

// The last opponent of the main list is the first guess, wherever he stands; a nearer one must
// stand where the actor could. The enemy's guess is never one of the player's friends.
HistoryActor* ActionChoice::nearestOpponent(bool needsGuess) const {
    std::vector<HistoryActor*> opponents = generalsOnField(opponentsOfCamp(actor.camp));
    std::erase_if(opponents, [](HistoryActor* opponent) { return !canBeTargeted(*opponent); });
    HistoryActor* nearest = nullptr;
    for (HistoryActor* opponent : opponents)
        if (opponent->camp != kFriendCamp) nearest = opponent;
    // With needsGuess, opponents who are all friends of the player give no answer at all.
    if (!nearest && needsGuess) return nullptr;

    // A missing guess counts as unreachable, so the first opponent closer than that on a cell open
    // to the actor replaces it.
    const auto stepsTo = [this](const HistoryActor* other) {
        return other ? stepsBetween(cellOf(actor), cellOf(*other)) : WaysToGoal::kUnreachable;
    };
    for (HistoryActor* opponent : opponents)
        if (stepsTo(opponent) < stepsTo(nearest) && actor.MapisMoveable(opponent->cellX, opponent->cellY))
            nearest = opponent;
    return nearest;
}

int ActionChoice::getMostNearActorId() const {
    const HistoryActor* nearest = nearestOpponent(true);
    // The id is shifted by one so that 0 can mean nobody: actorId 4 becomes 5, and the ranking
    // takes the one off again.
    return nearest ? nearest->actorId + 1 : 0;
}

// A point is passed over when it is farther, as the crow flies, than the way from the last one tried.
void ActionChoice::GenerateMostNearPos() {
    const HistoryActor* opponent = nearestOpponent(false);
    if (!opponent) return;
    WaysToGoal ways(actor, cellOf(*opponent));
    int last = WaysToGoal::kUnreachable, least = WaysToGoal::kUnreachable;
    for (int i = 0; i < movePointCount(); ++i) {
        const DPoint cell = *movePoint(i);
        // last is the cost of the latest point measured, not of the best. After costs of 5 and 7,
        // a cell 6 steps away is still measured and one 8 steps away is not; a point passed over
        // leaves last as it is.
        if (isTaken(cell) || stepsBetween(cell, cellOf(*opponent)) > last) continue;
        last = ways.costFrom(cell);
        if (last >= least) continue;
        least = last;
        walkTo(i);
    }
}

int ActionChoice::GenerateMostNearPos(DPoint goal) const {
    WaysToGoal ways(actor, goal);
    // Index 0 is the answer if every point is taken or out of reach of the goal. Of equally near
    // points the first one stays.
    int nearest = 0, least = WaysToGoal::kUnreachable;
    for (int i = 0; i < movePointCount(); ++i) {
        const DPoint cell = *movePoint(i);
        if (isTaken(cell) || ways.costFrom(cell) >= least) continue;
        least = ways.costFrom(cell);
        nearest = i;
    }
    return nearest;
}
