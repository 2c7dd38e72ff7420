// What the screens are built of: panels, buttons, tabs, frames, bars and marks.

#include <algorithm>
#include <cmath>
#include <sstream>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// Paints the pieces that the screens are put together from. Each painter lays itself out from the
// canvas size, reads its colours, texts and switches from the picture by name, and falls back on a
// default given beside the name. Painters work from back to front, so the order of their calls
// decides what covers what. Metal, corner frets and quality colours are shared helpers, and the
// table at the end ties names to painters. The order of the states below matters, because buttons
// compare the index: 1 is pressed, 2 is greyed.
const std::vector<std::string> kStates = {"normal", "down", "off"};

// The shine is spread between two heights of the canvas, not of the shape. Callers therefore pass
// the shape's own top and bottom; a wider span would show only part of the gradient.
Paint metal(float top, float bottom) {
    return Paint::linear({0, top}, {0, bottom},
                         {{0, dye::shine}, {0.35f, dye::gold}, {0.6f, dye::bronze}, {1, lighter(dye::gold, 0.15f)}});
}

// A fret in each corner, small enough to stay whole in a nine-slice picture.
void frets(Canvas& canvas, float x, float y, float w, float h, float size, const Paint& paint) {
    // One fret in a square of side 1, with its outer corner at the origin, so that scaling by a
    // negative size mirrors it into the other corners.
    const std::vector<Point> fret = {{0, 1}, {0, 0}, {1, 0}, {1, 0.62f}, {0.4f, 0.62f}, {0.4f, 0.36f}, {0.7f, 0.36f}};
    for (int corner = 0; corner < 4; ++corner) {
        // The low bit of the corner means right, the high bit means below. Corner 3 starts at x +
        // w, y + h and is drawn with both scales negative, so it grows back inwards.
        const float sx = corner % 2 ? -1 : 1, sy = corner / 2 ? -1 : 1;
        canvas.placed(corner % 2 ? x + w : x, corner / 2 ? y + h : y, size * sx, size * sy, 0,
                      [&] { canvas.stroke(Path::polygon(fret), 0.15f, paint, false); });
    }
}

// The headings of a grid's columns, parted by blanks, in a panel's title band.
void paintHeadings(Canvas& canvas, const Picture& picture, float y) {
    // Blanks part the headings, so a single heading cannot hold one.
    std::istringstream words(picture.text("columns"));
    // The middle of the first heading; each further one lies a step to the right. With first 40
    // and step 60 they stand at 40, 100 and 160, and without a step all share one place.
    float x = picture.value("first", 0);
    for (std::string word; words >> word; x += picture.value("step", 0))
        paintCaption(canvas, word, x, y, 12, CaptionLook::Cream);
}

// A body, then an optional title band, an optional caption, the outer edge, and on larger panels
// an inner line with frets. The edge comes after the band and the fill, so that it covers their
// borders.
void paintPanel(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::ink), edge = picture.color("edge", dye::gold);
    // The margin m is a twelfth of the shorter side, at most 4: a side of 24 gives 2, and from 48
    // on it stays at 4. It keeps room for the edge and the shadow.
    const float alpha = picture.value("alpha", 1), head = picture.value("head", 0),
                m = std::min(4.0f, std::min(w, h) / 12);
    const Path body = Path::box(m, m, w - 2 * m, h - 2 * m, 5);
    // A translucent panel gets no shadow, since the shadow would show through the body and darken
    // it.
    if (alpha >= 1) canvas.shadow(body, 0, 1, m, Color{0, 0, 0, 0.7f});
    canvas.fill(
        body,
        Paint::down(0, h, lighter(color, 0.09f).faded(alpha), lighter(color, -0.12f).faded(alpha)).grain(0.05f, 5, 8));
    canvas.innerShadow(body, 0, 0, 9, Color{0, 0, 0, 0.45f});
    if (head > 0) {
        // The band starts at m + 3 and is head - m high, so it ends at head + 3 whatever the
        // margin is. The line below it at head + 4 relies on that.
        const Path band = Path::box(m + 3, m + 3, w - 2 * m - 6, head - m, 3);
        canvas.fill(
            band,
            Paint::linear({0, 0}, {w, 0}, {{0, dye::wine}, {0.5f, dye::lacquer}, {1, dye::wine}}).grain(0.08f, 6, 3));
        canvas.stroke(Path().move(m + 6, head + 4).line(w - m - 6, head + 4), 1.4f,
                      Paint::linear({0, 0}, {w, 0}, {{0, edge.faded(0.2f)}, {0.5f, dye::shine}, {1, edge.faded(0.2f)}}),
                      false);
        // Headings need a title band: without a head they are not painted. With a head of 40 and a
        // margin of 4 the band runs from 7 to 43, and 0.62 of the head, 24.8, is about its middle.
        paintHeadings(canvas, picture, head * 0.62f);
    }
    if (picture.has("text"))
        paintCaption(canvas, picture.text("text"), w / 2, h * 0.42f, picture.value("size", 20), CaptionLook::Cream);
    // The dark stroke is twice as wide as the coloured one laid on it, which leaves a dark line of
    // 0.75 on either side.
    canvas.stroke(Path::box(m, m, w - 2 * m, h - 2 * m, 5), 3, Color{0.05f, 0.03f, 0.02f, 1});
    canvas.stroke(Path::box(m, m, w - 2 * m, h - 2 * m, 5), 1.5f, edge);
    // Below 60 on either side there is no room for the inner line and the frets.
    if (std::min(w, h) < 60) return;
    const float in = m + 5;
    canvas.stroke(Path::box(in, in, w - 2 * in, h - 2 * in, 2), 1, edge.faded(0.4f));
    if (picture.value("frets", 1) != 0) frets(canvas, in, in, w - 2 * in, h - 2 * in, 14, edge);
}

// Paper with a worn edge, for letters, talk and lists on light ground.
void paintSheet(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::paper);
    // One more is left free below than above, because the shadow falls 2 downwards.
    const Path body = Path::box(3, 3, w - 6, h - 7, 4);
    canvas.shadow(body, 0, 2, 3, Color{0, 0, 0, 0.6f});
    canvas.fill(body, Paint::down(0, h, lighter(color, 0.12f), lighter(color, -0.06f)).grain(0.1f, 14, 5));
    canvas.innerShadow(body, 0, 0, 12, dye::wood.faded(0.55f));
    canvas.stroke(body, 1.3f, dye::bronze);
    if (std::min(w, h) < 60) return;
    // The inner line keeps 6 from the paper's edge on all sides; the height loses 19 rather than
    // 18 to match the body's larger gap below. The frets use the same box.
    canvas.stroke(Path::box(9, 9, w - 18, h - 19, 2), 1, dye::bronze.faded(0.5f));
    frets(canvas, 9, 9, w - 18, h - 19, 12, dye::bronze.faded(0.8f));
}

// A scroll with its two rods, opened to the picture's size.
void paintScroll(Canvas& canvas, const Picture& picture) {
    // The rods take an eighth of the width each, at most 18, which is reached at a width of 144.
    const float w = float(canvas.width), h = float(canvas.height), rod = std::min(18.0f, w / 8);
    // The paper reaches under the rods by a fifth of their width, 3.6 for a rod of 18, so that no
    // gap opens between them.
    const Path paper = Path::box(rod * 0.8f, h * 0.05f, w - rod * 1.6f, h * 0.9f);
    canvas.shadow(paper, 0, 3, 5, Color{0, 0, 0, 0.6f});
    canvas.fill(paper, Paint(picture.color("color", dye::paper)).grain(0.12f, 18, 9));
    canvas.innerShadow(paper, 0, 0, 16, dye::wood.faded(0.6f));
    canvas.stroke(Path::box(rod + 8, h * 0.05f + 8, w - 2 * rod - 16, h * 0.9f - 16), 1, dye::bronze.faded(0.6f));
    // The rods are painted after the paper because they must cover its ends.
    for (const float x : {0.0f, w - rod}) {
        const Path roll = Path::box(x + 1, 4, rod - 2, h - 8, 4);
        canvas.fill(roll, Paint::linear(
                              {x, 0}, {x + rod, 0},
                              {{0, dye::wine}, {0.35f, lighter(dye::lacquer, 0.25f)}, {1, lighter(dye::wine, -0.4f)}}));
        // A metal cap 9 high on both ends of the rod. Each gets its own metal span, so both show
        // the full shine.
        for (const float y : {0.0f, h - 9}) canvas.fill(Path::box(x, y, rod, 9, 3), metal(y, y + 9));
    }
}

// A plain area: colour, corner, an edge line; the base of rows and dimmers.
void paintPlain(Canvas& canvas, const Picture& picture) {
    // The setting "free" keeps a stretch at the right unpainted. On a canvas 200 wide, 20 free
    // leaves an area of 180, and the text is centred in that, at 90.
    const float w = float(canvas.width) - picture.value("free", 0), h = float(canvas.height),
                alpha = picture.value("alpha", 1);
    const Color color = picture.color("color", dye::white);
    // Without "to" both ends of the gradient are the same, which gives a flat colour.
    const Color last = picture.color("to", color);
    // Naming an edge colour is also what switches the line on. The body then shrinks by 1 on each
    // side, so that the usual line, reaching 0.65 outwards, is not cut off by the canvas.
    const bool lined = picture.has("edge");
    const Path body =
        Path::box(lined ? 1 : 0, lined ? 1 : 0, lined ? w - 2 : w, lined ? h - 2 : h, picture.value("corner", 0));
    // Only the ground follows alpha; the line and the text keep their full strength.
    canvas.fill(body, Paint::down(0, h, color.faded(alpha), last.faded(alpha)));
    if (lined) canvas.stroke(body, picture.value("line", 1.3f), picture.color("edge", dye::gold));
    const std::string text = picture.text("text");
    // The text takes 0.6 of the height unless it would grow too wide. With w 66, h 40 and a text 3
    // wide at size 1, the choice is between 24 and 60 / 3 = 20, so 20. The lower bound of 1 keeps
    // the divisor away from zero.
    if (!text.empty())
        paintCaption(canvas, text, w / 2, h / 2, std::min(h * 0.6f, (w - 6) / std::max(1.0f, Path::textWidth(text, 1))),
                     CaptionLook::White);
}

// An ellipse that fills the canvas, with a line around it only when "line" is above 0.
void paintCircle(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), line = picture.value("line", 0);
    // Half the line lies outside the path, so the radius gives way by that much and 1 more. With a
    // width of 40 and a line of 4 the radius is 17, and the line ends at 19 of 20.
    const Path body = Path::circle(w / 2, h / 2, w / 2 - 1 - line / 2, h / 2 - 1 - line / 2);
    canvas.fill(body, picture.color("color", dye::white).faded(picture.value("alpha", 1)));
    if (line > 0) canvas.stroke(body, line, picture.color("edge", dye::gold));
}

// A row of a list: a dark band with a lit upper edge.
void paintRow(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::smoke);
    // Rows know only these two states; the three of the buttons do not apply here.
    const bool chosen = picture.choice("state", {"normal", "on"}) == 1;
    const Path body = Path::notched(1.5f, 1.5f, w - 3, h - 3, std::min(5.0f, h / 8));
    canvas.fill(body,
                Paint::linear({0, 0}, {w, 0}, {{0, lighter(color, 0.08f)}, {0.5f, color}, {1, lighter(color, -0.25f)}})
                    .grain(0.05f, 4, 2));
    if (chosen) canvas.innerShadow(body, 0, 0, 8, dye::shine.faded(0.8f));
    canvas.stroke(body, chosen ? 2 : 1.2f, chosen ? dye::shine : dye::bronze);
    // The lit line starts 8 from each side to stay clear of the cut corners, which end at 6.5 at
    // most.
    canvas.stroke(Path().move(8, 3.5f).line(w - 8, 3.5f), 1, dye::shine.faded(0.25f), false);
}

// A band that fades out to both sides, under titles and short messages.
void paintStrip(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::ink), none = color.faded(0),
                full = color.faded(picture.value("alpha", 0.9f));
    // The word names the side where the band vanishes: "left" is clear at the left and full from
    // the middle on.
    const int from = picture.choice("fade", {"both", "left", "right"});
    const std::vector<Paint::Stop> stops =
        from == 0   ? std::vector<Paint::Stop>{{0, none}, {0.25f, full}, {0.75f, full}, {1, none}}
        : from == 1 ? std::vector<Paint::Stop>{{0, none}, {0.5f, full}, {1, full}}
                    : std::vector<Paint::Stop>{{0, full}, {0.5f, full}, {1, none}};
    canvas.fill(Path::box(0, 0, w, h), Paint::linear({0, 0}, {w, 0}, stops));
    // Strips lower than 12 have no room for the two golden lines, and "rims" set to 0 drops them
    // on any strip.
    if (h < 12 || picture.value("rims", 1) == 0) return;
    std::vector<Paint::Stop> lines = stops;
    // The lines reuse the band's stops with 0.9 of their opacity, so they fade out at the same
    // places as the band. A full band of 0.9 gives lines of 0.81.
    for (Paint::Stop& stop : lines) stop.color = dye::gold.faded(stop.color.a * 0.9f);
    for (const float y : {1.5f, h - 1.5f})
        canvas.stroke(Path().move(0, y).line(w, y), 1.2f, Paint::linear({0, 0}, {w, 0}, lines), false);
}

// An announcement on a strip, with an icon before it.
void paintHerald(Canvas& canvas, const Picture& picture) {
    // The strip reads the same picture, so its colour, alpha, fade and rims settings work for a
    // herald too.
    paintStrip(canvas, picture);
    const std::string text = picture.text("text");
    const float size = picture.value("size", 30), y = float(canvas.height) / 2;
    float x = float(canvas.width) / 2;
    if (picture.has("icon")) {
        // The icon is 0.8 of the height, since y is half of it. It is placed from the old x before
        // the text moves right, and together they stay centred. On 400 by 50 with a text 100 wide,
        // the icon spans 126 to 166 and the text 174 to 274, both ends 74 from the middle at 200.
        const float side = y * 1.6f;
        paintMark(canvas, picture.text("icon"), x - Path::textWidth(text, size) / 2 - 4, y, side);
        x += side / 2 + 4;
    }
    paintCaption(canvas, text, x, y, size, CaptionLook::Cream);
}

// A thin line that fades over its first and last fifth. It runs along the longer side, and a
// square picture gets a level one.
void paintLine(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::gold);
    const bool upright = h > w;
    const std::vector<Paint::Stop> stops = {{0, color.faded(0)}, {0.2f, color}, {0.8f, color}, {1, color.faded(0)}};
    const Point end = upright ? Point{0, h} : Point{w, 0};
    const Path line = upright ? Path().move(w / 2, 0).line(w / 2, h) : Path().move(0, h / 2).line(w, h / 2);
    // The line is 2 thick, or less where the picture itself is thinner.
    canvas.stroke(line, std::min({2.0f, w, h}), Paint::linear({0, 0}, end, stops), false);
    // The diamond takes the whole shorter side, so it stands out only if the picture is thicker
    // than the line: 12 against 2 on a picture 200 by 12.
    if (picture.choice("middle", {"plain", "diamond"}) == 1)
        canvas.fill(Path::star(w / 2, h / 2, std::min(w, h) / 2, 4, 0.5f), metal(0, h));
}

// Two cut-cornered shapes, one inside the other: the outer is metal, the inner the coloured face,
// and the 3.5 between them are the rim. Mark and caption follow, then the greying.
void paintButton(Canvas& canvas, const Picture& picture) {
    // The foot is kept free at the bottom of the canvas; everything below is measured from the
    // shortened height.
    const float w = float(canvas.width), h = float(canvas.height) - picture.value("foot", 0);
    const int state = picture.choice("state", kStates);
    // Only the pressed state changes the colour here. The off state paints like the normal one and
    // is greyed at the end.
    const Color base = picture.color("color", dye::lacquer), color = state == 1 ? lighter(base, -0.3f) : base;
    const float notch = std::min(6.0f, h / 7);
    const Path body = Path::notched(3, 2, w - 6, h - 6, notch),
               inner = Path::notched(6.5f, 5.5f, w - 13, h - 13, notch * 0.7f);
    canvas.shadow(body, 0, 2, 2.5f, Color{0, 0, 0, 0.75f});
    // The metal spans exactly the body, from 2 to h - 4.
    canvas.fill(body, metal(2, h - 4));
    // The two stops at 0.48 and 0.52 lie so close together that the face seems to break at its
    // middle, like a gloss.
    canvas.fill(
        inner,
        Paint::linear(
            {0, 5}, {0, h - 7},
            {{0, lighter(color, 0.24f)}, {0.48f, color}, {0.52f, lighter(color, -0.12f)}, {1, lighter(color, -0.38f)}})
            .grain(0.05f, 4, 11));
    // When pressed, the shadow inside moves down, widens and darkens, so that the face looks
    // sunken.
    canvas.innerShadow(inner, 0, state == 1 ? 2 : 0, state == 1 ? 5 : 3, Color{0, 0, 0, state == 1 ? 0.8f : 0.45f});
    canvas.stroke(inner, 1, Color{0.1f, 0.04f, 0.02f, 0.9f});
    canvas.stroke(body, 1, Color{0.12f, 0.07f, 0.03f, 0.9f});
    if (picture.has("icon"))
        paintMark(canvas, picture.text("icon"), w * 0.5f, h / 2 - 1, h * picture.value("iconsize", 0.62f));
    const std::string text = picture.text("text");
    // The caption sinks by 1 with the pressed face, while the mark stays. Its size is cut to fit
    // the width less 20: on 120 by 50, a text 5 wide at size 1 gets 20 instead of 23.
    if (!text.empty())
        paintCaption(canvas, text, w / 2, h / 2 - 1 + (state == 1 ? 1 : 0),
                     std::min(picture.value("size", h * 0.46f), (w - 20) / std::max(1.0f, Path::textWidth(text, 1))),
                     CaptionLook::Cream);
    // This must come last, so that the mark and the caption turn grey along with the button.
    if (state == 2) canvas.gray();
}

// A round button of lacquer with a golden rim and a mark on it.
void paintRound(Canvas& canvas, const Picture& picture) {
    // The radius leaves 3 free, and the disc sits 1 above the middle, which gives the shadow its
    // room below.
    const float w = float(canvas.width), h = float(canvas.height), r = std::min(w, h) / 2 - 3;
    const int state = picture.choice("state", kStates);
    // Pressing shows by the darker colour alone; unlike on the flat button, neither the inner
    // shadow nor the caption moves.
    const Color base = picture.color("color", dye::lacquer), color = state == 1 ? lighter(base, -0.3f) : base;
    const Path disc = Path::circle(w / 2, h / 2 - 1, r), inner = Path::circle(w / 2, h / 2 - 1, r * 0.86f);
    canvas.shadow(disc, 0, 2, 2.5f, Color{0, 0, 0, 0.75f});
    canvas.fill(disc, metal(0, h));
    canvas.fill(inner, Paint::radial({w / 2, h * 0.3f}, r * 1.4f,
                                     {{0, lighter(color, 0.25f)}, {0.6f, color}, {1, lighter(color, -0.45f)}})
                           .grain(0.05f, 4, 11));
    canvas.innerShadow(inner, 0, 1, 3, Color{0, 0, 0, 0.6f});
    canvas.stroke(disc, 1, Color{0.12f, 0.07f, 0.03f, 0.9f});
    if (picture.has("icon"))
        paintMark(canvas, picture.text("icon"), w / 2, h / 2 - 1, r * picture.value("iconsize", 1.3f));
    // The text is sized by the radius and not fitted to its length, so it suits a sign or two. It
    // shares its middle with the mark.
    const std::string text = picture.text("text");
    if (!text.empty())
        paintCaption(canvas, text, w / 2, h / 2 - 1, picture.value("size", r * 0.9f), CaptionLook::Cream);
    if (state == 2) canvas.gray();
}

// A tab is brighter and has a metal edge when on; the caption turns upright on tall tabs.
void paintTab(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const bool on = picture.choice("state", {"off", "on"}) == 1;
    // The picture's own colour counts only while the tab is on.
    const Color color = on ? picture.color("color", dye::lacquer) : dye::smoke;
    const Path body = Path::box(2, 2, w - 4, h - 4, 6);
    canvas.fill(body, Paint::down(0, h, lighter(color, on ? 0.22f : 0.1f), lighter(color, -0.3f)).grain(0.06f, 4, 13));
    canvas.innerShadow(body, 0, 0, 5, on ? dye::shine.faded(0.35f) : Color{0, 0, 0, 0.6f});
    canvas.stroke(body, on ? 2.2f : 1.2f, on ? metal(0, h) : Paint(dye::bronze));
    const std::string text = picture.text("text");
    if (text.empty()) return;
    // A tab more than 1.4 times as high as wide carries its text along the height. At 40 by 120
    // the room is 108, so a text 6 wide at size 1 gets 18 instead of the usual 20. The same test
    // is repeated in the caption's last argument and must agree with this one.
    const float room = h > w * 1.4f ? h - 12 : w - 12;
    const float size =
        std::min(picture.value("size", std::min(w, h) * 0.5f), room / std::max(1.0f, Path::textWidth(text, 1)));
    paintCaption(canvas, text, w / 2, h / 2, size, on ? CaptionLook::Gold : CaptionLook::Faint, h > w * 1.4f);
}

// The colours of quality: none, then white, green, blue, purple, gold, red and
// the rare ones above them.
const Color kQualities[] = {hex(0x6b6258), hex(0xa9a59c), hex(0x4f9a58), hex(0x3f78b8), hex(0x8d4fb0),
                            hex(0xd98c2b), hex(0xc23a2c), hex(0x2fa9a0), hex(0xe0b93c), hex(0xd75a9b),
                            hex(0x5a62d0), hex(0xe06a2a), hex(0xb5273f), hex(0x48b37a), hex(0xf0d060)};

// An explicit "quality" goes before the picture's number. Values outside the list are held at its
// ends, so 20 gives the last colour, index 14, and a negative one the first.
Color qualityOf(const Picture& picture) {
    const int count = int(std::size(kQualities));
    return kQualities[std::clamp(int(picture.value("quality", float(picture.number))), 0, count - 1)];
}

// The ground that an item lies on; the rim of the same quality lies over it.
void paintSlot(Canvas& canvas, const Picture& picture) {
    // The margin and the corners follow the width alone, also on a picture that is not square.
    const float w = float(canvas.width), h = float(canvas.height), m = w * 0.05f;
    const Color color = qualityOf(picture);
    const Path body = Path::box(m, m, w - 2 * m, h - 2 * m, w * 0.08f);
    canvas.fill(body,
                Paint::radial(
                    {w / 2, h * 0.45f}, w * 0.75f,
                    {{0, lighter(color, 0.1f)}, {0.5f, mix(color, dye::ink, 0.45f)}, {1, mix(color, dye::ink, 0.85f)}})
                    .grain(0.08f, 5, 17));
    canvas.innerShadow(body, 0, 1, w * 0.08f, Color{0, 0, 0, 0.6f});
}

// Only the border is painted and the middle stays open, so that the item beneath can be seen. At a
// width of 100 the rim covers 2.75 to 8.25 and so hides the slot's edge at 5.
void paintRim(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), m = w * 0.055f, thick = std::max(2.0f, w * 0.055f);
    const Color color = qualityOf(picture);
    const Path body = Path::box(m, m, w - 2 * m, h - 2 * m, w * 0.09f);
    // The badge gives the width of a dark disc in the upper left corner. It is painted first, so
    // that the rim runs over it.
    if (const float badge = picture.value("badge", 0); badge > 0)
        canvas.fill(Path::circle(w / 6, h * 0.14f, badge / 2), Color{0, 0, 0, 0.6f});
    canvas.stroke(body, thick + 2, Color{0.07f, 0.05f, 0.03f, 1});
    canvas.stroke(
        body, thick,
        Paint::linear(
            {0, 0}, {w, h},
            {{0, lighter(color, 0.65f)}, {0.3f, color}, {0.7f, lighter(color, -0.35f)}, {1, lighter(color, 0.3f)}}));
    canvas.stroke(
        Path::box(m + thick * 0.8f, m + thick * 0.8f, w - 2 * m - thick * 1.6f, h - 2 * m - thick * 1.6f, w * 0.06f), 1,
        Color{0, 0, 0, 0.55f});
    // Four studs on the corners of the rim, counted as in the frets: the low bit is right, the
    // high bit is below.
    for (int i = 0; i < 4; ++i) {
        const Path stud = Path::star(i % 2 ? w - m : m, i / 2 ? h - m : m, w * 0.07f, 4, 0.55f);
        // Upper and lower studs get separate metal spans of three margins, so that each shows the
        // whole shine and not a sliver of it.
        canvas.fill(stud, metal(i / 2 ? h - 3 * m : 0, i / 2 ? h : 3 * m));
        canvas.stroke(stud, 0.8f, Color{0.1f, 0.06f, 0.03f, 1});
    }
}

// The shine around what is chosen.
void paintChosen(Canvas& canvas, const Picture& picture) {
    // The margin is as large as half the widest stroke, so the glow ends just at the canvas edge:
    // from a width of 60 on, the margin is 6 and the stroke 12.
    const float w = float(canvas.width), h = float(canvas.height), corner = picture.value("corner", 8),
                m = std::min(6.0f, w / 10);
    const Color color = picture.color("color", dye::shine);
    const Path body = Path::box(m, m, w - 2 * m, h - 2 * m, corner);
    // Three faint strokes, each narrower than the last, lie on top of one another, so the glow
    // grows stronger towards the line.
    for (const float width : {m * 2, m * 1.4f, m * 0.9f}) canvas.stroke(body, width, color.faded(0.2f));
    canvas.stroke(body, std::max(1.5f, m * 0.4f), lighter(color, 0.4f));
}

// The badge of an item's class: up to seven stars, then their number between two.
void paintStars(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    // The same precedence as for the quality colours, but without an upper limit, because high
    // grades are written as digits.
    const int grade = int(picture.value("quality", float(picture.number)));
    const bool isNumbered = grade > 7;
    // Above seven there are three places: star, number, star. A grade of zero or less still shows
    // one star.
    const int count = isNumbered ? 3 : std::max(grade, 1);
    const Color color = isNumbered ? hex(0xff5a48) : hex(0xf6b52e), edge = hex(0x2c1608);
    // The height sets the distance until the stars would outgrow the width. On 100 by 20, five
    // stars stand 17.2 apart; seven would need more than 100 and move together to 14.3.
    const float step = std::min(h * (isNumbered ? 1.05f : 0.86f), w / float(count));
    const float size = std::min(h * 0.5f, step * 0.62f);
    for (int i = 0; i < count; ++i) {
        // Counting from the middle of the row keeps it centred: five stars lie at -2 to 2 steps
        // from w / 2.
        const float x = w / 2 + (float(i) - float(count - 1) / 2) * step;
        if (isNumbered && i == 1) {
            const std::string digits = std::to_string(grade);
            const Path number = Path::text(digits, x - Path::textWidth(digits, h) / 2, h * 0.87f, h);
            canvas.stroke(number, 3, edge);
            canvas.fill(number, dye::shine);
            continue;
        }
        // A larger dark star under a smaller bright one serves as the outline.
        canvas.fill(Path::star(x, h / 2, size * 1.12f), edge);
        canvas.fill(Path::star(x, h / 2, size * 0.86f),
                    Paint::down(h / 2 - size, h / 2 + size, lighter(color, 0.65f), color));
    }
}

// A turning ring for waiting: a tail that fades behind its head.
void paintRing(Canvas& canvas, const Picture& picture) {
    const float x = float(canvas.width) / 2, y = float(canvas.height) / 2, r = std::min(x, y) * 0.82f;
    const Color color = picture.color("color", dye::shine);
    for (int i = 0; i < 60; ++i) {
        // Sixty discs, 0.0925 radians apart, grow from 0.03 to nearly 0.12 of the radius. The
        // opacity is the square of the share, so the tail thins out quickly.
        const float turn = float(i) * 0.0925f, share = float(i) / 60;
        canvas.fill(Path::circle(x + r * std::cos(turn), y + r * std::sin(turn), r * (0.03f + 0.09f * share)),
                    color.faded(share * share));
    }
    // The head sits one step after the last disc: 60 * 0.0925 = 5.55. Change the count or the step
    // and this angle must follow. The rest of the circle, about 42 degrees, stays empty.
    canvas.placed(x + r * std::cos(5.55f), y + r * std::sin(5.55f), 1, 1, 0,
                  [&] { canvas.glow(0, 0, r * 0.24f, r * 0.24f, lighter(color, 0.6f)); });
}

// The round frame of a player's face, richer with its number; the middle stays open.
void paintMedal(Canvas& canvas, const Picture& picture) {
    const float x = float(canvas.width) / 2, y = float(canvas.height) / 2, r = std::min(x, y) * 0.85f;
    const int grade = std::max(1, picture.number);
    // Runs through the colours 1 to 13 and starts over, leaving out the first and the last of the
    // list: number 13 takes index 13, number 14 index 1 again.
    const Color color = kQualities[size_t(1 + (grade - 1) % 13)];
    // The rays come in fours: numbers 1, 2 and 3 have 4, 8 and 12, and number 4 has none. With
    // none the loop is not entered, so the division by their count is never by zero.
    for (int i = 0; i < grade % 4 * 4; ++i)
        canvas.placed(x, y, 1, 1, 360.0f * float(i) / float(grade % 4 * 4), [&] {
            // The tips reach 1.16 r, just inside the canvas because r is 0.85 of half its side.
            // The ring painted next covers their feet.
            const Path ray = Path::polygon({{-r * 0.13f, -r * 0.98f}, {0, -r * 1.16f}, {r * 0.13f, -r * 0.98f}});
            canvas.stroke(ray, 2, hex(0x22150c));
            canvas.fill(ray, dye::gold);
        });
    canvas.stroke(Path::circle(x, y, r * 0.95f), r * 0.19f, hex(0x22150c));
    canvas.stroke(
        Path::circle(x, y, r * 0.95f), r * 0.14f,
        Paint::linear(
            {x - r, y - r}, {x + r, y + r},
            {{0, lighter(color, 0.65f)}, {0.4f, color}, {0.7f, lighter(color, -0.4f)}, {1, lighter(color, 0.3f)}}));
    canvas.stroke(Path::circle(x, y, r * 1.02f), 1.2f, dye::shine);
    // Four studs on the ring, halfway between the axes, a quarter turn apart.
    for (int i = 0; i < 4; ++i) {
        const float turn = 0.7854f + 1.5708f * float(i);
        canvas.fill(Path::circle(x + r * 0.95f * std::cos(turn), y + r * 0.95f * std::sin(turn), r * 0.09f),
                    dye::shine);
    }
}

// A guild's badge: an emblem on a pennant, both following from the number.
void paintBanner(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const char* const emblems[] = {"tally", "horse", "sword", "shield", "crown", "flag",
                                   "fan",   "bow",   "fire",  "cup",    "sun",   "moon"};
    const Color colors[] = {dye::lacquer, dye::sky, dye::pine, dye::plum, dye::bronze, dye::wine};
    // Numbers count from 1, and anything lower is treated as 1. With 6 colours and 12 emblems the
    // pairs repeat after 12: number 7 has the first colour again but the seventh emblem, and
    // number 13 equals number 1.
    const int number = std::max(0, picture.number - 1);
    const Color color = picture.color("color", colors[number % 6]);
    const Path cloth = Path()
                           .move(w * 0.12f, h * 0.06f)
                           .line(w * 0.88f, h * 0.06f)
                           .line(w * 0.88f, h * 0.72f)
                           .quad(w * 0.7f, h * 0.82f, w * 0.5f, h * 0.96f)
                           .quad(w * 0.3f, h * 0.82f, w * 0.12f, h * 0.72f);
    canvas.stroke(cloth, w * 0.09f, hex(0x22150c));
    canvas.fill(cloth,
                Paint::linear({0, 0}, {w, h}, {{0, lighter(color, 0.3f)}, {0.5f, color}, {1, lighter(color, -0.45f)}})
                    .grain(0.08f, 4, 3));
    canvas.stroke(cloth, w * 0.045f, metal(0, h));
    // The picture may name its own mark under "of", as it may its colour; the number only supplies
    // the defaults.
    paintMark(canvas, picture.text("of", emblems[number % 12]), w / 2, h * 0.45f, w * 0.62f);
}

// The dark groove behind a bar. Its corner has the same default as the bar's, half the height, so
// the two match when neither sets one.
void paintTrough(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), corner = picture.value("corner", h / 2);
    const Path body = Path::box(0.8f, 0.8f, w - 1.6f, h - 1.6f, corner);
    canvas.fill(body, Paint::down(0, h, Color{0.04f, 0.03f, 0.02f, 1}, hex(0x332a22)));
    canvas.innerShadow(body, 0, 1, 2, Color{0, 0, 0, 0.8f});
    // Thin troughs get a thinner line, so that it does not fill them: a height of 6 gives 1.
    canvas.stroke(body, std::min(1.4f, h / 6), picture.color("edge", dye::bronze));
}

// The five by five cells on which a formation stands.
void paintBoard(Canvas& canvas, const Picture& picture) {
    const int cells = int(picture.value("cells", 5));
    // The cells need not be whole pixels: a width of 203 gives five cells of 40.6, and nothing is
    // left over at the edge.
    const float w = float(canvas.width), h = float(canvas.height), cellW = w / cells, cellH = h / cells;
    canvas.fill(Path::box(0, 0, w, h), hex(0x1d1813));
    for (int x = 0; x < cells; ++x)
        for (int y = 0; y < cells; ++y)
            canvas.fill(Path::box(x * cellW + 1, y * cellH + 1, cellW - 2, cellH - 2, cellW / 12),
                        hex((x + y) % 2 ? 0x4a3f30 : 0x574a38));
    canvas.stroke(Path::box(0.7f, 0.7f, w - 1.4f, h - 1.4f), 1.4f, dye::bronze);
}

// The filling of a bar, painted over the whole canvas without margin or outline; the brightest
// band lies at 0.3 of the height.
void paintBar(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height), corner = picture.value("corner", h / 2);
    const Color color = picture.color("color", dye::jade);
    const Path body = Path::box(0, 0, w, h, corner);
    canvas.fill(
        body,
        Paint::linear(
            {0, 0}, {0, h},
            {{0, lighter(color, 0.1f)}, {0.3f, lighter(color, 0.2f)}, {0.45f, color}, {1, lighter(color, -0.35f)}}));
}

// A red dot with a golden rim, which is the larger disc showing around the smaller one. A short
// text may stand on it.
void paintPoint(Canvas& canvas, const Picture& picture) {
    const float r = float(std::min(canvas.width, canvas.height)) / 2 - 1;
    const float x = float(canvas.width) / 2, y = float(canvas.height) / 2;
    canvas.fill(Path::circle(x, y, r), dye::shine);
    canvas.fill(
        Path::circle(x, y, r * 0.82f),
        Paint::radial({x, y - r * 0.4f}, r * 1.3f, {{0, hex(0xff6a55)}, {0.6f, hex(0xd81e16)}, {1, hex(0x8e0d0b)}}));
    const std::string text = picture.text("text");
    if (!text.empty()) paintCaption(canvas, text, x, y, r * 1.2f, CaptionLook::Cream);
}

// The box and its mark can be made as separate pictures or as one. All use the same measures, so a
// mark laid over a box fits it.
void paintCheck(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const int part = picture.choice("part", {"box", "mark", "both"});
    const Path body = Path::box(w * 0.08f, h * 0.08f, w * 0.84f, h * 0.84f, w * 0.14f);
    if (part != 1) {
        canvas.fill(body, Paint::down(0, h, hex(0x15100c), hex(0x3d3228)));
        canvas.stroke(body, std::max(1.3f, w * 0.06f), metal(0, h));
    }
    if (part != 0) paintMark(canvas, "check", w / 2, h / 2, w * 0.8f);
}

void paintKnob(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    // A picture more than 1.5 times as long as wide, either way, becomes a plain golden thumb, 12
    // by 40 for example. Its colour setting is not read.
    if (h > w * 1.5f || w > h * 1.5f) {
        const Path thumb = Path::box(1, 1, w - 2, h - 2, std::min(w, h) / 2);
        // The gradient runs across the short side, so that the thumb looks round along its length.
        canvas.fill(thumb, Paint::linear({0, 0}, w > h ? Point{0, h} : Point{w, 0},
                                         {{0, dye::shine}, {0.4f, dye::gold}, {1, dye::bronze}}));
        canvas.stroke(thumb, 1, Color{0.1f, 0.06f, 0.03f, 0.9f});
        return;
    }
    const float r = std::min(w, h) / 2 - 2;
    const Color color = picture.color("color", dye::jade);
    canvas.shadow(Path::circle(w / 2, h / 2, r), 0, 1, 2, Color{0, 0, 0, 0.7f});
    canvas.fill(Path::circle(w / 2, h / 2, r), metal(0, h));
    // The light's centre lies up and to the left of the middle, which makes the disc look like a
    // ball.
    canvas.fill(Path::circle(w / 2, h / 2, r * 0.72f),
                Paint::radial({w * 0.42f, h * 0.35f}, r,
                              {{0, lighter(color, 0.6f)}, {0.5f, color}, {1, lighter(color, -0.4f)}}));
}

// Light behind rewards and titles: a halo, or one with rays.
void paintGlow(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::shine);
    const int rays = int(picture.value("rays", 0));
    // With rays the halo is a little weaker, so that they stand out against it.
    canvas.glow(w / 2, h / 2, w / 2, h / 2, color.faded(rays ? 0.75f : 0.95f));
    const float reach = std::min(w, h) / 2;
    for (int i = 0; i < rays; ++i) {
        // Every other ray is half as wide. An even count keeps the alternation whole; with an odd
        // one the first and the last are both wide and lie side by side.
        const float wide = i % 2 ? 0.5f : 1;
        canvas.placed(w / 2, h / 2, reach, reach, 360.0f * float(i) / float(rays), [&] {
            // Inside the placed block 1 means the full reach. With 8 rays, a wide one spans 0.275
            // to either side at its far end, a narrow one half of that. The paint fades to nothing
            // at 1, so no cut end shows.
            const float side = 2.2f / float(rays) * wide;
            canvas.fill(
                Path::polygon({{0, 0}, {side, -1}, {-side, -1}}),
                Paint::radial({0, 0}, 1, {{0, color.faded(0.65f)}, {0.7f, color.faded(0.25f)}, {1, color.faded(0)}}));
        });
    }
    // The bright core goes on last, over the point where all the rays meet.
    canvas.glow(w / 2, h / 2, w / 5, h / 5, lighter(color, 0.7f).faded(0.9f));
}

// The painters are hidden in this unnamed namespace, so a new one needs an entry here to be
// reached by its name. Helpers such as the frets and the headings are called directly and have
// none.
const AddKinds frames{
    {"panel", paintPanel},   {"sheet", paintSheet},   {"scroll", paintScroll}, {"plain", paintPlain},
    {"circle", paintCircle}, {"row", paintRow},       {"strip", paintStrip},   {"herald", paintHerald},
    {"line", paintLine},     {"button", paintButton}, {"round", paintRound},   {"tab", paintTab},
    {"slot", paintSlot},     {"rim", paintRim},       {"chosen", paintChosen}, {"trough", paintTrough},
    {"bar", paintBar},       {"point", paintPoint},   {"check", paintCheck},   {"knob", paintKnob},
    {"glow", paintGlow},     {"stars", paintStars},   {"ring", paintRing},     {"medal", paintMedal},
    {"banner", paintBanner}, {"board", paintBoard},
};

} // namespace
