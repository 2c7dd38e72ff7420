// Placeholder
#pragma once

#include "core/DList.h"
#include "core/Geometry.h"

// A cell that a general can reach, with the way there.
class MovePath {
public:
    MovePath(int x, int y, int cost) : x(x), y(y), cost(cost) {}

    int x;
    int y;
    DList<DPoint> path{true}; // from the first step to the cell
    int cost;
};
