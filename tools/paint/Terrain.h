#pragma once

#include <vector>

#include "paint/Canvas.h"

struct TerrainMap {
    std::vector<std::vector<int>> cells; // terrain keys by row

    int width() const { return int(cells[0].size()); }
    int height() const { return int(cells.size()); }
    // Cells beyond the edge are like the nearest one.
    int at(int x, int y) const;
};

// The key that a letter of a map stands for, -1 for none.
int terrainOf(char letter);

// The whole battlefield, 60 pixels a cell.
Canvas paintTerrain(const TerrainMap& map);
