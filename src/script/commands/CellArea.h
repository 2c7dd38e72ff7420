#pragma once

#include "model/BattleField.h"
#include "script/ScriptReader.h"

// The cells of the battle map between two corners of a script's, both inside.
struct CellArea {
    static CellArea read(ScriptReader& in) { return {in.lowHalf(), in.lowHalf(), in.lowHalf(), in.lowHalf()}; }

    // Who is seen there, row by row.
    std::vector<HistoryActor*> generals() const {
        std::vector<HistoryActor*> found;
        for (int y = std::max(y1, 0); y <= std::min(y2, history->mapHeight - 1); ++y)
            for (int x = std::max(x1, 0); x <= std::min(x2, history->mapWidth - 1); ++x)
                if (HistoryActor* const general = history->FindActorPosition(x, y)) found.push_back(general);
        return found;
    }

    int x1 = 0, y1 = 0, x2 = 0, y2 = 0;
};
