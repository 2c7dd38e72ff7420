// The generals and cells of the running battle, as the searches of the model walk them:
// own, friendly, enemy, each list in its order.
#pragma once

#include "data/GameIds.h"
#include "model/History.h"

class HistoryActor;

enum class Side { own, enemy, both }; // friends belong to the own side

inline Side sideOfCamp(int camp) { return camp == kEnemyCamp ? Side::enemy : Side::own; }
inline Side opponentsOfCamp(int camp) { return camp == kEnemyCamp ? Side::own : Side::enemy; }

// Copies of the game state's lists, with those who are not on the field.
std::vector<HistoryActor*> armyOf(int camp);
std::vector<HistoryActor*> allArmies(); // own, allied, enemy

// Also those who have left the field. It makes no list, for the searches that run with every weighing.
template <class Visit>
void forEachGeneral(Side side, Visit visit) {
    const auto walk = [&](HistoryActor* const* list, int count) {
        for (int i = 0; i < count; ++i)
            if (list[i]) visit(list[i]);
    };
    if (side != Side::enemy) {
        walk(history->ownBattleActors, history->ownBattleCount);
        walk(history->friendBattleActors, history->friendBattleCount);
    }
    if (side != Side::own) walk(history->enemyBattleActors, history->enemyBattleCount);
}

// Who has left the field is passed over.
std::vector<HistoryActor*> generalsOnField(Side side);
// Who stands on the cell, or null.
HistoryActor* generalOnCell(int x, int y, Side side = Side::both);

// Whether the range, laid around a cell, holds the cell (dx, dy) away from it.
bool rangeHolds(int range, int dx, int dy);
bool isOnMap(int x, int y);
