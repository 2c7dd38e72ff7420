// Signs, weather and what buttons show.

#include <algorithm>
#include <cmath>
#include <tuple>

#include "paint/MarkTools.h"

namespace {

// The shank starts at y = -0.2, beneath the ring, which reaches down to -0.04 and covers that end.
// The ring is stroked rather than filled, so its middle stays open: the dark stroke spans radii
// 0.18 to 0.48 and the light one 0.24 to 0.42.
void key(Canvas& c, const Color& color) {
    c.placed(0, 0, 1, 1, 45, [&] {
        rod(c, {0, -0.2f}, {0, 0.95f}, 0.15f, color);
        rod(c, {0.05f, 0.62f}, {0.3f, 0.62f}, 0.12f, color);
        rod(c, {0.05f, 0.88f}, {0.36f, 0.88f}, 0.12f, color);
        c.stroke(Path::circle(0, -0.52f, 0.33f), 0.3f, kOutline);
        c.stroke(Path::circle(0, -0.52f, 0.33f), 0.18f, lit(color));
    });
}

// The bow is an open line stroked dark, then steel. Its ends at y = 0 lie below the body's top at
// -0.1, so the body has to be drawn after it. Color is for the body only.
void lock(Canvas& c, const Color& color) {
    const Path bow =
        Path().move(-0.4f, 0.0f).line(-0.4f, -0.35f).curve(-0.4f, -0.95f, 0.4f, -0.95f, 0.4f, -0.35f).line(0.4f, 0.0f);
    c.stroke(bow, 0.3f, kOutline, false);
    c.stroke(bow, 0.18f, lit(kSteel), false);
    solid(c, Path::box(-0.7f, -0.1f, 1.4f, 1.0f, 0.12f), color);
    c.fill(Path::circle(0, 0.28f, 0.14f), kOutline);
    c.fill(Path::box(-0.06f, 0.3f, 0.12f, 0.32f), kOutline);
}

// The rim is one polygon of 32 points, four to a tooth, which gives eight teeth.
void gear(Canvas& c, const Color& color) {
    std::vector<Point> teeth;
    for (int i = 0; i < 32; ++i) {
        // Points 0 and 1 of each four lie on the outer radius, 2 and 3 on the inner one. The half
        // step puts the first two at about 5.6 and 16.9 degrees, so the first tooth is centred on
        // 11.25. The number of points must stay a multiple of 4, or the last tooth is cut short.
        const float turn = 6.2832f * (float(i) + 0.5f) / 32, r = i % 4 < 2 ? 0.95f : 0.72f;
        teeth.push_back({r * std::cos(turn), r * std::sin(turn)});
    }
    solid(c, Path::polygon(teeth), color);
    c.fill(Path::circle(0, 0, 0.32f), kOutline);
    c.stroke(Path::circle(0, 0, 0.45f), 0.08f, lighter(color, 0.5f));
}

// One closed outline with a side tongue on the left, then a smaller flame inside it. The inner one
// is mixed from the caller's color and yellow, so it still follows a change of color.
void fire(Canvas& c, const Color& color) {
    const Path outer = Path()
                           .move(0.05f, -1.0f)
                           .curve(0.2f, -0.5f, 0.85f, -0.1f, 0.72f, 0.45f)
                           .curve(0.6f, 1.05f, -0.6f, 1.05f, -0.72f, 0.42f)
                           .curve(-0.8f, 0.05f, -0.5f, -0.2f, -0.42f, -0.5f)
                           .curve(-0.25f, -0.3f, -0.2f, -0.2f, -0.12f, -0.12f)
                           .curve(0.05f, -0.4f, 0.1f, -0.7f, 0.05f, -1.0f);
    solid(c, outer, color);
    c.fill(Path()
               .move(0.02f, -0.3f)
               .curve(0.15f, 0, 0.5f, 0.2f, 0.38f, 0.55f)
               .curve(0.25f, 0.92f, -0.3f, 0.92f, -0.4f, 0.5f)
               .curve(-0.4f, 0.2f, -0.05f, 0.1f, 0.02f, -0.3f),
           mix(color, hex(0xffe25c), 0.8f));
}

// The highlight is brushed after the drop and keeps to its lower left, inside the outline.
void water(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(0, -1.0f)
              .curve(0.25f, -0.45f, 0.72f, -0.05f, 0.68f, 0.4f)
              .curve(0.62f, 1.05f, -0.62f, 1.05f, -0.68f, 0.4f)
              .curve(-0.72f, -0.05f, -0.25f, -0.45f, 0, -1.0f),
          color);
    c.brush({{-0.4f, 0.3f}, {-0.32f, 0.6f}, {-0.05f, 0.72f}}, 0.05f, 0.14f, 0.04f, Color{1, 1, 1, 0.8f});
}

void wind(Canvas& c, const Color& color) {
    // Each gust is a line with a curl, given by its height and how far it reaches. For y = -0.45
    // and end = 0.85 it runs right to (0.85, -0.65), then turns back over itself to (0.51, -0.61).
    // Since the curl is a share of end, longer gusts get wider curls.
    for (const auto& [y, end] : {std::pair{-0.45f, 0.85f}, {0.0f, 0.6f}, {0.45f, 0.75f}}) {
        const std::vector<Point> gust = {{-0.95f, y + 0.1f},       {-0.2f, y},
                                         {end * 0.8f, y + 0.02f},  {end, y - 0.2f},
                                         {end * 0.72f, y - 0.32f}, {end * 0.6f, y - 0.16f}};
        // The same points are brushed twice, wide and dark, then narrow and light, which leaves a
        // dark border. The order cannot be swapped.
        c.brush(gust, 0.1f, 0.26f, 0.1f, kOutline);
        c.brush(gust, 0.03f, 0.15f, 0.04f, lighter(color, 0.3f));
    }
}

// The glow is a faded form of the same color and lies beneath the bolt.
void thunder(Canvas& c, const Color& color) {
    c.glow(0, 0, 1, 1, color.faded(0.4f));
    solid(c,
          Path::polygon({{0.15f, -1.0f},
                         {-0.55f, 0.1f},
                         {-0.08f, 0.1f},
                         {-0.28f, 1.0f},
                         {0.58f, -0.2f},
                         {0.08f, -0.2f},
                         {0.45f, -1.0f}}),
          color);
}

// The two curves are mirror images about x = 0, meeting at the point (0, 0.85) and the notch (0,
// -0.4). Change a control point on one side and its twin needs the same change.
void heart(Canvas& c, const Color& color) {
    solid(c,
          Path().move(0, 0.85f).curve(-1.4f, -0.1f, -0.8f, -1.05f, 0, -0.4f).curve(0.8f, -1.05f, 1.4f, -0.1f, 0, 0.85f),
          color);
    c.glow(-0.4f, -0.35f, 0.22f, 0.18f, Color{1, 1, 1, 0.85f});
}

// The star is drawn whole, then half of each arm is lightened to make it look folded.
void starMark(Canvas& c, const Color& color) {
    solid(c, Path::star(0, 0.05f, 0.95f), color);
    for (int i = 0; i < 5; ++i) {
        // The angle a points at a tip and b at the inner corner 36 degrees further on; tips are 72
        // degrees apart, starting straight up. For i = 0 the triangle joins the centre, the tip at
        // (0, -0.9) and the corner near (0.25, -0.30). The 0.95 and the 0.05 offset repeat the
        // star's own size and centre and must change with them.
        const float a = -1.5708f + 1.2566f * float(i), b = a + 0.6283f;
        c.fill(Path::polygon({{0, 0.05f},
                              {0.95f * std::cos(a), 0.05f + 0.95f * std::sin(a)},
                              {0.43f * std::cos(b), 0.05f + 0.43f * std::sin(b)}}),
               lighter(color, 0.5f).faded(0.7f));
    }
}

// Twelve rays with a lighter disc on top. The disc's radius of 0.5 stays within the 0.66 where the
// rays begin, so a ring of the base color remains.
void sun(Canvas& c, const Color& color) {
    solid(c, Path::star(0, 0, 1, 12, 0.66f), color);
    solid(c, Path::circle(0, 0, 0.5f), lighter(color, 0.4f));
}

// Two curves join the same end points, and the crescent is what lies between them. At mid height
// the outer one reaches x = -0.63 and the inner one -0.14, so the moon is about 0.49 thick there.
void moon(Canvas& c, const Color& color) {
    solid(c,
          Path()
              .move(0.35f, -0.9f)
              .curve(-0.95f, -0.85f, -0.95f, 0.85f, 0.35f, 0.9f)
              .curve(-0.3f, 0.45f, -0.3f, -0.45f, 0.35f, -0.9f),
          color);
}

// All puffs go into one path, so that solid gets a single shape and not five overlapping ones.
void cloud(Canvas& c, const Color& color) {
    Path puffs;
    for (const auto& [x, y, r] :
         {std::tuple{-0.5f, 0.15f, 0.36f}, {0.5f, 0.15f, 0.36f}, {-0.15f, -0.15f, 0.42f}, {0.25f, -0.1f, 0.36f}})
        puffs.ellipse(x, y, r);
    // The box fills the space between the side puffs and gives a flat base: 0.1 + 0.41 = 0.51, the
    // same as their lowest point, 0.15 + 0.36.
    puffs.rect(-0.55f, 0.1f, 1.1f, 0.41f, 0.1f);
    solid(c, puffs, lighter(color, 0.5f));
}

// Color is for the drops; the cloud is always based on sky blue. Scaled and raised, the cloud ends
// near y = 0.28, so the drops, which start at 0.4, hang free below it.
void rain(Canvas& c, const Color& color) {
    for (const float x : {-0.5f, -0.1f, 0.3f})
        c.brush({{x + 0.1f, 0.4f}, {x - 0.1f, 0.95f}}, 0.08f, 0.12f, 0.08f, lighter(color, 0.1f));
    c.placed(0, -0.2f, 0.95f, 0.95f, 0, [&] { cloud(c, dye::sky); });
}

// One arm is drawn pointing up and repeated every 60 degrees. Its path has two parts, the stem and
// a V that touches the stem at -0.5, so one stroke call handles both.
void snow(Canvas& c, const Color& color) {
    for (int i = 0; i < 6; ++i)
        c.placed(0, 0, 1, 1, float(i) * 60, [&] {
            const Path arm = Path().move(0, 0).line(0, -0.92f).move(-0.22f, -0.72f).line(0, -0.5f).line(0.22f, -0.72f);
            c.stroke(arm, 0.2f, kOutline, false);
            c.stroke(arm, 0.1f, lighter(color, 0.7f), false);
        });
}

// The tail comes first and its upper points lie inside the bubble, which ends at y = 0.5. Drawn
// afterwards, the bubble hides the join.
void speech(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.5f, 0.35f).line(-0.6f, 0.95f).line(0.05f, 0.45f).line(-0.2f, 0.2f), color);
    solid(c, Path::box(-0.92f, -0.75f, 1.84f, 1.25f, 0.45f), color);
    for (const float x : {-0.42f, 0.0f, 0.42f}) c.fill(Path::circle(x, -0.12f, 0.12f), kOutline);
}

// The white is fixed and color is for the iris. The lids peak at half the height of their control
// points, 0.55, which leaves room for the iris radius of 0.36.
void eye(Canvas& c, const Color& color) {
    solid(c, Path().move(-0.98f, 0).quad(0, -1.1f, 0.98f, 0).quad(0, 1.1f, -0.98f, 0), hex(0xf3ecdc));
    solid(c, Path::circle(0, 0, 0.36f), color);
    c.fill(Path::circle(0, 0, 0.17f), kOutline);
}

void speaker(Canvas& c, const Color& color) {
    solid(c,
          Path::polygon({{-0.9f, -0.3f}, {-0.5f, -0.3f}, {0.05f, -0.8f}, {0.05f, 0.8f}, {-0.5f, 0.3f}, {-0.9f, 0.3f}}),
          color);
    // Both waves come from one formula, in which r sets the height and also pushes the wave
    // outward. For 0.35 the middle is at x = 0.58, for 0.68 at 0.83.
    for (const float r : {0.35f, 0.68f})
        c.brush({{0.2f + r * 0.4f, -r}, {0.32f + r * 0.75f, 0}, {0.2f + r * 0.4f, r}}, 0.09f, 0.14f, 0.09f,
                lighter(color, 0.4f));
}

// The beam covers the upper ends of both stems and the note heads cover the lower ends, so the
// stems have to be first. The beam slants, which is why the right stem starts 0.15 higher.
void music(Canvas& c, const Color& color) {
    rod(c, {-0.3f, 0.6f}, {-0.3f, -0.7f}, 0.12f, color);
    rod(c, {0.6f, 0.4f}, {0.6f, -0.85f}, 0.12f, color);
    solid(c, Path::polygon({{-0.36f, -0.85f}, {0.66f, -1.0f}, {0.66f, -0.65f}, {-0.36f, -0.5f}}), color);
    solid(c, Path::circle(-0.5f, 0.66f, 0.28f, 0.21f), color);
    solid(c, Path::circle(0.4f, 0.48f, 0.28f, 0.21f), color);
}

// The handle is wooden and starts near the edge of the lens. The pane is a smaller circle over the
// colored one, leaving a frame of 0.62 - 0.44 = 0.18.
void searchMark(Canvas& c, const Color& color) {
    rod(c, {0.3f, 0.3f}, {0.85f, 0.85f}, 0.24f, kWood);
    solid(c, Path::circle(-0.15f, -0.15f, 0.62f), color);
    c.fill(Path::circle(-0.15f, -0.15f, 0.44f), Paint::down(-0.6f, 0.3f, hex(0xf2fbff), hex(0x9fc3d4)));
}

// Signs are strokes: dark first, then light upon it.
void sign(Canvas& c, const Path& path, const Color& color, float thick = 0.26f) {
    // The dark line is 0.17 wider, so 0.085 shows along each edge whatever the thickness.
    c.stroke(path, thick + 0.17f, kOutline, false);
    // The shading runs over the full height from -1 to 1, not over the height of the path, so
    // signs of different sizes are lit alike.
    c.stroke(path, thick, Paint::down(-1, 1, lighter(color, 0.45f), lighter(color, -0.12f)), false);
}

void check(Canvas& c, const Color& color) {
    sign(c, Path().move(-0.72f, 0.02f).line(-0.2f, 0.58f).line(0.8f, -0.6f), color, 0.3f);
}
// Both bars are in one path. Drawn by two calls, the second bar's dark border would cut across the
// first one; this way all the dark lies beneath all the light. The plus sign relies on the same
// thing.
void cross(Canvas& c, const Color& color) {
    sign(c, Path().move(-0.58f, -0.58f).line(0.58f, 0.58f).move(0.58f, -0.58f).line(-0.58f, 0.58f), color, 0.28f);
}
void plus(Canvas& c, const Color& color) {
    sign(c, Path().move(-0.7f, 0).line(0.7f, 0).move(0, -0.7f).line(0, 0.7f), color, 0.3f);
}
void minus(Canvas& c, const Color& color) { sign(c, Path().move(-0.7f, 0).line(0.7f, 0), color, 0.3f); }

// Points to the right. The corners are mirrored about y = 0, so the tip at (0.88, 0) stays level
// only while both halves match.
void arrow(Canvas& c, const Color& color) {
    solid(c,
          Path::polygon({{0.88f, 0},
                         {-0.1f, -0.88f},
                         {-0.1f, -0.4f},
                         {-0.85f, -0.4f},
                         {-0.85f, 0.4f},
                         {-0.1f, 0.4f},
                         {-0.1f, 0.88f}}),
          color);
}
void head(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{0.6f, 0}, {-0.45f, -0.9f}, {-0.18f, 0}, {-0.45f, 0.9f}}), color);
}

// The line ends at x = -0.3, just inside the arrowhead's base at -0.25, and the head is drawn
// later to cover that end.
void back(Canvas& c, const Color& color) {
    sign(c, Path().move(0.35f, 0.62f).curve(1.05f, 0.5f, 0.95f, -0.4f, 0.3f, -0.35f).line(-0.3f, -0.35f), color, 0.24f);
    solid(c, Path::polygon({{-0.95f, -0.35f}, {-0.25f, -0.9f}, {-0.25f, 0.2f}}), color);
}

// One curved arrow is drawn twice, the second time turned by half a circle about the middle. That
// sends a point (x, y) to (-x, -y), so the tip at (0.88, -0.05) has its partner at (-0.88, 0.05).
void refresh(Canvas& c, const Color& color) {
    for (const float turn : {0.0f, 180.0f})
        c.placed(0, 0, 1, 1, turn, [&] {
            sign(c, Path().move(-0.68f, 0.05f).curve(-0.65f, -0.75f, 0.2f, -0.95f, 0.55f, -0.4f), color, 0.2f);
            solid(c, Path::polygon({{0.88f, -0.05f}, {0.22f, -0.2f}, {0.75f, -0.68f}}), color);
        });
}

// The hook uses sign's default thickness. It ends at y = 0.28 and the dot begins at 0.58, which
// leaves space for the dark border between them.
void question(Canvas& c, const Color& color) {
    sign(c,
         Path()
             .move(-0.42f, -0.42f)
             .curve(-0.4f, -1.0f, 0.5f, -0.95f, 0.45f, -0.4f)
             .curve(0.42f, -0.05f, 0, -0.05f, 0, 0.28f),
         color);
    solid(c, Path::circle(0, 0.75f, 0.17f), color);
}

void exclaim(Canvas& c, const Color& color) {
    solid(c, Path::polygon({{-0.22f, -0.95f}, {0.22f, -0.95f}, {0.1f, 0.32f}, {-0.1f, 0.32f}}), color);
    solid(c, Path::circle(0, 0.72f, 0.19f), color);
}

// The bars are 0.5 apart and each is 0.18 + 0.17 = 0.35 wide with its border, so 0.15 stays open
// between them. A thicker line would soon close that gap.
void menu(Canvas& c, const Color& color) {
    sign(c, Path().move(-0.7f, -0.5f).line(0.7f, -0.5f).move(-0.7f, 0).line(0.7f, 0).move(-0.7f, 0.5f).line(0.7f, 0.5f),
         color, 0.18f);
}

// The glove is a single outline with the pointing finger upright, and the placed call then tilts
// it by 25 degrees. The short lines between the folded fingers come after the fill and turn with
// it.
void hand(Canvas& c, const Color& color) {
    c.placed(0.1f, 0.1f, 0.95f, 0.95f, -25, [&] {
        const Path glove = Path()
                               .move(-0.16f, 0.1f)
                               .line(-0.16f, -0.85f)
                               .curve(-0.15f, -1.05f, 0.15f, -1.05f, 0.15f, -0.85f)
                               .line(0.15f, -0.25f)
                               .quad(0.42f, -0.4f, 0.46f, -0.1f)
                               .quad(0.72f, -0.2f, 0.74f, 0.08f)
                               .quad(0.95f, 0.02f, 0.92f, 0.35f)
                               .curve(0.9f, 0.75f, 0.7f, 0.95f, 0.35f, 0.95f)
                               .curve(-0.1f, 0.95f, -0.3f, 0.7f, -0.62f, 0.2f)
                               .curve(-0.7f, -0.05f, -0.35f, -0.12f, -0.16f, 0.1f);
        solid(c, glove, color);
        for (const float x : {0.2f, 0.48f})
            c.stroke(Path().move(x, -0.05f).line(x + 0.02f, 0.2f), 0.05f, kOutline, false);
    });
}

// A crane on its way to the right, its wings raised or lowered.
void craneWith(Canvas& c, const Color& color, float wing) {
    const auto limb = [&](const Path& path, float thick, const Color& inner) {
        c.stroke(path, thick + 0.1f, kOutline, false);
        c.stroke(path, thick, inner, false);
    };
    // The legs pass the outline color as the inner one too, so they come out wholly dark.
    limb(Path().move(-0.3f, 0.06f).line(-0.95f, 0.16f), 0.05f, kOutline);
    limb(Path().move(0.2f, 0).curve(0.45f, -0.06f, 0.55f, -0.14f, 0.8f, -0.12f), 0.09f, color);
    c.stroke(Path().move(0.8f, -0.12f).line(1.0f, -0.08f), 0.06f, kOutline, false);
    c.fill(Path::circle(0.8f, -0.15f, 0.06f), hex(0xd2343a));
    // Builds a wing rooted near x whose tip lies at (x - reach, wing). With x = 0, reach = 0.3 and
    // wing = -0.85 it sweeps from (0.2, 0) to the tip at (-0.3, -0.85) and back to (-0.22, 0.04).
    // The bends are shares of wing, so the shape flips by itself when wing changes sign.
    const auto feathers = [&](float x, float reach) {
        return Path()
            .move(x + 0.2f, 0)
            .quad(x + 0.1f, wing * 0.5f, x - reach, wing)
            .quad(x - 0.1f, wing * 0.35f, x - 0.22f, 0.04f);
    };
    // The far wing is darker and goes before the body; the near wing follows the body and overlaps
    // it.
    solid(c, feathers(0.12f, 0.05f), lighter(color, -0.15f));
    solid(c, Path::circle(-0.05f, 0.02f, 0.34f, 0.13f), color);
    solid(c, feathers(0, 0.3f), color);
    // The dark tip starts at x = -0.3, the tip of the near wing drawn just above. It has to follow
    // if that call's arguments change.
    c.fill(Path().move(-0.3f, wing).line(-0.12f, wing * 0.62f).line(-0.2f, wing * 0.5f), kOutline);
}

// Since y grows downward, a negative wing is raised and the positive one used for gliding is
// lowered.
void crane(Canvas& c, const Color& color) { craneWith(c, color, -0.85f); }
void gliding(Canvas& c, const Color& color) { craneWith(c, color, 0.5f); }

// Has the same name as the table for goods, which works because each sits in its own unnamed
// namespace. The painters cannot be reached by name from other files, so a new one is of use
// outside only once it has a row here.
const AddMarks marks{{"crane", crane, hex(0xf7f4ea)},
                     {"gliding", gliding, hex(0xf7f4ea)},
                     {"cross", cross, hex(0xf6e0b0)},
                     {"plus", plus, hex(0xf6e0b0)},
                     {"minus", minus, hex(0xf6e0b0)},
                     {"head", head, hex(0xe8b64c)},
                     {"key", key, dye::gold},
                     {"lock", lock, dye::gold},
                     {"gear", gear, hex(0xc2a36a)},
                     {"fire", fire, hex(0xe0521c)},
                     {"water", water, hex(0x3d86c6)},
                     {"wind", wind, hex(0x8fc9b8)},
                     {"thunder", thunder, hex(0xf6c83a)},
                     {"heart", heart, hex(0xd2343a)},
                     {"star", starMark, hex(0xf2b134)},
                     {"sun", sun, hex(0xf2a32c)},
                     {"moon", moon, hex(0xf0dc9c)},
                     {"cloud", cloud, hex(0xb9c6cf)},
                     {"rain", rain, hex(0x5f9fd0)},
                     {"snow", snow, hex(0xa9d4ee)},
                     {"speech", speech, hex(0xe8d9b8)},
                     {"eye", eye, dye::jade},
                     {"speaker", speaker, hex(0xe0c07a)},
                     {"music", music, hex(0xe0c07a)},
                     {"search", searchMark, dye::gold},
                     {"check", check, hex(0x6fd07f)},
                     {"arrow", arrow, hex(0xe8b64c)},
                     {"back", back, hex(0xf6e0b0)},
                     {"refresh", refresh, hex(0xf0cf86)},
                     {"question", question, hex(0xf6e0b0)},
                     {"exclaim", exclaim, hex(0xf2c14a)},
                     {"menu", menu, hex(0xf6e0b0)},
                     {"hand", hand, hex(0xf3d2a8)}};

} // namespace
