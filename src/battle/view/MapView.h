// Where the cells of the battle map lie on the screen, as the view is scrolled now.
#pragma once

#include "core/Geometry.h"

inline constexpr int kCellPixels = History::kCellSize;
inline constexpr int kHalfCell = kCellPixels / 2;

// Of the frame buffer.
DRect viewRect();
// In the frame buffer, from the top left: the corner of a cell, and that of a general, who
// stands a little higher than his cell.
DPoint cellCorner(int x, int y);
DPoint generalCorner(const HistoryActor& general);
// The cell under a point of the frame buffer; it may lie off the map.
DPoint cellAt(int px, int py);
// The place among the nodes, whose y grows upwards, of a point of the frame buffer that is
// moved right and down.
Vec2 nodePoint(DPoint point, int right = 0, int down = 0);
