// What the battle screen lays over single cells of the map, 60 x 60 each.

#include <algorithm>
#include <cmath>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// A tinted cell: where one may go, strike or aim.
void paintCell(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height);
    const Color color = picture.color("color", dye::sky);
    const int look = picture.choice("look", {"area", "corners", "target"});
    if (look == 0) {
        canvas.fill(Path::box(1.5f, 1.5f, w - 3, h - 3, 3),
                    Paint::radial({w / 2, h / 2}, w * 0.7f, {{0, color.faded(0.38f)}, {1, color.faded(0.66f)}}));
        canvas.stroke(Path::box(2, 2, w - 4, h - 4, 3), 1.6f, lighter(color, 0.45f).faded(0.85f));
        return;
    }
    for (int i = 0; i < 4; ++i)
        canvas.placed(i % 2 ? w : 0, i / 2 ? h : 0, i % 2 ? -1 : 1, i / 2 ? -1 : 1, 0, [&] {
            const Path corner = Path().move(3.5f, h * 0.32f).line(3.5f, 3.5f).line(w * 0.32f, 3.5f);
            canvas.stroke(corner, 6, Color{0.1f, 0.06f, 0.03f, 0.85f}, false);
            canvas.stroke(corner, 3.2f, lighter(color, 0.25f), false);
        });
    if (look == 2) canvas.fill(Path::box(3, 3, w - 6, h - 6, 3), color.faded(0.28f));
}

// Fog, thinner towards the sides that can be seen. The game's code for a cell
// says which of its neighbours lie in fog: above, below, left, right.
void paintFog(Canvas& canvas, const Picture& picture) {
    static const char* const covered[] = {"",    "DR", "DLR", "DL", "UDR", "UDLR", "UDL", "UR",
                                          "ULR", "UL", "",    "D",  "L",   "U",    "R"};
    const std::string sides = covered[std::clamp(picture.number, 0, 14)];
    const float w = float(canvas.width), h = float(canvas.height);
    const auto clear = [&](char side, float away) {
        return sides.find(side) == std::string::npos ? std::clamp(away / 22, 0.0f, 1.0f) : 1.0f;
    };
    canvas.shade([&](float x, float y) {
        // The waves end where they began, so that cells join without a seam.
        const float wave = std::sin(x / w * 6.2832f) * std::sin(y / h * 6.2832f) * 3;
        const float cover =
            clear('U', y + wave) * clear('D', h - y + wave) * clear('L', x - wave) * clear('R', w - x - wave);
        // Whoever stands in it must not shine through.
        const float drift = std::sin(y / h * 6.2832f + 1.4f * std::sin(x / w * 6.2832f));
        return mix(hex(0x39404c), hex(0x3f4653), 0.5f + drift / 2).faded(cover * cover * (3 - 2 * cover));
    });
}

// Where the ground hides a figure's feet: grass, leaves, snow, water. It is centred on the
// cell, and hides his shadow below the cell too.
void paintCover(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), h = float(canvas.height + 60) / 2;
    const int kind = picture.choice("of", {"grass", "woods", "snow", "water"});
    const float tall[] = {7, 12, 6, 11};
    const Color solid{0, 0, 0, 1};
    canvas.fill(Path::box(0, h - tall[kind] * 0.55f, w, h), solid);
    Chance chance(uint32_t(kind) + 3);
    if (kind < 2)
        for (int i = 0; i < 30; ++i) {
            const float x = chance.between(0, w);
            canvas.brush({{x, h}, {x + chance.between(-2, 2), h - tall[kind] * chance.between(0.7f, 1.3f)}}, 4, 3, 0.6f,
                         solid);
        }
    else
        for (int i = 0; i < 7; ++i)
            canvas.fill(Path::circle(float(i) * w / 6, h - tall[kind] * 0.4f, w / 9, tall[kind] * 0.5f), solid);
}

// The boat that carries a figure over deep water. Its near side is painted over
// the figure, and "hides" gives the shape of that side alone.
void paintBoat(Canvas& canvas, const Picture& picture) {
    const int side = picture.choice("side", {"down", "up", "left"});
    const bool hides = picture.choice("part", {"boat", "hides"}) == 1;
    const float sway = picture.choice("phase", {"1", "2"}) ? 1.5f : 0;
    const float w = float(canvas.width), h = float(canvas.height), middle = h * 0.8f + sway;
    const Path hull = side == 2 ? Path()
                                      .move(w * 0.04f, middle - 9)
                                      .quad(w / 2, middle + 6, w * 0.97f, middle - 7)
                                      .line(w * 0.84f, middle + 9)
                                      .quad(w / 2, middle + 13, w * 0.14f, middle + 9)
                                : Path()
                                      .move(w * 0.2f, middle - 8)
                                      .quad(w / 2, middle + 2, w * 0.8f, middle - 8)
                                      .quad(w * 0.76f, middle + 8, w / 2, middle + (side == 0 ? 12 : 9))
                                      .quad(w * 0.24f, middle + 8, w * 0.2f, middle - 8);
    if (hides) return canvas.fill(hull, Color{0, 0, 0, 1});
    canvas.stroke(hull, 3, hex(0x24160f));
    canvas.fill(hull, Paint::down(middle - 9, middle + 12, hex(0xb07a45), hex(0x5f3c20)));
    canvas.stroke(Path().move(w * 0.16f, middle + 3).quad(w / 2, middle + 8, w * 0.84f, middle + 3), 1.3f,
                  hex(0x3d2615), false);
    for (const float x : {0.08f, 0.72f})
        canvas.brush({{w * x, middle + 11}, {w * (x + 0.1f), middle + 13}, {w * (x + 0.2f), middle + 11}}, 0.6f, 2.2f,
                     0.6f, Color{1, 1, 1, 0.75f});
}

// A cell that burns, floods or smokes; the number moves it on.
void paintBlaze(Canvas& canvas, const Picture& picture) {
    const int kind = picture.choice("of", {"fire", "water", "poison"});
    const float w = float(canvas.width), h = float(canvas.height), step = float(picture.number % 4);
    canvas.placed(w / 2, h * 0.86f, w / 60, h / 60, 0, [&] {
        canvas.glow(0, -10, 30, 26,
                    (kind == 0   ? hex(0xff8a2a)
                     : kind == 1 ? hex(0x4a9fe0)
                                 : hex(0x7fb03a))
                        .faded(0.45f));
        for (int i = 0; i < 5; ++i) {
            const float x = (float(i) - 2) * 10, beat = std::sin(step * 1.571f + float(i) * 2.1f),
                        tall = 25 + beat * 7 - std::abs(float(i) - 2) * 4, lean = beat * 3;
            if (kind == 0) {
                const Path flame = Path()
                                       .move(x - 8, 0)
                                       .curve(x - 11, -tall * 0.45f, x - 2 + lean, -tall * 0.5f, x + lean, -tall)
                                       .curve(x + 4 + lean, -tall * 0.5f, x + 11, -tall * 0.4f, x + 8, 0);
                canvas.fill(flame, Paint::down(-tall, 0, hex(0xd63c18), hex(0xffb52e)));
                canvas.glow(x, -5, 5, 8, hex(0xfff2a8));
            } else if (kind == 1) {
                canvas.brush({{x - 10, -4 + beat * 3}, {x, -12 + beat * 3}, {x + 10, -4 + beat * 3}}, 2, 7, 2,
                             i % 2 ? hex(0x2f7fc0) : hex(0x8fd0f0));
            } else {
                canvas.glow(x + lean, -tall * 0.7f, 13, 12, hex(0x6d9a2f, 0.75f));
                canvas.fill(Path::circle(x * 1.1f, -tall + 4, 2.6f + beat), hex(0xcfe68a, 0.8f));
            }
        }
    });
}

// The talk window: three lines of light text on lacquer, under a paper tab for the speaker's
// name. The tab lies left of the middle; the game mirrors the picture for the other side.
void paintTalk(Canvas& canvas, const Picture&) {
    const float w = float(canvas.width), h = float(canvas.height), top = h - 103;
    const Path tab = Path::box(91, 2, 140, 30, 6), body = Path::box(1.5f, top, w - 3, 101.5f, 8);
    canvas.fill(body, Paint::down(top, h, dye::smoke.faded(0.96f), dye::ink.faded(0.96f)));
    canvas.stroke(body, 2, dye::gold);
    canvas.fill(tab, Paint::down(2, 32, dye::paper, dye::straw));
    canvas.stroke(tab, 2, dye::bronze);
}

// A band of paper for a line of any length: its two rolled ends, and a slice of its middle.
void paintRibbon(Canvas& canvas, const Picture& picture) {
    const int part = picture.choice("part", {"middle", "left", "right"});
    const float w = float(canvas.width), h = float(canvas.height);
    const Path paper = Path::box(part == 1 ? 6 : -9, 5, part ? w + 3 : w + 18, h - 10);
    canvas.fill(paper, Paint::down(5, h - 5, dye::paper, dye::straw));
    canvas.stroke(paper, 2, dye::bronze);
    if (part == 0) return;
    const Path rod = Path::box(part == 1 ? 1 : w - 11, 1, 10, h - 2, 4);
    canvas.fill(rod, Paint::down(0, h, dye::lacquer, dye::wine));
    canvas.stroke(rod, 1.2f, dye::gold);
}

// The bubble around a shielded unit; the number moves its gleam on by an eighth of a turn.
void paintShield(Canvas& canvas, const Picture& picture) {
    const Color color = picture.color("color", dye::sky);
    const float middle = float(canvas.width) / 2, radius = middle - 2, turn = float(picture.number) * 0.7854f;
    const Path bubble = Path::circle(middle, middle, radius);
    canvas.fill(bubble, Paint::radial({middle, middle}, radius, {{0.55f, color.faded(0)}, {1, color.faded(0.6f)}}));
    canvas.stroke(bubble, 1.2f, lighter(color, 0.5f).faded(0.85f));
    canvas.glow(middle + (radius - 4) * std::cos(turn), middle + (radius - 4) * std::sin(turn), 7, 7, dye::white);
}

// A veil of rain or snow that can be laid side by side and one above the other.
void paintFall(Canvas& canvas, const Picture& picture) {
    const int kind = picture.choice("of", {"rain", "storm", "snow"});
    const float w = float(canvas.width), h = float(canvas.height);
    const float slant = kind == 1 ? 7 : 3, length = kind == 1 ? 26 : 16;
    Chance chance(uint32_t(kind) + 11);
    for (int i = 0; i < (kind == 1 ? 420 : 200); ++i) {
        const float x = chance.between(9, w - 3), y = chance.between(3, h - length), near = chance.between(0.4f, 1);
        if (kind == 2)
            canvas.fill(Path::circle(x, y, 3 * near), dye::white.faded(0.9f * near));
        else
            canvas.brush({{x, y}, {x - slant, y + length}}, 0.5f, 1.4f, 1, hex(0xd8e8f8, 0.7f * near));
    }
}

const AddKinds overlays{{"talk", paintTalk}, {"ribbon", paintRibbon}, {"shield", paintShield}, {"fall", paintFall}};
const AddKinds field{
    {"cell", paintCell}, {"fog", paintFog}, {"cover", paintCover}, {"boat", paintBoat}, {"blaze", paintBlaze}};

} // namespace
