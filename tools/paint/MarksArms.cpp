// Weapons, armour and what else goes to war.

#include <algorithm>
#include <cmath>
#include <tuple>

#include "paint/MarkTools.h"

namespace {

// Blades take a little of a weapon's colour, so that better ones stand out.
Color steel(const Color& color) { return mix(kSteel, lighter(color, 0.3f), 0.3f); }

// Drawn upright with the point at the top, then stretched and turned by placed. The stretch across
// is stronger than the one along, which makes a slim weapon readable at a small size; blade, spear
// and halberd use the same.
void sword(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 40, [&] {
        const Path blade =
            Path::polygon({{0, -1.05f}, {0.13f, -0.85f}, {0.12f, 0.4f}, {-0.12f, 0.4f}, {-0.13f, -0.85f}});
        solid(c, blade, steel(color));
        // A clear dark layer over the right half makes the ridge along the middle of the blade.
        c.fill(Path::polygon({{0, -1.05f}, {0.13f, -0.85f}, {0.12f, 0.4f}, {0, 0.4f}}), Color{0, 0.05f, 0.1f, 0.3f});
        rod(c, {0, 0.5f}, {0, 0.92f}, 0.15f, color);
        // The guard comes after blade and grip because it covers the seam between them: the blade
        // ends at 0.4, the grip starts at 0.5, and the guard reaches from 0.36 to 0.5.
        solid(c, Path::box(-0.32f, 0.36f, 0.64f, 0.14f, 0.07f), dye::gold);
        solid(c, Path::circle(0, 0.98f, 0.1f), dye::gold);
    });
}

// A one-edged weapon: both sides bend the same way and meet in a point at the upper right. As with
// the sword, the grip takes the full colour and the steel only a part of it.
void blade(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 40, [&] {
        const Path edge = Path()
                              .move(-0.1f, 0.35f)
                              .line(0.12f, 0.35f)
                              .curve(0.2f, -0.2f, 0.26f, -0.6f, 0.42f, -1.0f)
                              .curve(0.05f, -0.85f, -0.2f, -0.45f, -0.1f, 0.35f);
        solid(c, edge, steel(color));
        rod(c, {0, 0.5f}, {-0.05f, 0.95f}, 0.15f, color);
        // A flat ellipse from 0.34 to 0.5 hides where the blade stops and the grip begins.
        solid(c, Path::circle(0, 0.42f, 0.2f, 0.08f), dye::gold);
    });
}

// The shaft is always wood here; the colour goes to the tassel and, faintly, to the head.
void spear(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 42, [&] {
        rod(c, {0, -0.4f}, {0, 1.15f}, 0.1f, kWood);
        // Three strokes that spread as they fall: the outer ones start 0.048 from the shaft and
        // end 0.18 from it, the middle one hangs straight.
        for (const float x : {-0.12f, 0.0f, 0.12f})
            c.brush({{x * 0.4f, -0.38f}, {x, -0.2f}, {x * 1.5f, 0.05f}}, 0.14f, 0.12f, 0.02f, color);
        // The head is painted last, over the upper end of the shaft and the root of the tassel.
        solid(c, Path::polygon({{0, -1.2f}, {0.16f, -0.75f}, {0.07f, -0.4f}, {-0.07f, -0.4f}, {-0.16f, -0.75f}}),
              steel(color));
    });
}

// Unlike the spear, the shaft carries the colour. The point sits on top of it, and the crescent is
// a second piece that starts at x 0.08, close to the shaft.
void halberd(Canvas& c, const Color& color) {
    c.placed(0, 0, 1.45f, 1.08f, 38, [&] {
        rod(c, {0, -0.5f}, {0, 1.15f}, 0.1f, color);
        solid(c, Path::polygon({{0, -1.2f}, {0.12f, -0.85f}, {0.05f, -0.5f}, {-0.05f, -0.5f}, {-0.12f, -0.85f}}),
              steel(color));
        solid(c,
              Path()
                  .move(0.08f, -0.5f)
                  .quad(0.3f, -0.55f, 0.42f, -0.95f)
                  .quad(0.62f, -0.45f, 0.42f, 0.05f)
                  .quad(0.3f, -0.25f, 0.08f, -0.28f),
              steel(color));
    });
}

// No stretch is needed, as the head is broad enough. The shaft goes first, the blade over it.
void axe(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -0.85f}, {0, 1.05f}, 0.13f, color);
        solid(c,
              Path()
                  .move(0.05f, -0.75f)
                  .quad(0.35f, -0.8f, 0.62f, -1.0f)
                  .quad(0.85f, -0.45f, 0.62f, 0.1f)
                  .quad(0.35f, -0.15f, 0.05f, -0.15f),
              steel(color));
        // The gold socket is wider than the shaft and covers the blade's inner edge at x 0.05, so
        // the two look joined. It has to stay behind them in the order of painting.
        solid(c, Path::box(-0.14f, -0.72f, 0.28f, 0.56f, 0.05f), dye::gold);
    });
}

// Painted from back to front: string, bow, then the arrow across both. The arrow's tip lies at
// 1.05, beyond the square, but turned by 45 degrees it is only about 0.74 from the middle along
// each axis.
void bow(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 45, [&] {
        c.stroke(Path().move(-0.2f, -0.95f).line(-0.2f, 0.95f), 0.035f, hex(0xf1e6cc), false);
        // A brushed line is not a closed path for solid, so its outline is a wider brush below. It
        // exceeds the coloured one by 0.06 at the ends and 0.1 in the middle. When the curve
        // changes, both lists of points must change.
        c.brush(
            {{-0.2f, -0.98f}, {0.1f, -0.75f}, {0.42f, -0.3f}, {0.34f, 0}, {0.42f, 0.3f}, {0.1f, 0.75f}, {-0.2f, 0.98f}},
            0.12f, 0.27f, 0.12f, kOutline);
        c.brush({{-0.18f, -0.95f},
                 {0.1f, -0.74f},
                 {0.42f, -0.3f},
                 {0.34f, 0},
                 {0.42f, 0.3f},
                 {0.1f, 0.74f},
                 {-0.18f, 0.95f}},
                0.06f, 0.17f, 0.06f, lit(color));
        rod(c, {-0.75f, 0}, {0.8f, 0}, 0.06f, kWood);
        solid(c, Path::polygon({{1.05f, 0}, {0.78f, 0.11f}, {0.78f, -0.11f}}), kSteel);
        solid(c,
              Path::polygon({{-0.9f, -0.12f}, {-0.6f, -0.1f}, {-0.5f, 0}, {-0.6f, 0.1f}, {-0.9f, 0.12f}, {-0.8f, 0}}),
              dye::lacquer);
    });
}

// Nine feathers turn around one point at y 0.55, in steps of 15 degrees from -60 to 60. Each
// overlaps the one before it.
void fan(Canvas& c, const Color& color) {
    for (int i = -4; i <= 4; ++i)
        c.placed(0, 0.55f, 1, 1, float(i) * 15, [&] {
            solid(
                c,
                Path().move(0, 0).quad(-0.24f, -0.7f, 0, -1.45f + std::abs(float(i)) * 0.04f).quad(0.24f, -0.7f, 0, 0),
                i % 2 ? lighter(color, 0.55f) : lighter(color, 0.8f));
            c.stroke(Path().move(0, 0).line(0, -1.3f), 0.025f, hex(0x8d8472), false);
        });
    // The disc hides the crowded point where the feathers meet, and the handle then starts at its
    // lower edge.
    solid(c, Path::circle(0, 0.42f, 0.2f), color);
    rod(c, {0, 0.6f}, {0, 1.0f}, 0.13f, kWood);
}

void armour(Canvas& c, const Color& color) {
    const Path body = Path()
                          .move(-0.38f, -0.85f)
                          .quad(0, -0.6f, 0.38f, -0.85f)
                          .line(0.62f, -0.65f)
                          .line(0.5f, -0.1f)
                          .line(0.62f, 0.8f)
                          .quad(0, 1.0f, -0.62f, 0.8f)
                          .line(-0.5f, -0.1f)
                          .line(-0.62f, -0.65f);
    solid(c, body, color);
    // The scales are laid out on a plain grid larger than the body, and the clip cuts off what
    // lies outside. So the outline can change without a new count of scales, as long as the grid
    // still covers it.
    c.inside(body, [&] {
        for (int row = 0; row < 6; ++row)
            for (int i = -4; i <= 4; ++i) {
                // Odd rows are shifted by half a step, like tiles on a roof. Scales are 0.24 wide
                // at a distance of 0.2 and 0.28 high at a distance of 0.18, so no gaps show, and
                // each row lies over the one above.
                const float x = (float(i) + (row % 2 ? 0.5f : 0)) * 0.2f, y = -0.12f + float(row) * 0.18f;
                const Path scale = Path::circle(x, y, 0.12f, 0.14f);
                // Each scale has its own gradient; with the default light across the whole square
                // a single scale would look almost flat.
                c.fill(scale, lit(color, {x, y - 0.15f}, {x, y + 0.15f}));
                c.stroke(scale, 0.025f, kOutline);
            }
    });
    // The side is a factor on x, so one set of points gives both shoulder pieces.
    for (const float side : {-1.0f, 1.0f})
        solid(c,
              Path()
                  .move(side * 0.4f, -0.88f)
                  .quad(side * 1.0f, -0.8f, side * 0.98f, -0.25f)
                  .quad(side * 0.72f, -0.2f, side * 0.55f, -0.35f),
              lighter(color, -0.1f));
    solid(c, Path::circle(0, -0.35f, 0.2f), dye::gold);
    c.fill(Path::circle(0, -0.35f, 0.11f), hex(0xe9f3f0));
    // The belt covers the scales of the first rows and therefore follows them.
    solid(c, Path::box(-0.56f, 0.0f, 1.12f, 0.16f, 0.04f), dye::lacquer);
}

void robe(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.3f, -0.85f)
              .line(0.3f, -0.85f)
              .line(0.98f, -0.2f)
              .line(0.75f, 0.15f)
              .line(0.48f, -0.1f)
              .line(0.62f, 0.92f)
              .line(-0.62f, 0.92f)
              .line(-0.48f, -0.1f)
              .line(-0.75f, 0.15f)
              .line(-0.98f, -0.2f),
          color);
    // The long trim runs from the right of the neck across the chest and down the front.
    c.stroke(Path().move(0.25f, -0.85f).line(-0.12f, -0.2f).line(-0.1f, 0.9f), 0.12f, dye::shine, false);
    // The short trim ends on the long one, at about y -0.38, which makes the collar look folded
    // over.
    c.stroke(Path().move(-0.27f, -0.85f).line(0.02f, -0.38f), 0.12f, dye::shine, false);
    // The sash is painted last, so that the long trim passes behind it.
    solid(c, Path::box(-0.5f, -0.02f, 1, 0.18f), dye::wine);
}

// Built from the back: plume, dome, the two flaps beside the face, then the band and its boss.
void helmet(Canvas& c, const Color& color) {
    c.brush({{0, -0.75f}, {0.25f, -1.0f}, {0.65f, -0.85f}}, 0.1f, 0.22f, 0.03f, dye::lacquer);
    solid(c, Path().move(-0.7f, 0.2f).curve(-0.7f, -0.85f, 0.7f, -0.85f, 0.7f, 0.2f), color);
    solid(c, Path().move(-0.7f, 0.15f).line(-0.85f, 0.85f).line(-0.45f, 0.75f).line(-0.35f, 0.2f),
          lighter(color, -0.15f));
    solid(c, Path().move(0.7f, 0.15f).line(0.85f, 0.85f).line(0.45f, 0.75f).line(0.35f, 0.2f), lighter(color, -0.15f));
    // The band spans y 0.05 to 0.25 and hides the lower edge of the dome and the tops of the
    // flaps, which all end between 0.15 and 0.2. Moving one of them means checking the others.
    solid(c, Path::box(-0.78f, 0.05f, 1.56f, 0.2f, 0.06f), dye::gold);
    solid(c, Path::circle(0, 0.0f, 0.16f), dye::lacquer);
}

void shield(Canvas& c, const Color& color) {
    const Path body = Path()
                          .move(0, -0.95f)
                          .quad(0.45f, -0.75f, 0.8f, -0.78f)
                          .curve(0.85f, 0.1f, 0.55f, 0.7f, 0, 1.0f)
                          .curve(-0.55f, 0.7f, -0.85f, 0.1f, -0.8f, -0.78f)
                          .quad(-0.45f, -0.75f, 0, -0.95f);
    solid(c, body, color);
    // The gold rim is slightly narrower than the dark outline that solid has just drawn on the
    // same path, 0.11 against 0.13, so a hair of dark stays around it.
    c.stroke(body, 0.11f, dye::gold);
    // Scaled down as a whole, so the star's outline becomes thinner with it: 0.13 turns into about
    // 0.07.
    c.placed(0, 0, 0.55f, 0.55f, 0, [&] { solid(c, Path::star(0, 0, 0.85f, 4, 0.4f), dye::gold); });
}

// Only head and neck, seen from the side and facing right. The path is left open at the bottom,
// between the two ends of the neck.
void horse(Canvas& c, const Color& color) {
    const Path head = Path()
                          .move(-0.75f, 0.95f)
                          .curve(-0.8f, 0.2f, -0.5f, -0.35f, -0.12f, -0.7f)
                          .line(-0.05f, -1.0f)
                          .line(0.16f, -0.72f)
                          .curve(0.42f, -0.55f, 0.6f, -0.15f, 0.88f, 0.22f)
                          .curve(0.92f, 0.48f, 0.7f, 0.62f, 0.5f, 0.46f)
                          .curve(0.3f, 0.3f, 0.18f, 0.24f, 0.05f, 0.28f)
                          .curve(0.02f, 0.55f, 0.12f, 0.75f, 0.25f, 0.95f);
    solid(c, head, color);
    for (int i = 0; i < 6; ++i) {
        // The roots of the mane go in six even steps down the back of the neck, from (-0.08,
        // -0.75) to (-0.7, 0.55). They are tied to the curve of the head above, so a change there
        // needs new numbers here.
        const float t = float(i) / 5, x = -0.08f - t * 0.62f, y = -0.75f + t * 1.3f;
        c.brush({{x, y}, {x - 0.22f, y + 0.08f}, {x - 0.28f, y + 0.34f}}, 0.18f, 0.2f, 0.02f, lighter(color, -0.6f));
    }
    c.fill(Path::circle(0.22f, -0.3f, 0.07f), kOutline);
    c.fill(Path::circle(0.76f, 0.3f, 0.04f), kOutline);
    // The bridle lies over the head: one strap down the cheek and back, one around the muzzle, and
    // a gold ring on the first.
    c.stroke(Path().move(0.36f, -0.42f).line(0.22f, 0.24f).line(0.02f, 0.28f), 0.08f, dye::lacquer, false);
    c.stroke(Path().move(0.62f, -0.05f).line(0.46f, 0.42f), 0.08f, dye::lacquer, false);
    c.fill(Path::circle(0.28f, 0.0f, 0.07f), dye::gold);
}

// The legs come first and vanish behind the barrel, which in turn is covered at the top by the
// skin.
void drum(Canvas& c, const Color& color) {
    rod(c, {-0.55f, 0.95f}, {-0.3f, 0.2f}, 0.12f, kWood);
    rod(c, {0.55f, 0.95f}, {0.3f, 0.2f}, 0.12f, kWood);
    solid(c,
          Path()
              .move(-0.8f, -0.4f)
              .quad(-1.0f, 0.1f, -0.8f, 0.45f)
              .quad(0, 0.85f, 0.8f, 0.45f)
              .quad(1.0f, 0.1f, 0.8f, -0.4f),
          color);
    solid(c, Path::circle(0, -0.4f, 0.8f, 0.3f), dye::paper);
    for (int i = -3; i <= 3; ++i)
        c.fill(Path::circle(float(i) * 0.25f, 0.02f - std::abs(float(i)) * 0.05f, 0.06f), dye::gold);
}

// The cloth is painted before the pole. With its outline the pole reaches from about -0.63 to
// -0.41 and so covers the cloth's straight edge at -0.45 together with its gold hem.
void flag(Canvas& c, const Color& color) {
    const Path cloth = Path()
                           .move(-0.45f, -0.85f)
                           .quad(0.1f, -1.0f, 0.9f, -0.65f)
                           .quad(0.55f, -0.25f, 0.85f, 0.2f)
                           .quad(0.1f, -0.1f, -0.45f, 0.1f);
    solid(c, cloth, color);
    c.stroke(cloth, 0.05f, dye::gold);
    rod(c, {-0.52f, -0.9f}, {-0.52f, 1.0f}, 0.11f, kWood);
    solid(c, Path::polygon({{-0.52f, -1.15f}, {-0.42f, -0.88f}, {-0.62f, -0.88f}}), dye::gold);
}

// A flat piece in the shape of a tiger, drawn as one outline with head, back, tail and two legs.
void tally(Canvas& c, const Color& color) {
    const Path tiger = Path()
                           .move(-0.95f, 0.1f)
                           .curve(-0.95f, -0.45f, -0.5f, -0.5f, -0.35f, -0.4f)
                           .quad(0.2f, -0.6f, 0.6f, -0.3f)
                           .curve(0.9f, -0.5f, 1.1f, -0.8f, 0.85f, -0.95f)
                           .curve(1.25f, -0.7f, 1.05f, -0.1f, 0.85f, 0.1f)
                           .line(0.85f, 0.6f)
                           .line(0.5f, 0.6f)
                           .line(0.45f, 0.3f)
                           .line(-0.2f, 0.3f)
                           .line(-0.3f, 0.6f)
                           .line(-0.65f, 0.6f)
                           .line(-0.62f, 0.3f);
    solid(c, tiger, color);
    // Stripes in a much darker shade of the same colour, so they fit whatever colour is asked for.
    for (const float x : {-0.15f, 0.12f, 0.4f})
        c.brush({{x, -0.42f}, {x + 0.08f, -0.22f}, {x, -0.02f}}, 0.1f, 0.09f, 0.02f, lighter(color, -0.65f));
    c.fill(Path::circle(-0.66f, -0.14f, 0.06f), kOutline);
}

// The jaw goes first, and the head, which reaches down to y 0.55, covers its upper part. The lines
// between the teeth start just there.
void skull(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.36f, 0.3f, 0.72f, 0.55f, 0.1f), color);
    solid(c, Path::circle(0, -0.15f, 0.78f, 0.7f), color);
    for (const float x : {-0.32f, 0.32f}) c.fill(Path::circle(x, -0.02f, 0.2f, 0.23f), kOutline);
    c.fill(Path::polygon({{0, 0.2f}, {0.09f, 0.38f}, {-0.09f, 0.38f}}), kOutline);
    for (const float x : {-0.12f, 0.12f}) c.stroke(Path().move(x, 0.55f).line(x, 0.82f), 0.05f, kOutline, false);
}

// Two crossed swords, the second mirrored by a negative scale across. The colour passed in is not
// used: both are in lacquer, even if the name asks for another after a colon.
void fist(Canvas& c, const Color&) {
    c.placed(-0.02f, 0, 0.98f, 0.98f, 0, [&] { sword(c, dye::lacquer); });
    c.placed(0.02f, 0, -0.98f, 0.98f, 0, [&] { sword(c, dye::lacquer); });
}

// Name, painter and own colour of each thing. The names are what pictures write, so changing one
// breaks the pictures that use it; the function may be called otherwise, as with "duel".
const AddMarks marks{{"sword", sword, dye::lacquer},
                     {"blade", blade, dye::wine},
                     {"spear", spear, dye::lacquer},
                     {"halberd", halberd, kWood},
                     {"axe", axe, kWood},
                     {"bow", bow, kWood},
                     {"fan", fan, hex(0x7fa79a)},
                     {"armour", armour, hex(0x7d8a94)},
                     {"robe", robe, dye::sky},
                     {"helmet", helmet, hex(0x8b959c)},
                     {"shield", shield, dye::lacquer},
                     {"horse", horse, hex(0x8a4f2c)},
                     {"drum", drum, dye::lacquer},
                     {"flag", flag, dye::lacquer},
                     {"tally", tally, hex(0xc4933e)},
                     {"skull", skull, hex(0xd9d2c0)},
                     {"duel", fist, dye::lacquer}};

} // namespace
