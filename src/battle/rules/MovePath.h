#pragma once

#include "core/DList.h"
#include "core/Geometry.h"

// A cell that a general can reach, with the way there. A move search makes them; they
// live in BattleActor::moveList until the next search.
class MovePath {
public:
    MovePath(int x, int y, int cost) : x(x), y(y), cost(cost) {}

    DPoint cell() const { return {x, y}; }

    int x;
    int y;
    DList<DPoint> path{true}; // from the first step to the cell; empty for the cell he starts on
    int cost;                 // move points spent
};
