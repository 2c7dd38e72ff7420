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

struct DPointF {
    DPointF() = default;
    DPointF(float x, float y) : x(x), y(y) {}
    DPointF(const Vec2& point) : x(point.x), y(point.y) {}
    operator Vec2() const { return {x, y}; }

    float x = 0;
    float y = 0;
};

struct DSizeF {
    DSizeF() = default;
    DSizeF(float width, float height) : width(width), height(height) {}
    DSizeF(const Size& size) : width(size.width), height(size.height) {}
    operator Size() const { return {width, height}; }

    float width = 0;
    float height = 0;
};

struct DRectF {
    DRectF() = default;
    DRectF(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
    DRectF(const Rect& rect) : DRectF(rect.origin.x, rect.origin.y, rect.size.width, rect.size.height) {}
    operator Rect() const { return {x, y, width, height}; }

    float getTop() const { return y + height; }
    float getRight() const { return x + width; }
    DPointF getLeftBottom() const { return {x, y}; }
    DPointF getRightTop() const { return {getRight(), getTop()}; }
    DSizeF getSize() const { return {width, height}; }

    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
};

// The right edge lies outside, the bottom edge inside.
inline bool isPointerInBound(int px, int py, int x, int y, int w, int h) {
    return px >= x && px < x + w && py >= y && py <= y + h;
}
