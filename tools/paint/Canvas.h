#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Fonts.h"

struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    Color faded(float by) const { return {r, g, b, a * by}; }
};

constexpr Color hex(uint32_t rgb, float alpha = 1) {
    return {float(rgb >> 16 & 255) / 255, float(rgb >> 8 & 255) / 255, float(rgb & 255) / 255, alpha};
}
Color mix(const Color& from, const Color& to, float share);
Color lighter(const Color& color, float by); // negative: darker

struct Point {
    float x = 0, y = 0;
};

// An outline of closed contours; curves are flattened as they are added.
class Path {
public:
    Path& move(float x, float y);
    Path& line(float x, float y);
    Path& curve(float x1, float y1, float x2, float y2, float x, float y);
    Path& quad(float x1, float y1, float x, float y);
    Path& add(const Path& other);
    Path& ellipse(float x, float y, float rx, float ry = 0);
    Path& rect(float x, float y, float w, float h, float corner = 0);

    static Path circle(float x, float y, float rx, float ry = 0) { return Path().ellipse(x, y, rx, ry); }
    static Path box(float x, float y, float w, float h, float corner = 0) { return Path().rect(x, y, w, h, corner); }
    // A box whose corners are cut inwards, the frame shape of lacquer ware.
    static Path notched(float x, float y, float w, float h, float notch);
    static Path polygon(const std::vector<Point>& points);
    static Path star(float x, float y, float radius, int points = 5, float inner = 0.45f, float turn = 0);
    // The letters with their left end at x and their baseline at y.
    static Path text(const std::string& text, float x, float y, float size, FontStyle style = FontStyle::SerifBold);
    static float textWidth(const std::string& text, float size, FontStyle style = FontStyle::SerifBold);

    std::vector<std::vector<Point>> contours;
};

// How an area is filled: one colour, or colours along a line or from a centre.
struct Paint {
    enum class Kind { Plain, Linear, Radial };
    struct Stop {
        float at;
        Color color;
    };

    Paint(const Color& color) : stops{{0, color}} {} // a colour is a paint
    static Paint linear(Point from, Point to, std::vector<Stop> stops);
    static Paint down(float top, float bottom, const Color& first, const Color& last);
    static Paint radial(Point centre, float radius, std::vector<Stop> stops);

    // Uneven like paper, lacquer or stone: how strong, and how large the grain.
    Paint grain(float strength, float size, uint32_t seed = 1) const;

    Kind kind = Kind::Plain;
    Point from, to;
    float radius = 0;
    std::vector<Stop> stops;
    float grainStrength = 0, grainSize = 1;
    uint32_t grainSeed = 0;
};

// Smooth noise from 0 to 1, the same for the same place and seed.
float noise(float x, float y, uint32_t seed);
// Several layers of it, each finer and weaker.
float clouds(float x, float y, uint32_t seed, int layers = 4);

// Repeatable chance: the same seed paints the same picture everywhere.
class Chance {
public:
    explicit Chance(uint32_t seed) : state(seed * 2654435761u + 0x9e3779b9u) {}
    float next(); // from 0 up to 1
    float between(float low, float high) { return low + (high - low) * next(); }
    int below(int count) { return int(next() * float(count)); }

private:
    uint32_t state;
};

// A picture being painted, with the origin at its top left corner.
class Canvas {
public:
    Canvas(int width, int height);

    void fill(const Path& path, const Paint& paint);
    void stroke(const Path& path, float width, const Paint& paint, bool closed = true);
    // A line through the points that swells and thins like a brush's.
    void brush(const std::vector<Point>& points, float first, float middle, float last, const Paint& paint);
    void shadow(const Path& path, float dx, float dy, float blur, const Color& color);
    // The same inside the shape only, cast by its edge.
    void innerShadow(const Path& path, float dx, float dy, float blur, const Color& color);
    // Light from a centre outwards.
    void glow(float x, float y, float rx, float ry, const Color& color);
    void draw(const Canvas& picture, float x, float y, float w, float h, float opacity = 1);

    // The shape of a picture of the same size in one colour, moved a little.
    void drawShape(const Canvas& picture, float dx, float dy, const Color& color);

    // Paints only inside the path; with the whole transform of that moment.
    void inside(const Path& path, const std::function<void()>& paint);
    // Paints in a coordinate system of its own.
    void placed(float x, float y, float scaleX, float scaleY, float degrees, const std::function<void()>& paint);

    // Colour by place, for terrain, skies and other things without outlines.
    void shade(const std::function<Color(float x, float y)>& colorAt);
    void gray();
    // For pictures that are drawn without half-transparent pixels: those below that alpha
    // go, the others become opaque, or only every second of them.
    void harden(float alpha, bool dotted = false);

    // No pixel lets anything through.
    bool isOpaque() const;
    std::string png() const;
    std::string jpg() const;

    const int width, height;

private:
    struct Mask {
        int x = 0, y = 0, w = 0, h = 0;
        std::vector<float> cover;
    };
    struct Transform {
        float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
        Point operator()(const Point& p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
        float scale() const;
    };
    struct Knot {
        Point at;
        float radius;
    };

    Mask maskOf(const Path& path, float margin = 0) const;
    Mask maskOf(const std::vector<std::vector<Knot>>& lines) const;
    void paintMask(const Mask& mask, const Paint& paint);
    static void blurMask(Mask& mask, float radius);
    void blend(size_t pixel, const Color& color, float cover);
    std::vector<uint8_t> straight(int channels) const;

    std::vector<float> pixels; // premultiplied red, green, blue, alpha
    std::vector<float> clip;   // empty: everything
    Transform transform;
};
