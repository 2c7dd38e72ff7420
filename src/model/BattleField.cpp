/*
 * Answers who fights in which camp, who stands on a cell and which cells a range covers, from the
 * lists and the map size of the running battle. armyOf() and allArmies() return copies, while the
 * searches walk the lists through forEachGeneral() and test hidden themselves. The game state has
 * to exist, as it is read without a check.
 */
#include "model/BattleField.h"

#include "data/ChessData.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

constexpr int kEveryCell = -1;

} // namespace

std::vector<HistoryActor*> armyOf(int camp) {
    std::vector<HistoryActor*> army;
    if (camp == kOwnCamp) army.assign(history->ownBattleActors, history->ownBattleActors + history->ownBattleCount);
    if (camp == kFriendCamp)
        army.assign(history->friendBattleActors, history->friendBattleActors + history->friendBattleCount);
    if (camp == kEnemyCamp)
        army.assign(history->enemyBattleActors, history->enemyBattleActors + history->enemyBattleCount);
    // Empty places go, so an index in the result need not be the one in the game state's list.
    std::erase(army, nullptr);
    return army;
}

std::vector<HistoryActor*> allArmies() {
    std::vector<HistoryActor*> all;
    for (const int camp : {kOwnCamp, kFriendCamp, kEnemyCamp})
        for (HistoryActor* general : armyOf(camp)) all.push_back(general);
    return all;
}

std::vector<HistoryActor*> generalsOnField(Side side) {
    std::vector<HistoryActor*> found;
    found.reserve(history->ownBattleCount + history->friendBattleCount + history->enemyBattleCount);
    forEachGeneral(side, [&](HistoryActor* general) {
        if (general->hidden == 0) found.push_back(general);
    });
    return found;
}

HistoryActor* generalOnCell(int x, int y, Side side) {
    HistoryActor* found = nullptr;
    forEachGeneral(side, [&](HistoryActor* general) {
        // The first match in list order wins; the walk itself cannot be cut short.
        if (general->cellX == x && general->cellY == y && general->hidden != 1 && !found) found = general;
    });
    return found;
}

bool rangeHolds(int range, int dx, int dy) {
    const RangeData& cells = vxData->getRange(range);
    if (cells.count == kEveryCell) return true;
    // Offsets lie in pairs: the third cell, i = 2, is points[4] and points[5].
    for (int i = 0; i < cells.count; ++i)
        if (cells.points[2 * i] == dx && cells.points[2 * i + 1] == dy) return true;
    return false;
}

bool isOnMap(int x, int y) { return x >= 0 && y >= 0 && x < history->mapWidth && y < history->mapHeight; }
