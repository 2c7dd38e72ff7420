/*
 * Gives the painters of small things their shared brushes and the table in which they are found by
 * name. A file of marks defines functions that draw around the origin, mostly between -1 and 1,
 * and a static AddMarks object that enters them in the table. Widths of strokes are in those same
 * units, so outlines grow and shrink with the mark when it is placed.
 */
#pragma once

#include "paint/Marks.h"
#include "paint/Picture.h"

// A thing that can be painted small, drawn in a square from -1 to 1 with its
// own colour or another.
struct Mark {
    std::string name;
    void (*draw)(Canvas& canvas, const Color& color);
    // Used when the name asks for no other colour.
    Color color;
};

struct AddMarks {
    AddMarks(std::initializer_list<Mark> marks) {
        // emplace keeps the first mark of a name; a later one with the same name is ignored
        // without a word.
        for (const Mark& mark : marks) all().emplace(mark.name, mark);
    }
    static std::map<std::string, Mark>& all();
};

inline const Color kOutline = hex(0x1d120b), kSteel = hex(0xb9c2c8), kWood = hex(0x7d4f2a), kLeather = hex(0x5d3620),
                   kFlame = hex(0xf08a24);

// By default the light runs across the whole square, so the parts of one mark look lit from the
// same side. Small parts that need a full gradient of their own pass other points.
inline Paint lit(const Color& color, Point from = {-0.6f, -0.9f}, Point to = {0.6f, 0.9f}) {
    return Paint::linear(from, to, {{0, lighter(color, 0.5f)}, {0.45f, color}, {1, lighter(color, -0.45f)}});
}

inline void solid(Canvas& c, const Path& path, const Color& color) {
    // Stroked first: the fill covers the inner half, and about 0.065 of dark line stays around the
    // shape.
    c.stroke(path, 0.13f, kOutline);
    c.fill(path, lit(color));
}

inline void rod(Canvas& c, Point from, Point to, float thick, const Color& color) {
    const Path line = Path().move(from.x, from.y).line(to.x, to.y);
    // A line has no inside to fill, so three strokes of falling width make the outline, the rod
    // and the shine along it.
    c.stroke(line, thick + 0.1f, kOutline, false);
    c.stroke(line, thick, lit(color), false);
    c.stroke(line, thick * 0.25f, lighter(color, 0.5f).faded(0.7f), false);
}

inline void gleam(Canvas& c, float x, float y, float size) {
    c.fill(Path::star(x, y, size, 4, 0.2f), Color{1, 1, 1, 0.9f});
}
