// Backgrounds in the manner of a painted scroll: pale layers of hills in mist,
// and before them whatever the place is.

#include <cmath>

#include "paint/Buildings.h"
#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// The order matters: picture.choice("of", kPlaces) yields the number that paint() switches on, so
// "river" is 1 and "brothers" is 12. Add new places at the end, or renumber every case and
// comparison in paint().
const std::vector<std::string> kPlaces = {"mountains", "river", "city",  "camp",  "hall",  "field",   "gate",
                                          "bamboo",    "sky",   "court", "forge", "hills", "brothers"};
// The order matters here too. airOf() takes the position as its case, time == 3 means night, and
// time >= 2 means dusk or night. Day is 0 and falls to the default in airOf().
const std::vector<std::string> kTimes = {"day", "dawn", "dusk", "night"};

// The four colours that tie a scene together. The sky runs from top down to low, near is the dark
// tone mixed into most things in the foreground, and light tints glows, ripples and lit edges.
struct Air {
    Color top, low, near, light;
};

Air airOf(int time) {
    switch (time) {
    case 1: return {hex(0x9fb4bd), hex(0xf6dcb4), hex(0x4d6258), hex(0xffe9bd)};
    case 2: return {hex(0x5d4a5c), hex(0xf0a566), hex(0x40352f), hex(0xffc77a)};
    case 3: return {hex(0x10192b), hex(0x42566f), hex(0x141c22), hex(0xe6ecd8)};
    default: return {hex(0xa9c3c6), hex(0xf0e7cf), hex(0x3f5a4b), hex(0xfff6da)};
    }
}

// Works in a space 540 high, as wide as the picture's shape makes it.
class Scene {
public:
    // The width follows from the fixed height: a canvas of 1600 by 900 gives 540 * 1600 / 900 =
    // 960. Without a "seed" the picture's number plus one is used, so pictures with different
    // numbers get different hills and strokes.
    Scene(Canvas& canvas, const Picture& picture)
        : c(canvas), wide(540 * float(canvas.width) / float(canvas.height)), time(picture.choice("time", kTimes)),
          air(airOf(time)), seed(uint32_t(picture.value("seed", float(picture.number) + 1))), chance(seed) {}

    // Works like a painter, from back to front: sky, hills, then the place itself, each layer
    // covering the feet of the one behind.
    void paint(int place) {
        const float horizon = place == 8 ? 600.0f : place == 1 || place == 12 ? 330.0f : 380.0f;
        // The two interiors fill the whole picture themselves, so they return before the sky and
        // also skip the last glow. The hall calls hills() on its own, for its screen.
        if (place == 4 || place == 10) return place == 4 ? hall() : forge();
        sky();
        if (place != 8) hills(horizon);
        switch (place) {
        case 1: river({{0.3f, 400, 0.6f}, {0.55f, 385, 0.4f}, {0.74f, 450, 1.1f}}); break;
        // The comma keeps both calls in one case, and its order is fixed: the ground comes first,
        // so the buildings stand on it instead of being buried by it.
        case 2: ground(400), city(); break;
        case 3: ground(390), camp(); break;
        case 5: ground(380), banners(11); break;
        case 6: ground(430), gate(); break;
        case 7: ground(430), bamboo(); break;
        case 9: ground(360), court(); break;
        case 12:
            // Boats near the far shore are small and those lower down larger, which gives the
            // water its depth. The cliff is painted afterwards and covers the lower left of the
            // river.
            river({{0.4f, 364, 0.16f},
                   {0.46f, 368, 0.2f},
                   {0.53f, 366, 0.18f},
                   {0.6f, 371, 0.24f},
                   {0.57f, 384, 0.36f},
                   {0.7f, 378, 0.3f},
                   {0.82f, 438, 0.9f}});
            brothers();
            break;
        case 0: pines(); break;
        // "sky" and "hills" end here: they need nothing beyond the layers already painted.
        default: break;
        }
        // Laid over the finished place, so that the foreground takes on some of the same light as
        // the sky.
        c.glow(wide * 0.7f, 120, wide * 0.5f, 330, air.light.faded(0.14f));
    }

    // Darkens all that has been painted so far with a warm, nearly black layer; dark is its
    // opacity, and zero or less changes nothing. paintScene() draws the caption later, so the text
    // keeps its brightness.
    void veil(float dark) {
        if (dark > 0) c.fill(Path::box(0, 0, wide, 540), Color{0.05f, 0.035f, 0.025f, dark});
    }

private:
    // Paints an outlined, shaded shape. The stroke goes first at twice the line width, and the
    // fill then hides its inner half: a line of 1.8 is stroked 3.6 wide and shows 1.8 outside the
    // edge. top and bottom set where the shading starts and ends, not the shape's size.
    void part(const Path& path, const Color& color, float top, float bottom, float line = 1.8f) {
        c.stroke(path, line * 2, lighter(air.near, -0.55f));
        c.fill(path, Paint::down(top, bottom, lighter(color, 0.2f), lighter(color, -0.3f)));
    }

    void sky() {
        // The shading callback is given canvas pixels, so they are divided back into the space 540
        // high. Without this the clouds would change their size with the resolution.
        const float scale = float(c.height) / 540;
        c.shade([&](float px, float py) {
            const float x = px / scale, y = py / scale;
            // The blend reaches the lower colour at y = 360 and stays there. The power of 0.8
            // hurries it along: halfway down, at 180, it is already at about 0.57.
            const Color base = mix(air.top, air.low, std::pow(std::min(1.0f, y / 360), 0.8f));
            // Clouds are stretched sideways, 260 across to 70 down. The fine grain has a fixed
            // seed, so it is the same in every picture, while the clouds change with the scene's
            // seed.
            const float cloud = clouds(x / 260, y / 70, seed + 5, 4), grain = clouds(x / 6, y / 6, 3, 2) - 0.5f;
            // Only cloud values above 0.5 show, which leaves open sky between them. A value of 0.8
            // mixes in 0.3 * 1.7 = 0.51 of the light colour.
            return lighter(mix(base, lighter(air.light, 0.2f), std::max(0.0f, cloud - 0.5f) * 1.7f), grain * 0.06f);
        });
        // The sun, or at night a smaller and paler moon. It stands on the right, which is why the
        // figures on the cliff have their lit edge on that side.
        const float x = wide * 0.74f, y = 108;
        c.glow(x, y, 150, 150, air.light.faded(0.55f));
        c.fill(Path::circle(x, y, time == 3 ? 30.0f : 38.0f), (time == 2   ? hex(0xf3673c)
                                                               : time == 3 ? hex(0xf6f2dc)
                                                                           : hex(0xf6b98a))
                                                                  .faded(0.92f));
        // The stars draw from chance, so a night scene gets other random strokes afterwards than a
        // day scene with the same seed. The ridges stay the same, as they depend on the seed
        // alone.
        if (time == 3)
            for (int i = 0; i < 70; ++i)
                c.fill(Path::circle(chance.between(0, wide), chance.between(0, 250), chance.between(0.5f, 1.5f)),
                       Color{1, 1, 1, chance.between(0.3f, 0.9f)});
        // Five birds 26 apart; i % 3 sets their heights to 130, 115, 100, 130 and 115, so the
        // flock is not a straight row.
        for (int i = 0; i < 5; ++i) {
            const float bx = wide * 0.22f + float(i) * 26, by = 130 - float(i % 3) * 15;
            c.brush({{bx - 9, by - 3}, {bx - 4, by - 6}, {bx, by}, {bx + 4, by - 6}, {bx + 9, by - 3}}, 0.7f, 2, 0.7f,
                    air.near.faded(0.7f));
        }
    }

    // Each range stands darker before the one behind; mist lies at its foot.
    void hills(float horizon) {
        constexpr int ranges = 5;
        // Runs from the farthest range to the nearest, so depth 0 is far and 1 is near. With a
        // horizon of 380 the base sinks from 310 to 410 while the height shrinks from 190 to 120.
        for (int i = 0; i < ranges; ++i) {
            const float depth = float(i) / (ranges - 1), base = horizon - 70 + depth * 100, tall = 190 - depth * 70,
                        step = 150 - depth * 20;
            Path ridge;
            // The outline starts and ends at 545 and reaches 5 past both sides, so its closing
            // edges lie outside the picture.
            ridge.move(-5, 545);
            for (float x = -5; x <= wide + 5; x += 5) {
                // The offsets by i move each range to another part of the noise; otherwise all
                // five would share one profile.
                const float rise = clouds(x / step + float(i) * 9.7f, float(i) * 3.1f, seed + 31, 5);
                // Squaring keeps peaks steep and valleys low, and the clamp stops a ridge from
                // dipping below its base. A rise of 0.5 gives 0.575 - 0.12 = 0.455 of the full
                // height, and anything under about 0.23 is flat.
                ridge.line(x, base - tall * std::max(0.0f, rise * rise * 2.3f - 0.12f));
            }
            ridge.line(wide + 5, 545);
            const Color far = mix(mix(air.top, air.low, 0.6f), air.near, 0.2f + depth * 0.62f);
            c.fill(ridge,
                   Paint::linear({0, base - tall * 0.9f}, {0, base + 25},
                                 {{0, far}, {0.55f, mix(far, air.low, 0.45f).faded(0.92f)}, {1, air.low.faded(0.75f)}})
                       .grain(0.1f, 14, seed + 2));
            // The strokes start at random heights without asking how high the ridge is at that x.
            // The clip keeps those that begin above the outline from marking the sky.
            c.inside(ridge, [&] {
                for (int k = 0; k < 26; ++k) {
                    const float x = chance.between(0, wide), y = base - chance.between(0.1f, 0.75f) * tall;
                    c.brush({{x, y}, {x + chance.between(-10, 4), y + 22}, {x + chance.between(-22, 8), y + 50}}, 0.4f,
                            2.6f, 0.3f, air.near.faded(0.16f + depth * 0.14f));
                }
            });
        }
    }

    // Covers everything from about top downwards. The edge waves with the noise: a value of 0.5
    // puts it at top + 7. At night the earth is mostly the near colour, 0.75 instead of 0.3.
    void ground(float top) {
        Path land;
        land.move(-5, 545);
        for (float x = -5; x <= wide + 5; x += 8) land.line(x, top + clouds(x / 140, 0, seed + 77, 3) * 34 - 10);
        land.line(wide + 5, 545);
        const Color earth = mix(hex(0x9c8a5c), air.near, time == 3 ? 0.75f : 0.3f);
        c.fill(land,
               Paint::down(top, 540, mix(earth, air.low, 0.35f), lighter(earth, -0.35f)).grain(0.18f, 22, seed + 9));
    }

    // x and y mark the foot of the trunk, and size 1 is 150 high. One random lean bends the trunk,
    // and the branches use the same value to stay attached to it.
    void pine(float x, float y, float size) {
        const Color bark = lighter(mix(hex(0x4a3526), air.near, 0.4f), -0.2f),
                    leaf = mix(hex(0x2c4a3a), air.near, 0.5f);
        const float lean = chance.between(-22, 22) * size;
        c.brush({{x, y}, {x + lean * 0.4f, y - 70 * size}, {x + lean, y - 150 * size}}, 15 * size, 11 * size, 4 * size,
                bark);
        for (int i = 0; i < 7; ++i) {
            // Branches climb from 0.42 to 0.99 of the height, change sides each time, and shorten
            // from 66 to 30, which gives the crown its taper.
            const float t = 0.42f + float(i) * 0.095f, side = i % 2 ? 1.0f : -1.0f, reach = (66 - float(i) * 6) * size;
            const float bx = x + lean * t, by = y - 150 * size * t;
            c.brush({{bx, by}, {bx + side * reach * 0.6f, by - 10 * size}, {bx + side * reach, by - 4 * size}},
                    5 * size, 4 * size, 1.5f * size, bark);
            // Three tufts sit at 0.35, 0.67 and 0.99 of the branch. Each is a dark oval with a
            // smaller, lighter one set higher, so that it looks lit from above.
            for (int k = 0; k < 3; ++k) {
                const float px = bx + side * reach * (0.35f + float(k) * 0.32f),
                            py = by - (9 + float(k % 2) * 5) * size;
                c.fill(Path::circle(px, py, 25 * size, 9 * size), lighter(leaf, -0.3f));
                c.fill(Path::circle(px - 2, py - 3 * size, 21 * size, 6 * size), lighter(leaf, 0.12f));
            }
        }
    }

    void pines() {
        ground(470);
        for (const float x : {0.06f, 0.17f, 0.93f}) pine(wide * x, 520, chance.between(0.9f, 1.35f));
    }

    // The windows are lit after dusk.
    void pavilion(float x, float y, float w, int floors) {
        // time >= 2 takes in both dusk and night for the warm window colour. The red is dimmed
        // much more at night, 0.45 against 0.12, so that it does not outshine the windows.
        paintHall(c, x, y, w, floors,
                  {mix(hex(0x3d5f5a), air.near, 0.35f), mix(hex(0xa23b2b), air.near, time == 3 ? 0.45f : 0.12f),
                   mix(hex(0xcabfa8), air.near, 0.2f), time >= 2 ? hex(0xffd27a) : hex(0x4a2a1c),
                   lighter(air.near, -0.55f)});
    }

    void wall(float top, float bottom) {
        const Color stone = mix(hex(0xa99c84), air.near, 0.25f);
        c.fill(Path::box(-5, top, wide + 10, bottom - top),
               Paint::down(top, bottom, lighter(stone, 0.15f), lighter(stone, -0.35f)).grain(0.12f, 8, 3));
        // row counts the courses alongside y, and std::fmod(row, 2) moves every second one by 18,
        // half a stone of 36, so the upright joints do not line up.
        for (float y = top + 14, row = 0; y < bottom; y += 14, ++row) {
            c.stroke(Path().move(0, y).line(wide, y), 1, Color{0.1f, 0.08f, 0.05f, 0.3f}, false);
            for (float x = std::fmod(row, 2) * 18; x < wide; x += 36)
                c.stroke(Path().move(x, y - 14).line(x, y), 1, Color{0.1f, 0.08f, 0.05f, 0.22f}, false);
        }
        // Battlements 21 wide every 34 leave gaps of 13. They reach 2 below the top of the wall,
        // so no seam shows between them.
        for (float x = 0; x < wide; x += 34) part(Path::box(x, top - 15, 21, 17), stone, top - 15, top + 2, 1.2f);
    }

    void city() {
        // The widest and tallest hall comes last, to stand before its neighbours. The list needs
        // entries of one type, so the floats must keep their f and the floors stay whole numbers.
        for (const auto& [x, w, floors] : {std::tuple{0.14f, 120.0f, 2},
                                           {0.32f, 150.0f, 2},
                                           {0.86f, 140.0f, 2},
                                           {0.68f, 130.0f, 1},
                                           {0.5f, 250.0f, 3}})
            pavilion(wide * x, 436, w, floors);
        // The battlements begin at 433, just above the halls' feet at 436, so the city seems to
        // rise from behind the wall. This must come after the halls.
        wall(448, 545);
    }

    void gate() {
        // The wall comes first, then the tower that breaks through it, the dark archway in the
        // tower, and the pavilion, whose foot at 304 sits just below the tower's top at 300.
        wall(330, 520);
        part(
            Path::polygon({{wide / 2 - 150, 520}, {wide / 2 - 135, 300}, {wide / 2 + 135, 300}, {wide / 2 + 150, 520}}),
            mix(hex(0xb5a88e), air.near, 0.2f), 300, 520);
        c.fill(Path()
                   .move(wide / 2 - 52, 520)
                   .line(wide / 2 - 52, 430)
                   .curve(wide / 2 - 52, 365, wide / 2 + 52, 365, wide / 2 + 52, 430)
                   .line(wide / 2 + 52, 520),
               hex(0x21150f));
        pavilion(wide / 2, 304, 250, 2);
        banners(4);
    }

    // x and y are the foot of the pole, which rises 150 * size. The cloth hangs to the right of
    // it, between about 150 and 66 above the foot, and every measure grows with size.
    void banner(float x, float y, float size, const Color& color, const std::string& name) {
        c.stroke(Path().move(x, y).line(x, y - 150 * size), 4 * size, hex(0x35241a), false);
        const Path cloth = Path()
                               .move(x + 2, y - 148 * size)
                               .quad(x + 30 * size, y - 158 * size, x + 62 * size, y - 142 * size)
                               .quad(x + 50 * size, y - 105 * size, x + 64 * size, y - 66 * size)
                               .quad(x + 30 * size, y - 78 * size, x + 2, y - 66 * size);
        part(cloth, color, y - 150 * size, y - 66 * size, 1.4f);
        c.stroke(cloth, 2 * size, dye::gold);
        c.fill(Path::text(name, x + 13 * size, y - 92 * size, 38 * size), dye::shine);
    }

    void banners(int count) {
        const char* const names[] = {"汉", "刘", "关", "张", "曹", "孙"};
        const Color colors[] = {dye::lacquer, dye::pine, dye::sky, dye::wine};
        // Places go from left to right while i % 3 cycles through three depths, with feet at 440,
        // 480 and 520. Colours repeat after four and names after six, so a pair returns only after
        // twelve; the field's eleven banners all differ.
        for (int i = 0; i < count; ++i) {
            const float depth = float(i % 3) / 2, x = wide * (float(i) + 0.5f) / float(count) + chance.between(-14, 14);
            // Keeps the gateway clear when there are few banners. Of four on a width of 960, the
            // second stands near 360, which is 120 from the middle, so it is left out unless its
            // random shift takes it to 130 or more. The field, with eleven, keeps its middle ones.
            if (std::abs(x - wide / 2) < 130 && count < 6) continue;
            banner(x, 440 + depth * 80, 0.55f + depth * 0.5f, mix(colors[i % 4], air.near, 0.25f), names[i % 6]);
        }
    }

    void camp() {
        for (int i = 0; i < 12; ++i) {
            // i / 4 is the row and i % 4 the place in it. The rows stand at y = 420, 466 and 512
            // with tents 70, 107.5 and 145 wide, painted far to near. The middle row is shifted so
            // its tents fall between the others.
            const float depth = float(i / 4) / 2, x = wide * (float(i % 4) + (i / 4 % 2 ? 0.55f : 0.15f)) / 4 + 30,
                        y = 420 + depth * 92, w = 70 + depth * 75;
            c.glow(x, y, w * 0.75f, w * 0.1f, Color{0, 0, 0, 0.45f});
            part(Path()
                     .move(x - w * 0.58f, y)
                     .quad(x - w * 0.2f, y - w * 0.32f, x, y - w * 0.72f)
                     .quad(x + w * 0.2f, y - w * 0.32f, x + w * 0.58f, y)
                     .quad(x, y + w * 0.07f, x - w * 0.58f, y),
                 mix(hex(0xd8c9a4), air.near, 0.25f), y - w * 0.7f, y);
            c.fill(Path::polygon({{x, y - w * 0.46f}, {x + w * 0.13f, y + w * 0.03f}, {x - w * 0.13f, y + w * 0.03f}}),
                   time >= 2 ? hex(0xe08c3a) : hex(0x2c1e16));
            // Only the second tent of each row has a banner, three in all. It is drawn with its
            // row, so nearer tents can stand before it.
            if (i % 4 == 1) banner(x + w * 0.62f, y, 0.45f + depth * 0.35f, mix(dye::lacquer, air.near, 0.2f), "帅");
        }
    }

    struct Boat {
        float x, y, size; // x as a share of the width
    };

    // The water starts at 350 and hides the feet of the hills, so a river scene needs a horizon
    // that brings them down that far. Boats are painted in list order, with reeds before them.
    void river(const std::vector<Boat>& boats) {
        const Color water = mix(hex(0x7fb0b4), air.top, 0.55f);
        c.fill(Path::box(-5, 350, wide + 10, 200),
               Paint::down(350, 540, mix(water, air.low, 0.55f), lighter(water, -0.35f)).grain(0.08f, 26, 8));
        for (int i = 0; i < 90; ++i) {
            // Multiplying two random numbers favours small results, so ripples crowd toward the
            // far shore. They also grow with nearness, from 20 long at y = 365 to 90 at 540.
            const float y = 360 + 175 * chance.next() * chance.next() + 5, x = chance.between(0, wide),
                        length = 14 + (y - 350) * 0.4f;
            c.brush({{x, y}, {x + length / 2, y - 1}, {x + length, y}}, 0.3f, 1.6f, 0.3f, air.light.faded(0.45f));
        }
        for (const auto& [x, y, size] : boats) boat(wide * x, y, size);
        // Reeds alternate between the two sides and scatter up to 90 around each edge, so the
        // middle of the river stays open.
        for (int i = 0; i < 34; ++i) {
            const float x = (i % 2 ? wide : 0) + chance.between(-90, 90), h = chance.between(50, 120);
            c.brush({{x, 545}, {x + 3, 545 - h / 2}, {x + chance.between(-26, 26), 545 - h}}, 3, 3.2f, 0.5f,
                    lighter(air.near, -0.25f));
        }
    }

    // x and y are the middle of the hull, and at s = 1 it is 144 long with a mast of 112. The
    // shadow goes down first, then hull, mast and sail, each over the last.
    void boat(float x, float y, float s) {
        c.glow(x, y + 12 * s, 80 * s, 10 * s, Color{0, 0.06f, 0.1f, 0.45f});
        part(Path()
                 .move(x - 72 * s, y - 8 * s)
                 .quad(x, y + 10 * s, x + 72 * s, y - 12 * s)
                 .line(x + 52 * s, y + 12 * s)
                 .quad(x, y + 18 * s, x - 52 * s, y + 12 * s),
             mix(hex(0x7a5232), air.near, 0.3f), y - 12 * s, y + 16 * s);
        c.stroke(Path().move(x, y).line(x, y - 112 * s), 4 * s, hex(0x3a281b), false);
        const Path sail = Path()
                              .move(x + 4 * s, y - 108 * s)
                              .quad(x + 64 * s, y - 84 * s, x + 54 * s, y - 16 * s)
                              .line(x + 4 * s, y - 20 * s);
        part(sail, mix(hex(0xe5d3a6), air.near, 0.15f), y - 108 * s, y - 16 * s);
        // The battens follow the sail's slanted top and flatten toward its foot: the first falls
        // 14 from mast to edge, the fourth only 8.
        for (int i = 1; i < 5; ++i)
            c.stroke(Path()
                         .move(x + 4 * s, y - (108 - float(i) * 18) * s)
                         .line(x + (50 + float(i)) * s, y - (92 - float(i) * 16) * s),
                     1.4f * s, hex(0x8a6b42), false);
    }

    // Three of them on a cliff, seen from behind, with the whole realm before them.
    void brothers() {
        cliff();
        // The banner's own pole ends at 384, in the air above the rock. This stroke overlaps it
        // from 300 and carries it down to 437; if the banner moves, both must move together.
        c.stroke(Path().move(wide * 0.138f, 437).line(wide * 0.138f, 300), 3.7f, hex(0x35241a), false);
        banner(wide * 0.138f, 384, 0.95f, dye::lacquer, "汉");
        hero(wide * 0.29f, 452, 0.88f, hex(0x2f6a4a), 1);
        hero(wide * 0.176f, 449, 0.88f, hex(0x3b3f63), 2);
        // The middle figure is painted last, a little lower and larger, so that he stands in front
        // of the other two.
        hero(wide * 0.235f, 458, 0.94f, hex(0xa83a28), 0);
    }

    void cliff() {
        const Color stone = mix(hex(0x4b4038), air.near, 0.45f);
        Path rock;
        rock.move(-5, 545);
        for (float x = -5; x <= wide * 0.47f; x += 6) {
            const float along = x / (wide * 0.47f);
            // The sixth power keeps the top nearly level and then drops it sharply: halfway along
            // it falls by less than 2, at 0.9 by about 60, and at the end by the full 112. The
            // level part is where the figures stand.
            rock.line(x, 428 + clouds(x / 46, 1, seed + 5, 4) * 26 + 112 * std::pow(along, 6.0f));
        }
        rock.line(wide * 0.5f, 545);
        c.fill(rock, Paint::down(430, 545, lighter(stone, 0.28f), lighter(stone, -0.55f)).grain(0.3f, 17, seed + 3));
        c.inside(rock, [&] {
            for (int i = 0; i < 42; ++i) {
                const float x = chance.between(0, wide * 0.47f), y = chance.between(446, 520);
                c.brush({{x, y}, {x + chance.between(-9, 9), y + 24}, {x + chance.between(-22, 14), y + 58}}, 0.5f, 4,
                        0.4f, lighter(stone, -0.5f).faded(0.5f));
            }
            // Stroked inside the clip, so only the inner half of the 5 shows, as a lit rim that
            // does not spill into the sky.
            c.stroke(rock, 5, air.light.faded(0.5f));
        });
        for (int i = 0; i < 46; ++i) {
            // The noise call must stay the same as the one for the rock's edge, with the same
            // scale, seed and octaves, or the grass would no longer follow its bumps.
            const float x = chance.between(0, wide * 0.36f), y = 448 + clouds(x / 46, 1, seed + 5, 4) * 26 - 16;
            c.brush({{x, y + 4}, {x + 2, y - 5}, {x + chance.between(2, 11), y - 14}}, 1.6f, 1.3f, 0.3f,
                    mix(hex(0x4d5a2c), air.near, 0.3f));
        }
        pine(wide * 0.045f, 470, 1.45f);
    }

    // weapon: 0 a sword at the side, 1 a glaive, 2 a spear with a winding blade.
    void hero(float x, float y, float s, const Color& cloth, int weapon) {
        const Color cape = mix(cloth, air.near, 0.12f), steel = mix(hex(0xc9ccc4), air.light, 0.35f);
        c.glow(x + 6 * s, y, 34 * s, 6 * s, Color{0, 0, 0, 0.55f});
        c.placed(x, y, s, s, 0, [&] {
            if (weapon > 0) polearm(31, steel, weapon == 1);
            for (const float leg : {-8.0f, 8.0f}) part(Path::box(leg - 5, -24, 10, 24, 3), hex(0x2b211c), -24, 0, 1.2f);
            const Path robe = Path()
                                  .move(-15, -82)
                                  .quad(-27, -50, -25, -13)
                                  .quad(-12, -4, 2, -11)
                                  .quad(18, -3, 40, -19)
                                  .quad(24, -52, 15, -82);
            part(robe, cape, -84, -4, 1.5f);
            c.inside(robe, [&] {
                for (const float fold : {-16.0f, -5.0f, 7.0f, 19.0f})
                    c.brush({{fold * 0.5f, -76}, {fold * 0.9f, -44}, {fold * 1.35f, -6}}, 0.6f, 3.2f, 1,
                            lighter(cape, -0.42f).faded(0.75f));
                c.brush({{14, -80}, {23, -50}, {37, -20}}, 1, 3, 1.5f, air.light.faded(0.8f));
            });
            for (const float side : {-1.0f, 1.0f})
                part(Path::circle(side * 15, -78, 8.5f, 6.5f), mix(dye::bronze, air.near, 0.1f), -85, -71, 1.2f);
            // One scabbard on each hip, mirrored by side, with a short gold hilt pointing inward
            // over the robe.
            if (weapon == 0)
                for (const float side : {-1.0f, 1.0f}) {
                    c.brush({{side * 10, -46}, {side * 34, -22}}, 3.4f, 3, 1.8f, hex(0x2a1a12));
                    c.brush({{side * 9, -47}, {side * 3, -53}}, 3, 3, 3, dye::gold);
                }
            head(cape, weapon);
        });
    }

    // Uses hero()'s own units, so it only works inside that placed() call. The weapon also picks
    // the headgear: the glaive goes with a hood in the cape's colour, the others with a knot and
    // ribbons.
    void head(const Color& cape, int weapon) {
        const Color hair = hex(0x1d1613);
        part(Path::circle(0, -94, 8.6f, 9.6f), hair, -103, -84, 1.2f);
        if (weapon == 1) { // a hood that hangs down
            part(Path()
                     .move(-9, -96)
                     .quad(-8, -107, 0, -107)
                     .quad(10, -107, 10, -95)
                     .quad(9, -84, 5, -76)
                     .quad(-1, -84, -8, -84),
                 lighter(cape, 0.1f), -107, -78, 1.2f);
        } else { // a knot with ribbons in the wind
            part(Path::circle(0, -106, 4.6f, 4.2f), hair, -110, -101, 1);
            const Color ribbon = weapon == 0 ? dye::shine : dye::lacquer;
            c.brush({{-4, -102}, {4, -102}}, 2.6f, 2.6f, 2.6f, ribbon);
            c.brush({{4, -102}, {15, -105}, {27, -99}}, 2.4f, 2.2f, 0.6f, ribbon);
            c.brush({{4, -101}, {14, -98}, {23, -91}}, 2.2f, 2, 0.6f, ribbon);
        }
        c.brush({{7, -101}, {9, -94}, {6, -87}}, 0.6f, 1.8f, 0.6f, air.light.faded(0.85f));
    }

    // The blades begin at -134, below the shaft's end at -138, so that there is no gap. The tassel
    // is painted last and covers the join.
    void polearm(float x, const Color& steel, bool glaive) {
        c.stroke(Path().move(x, 3).line(x, -138), 3.6f, hex(0x2a1a12), false);
        c.stroke(Path().move(x - 0.7f, 3).line(x - 0.7f, -138), 1.2f, hex(0x8a5a34), false);
        if (glaive)
            part(Path().move(x - 2, -134).quad(x + 17, -146, x + 8, -180).quad(x + 2, -160, x - 4, -152), steel, -180,
                 -134, 1.3f);
        else
            part(Path()
                     .move(x - 2.5f, -134)
                     .quad(x - 8, -143, x - 2, -151)
                     .quad(x - 6, -161, x, -176)
                     .quad(x + 3, -160, x + 3, -150)
                     .quad(x - 1, -142, x + 2.5f, -134),
                 steel, -176, -134, 1.3f);
        c.brush({{x, -134}, {x + 6, -126}, {x + 5, -114}}, 3.4f, 4.4f, 0.8f, dye::lacquer);
    }

    void bamboo() {
        for (int i = 0; i < 30; ++i) {
            // The product of two random numbers pulls the canes toward the sides, and the limit of
            // 0.42 keeps their feet out of the middle of the picture. Later canes are thicker and
            // darker, so they read as nearer.
            const float depth = float(i) / 30, edge = chance.next() * chance.next() * 0.42f,
                        x = wide * (i % 2 ? 1 - edge : edge), thick = 5 + depth * 12;
            const Color cane = mix(mix(air.low, hex(0x6f9a58), 0.6f), lighter(air.near, -0.1f), depth * 0.75f);
            c.stroke(Path().move(x, 545).line(x + 8, -10), thick,
                     Paint::linear({x - thick / 2, 0}, {x + thick / 2, 0},
                                   {{0, lighter(cane, 0.2f)}, {1, lighter(cane, -0.3f)}}),
                     false);
            // The canes lean 8 to the right on their way up, and the joints follow with 8 * (1 - y
            // / 540), which is 4 at mid height. Changing the lean means changing this as well.
            for (float y = chance.between(0, 60); y < 540; y += 62)
                c.stroke(Path()
                             .move(x - thick * 0.55f + 8 * (1 - y / 540), y)
                             .line(x + thick * 0.55f + 8 * (1 - y / 540), y),
                         2, lighter(cane, -0.45f), false);
            for (int k = 0; k < 7; ++k) {
                const float y = chance.between(0, 280), side = chance.next() < 0.5f ? -1.0f : 1.0f;
                for (const float dy : {-6.0f, 8.0f, 20.0f})
                    c.brush({{x + 5, y}, {x + side * 24, y + dy * 0.5f}, {x + side * 46, y + dy}}, 0.6f, 7, 0.4f,
                            lighter(cane, dy > 0 ? -0.1f : 0.1f));
            }
        }
    }

    void court() {
        pavilion(wide / 2, 372, wide * 0.52f, 2);
        for (const float side : {-1.0f, 1.0f}) pavilion(wide / 2 + side * wide * 0.42f, 384, wide * 0.2f, 1);
        const Color stone = mix(hex(0xc3b79c), air.near, 0.2f);
        // The paving is laid after the halls and covers whatever reaches below its far edge at
        // 378.
        c.fill(Path::polygon({{0, 545}, {0, 430}, {wide * 0.3f, 378}, {wide * 0.7f, 378}, {wide, 430}, {wide, 545}}),
               Paint::down(370, 540, lighter(stone, 0.15f), lighter(stone, -0.25f)).grain(0.1f, 12, 6));
        // Joints are 0.022 of the width apart at the far edge and 0.09 at the front, so they
        // spread toward the viewer. The cross lines below do the same, with gaps growing from 20
        // to 50.
        for (int i = -9; i <= 9; ++i)
            c.stroke(
                Path().move(wide / 2 + float(i) * wide * 0.022f, 378).line(wide / 2 + float(i) * wide * 0.09f, 545),
                1.2f, Color{0.2f, 0.15f, 0.1f, 0.35f}, false);
        for (const float y : {392.0f, 412.0f, 440.0f, 480.0f, 530.0f})
            c.stroke(Path().move(0, y).line(wide, y), 1.2f, Color{0.2f, 0.15f, 0.1f, 0.3f}, false);
        // The carpet comes last to cover the joints, and widens from 0.08 to 0.24 of the width to
        // match their perspective.
        c.fill(Path::polygon({{wide * 0.46f, 378}, {wide * 0.54f, 378}, {wide * 0.62f, 545}, {wide * 0.38f, 545}}),
               Paint::down(378, 540, lighter(dye::lacquer, 0.05f), dye::wine).grain(0.08f, 5, 4));
    }

    // A column as high as the picture. The brightest tone lies at 0.3 of the width, left of the
    // middle, which makes it look round; the two metal bands stand out a little on both sides.
    void pillar(float x, float w) {
        c.fill(Path::box(x - w / 2, 0, w, 540),
               Paint::linear({x - w / 2, 0}, {x + w / 2, 0},
                             {{0, dye::wine}, {0.3f, lighter(dye::lacquer, 0.2f)}, {1, lighter(dye::wine, -0.5f)}}));
        for (const float y : {64.0f, 470.0f})
            c.fill(Path::box(x - w * 0.58f, y, w * 1.16f, 20, 3), Paint::down(y, y + 20, dye::shine, dye::bronze));
    }

    // Covers everything below top, so it must come after whatever stands behind it. The boards are
    // 36 apart at the back and 110 at the front.
    void floor(float top) {
        c.fill(Path::box(0, top, wide, 540 - top),
               Paint::down(top, 540, hex(0x4a3526), hex(0x1c130d)).grain(0.1f, 10, 2));
        for (int i = -10; i <= 10; ++i)
            c.stroke(Path().move(wide / 2 + float(i) * 36, top).line(wide / 2 + float(i) * 110, 540), 1.4f,
                     Color{0, 0, 0, 0.45f}, false);
    }

    // A hall of lacquer columns around a painted screen.
    void hall() {
        c.fill(Path::box(0, 0, wide, 540), Paint::down(0, 540, hex(0x2b1c15), hex(0x4d3223)).grain(0.1f, 16, 3));
        c.inside(Path::box(wide * 0.24f, 84, wide * 0.52f, 300), [&] {
            // The hills are shrunk to 0.62 to look like a painting on the screen. Their lower edge
            // comes to 60 + 545 * 0.62, about 398, past the screen's edge at 384, so no gap shows;
            // the clip cuts off the rest.
            c.placed(wide * 0.24f, 60, 0.62f, 0.62f, 0, [&] { hills(430); });
            c.glow(wide / 2, 220, wide * 0.4f, 220, hex(0xf0d9a4, 0.35f));
        });
        c.stroke(Path::box(wide * 0.24f, 84, wide * 0.52f, 300), 9, Paint::down(80, 390, dye::gold, dye::bronze));
        c.stroke(Path::box(wide * 0.24f, 84, wide * 0.52f, 300), 3, hex(0x2a180d));
        floor(414);
        // The columns follow the floor because they run down in front of it, and the beam follows
        // the columns to cover their tops.
        for (const float x : {0.06f, 0.18f, 0.82f, 0.94f}) pillar(wide * x, 46);
        c.fill(Path::box(0, 0, wide, 46), Paint::down(0, 46, dye::wine, dye::lacquer));
        c.stroke(Path().move(0, 48).line(wide, 48), 5, Paint::down(45, 51, dye::shine, dye::bronze), false);
        for (const float x : {0.12f, 0.88f})
            paintMark(c, "lantern", wide * x, 130, 84), c.glow(wide * x, 130, 150, 150, hex(0xff9c42, 0.3f));
    }

    void forge() {
        c.fill(Path::box(0, 0, wide, 540), Paint::down(0, 540, hex(0x1e1512), hex(0x46281a)).grain(0.16f, 12, 3));
        for (float y = 0, row = 0; y < 420; y += 34, ++row)
            for (float x = -std::fmod(row, 2) * 36; x < wide; x += 72)
                c.stroke(Path::box(x, y, 72, 34), 1.6f, Color{0, 0, 0, 0.35f});
        // The glow is painted before the furnace, so it appears as firelight on the wall around
        // it.
        c.glow(wide / 2, 350, 330, 270, hex(0xff7a28, 0.65f));
        part(Path()
                 .move(wide / 2 - 170, 430)
                 .line(wide / 2 - 130, 190)
                 .quad(wide / 2, 130, wide / 2 + 130, 190)
                 .line(wide / 2 + 170, 430),
             hex(0x6d5a4c), 150, 430, 3);
        c.fill(Path()
                   .move(wide / 2 - 84, 430)
                   .line(wide / 2 - 84, 330)
                   .curve(wide / 2 - 84, 240, wide / 2 + 84, 240, wide / 2 + 84, 330)
                   .line(wide / 2 + 84, 430),
               Paint::radial({wide / 2, 410}, 150, {{0, hex(0xfff0a0)}, {0.45f, hex(0xff9a30)}, {1, hex(0x9a2410)}}));
        // The flames come before the floor, which then covers anything of them below 430. Anvil
        // and sword follow it and so stand in front.
        for (const float x : {-42.0f, 0.0f, 42.0f}) paintMark(c, "fire", wide / 2 + x, 384, 92);
        floor(430);
        paintMark(c, "anvil", wide * 0.24f, 400, 150);
        paintMark(c, "sword", wide * 0.8f, 380, 130);
        for (int i = 0; i < 60; ++i)
            c.fill(
                Path::circle(wide / 2 + chance.between(-300, 300), chance.between(80, 430), chance.between(0.7f, 2.2f)),
                hex(0xffc05a, chance.between(0.3f, 0.95f)));
    }

    Canvas& c;
    // Members are set up in the order they are declared, not in the order of the constructor's
    // list: air needs time, and chance needs seed, so those must stay above them.
    const float wide;
    const int time;
    const Air air;
    const uint32_t seed;
    // One run of random numbers shared by all the painting methods. An extra draw anywhere shifts
    // the strokes painted after it, though not the shapes that take their noise from seed.
    Chance chance;
};

// Scales the scene's height of 540 to the canvas, by 1.67 for a height of 900, so the same scene
// fits any size. The veil is drawn after the place, since it has to cover it.
void paintScene(Canvas& canvas, const Picture& picture) {
    const float scale = float(canvas.height) / 540;
    canvas.placed(0, 0, scale, scale, 0, [&] {
        Scene scene(canvas, picture);
        scene.paint(picture.choice("of", kPlaces));
        scene.veil(picture.value("veil", 0));
    });
    const std::string text = picture.text("text");
    // The caption is outside placed() and therefore works in canvas pixels: level is a share of
    // the height, while a given size is used as it stands, with a fifth of the height as the
    // default.
    if (!text.empty())
        paintCaption(canvas, text, float(canvas.width) / 2, float(canvas.height) * picture.value("level", 0.3f),
                     picture.value("size", float(canvas.height) * 0.2f), CaptionLook::Gold);
}

// paintScene() is hidden in the unnamed namespace, so this entry is what ties it to the kind name
// "scene".
const AddKinds scenes{{"scene", paintScene}};

} // namespace
