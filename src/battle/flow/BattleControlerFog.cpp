// What the own side can see when a battle in fog begins.
#include "battle/flow/Armies.h"
#include "battle/flow/BattleControler.h"
#include "data/GameIds.h"
#include "model/BattleField.h"

namespace {

// The picture of a fogged cell, by which neighbours are fogged too: 8 above, 4 below, 2 left, 1 right.
constexpr unsigned char kFogPictures[16] = {10, 14, 12, 1, 11, 1, 3, 2, 13, 7, 9, 8, 1, 4, 6, 5};

bool isFogged(int x, int y) { return isOnMap(x, y) && history->fogGrid[y][x] != 0; }

void clearAround(const HistoryActor& general, const HistoryActor::Cells& offsets) {
    for (const auto& [index, offset] : offsets) {
        const int x = general.cellX + offset.first, y = general.cellY + offset.second;
        if (isOnMap(x, y)) history->fogGrid[y][x] = 0;
    }
}

} // namespace

void BattleControler::calculateFogMap() {
    history->fogGrid.assign(history->mapHeight,
                            std::vector<unsigned char>(history->mapWidth, history->fogOfWar ? 1 : 0));
    if (!history->fogOfWar) return;
    for (HistoryActor* general : armyOf(kOwnCamp))
        if (isOnField(general)) clearAround(*general, general->getViewAreaPoint());
    for (HistoryActor* general : armyOf(kFriendCamp))
        if (isOnField(general)) clearAround(*general, general->getAttackAreaPoint());

    for (int y = 0; y < history->mapHeight; ++y)
        for (int x = 0; x < history->mapWidth; ++x)
            if (isFogged(x, y))
                history->fogGrid[y][x] = kFogPictures[8 * isFogged(x, y - 1) + 4 * isFogged(x, y + 1) +
                                                      2 * isFogged(x - 1, y) + isFogged(x + 1, y)];
}
