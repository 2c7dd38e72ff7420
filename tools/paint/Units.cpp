// The small figures on the battle map. A sheet is a strip of square frames:
//   mov  down 2, up 2, left 2, standing down, up, left, weak 2
//   atk  four steps of a blow down, up, left
//   spc  guard down, up, left, hit, arms up, cheer, standing down 2, up 2, left 2
// Figures that look right are mirrored by the game.

#include <cmath>
#include <stdexcept>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// Paints a strip of square frames, one small figure in each, from the settings of one Picture.
// paintUnit picks the list of frames, turns the settings into a Soldier, and builds a short-lived
// Figure per frame in two passes, shadows first and bodies second. A Figure paints from back to
// front in units around the point under its feet, so later shapes cover earlier ones. Class and
// hat are plain indices that the painting code compares with literal numbers, so the order of the
// name tables is part of the logic.
const Color kLine = hex(0x1f140e);

// The position of a name is the job number. "rider" is 10, which selects entry 10 of weapons and
// hats in soldierOf and is tested as 10 for riding and for the plume. Append new names at the end
// and lengthen both arrays with them, or the lookup reads past their end.
const std::vector<std::string> kClasses = {"foot",   "horse",  "archer", "spear", "cart", "fighter", "mage",
                                           "priest", "dancer", "healer", "rider", "lord", "machine", "militia"};
// Same order as the outer lists in framesOf, because the index found here selects the list there.
const std::vector<std::string> kSheets = {"mov", "atk", "spc"};

enum class Side { Down, Up, Left };
enum class Pose { Stand, Walk, Guard, Hit, Cheer, Weak, Strike };

struct Frame {
    Side side;
    Pose pose;
    // Meaning depends on the pose: 0 to 3 through a blow, 0 or 1 elsewhere. During Strike it
    // indexes the four-entry arrays in arm(), so it must stay below 4.
    int step = 0;
};

// Built on the first call and kept for the life of the program. Figure holds references to single
// frames, so the lists must not be temporaries.
const std::vector<std::vector<Frame>>& framesOf() {
    using enum Side;
    using enum Pose;
    // Position in a list is position in the strip, counted from the top. The lengths are 11, 12
    // and 12, and paintUnit derives the required canvas height from them. Entries without a third
    // value have step 0.
    static const std::vector<std::vector<Frame>> frames = {
        {{Down, Walk, 0},
         {Down, Walk, 1},
         {Up, Walk, 0},
         {Up, Walk, 1},
         {Left, Walk, 0},
         {Left, Walk, 1},
         {Down, Stand},
         {Up, Stand},
         {Left, Stand},
         {Down, Weak, 0},
         {Down, Weak, 1}},
        {{Down, Strike, 0},
         {Down, Strike, 1},
         {Down, Strike, 2},
         {Down, Strike, 3},
         {Up, Strike, 0},
         {Up, Strike, 1},
         {Up, Strike, 2},
         {Up, Strike, 3},
         {Left, Strike, 0},
         {Left, Strike, 1},
         {Left, Strike, 2},
         {Left, Strike, 3}},
        {{Down, Guard},
         {Up, Guard},
         {Left, Guard},
         {Down, Hit},
         {Down, Cheer, 0},
         {Down, Cheer, 1},
         {Down, Stand, 0},
         {Down, Stand, 1},
         {Up, Stand, 0},
         {Up, Stand, 1},
         {Left, Stand, 0},
         {Left, Stand, 1}},
    };
    return frames;
}

// One Soldier serves a whole sheet; what changes between frames lives in Frame. For the machine
// jobs 4 and 12 only job, coat and trim influence the picture.
struct Soldier {
    int job = 0;
    Color coat, trim, skin, hair, horse;
    std::string weapon;
    int hat = 0;
    bool rides = false, robed = false, woman = false;
};

// The index is the case number in hat(). Elsewhere 0 and 3 suppress the hair and 7 adds a cape, so
// these positions must hold.
const std::vector<std::string> kHats = {"helmet", "band", "scholar", "hood", "buns", "crown", "turban", "feathers"};

// The job comes first because it supplies the fallback for weapon, hat and sex. A "healer" is job
// 9, hence a jar, hat 1 (the band) and a robe.
Soldier soldierOf(const Picture& picture) {
    static const char* const weapons[] = {"blade",  "halberd", "bow", "spear", "",      "axe", "fan",
                                          "scroll", "ring",    "jar", "bow",   "sword", "",    "spear"};
    static const int hats[] = {0, 0, 1, 0, 1, 1, 2, 2, 4, 1, 0, 5, 0, 6};
    Soldier s;
    s.job = picture.choice("of", kClasses);
    s.coat = picture.color("color", hex(0x3d6fa8));
    s.trim = picture.color("trim", dye::gold);
    s.skin = picture.color("skin", hex(0xf0c79a));
    s.hair = picture.color("hair", hex(0x241b18));
    s.horse = picture.color("horse", hex(0x8a5a36));
    s.weapon = picture.text("weapon", weapons[s.job]);
    s.hat = picture.choice("hat", kHats, hats[s.job]);
    // Riding and robes follow from the job alone; the picture has no setting for them.
    s.rides = s.job == 1 || s.job == 10;
    s.robed = s.job == 6 || s.job == 7 || s.job == 8 || s.job == 9;
    s.woman = picture.choice("sex", {"man", "woman"}, s.job == 8) == 1;
    return s;
}

// Painted around the middle of the ground under the feet, 80 units a frame.
class Figure {
public:
    // Stores references only, so canvas, soldier and frame must outlive the figure.
    Figure(Canvas& canvas, const Soldier& soldier, const Frame& frame) : c(canvas), s(soldier), f(frame) {}

    void paintShadow() { c.glow(0, 0, s.rides || s.job == 4 || s.job == 12 ? 26 : 18, 6, Color{0, 0, 0, 0.55f}); }
    void paint() {
        // Machines have no limbs or face, so they leave before any of the body code.
        if (s.job == 4 || s.job == 12) return machine();
        // Moves the mounted branch only. On foot, person() does the breathing itself by shifting
        // torso and head.
        const float bob = f.pose == Pose::Walk || f.pose == Pose::Stand ? (f.step ? 1.5f : 0) : 0;
        // Facing left, negative is forward. A blow draws back by 1 at step 0, lunges by 4 at steps
        // 1 and 2 and recovers to 2 at step 3; being hit pushes the other way by 4.
        const float lean = f.pose == Pose::Strike ? float(f.step == 0  ? 1
                                                          : f.step < 3 ? -4
                                                                       : -2)
                           : f.pose == Pose::Hit  ? 4
                                                  : 0;
        if (s.rides) {
            const float shift = f.side == Side::Left ? lean * 0.6f : 0;
            // The horse goes first so that the rider covers its back. The rider is smaller, sits
            // 13 units higher and has no legs of his own; both share shift and bob, which keeps
            // him in the saddle.
            c.placed(shift, bob, 0.92f, 0.92f, 0, [&] { mount(); });
            c.placed(shift + (f.side == Side::Left ? 3 : 0), -13 + bob, 0.82f, 0.82f, f.side == Side::Left ? lean : 0,
                     [&] { person(false); });
            // Seen from the front, the horse's head is nearer than the rider and has to be painted
            // after him. From the left, mount() already includes it.
            if (f.side == Side::Down) c.placed(0, bob, 0.92f, 0.92f, 0, [&] { horseHead(); });
            return;
        }
        // Riders have returned by now. The figure on foot sinks: no legs, 4 units lower, squashed
        // to 86 percent of its height, and tilting between 2 and 5 degrees.
        if (f.pose == Pose::Weak) {
            c.placed(0, 4, 1, 0.86f, f.step ? 5 : 2, [&] { person(false); });
            return;
        }
        // At step 1 of a blow lean is -4: facing left, that is 2.8 units forward with a tilt of
        // -6; facing down, 1.6 units down the frame, towards the viewer, with a tilt of -4.
        c.placed(f.side == Side::Left ? lean * 0.7f : 0, f.side == Side::Down ? -lean * 0.4f : 0, 1, 1,
                 f.side == Side::Left ? lean * 1.5f : lean, [&] { person(true); });
    }

private:
    // The line is centred on the edge and the fill then covers its inner half, leaving a rim of
    // 1.3 units outside; the other order would thin the shape. Light falls from the upper left, so
    // top and bottom should span the shape for the shading to show.
    void part(const Path& path, const Color& color, float top, float bottom) {
        c.stroke(path, 2.6f, kLine);
        c.fill(path, Paint::linear({-10, top}, {10, bottom},
                                   {{0, lighter(color, 0.35f)}, {0.5f, color}, {1, lighter(color, -0.4f)}}));
    }

    // Seen from behind, the arm is painted before the body, which then hides part of it; otherwise
    // it goes on top. Only torso and head take the standing bob, while feet and hand stay still.
    void person(bool legs) {
        const float bob = f.pose == Pose::Stand && f.step ? 1 : 0;
        if (legs) this->legs();
        const bool behind = f.side == Side::Up;
        if (behind) arm();
        c.placed(0, bob, 1, 1, 0, [&] {
            torso();
            head();
        });
        if (!behind) arm();
    }

    void legs() {
        // The robe reaches down to y -1 and takes the place of legs.
        if (s.robed) return;
        // In the side view stride spreads the legs: x is 9 and -9 at walking step 1, but 1 and -1
        // at step 0. In the front and back views it raises one foot instead, by 4 * 0.8 = 3.2
        // units, on alternating sides.
        const float stride = f.pose == Pose::Walk ? (f.step ? 4.0f : -4.0f) : f.pose == Pose::Strike ? 3 : 0;
        for (const float side : {-1.0f, 1.0f}) {
            const float x = side * 5 + (f.side == Side::Left ? stride * side : 0),
                        lift = f.side == Side::Left ? 0 : std::max(0.0f, stride * side) * 0.8f;
            part(Path::box(x - 4, -14 - lift, 8, 12, 2), hex(0x4a4038), -14, 0);
            // The boot sticks out 1.5 units further to the left in the side view, as a toe.
            part(Path::box(x - 4.8f - (f.side == Side::Left ? 1.5f : 0), -4.5f - lift, 10, 5, 2), hex(0x2e241d), -5, 1);
        }
    }

    void torso() {
        // Half the width of the body; the side view is narrower.
        const float w = f.side == Side::Left ? 10 : 13;
        if (s.robed) {
            const float sway = f.pose == Pose::Walk ? (f.step ? 2.0f : -2.0f) : 0;
            part(Path()
                     .move(-w * 0.75f, -34)
                     .line(w * 0.75f, -34)
                     .quad(w + 2, -14, w + 4 + sway, -1)
                     .line(-w - 4 + sway, -1)
                     .quad(-w - 2, -14, -w * 0.75f, -34),
                 s.coat, -34, 0);
            c.stroke(Path().move(-w - 2 + sway, -3).line(w + 2 + sway, -3), 2, s.trim, false);
        } else {
            part(Path()
                     .move(-w * 0.8f, -33)
                     .line(w * 0.8f, -33)
                     .line(w, -18)
                     .line(w + 1.5f, -9)
                     .line(-w - 1.5f, -9)
                     .line(-w, -18),
                 s.coat, -34, -8);
            // Three seams across the skirt of the coat, at -15.5, -12.5 and -9.5.
            for (float y = -15.5f; y < -9; y += 3) c.stroke(Path().move(-w, y).line(w, y), 1, kLine.faded(0.6f), false);
        }
        c.stroke(Path().move(-w, -19).line(w, -19), 2.6f, s.trim, false);
        // The back view ends here: a cape for job 11 or the feathered hat, and none of the collar,
        // chest disc or shoulder pieces that follow.
        if (f.side == Side::Up) {
            if (s.job == 11 || s.hat == 7)
                part(Path().move(-10, -33).line(10, -33).line(14, -3).line(-14, -3), lighter(s.coat, -0.25f), -33, -3);
            return;
        }
        if (s.robed)
            c.stroke(Path().move(5, -34).line(-2, -24).line(-2, -19), 2, hex(0xf4ead2), false);
        else if (f.side == Side::Down)
            c.fill(Path::circle(0, -26, 3.6f), Paint::down(-30, -22, hex(0xffffff), hex(0x8c99a0)));
        // The side view keeps one shoulder piece, near the middle of the body; the front view has
        // one at each edge.
        if (!s.robed)
            for (const float side : {-1.0f, 1.0f})
                if (f.side != Side::Left || side > 0)
                    part(Path::circle(f.side == Side::Left ? 1 : side * (w - 0.5f), -31, 5, 4), s.trim, -35, -27);
    }

    // Large heads: the class and the face must be read at a glance.
    void head() {
        const float y = -46;
        const float x = f.side == Side::Left ? -2 : 0;
        // Everything on the head uses coordinates around its centre, so this single tilt carries
        // face, hair and hat along.
        c.placed(x, y, 1, 1,
                 f.pose == Pose::Hit    ? 10
                 : f.pose == Pose::Weak ? 12
                                        : 0,
                 [&] {
                     // Long hair comes before the face so that it falls behind it. In the back
                     // view the hair-coloured circle below then covers the skin.
                     if (s.woman)
                         part(Path().move(-13, -4).quad(-16, 14, -10, 18).line(10, 18).quad(16, 14, 13, -4), s.hair,
                              -10, 18);
                     part(Path::circle(0, 0, 12.5f, 13), s.skin, -12, 12);
                     if (f.side == Side::Up) part(Path::circle(0, -0.5f, 13, 13.4f), s.hair, -13, 12);
                     if (f.side == Side::Down) features(0);
                     if (f.side == Side::Left) features(-5);
                     hair();
                     hat();
                 });
    }

    // The turn slides the face sideways: with -5 the eyes sit at -10 and 0 instead of -5 and 5, so
    // the face looks left. Cheeks and mouth move by slightly less.
    void features(float turn) {
        const bool hurt = f.pose == Pose::Hit || f.pose == Pose::Weak;
        for (const float side : {-1.0f, 1.0f}) {
            const float x = side * 5 + turn;
            if (x > 4 && turn != 0) continue;
            // Hurt eyes are short slanted strokes, and the rest of the eye and the brow are
            // skipped.
            if (hurt) {
                c.stroke(Path().move(x - 2, 1).line(x + 2, 3), 1.5f, kLine, false);
                continue;
            }
            c.fill(Path::circle(x, 2.4f, 1.9f, 2.7f), kLine);
            c.fill(Path::circle(x - 0.6f, 1.4f, 0.8f), Color{1, 1, 1, 1});
            // The inner end of the brow drops by 1.5 units in a blow, from -2.4 to -0.9, which
            // makes a frown.
            if (!s.woman)
                c.stroke(Path()
                             .move(x - 2.6f * side, -2.4f + (f.pose == Pose::Strike ? 1.5f : 0))
                             .line(x + 2.6f * side, -3.2f),
                         1.5f, kLine, false);
        }
        for (const float side : {-1.0f, 1.0f}) c.glow(side * 7 + turn * 0.8f, 6, 3, 2, hex(0xe5604a).faded(0.4f));
        if (f.pose == Pose::Cheer || f.pose == Pose::Strike)
            c.fill(Path::circle(turn * 0.9f, 8, 2, 1.8f), hex(0x6a1a14));
        else
            c.stroke(Path().move(turn * 0.9f - 1.6f, 8).line(turn * 0.9f + 1.6f, 8), 1.1f, hex(0x7a3424), false);
    }

    // Painted only where it can show: the back view has its hair from head(), and helmet and hood
    // cover the scalp.
    void hair() {
        if (f.side == Side::Up || s.hat == 0 || s.hat == 3) return;
        const float turn = f.side == Side::Left ? 3.5f : 0;
        c.fill(Path()
                   .move(-12.5f, 1)
                   .curve(-15, -17, 15, -17, 12.5f, 1)
                   .curve(11 + turn * 0.3f, -6, 4, -7.5f, turn - 2, -7)
                   .curve(-6, -7, -11, -5, -12.5f, 1),
               s.hair);
        // Facing left, the back of the head is on the right, so the lock hangs there.
        if (f.side == Side::Left) c.fill(Path().move(4, -9).line(13, -5).line(12, 8).line(6, 6), s.hair);
    }

    void hat() {
        switch (s.hat) {
        case 0: {
            const Color steel = mix(hex(0x9aa5ac), s.coat, 0.2f);
            // The plume precedes the dome, which hides its root. Mounted jobs get a red one,
            // others the trim colour.
            c.brush({{0, -17}, {f.side == Side::Left ? 6.0f : 0.0f, -22}, {f.side == Side::Left ? 12.0f : 5.0f, -17}},
                    4, 5, 1.5f, s.job == 1 || s.job == 10 ? hex(0xd0321f) : s.trim);
            // Two cheek guards from the front and back, a single neck guard at the rear of the
            // head from the side.
            if (f.side != Side::Left)
                part(Path()
                         .move(-14, -2)
                         .line(-15, 8)
                         .line(-9, 5)
                         .line(-10, -3)
                         .move(14, -2)
                         .line(15, 8)
                         .line(9, 5)
                         .line(10, -3),
                     steel, -2, 8);
            else
                part(Path().move(3, -4).line(4, 8).line(14, 9).line(14, -3), steel, -4, 9);
            part(Path().move(-14, -2.5f).curve(-14, -20, 14, -20, 14, -2.5f).quad(0, -8, -14, -2.5f), steel, -17, -2);
            c.stroke(Path().move(-13.5f, -3.5f).quad(0, -9, 13.5f, -3.5f), 2.2f, s.trim, false);
            break;
        }
        case 1:
            part(Path::circle(f.side == Side::Left ? 3.0f : 0.0f, -15, 4.5f), s.hair, -19, -11);
            c.stroke(Path().move(-13, -4).quad(0, -10, 13, -4), 3.4f, s.coat, false);
            break;
        case 2:
            part(Path().move(-13, -4).line(-12, -18).quad(0, -23, 12, -18).line(13, -4).quad(0, -10, -13, -4),
                 mix(s.coat, hex(0xf2ecdc), 0.55f), -20, -4);
            break;
        case 3:
            part(Path().move(-14, 6).curve(-18, -22, 18, -22, 14, 6).curve(11, -8, -11, -8, -14, 6), s.coat, -18, 6);
            c.stroke(Path().move(-12.5f, 2).curve(-10, -9, 10, -9, 12.5f, 2), 1.8f, s.trim, false);
            break;
        case 4:
            for (const float side : {-1.0f, 1.0f}) part(Path::circle(side * 9, -14, 5.4f), s.hair, -19, -9);
            c.fill(Path::star(9, -11, 4), hex(0xf07a86));
            break;
        case 5:
            part(Path::polygon({{-10, -9}, {-12, -19}, {-5, -15}, {0, -22}, {5, -15}, {12, -19}, {10, -9}}), s.trim,
                 -22, -9);
            break;
        case 6:
            part(Path().move(-14, -3).curve(-15, -20, 15, -20, 14, -3).quad(0, -9, -14, -3), s.trim, -18, -3);
            c.brush({{10, -6}, {17, -5}, {19, 2}}, 4, 4, 1, s.trim);
            break;
        // Hat 7, the feathers. They are painted before the cap so that it covers where they start.
        default:
            for (const float side : {-1.0f, 1.0f})
                c.brush({{side * 3, -14}, {side * 12, -24}, {side * 25, -16}, {side * 28, 2}}, 3.4f, 3.6f, 0.8f,
                        hex(0xc8642e));
            part(Path::polygon({{-10, -8}, {-11, -17}, {0, -21}, {11, -17}, {10, -8}}), s.trim, -21, -8);
            break;
        }
    }

    // The hand with the weapon, swung through four steps of a blow.
    void arm() {
        // The kind is the text before the first colon, or the whole text if there is none. It
        // decides grip and size here, while paintMark gets the full weapon string.
        const std::string kind = s.weapon.substr(0, s.weapon.find(':'));
        const bool shaft = kind == "spear" || kind == "halberd", bow = kind == "bow",
                   blade = kind == "sword" || kind == "blade" || kind == "axe";
        // Resting position of the hand. The weapon is on the left of the frame from the front and
        // side and on the right from behind, so its angle changes sign there.
        float turn = f.side == Side::Left ? (blade ? -50.0f : -8.0f) : -16.0f;
        float x = f.side == Side::Left ? -13.0f : f.side == Side::Up ? 14.0f : -14.0f, y = -22;
        if (f.side == Side::Up) turn = -turn;
        if (f.pose == Pose::Strike) {
            // Angles for the four steps: raised, coming down, struck, easing back. At step 2 the
            // side view uses -72, the front view -72 * 0.9 - 30 = -94.8 and the back view 60 + 72
            // = 132.
            const float swing[] = {62, 20, -72, -58};
            turn = f.side == Side::Left   ? swing[f.step]
                   : f.side == Side::Down ? swing[f.step] * 0.9f - 30
                                          : 60 - swing[f.step];
            // How far the hand travels with the blow. At step 2 it moves 9 units left from the
            // side, 6.3 down from the front and 9 up from behind, each time the way the figure
            // faces.
            const float reach[] = {2, -3, -9, -6};
            if (f.side == Side::Left)
                x += reach[f.step];
            else
                y += f.side == Side::Down ? -reach[f.step] * 0.7f : reach[f.step];
        }
        if (f.pose == Pose::Cheer) turn = f.step ? 10.0f : 0.0f, y = -44;
        // The comma keeps all three assignments under the condition. Halving x brings the hand in
        // front of the body and preserves its sign, which the mirroring and the shoulder below
        // depend on.
        if (f.pose == Pose::Guard) turn = f.side == Side::Left ? 28.0f : 48.0f, x *= 0.5f, y = -27;
        if (f.pose == Pose::Weak) turn = 70, y = -14;
        if (f.pose == Pose::Walk) y += f.step ? -1.5f : 1;
        if (!s.weapon.empty()) {
            const float size = shaft ? 50 : bow ? 36 : blade ? 34 : 22;
            // A bow ignores the swing and stays upright in every pose; only the hand moves.
            if (bow) turn = 0;
            // Marks lie aslant; this sets them upright first.
            c.placed(x, y, 1, 1, turn, [&] {
                // A blade on one side of the shaft points away from the head.
                c.placed(0, 0, kind == "halberd" && x < 0 ? -1 : 1, 1, 0, [&] {
                    c.placed(0, 0, 1, 1,
                             bow              ? (f.side == Side::Left   ? 135.0f
                                                 : f.side == Side::Down ? 45.0f
                                                                        : -135.0f)
                             : shaft || blade ? -40.0f
                                              : 0.0f,
                             [&] {
                                 // Shafts and bows are placed at the hand itself. Other weapons
                                 // are shifted so that the hand holds an end: a blade of size 34
                                 // moves by about 7.5 and -8.8 units before it is turned.
                                 paintMark(c, s.weapon, shaft || bow ? 0 : size * 0.22f,
                                           shaft || bow ? 0 : -size * 0.26f, size);
                             });
                });
            });
        }
        // Sleeve and hand follow the weapon so that the fingers close over the grip. The dark
        // stroke of 8.4 under the coat colour of 5.8 leaves the same 1.3 rim as part().
        const float shoulder = f.side == Side::Left ? 0 : x > 0 ? 11 : -11;
        c.stroke(Path().move(shoulder, -29).line(x, y), 8.4f, kLine, false);
        c.stroke(Path().move(shoulder, -29).line(x, y), 5.8f, s.coat, false);
        part(Path::circle(x, y, 3.5f), s.skin, y - 3, y + 3);
        // The second arm is hidden in the side view. Elsewhere it hangs on the side opposite the
        // weapon and goes up only in a cheer.
        if (f.side != Side::Left) {
            const float other = x > 0 ? -13.0f : 13.0f, low = f.pose == Pose::Cheer ? -42.0f : -18.0f;
            c.stroke(Path().move(other * 0.85f, -29).line(other, low), 8.4f, kLine, false);
            c.stroke(Path().move(other * 0.85f, -29).line(other, low), 5.8f, s.coat, false);
            part(Path::circle(other, low, 3.5f), s.skin, low - 3, low + 3);
        }
    }

    // The lift raises leg and hoof together, so the leg keeps its length.
    void hoof(float x, float lift) {
        part(Path::box(x - 3, -13 - lift, 6, 12, 2), s.horse, -13, 0);
        part(Path::box(x - 3.4f, -3.5f - lift, 6.8f, 4, 1), hex(0x2c211b), -4, 1);
    }

    void mount() {
        const bool weak = f.pose == Pose::Weak;
        // Odd steps of a walk or blow give 3.5, anything else 0. One group of hooves is lifted by
        // step and the other by 3.5 - step, so they swap between frames; a standing horse keeps
        // the second group raised.
        const float step = f.pose == Pose::Walk || f.pose == Pose::Strike ? (f.step % 2 ? 3.5f : 0) : 0;
        if (f.side == Side::Left) {
            // The tail goes first, behind the body; neck, mane and saddle cloth are layered over
            // the body afterwards.
            c.brush({{21, -20}, {29, -17}, {28, -4}}, 5, 7, 1, lighter(s.horse, -0.6f));
            hoof(-12, step), hoof(-6, 3.5f - step), hoof(13, 3.5f - step), hoof(18, step);
            part(Path()
                     .move(-17, -22)
                     .quad(2, -29, 21, -23)
                     .quad(26, -14, 20, -10)
                     .quad(2, -6, -14, -10)
                     .quad(-21, -14, -17, -22),
                 s.horse, -28, -8);
            part(Path()
                     .move(-11, -22)
                     .curve(-16, -32, -20, -40, -26, -40)
                     .line(-27, -44)
                     .line(-22, -41)
                     .curve(-30, -37, -36, -31, -36, -27)
                     .curve(-34, -23, -30, -25, -27, -28)
                     .curve(-24, -22, -20, -14, -16, -12),
                 s.horse, -42, -12);
            c.brush({{-22, -40}, {-14, -34}, {-10, -24}}, 3, 5, 2, lighter(s.horse, -0.6f));
            c.fill(Path::circle(-28, -34, 1.4f), kLine);
            part(Path::box(-6, -26, 17, 11, 2), s.coat, -26, -14);
            return;
        }
        for (const float side : {-1.0f, 1.0f}) hoof(side * 8, side > 0 ? step : 3.5f - step);
        part(Path::circle(0, -16, 14, 11), s.horse, -27, -6);
        part(Path().move(-15, -24).line(15, -24).line(17, -11).line(11, -13).line(-11, -13).line(-17, -11), s.coat, -24,
             -11);
        // The tail shows over the rump from behind, and its tip swings from -2 to 1.5 with the
        // step.
        if (f.side == Side::Up)
            c.brush({{0, -20}, {weak ? 3.0f : 1.0f, -12}, {step - 2, -3}}, 4, 7, 2, lighter(s.horse, -0.6f));
    }

    // Uses the same origin and scale as mount(), so the head meets the chest painted there.
    void horseHead() {
        part(Path()
                 .move(-6, -24)
                 .line(-7, -31)
                 .line(-3, -27)
                 .line(3, -27)
                 .line(7, -31)
                 .line(6, -24)
                 .quad(7, -14, 4, -7)
                 .quad(0, -4, -4, -7)
                 .quad(-7, -14, -6, -24),
             s.horse, -28, -5);
        c.brush({{0, -28}, {1, -22}, {0, -16}}, 3, 4, 1, lighter(s.horse, -0.6f));
        for (const float side : {-1.0f, 1.0f})
            c.fill(Path::circle(side * 3.9f, -18, 1.3f, 1.7f), kLine),
                c.fill(Path::circle(side * 1.8f, -8, 0.9f), kLine);
        c.stroke(Path().move(-5, -12).line(5, -12), 1.6f, s.trim, false);
    }

    // A catapult on wheels; the machine without a crew is clad in iron.
    void machine() {
        const Color timber = s.job == 12 ? hex(0x6b747b) : hex(0x8c6238);
        const float recoil = f.pose == Pose::Strike ? (f.step == 2 ? 2.0f : 0) : 0;
        // Angle of the throwing arm: 62 drawn back, 20 on the way, -28 once released at steps 2
        // and 3. At rest it waits at 55, and when weak it drops to 80.
        const float arm = f.pose == Pose::Strike  ? (f.step == 0   ? 62.0f
                                                     : f.step == 1 ? 20.0f
                                                                   : -28.0f)
                          : f.pose == Pose::Weak  ? 80
                          : f.pose == Pose::Cheer ? 0
                                                  : 55;
        // Horizontal scale: the front and back views reuse the side view, narrowed to 72 percent,
        // and the negative value mirrors it for the back.
        const float face = f.side == Side::Left ? 1 : f.side == Side::Down ? 0.72f : -0.72f;
        c.placed(recoil, f.pose == Pose::Walk && f.step ? -1 : 0, face, 1, f.pose == Pose::Weak ? 6 : 0, [&] {
            part(Path::polygon({{-24, -17}, {24, -17}, {27, -9}, {-27, -9}}), timber, -18, -8);
            part(Path::polygon({{-6, -17}, {0, -41}, {6, -17}, {2, -17}, {0, -30}, {-2, -17}}), timber, -40, -17);
            // The arm turns about the top of the frame at height 37. Beam, counterweight, sling
            // and stone are drawn relative to that pivot and swing as one.
            c.placed(0, -37, 1, 1, arm, [&] {
                part(Path::box(-2.5f, -27, 5, 42, 2), lighter(timber, 0.1f), -26, 14);
                part(Path::box(-7, 9, 14, 10, 2), hex(0x565047), 9, 19);
                part(Path().move(-8, -32).quad(0, -22, 8, -32).line(6, -24).line(-6, -24), hex(0x6a4526), -32, -24);
                // The stone is gone from step 2 of a blow, when the arm has swung over.
                if (f.pose != Pose::Strike || f.step < 2) part(Path::circle(0, -33, 5.5f), hex(0x8f9499), -38, -28);
            });
            for (const float x : {-17.0f, 17.0f})
                c.placed(x, -7, 1, 1, f.step ? 22 : 0, [&] {
                    part(Path::circle(0, 0, 8), hex(0x6a4526), -8, 8);
                    // Three strokes through the hub make six spokes. They repeat every 60 degrees,
                    // so the turn of 22 shows as rolling.
                    for (const float turn : {0.0f, 60.0f, 120.0f})
                        c.placed(0, 0, 1, 1, turn,
                                 [&] { c.stroke(Path().move(-6, 0).line(6, 0), 1.6f, hex(0xc59a62), false); });
                    c.fill(Path::circle(0, 0, 2.2f), s.trim);
                });
            c.stroke(Path().move(20, -17).line(20, -46), 2, kLine, false);
            part(Path::polygon({{21, -46}, {34, -42}, {21, -35}}), s.coat, -46, -35);
        });
    }

    Canvas& c;
    const Soldier& s;
    const Frame& f;
};

void paintUnit(Canvas& canvas, const Picture& picture) {
    const std::vector<Frame>& frames = framesOf()[size_t(picture.choice("sheet", kSheets))];
    const float side = float(canvas.width);
    // Frames are stacked downwards, so a "mov" sheet 48 pixels wide must be 48 * 11 = 528 high.
    // The check comes before any painting, so a wrong size leaves the canvas untouched.
    if (canvas.height != canvas.width * int(frames.size()))
        throw std::runtime_error("a sheet of this kind is " + std::to_string(frames.size()) + " times as high as wide");
    const Soldier soldier = soldierOf(picture);
    // Takes the painting method as a parameter so that both passes share the same clipping and
    // placing.
    const auto eachFrame = [&](void (Figure::*paint)()) {
        for (size_t i = 0; i < frames.size(); ++i) {
            const float top = side * float(i);
            // Nothing of a frame may reach into its neighbour.
            canvas.inside(Path::box(0, top, side, side), [&] {
                // The width of a frame is 86 units. The feet stand at 86 percent of its height,
                // which leaves about 74 units above the ground and 12 below.
                canvas.placed(side / 2, top + side * 0.86f, side / 86, side / 86, 0, [&] {
                    Figure figure(canvas, soldier, frames[i]);
                    (figure.*paint)();
                });
            });
        }
    };
    // The battle map draws every pixel of a figure as opaque.
    const bool isHard = picture.choice("edges", {"hard", "soft"}) == 0;
    // Shadows for the whole strip come first because they need their own harden call: they are
    // faint, at most 0.55 opaque, and get the low value 0.12, while the figures get 0.5. Painting
    // both in one pass would force one value on both.
    eachFrame(&Figure::paintShadow);
    if (isHard) canvas.harden(0.12f, true);
    eachFrame(&Figure::paint);
    if (isHard) canvas.harden(0.5f);
}

// Ties the kind "unit" to paintUnit when the program starts; nothing else here refers to that
// function. It stands last, after the tables that paintUnit reads, so those are initialised before
// it.
const AddKinds units{{"unit", paintUnit}};

} // namespace
