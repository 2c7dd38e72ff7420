/*
 * Builds shapes as contours, which are plain lists of points: every curve is cut into short
 * straight pieces while it is added, so a finished path holds no curves. Text takes the same way.
 * Its bytes become letters, FreeType walks the outline of each letter, and small callbacks turn
 * that walk into move, line, quad and curve calls. The open faces are kept per thread and reused
 * by later calls. A path must be started by move or line before a curve can be added, because a
 * curve begins at the last point.
 */
#include "paint/Canvas.h"

#include <cmath>
#include <stdexcept>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace {

constexpr float kPi = 3.14159265f;

// One thread's open faces. FreeType's objects must not be shared.
class Faces {
public:
    Faces() { FT_Init_FreeType(&library); }
    // Closing the library also closes the faces opened from it, so they need no closing of their
    // own.
    ~Faces() { FT_Done_FreeType(library); }

    FT_Face of(FontStyle style) {
        // A reference, so that FT_New_Face writes straight into the slot and the next call finds
        // the face there. The style is the index, so it must lie between 0 and 3.
        FT_Face& face = faces[int(style)];
        if (face) return face;
        const FontFile& file = fontFile(style);
        if (FT_New_Face(library, file.path.c_str(), file.face, &face) != 0)
            throw std::runtime_error(file.path + " cannot be opened");
        return face;
    }

private:
    FT_Library library = nullptr;
    FT_Face faces[4] = {};
};

thread_local Faces faces;

// Reads UTF-8. The first byte tells the length and gives the top bits, each further byte adds six.
// The bytes e2 82 ac have length 3: 0xe2 & 0x0f is 2, then 2 << 6 | 2 is 130, then 130 << 6 | 0x2c
// is 0x20ac, the euro sign.
std::vector<uint32_t> letters(const std::string& text) {
    std::vector<uint32_t> found;
    for (size_t i = 0; i < text.size();) {
        const uint8_t lead = uint8_t(text[i]);
        const int length = lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        uint32_t letter = length == 1 ? lead : lead & (0x7f >> length);
        // The second condition keeps a letter that is cut off by the end of the text from reading
        // beyond it.
        for (int k = 1; k < length && i + size_t(k) < text.size(); ++k)
            letter = letter << 6 | (uint8_t(text[i + size_t(k)]) & 0x3f);
        found.push_back(letter);
        i += size_t(length);
    }
    return found;
}

struct Pen {
    Path* path;
    float x, y, scale;
    // Font units grow upwards and the canvas downwards, hence the minus. With the pen at (10, 100)
    // and a scale of 0.02, the point (500, 700) lands at (20, 86).
    Point at(const FT_Vector* p) const { return {x + float(p->x) * scale, y - float(p->y) * scale}; }
};

void addOutline(Path& path, FT_Outline& outline, float x, float y, float scale) {
    Pen pen{&path, x, y, scale};
    // The braces also set shift and delta to 0, so FreeType hands over the coordinates unchanged.
    // The callbacks capture nothing, as C function pointers require, and get the pen through data.
    // Returning 0 lets the walk go on.
    FT_Outline_Funcs steps{};
    steps.move_to = [](const FT_Vector* to, void* data) {
        const Pen& p = *static_cast<Pen*>(data);
        p.path->move(p.at(to).x, p.at(to).y);
        return 0;
    };
    steps.line_to = [](const FT_Vector* to, void* data) {
        const Pen& p = *static_cast<Pen*>(data);
        p.path->line(p.at(to).x, p.at(to).y);
        return 0;
    };
    steps.conic_to = [](const FT_Vector* c, const FT_Vector* to, void* data) {
        const Pen& p = *static_cast<Pen*>(data);
        p.path->quad(p.at(c).x, p.at(c).y, p.at(to).x, p.at(to).y);
        return 0;
    };
    steps.cubic_to = [](const FT_Vector* c1, const FT_Vector* c2, const FT_Vector* to, void* data) {
        const Pen& p = *static_cast<Pen*>(data);
        p.path->curve(p.at(c1).x, p.at(c1).y, p.at(c2).x, p.at(c2).y, p.at(to).x, p.at(to).y);
        return 0;
    };
    FT_Outline_Decompose(&outline, &steps, &pen);
}

} // namespace

Path& Path::move(float x, float y) {
    contours.push_back({{x, y}});
    return *this;
}

Path& Path::line(float x, float y) {
    if (contours.empty()) return move(x, y);
    contours.back().push_back({x, y});
    return *this;
}

Path& Path::curve(float x1, float y1, float x2, float y2, float x, float y) {
    // Needs a contour with a point in it. The point is copied because line() appends to the same
    // vector, which may move its contents.
    const Point from = contours.back().back();
    constexpr int steps = 12;
    // Starts at 1 because the starting point is already there. At t = 1 the weights are 0, 0, 0
    // and 1, so the curve ends at x, y.
    for (int i = 1; i <= steps; ++i) {
        const float t = float(i) / steps, s = 1 - t;
        const float a = s * s * s, b = 3 * s * s * t, c = 3 * s * t * t, d = t * t * t;
        line(a * from.x + b * x1 + c * x2 + d * x, a * from.y + b * y1 + c * y2 + d * y);
    }
    return *this;
}

// The same curve written as a cubic: both control points lie two thirds of the way from an end to
// the single one. For 0, 3, 6 they are 2 and 4.
Path& Path::quad(float x1, float y1, float x, float y) {
    const Point from = contours.back().back();
    return curve(from.x + (x1 - from.x) * 2 / 3, from.y + (y1 - from.y) * 2 / 3, x + (x1 - x) * 2 / 3,
                 y + (y1 - y) * 2 / 3, x, y);
}

Path& Path::add(const Path& other) {
    contours.insert(contours.end(), other.contours.begin(), other.contours.end());
    return *this;
}

Path& Path::ellipse(float x, float y, float rx, float ry) {
    // A second radius of 0 stands for a circle.
    if (ry == 0) ry = rx;
    constexpr int steps = 48;
    for (int i = 0; i < steps; ++i) {
        const float turn = 2 * kPi * float(i) / steps;
        const float px = x + rx * std::cos(turn), py = y + ry * std::sin(turn);
        i == 0 ? move(px, py) : line(px, py);
    }
    return *this;
}

Path& Path::rect(float x, float y, float w, float h, float corner) {
    // Half of the shorter side is the limit, or opposite corners would overlap: 10 by 40 with a
    // corner of 8 gets 5.
    const float r = std::min({corner, w / 2, h / 2});
    if (r <= 0) return move(x, y).line(x + w, y).line(x + w, y + h).line(x, y + h);
    // The distance of the control points from the corner. It leaves 0.5523 of the radius between
    // them and the ends of the arc, the usual cubic for a quarter circle.
    const float k = r * 0.4477f;
    move(x + r, y).line(x + w - r, y).curve(x + w - k, y, x + w, y + k, x + w, y + r);
    line(x + w, y + h - r).curve(x + w, y + h - k, x + w - k, y + h, x + w - r, y + h);
    line(x + r, y + h).curve(x + k, y + h, x, y + h - k, x, y + h - r);
    return line(x, y + r).curve(x, y + k, x + k, y, x + r, y);
}

Path Path::notched(float x, float y, float w, float h, float n) {
    n = std::min({n, w / 2, h / 2});
    return polygon({{x + n, y},
                    {x + w - n, y},
                    {x + w - n, y + n},
                    {x + w, y + n},
                    {x + w, y + h - n},
                    {x + w - n, y + h - n},
                    {x + w - n, y + h},
                    {x + n, y + h},
                    {x + n, y + h - n},
                    {x, y + h - n},
                    {x, y + n},
                    {x + n, y + n}});
}

Path Path::polygon(const std::vector<Point>& points) {
    Path path;
    path.contours.push_back(points);
    return path;
}

Path Path::star(float x, float y, float radius, int points, float inner, float turn) {
    std::vector<Point> corners;
    for (int i = 0; i < 2 * points; ++i) {
        // Tips and inner corners take turns. Five points make ten corners, 36 degrees apart, and
        // the quarter turn taken off puts the first tip at the top. The turn is in radians.
        const float angle = kPi * float(i) / float(points) - kPi / 2 + turn, r = i % 2 ? radius * inner : radius;
        corners.push_back({x + r * std::cos(angle), y + r * std::sin(angle)});
    }
    return polygon(corners);
}

// x and y are where the baseline starts. Outlines are loaded unscaled, in font units, so no size
// is ever set on the shared face: at size 32 with 1000 units per em, an advance of 500 moves the
// pen by 16.
Path Path::text(const std::string& text, float x, float y, float size, FontStyle style) {
    const FT_Face face = faces.of(style);
    const float scale = size / float(face->units_per_EM);
    Path path;
    for (const uint32_t letter : letters(text)) {
        if (FT_Load_Char(face, letter, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP) != 0) continue;
        // The next load overwrites the glyph, so its outline has to be copied into the path first.
        addOutline(path, face->glyph->outline, x, y, scale);
        x += float(face->glyph->metrics.horiAdvance) * scale;
    }
    return path;
}

// Must skip and advance as text() does, or centred text would be off. A letter that fails to load
// adds no width in either.
float Path::textWidth(const std::string& text, float size, FontStyle style) {
    const FT_Face face = faces.of(style);
    float width = 0;
    for (const uint32_t letter : letters(text))
        if (FT_Load_Char(face, letter, FT_LOAD_NO_SCALE | FT_LOAD_NO_BITMAP) == 0)
            width += float(face->glyph->metrics.horiAdvance);
    return width * size / float(face->units_per_EM);
}
