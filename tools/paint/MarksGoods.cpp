// Goods, money and the things of the city.

#include <algorithm>
#include <cmath>
#include <tuple>

#include "paint/MarkTools.h"

namespace {

// Works in the frame the other painters here share: the origin is the middle, y grows downward,
// and shapes stay roughly within -1 to 1. The paper block goes down first, then the cover slightly
// up and left of it, so a strip of pages shows on the right and at the bottom. Everything sits in
// one placed call, so the 10 degree tilt carries cover, label and stitching together.
void book(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, -10, [&] {
        solid(c, Path::box(-0.6f, -0.82f, 1.26f, 1.72f, 0.05f), dye::paper);
        solid(c, Path::box(-0.68f, -0.88f, 1.26f, 1.7f, 0.05f), color);
        solid(c, Path::box(-0.1f, -0.66f, 0.42f, 0.95f), dye::paper);
        for (const float y : {-0.45f, -0.2f, 0.05f})
            c.stroke(Path().move(0.02f, y).line(0.2f, y + 0.05f), 0.07f, kOutline, false);
        for (const float y : {-0.68f, -0.25f, 0.2f, 0.62f})
            c.stroke(Path().move(-0.68f, y).line(-0.44f, y), 0.05f, dye::shine, false);
        // The binding line stands at x = -0.44, exactly where the four short stitches end. Move
        // one and the other has to follow.
        c.stroke(Path().move(-0.44f, -0.86f).line(-0.44f, 0.8f), 0.05f, dye::shine, false);
    });
}

// The sheet is drawn first so that the two rollers cover its left and right ends. The caller's
// color reaches the rollers alone; the sheet stays paper and the knobs gold.
void scrollMark(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, -18, [&] {
        solid(c, Path::box(-0.72f, -0.5f, 1.44f, 1.0f), dye::paper);
        for (const float x : {-0.35f, -0.05f, 0.25f})
            c.stroke(Path().move(x, -0.32f).line(x, 0.3f), 0.07f, kOutline.faded(0.75f), false);
        // The values are left edges, not centres. With a width of 0.24 the rollers cover -0.88 to
        // -0.64 and 0.66 to 0.90, so they lie almost evenly about the middle.
        for (const float x : {-0.88f, 0.66f}) {
            solid(c, Path::box(x, -0.62f, 0.24f, 1.24f, 0.08f), color);
            solid(c, Path::box(x + 0.03f, -0.82f, 0.18f, 0.2f, 0.05f), dye::gold);
            solid(c, Path::box(x + 0.03f, 0.62f, 0.18f, 0.2f, 0.05f), dye::gold);
        }
    });
}

// The full outline is laid down in the plain color, then four facets are filled over it in
// different shades. The right part of the crown gets no facet and keeps the base color. The facets
// repeat the corner points of the outline by hand, so a change to one corner must be made in each
// polygon that uses it.
void jewel(Canvas& c, const Color& color) {
    const std::vector<Point> top = {{-0.5f, -0.6f}, {0.5f, -0.6f}, {0.9f, -0.1f}, {0, 0.9f}, {-0.9f, -0.1f}};
    solid(c, Path::polygon(top), color);
    c.fill(Path::polygon({{-0.5f, -0.6f}, {-0.25f, -0.1f}, {-0.9f, -0.1f}}), lighter(color, 0.45f));
    c.fill(Path::polygon({{-0.5f, -0.6f}, {0.5f, -0.6f}, {0.25f, -0.1f}, {-0.25f, -0.1f}}), lighter(color, 0.65f));
    c.fill(Path::polygon({{-0.25f, -0.1f}, {0.25f, -0.1f}, {0, 0.9f}}), lighter(color, 0.15f));
    c.fill(Path::polygon({{0.25f, -0.1f}, {0.9f, -0.1f}, {0, 0.9f}}), lighter(color, -0.3f));
    gleam(c, -0.32f, -0.38f, 0.3f);
}

// The cord and the tassel are lacquer whatever the caller asks for; color goes to the disc and,
// lightened, to its groove.
void pendant(Canvas& c, const Color& color) {
    const float r = 0.74f;
    c.stroke(Path().move(0, -1.0f).line(0, -0.55f), 0.08f, dye::lacquer, false);
    Path ring = Path::circle(0, 0, r);
    ring.contours.push_back(Path::circle(0, 0, 0.2f).contours[0]);
    // The inner circle is built the same way round as the outer one, so its points are reversed.
    // Under a nonzero winding fill, two contours running the same way would close the hole instead
    // of leaving it open.
    std::reverse(ring.contours.back().begin(), ring.contours.back().end());
    solid(c, ring, color);
    // 0.74 * 0.65 is about 0.48, which puts the groove near the middle of the band between the
    // hole at 0.2 and the edge at 0.74.
    c.stroke(Path::circle(0, 0, r * 0.65f), 0.05f, lighter(color, 0.5f));
    // Each strand starts close to the middle and spreads as it falls: for x = 0.12 it runs through
    // 0.036, 0.12 and 0.144.
    for (const float x : {-0.12f, 0.0f, 0.12f})
        c.brush({{x * 0.3f, r}, {x, 0.9f}, {x * 1.2f, 1.08f}}, 0.08f, 0.09f, 0.03f, dye::lacquer);
}

// The band is one circle stroked twice. The dark stroke covers radii 0.42 to 0.74 and the gold one
// 0.48 to 0.68, which leaves a dark edge of 0.06 on both sides. The band is gold for any color;
// the caller's color goes to the stone, which is drawn last to hide the top of the band.
void ring(Canvas& c, const Color& color) {
    c.stroke(Path::circle(0, 0.25f, 0.58f), 0.32f, kOutline);
    c.stroke(Path::circle(0, 0.25f, 0.58f), 0.2f, lit(dye::gold));
    c.placed(0, -0.5f, 0.48f, 0.48f, 0, [&] { jewel(c, color); });
}

// Also drawn small on the pouch, so its details must still read at about a third of the size.
void coin(Canvas& c, const Color& color) {
    Path disc = Path::circle(0, 0, 0.88f);
    // The square's points go down the left side first, counter-clockwise on screen. Their
    // direction matters where the fill goes by winding, because the square is meant as a hole in
    // the disc and not as a second solid part.
    disc.add(Path::polygon({{-0.24f, -0.24f}, {-0.24f, 0.24f}, {0.24f, 0.24f}, {0.24f, -0.24f}}));
    solid(c, disc, color);
    c.stroke(Path::circle(0, 0, 0.74f), 0.07f, lighter(color, 0.55f));
    c.stroke(Path::box(-0.24f, -0.24f, 0.48f, 0.48f), 0.07f, lighter(color, 0.5f));
    // One short bar is drawn above the hole and turned by 0, 90, 180 and 270 degrees. At a
    // distance of 0.5 it lies between the hole's edge at 0.24 and the rim line at 0.74.
    for (int i = 0; i < 4; ++i)
        c.placed(0, 0, 1, 1, float(i) * 90, [&] {
            c.stroke(Path().move(-0.12f, -0.5f).line(0.12f, -0.5f), 0.08f, lighter(color, -0.55f), false);
        });
}

// Serves two entries of the table below, "silver" and "ingot", which differ in color alone. The
// shades are all derived from color for that reason; a fixed gold tone here would spoil the silver
// one.
void ingot(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.98f, -0.3f)
              .quad(-0.6f, 0.05f, -0.42f, 0.02f)
              .line(0.42f, 0.02f)
              .quad(0.6f, 0.05f, 0.98f, -0.3f)
              .curve(0.9f, 0.45f, 0.6f, 0.72f, 0, 0.72f)
              .curve(-0.6f, 0.72f, -0.9f, 0.45f, -0.98f, -0.3f),
          color);
    // The dome comes after the hull and overlaps it. It reaches from y = -0.42 to 0.42, while the
    // hull's upper edge lies near 0.02, so its lower half shows as a curve on the hull's front.
    solid(c, Path::circle(0, 0.0f, 0.5f, 0.42f), lighter(color, 0.12f));
    c.fill(Path::circle(-0.12f, -0.14f, 0.22f, 0.13f), lighter(color, 0.75f).faded(0.9f));
    gleam(c, 0.62f, -0.1f, 0.22f);
}

// The bag and its gathered neck are separate shapes that meet at y = -0.45. The gold tie is
// stroked along that same height to cover the seam, so it has to come after both.
void pouch(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.25f, -0.45f)
              .curve(-1.1f, 0.1f, -0.95f, 0.95f, 0, 0.92f)
              .curve(0.95f, 0.95f, 1.1f, 0.1f, 0.25f, -0.45f),
          color);
    solid(c, Path().move(-0.2f, -0.45f).line(-0.48f, -0.85f).quad(0, -0.65f, 0.48f, -0.85f).line(0.2f, -0.45f), color);
    c.stroke(Path().move(-0.3f, -0.45f).line(0.3f, -0.45f), 0.14f, dye::gold, false);
    // At a scale of 0.38 the coin's radius of 0.88 becomes about 0.33, so it spans y from -0.03 to
    // 0.63 and stays clear of the tie.
    c.placed(0, 0.3f, 0.38f, 0.38f, 0, [&] { coin(c, dye::gold); });
}

// Painted from back to front: body, lid, upright straps, the band over the join, then the lock
// plate and its keyhole. The lid's lower edge at -0.12 dips below the body's top at -0.15, so no
// gap opens, and the band from -0.2 to -0.05 hides the overlap.
void chest(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.88f, -0.15f, 1.76f, 0.95f, 0.06f), color);
    solid(c, Path().move(-0.92f, -0.12f).curve(-0.92f, -0.9f, 0.92f, -0.9f, 0.92f, -0.12f), lighter(color, 0.12f));
    // These are left edges. With a width of 0.2 the straps cover -0.7 to -0.5 and 0.5 to 0.7, a
    // mirrored pair.
    for (const float x : {-0.7f, 0.5f}) solid(c, Path::box(x, -0.56f, 0.2f, 1.34f), dye::gold);
    solid(c, Path::box(-0.92f, -0.2f, 1.84f, 0.15f), dye::gold);
    solid(c, Path::box(-0.18f, -0.28f, 0.36f, 0.42f, 0.08f), dye::shine);
    c.fill(Path::circle(0, -0.08f, 0.07f), kOutline);
}

// The lid is wider than the box and overlaps it from -0.15 to -0.06. The ribbon is drawn over both
// and ends at 0.9, exactly the bottom of the box.
void gift(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.75f, -0.15f, 1.5f, 1.05f, 0.05f), color);
    solid(c, Path::box(-0.86f, -0.38f, 1.72f, 0.32f, 0.05f), lighter(color, 0.15f));
    solid(c, Path::box(-0.13f, -0.38f, 0.26f, 1.28f), dye::gold);
    // Multiplying the x values by -1 or 1 mirrors one loop to both sides. Each loop starts and
    // ends at (0, -0.4), where the two meet as a knot.
    for (const float side : {-1.0f, 1.0f})
        solid(c, Path().move(0, -0.4f).curve(side * 0.25f, -1.15f, side * 0.9f, -0.85f, 0, -0.4f), dye::gold);
}

// The envelope keeps its paper color; only the seal takes the caller's. The seal is centred at (0,
// 0.14) to cover the point where the flap's two lines meet at (0, 0.15).
void letter(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.9f, -0.58f, 1.8f, 1.2f, 0.06f), dye::paper);
    c.stroke(Path().move(-0.86f, -0.52f).line(0, 0.15f).line(0.86f, -0.52f), 0.08f, hex(0x8a6a44), false);
    solid(c, Path::circle(0, 0.14f, 0.24f), color);
    c.fill(Path::star(0, 0.14f, 0.14f), dye::shine);
}

// The glass has a fixed tint and color is used for the liquid alone. The white highlight is
// brushed last so that it lies over glass and liquid alike.
void potion(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.2f, -0.6f)
              .line(-0.2f, -0.25f)
              .curve(-1.0f, 0.0f, -0.85f, 0.92f, 0, 0.92f)
              .curve(0.85f, 0.92f, 1.0f, 0.0f, 0.2f, -0.25f)
              .line(0.2f, -0.6f),
          hex(0xd8e6e4));
    // The path is the clip and the box merely floods it. The box begins at y = 0, but nothing
    // appears above the clip's top edge at 0.2, so that edge is what sets the liquid's level.
    c.inside(Path().move(-0.66f, 0.2f).line(0.66f, 0.2f).curve(0.75f, 0.95f, -0.75f, 0.95f, -0.66f, 0.2f),
             [&] { c.fill(Path::box(-1, 0, 2, 1), lit(color)); });
    solid(c, Path::box(-0.28f, -0.72f, 0.56f, 0.16f, 0.05f), dye::gold);
    // The stopper ends at -0.70 and the collar starts at -0.72. This small overlap keeps the
    // background from showing between them.
    solid(c, Path::box(-0.17f, -0.98f, 0.34f, 0.28f, 0.08f), kWood);
    c.brush({{-0.46f, 0.05f}, {-0.56f, 0.3f}, {-0.46f, 0.55f}}, 0.03f, 0.12f, 0.03f, Color{1, 1, 1, 0.75f});
}

// The dish lies under the pills and keeps its own color.
void pill(Canvas& c, const Color& color) {
    solid(c, Path::circle(0, 0.6f, 0.85f, 0.26f), hex(0xdfd4bd));
    // The order stacks them. The lower two are 0.76 apart with a radius of 0.36, so they just miss
    // each other; the upper one overlaps both and comes last to sit in front.
    for (const Point& at : {Point{-0.38f, 0.32f}, Point{0.38f, 0.32f}, Point{0, -0.18f}}) {
        solid(c, Path::circle(at.x, at.y, 0.36f), color);
        c.glow(at.x - 0.12f, at.y - 0.14f, 0.16f, 0.13f, Color{1, 1, 1, 0.9f});
    }
}

// The cloth cover is drawn over the mouth of the jar, and the gold cord over the line where the
// two meet.
void jar(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.35f, -0.5f)
              .curve(-0.95f, -0.2f, -0.9f, 0.7f, -0.45f, 0.92f)
              .line(0.45f, 0.92f)
              .curve(0.9f, 0.7f, 0.95f, -0.2f, 0.35f, -0.5f),
          color);
    solid(c, Path::circle(0, -0.6f, 0.46f, 0.28f), dye::lacquer);
    c.stroke(Path().move(-0.42f, -0.42f).line(0.42f, -0.42f), 0.08f, dye::gold, false);
    // A square turned by 45 degrees makes the diamond label. Its side is 1.6 * 0.4 = 0.64, so its
    // corners reach about 0.45 from the centre.
    c.placed(0, 0.25f, 0.4f, 0.4f, 45, [&] { solid(c, Path::box(-0.8f, -0.8f, 1.6f, 1.6f), dye::lacquer); });
    // The character for wine is drawn outside the placed call, or it would be turned and shrunk
    // along with the label.
    c.fill(Path::text("酒", -0.26f, 0.44f, 0.52f), dye::shine);
}

// The food comes before the bowl, whose rim at y = 0 hides the lower part of the two side pieces;
// these reach down to 0.21. The middle piece ends at -0.09 and rests on them instead. Only the
// bowl takes color.
void food(Canvas& c, const Color& color) {
    for (const Point& at : {Point{-0.36f, -0.15f}, Point{0.36f, -0.15f}, Point{0, -0.45f}})
        solid(c, Path::circle(at.x, at.y, 0.42f, 0.36f), hex(0xf6ead2));
    solid(c,
          Path()
              .move(-0.95f, 0.0f)
              .line(0.95f, 0.0f)
              .curve(0.85f, 0.85f, 0.4f, 0.85f, 0, 0.85f)
              .curve(-0.4f, 0.85f, -0.85f, 0.85f, -0.95f, 0.0f),
          color);
    c.stroke(Path().move(-0.8f, 0.2f).quad(0, 0.36f, 0.8f, 0.2f), 0.07f, dye::shine, false);
}

// Two logs below and one above, the upper one last so that it rests in front. Each log is a
// slanted rod whose near end is covered by a pale disc. The disc's radius of 0.26 is half the
// rod's 0.52, so the two numbers have to change together.
void wood(Canvas& c, const Color& color) {
    for (const Point& at : {Point{-0.35f, 0.4f}, Point{0.35f, 0.4f}, Point{0, -0.2f}}) {
        rod(c, {at.x - 0.2f, at.y}, {at.x + 0.25f, at.y - 0.3f}, 0.52f, color);
        solid(c, Path::circle(at.x - 0.22f, at.y + 0.02f, 0.26f), hex(0xdfb67c));
        c.stroke(Path::circle(at.x - 0.22f, at.y + 0.02f, 0.13f), 0.04f, color);
    }
}

// The darker stone goes first and the main one overlaps it. The pale facet shares the corners
// (-0.05, -0.5) and (0.4, -0.75) with the main stone, so it must follow if that outline moves.
void ore(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.85f, 0.5f}, {-0.6f, -0.2f}, {-0.15f, -0.3f}, {0.1f, 0.2f}, {0, 0.75f}, {-0.55f, 0.8f}}),
          lighter(color, -0.15f));
    solid(c,
          Path::polygon(
              {{-0.25f, 0.65f}, {-0.05f, -0.5f}, {0.4f, -0.75f}, {0.85f, -0.1f}, {0.75f, 0.65f}, {0.25f, 0.85f}}),
          color);
    c.fill(Path::polygon({{-0.05f, -0.5f}, {0.4f, -0.75f}, {0.45f, 0.0f}, {0.1f, 0.1f}}),
           lighter(color, 0.45f).faded(0.8f));
    gleam(c, 0.3f, -0.3f, 0.25f);
}

// The stem is laid first so that the leaves cover it where they grow out.
void herb(Canvas& c, const Color& color) {
    c.brush({{0, 0.95f}, {0.05f, 0.3f}, {0, -0.4f}}, 0.14f, 0.1f, 0.05f, lighter(color, -0.4f));
    // Only the first entry names its type; the plain braces after it take that type from it, so it
    // must stay spelled out. The last entry is the upright leaf at the top, drawn over the side
    // ones.
    for (const auto& [x, y, turn] : {std::tuple{-0.1f, 0.35f, -60.0f},
                                     {0.1f, 0.2f, 60.0f},
                                     {-0.05f, -0.1f, -42.0f},
                                     {0.05f, -0.2f, 42.0f},
                                     {0.0f, -0.35f, 0.0f}})
        c.placed(x, y, 1, 1, turn,
                 [&] { solid(c, Path().move(0, 0).quad(-0.3f, -0.35f, 0, -0.72f).quad(0.3f, -0.35f, 0, 0), color); });
}

// The glow has to be first, or it would wash over the lantern itself.
void lantern(Canvas& c, const Color& color) {
    c.glow(0, 0, 1, 1, kFlame.faded(0.35f));
    rod(c, {0, -1.0f}, {0, -0.6f}, 0.06f, kWood);
    solid(c, Path::circle(0, 0, 0.75f, 0.56f), color);
    // The ribs are ellipses of one height, 0.55, and growing width. That makes them look bent
    // round the body, whose height of 0.56 just holds them.
    for (const float x : {0.28f, 0.55f}) c.stroke(Path::circle(0, 0, x, 0.55f), 0.035f, dye::shine.faded(0.6f));
    for (const float y : {-0.64f, 0.5f}) solid(c, Path::box(-0.34f, y, 0.68f, 0.15f, 0.04f), dye::gold);
    for (const float x : {-0.12f, 0.0f, 0.12f}) c.brush({{x, 0.66f}, {x * 1.3f, 1.0f}}, 0.06f, 0.06f, 0.03f, dye::gold);
}

// The head is always steel and color is for the handle. The handle starts at y = -0.4, inside the
// head, which is drawn after it and hides that end. The anvil reuses this painter.
void hammer(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -0.4f}, {0, 1.0f}, 0.17f, color);
        solid(c, Path::box(-0.62f, -0.85f, 1.24f, 0.55f, 0.08f), kSteel);
    });
}

void anvil(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-1.0f, -0.2f)
              .line(0.8f, -0.2f)
              .line(0.8f, 0.1f)
              .quad(0.35f, 0.15f, 0.35f, 0.5f)
              .line(0.6f, 0.85f)
              .line(-0.6f, 0.85f)
              .line(-0.3f, 0.5f)
              .quad(-0.35f, 0.2f, -1.0f, -0.2f),
          color);
    // The 20 degrees add to the 35 that the hammer turns itself, so it leans by 55 in all. It gets
    // plain wood, not the anvil's color.
    c.placed(0.15f, -0.55f, 0.55f, 0.55f, 20, [&] { hammer(c, kWood); });
}

// The upper and lower edges zigzag in step, so the sheet is 1.4 high at each corner: -0.6 to 0.8,
// then -0.8 to 0.6. Shift a top corner and the one below it should shift by the same amount. The
// caller's color is used for the cross alone.
void chart(Canvas& c, const Color& color) {
    const Path sheet = Path()
                           .move(-0.95f, -0.6f)
                           .line(-0.32f, -0.8f)
                           .line(0.32f, -0.6f)
                           .line(0.95f, -0.8f)
                           .line(0.95f, 0.6f)
                           .line(0.32f, 0.8f)
                           .line(-0.32f, 0.6f)
                           .line(-0.95f, 0.8f);
    solid(c, sheet, dye::paper);
    for (const float x : {-0.32f, 0.32f}) c.stroke(Path().move(x, -0.7f).line(x, 0.7f), 0.04f, hex(0x9c8258), false);
    c.brush({{-0.8f, 0.4f}, {-0.35f, 0.1f}, {0.1f, 0.3f}, {0.5f, -0.2f}}, 0.07f, 0.09f, 0.07f, dye::sky);
    c.stroke(Path().move(0.42f, -0.52f).line(0.66f, -0.28f), 0.11f, color, false);
    c.stroke(Path().move(0.66f, -0.52f).line(0.42f, -0.28f), 0.11f, color, false);
}

// Wall, opening, upper storey and roof go from the bottom up. The roof overlaps the storey,
// leaving a strip of it visible beneath the eaves. Only the roof takes color.
void gate(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.85f, 0.95f}, {-0.72f, -0.1f}, {0.72f, -0.1f}, {0.85f, 0.95f}}), hex(0x9a8a76));
    c.fill(Path().move(-0.3f, 0.93f).line(-0.3f, 0.45f).curve(-0.3f, 0.12f, 0.3f, 0.12f, 0.3f, 0.45f).line(0.3f, 0.93f),
           kOutline);
    solid(c, Path::box(-0.5f, -0.5f, 1.0f, 0.4f), dye::lacquer);
    solid(c,
          Path()
              .move(-0.98f, -0.3f)
              .quad(-0.6f, -0.42f, -0.5f, -0.95f)
              .line(0.5f, -0.95f)
              .quad(0.6f, -0.42f, 0.98f, -0.3f)
              .quad(0, -0.5f, -0.98f, -0.3f),
          color);
}

// Robe, collar, head, hair and bun are layered in that order. The head reaches down to 0.11 and so
// covers the robe's top edge at 0.05, which leaves no gap at the neck.
void person(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.8f, 0.95f)
              .curve(-0.75f, 0.1f, -0.4f, 0.05f, 0, 0.05f)
              .curve(0.4f, 0.05f, 0.75f, 0.1f, 0.8f, 0.95f),
          color);
    c.stroke(Path().move(-0.25f, 0.08f).line(0.0f, 0.5f).line(0.25f, 0.08f), 0.11f, dye::shine, false);
    solid(c, Path::circle(0, -0.35f, 0.42f, 0.46f), hex(0xe8bd92));
    // The lower edge of the hair bows upward to about y = -0.52 in the middle. A straight edge at
    // -0.35 would hide half of the face.
    solid(c,
          Path().move(-0.44f, -0.35f).curve(-0.5f, -1.0f, 0.5f, -1.0f, 0.44f, -0.35f).quad(0, -0.68f, -0.44f, -0.35f),
          kOutline);
    solid(c, Path::circle(0, -0.92f, 0.15f), kOutline);
}

// The two figures behind are drawn first, smaller and darker, to make them recede. The front one
// is larger and lower: its robe ends at 0.95 * 0.76 + 0.22, about 0.94, against 0.60 for the
// others.
void people(Canvas& c, const Color& color) {
    c.placed(-0.42f, -0.05f, 0.68f, 0.68f, 0, [&] { person(c, lighter(color, -0.3f)); });
    c.placed(0.42f, -0.05f, 0.68f, 0.68f, 0, [&] { person(c, lighter(color, -0.15f)); });
    c.placed(0, 0.22f, 0.76f, 0.76f, 0, [&] { person(c, color); });
}

void crown(Canvas& c, const Color& color) {
    solid(c,
          Path::polygon({{-0.8f, 0.6f},
                         {-0.95f, -0.4f},
                         {-0.45f, 0.05f},
                         {0, -0.75f},
                         {0.45f, 0.05f},
                         {0.95f, -0.4f},
                         {0.8f, 0.6f}}),
          color);
    solid(c, Path::box(-0.82f, 0.5f, 1.64f, 0.25f, 0.05f), lighter(color, -0.15f));
    // The beads sit 0.05 above the three points of the outline, so they have to be moved along
    // with those.
    for (const Point& at : {Point{-0.95f, -0.45f}, Point{0, -0.8f}, Point{0.95f, -0.45f}})
        solid(c, Path::circle(at.x, at.y, 0.13f), dye::lacquer);
    solid(c, Path::circle(0, 0.2f, 0.16f, 0.2f), dye::jade);
}

// The handles are drawn before the bowl because their ends lie inside it, at x = 0.5 against a
// half width of 0.58, and the bowl must hide them. The factor side mirrors one handle to both
// sides.
void cup(Canvas& c, const Color& color) {
    for (const float side : {-1.0f, 1.0f}) {
        const Path handle =
            Path().move(side * 0.5f, -0.62f).curve(side * 1.15f, -0.7f, side * 1.0f, 0.05f, side * 0.4f, 0.1f);
        // The wide dark stroke goes first and the narrower colored one over it, leaving (0.24 -
        // 0.13) / 2 = 0.055 of dark along each edge.
        c.stroke(handle, 0.24f, kOutline, false);
        c.stroke(handle, 0.13f, color, false);
    }
    solid(c,
          Path()
              .move(-0.58f, -0.85f)
              .line(0.58f, -0.85f)
              .curve(0.58f, 0.1f, 0.3f, 0.3f, 0.12f, 0.35f)
              .line(0.12f, 0.6f)
              .line(0.45f, 0.9f)
              .line(-0.45f, 0.9f)
              .line(-0.12f, 0.6f)
              .line(-0.12f, 0.35f)
              .curve(-0.3f, 0.3f, -0.58f, 0.1f, -0.58f, -0.85f),
          color);
    c.fill(Path::star(0, -0.38f, 0.26f), lighter(color, 0.75f));
}

// The colored header repeats the sheet's left, top, width and corner radius, so that no paper
// shows around it. The tick stays jade for any color.
void calendar(Canvas& c, const Color& color) {
    solid(c, Path::box(-0.8f, -0.7f, 1.6f, 1.55f, 0.1f), dye::paper);
    solid(c, Path::box(-0.8f, -0.7f, 1.6f, 0.42f, 0.1f), color);
    for (const float x : {-0.42f, 0.42f}) rod(c, {x, -0.9f}, {x, -0.55f}, 0.1f, dye::gold);
    c.placed(0, 0.28f, 0.5f, 0.5f, 0,
             [&] { c.stroke(Path().move(-0.8f, 0).line(-0.2f, 0.6f).line(0.85f, -0.7f), 0.3f, dye::jade, false); });
}

// The outline runs down the right side and back up the left, pinching to a half width of 0.1 at y
// = 0. The sand is two separate shapes, the upper one ending just above the waist, and it alone
// takes color.
void glass(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(-0.55f, -0.8f)
              .line(0.55f, -0.8f)
              .curve(0.55f, -0.2f, 0.1f, -0.1f, 0.1f, 0)
              .curve(0.1f, 0.1f, 0.55f, 0.2f, 0.55f, 0.8f)
              .line(-0.55f, 0.8f)
              .curve(-0.55f, 0.2f, -0.1f, 0.1f, -0.1f, 0)
              .curve(-0.1f, -0.1f, -0.55f, -0.2f, -0.55f, -0.8f),
          hex(0xdde7e3));
    c.fill(Path::polygon({{-0.38f, -0.42f}, {0.38f, -0.42f}, {0, -0.02f}}), color);
    c.fill(Path().move(-0.48f, 0.78f).quad(0, 0.1f, 0.48f, 0.78f), color);
    // The gold plates cover the open-looking ends of the glass at -0.8 and 0.8, so they come last.
    for (const float y : {-0.95f, 0.78f}) solid(c, Path::box(-0.7f, y, 1.4f, 0.18f, 0.06f), dye::gold);
}

// The clapper goes first, so the bell hides its upper part and it shows only below the rim at y =
// 0.62.
void bell(Canvas& c, const Color& color) {
    solid(c, Path::circle(0, 0.75f, 0.18f), dye::bronze);
    solid(c,
          Path()
              .move(-0.85f, 0.62f)
              .curve(-0.5f, 0.4f, -0.7f, -0.75f, 0, -0.78f)
              .curve(0.7f, -0.75f, 0.5f, 0.4f, 0.85f, 0.62f),
          color);
    solid(c, Path::circle(0, -0.86f, 0.12f), color);
}

// The vane is much lighter than the color passed in. The quill is brushed over it and runs on to y
// = 1.0, well past the vane's end at 0.55, to form the bare tip.
void feather(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        solid(c,
              Path()
                  .move(0, 0.55f)
                  .curve(-0.55f, 0.1f, -0.3f, -0.8f, 0, -1.05f)
                  .curve(0.35f, -0.8f, 0.5f, 0.1f, 0, 0.55f),
              lighter(color, 0.5f));
        c.brush({{0, -0.95f}, {0.04f, 0}, {0, 1.0f}}, 0.03f, 0.07f, 0.05f, kOutline);
    });
}

// The gold band covers the end of the handle at 0.25 and stops at 0.35, where the bristles begin.
// The bristles are dark whatever the color.
void brushMark(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 35, [&] {
        rod(c, {0, -1.05f}, {0, 0.25f}, 0.17f, color);
        solid(c, Path::box(-0.13f, 0.15f, 0.26f, 0.2f), dye::gold);
        solid(c, Path().move(-0.15f, 0.35f).quad(-0.24f, 0.7f, 0, 1.08f).quad(0.24f, 0.7f, 0.15f, 0.35f),
              hex(0x2a2421));
    });
}

// The leaf is drawn first so that the fruit covers its foot. The fruit's two curves meet in a dip
// at (0, -0.45), and the darker crease starts just below that and follows the middle down.
void peach(Canvas& c, const Color& color) {
    c.placed(0.1f, -0.7f, 0.6f, 0.6f, 70, [&] {
        solid(c, Path().move(0, 0.2f).quad(-0.4f, -0.4f, 0, -0.9f).quad(0.4f, -0.4f, 0, 0.2f), dye::jade);
    });
    solid(c,
          Path().move(0, 0.95f).curve(-1.2f, 0.5f, -0.85f, -0.7f, 0, -0.45f).curve(0.85f, -0.7f, 1.2f, 0.5f, 0, 0.95f),
          color);
    c.brush({{0, -0.42f}, {-0.14f, 0.2f}, {0, 0.85f}}, 0.02f, 0.06f, 0.02f, lighter(color, -0.4f));
}

// The knob ends at y = 0 and the block starts at -0.05 and is drawn over it, which hides the
// knob's flat base. The gold foot overlaps the block in the same way, from 0.6 to 0.7.
void sealMark(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.45f, 0.0f).curve(-0.6f, -0.9f, 0.6f, -0.9f, 0.45f, 0.0f), lighter(color, 0.1f));
    c.fill(Path::circle(0, -0.28f, 0.14f), kOutline);
    solid(c, Path::box(-0.75f, -0.05f, 1.5f, 0.75f, 0.06f), color);
    solid(c, Path::box(-0.8f, 0.6f, 1.6f, 0.24f, 0.04f), dye::gold);
    gleam(c, -0.45f, 0.2f, 0.22f);
}

// Each row hands AddMarks a name, a painter and a color. As an object at namespace scope it is
// built during static initialization, and its order relative to other source files is not fixed,
// so nothing here may rely on a table elsewhere being ready. The names are strings of their own
// and need not match the function, as "silver" and "scroll" show.
const AddMarks marks{{"book", book, dye::sky},
                     {"scroll", scrollMark, dye::lacquer},
                     {"jewel", jewel, hex(0x3fae8a)},
                     {"pendant", pendant, hex(0x79c3a0)},
                     {"ring", ring, hex(0xd03a3a)},
                     {"coin", coin, hex(0xc9913a)},
                     {"silver", ingot, hex(0xb9c0c6)},
                     {"ingot", ingot, hex(0xf0b52e)},
                     {"pouch", pouch, dye::lacquer},
                     {"chest", chest, hex(0x8c5428)},
                     {"gift", gift, dye::lacquer},
                     {"letter", letter, hex(0xc0301f)},
                     {"potion", potion, hex(0xd23b3b)},
                     {"pill", pill, hex(0xb8472c)},
                     {"jar", jar, hex(0x5a3b26)},
                     {"food", food, dye::sky},
                     {"wood", wood, kWood},
                     {"ore", ore, hex(0x7f8b97)},
                     {"herb", herb, hex(0x5b9c4b)},
                     {"lantern", lantern, hex(0xd03a24)},
                     {"hammer", hammer, kWood},
                     {"anvil", anvil, hex(0x5f6870)},
                     {"chart", chart, hex(0xc0301f)},
                     {"gate", gate, dye::pine},
                     {"person", person, dye::lacquer},
                     {"people", people, dye::sky},
                     {"crown", crown, hex(0xecb83c)},
                     {"cup", cup, hex(0xeab43a)},
                     {"calendar", calendar, dye::lacquer},
                     {"glass", glass, hex(0xd9a24a)},
                     {"bell", bell, hex(0xe0aa3c)},
                     {"feather", feather, hex(0xa9b9c9)},
                     {"brush", brushMark, hex(0x9c5d30)},
                     {"peach", peach, hex(0xf08f84)},
                     {"seal", sealMark, hex(0x6cc7a0)}};

} // namespace
