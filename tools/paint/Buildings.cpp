/*
 * Paints single buildings and a whole city from code. Roofs, halls, walls and banners are shared
 * pieces, from which a function for each named building composes it in its own coordinates;
 * paintBuilding looks the name up, then moves and scales the result into place. Town lays hills,
 * ground and river as layers, then paints buildings, houses and trees from back to front, so that
 * nearer ones cover those behind. Heights are negative throughout, because y grows downwards and a
 * building stands on its y.
 */
#include "paint/Buildings.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <stdexcept>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// The outline is stroked at twice its width and the fill then covers the inner half, so line is
// what remains visible outside. Top and bottom are the heights between which the colour runs from
// lighter to darker.
void part(Canvas& c, const Path& path, const Color& color, float top, float bottom, const Materials& m,
          float line = 1.8f) {
    c.stroke(path, line * 2, m.line);
    c.fill(path, Paint::down(top, bottom, lighter(color, 0.2f), lighter(color, -0.3f)));
}

// The pole's foot is at x, y and the cloth hangs to its right. The fourth corner, 8 above its
// neighbours, cuts the notch in the lower edge.
void banner(Canvas& c, float x, float y, float size, const Color& color, const std::string& sign) {
    const Materials m;
    c.stroke(Path().move(x, y).line(x, y - 74 * size), 3 * size, hex(0x3a281b), false);
    const Path cloth = Path::polygon({{x + 2, y - 72 * size},
                                      {x + 26 * size, y - 72 * size},
                                      {x + 26 * size, y - 26 * size},
                                      {x + 14 * size, y - 34 * size},
                                      {x + 2, y - 26 * size}});
    part(c, cloth, color, y - 72 * size, y - 26 * size, m, 1.2f);
    c.fill(Path::text(sign, x + 4 * size, y - 44 * size, 20 * size), dye::shine);
}

// The middle of the wall's foot is at x, y; the sides lean in from half the width to 0.47 of it.
void bricks(Canvas& c, float x, float y, float w, float h, const Materials& m) {
    part(c, Path::polygon({{x - w / 2, y}, {x - w * 0.47f, y - h}, {x + w * 0.47f, y - h}, {x + w / 2, y}}),
         hex(0xa99c84), y - h, y, m);
    // Courses are 8 high and bricks 16 long. The remainder of row by 2 shifts every second course
    // by 8, so the upright joints don't line up. A wall 52 high gets lines from 44 down to 4 above
    // the ground.
    for (float row = 0, line = y - h + 8; line < y; line += 8, ++row) {
        c.stroke(Path().move(x - w * 0.48f, line).line(x + w * 0.48f, line), 0.8f, Color{0, 0, 0, 0.28f}, false);
        for (float px = x - w * 0.46f + std::fmod(row, 2) * 8; px < x + w * 0.46f; px += 16)
            c.stroke(Path().move(px, line - 8).line(px, line), 0.8f, Color{0, 0, 0, 0.2f}, false);
    }
    // Blocks 9 wide every 14 leave gaps of 5; they reach 2 below the wall's top so that no seam
    // shows.
    for (float px = x - w * 0.48f; px < x + w * 0.46f; px += 14)
        part(c, Path::box(px, y - h - 7, 9, 9), hex(0xb7aa92), y - h - 7, y - h + 2, m, 0.9f);
}

// The curve's control points lie above the opening's height, but the curve itself peaks at about
// 0.94 of h: for h = 42, some 39 above the ground.
void arch(Canvas& c, float x, float y, float w, float h) {
    c.fill(Path()
               .move(x - w / 2, y)
               .line(x - w / 2, y - h * 0.5f)
               .curve(x - w / 2, y - h * 1.08f, x + w / 2, y - h * 1.08f, x + w / 2, y - h * 0.5f)
               .line(x + w / 2, y),
           hex(0x21150f));
}

// Buildings are drawn around x = 0 on the ground y = 0, 160 wide.
using Draw = void (*)(Canvas&);

void tower(Canvas& c) {
    Materials m;
    m.tiles = hex(0x44607c);
    paintHall(c, 0, 0, 118, 4, m);
    c.stroke(Path().move(0, -142).line(0, -160), 3, dye::gold, false);
    c.fill(Path::circle(0, -160, 4), dye::shine);
}

void tavern(Canvas& c) {
    Materials m;
    m.timber = hex(0xa8743c);
    paintHall(c, 0, 0, 140, 2, m);
    for (const float x : {-52.0f, 52.0f}) paintMark(c, "lantern", x, -42, 26);
    banner(c, 62, 0, 0.95f, dye::lacquer, "酒");
}

// The hall and the banners stand at -52, the top of a wall 52 high. Changing the wall's height
// means moving them too.
void gateHouse(Canvas& c) {
    bricks(c, 0, 0, 156, 52, {});
    arch(c, 0, 0, 40, 42);
    paintHall(c, 0, -52, 112, 2, {});
    for (const float x : {-72.0f, 54.0f}) banner(c, x, -52, 0.7f, dye::lacquer, "征");
}

void theatre(Canvas& c) {
    Materials m;
    m.tiles = hex(0x7a4a2a), m.timber = hex(0x8c3a4a);
    paintHall(c, 0, 0, 150, 1, m);
    c.placed(0, -68, 1, 1, 0, [&] { paintMark(c, "scroll", 0, 0, 52); });
    for (const float x : {-60.0f, 60.0f}) paintMark(c, "lantern", x, -34, 24);
}

// Chimney and smoke come before the hall, so that the hall overlaps the chimney's foot. The four
// puffs drift right and grow as they rise, from a width radius of 11 at -104 to 20 at -143.
void smithy(Canvas& c) {
    Materials m;
    m.tiles = hex(0x5a5550), m.timber = hex(0x8a6544);
    part(c, Path::polygon({{38, -30}, {42, -96}, {60, -96}, {64, -30}}), hex(0x8a7b6c), -96, -30, m);
    for (int i = 0; i < 4; ++i)
        c.glow(52 + float(i) * 6, -104 - float(i) * 13, 11 + float(i) * 3, 9 + float(i) * 2, hex(0xd8d2c8, 0.5f));
    paintHall(c, 0, 0, 138, 1, m);
    c.glow(0, -16, 40, 26, hex(0xff8a2a, 0.6f));
    paintMark(c, "anvil", -46, -8, 42);
}

// The smaller ellipse sits inside the larger one and leaves a ring around the floor. The outer
// banners stand lower, and so nearer, than the inner two; the colours divide left from right.
void arena(Canvas& c) {
    const Materials m;
    part(c, Path::circle(0, -26, 78, 30), hex(0xb7aa92), -56, 4, m);
    part(c, Path::circle(0, -32, 64, 21), hex(0xd3bd8e), -53, -11, m);
    c.placed(0, -40, 1, 1, 0, [&] { paintMark(c, "duel", 0, 0, 46); });
    for (const float x : {-76.0f, -42.0f, 26.0f, 58.0f})
        banner(c, x, x < -50 || x > 50 ? -24.0f : -46.0f, 0.75f, x < 0 ? dye::lacquer : dye::sky, "武");
}

// The middle hall is painted last and stands 6 lower, which puts it in front of the wings.
void guild(Canvas& c) {
    Materials m;
    m.tiles = hex(0x2f6b55);
    paintHall(c, -46, 0, 74, 1, m);
    paintHall(c, 46, 0, 74, 1, m);
    paintHall(c, 0, 6, 112, 2, m);
    for (const float x : {-70.0f, 52.0f}) banner(c, x, 8, 0.85f, dye::pine, "盟");
}

// The wooden tower comes after the wall, whose left edge at -51 it overlaps; the three strokes on
// it are its rungs.
void siege(Canvas& c) {
    bricks(c, 14, 0, 130, 62, {});
    arch(c, 14, 0, 34, 38);
    paintHall(c, 14, -62, 76, 1, {});
    paintMark(c, "fire", 64, -72, 34);
    part(c, Path::polygon({{-76, 2}, {-62, -50}, {-56, -50}, {-46, 2}}), hex(0x8c6238), -50, 2, {});
    for (const float y : {-10.0f, -22.0f, -34.0f})
        c.stroke(Path().move(-72, y).line(-50, y), 2.2f, hex(0x4a3220), false);
}

// The corner towers stand 4 lower than the wall and are painted after it, so they cover its ends.
// Their roofs start at -72, above the wall tops at 4 - 70 = -66.
void fort(Canvas& c) {
    bricks(c, 0, 0, 134, 44, {});
    for (const float x : {-60.0f, 60.0f}) {
        bricks(c, x, 4, 38, 70, {});
        paintRoof(c, x, -72, 44, 18, {});
    }
    arch(c, 0, 0, 30, 32);
    paintMark(c, "shield", 0, -62, 44);
}

// Three steps from the bottom up, each 12 higher and covering the middle of the one below: their
// radii are 74, 57 and 40 across and 20, 16 and 12 in height.
void altar(Canvas& c) {
    const Materials m;
    for (int i = 0; i < 3; ++i)
        part(c, Path::circle(0, -float(i) * 12, 74 - float(i) * 17, 20 - float(i) * 4), hex(0x8f9bb5), -30, 8, m);
    constexpr float kStarY = -50; // low, so that the city's buttons and their clocks don't cover it
    c.glow(0, kStarY, 54, 48, hex(0x8fb8ff, 0.6f));
    for (const float r : {32.0f, 24.0f})
        c.stroke(Path::circle(0, kStarY, r, r * 0.9f), 3, r > 30 ? dye::gold : hex(0xcfe0ff));
    paintMark(c, "star", 0, kStarY, 32);
}

// The keys are the words that pictures use in "of" and "places". The map is built on the first
// call; being sorted, it also gives paintBuilding's error an alphabetical list.
const std::map<std::string, Draw>& buildings() {
    static const std::map<std::string, Draw> all = {
        {"tower", tower}, {"tavern", tavern}, {"gate", gateHouse}, {"theatre", theatre}, {"smithy", smithy},
        {"arena", arena}, {"guild", guild},   {"siege", siege},    {"fort", fort},       {"altar", altar}};
    return all;
}

// A building 160 wide stands in a picture of 170 x 170, with free ground below it.
constexpr float kFoot = 16;

// Sizes follow the width: a picture 340 wide has scale 2, so the building is 320 wide and its foot
// 32 above the lower edge.
void paintOne(Canvas& canvas, const Picture& picture) {
    const float w = float(canvas.width), scale = w / 170;
    const auto draw = [&](Canvas& on) {
        paintBuilding(on, picture.text("of"), w / 2, float(canvas.height) - kFoot * scale, 160 * scale);
    };
    // Must keep the order of the words given to choice below, whose result is compared with these.
    enum { kPlain, kLit, kOff };
    const int state = picture.choice("state", {"plain", "lit", "off"});
    if (state != kLit) draw(canvas);
    if (state == kOff) canvas.gray();
    if (state != kLit) return;
    // Brighter than it stands on the map, with a shine around it.
    Canvas shape(canvas.width, canvas.height);
    // Painted apart so that its outline alone can be stamped in the light's colour.
    draw(shape);
    const Color light = picture.color("color", dye::shine);
    // Sixteen steps of 0.3927 make a full circle, so the faint copies, each 4 away from the
    // middle, add up to an even shine.
    for (int i = 0; i < 16; ++i)
        canvas.drawShape(shape, 4 * std::cos(float(i) * 0.3927f), 4 * std::sin(float(i) * 0.3927f), light.faded(0.16f));
    draw(canvas);
    // Over the finished building, as a light tint that brightens it.
    canvas.drawShape(shape, 0, 0, light.faded(0.16f));
}

// The whole city: "places" names each building with the middle of its picture, counted
// from the lower left corner as the game does, and the picture's height.
class Town {
public:
    Town(Canvas& canvas, const Picture& picture)
        : canvas(canvas), w(float(canvas.width)), h(float(canvas.height)), horizon(h * 0.27f),
          scale(picture.value("size", 170) / 170), bank(h - picture.value("river", 0)) {
        std::istringstream words(picture.text("places"));
        float height = 0;
        // Reads groups of four and stops at the first incomplete one. The y is turned from the
        // picture's middle, counted upwards, into the building's foot: with h = 1000, y = 300,
        // height 200 and scale 1 it is 1000 - 300 + 100 - 16 = 784.
        for (Place place; words >> place.name >> place.x >> place.y >> height;)
            places.push_back({place.name, place.x, h - place.y + height / 2 - kFoot * scale});
        // Streets run where two buildings are near each other.
        for (const Place& a : places)
            for (const Place& b : places)
                if (a.x < b.x && std::hypot(a.x - b.x, a.y - b.y) < 260) streets.push_back({{a.x, a.y}, {b.x, b.y}});
    }

    // The order matters: each background layer covers part of the one before. Buildings and growth
    // are first gathered as items, because they can be sorted only when all are known.
    void paint(const Picture& picture) {
        hills(picture);
        ground();
        river();
        // The functions hold references to elements of places, so that vector mustn't change until
        // the items are painted.
        for (const Place& place : places)
            items.push_back(
                {place.y, [this, &place] { paintBuilding(canvas, place.name, place.x, place.y, 160 * scale); }});
        // These are attempts, not a number of plants: growOrSettle leaves out spots too near a
        // street, a yard or the water.
        for (int i = 0; i < 420; ++i) growOrSettle(i);
        // By the foot, so that what stands lower in the picture is painted later and overlaps what
        // is behind it.
        std::sort(items.begin(), items.end(), [](const Item& a, const Item& b) { return a.y < b.y; });
        for (const Item& item : items) item.paint();
        canvas.glow(w * 0.72f, h * 0.1f, w * 0.6f, h * 0.9f, hex(0xfff1c4, 0.16f));
    }

private:
    struct Place {
        std::string name;
        float x, y; // where it stands
    };
    // Painting put off until the sort; y is the foot of the thing and serves as the key.
    struct Item {
        float y;
        std::function<void()> paint;
    };

    // Borrows the painter registered as "scene", giving it a copy of the picture with its own
    // settings. The hills reach 1.9 times the horizon down, well below the ground's edge near
    // 1.25, so the ground can fade in over them without a gap.
    void hills(const Picture& picture) {
        Picture far = picture;
        far.given = {{"of", "hills"}, {"seed", "4"}};
        Canvas scene(canvas.width, int(horizon * 1.9f));
        AddKinds::all()["scene"](scene, far);
        canvas.draw(scene, 0, 0, w, float(scene.height));
    }

    // How far a place is from the nearest street or yard.
    float awayFromStreet(float x, float y) const {
        // With neither streets nor places the answer stays at this huge distance, which counts as
        // free ground.
        float nearest = 1e6f;
        for (const auto& [p, q] : streets) {
            const float dx = q.x - p.x, dy = q.y - p.y;
            // The nearest point of the street as a share of its length, held between its ends. The
            // constructor joins only places with a.x < b.x, so the divisor is above 0.
            const float t = std::clamp(((x - p.x) * dx + (y - p.y) * dy) / (dx * dx + dy * dy), 0.0f, 1.0f);
            nearest = std::min(nearest, std::hypot(x - p.x - t * dx, (y - p.y - t * dy) * 1.5f));
        }
        // A yard is an ellipse reaching 66 to each side and 33 up and down, and the result is
        // negative within it. A point 100 to the right gets 34, one 40 below gets 80 - 66 = 14.
        for (const Place& place : places) nearest = std::min(nearest, std::hypot(x - place.x, (y - place.y) * 2) - 66);
        return nearest;
    }

    // Works out the colour of each point. Above the wavy edge it is transparent, then it fades in
    // over 26. Paving turns into grass between distances 21 and 24, with a darker border from 19
    // to 26; the noise added to the distance makes that border uneven.
    void ground() {
        canvas.shade([this](float x, float y) {
            const float edge = horizon * 1.25f + (clouds(x / 90, 3, 91, 3) - 0.5f) * 46;
            if (y < edge) return Color{0, 0, 0, 0};
            const float fine = clouds(x / 13, y / 9, 92, 3), broad = clouds(x / 120, y / 80, 93, 2);
            const Color grass = mix(hex(0x6d8c4c), hex(0x9bb06a), fine * 0.6f + broad * 0.5f);
            const Color stone = mix(hex(0xb0a288), hex(0xcfc4aa), fine);
            const float street = awayFromStreet(x, y) + (fine - 0.5f) * 9;
            Color color = mix(stone, grass, (street - 21) / 3);
            if (street > 19 && street < 26) color = lighter(color, -0.2f);
            color.a = std::min(1.0f, (y - edge) / 26);
            return color;
        });
    }

    // Shared by river and growOrSettle, so that the plants keep to the same wavy line that the
    // water has.
    float bankAt(float x) const { return bank + (clouds(x / 70, 5, 94, 3) - 0.5f) * 26; }

    // Quiet water along the lower edge, on which the game's buttons are easy to read.
    void river() {
        // The first 5 below the bank are a strip of earth. From there the water darkens until it
        // is 60 deep, while the waves change its brightness slightly.
        canvas.shade([this](float x, float y) {
            const float depth = y - bankAt(x);
            if (depth < 0) return Color{0, 0, 0, 0};
            if (depth < 5) return hex(0x6b5c43);
            const float wave = clouds(x / 60, y / 6, 95, 2), light = clouds(x / 150, y / 60, 96, 2);
            const Color water = mix(hex(0x6a9c98), hex(0x2b5664), std::min(1.0f, depth / 60) * 0.8f + light * 0.2f);
            return lighter(water, std::clamp((wave - 0.55f) * 1.2f, -0.04f, 0.14f));
        });
    }

    // Fills the free ground with trees and small houses.
    void growOrSettle(int i) {
        // Size grows towards the viewer: 0.82 at 0.4 of the height, 1.12 at the lower edge.
        const float x = chance.between(10, w - 10), y = chance.between(horizon * 1.5f, h - 6),
                    size = 0.62f + 0.5f * (y / h);
        const float free = awayFromStreet(x, y);
        // 40 from the street's middle line leaves room for a crown beside it; the 3 keep the foot
        // off the bank.
        if (free < 40 || y > bankAt(x) - 3) return;
        // A house needs more room than a tree. The number is drawn only where free is above 52, so
        // changing that limit shifts all later draws and with them the rest of the town.
        if (free > 52 && chance.next() < 0.22f) {
            Materials m;
            m.tiles = i % 3 ? hex(0x5f686b) : hex(0x80624a);
            m.timber = hex(0xd8c7a4);
            // Captured by value, since these locals are gone when paint runs the items.
            items.push_back({y, [=, this] { paintHall(canvas, x, y, 46 * size, 1, m); }});
            return;
        }
        const Color green = mix(hex(0x3c6238), hex(0x7d9a48), chance.next());
        const Color leaf = chance.next() < 0.14f ? hex(0xe79aa2) : green;
        items.push_back({y, [=, this] { tree(x, y, size, leaf); }});
    }

    // The foot is at x, y. Shadow and trunk come first, then two crowns side by side and the upper
    // one over both. Each crown's light centre is shifted up and to the left, so that the trees
    // look lit from there.
    void tree(float x, float y, float size, const Color& leaf) {
        canvas.glow(x + 3, y, 14 * size, 5 * size, Color{0, 0, 0, 0.4f});
        canvas.stroke(Path().move(x, y).line(x, y - 12 * size), 4 * size, hex(0x5a3d26), false);
        for (const Point& at : {Point{-7, -15}, Point{7, -15}, Point{0, -24}}) {
            const Paint crown = Paint::radial({x + (at.x - 4) * size, y + (at.y - 5) * size}, 17 * size,
                                              {{0, lighter(leaf, 0.35f)}, {0.6f, leaf}, {1, lighter(leaf, -0.45f)}});
            canvas.fill(Path::circle(x + at.x * size, y + at.y * size, 10.5f * size), crown);
        }
    }

    Canvas& canvas;
    // Members are initialized in the order of declaration: horizon and bank use h, so h must stay
    // before them.
    const float w, h, horizon, scale;
    const float bank; // of the river
    std::vector<Place> places;
    std::vector<std::pair<Point, Point>> streets;
    std::vector<Item> items;
    // Begun with a constant and drawn from only in growOrSettle, so the number and order of draws
    // there decide where everything grows.
    Chance chance{12};
};

void paintTown(Canvas& canvas, const Picture& picture) { Town(canvas, picture).paint(picture); }

// Makes both painters available under their kind's name, in the same register where hills finds
// "scene".
const AddKinds kinds{{"building", paintOne}, {"town", paintTown}};

} // namespace

// x, y is the middle of the eaves and h the height of the ridge. The eaves reach 0.6 of w to each
// side and turn up at the tips, while the ridge reaches only 0.28.
void paintRoof(Canvas& c, float x, float y, float w, float h, const Materials& m) {
    const Path roof = Path()
                          .move(x - w * 0.6f, y - h * 0.1f)
                          .quad(x - w * 0.36f, y - h * 0.2f, x - w * 0.28f, y - h)
                          .line(x + w * 0.28f, y - h)
                          .quad(x + w * 0.36f, y - h * 0.2f, x + w * 0.6f, y - h * 0.1f)
                          .quad(x + w * 0.4f, y + h * 0.08f, x, y + h * 0.06f)
                          .quad(x - w * 0.4f, y + h * 0.08f, x - w * 0.6f, y - h * 0.1f);
    // Thinner on small roofs, so the outline doesn't swallow them: a width of 46 gives 0.92, and
    // from 90 on it is 1.8.
    part(c, roof, m.tiles, y - h, y, m, std::min(1.8f, w * 0.02f));
    // Seventeen rows of tiles fan out downwards: the outermost starts 0.256 of w from the middle
    // at the ridge and ends 0.496 from it at the eaves.
    for (int i = -8; i <= 8; ++i)
        c.stroke(Path().move(x + float(i) * w * 0.032f, y - h).line(x + float(i) * w * 0.062f, y),
                 std::max(0.7f, w * 0.006f), Color{0, 0, 0, 0.28f}, false);
    c.stroke(Path().move(x - w * 0.3f, y - h).line(x + w * 0.3f, y - h), std::max(1.4f, h * 0.12f),
             mix(dye::gold, m.tiles, 0.35f), false);
}

// Builds from the ground up, using its own copies of y and w as the running position and width;
// each floor has 0.74 of the width below. With 0 floors only the stone base is painted.
void paintHall(Canvas& c, float x, float y, float w, int floors, const Materials& m) {
    const float line = std::min(1.8f, w * 0.02f);
    part(c,
         Path::polygon(
             {{x - w * 0.56f, y}, {x - w * 0.53f, y - w * 0.07f}, {x + w * 0.53f, y - w * 0.07f}, {x + w * 0.56f, y}}),
         m.stone, y - w * 0.07f, y, m, line);
    y -= w * 0.07f;
    for (int i = 0; i < floors; ++i, w *= 0.74f) {
        const float h = w * 0.24f;
        part(c, Path::box(x - w * 0.43f, y - h, w * 0.86f, h), m.timber, y - h, y, m, line);
        for (int k = -2; k <= 2; ++k)
            c.fill(Path::box(x + float(k) * w * 0.16f - w * 0.05f, y - h * 0.72f, w * 0.1f, h * 0.62f), m.window);
        for (int k = -3; k <= 3; ++k)
            c.stroke(Path().move(x + float(k) * w * 0.14f, y - h).line(x + float(k) * w * 0.14f, y), w * 0.018f,
                     lighter(m.timber, -0.35f), false);
        // The roof starts at 0.9 of the wall's height and so hides its upper edge.
        paintRoof(c, x, y - h * 0.9f, w, w * 0.2f, m);
        // The next floor begins slightly below the ridge, so no gap shows. For w = 100 the wall is
        // 24 high, the roof runs from 21.6 to 41.6, and the next floor starts at 38.6.
        y -= h * 0.9f + w * 0.17f;
    }
}

// The middle of the foot is at x, y. An unknown name throws, with the known ones listed, before
// anything is painted.
void paintBuilding(Canvas& canvas, const std::string& name, float x, float y, float w) {
    const auto found = buildings().find(name);
    if (found == buildings().end()) {
        std::string known;
        for (const auto& [word, draw] : buildings()) known += ' ' + word;
        throw std::runtime_error("there is no building \"" + name + "\"; there are" + known);
    }
    canvas.glow(x + w * 0.04f, y - 2, w * 0.56f, w * 0.13f, Color{0, 0, 0, 0.5f});
    // Moves and scales the canvas for the call, so the drawing functions keep to their own 160
    // units: w = 80 halves everything, outlines included.
    canvas.placed(x, y, w / 160, w / 160, 0, [&] { found->second(canvas); });
}
