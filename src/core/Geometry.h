// Points, sizes and rectangles of the painted screens (whole numbers, origin at the
// top left) and of the node screens (engine values, y growing upwards).
#pragma once

struct DPoint {
    int x = 0;
    int y = 0;
};

struct DRect {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;
};

// The right edge lies outside, the bottom edge inside.
inline bool isPointerInBound(int px, int py, int x, int y, int w, int h) {
    return px >= x && px < x + w && py >= y && py <= y + h;
}
