// The game state on the sample game's tables, with a small map of open ground.
#pragma once

#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"
#include "tests/data/SampleTables.h"

// The helpers are static and work on the one global `history`, so the constructor clears the field
// before a test body runs. A test then draws its own map if it needs walls, and places generals
// with `field`, which takes them from `fresh`.
class ModelTest : public SampleTables {
protected:
    ModelTest() { clearField(); }

    // Only the counts go back to zero; the old pointers stay in the arrays, so read no further
    // than the count.
    static void clearField() {
        history->ownBattleCount = history->friendBattleCount = history->enemyBattleCount = 0;
        history->battleType = 1;
        history->setCurAir(1);
        history->SetCurRound(1, 0);
        drawMap(std::vector<std::string>(12, std::string(12, '.')));
    }

    // '#' is a wall, everything else a plain.
    static void drawMap(const std::vector<std::string>& rows) {
        constexpr unsigned char kPlain = 0, kWall = 15;
        history->mapHeight = static_cast<int>(rows.size());
        // The width is that of the first row, so pass at least one row and keep them equally long.
        history->mapWidth = static_cast<int>(rows[0].size());
        history->terrainGrid.clear();
        for (const std::string& row : rows) {
            auto& cells = history->terrainGrid.emplace_back();
            for (const char cell : row) cells.push_back(cell == '#' ? kWall : kPlain);
        }
    }

    // As he comes from the tables, without what the tables let him wear.
    static HistoryActor& fresh(int heroId, int level = 1) {
        // Hero ids start at 1 and the map's keys at 0: hero 4 is found under 3.
        HistoryActor& general = *history->actorMap.at(heroId - 1);
        general.init(heroId - 1);
        general.SetActorLv(level, 0);
        general.InitFiveBaseAbility();
        general.SetNullGood();
        return general;
    }

    // A camp other than 0, 1 or 2 gives the general his place but puts him in no list.
    static HistoryActor& field(int heroId, int camp, int x, int y) {
        HistoryActor& general = fresh(heroId);
        general.camp = static_cast<signed char>(camp);
        general.cellX = static_cast<unsigned short>(x);
        general.cellY = static_cast<unsigned short>(y);
        if (camp == 0) history->ownBattleActors[history->ownBattleCount++] = &general;
        if (camp == 1) history->friendBattleActors[history->friendBattleCount++] = &general;
        if (camp == 2) history->enemyBattleActors[history->enemyBattleCount++] = &general;
        return general;
    }
};
