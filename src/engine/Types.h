// Points, sizes, colours and the other small values of the engine.
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

namespace engine {

// Holds the plain geometry and colour values that are copied freely, with arithmetic that returns
// new values. Points and sizes make up rectangles, whose far edges are computed from origin and
// size on each call. A transform maps points from one space to another; transforms combine by
// multiplication, with the inner one applied first, and can be inverted to map back. Equality is
// exact, member by member, so rounding errors make floats differ.
struct Vec2 {
    float x = 0;
    float y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    constexpr Vec2 operator+(const Vec2& o) const { return {x + o.x, y + o.y}; }
    constexpr Vec2 operator-(const Vec2& o) const { return {x - o.x, y - o.y}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
    constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
    Vec2& operator+=(const Vec2& o) {
        x += o.x;
        y += o.y;
        return *this;
    }
    Vec2& operator-=(const Vec2& o) {
        x -= o.x;
        y -= o.y;
        return *this;
    }
    constexpr bool operator==(const Vec2&) const = default;

    float length() const { return std::sqrt(x * x + y * y); }
    float distance(const Vec2& o) const { return (*this - o).length(); }
};

struct Size {
    float width = 0;
    float height = 0;

    constexpr Size() = default;
    constexpr Size(float width, float height) : width(width), height(height) {}
    constexpr Size operator*(float s) const { return {width * s, height * s}; }
    constexpr bool operator==(const Size&) const = default;
};

// Tests on edges expect a width and height that are not negative: with a negative width getMaxX()
// lies left of getMinX(), and no point is contained.
struct Rect {
    Vec2 origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float width, float height) : origin(x, y), size(width, height) {}
    constexpr Rect(const Vec2& origin, const Size& size) : origin(origin), size(size) {}
    constexpr bool operator==(const Rect&) const = default;

    constexpr float getMinX() const { return origin.x; }
    constexpr float getMidX() const { return origin.x + size.width / 2; }
    constexpr float getMaxX() const { return origin.x + size.width; }
    constexpr float getMinY() const { return origin.y; }
    constexpr float getMidY() const { return origin.y + size.height / 2; }
    constexpr float getMaxY() const { return origin.y + size.height; }

    // The edges belong to the rectangle.
    constexpr bool containsPoint(const Vec2& p) const {
        return p.x >= getMinX() && p.x <= getMaxX() && p.y >= getMinY() && p.y <= getMaxY();
    }
    // Touching counts as meeting: rectangles spanning x 0 to 10 and x 10 to 20 intersect if their
    // y ranges meet too.
    constexpr bool intersectsRect(const Rect& o) const {
        return getMaxX() >= o.getMinX() && o.getMaxX() >= getMinX() && getMaxY() >= o.getMinY() &&
               o.getMaxY() >= getMinY();
    }
};

struct Color3B {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;

    constexpr Color3B() = default;
    constexpr Color3B(uint8_t r, uint8_t g, uint8_t b) : r(r), g(g), b(b) {}
    constexpr bool operator==(const Color3B&) const = default;

    static const Color3B WHITE, BLACK, RED, GREEN, BLUE, YELLOW, MAGENTA, ORANGE, GRAY;
};

// By default every channel is 0, alpha included, so an unset colour is fully transparent, not
// opaque black.
struct Color4B {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    uint8_t a = 0;

    constexpr Color4B() = default;
    constexpr Color4B(uint8_t r, uint8_t g, uint8_t b, uint8_t a) : r(r), g(g), b(b), a(a) {}
    // Explicit, so that an opaque alpha is not added unnoticed where a Color3B is passed.
    constexpr explicit Color4B(const Color3B& c, uint8_t a = 255) : r(c.r), g(c.g), b(c.b), a(a) {}
    constexpr bool operator==(const Color4B&) const = default;

    static const Color4B WHITE, BLACK, RED, GREEN, BLUE, YELLOW, MAGENTA, ORANGE, GRAY;
};

// The constants are defined here because a class is still incomplete inside its own body; inline
// lets every source that includes the header share one definition.
inline constexpr Color3B Color3B::WHITE{255, 255, 255}, Color3B::BLACK{0, 0, 0}, Color3B::RED{255, 0, 0},
    Color3B::GREEN{0, 255, 0}, Color3B::BLUE{0, 0, 255}, Color3B::YELLOW{255, 255, 0}, Color3B::MAGENTA{255, 0, 255},
    Color3B::ORANGE{255, 127, 0}, Color3B::GRAY{166, 166, 166};
// Each takes its channels from the Color3B of the same name and gets alpha 255 from the
// constructor's default.
inline constexpr Color4B Color4B::WHITE{Color3B::WHITE}, Color4B::BLACK{Color3B::BLACK}, Color4B::RED{Color3B::RED},
    Color4B::GREEN{Color3B::GREEN}, Color4B::BLUE{Color3B::BLUE}, Color4B::YELLOW{Color3B::YELLOW},
    Color4B::MAGENTA{Color3B::MAGENTA}, Color4B::ORANGE{Color3B::ORANGE}, Color4B::GRAY{Color3B::GRAY};

// What maps a node's own space to its parent's or to the world's:
// x' = a*x + c*y + tx, y' = b*x + d*y + ty.
struct Transform {
    // The defaults are the identity, which leaves points where they are.
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    Vec2 apply(const Vec2& p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // The bounds of a rectangle after the mapping.
    Rect apply(const Rect& r) const;
    // Undoes apply() up to rounding. A determinant of exactly 0 has no inverse and gives a mapping
    // that sends every point to (-1e9, -1e9).
    Transform inverted() const;
    // (outer * inner).apply(p) == outer.apply(inner.apply(p))
    Transform operator*(const Transform& inner) const {
        // The inner offset passes through the outer scale: outer a = 2, tx = 10 with inner a = 3,
        // tx = 5 gives a = 6 and tx = 2 * 5 + 10 = 20.
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
};

enum class TextHAlignment { LEFT, CENTER, RIGHT };
enum class TextVAlignment { TOP, CENTER, BOTTOM };

} // namespace engine
