// Things as small pictures: arms, goods, money, signs. Each is drawn in a square
// from -1 to 1 and scaled to where it is needed.

#include "paint/Marks.h"

#include <cmath>
#include <map>
#include <stdexcept>

#include "paint/Picture.h"

namespace {

const Color kOutline = hex(0x1d120b), kSteel = hex(0xb9c2c8), kWood = hex(0x7d4f2a), kLeather = hex(0x5d3620), kFlame = hex(0xf08a24);

Paint lit(const Color& color, Point from = {-0.6f, -0.9f}, Point to = {0.6f, 0.9f}) {
    return Paint::linear(from, to, {{0, lighter(color, 0.5f)}, {0.45f, color}, {1, lighter(color, -0.45f)}});
}

void solid(Canvas& c, const Path& path, const Color& color) {
    c.stroke(path, 0.13f, kOutline);
    c.fill(path, lit(color));
}

void rod(Canvas& c, Point from, Point to, float thick, const Color& color) {
    const Path line = Path().move(from.x, from.y).line(to.x, to.y);
    c.stroke(line, thick + 0.1f, kOutline, false);
    c.stroke(line, thick, lit(color), false);
    c.stroke(line, thick * 0.25f, lighter(color, 0.5f).faded(0.7f), false);
}

void gleam(Canvas& c, float x, float y, float size) { c.fill(Path::star(x, y, size, 4, 0.2f), Color{1, 1, 1, 0.9f}); }

using Draw = void (*)(Canvas&, const Color&);

void sword(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 40, [&] {
        const Path blade = Path::polygon({{0, -1.05f}, {0.13f, -0.85f}, {0.12f, 0.4f}, {-0.12f, 0.4f}, {-0.13f, -0.85f}});
        solid(c, blade, kSteel);
        c.fill(Path::polygon({{0, -1.05f}, {0.13f, -0.85f}, {0.12f, 0.4f}, {0, 0.4f}}), Color{0, 0.05f, 0.1f, 0.3f});
        rod(c, {0, 0.5f}, {0, 0.92f}, 0.15f, color);
        solid(c, Path::box(-0.32f, 0.36f, 0.64f, 0.14f, 0.07f), dye::gold);
        solid(c, Path::circle(0, 0.98f, 0.1f), dye::gold);
    });
}

void blade(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 40, [&] {
        const Path edge = Path().move(-0.1f, 0.35f).line(0.12f, 0.35f).curve(0.2f, -0.2f, 0.26f, -0.6f, 0.42f, -1.0f).curve(0.05f, -0.85f, -0.2f, -0.45f, -0.1f, 0.35f);
        solid(c, edge, kSteel);
        rod(c, {0, 0.5f}, {-0.05f, 0.95f}, 0.15f, color);
        solid(c, Path::circle(0, 0.42f, 0.2f, 0.08f), dye::gold);
    });
}

void spear(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 42, [&] {
        rod(c, {0, -0.4f}, {0, 1.15f}, 0.1f, kWood);
        for (const float x : {-0.12f, 0.0f, 0.12f}) c.brush({{x * 0.4f, -0.38f}, {x, -0.2f}, {x * 1.5f, 0.05f}}, 0.14f, 0.12f, 0.02f, color);
        solid(c, Path::polygon({{0, -1.2f}, {0.16f, -0.75f}, {0.07f, -0.4f}, {-0.07f, -0.4f}, {-0.16f, -0.75f}}), kSteel);
    });
}

void halberd(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 38, [&] {
        rod(c, {0, -0.5f}, {0, 1.15f}, 0.1f, color);
        solid(c, Path::polygon({{0, -1.2f}, {0.12f, -0.85f}, {0.05f, -0.5f}, {-0.05f, -0.5f}, {-0.12f, -0.85f}}), kSteel);
        solid(c, Path().move(0.08f, -0.5f).quad(0.3f, -0.55f, 0.42f, -0.95f).quad(0.62f, -0.45f, 0.42f, 0.05f).quad(0.3f, -0.25f, 0.08f, -0.28f), kSteel);
    });
}

void axe(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -0.85f}, {0, 1.05f}, 0.13f, color);
        solid(c, Path().move(0.05f, -0.75f).quad(0.35f, -0.8f, 0.62f, -1.0f).quad(0.85f, -0.45f, 0.62f, 0.1f).quad(0.35f, -0.15f, 0.05f, -0.15f), kSteel);
        solid(c, Path::box(-0.14f, -0.72f, 0.28f, 0.56f, 0.05f), dye::gold);
    });
}

void bow(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 45, [&] {
        c.stroke(Path().move(-0.2f, -0.95f).line(-0.2f, 0.95f), 0.035f, hex(0xf1e6cc), false);
        c.brush({{-0.2f, -0.98f}, {0.1f, -0.75f}, {0.42f, -0.3f}, {0.34f, 0}, {0.42f, 0.3f}, {0.1f, 0.75f}, {-0.2f, 0.98f}}, 0.12f, 0.27f, 0.12f, kOutline);
        c.brush({{-0.18f, -0.95f}, {0.1f, -0.74f}, {0.42f, -0.3f}, {0.34f, 0}, {0.42f, 0.3f}, {0.1f, 0.74f}, {-0.18f, 0.95f}}, 0.06f, 0.17f, 0.06f, lit(color));
        rod(c, {-0.75f, 0}, {0.8f, 0}, 0.06f, kWood);
        solid(c, Path::polygon({{1.05f, 0}, {0.78f, 0.11f}, {0.78f, -0.11f}}), kSteel);
        solid(c, Path::polygon({{-0.9f, -0.12f}, {-0.6f, -0.1f}, {-0.5f, 0}, {-0.6f, 0.1f}, {-0.9f, 0.12f}, {-0.8f, 0}}), dye::lacquer);
    });
}

void fan(Canvas& c, const Color& color) {
    for (int i = -4; i <= 4; ++i)
        c.placed(0, 0.55f, 1, 1, float(i) * 15, [&] {
            solid(c, Path().move(0, 0).quad(-0.24f, -0.7f, 0, -1.45f + std::abs(float(i)) * 0.04f).quad(0.24f, -0.7f, 0, 0), i % 2 ? lighter(color, 0.55f) : lighter(color, 0.8f));
            c.stroke(Path().move(0, 0).line(0, -1.3f), 0.025f, hex(0x8d8472), false);
        });
    solid(c, Path::circle(0, 0.42f, 0.2f), color);
    rod(c, {0, 0.6f}, {0, 1.0f}, 0.13f, kWood);
}

void armour(Canvas& c, const Color& color) {
    const Path body = Path().move(-0.38f, -0.85f).quad(0, -0.6f, 0.38f, -0.85f).line(0.62f, -0.65f).line(0.5f, -0.1f).line(0.62f, 0.8f).quad(0, 1.0f, -0.62f, 0.8f).line(-0.5f, -0.1f).line(-0.62f, -0.65f);
    solid(c, body, color);
    c.inside(body, [&] {
        for (int row = 0; row < 6; ++row)
            for (int i = -4; i <= 4; ++i) {
                const float x = (float(i) + (row % 2 ? 0.5f : 0)) * 0.2f, y = -0.12f + float(row) * 0.18f;
                const Path scale = Path::circle(x, y, 0.12f, 0.14f);
                c.fill(scale, lit(color, {x, y - 0.15f}, {x, y + 0.15f}));
                c.stroke(scale, 0.025f, kOutline);
            }
    });
    for (const float side : {-1.0f, 1.0f})
        solid(c, Path().move(side * 0.4f, -0.88f).quad(side * 1.0f, -0.8f, side * 0.98f, -0.25f).quad(side * 0.72f, -0.2f, side * 0.55f, -0.35f), lighter(color, -0.1f));
    solid(c, Path::circle(0, -0.35f, 0.2f), dye::gold);
    c.fill(Path::circle(0, -0.35f, 0.11f), hex(0xe9f3f0));
    solid(c, Path::box(-0.56f, 0.0f, 1.12f, 0.16f, 0.04f), dye::lacquer);
}

void robe(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.3f, -0.85f).line(0.3f, -0.85f).line(0.98f, -0.2f).line(0.75f, 0.15f).line(0.48f, -0.1f).line(0.62f, 0.92f).line(-0.62f, 0.92f).line(-0.48f, -0.1f).line(-0.75f, 0.15f).line(-0.98f, -0.2f), color);
    c.stroke(Path().move(0.25f, -0.85f).line(-0.12f, -0.2f).line(-0.1f, 0.9f), 0.12f, dye::shine, false);
    c.stroke(Path().move(-0.27f, -0.85f).line(0.02f, -0.38f), 0.12f, dye::shine, false);
    solid(c, Path::box(-0.5f, -0.02f, 1, 0.18f), dye::wine);
}

void helmet(Canvas& c, const Color& color) {
    c.brush({{0, -0.75f}, {0.25f, -1.0f}, {0.65f, -0.85f}}, 0.1f, 0.22f, 0.03f, dye::lacquer);
    solid(c, Path().move(-0.7f, 0.2f).curve(-0.7f, -0.85f, 0.7f, -0.85f, 0.7f, 0.2f), color);
    solid(c, Path().move(-0.7f, 0.15f).line(-0.85f, 0.85f).line(-0.45f, 0.75f).line(-0.35f, 0.2f), lighter(color, -0.15f));
    solid(c, Path().move(0.7f, 0.15f).line(0.85f, 0.85f).line(0.45f, 0.75f).line(0.35f, 0.2f), lighter(color, -0.15f));
    solid(c, Path::box(-0.78f, 0.05f, 1.56f, 0.2f, 0.06f), dye::gold);
    solid(c, Path::circle(0, 0.0f, 0.16f), dye::lacquer);
}

void shield(Canvas& c, const Color& color) {
    const Path body = Path().move(0, -0.95f).quad(0.45f, -0.75f, 0.8f, -0.78f).curve(0.85f, 0.1f, 0.55f, 0.7f, 0, 1.0f).curve(-0.55f, 0.7f, -0.85f, 0.1f, -0.8f, -0.78f).quad(-0.45f, -0.75f, 0, -0.95f);
    solid(c, body, color);
    c.stroke(body, 0.11f, dye::gold);
    c.placed(0, 0, 0.55f, 0.55f, 0, [&] { solid(c, Path::star(0, 0, 0.85f, 4, 0.4f), dye::gold); });
}

void horse(Canvas& c, const Color& color) {
    const Path head = Path().move(-0.75f, 0.95f).curve(-0.8f, 0.2f, -0.5f, -0.35f, -0.12f, -0.7f).line(-0.05f, -1.0f).line(0.16f, -0.72f).curve(0.42f, -0.55f, 0.6f, -0.15f, 0.88f, 0.22f).curve(0.92f, 0.48f, 0.7f, 0.62f, 0.5f, 0.46f).curve(0.3f, 0.3f, 0.18f, 0.24f, 0.05f, 0.28f).curve(0.02f, 0.55f, 0.12f, 0.75f, 0.25f, 0.95f);
    solid(c, head, color);
    for (int i = 0; i < 6; ++i) {
        const float t = float(i) / 5, x = -0.08f - t * 0.62f, y = -0.75f + t * 1.3f;
        c.brush({{x, y}, {x - 0.22f, y + 0.08f}, {x - 0.28f, y + 0.34f}}, 0.18f, 0.2f, 0.02f, lighter(color, -0.6f));
    }
    c.fill(Path::circle(0.22f, -0.3f, 0.07f), kOutline);
    c.fill(Path::circle(0.76f, 0.3f, 0.04f), kOutline);
    c.stroke(Path().move(0.36f, -0.42f).line(0.22f, 0.24f).line(0.02f, 0.28f), 0.08f, dye::lacquer, false);
    c.stroke(Path().move(0.62f, -0.05f).line(0.46f, 0.42f), 0.08f, dye::lacquer, false);
    c.fill(Path::circle(0.28f, 0.0f, 0.07f), dye::gold);
}

void book(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, -10, [&] {
        solid(c, Path::box(-0.6f, -0.82f, 1.26f, 1.72f, 0.05f), dye::paper);
        solid(c, Path::box(-0.68f, -0.88f, 1.26f, 1.7f, 0.05f), color);
        solid(c, Path::box(-0.1f, -0.66f, 0.42f, 0.95f), dye::paper);
        for (const float y : {-0.45f, -0.2f, 0.05f}) c.stroke(Path().move(0.02f, y).line(0.2f, y + 0.05f), 0.07f, kOutline, false);
        for (const float y : {-0.68f, -0.25f, 0.2f, 0.62f}) c.stroke(Path().move(-0.68f, y).line(-0.44f, y), 0.05f, dye::shine, false);
        c.stroke(Path().move(-0.44f, -0.86f).line(-0.44f, 0.8f), 0.05f, dye::shine, false);
    });
}

void scrollMark(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, -18, [&] {
        solid(c, Path::box(-0.72f, -0.5f, 1.44f, 1.0f), dye::paper);
        for (const float x : {-0.35f, -0.05f, 0.25f}) c.stroke(Path().move(x, -0.32f).line(x, 0.3f), 0.07f, kOutline.faded(0.75f), false);
        for (const float x : {-0.88f, 0.66f}) {
            solid(c, Path::box(x, -0.62f, 0.24f, 1.24f, 0.08f), color);
            solid(c, Path::box(x + 0.03f, -0.82f, 0.18f, 0.2f, 0.05f), dye::gold);
            solid(c, Path::box(x + 0.03f, 0.62f, 0.18f, 0.2f, 0.05f), dye::gold);
        }
    });
}

void jewel(Canvas& c, const Color& color) {
    const std::vector<Point> top = {{-0.5f, -0.6f}, {0.5f, -0.6f}, {0.9f, -0.1f}, {0, 0.9f}, {-0.9f, -0.1f}};
    solid(c, Path::polygon(top), color);
    c.fill(Path::polygon({{-0.5f, -0.6f}, {-0.25f, -0.1f}, {-0.9f, -0.1f}}), lighter(color, 0.45f));
    c.fill(Path::polygon({{-0.5f, -0.6f}, {0.5f, -0.6f}, {0.25f, -0.1f}, {-0.25f, -0.1f}}), lighter(color, 0.65f));
    c.fill(Path::polygon({{-0.25f, -0.1f}, {0.25f, -0.1f}, {0, 0.9f}}), lighter(color, 0.15f));
    c.fill(Path::polygon({{0.25f, -0.1f}, {0.9f, -0.1f}, {0, 0.9f}}), lighter(color, -0.3f));
    gleam(c, -0.32f, -0.38f, 0.3f);
}

void pendant(Canvas& c, const Color& color) {
    const float r = 0.74f;
    c.stroke(Path().move(0, -1.0f).line(0, -0.55f), 0.08f, dye::lacquer, false);
    Path ring = Path::circle(0, 0, r);
    ring.contours.push_back(Path::circle(0, 0, 0.2f).contours[0]);
    std::reverse(ring.contours.back().begin(), ring.contours.back().end());
    solid(c, ring, color);
    c.stroke(Path::circle(0, 0, r * 0.65f), 0.05f, lighter(color, 0.5f));
    for (const float x : {-0.12f, 0.0f, 0.12f}) c.brush({{x * 0.3f, r}, {x, 0.9f}, {x * 1.2f, 1.08f}}, 0.08f, 0.09f, 0.03f, dye::lacquer);
}

void ring(Canvas& c, const Color& color) {
    c.stroke(Path::circle(0, 0.25f, 0.58f), 0.32f, kOutline);
    c.stroke(Path::circle(0, 0.25f, 0.58f), 0.2f, lit(dye::gold));
    c.placed(0, -0.5f, 0.48f, 0.48f, 0, [&] { jewel(c, color); });
}

void coin(Canvas& c, const Color& color) {
    Path disc = Path::circle(0, 0, 0.88f);
    disc.add(Path::polygon({{-0.24f, -0.24f}, {-0.24f, 0.24f}, {0.24f, 0.24f}, {0.24f, -0.24f}}));
    solid(c, disc, color);
    c.stroke(Path::circle(0, 0, 0.74f), 0.07f, lighter(color, 0.55f));
    c.stroke(Path::box(-0.24f, -0.24f, 0.48f, 0.48f), 0.07f, lighter(color, 0.5f));
    for (int i = 0; i < 4; ++i)
        c.placed(0, 0, 1, 1, float(i) * 90, [&] { c.stroke(Path().move(-0.12f, -0.5f).line(0.12f, -0.5f), 0.08f, lighter(color, -0.55f), false); });
}

void ingot(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.98f, -0.3f).quad(-0.6f, 0.05f, -0.42f, 0.02f).line(0.42f, 0.02f).quad(0.6f, 0.05f, 0.98f, -0.3f).curve(0.9f, 0.45f, 0.6f, 0.72f, 0, 0.72f).curve(-0.6f, 0.72f, -0.9f, 0.45f, -0.98f, -0.3f), color);
    solid(c, Path::circle(0, 0.0f, 0.5f, 0.42f), lighter(color, 0.12f));
    c.fill(Path::circle(-0.12f, -0.14f, 0.22f, 0.13f), lighter(color, 0.75f).faded(0.9f));
    gleam(c, 0.62f, -0.1f, 0.22f);
}

void pouch(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.25f, -0.45f).curve(-1.1f, 0.1f, -0.95f, 0.95f, 0, 0.92f).curve(0.95f, 0.95f, 1.1f, 0.1f, 0.25f, -0.45f), color);
    solid(c, Path().move(-0.2f, -0.45f).line(-0.48f, -0.85f).quad(0, -0.65f, 0.48f, -0.85f).line(0.2f, -0.45f), color);
    c.stroke(Path().move(-0.3f, -0.45f).line(0.3f, -0.45f), 0.14f, dye::gold, false);
    c.placed(0, 0.3f, 0.38f, 0.38f, 0, [&] { coin(c, dye::gold); });
}

void chest(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.88f, -0.15f, 1.76f, 0.95f, 0.06f), color);
    solid(c, Path().move(-0.92f, -0.12f).curve(-0.92f, -0.9f, 0.92f, -0.9f, 0.92f, -0.12f), lighter(color, 0.12f));
    for (const float x : {-0.7f, 0.5f}) solid(c, Path::box(x, -0.56f, 0.2f, 1.34f), dye::gold);
    solid(c, Path::box(-0.92f, -0.2f, 1.84f, 0.15f), dye::gold);
    solid(c, Path::box(-0.18f, -0.28f, 0.36f, 0.42f, 0.08f), dye::shine);
    c.fill(Path::circle(0, -0.08f, 0.07f), kOutline);
}

void gift(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.75f, -0.15f, 1.5f, 1.05f, 0.05f), color);
    solid(c, Path::box(-0.86f, -0.38f, 1.72f, 0.32f, 0.05f), lighter(color, 0.15f));
    solid(c, Path::box(-0.13f, -0.38f, 0.26f, 1.28f), dye::gold);
    for (const float side : {-1.0f, 1.0f}) solid(c, Path().move(0, -0.4f).curve(side * 0.25f, -1.15f, side * 0.9f, -0.85f, 0, -0.4f), dye::gold);
}

void letter(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.9f, -0.58f, 1.8f, 1.2f, 0.06f), dye::paper);
    c.stroke(Path().move(-0.86f, -0.52f).line(0, 0.15f).line(0.86f, -0.52f), 0.08f, hex(0x8a6a44), false);
    solid(c, Path::circle(0, 0.14f, 0.24f), color);
    c.fill(Path::star(0, 0.14f, 0.14f), dye::shine);
}

void potion(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.2f, -0.6f).line(-0.2f, -0.25f).curve(-1.0f, 0.0f, -0.85f, 0.92f, 0, 0.92f).curve(0.85f, 0.92f, 1.0f, 0.0f, 0.2f, -0.25f).line(0.2f, -0.6f), hex(0xd8e6e4));
    c.inside(Path().move(-0.66f, 0.2f).line(0.66f, 0.2f).curve(0.75f, 0.95f, -0.75f, 0.95f, -0.66f, 0.2f), [&] { c.fill(Path::box(-1, 0, 2, 1), lit(color)); });
    solid(c, Path::box(-0.28f, -0.72f, 0.56f, 0.16f, 0.05f), dye::gold);
    solid(c, Path::box(-0.17f, -0.98f, 0.34f, 0.28f, 0.08f), kWood);
    c.brush({{-0.46f, 0.05f}, {-0.56f, 0.3f}, {-0.46f, 0.55f}}, 0.03f, 0.12f, 0.03f, Color{1, 1, 1, 0.75f});
}

void pill(Canvas& c, const Color& color) {
    solid(c, Path::circle(0, 0.6f, 0.85f, 0.26f), hex(0xdfd4bd));
    for (const Point& at : {Point{-0.38f, 0.32f}, Point{0.38f, 0.32f}, Point{0, -0.18f}}) {
        solid(c, Path::circle(at.x, at.y, 0.36f), color);
        c.glow(at.x - 0.12f, at.y - 0.14f, 0.16f, 0.13f, Color{1, 1, 1, 0.9f});
    }
}

void jar(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.35f, -0.5f).curve(-0.95f, -0.2f, -0.9f, 0.7f, -0.45f, 0.92f).line(0.45f, 0.92f).curve(0.9f, 0.7f, 0.95f, -0.2f, 0.35f, -0.5f), color);
    solid(c, Path::circle(0, -0.6f, 0.46f, 0.28f), dye::lacquer);
    c.stroke(Path().move(-0.42f, -0.42f).line(0.42f, -0.42f), 0.08f, dye::gold, false);
    c.placed(0, 0.25f, 0.4f, 0.4f, 45, [&] { solid(c, Path::box(-0.8f, -0.8f, 1.6f, 1.6f), dye::lacquer); });
    c.fill(Path::text("酒", -0.26f, 0.44f, 0.52f), dye::shine);
}

void food(Canvas& c, const Color& color) {
    for (const Point& at : {Point{-0.36f, -0.15f}, Point{0.36f, -0.15f}, Point{0, -0.45f}}) solid(c, Path::circle(at.x, at.y, 0.42f, 0.36f), hex(0xf6ead2));
    solid(c, Path().move(-0.95f, 0.0f).line(0.95f, 0.0f).curve(0.85f, 0.85f, 0.4f, 0.85f, 0, 0.85f).curve(-0.4f, 0.85f, -0.85f, 0.85f, -0.95f, 0.0f), color);
    c.stroke(Path().move(-0.8f, 0.2f).quad(0, 0.36f, 0.8f, 0.2f), 0.07f, dye::shine, false);
}

void wood(Canvas& c, const Color& color) {
    for (const Point& at : {Point{-0.35f, 0.4f}, Point{0.35f, 0.4f}, Point{0, -0.2f}}) {
        rod(c, {at.x - 0.2f, at.y}, {at.x + 0.25f, at.y - 0.3f}, 0.52f, color);
        solid(c, Path::circle(at.x - 0.22f, at.y + 0.02f, 0.26f), hex(0xdfb67c));
        c.stroke(Path::circle(at.x - 0.22f, at.y + 0.02f, 0.13f), 0.04f, color);
    }
}

void ore(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.85f, 0.5f}, {-0.6f, -0.2f}, {-0.15f, -0.3f}, {0.1f, 0.2f}, {0, 0.75f}, {-0.55f, 0.8f}}), lighter(color, -0.15f));
    solid(c, Path::polygon({{-0.25f, 0.65f}, {-0.05f, -0.5f}, {0.4f, -0.75f}, {0.85f, -0.1f}, {0.75f, 0.65f}, {0.25f, 0.85f}}), color);
    c.fill(Path::polygon({{-0.05f, -0.5f}, {0.4f, -0.75f}, {0.45f, 0.0f}, {0.1f, 0.1f}}), lighter(color, 0.45f).faded(0.8f));
    gleam(c, 0.3f, -0.3f, 0.25f);
}

void herb(Canvas& c, const Color& color) {
    c.brush({{0, 0.95f}, {0.05f, 0.3f}, {0, -0.4f}}, 0.14f, 0.1f, 0.05f, lighter(color, -0.4f));
    for (const auto& [x, y, turn] : {std::tuple{-0.1f, 0.35f, -60.0f}, {0.1f, 0.2f, 60.0f}, {-0.05f, -0.1f, -42.0f}, {0.05f, -0.2f, 42.0f}, {0.0f, -0.35f, 0.0f}})
        c.placed(x, y, 1, 1, turn, [&] { solid(c, Path().move(0, 0).quad(-0.3f, -0.35f, 0, -0.72f).quad(0.3f, -0.35f, 0, 0), color); });
}

void drum(Canvas& c, const Color& color) {
    rod(c, {-0.55f, 0.95f}, {-0.3f, 0.2f}, 0.12f, kWood);
    rod(c, {0.55f, 0.95f}, {0.3f, 0.2f}, 0.12f, kWood);
    solid(c, Path().move(-0.8f, -0.4f).quad(-1.0f, 0.1f, -0.8f, 0.45f).quad(0, 0.85f, 0.8f, 0.45f).quad(1.0f, 0.1f, 0.8f, -0.4f), color);
    solid(c, Path::circle(0, -0.4f, 0.8f, 0.3f), dye::paper);
    for (int i = -3; i <= 3; ++i) c.fill(Path::circle(float(i) * 0.25f, 0.02f - std::abs(float(i)) * 0.05f, 0.06f), dye::gold);
}

void flag(Canvas& c, const Color& color) {
    const Path cloth = Path().move(-0.45f, -0.85f).quad(0.1f, -1.0f, 0.9f, -0.65f).quad(0.55f, -0.25f, 0.85f, 0.2f).quad(0.1f, -0.1f, -0.45f, 0.1f);
    solid(c, cloth, color);
    c.stroke(cloth, 0.05f, dye::gold);
    rod(c, {-0.52f, -0.9f}, {-0.52f, 1.0f}, 0.11f, kWood);
    solid(c, Path::polygon({{-0.52f, -1.15f}, {-0.42f, -0.88f}, {-0.62f, -0.88f}}), dye::gold);
}

void tally(Canvas& c, const Color& color) {
    const Path tiger = Path().move(-0.95f, 0.1f).curve(-0.95f, -0.45f, -0.5f, -0.5f, -0.35f, -0.4f).quad(0.2f, -0.6f, 0.6f, -0.3f).curve(0.9f, -0.5f, 1.1f, -0.8f, 0.85f, -0.95f).curve(1.25f, -0.7f, 1.05f, -0.1f, 0.85f, 0.1f).line(0.85f, 0.6f).line(0.5f, 0.6f).line(0.45f, 0.3f).line(-0.2f, 0.3f).line(-0.3f, 0.6f).line(-0.65f, 0.6f).line(-0.62f, 0.3f);
    solid(c, tiger, color);
    for (const float x : {-0.15f, 0.12f, 0.4f}) c.brush({{x, -0.42f}, {x + 0.08f, -0.22f}, {x, -0.02f}}, 0.1f, 0.09f, 0.02f, lighter(color, -0.65f));
    c.fill(Path::circle(-0.66f, -0.14f, 0.06f), kOutline);
}

void key(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 45, [&] {
        rod(c, {0, -0.2f}, {0, 0.95f}, 0.15f, color);
        rod(c, {0.05f, 0.62f}, {0.3f, 0.62f}, 0.12f, color);
        rod(c, {0.05f, 0.88f}, {0.36f, 0.88f}, 0.12f, color);
        c.stroke(Path::circle(0, -0.52f, 0.33f), 0.3f, kOutline);
        c.stroke(Path::circle(0, -0.52f, 0.33f), 0.18f, lit(color));
    });
}

void lock(Canvas& c, const Color& color) {
    const Path bow = Path().move(-0.4f, 0.0f).line(-0.4f, -0.35f).curve(-0.4f, -0.95f, 0.4f, -0.95f, 0.4f, -0.35f).line(0.4f, 0.0f);
    c.stroke(bow, 0.3f, kOutline, false);
    c.stroke(bow, 0.18f, lit(kSteel), false);
    solid(c, Path::box(-0.7f, -0.1f, 1.4f, 1.0f, 0.12f), color);
    c.fill(Path::circle(0, 0.28f, 0.14f), kOutline);
    c.fill(Path::box(-0.06f, 0.3f, 0.12f, 0.32f), kOutline);
}

void lantern(Canvas& c, const Color& color) {
    c.glow(0, 0, 1, 1, kFlame.faded(0.35f));
    rod(c, {0, -1.0f}, {0, -0.6f}, 0.06f, kWood);
    solid(c, Path::circle(0, 0, 0.75f, 0.56f), color);
    for (const float x : {0.28f, 0.55f}) c.stroke(Path::circle(0, 0, x, 0.55f), 0.035f, dye::shine.faded(0.6f));
    for (const float y : {-0.64f, 0.5f}) solid(c, Path::box(-0.34f, y, 0.68f, 0.15f, 0.04f), dye::gold);
    for (const float x : {-0.12f, 0.0f, 0.12f}) c.brush({{x, 0.66f}, {x * 1.3f, 1.0f}}, 0.06f, 0.06f, 0.03f, dye::gold);
}

void hammer(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -0.4f}, {0, 1.0f}, 0.17f, color);
        solid(c, Path::box(-0.62f, -0.85f, 1.24f, 0.55f, 0.08f), kSteel);
    });
}

void anvil(Canvas& c, const Color& color) {
    solid(c, Path().move(-1.0f, -0.2f).line(0.8f, -0.2f).line(0.8f, 0.1f).quad(0.35f, 0.15f, 0.35f, 0.5f).line(0.6f, 0.85f).line(-0.6f, 0.85f).line(-0.3f, 0.5f).quad(-0.35f, 0.2f, -1.0f, -0.2f), color);
    c.placed(0.15f, -0.55f, 0.55f, 0.55f, 20, [&] { hammer(c, kWood); });
}

void gear(Canvas& c, const Color& color) {
    std::vector<Point> teeth;
    for (int i = 0; i < 32; ++i) {
        const float turn = 6.2832f * (float(i) + 0.5f) / 32, r = i % 4 < 2 ? 0.95f : 0.72f;
        teeth.push_back({r * std::cos(turn), r * std::sin(turn)});
    }
    solid(c, Path::polygon(teeth), color);
    c.fill(Path::circle(0, 0, 0.32f), kOutline);
    c.stroke(Path::circle(0, 0, 0.45f), 0.08f, lighter(color, 0.5f));
}

void chart(Canvas& c, const Color& color) {
    const Path sheet = Path().move(-0.95f, -0.6f).line(-0.32f, -0.8f).line(0.32f, -0.6f).line(0.95f, -0.8f).line(0.95f, 0.6f).line(0.32f, 0.8f).line(-0.32f, 0.6f).line(-0.95f, 0.8f);
    solid(c, sheet, dye::paper);
    for (const float x : {-0.32f, 0.32f}) c.stroke(Path().move(x, -0.7f).line(x, 0.7f), 0.04f, hex(0x9c8258), false);
    c.brush({{-0.8f, 0.4f}, {-0.35f, 0.1f}, {0.1f, 0.3f}, {0.5f, -0.2f}}, 0.07f, 0.09f, 0.07f, dye::sky);
    c.stroke(Path().move(0.42f, -0.52f).line(0.66f, -0.28f), 0.11f, color, false);
    c.stroke(Path().move(0.66f, -0.52f).line(0.42f, -0.28f), 0.11f, color, false);
}

void gate(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.85f, 0.95f}, {-0.72f, -0.1f}, {0.72f, -0.1f}, {0.85f, 0.95f}}), hex(0x9a8a76));
    c.fill(Path().move(-0.3f, 0.93f).line(-0.3f, 0.45f).curve(-0.3f, 0.12f, 0.3f, 0.12f, 0.3f, 0.45f).line(0.3f, 0.93f), kOutline);
    solid(c, Path::box(-0.5f, -0.5f, 1.0f, 0.4f), dye::lacquer);
    solid(c, Path().move(-0.98f, -0.3f).quad(-0.6f, -0.42f, -0.5f, -0.95f).line(0.5f, -0.95f).quad(0.6f, -0.42f, 0.98f, -0.3f).quad(0, -0.5f, -0.98f, -0.3f), color);
}

void person(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.8f, 0.95f).curve(-0.75f, 0.1f, -0.4f, 0.05f, 0, 0.05f).curve(0.4f, 0.05f, 0.75f, 0.1f, 0.8f, 0.95f), color);
    c.stroke(Path().move(-0.25f, 0.08f).line(0.0f, 0.5f).line(0.25f, 0.08f), 0.11f, dye::shine, false);
    solid(c, Path::circle(0, -0.35f, 0.42f, 0.46f), hex(0xe8bd92));
    solid(c, Path().move(-0.44f, -0.35f).curve(-0.5f, -1.0f, 0.5f, -1.0f, 0.44f, -0.35f).quad(0, -0.68f, -0.44f, -0.35f), kOutline);
    solid(c, Path::circle(0, -0.92f, 0.15f), kOutline);
}

void people(Canvas& c, const Color& color) {
    c.placed(-0.42f, -0.05f, 0.68f, 0.68f, 0, [&] { person(c, lighter(color, -0.3f)); });
    c.placed(0.42f, -0.05f, 0.68f, 0.68f, 0, [&] { person(c, lighter(color, -0.15f)); });
    c.placed(0, 0.22f, 0.76f, 0.76f, 0, [&] { person(c, color); });
}

void crown(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.8f, 0.6f}, {-0.95f, -0.4f}, {-0.45f, 0.05f}, {0, -0.75f}, {0.45f, 0.05f}, {0.95f, -0.4f}, {0.8f, 0.6f}}), color);
    solid(c, Path::box(-0.82f, 0.5f, 1.64f, 0.25f, 0.05f), lighter(color, -0.15f));
    for (const Point& at : {Point{-0.95f, -0.45f}, Point{0, -0.8f}, Point{0.95f, -0.45f}}) solid(c, Path::circle(at.x, at.y, 0.13f), dye::lacquer);
    solid(c, Path::circle(0, 0.2f, 0.16f, 0.2f), dye::jade);
}

void cup(Canvas& c, const Color& color) {
    for (const float side : {-1.0f, 1.0f}) {
        const Path handle = Path().move(side * 0.5f, -0.62f).curve(side * 1.15f, -0.7f, side * 1.0f, 0.05f, side * 0.4f, 0.1f);
        c.stroke(handle, 0.24f, kOutline, false);
        c.stroke(handle, 0.13f, color, false);
    }
    solid(c, Path().move(-0.58f, -0.85f).line(0.58f, -0.85f).curve(0.58f, 0.1f, 0.3f, 0.3f, 0.12f, 0.35f).line(0.12f, 0.6f).line(0.45f, 0.9f).line(-0.45f, 0.9f).line(-0.12f, 0.6f).line(-0.12f, 0.35f).curve(-0.3f, 0.3f, -0.58f, 0.1f, -0.58f, -0.85f), color);
    c.fill(Path::star(0, -0.38f, 0.26f), lighter(color, 0.75f));
}

void calendar(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.8f, -0.7f, 1.6f, 1.55f, 0.1f), dye::paper);
    solid(c, Path::box(-0.8f, -0.7f, 1.6f, 0.42f, 0.1f), color);
    for (const float x : {-0.42f, 0.42f}) rod(c, {x, -0.9f}, {x, -0.55f}, 0.1f, dye::gold);
    c.placed(0, 0.28f, 0.5f, 0.5f, 0, [&] { c.stroke(Path().move(-0.8f, 0).line(-0.2f, 0.6f).line(0.85f, -0.7f), 0.3f, dye::jade, false); });
}

void glass(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.55f, -0.8f).line(0.55f, -0.8f).curve(0.55f, -0.2f, 0.1f, -0.1f, 0.1f, 0).curve(0.1f, 0.1f, 0.55f, 0.2f, 0.55f, 0.8f).line(-0.55f, 0.8f).curve(-0.55f, 0.2f, -0.1f, 0.1f, -0.1f, 0).curve(-0.1f, -0.1f, -0.55f, -0.2f, -0.55f, -0.8f), hex(0xdde7e3));
    c.fill(Path::polygon({{-0.38f, -0.42f}, {0.38f, -0.42f}, {0, -0.02f}}), color);
    c.fill(Path().move(-0.48f, 0.78f).quad(0, 0.1f, 0.48f, 0.78f), color);
    for (const float y : {-0.95f, 0.78f}) solid(c, Path::box(-0.7f, y, 1.4f, 0.18f, 0.06f), dye::gold);
}

void bell(Canvas& c, const Color& color) {
    solid(c, Path::circle(0, 0.75f, 0.18f), dye::bronze);
    solid(c, Path().move(-0.85f, 0.62f).curve(-0.5f, 0.4f, -0.7f, -0.75f, 0, -0.78f).curve(0.7f, -0.75f, 0.5f, 0.4f, 0.85f, 0.62f), color);
    solid(c, Path::circle(0, -0.86f, 0.12f), color);
}

void fire(Canvas& c, const Color& color) {
    const Path outer = Path().move(0.05f, -1.0f).curve(0.2f, -0.5f, 0.85f, -0.1f, 0.72f, 0.45f).curve(0.6f, 1.05f, -0.6f, 1.05f, -0.72f, 0.42f).curve(-0.8f, 0.05f, -0.5f, -0.2f, -0.42f, -0.5f).curve(-0.25f, -0.3f, -0.2f, -0.2f, -0.12f, -0.12f).curve(0.05f, -0.4f, 0.1f, -0.7f, 0.05f, -1.0f);
    solid(c, outer, color);
    c.fill(Path().move(0.02f, -0.3f).curve(0.15f, 0, 0.5f, 0.2f, 0.38f, 0.55f).curve(0.25f, 0.92f, -0.3f, 0.92f, -0.4f, 0.5f).curve(-0.4f, 0.2f, -0.05f, 0.1f, 0.02f, -0.3f), mix(color, hex(0xffe25c), 0.8f));
}

void water(Canvas& c, const Color& color) {
    solid(c, Path().move(0, -1.0f).curve(0.25f, -0.45f, 0.72f, -0.05f, 0.68f, 0.4f).curve(0.62f, 1.05f, -0.62f, 1.05f, -0.68f, 0.4f).curve(-0.72f, -0.05f, -0.25f, -0.45f, 0, -1.0f), color);
    c.brush({{-0.4f, 0.3f}, {-0.32f, 0.6f}, {-0.05f, 0.72f}}, 0.05f, 0.14f, 0.04f, Color{1, 1, 1, 0.8f});
}

void wind(Canvas& c, const Color& color) {
    for (const auto& [y, end] : {std::pair{-0.45f, 0.85f}, {0.0f, 0.6f}, {0.45f, 0.75f}}) {
        const std::vector<Point> gust = {{-0.95f, y + 0.1f}, {-0.2f, y}, {end * 0.8f, y + 0.02f}, {end, y - 0.2f}, {end * 0.72f, y - 0.32f}, {end * 0.6f, y - 0.16f}};
        c.brush(gust, 0.1f, 0.26f, 0.1f, kOutline);
        c.brush(gust, 0.03f, 0.15f, 0.04f, lighter(color, 0.3f));
    }
}

void thunder(Canvas& c, const Color& color) {
    c.glow(0, 0, 1, 1, color.faded(0.4f));
    solid(c, Path::polygon({{0.15f, -1.0f}, {-0.55f, 0.1f}, {-0.08f, 0.1f}, {-0.28f, 1.0f}, {0.58f, -0.2f}, {0.08f, -0.2f}, {0.45f, -1.0f}}), color);
}

void heart(Canvas& c, const Color& color) {
    solid(c, Path().move(0, 0.85f).curve(-1.4f, -0.1f, -0.8f, -1.05f, 0, -0.4f).curve(0.8f, -1.05f, 1.4f, -0.1f, 0, 0.85f), color);
    c.glow(-0.4f, -0.35f, 0.22f, 0.18f, Color{1, 1, 1, 0.85f});
}

void skull(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.36f, 0.3f, 0.72f, 0.55f, 0.1f), color);
    solid(c, Path::circle(0, -0.15f, 0.78f, 0.7f), color);
    for (const float x : {-0.32f, 0.32f}) c.fill(Path::circle(x, -0.02f, 0.2f, 0.23f), kOutline);
    c.fill(Path::polygon({{0, 0.2f}, {0.09f, 0.38f}, {-0.09f, 0.38f}}), kOutline);
    for (const float x : {-0.12f, 0.12f}) c.stroke(Path().move(x, 0.55f).line(x, 0.82f), 0.05f, kOutline, false);
}

void starMark(Canvas& c, const Color& color) {
    solid(c, Path::star(0, 0.05f, 0.95f), color);
    for (int i = 0; i < 5; ++i) {
        const float a = -1.5708f + 1.2566f * float(i), b = a + 0.6283f;
        c.fill(Path::polygon({{0, 0.05f}, {0.95f * std::cos(a), 0.05f + 0.95f * std::sin(a)}, {0.43f * std::cos(b), 0.05f + 0.43f * std::sin(b)}}), lighter(color, 0.5f).faded(0.7f));
    }
}

void sun(Canvas& c, const Color& color) {
    solid(c, Path::star(0, 0, 1, 12, 0.66f), color);
    solid(c, Path::circle(0, 0, 0.5f), lighter(color, 0.4f));
}

void moon(Canvas& c, const Color& color) { solid(c, Path().move(0.35f, -0.9f).curve(-0.95f, -0.85f, -0.95f, 0.85f, 0.35f, 0.9f).curve(-0.3f, 0.45f, -0.3f, -0.45f, 0.35f, -0.9f), color); }

void cloud(Canvas& c, const Color& color) {
    Path puffs;
    for (const auto& [x, y, r] : {std::tuple{-0.5f, 0.15f, 0.36f}, {0.5f, 0.15f, 0.36f}, {-0.15f, -0.15f, 0.42f}, {0.25f, -0.1f, 0.36f}}) puffs.ellipse(x, y, r);
    puffs.rect(-0.55f, 0.1f, 1.1f, 0.41f, 0.1f);
    solid(c, puffs, lighter(color, 0.5f));
}

void rain(Canvas& c, const Color& color) {
    for (const float x : {-0.5f, -0.1f, 0.3f}) c.brush({{x + 0.1f, 0.4f}, {x - 0.1f, 0.95f}}, 0.08f, 0.12f, 0.08f, lighter(color, 0.1f));
    c.placed(0, -0.2f, 0.95f, 0.95f, 0, [&] { cloud(c, dye::sky); });
}

void snow(Canvas& c, const Color& color) {
    for (int i = 0; i < 6; ++i)
        c.placed(0, 0, 1, 1, float(i) * 60, [&] {
            const Path arm = Path().move(0, 0).line(0, -0.92f).move(-0.22f, -0.72f).line(0, -0.5f).line(0.22f, -0.72f);
            c.stroke(arm, 0.2f, kOutline, false);
            c.stroke(arm, 0.1f, lighter(color, 0.7f), false);
        });
}

void feather(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        solid(c, Path().move(0, 0.55f).curve(-0.55f, 0.1f, -0.3f, -0.8f, 0, -1.05f).curve(0.35f, -0.8f, 0.5f, 0.1f, 0, 0.55f), lighter(color, 0.5f));
        c.brush({{0, -0.95f}, {0.04f, 0}, {0, 1.0f}}, 0.03f, 0.07f, 0.05f, kOutline);
    });
}

void brushMark(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -1.05f}, {0, 0.25f}, 0.17f, color);
        solid(c, Path::box(-0.13f, 0.15f, 0.26f, 0.2f), dye::gold);
        solid(c, Path().move(-0.15f, 0.35f).quad(-0.24f, 0.7f, 0, 1.08f).quad(0.24f, 0.7f, 0.15f, 0.35f), hex(0x2a2421));
    });
}

void peach(Canvas& c, const Color& color) {
    c.placed(0.1f, -0.7f, 0.6f, 0.6f, 70, [&] { solid(c, Path().move(0, 0.2f).quad(-0.4f, -0.4f, 0, -0.9f).quad(0.4f, -0.4f, 0, 0.2f), dye::jade); });
    solid(c, Path().move(0, 0.95f).curve(-1.2f, 0.5f, -0.85f, -0.7f, 0, -0.45f).curve(0.85f, -0.7f, 1.2f, 0.5f, 0, 0.95f), color);
    c.brush({{0, -0.42f}, {-0.14f, 0.2f}, {0, 0.85f}}, 0.02f, 0.06f, 0.02f, lighter(color, -0.4f));
}

void speech(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.5f, 0.35f).line(-0.6f, 0.95f).line(0.05f, 0.45f).line(-0.2f, 0.2f), color);
    solid(c, Path::box(-0.92f, -0.75f, 1.84f, 1.25f, 0.45f), color);
    for (const float x : {-0.42f, 0.0f, 0.42f}) c.fill(Path::circle(x, -0.12f, 0.12f), kOutline);
}

void eye(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.98f, 0).quad(0, -1.1f, 0.98f, 0).quad(0, 1.1f, -0.98f, 0), hex(0xf3ecdc));
    solid(c, Path::circle(0, 0, 0.36f), color);
    c.fill(Path::circle(0, 0, 0.17f), kOutline);
}

void speaker(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.9f, -0.3f}, {-0.5f, -0.3f}, {0.05f, -0.8f}, {0.05f, 0.8f}, {-0.5f, 0.3f}, {-0.9f, 0.3f}}), color);
    for (const float r : {0.35f, 0.68f}) c.brush({{0.2f + r * 0.4f, -r}, {0.32f + r * 0.75f, 0}, {0.2f + r * 0.4f, r}}, 0.09f, 0.14f, 0.09f, lighter(color, 0.4f));
}

void music(Canvas& c, const Color& color) {
    rod(c, {-0.3f, 0.6f}, {-0.3f, -0.7f}, 0.12f, color);
    rod(c, {0.6f, 0.4f}, {0.6f, -0.85f}, 0.12f, color);
    solid(c, Path::polygon({{-0.36f, -0.85f}, {0.66f, -1.0f}, {0.66f, -0.65f}, {-0.36f, -0.5f}}), color);
    solid(c, Path::circle(-0.5f, 0.66f, 0.28f, 0.21f), color);
    solid(c, Path::circle(0.4f, 0.48f, 0.28f, 0.21f), color);
}

void searchMark(Canvas& c, const Color& color) {
    rod(c, {0.3f, 0.3f}, {0.85f, 0.85f}, 0.24f, kWood);
    solid(c, Path::circle(-0.15f, -0.15f, 0.62f), color);
    c.fill(Path::circle(-0.15f, -0.15f, 0.44f), Paint::down(-0.6f, 0.3f, hex(0xf2fbff), hex(0x9fc3d4)));
}

// Signs are strokes: dark first, then light upon it.
void sign(Canvas& c, const Path& path, const Color& color, float thick = 0.26f) {
    c.stroke(path, thick + 0.17f, kOutline, false);
    c.stroke(path, thick, Paint::down(-1, 1, lighter(color, 0.45f), lighter(color, -0.12f)), false);
}

void check(Canvas& c, const Color& color) { sign(c, Path().move(-0.72f, 0.02f).line(-0.2f, 0.58f).line(0.8f, -0.6f), color, 0.3f); }
void cross(Canvas& c, const Color& color) { sign(c, Path().move(-0.58f, -0.58f).line(0.58f, 0.58f).move(0.58f, -0.58f).line(-0.58f, 0.58f), color, 0.28f); }
void plus(Canvas& c, const Color& color) { sign(c, Path().move(-0.7f, 0).line(0.7f, 0).move(0, -0.7f).line(0, 0.7f), color, 0.3f); }
void minus(Canvas& c, const Color& color) { sign(c, Path().move(-0.7f, 0).line(0.7f, 0), color, 0.3f); }

void arrow(Canvas& c, const Color& color) { solid(c, Path::polygon({{0.88f, 0}, {-0.1f, -0.88f}, {-0.1f, -0.4f}, {-0.85f, -0.4f}, {-0.85f, 0.4f}, {-0.1f, 0.4f}, {-0.1f, 0.88f}}), color); }
void head(Canvas& c, const Color& color) { solid(c, Path::polygon({{0.6f, 0}, {-0.45f, -0.9f}, {-0.18f, 0}, {-0.45f, 0.9f}}), color); }

void back(Canvas& c, const Color& color) {
    sign(c, Path().move(0.35f, 0.62f).curve(1.05f, 0.5f, 0.95f, -0.4f, 0.3f, -0.35f).line(-0.3f, -0.35f), color, 0.24f);
    solid(c, Path::polygon({{-0.95f, -0.35f}, {-0.25f, -0.9f}, {-0.25f, 0.2f}}), color);
}

void refresh(Canvas& c, const Color& color) {
    for (const float turn : {0.0f, 180.0f})
        c.placed(0, 0, 1, 1, turn, [&] {
            sign(c, Path().move(-0.68f, 0.05f).curve(-0.65f, -0.75f, 0.2f, -0.95f, 0.55f, -0.4f), color, 0.2f);
            solid(c, Path::polygon({{0.88f, -0.05f}, {0.22f, -0.2f}, {0.75f, -0.68f}}), color);
        });
}

void question(Canvas& c, const Color& color) {
    sign(c, Path().move(-0.42f, -0.42f).curve(-0.4f, -1.0f, 0.5f, -0.95f, 0.45f, -0.4f).curve(0.42f, -0.05f, 0, -0.05f, 0, 0.28f), color);
    solid(c, Path::circle(0, 0.75f, 0.17f), color);
}

void exclaim(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.22f, -0.95f}, {0.22f, -0.95f}, {0.1f, 0.32f}, {-0.1f, 0.32f}}), color);
    solid(c, Path::circle(0, 0.72f, 0.19f), color);
}

void menu(Canvas& c, const Color& color) { sign(c, Path().move(-0.7f, -0.5f).line(0.7f, -0.5f).move(-0.7f, 0).line(0.7f, 0).move(-0.7f, 0.5f).line(0.7f, 0.5f), color, 0.18f); }

void hand(Canvas& c, const Color& color) {
    c.placed(0.1f, 0.1f, 0.95f, 0.95f, -25, [&] {
        const Path glove = Path().move(-0.16f, 0.1f).line(-0.16f, -0.85f).curve(-0.15f, -1.05f, 0.15f, -1.05f, 0.15f, -0.85f).line(0.15f, -0.25f).quad(0.42f, -0.4f, 0.46f, -0.1f).quad(0.72f, -0.2f, 0.74f, 0.08f).quad(0.95f, 0.02f, 0.92f, 0.35f).curve(0.9f, 0.75f, 0.7f, 0.95f, 0.35f, 0.95f).curve(-0.1f, 0.95f, -0.3f, 0.7f, -0.62f, 0.2f).curve(-0.7f, -0.05f, -0.35f, -0.12f, -0.16f, 0.1f);
        solid(c, glove, color);
        for (const float x : {0.2f, 0.48f}) c.stroke(Path().move(x, -0.05f).line(x + 0.02f, 0.2f), 0.05f, kOutline, false);
    });
}

void fist(Canvas& c, const Color&) {
    c.placed(-0.02f, 0, 0.98f, 0.98f, 0, [&] { sword(c, dye::lacquer); });
    c.placed(0.02f, 0, -0.98f, 0.98f, 0, [&] { sword(c, dye::lacquer); });
}

void sealMark(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.45f, 0.0f).curve(-0.6f, -0.9f, 0.6f, -0.9f, 0.45f, 0.0f), lighter(color, 0.1f));
    c.fill(Path::circle(0, -0.28f, 0.14f), kOutline);
    solid(c, Path::box(-0.75f, -0.05f, 1.5f, 0.75f, 0.06f), color);
    solid(c, Path::box(-0.8f, 0.6f, 1.6f, 0.24f, 0.04f), dye::gold);
    gleam(c, -0.45f, 0.2f, 0.22f);
}

struct Mark {
    Draw draw;
    Color color;
};

const std::map<std::string, Mark>& marks() {
    static const std::map<std::string, Mark> all = {
        {"sword", {sword, dye::lacquer}}, {"blade", {blade, dye::wine}}, {"spear", {spear, dye::lacquer}}, {"halberd", {halberd, kWood}},
        {"axe", {axe, kWood}}, {"bow", {bow, kWood}}, {"fan", {fan, hex(0x7fa79a)}}, {"armour", {armour, hex(0x7d8a94)}}, {"robe", {robe, dye::sky}},
        {"helmet", {helmet, hex(0x8b959c)}}, {"shield", {shield, dye::lacquer}}, {"horse", {horse, hex(0x8a4f2c)}}, {"book", {book, dye::sky}},
        {"scroll", {scrollMark, dye::lacquer}}, {"jewel", {jewel, hex(0x3fae8a)}}, {"pendant", {pendant, hex(0x79c3a0)}}, {"ring", {ring, hex(0xd03a3a)}},
        {"coin", {coin, hex(0xc9913a)}}, {"silver", {ingot, hex(0xb9c0c6)}}, {"ingot", {ingot, hex(0xf0b52e)}}, {"pouch", {pouch, dye::lacquer}},
        {"chest", {chest, hex(0x8c5428)}}, {"gift", {gift, dye::lacquer}}, {"letter", {letter, hex(0xc0301f)}}, {"potion", {potion, hex(0xd23b3b)}},
        {"pill", {pill, hex(0xb8472c)}}, {"jar", {jar, hex(0x5a3b26)}}, {"food", {food, dye::sky}}, {"wood", {wood, kWood}}, {"ore", {ore, hex(0x7f8b97)}},
        {"herb", {herb, hex(0x5b9c4b)}}, {"drum", {drum, dye::lacquer}}, {"flag", {flag, dye::lacquer}}, {"tally", {tally, hex(0xc4933e)}}, {"key", {key, dye::gold}},
        {"lock", {lock, dye::gold}}, {"lantern", {lantern, hex(0xd03a24)}}, {"hammer", {hammer, kWood}}, {"anvil", {anvil, hex(0x5f6870)}}, {"gear", {gear, hex(0xc2a36a)}},
        {"chart", {chart, hex(0xc0301f)}}, {"gate", {gate, dye::pine}}, {"person", {person, dye::lacquer}}, {"people", {people, dye::sky}}, {"crown", {crown, hex(0xecb83c)}},
        {"cup", {cup, hex(0xeab43a)}}, {"calendar", {calendar, dye::lacquer}}, {"glass", {glass, hex(0xd9a24a)}}, {"bell", {bell, hex(0xe0aa3c)}}, {"fire", {fire, hex(0xe0521c)}},
        {"water", {water, hex(0x3d86c6)}}, {"wind", {wind, hex(0x8fc9b8)}}, {"thunder", {thunder, hex(0xf6c83a)}}, {"heart", {heart, hex(0xd2343a)}}, {"skull", {skull, hex(0xd9d2c0)}},
        {"star", {starMark, hex(0xf2b134)}}, {"sun", {sun, hex(0xf2a32c)}}, {"moon", {moon, hex(0xf0dc9c)}}, {"cloud", {cloud, hex(0xb9c6cf)}}, {"rain", {rain, hex(0x5f9fd0)}},
        {"snow", {snow, hex(0xa9d4ee)}}, {"feather", {feather, hex(0xa9b9c9)}}, {"brush", {brushMark, hex(0x9c5d30)}}, {"peach", {peach, hex(0xf08f84)}}, {"speech", {speech, hex(0xe8d9b8)}},
        {"eye", {eye, dye::jade}}, {"speaker", {speaker, hex(0xe0c07a)}}, {"music", {music, hex(0xe0c07a)}}, {"search", {searchMark, dye::gold}}, {"check", {check, hex(0x6fd07f)}},
        {"cross", {cross, hex(0xf6e0b0)}}, {"plus", {plus, hex(0xf6e0b0)}}, {"minus", {minus, hex(0xf6e0b0)}}, {"arrow", {arrow, hex(0xe8b64c)}}, {"head", {head, hex(0xe8b64c)}},
        {"back", {back, hex(0xf6e0b0)}}, {"refresh", {refresh, hex(0xf0cf86)}}, {"question", {question, hex(0xf6e0b0)}}, {"exclaim", {exclaim, hex(0xf2c14a)}}, {"menu", {menu, hex(0xf6e0b0)}},
        {"hand", {hand, hex(0xf3d2a8)}}, {"duel", {fist, dye::lacquer}}, {"seal", {sealMark, hex(0x6cc7a0)}},
    };
    return all;
}

const Mark& markOf(const std::string& name) {
    const auto found = marks().find(name.substr(0, name.find(':')));
    if (found != marks().end()) return found->second;
    std::string known;
    for (const auto& [word, mark] : marks()) known += ' ' + word;
    throw std::runtime_error("there is no icon of \"" + name + "\"; there are" + known);
}

Color colorOfMark(const std::string& name) {
    const size_t colon = name.find(':');
    return colon == std::string::npos ? markOf(name).color : colorNamed(name.substr(colon + 1));
}

// A thing alone on a clear ground, turned or in another colour where wanted.
void paintIcon(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), size = std::min(w, h) * picture.value("size", 0.86f);
    const std::string name = picture.text("of");
    if (name.empty()) throw std::runtime_error("an icon needs \"of\" and the name of a thing");
    const bool gray = picture.choice("state", {"on", "off"}) == 1;
    const std::string text = picture.text("text");
    const float y = text.empty() ? h / 2 : h * 0.42f;
    canvas.placed(w / 2, y, picture.choice("flip", {"no", "yes"}) ? -1 : 1, 1, picture.value("turn", 0), [&] { paintMark(canvas, name, 0, 0, text.empty() ? size : size * 0.97f); });
    if (!text.empty()) paintCaption(canvas, text, w / 2, h * 0.87f, std::min(h * 0.24f, (w - 4) / std::max(1.0f, Path::textWidth(text, 1))), CaptionLook::Cream);
    if (gray) canvas.gray();
}

// A thing on a tile of its own colour, as skills and effects are shown.
void paintTile(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const std::string name = picture.text("of");
    const Color color = picture.color("color", mix(colorOfMark(name), dye::ink, 0.35f));
    const Path body = Path::box(1, 1, w - 2, h - 2, w * 0.1f);
    canvas.fill(body, Paint::radial({w / 2, h * 0.42f}, w * 0.75f, {{0, lighter(color, 0.3f)}, {0.55f, lighter(color, -0.2f)}, {1, lighter(color, -0.7f)}}).grain(0.1f, 5, 23));
    paintMark(canvas, name, w / 2, h / 2, std::min(w, h) * 0.84f);
    canvas.innerShadow(body, 0, 0, w * 0.07f, Color{0, 0, 0, 0.55f});
    canvas.stroke(Path::box(1.5f, 1.5f, w - 3, h - 3, w * 0.09f), std::max(1.0f, w * 0.03f), lighter(color, 0.25f));
}

const AddKinds icons{{"tile", paintTile}, {"icon", paintIcon}};

} // namespace

void paintMark(Canvas& canvas, const std::string& name, float x, float y, float size) {
    const Draw draw = markOf(name).draw;
    const Color color = colorOfMark(name);
    canvas.placed(x, y, size / 2.25f, size / 2.25f, 0, [&] { draw(canvas, color); });
}
