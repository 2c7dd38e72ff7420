// Busts of generals. The middle of the face lies at (142, 86) of a picture of
// 284 x 300, where the screens cut their small faces out.

#include <cmath>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

const Color kLine = hex(0x24160f);

const std::vector<std::string> kSexes = {"man", "woman"};
const std::vector<std::string> kBeards = {"none", "moustache", "goatee", "short", "full", "long", "thin"};
const std::vector<std::string> kHats = {"knot",   "helmet",   "scholar",  "crown",   "hood",
                                        "turban", "feathers", "official", "band",    "loose",
                                        "lion",   "buns",     "phoenix",  "flowers", "tails"};
const std::vector<std::string> kGarbs = {"armour", "robe", "general", "fur"};
const std::vector<std::string> kMoods = {"calm", "fierce", "smile", "stern", "wild"};

struct Looks {
    bool woman = false;
    int beard = 0, hat = 0, garb = 0, mood = 0;
    Color skin, hair, dress, trim, iris;
    std::string behind, held;
    bool patch = false, scar = false, paint = false;
    // No two faces are built alike.
    float broad = 1, tall = 1, lids = 1, brows = 1, nose = 0, fringe = 0;
};

Looks looksOf(const Picture& picture) {
    Chance chance(uint32_t(picture.number) * 7919u + 17u);
    Looks looks;
    looks.woman = picture.choice("sex", kSexes) == 1;
    const Color skins[] = {hex(0xf1cba0), hex(0xe5b487), hex(0xd59c6c), hex(0xc48a5c)};
    const Color dresses[] = {dye::lacquer,  dye::sky,      dye::pine,     dye::plum,
                             hex(0x6a5a45), hex(0x34506b), hex(0x7a4a22), hex(0x5b6068)};
    looks.skin = picture.color("skin", looks.woman ? hex(0xf8dcc0) : skins[chance.below(4)]);
    looks.hair = picture.color("hair", hex(0x231b19));
    looks.dress = picture.color("color", dresses[chance.below(8)]);
    looks.trim = picture.color("trim", dye::gold);
    looks.iris = picture.color("eyes", hex(0x4a2c18));
    looks.beard = picture.choice("beard", kBeards, looks.woman ? 0 : chance.below(5));
    const int hats[] = {0, 1, 1, 8, 7, 0};
    looks.hat = picture.choice("hat", kHats, looks.woman ? 11 + chance.below(3) : hats[chance.below(6)]);
    looks.garb = picture.choice("garb", kGarbs, looks.woman ? 1 : chance.below(3));
    looks.mood = picture.choice("mood", kMoods, looks.woman ? 2 : chance.below(4));
    looks.behind = picture.text("behind");
    looks.held = picture.text("held");
    looks.patch = picture.choice("patch", {"no", "yes"}) == 1;
    looks.scar = picture.choice("scar", {"no", "yes"}) == 1;
    looks.paint = picture.choice("marks", {"no", "yes"}) == 1;
    looks.broad = chance.between(0.94f, 1.08f);
    looks.tall = chance.between(0.97f, 1.03f);
    looks.lids = chance.between(0.82f, 1.25f);
    looks.brows = chance.between(0.75f, 1.3f);
    looks.nose = chance.between(-1.5f, 2.5f);
    looks.fringe = chance.next();
    return looks;
}

class Bust {
public:
    Bust(Canvas& canvas, const Looks& looks) : c(canvas), l(looks) {}

    void paint() {
        const bool isBroad = l.behind == "halberd" || l.behind == "blade"; // it would be cut off at the edge
        if (!l.behind.empty()) paintMark(c, l.behind, isBroad ? 50 : 72, 18, 165);
        const auto head = [&](const std::function<void()>& part) { c.placed(0, 0, l.broad, l.tall, 0, part); };
        head([&] { backOfHair(); });
        body();
        neck();
        head([&] {
            face();
            eyes();
            noseAndMouth();
            if (l.patch) eyePatch();
            beard();
            hair();
            hat();
        });
        if (!l.held.empty()) paintMark(c, l.held, -62, 128, 120);
    }

private:
    void both(const std::function<void()>& half) {
        half();
        c.placed(0, 0, -1, 1, 0, half);
    }

    void part(const Path& path, const Paint& paint, float line = 2.2f) {
        c.stroke(path, line * 2, kLine);
        c.fill(path, paint);
    }

    Paint cloth(const Color& color) const {
        return Paint::linear({-80, 60}, {90, 220},
                             {{0, lighter(color, 0.22f)}, {0.45f, color}, {1, lighter(color, -0.5f)}});
    }

    Paint hairPaint() const {
        return Paint::linear({-40, -60}, {35, 30},
                             {{0, lighter(l.hair, 0.28f)}, {0.35f, l.hair}, {1, lighter(l.hair, -0.4f)}});
    }

    void backOfHair() {
        if (l.woman || l.hat == 9) {
            part(Path().move(-42, -20).curve(-66, 40, -50, 90, -64, 150).line(64, 150).curve(50, 90, 66, 40, 42, -20),
                 hairPaint());
            for (const float x : {-50.0f, -44.0f, 45.0f, 52.0f})
                c.brush({{x * 0.9f, 10}, {x * 1.08f, 70}, {x, 140}}, 1, 2, 1, lighter(l.hair, 0.25f));
        }
        if (l.hat == 4)
            part(Path().move(-46, -20).curve(-60, 30, -56, 70, -70, 100).line(70, 100).curve(56, 70, 60, 30, 46, -20),
                 cloth(l.dress));
    }

    void body() {
        const bool slim = l.woman;
        const float out = slim ? 88 : 122, top = slim ? 82 : 80;
        const Path torso = Path()
                               .move(-22, 58)
                               .curve(-40, top, -out + 20, top, -out, top + 42)
                               .line(-out - 8, 216)
                               .line(out + 8, 216)
                               .line(out, top + 42)
                               .curve(out - 20, top, 40, top, 22, 58);
        part(torso, cloth(l.dress).grain(0.06f, 9, 3));
        if (l.garb == 0) scales(torso);
        if (l.garb == 2) plates(torso);
        if (l.garb == 1 || l.garb == 3) collar();
        if (l.garb == 3) fur();
        if (l.garb == 0 || l.garb == 2) {
            both([&] { shoulder(); });
            scarf();
        }
    }

    // The side on the wearer's left always lies on top.
    void collar() {
        c.inside(Path::box(-142, 56, 284, 170), [&] {
            part(Path().move(-20, 56).line(-34, 62).line(2, 128).line(16, 108),
                 Paint::down(60, 130, hex(0xf2e8d2), hex(0xcbb994)), 1.5f);
            part(Path().move(20, 56).line(37, 62).line(-44, 216).line(-72, 216), cloth(l.trim), 1.8f);
            c.stroke(Path().move(31, 66).line(-52, 216), 1.4f, lighter(l.trim, 0.5f), false);
        });
        for (const float x : {-88.0f, 88.0f})
            c.brush({{x, 116}, {x * 0.93f, 160}, {x * 1.02f, 214}}, 1, 5, 2, kLine.faded(0.35f));
    }

    void scales(const Path& torso) {
        c.inside(torso, [&] {
            const Color steel = mix(hex(0x87929a), l.dress, 0.42f);
            c.fill(Path::box(-150, 100, 300, 130), cloth(lighter(steel, -0.3f)));
            for (int row = 0; row < 9; ++row)
                for (int i = -9; i <= 9; ++i) {
                    const float x = (float(i) + (row % 2 ? 0.5f : 0)) * 15, y = 104 + float(row) * 13;
                    const Path scale = Path()
                                           .move(x - 7.5f, y - 6)
                                           .line(x + 7.5f, y - 6)
                                           .curve(x + 7.5f, y + 8, x + 3, y + 10, x, y + 10)
                                           .curve(x - 3, y + 10, x - 7.5f, y + 8, x - 7.5f, y - 6);
                    c.fill(scale, Paint::down(y - 6, y + 10, lighter(steel, 0.35f), lighter(steel, -0.35f)));
                    c.stroke(scale, 1.2f, kLine.faded(0.8f));
                }
        });
        part(Path().move(-40, 66).curve(-30, 104, 30, 104, 40, 66).line(52, 78).curve(38, 122, -38, 122, -52, 78),
             cloth(l.dress), 1.8f);
        mirror(0, 150, 24);
    }

    void plates(const Path& torso) {
        c.inside(torso, [&] {
            for (const float side : {-1.0f, 1.0f}) {
                part(Path().move(side * 8, 118).line(side * 86, 104).line(side * 80, 178).line(side * 10, 190),
                     cloth(lighter(l.trim, -0.2f)), 1.8f);
                c.stroke(Path().move(side * 16, 128).line(side * 76, 114).line(side * 71, 170).line(side * 17, 180), 2,
                         lighter(l.trim, 0.45f));
            }
        });
        part(Path::box(-130, 186, 260, 18), cloth(lighter(l.dress, -0.35f)), 1.8f);
        mirror(-42, 148, 17);
        mirror(42, 148, 17);
    }

    // The polished disc on a breastplate.
    void mirror(float x, float y, float r) {
        part(Path::circle(x, y, r), Paint::down(y - r, y + r, lighter(l.trim, 0.5f), lighter(l.trim, -0.35f)), 1.8f);
        c.fill(Path::circle(x, y, r * 0.68f),
               Paint::linear({x - r, y - r}, {x + r, y + r},
                             {{0, hex(0xffffff)}, {0.4f, hex(0xb9c6ca)}, {1, hex(0x5f6e76)}}));
    }

    void shoulder() {
        const Path guard = Path()
                               .move(-58, 74)
                               .curve(-92, 62, -134, 84, -138, 130)
                               .line(-126, 142)
                               .curve(-104, 128, -84, 122, -62, 116)
                               .curve(-54, 100, -54, 88, -58, 74);
        part(guard,
             Paint::linear({-130, 70}, {-70, 140},
                           {{0, lighter(l.trim, 0.3f)}, {0.4f, lighter(l.trim, -0.1f)}, {1, lighter(l.trim, -0.6f)}}));
        c.inside(guard, [&] {
            for (const float r : {50.0f, 38.0f, 26.0f})
                c.stroke(Path::circle(-88, 112, r, r * 0.8f), 2.4f, lighter(l.trim, -0.65f));
            for (const float r : {48.0f, 36.0f, 24.0f})
                c.stroke(Path::circle(-88, 111, r, r * 0.8f), 1, lighter(l.trim, 0.55f));
        });
        part(Path::circle(-90, 106, 9),
             Paint::radial({-93, 102}, 12, {{0, lighter(l.dress, 0.6f)}, {1, lighter(l.dress, -0.2f)}}), 1.4f);
    }

    void scarf() {
        const Color red = l.garb == 0 ? l.trim : dye::lacquer;
        part(Path()
                 .move(-34, 56)
                 .curve(-44, 70, -40, 82, 0, 92)
                 .curve(40, 82, 44, 70, 34, 56)
                 .curve(20, 70, -20, 70, -34, 56),
             cloth(mix(red, l.dress, 0.35f)), 1.8f);
        c.brush({{-26, 70}, {0, 80}, {26, 70}}, 0.8f, 2, 0.8f, kLine.faded(0.5f));
    }

    void fur() {
        Chance chance(5);
        for (int row = 0; row < 3; ++row)
            for (int i = 0; i < 46; ++i) {
                const float t = float(i) / 22.5f - 1, x = t * (62 + float(row) * 20),
                            y = 96 - float(row) * 13 + std::abs(t) * 16 + chance.between(-4, 4);
                c.brush({{x, y - 8}, {x + t * 9, y + 6}, {x + t * 16, y + 18}}, 8, 9, 1,
                        mix(hex(0x6d4c30), hex(0xcfae7c), chance.next()));
            }
    }

    void neck() {
        const float w = l.woman ? 12 : 18;
        part(Path().move(-w, 30).line(-w - 2, 62).quad(0, 82, w + 2, 62).line(w, 30),
             Paint::down(40, 74, lighter(l.skin, -0.42f), lighter(l.skin, -0.1f)), 1.6f);
    }

    Path jaw() const {
        if (l.woman)
            return Path()
                .move(-34, -18)
                .curve(-36, 14, -26, 34, -6, 49)
                .quad(0, 52, 6, 49)
                .curve(26, 34, 36, 14, 34, -18)
                .curve(32, -66, -32, -66, -34, -18);
        const float broad = l.beard == 4 || l.mood == 4 ? 5 : 0;
        return Path()
            .move(-38, -16)
            .curve(-40, 10, -36 - broad, 30, -22 - broad, 44)
            .quad(-10, 54, 0, 54)
            .quad(10, 54, 22 + broad, 44)
            .curve(36 + broad, 30, 40, 10, 38, -16)
            .curve(36, -70, -36, -70, -38, -16);
    }

    void face() {
        both([&] { part(Path::circle(l.woman ? -35 : -39, 4, 7, 11), lighter(l.skin, -0.12f), 1.6f); });
        const Path shape = jaw();
        part(shape,
             Paint::radial({-12, -14}, 78, {{0, lighter(l.skin, 0.22f)}, {0.5f, l.skin}, {1, lighter(l.skin, -0.3f)}}),
             1.8f);
        c.inside(shape, [&] {
            c.fill(Path().move(44, -60).curve(20, -20, 30, 20, 12, 60).line(50, 60),
                   lighter(l.skin, -0.45f).faded(0.22f));
            both([&] { c.glow(-21, 17, 13, 9, hex(0xe0503c).faded(l.woman ? 0.38f : 0.16f)); });
            if (l.paint) both([&] { c.brush({{-30, 10}, {-20, 15}, {-12, 13}}, 2, 5, 1, hex(0xc4281c)); });
            if (l.scar) c.brush({{20, -24}, {24, 0}, {18, 20}}, 1, 2.6f, 1, hex(0x8e3a2a));
        });
    }

    void eyes() {
        const float tilt = l.mood == 1 || l.mood == 4 ? 3.4f
                           : l.mood == 3              ? 1.6f
                           : l.woman                  ? -1.6f
                                                      : 0,
                    open = (l.woman       ? 5.6f
                            : l.mood == 4 ? 6.2f
                                          : 4.4f) *
                           l.lids;
        both([&] {
            const Path white = Path()
                                   .move(-25, 1 - tilt)
                                   .curve(-20, -open - 1, -12, -open, -7.5f, 2 + tilt * 0.4f)
                                   .curve(-12, open, -20, open - 0.5f, -25, 1 - tilt);
            c.fill(white, hex(0xfbf6ea));
            c.inside(white, [&] {
                const float r = l.woman ? 5 : l.mood == 4 ? 3.4f : 4;
                c.fill(Path::circle(-15.6f, -0.4f, r, r * 1.12f),
                       Paint::down(-5, 5, lighter(l.iris, -0.5f), lighter(l.iris, 0.3f)));
                c.fill(Path::circle(-15.6f, -0.4f, r * 0.5f), kLine);
                c.fill(Path::box(-30, -8, 26, 5.4f), kLine.faded(0.25f));
            });
            c.brush({{-27, 0.5f - tilt}, {-17, -open + 0.2f}, {-7, 2 + tilt * 0.4f}}, 1.4f, l.woman ? 3.6f : 3, 1.2f,
                    kLine);
            if (l.woman) c.brush({{-25, 0 - tilt}, {-29, -4 - tilt}}, 2.2f, 2, 0.5f, kLine);
            c.brush({{-22, open - 0.2f}, {-15, open + 0.6f}, {-9, 3.6f}}, 0.4f, 1, 0.4f, kLine.faded(0.6f));
            const float lift = l.mood == 2 ? -2 : 0, thick = (l.woman                       ? 2.2f
                                                              : l.beard == 4 || l.mood == 4 ? 7.2f
                                                                                            : 4.8f) *
                                                             l.brows;
            c.brush({{-29, -11 - tilt * 1.7f}, {-19, -15.5f - tilt * 0.5f + lift}, {-6.5f, -10.5f + tilt * 0.9f}}, 1,
                    thick, l.woman ? 1.4f : thick * 0.55f, lighter(l.hair, 0.04f));
        });
        // Highlights fall from one side on both eyes.
        for (const float x : {-17.0f, 14.0f}) c.fill(Path::circle(x, -2.2f, 1.5f), Color{1, 1, 1, 0.95f});
        if (l.mood == 1 || l.mood == 3)
            both([&] { c.brush({{-3.4f, -12}, {-2.6f, -7}}, 0.6f, 1.4f, 0.5f, lighter(l.skin, -0.55f)); });
    }

    void noseAndMouth() {
        const Color shade = lighter(l.skin, -0.5f);
        if (!l.woman) c.brush({{4, -4}, {5, 10}, {8, 18}}, 0.5f, 2, 0.8f, shade.faded(0.55f));
        c.brush({{-4.5f, 19.5f + l.nose}, {0, 22 + l.nose}, {l.woman ? 3.5f : 7.0f, 19 + l.nose}}, 0.6f,
                l.woman ? 1.3f : 2, 0.6f, shade);
        c.glow(-1, 13, 3.5f, 7, Color{1, 1, 1, 0.35f});
        if (l.woman) {
            part(Path().move(-8.5f, 33).quad(-4, 29.5f, 0, 31).quad(4, 29.5f, 8.5f, 33).quad(0, 41, -8.5f, 33),
                 Paint::down(29, 40, hex(0xd9433a), hex(0xb32a2a)), 0.4f);
            c.brush({{-8.5f, 33}, {0, 34}, {8.5f, 33}}, 0.7f, 1.3f, 0.7f, hex(0x6a1414));
            c.glow(0, 36.5f, 3.5f, 1.6f, Color{1, 1, 1, 0.7f});
            return;
        }
        if (l.mood == 4) {
            part(Path().move(-12, 31).quad(0, 28, 12, 31).quad(9, 43, 0, 43).quad(-9, 43, -12, 31), hex(0x5a1612), 1);
            c.fill(Path().move(-10, 31.5f).quad(0, 29.5f, 10, 31.5f).line(8.5f, 35).line(-8.5f, 35), hex(0xf6efdf));
            return;
        }
        const float bend = l.mood == 2 ? 3.5f : l.mood == 0 ? 1 : -2.4f;
        c.brush({{-11, 34 - bend * 0.6f}, {0, 34 + bend * 0.6f}, {11, 34 - bend * 0.6f}}, 0.8f, 2.6f, 0.8f,
                hex(0x6d2c20));
        c.brush({{-5, 40}, {0, 41}, {5, 40}}, 0.4f, 1.4f, 0.4f, shade.faded(0.6f));
    }

    void eyePatch() {
        c.stroke(Path().move(-40, -24).line(38, 6), 2.6f, kLine, false);
        part(Path().move(5, -10).line(27, -6).quad(28, 10, 15, 11).quad(4, 8, 5, -10),
             Paint::down(-10, 10, hex(0x4a3528), hex(0x1b120d)), 1.2f);
    }

    void strands(float top, float reach, float spread, int count) {
        Chance chance(uint32_t(count) + 3);
        for (int i = 0; i < count; ++i) {
            const float t = float(i) / float(count - 1) * 2 - 1, x = t * spread,
                        end = reach * (1 - t * t * 0.45f) + chance.between(-4, 4);
            c.brush({{x * 0.8f, top + std::abs(t) * -10}, {x, (top + end) / 2}, {x * 0.62f, end}}, 3, 6.5f, 0.8f,
                    i % 3 ? l.hair : lighter(l.hair, 0.22f));
        }
    }

    void moustache(float length, float thick) {
        both([&] {
            c.brush({{-1, 27}, {-9, 27.5f}, {-length, 33 + length * 0.28f}}, thick * 0.7f, thick, 0.6f, l.hair);
        });
    }

    void beard() {
        switch (l.beard) {
        case 1: moustache(17, 4); break;
        case 2:
            moustache(14, 2.8f);
            strands(44, 72, 7, 7);
            break;
        case 3:
            strands(44, 66, 21, 15);
            moustache(17, 4);
            break;
        case 4: {
            Chance chance(9);
            for (int i = 0; i < 46; ++i) {
                const float t = chance.between(-1, 1), x = t * 41, y = 46 - t * t * 36;
                c.brush({{x * 0.92f, y - 4}, {x * 1.1f, y + 9}, {x * 1.3f, y + 18 + chance.between(0, 9)}}, 5, 6, 0.6f,
                        i % 3 ? l.hair : lighter(l.hair, 0.2f));
            }
            moustache(24, 6.5f);
            break;
        }
        case 5:
            strands(42, 142, 22, 19);
            both([&] { c.brush({{-38, 8}, {-35, 34}, {-22, 58}}, 3, 6, 1, l.hair); });
            moustache(21, 4.4f);
            break;
        case 6:
            moustache(19, 1.9f);
            strands(46, 98, 5, 5);
            break;
        default: break;
        }
    }

    void hair() {
        if (l.hat == 1 || l.hat == 4 || l.hat == 10) return;
        if (l.woman) {
            part(Path()
                     .move(-37, 8)
                     .curve(-44, -38, -30, -62, 0, -64)
                     .curve(30, -62, 44, -38, 37, 8)
                     .curve(36, -14, 26, -30, 4, -40)
                     .curve(-18, -32, -33, -16, -37, 8),
                 hairPaint(), 1.6f);
            if (l.fringe > 0.5f)
                for (const float x : {-20.0f, -12.0f, -4.0f, 4.0f, 12.0f, 20.0f})
                    c.brush({{x * 0.7f, -46}, {x, -32}, {x * 1.08f, -19 - std::abs(x) * 0.12f}}, 7, 8, 1, l.hair);
            else if (l.fringe > 0.25f)
                both([&] { c.brush({{-26, -34}, {-37, -6}, {-35, 26}}, 5, 7, 1, l.hair); });
            for (const float x : {-28.0f, -16.0f, 14.0f, 27.0f})
                c.brush({{x * 0.4f, -56}, {x, -44}, {x * 1.25f, -18}}, 0.6f, 1.8f, 0.5f, lighter(l.hair, 0.32f));
            return;
        }
        part(Path()
                 .move(-40, 4)
                 .curve(-47, -36, -32, -62, 0, -63)
                 .curve(32, -62, 47, -36, 40, 4)
                 .line(35, -6)
                 .curve(34, -24, 24, -34, 0, -35)
                 .curve(-24, -34, -34, -24, -35, -6),
             hairPaint(), 1.6f);
        for (const float x : {-30.0f, -18.0f, -6.0f, 8.0f, 20.0f, 31.0f})
            c.brush({{x * 0.5f, -60}, {x * 0.85f, -48}, {x, -36}}, 0.6f, 1.8f, 0.5f, lighter(l.hair, 0.3f));
    }

    void gem(float x, float y, float r, const Color& color) {
        part(Path::circle(x, y, r),
             Paint::radial({x - r * 0.4f, y - r * 0.4f}, r * 1.5f,
                           {{0, lighter(color, 0.75f)}, {0.5f, color}, {1, lighter(color, -0.4f)}}),
             1);
    }

    Paint gilt(float top, float bottom) const {
        return Paint::down(top, bottom, lighter(l.trim, 0.55f), lighter(l.trim, -0.35f));
    }

    void knot(float y) {
        part(Path::circle(0, y, 14, 12), hairPaint(), 1.6f);
        part(Path().move(-12, y + 12).line(-10, y + 2).line(10, y + 2).line(12, y + 12), gilt(y, y + 12), 1.4f);
        c.stroke(Path().move(-21, y + 6).line(21, y + 6), 3, kLine, false);
        c.stroke(Path().move(-20, y + 6).line(20, y + 6), 1.5f, lighter(l.trim, 0.4f), false);
    }

    void hat() {
        switch (l.hat) {
        case 0: knot(-68); break;
        case 1: helmet(false); break;
        case 2: scholar(); break;
        case 3: crown(); break;
        case 4: hood(); break;
        case 5: turban(); break;
        case 6: feathers(); break;
        case 7: official(); break;
        case 8:
            knot(-66);
            band(l.dress);
            break;
        case 9: band(l.trim); break;
        case 10: helmet(true); break;
        case 11: buns(); break;
        case 12: phoenix(); break;
        case 13: flowers(); break;
        default: tails(); break;
        }
    }

    void band(const Color& color) {
        part(Path().move(-41, -22).quad(0, -42, 41, -22).line(41, -32).quad(0, -52, -41, -32), cloth(color), 1.4f);
        gem(0, -41.5f, 5, dye::jade);
    }

    void helmet(bool lion) {
        c.brush({{0, -74}, {lion ? 4.0f : 12.0f, -83}, {lion ? 12.0f : 44.0f, -72}, {lion ? 16.0f : 62.0f, -48}}, 8, 13,
                2, kLine);
        c.brush({{0, -74}, {lion ? 4.0f : 12.0f, -82}, {lion ? 12.0f : 44.0f, -71}, {lion ? 16.0f : 62.0f, -49}}, 4, 9,
                1, hex(0xc4281c));
        const Color metal = lion ? l.trim : mix(hex(0x8d979e), l.dress, 0.25f);
        both([&] {
            part(Path().move(-46, -22).curve(-52, 10, -50, 30, -56, 48).quad(-40, 46, -34, 30).quad(-39, 6, -38, -20),
                 Paint::linear({-56, 0}, {-34, 0}, {{0, lighter(metal, -0.1f)}, {1, lighter(metal, -0.5f)}}), 1.8f);
        });
        part(Path().move(-48, -22).curve(-46, -86, 46, -86, 48, -22).quad(0, -42, -48, -22),
             Paint::linear({-40, -70}, {44, -20},
                           {{0, lighter(metal, 0.55f)}, {0.4f, metal}, {1, lighter(metal, -0.5f)}}),
             2);
        c.brush({{0, -71}, {0, -52}, {0, -36}}, 2, 4, 2, gilt(-70, -36));
        part(Path().move(-50, -18).quad(0, -42, 50, -18).line(48, -30).quad(0, -54, -48, -30), gilt(-54, -18), 1.6f);
        if (lion) {
            for (const float x : {-14.0f, 14.0f})
                part(Path::circle(x, -48, 6), hex(0xfff3c8), 1.4f), c.fill(Path::circle(x, -47, 2.6f), kLine);
            both([&] { part(Path().move(-26, -58).line(-42, -78).line(-14, -68), gilt(-78, -58), 1.6f); });
        }
        gem(0, -38, 6.5f, lion ? hex(0xc4281c) : dye::jade);
    }

    // The soft cap of a strategist, with folds from front to back.
    void scholar() {
        const Color linen = mix(l.dress, hex(0xe9e4d6), 0.35f);
        part(Path()
                 .move(-40, -26)
                 .curve(-50, -62, -38, -82, 0, -82)
                 .curve(38, -82, 50, -62, 40, -26)
                 .quad(0, -46, -40, -26),
             Paint::linear({-40, -80}, {40, -24},
                           {{0, lighter(linen, 0.4f)}, {0.5f, linen}, {1, lighter(linen, -0.4f)}}),
             1.8f);
        for (const float x : {-24.0f, -12.0f, 0.0f, 12.0f, 24.0f})
            c.brush({{x * 1.1f, -78 + std::abs(x) * 0.3f}, {x * 1.2f, -58}, {x * 1.15f, -38 + std::abs(x) * 0.2f}},
                    0.6f, 2, 0.6f, kLine.faded(0.6f));
        part(Path().move(-42, -22).quad(0, -44, 42, -22).line(42, -31).quad(0, -53, -42, -31),
             cloth(lighter(l.dress, -0.25f)), 1.4f);
        gem(0, -42, 5, dye::jade);
        both([&] { c.brush({{-41, -24}, {-50, 10}, {-47, 52}}, 5, 7, 3, lighter(l.dress, -0.2f)); });
    }

    // A ruler's flat crown with strings of beads.
    void crown() {
        part(Path::box(-28, -68, 56, 30, 5), gilt(-68, -38), 1.6f);
        part(Path::polygon({{-50, -66}, {50, -66}, {56, -80}, {-56, -80}}),
             Paint::down(-80, -66, hex(0x2d2422), hex(0x110d0c)), 1.8f);
        c.stroke(Path().move(-50, -67).line(50, -67), 2, l.trim, false);
        for (int i = -4; i <= 4; ++i)
            for (int bead = 0; bead < 4; ++bead)
                if (std::abs(i) > 1)
                    c.fill(Path::circle(float(i) * 12, -61 + float(bead) * 7, 2.2f),
                           bead % 2 ? hex(0xd23a2a) : hex(0xf4e6b8));
        gem(0, -52, 6, hex(0xc4281c));
    }

    void hood() {
        part(Path()
                 .move(-46, 4)
                 .curve(-56, -40, -44, -82, 0, -82)
                 .curve(44, -82, 56, -40, 46, 4)
                 .line(38, -8)
                 .curve(36, -30, 20, -38, 0, -38)
                 .curve(-20, -38, -36, -30, -38, -8),
             Paint::linear({-44, -80}, {44, 0},
                           {{0, lighter(l.dress, 0.35f)}, {0.5f, l.dress}, {1, lighter(l.dress, -0.5f)}}),
             2);
        c.stroke(Path().move(-40, -10).curve(-36, -33, -20, -41, 0, -41).curve(20, -41, 36, -33, 40, -10), 3.4f, l.trim,
                 false);
        part(Path().move(-9, -44).line(0, -60).line(9, -44).line(0, -34), gilt(-60, -34), 1.4f);
        gem(0, -46, 4, hex(0xc4281c));
    }

    void turban() {
        part(Path()
                 .move(-44, -18)
                 .curve(-54, -60, -34, -80, 0, -80)
                 .curve(34, -80, 54, -60, 44, -18)
                 .quad(0, -40, -44, -18),
             cloth(l.trim), 2);
        for (const float y : {-68.0f, -56.0f, -44.0f})
            c.brush({{-44, y + 22}, {-4, y}, {42, y + 10}}, 1, 3, 1, lighter(l.trim, -0.55f));
        part(Path().move(38, -30).quad(62, -34, 70, -10).quad(56, -18, 40, -20), cloth(l.trim), 1.6f);
    }

    // Two pheasant feathers on a golden crown.
    void feathers() {
        both([&] {
            const std::vector<Point> feather = {{-12, -64}, {-34, -82}, {-70, -78}, {-104, -38}, {-118, 24}};
            c.brush(feather, 5, 11, 2, kLine);
            c.brush(feather, 3, 8, 1, hex(0xb5562a));
            for (int i = 0; i < 9; ++i) {
                const float t = float(i) / 9;
                c.brush({{-30 - t * 84, -82 + t * t * 92}, {-34 - t * 84, -74 + t * t * 92}}, 1.5f, 2, 1,
                        hex(0xf3dfa6));
            }
        });
        part(Path::polygon({{-30, -40}, {-36, -64}, {-18, -56}, {0, -80}, {18, -56}, {36, -64}, {30, -40}, {0, -48}}),
             gilt(-80, -40), 1.8f);
        gem(0, -57, 6.5f, hex(0xc4281c));
        band(l.dress);
    }

    void official() {
        both([&] {
            part(Path().move(-30, -50).line(-78, -56).quad(-88, -50, -78, -45).line(-30, -42), Paint(hex(0x2a2220)),
                 1.5f);
        });
        part(Path()
                 .move(-40, -26)
                 .line(-38, -56)
                 .quad(-34, -64, -24, -64)
                 .line(-20, -82)
                 .line(20, -82)
                 .line(24, -64)
                 .quad(34, -64, 38, -56)
                 .line(40, -26)
                 .quad(0, -44, -40, -26),
             Paint::linear({-36, -80}, {36, -30}, {{0, hex(0x5d514c)}, {0.4f, hex(0x2e2624)}, {1, hex(0x120e0d)}}),
             1.8f);
        gem(0, -50, 6, dye::jade);
    }

    void pin(float x, float y, float turn) {
        c.placed(x, y, 1, 1, turn, [&] {
            c.stroke(Path().move(0, 0).line(0, -26), 2.6f, lighter(l.trim, 0.1f), false);
            part(Path::star(0, -28, 8, 5, 0.55f), gilt(-36, -20), 1);
            gem(0, -28, 2.8f, hex(0xd2343a));
        });
    }

    void flower(float x, float y, float size, const Color& color) {
        for (int i = 0; i < 6; ++i)
            c.placed(x, y, 1, 1, float(i) * 60, [&] {
                part(Path::circle(0, -size * 0.62f, size * 0.42f, size * 0.52f),
                     Paint::down(-size, 0, lighter(color, 0.5f), color), 0.8f);
            });
        c.fill(Path::circle(x, y, size * 0.3f), dye::shine);
    }

    void buns() {
        both([&] {
            part(Path::circle(-30, -64, 17, 15), hairPaint(), 1.6f);
            c.brush({{-42, -66}, {-30, -73}, {-18, -64}}, 1, 2, 1, lighter(l.hair, 0.35f));
            part(Path().move(-42, -54).quad(-30, -48, -18, -54).line(-18, -49).quad(-30, -43, -42, -49), cloth(l.trim),
                 1);
        });
        flower(30, -50, 9, hex(0xe8707a));
    }

    void phoenix() {
        part(Path::circle(0, -70, 24, 14), hairPaint(), 1.6f);
        part(Path()
                 .move(-34, -42)
                 .quad(-30, -66, -10, -58)
                 .quad(0, -84, 10, -58)
                 .quad(30, -66, 34, -42)
                 .quad(0, -58, -34, -42),
             gilt(-84, -42), 1.5f);
        gem(0, -60, 5.5f, hex(0xc4281c));
        both([&] {
            pin(-30, -52, -58);
            for (int i = 0; i < 4; ++i)
                c.fill(Path::circle(-53, -58 + float(i) * 8, 2.2f), i % 2 ? hex(0xd2343a) : dye::shine);
        });
    }

    void flowers() {
        part(Path::circle(6, -70, 25, 13), hairPaint(), 1.6f);
        flower(-26, -52, 14, hex(0xe25f74));
        flower(-8, -64, 10, hex(0xf4a9b0));
        pin(24, -58, 50);
    }

    void tails() {
        both([&] {
            c.brush({{-30, -54}, {-62, -46}, {-72, 10}, {-60, 66}}, 14, 24, 4, kLine);
            c.brush({{-30, -54}, {-62, -46}, {-72, 10}, {-60, 66}}, 11, 20, 2, hairPaint());
            part(Path::circle(-44, -50, 7, 8), gilt(-58, -42), 1.2f);
        });
        band(l.trim);
    }

    Canvas& c;
    const Looks& l;
};

void paintFace(Canvas& canvas, const Picture& picture) {
    const float scale = float(canvas.width) / 284;
    const Looks looks = looksOf(picture);
    canvas.placed(142 * scale, 86 * scale, scale, scale, 0, [&] { Bust(canvas, looks).paint(); });
}

const AddKinds faces{{"face", paintFace}};

} // namespace
