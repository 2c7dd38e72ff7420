// A province as a painted map: blue and green mountains on silk, a river, woods and fields,
// and the road from stage to stage. The stages themselves are pictures of their own.

#include <algorithm>
#include <cmath>
#include <sstream>

#include "paint/Buildings.h"
#include "paint/Picture.h"

namespace {

using Line = std::vector<Point>;

// Places are counted as layouts do, from the lower left corner of a screen of this size in the
// picture's middle. What lies around it shows on screens of another shape.
constexpr float kScreenWidth = 960, kScreenHeight = 540;

struct Land {
    Color silk, meadow, peak, slope, leaf, blossom, water;
};

// The numbers follow the order of the names in Region's constructor: spring is 0 and takes the
// default, loess is 1, lakes is 2.
Land landOf(int choice) {
    switch (choice) {
    case 1:
        return {hex(0xe6cf9c), hex(0xc9ab68), hex(0x55705f), hex(0xb0834a),
                hex(0x8a8a3c), hex(0xd0672f), hex(0x7fa39a)};
    case 2:
        return {hex(0xdcdcb8), hex(0x8fb487), hex(0x27607c), hex(0x5c9a86),
                hex(0x3f7654), hex(0xf3ead6), hex(0x5f9db0)};
    default:
        return {hex(0xe6d9ae), hex(0xa9bb78), hex(0x2f6b74), hex(0x77a070),
                hex(0x56813f), hex(0xeba3a8), hex(0x74aaa8)};
    }
}

// A smooth line through all the points.
Line flowing(const Line& points) {
    // A Catmull-Rom spline, 24 points for each stretch between two neighbours, so three points
    // become 49. Each stretch is shaped by the points before and after it as well: between 0 and
    // 10, with 0 before and 20 after, the middle is 4.375. One point stays one point, and none
    // gives an empty line.
    constexpr int kSteps = 24;
    // Beyond either end the outermost point is repeated, so the first and last stretch have their
    // four points too.
    const auto at = [&](int i) { return points[size_t(std::clamp(i, 0, int(points.size()) - 1))]; };
    Line line;
    for (int i = 0; i + 1 < int(points.size()); ++i)
        for (int step = 0; step < kSteps; ++step) {
            const float t = float(step) / kSteps;
            const auto between = [t](float a, float b, float c, float d) {
                return b + t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a))) / 2;
            };
            line.push_back({between(at(i - 1).x, at(i).x, at(i + 1).x, at(i + 2).x),
                            between(at(i - 1).y, at(i).y, at(i + 1).y, at(i + 2).y)});
        }
    // The steps stop at 23/24 of a stretch, so the very last point is still missing.
    if (!points.empty()) line.push_back(points.back());
    return line;
}

// Pairs of x and y, counted as on a screen that lies in the middle of the canvas.
Line placesOn(const Canvas& canvas, const std::string& text) {
    // On a canvas of 1200 by 700 the shift is (120, 620): the screen's lower left corner (0, 0)
    // lands at (120, 620), its upper right (960, 540) at (1080, 80).
    const Point shift{(float(canvas.width) - kScreenWidth) / 2, (float(canvas.height) + kScreenHeight) / 2};
    Line places;
    std::istringstream words(text);
    // Stops at the first word that is no number, and drops an x without a y.
    for (Point at; words >> at.x >> at.y;) places.push_back({at.x + shift.x, shift.y - at.y});
    return places;
}

Path pathOf(const Line& line) {
    Path path;
    path.contours.push_back(line);
    return path;
}

// Measures to the points and not to the pieces between them, which is close enough for the dense
// lines from flowing(). An empty line gives a million, so a province without a river or camps has
// no limit from them.
float distanceTo(const Line& line, Point from) {
    float nearest = 1e6f;
    for (const Point& point : line) nearest = std::min(nearest, std::hypot(point.x - from.x, point.y - from.y));
    return nearest;
}

// Flat things are painted at once, while mountains, houses and trees are first collected and then
// painted from the back to the front. All draws come from one Chance started with the seed, so one
// more or one fewer draw changes everything decided after it.
class Region {
public:
    Region(Canvas& canvas, const Picture& picture)
        : c(canvas), w(float(canvas.width)), h(float(canvas.height)),
          land(landOf(picture.choice("land", {"spring", "loess", "lakes"}))), seed(uint32_t(picture.value("seed", 1))),
          chance(seed), towns(placesOf(picture.text("road"))), camps(placesOf(picture.text("camps"))),
          road(flowing(towns)), river(flowing(placesOf(picture.text("river")))) {}

    void paint(bool atWar) {
        ground();
        water();
        roads();
        // These are tries, not counts, as most places may be refused. Mountains go first because
        // hamlets keep away from them, and trees keep away from both.
        for (int i = 0; i < 900; ++i) raiseMountain(anywhere());
        for (int i = 0; i < 260; ++i) settle(anywhere());
        for (int i = 0; i < 2600; ++i) plant(anywhere());
        // Sorted by the foot, so what stands lower in the picture covers what stands behind it.
        // Things at the same height keep the order in which they were added.
        std::ranges::stable_sort(things, {}, &Thing::y);
        for (const Thing& thing : things) thing.paint();
        mist();
        if (atWar) burn();
        darkenEdges(atWar ? hex(0x1c0608) : hex(0x3a2812));
    }

private:
    struct Thing {
        // The height of the foot on the canvas, where a larger value means nearer to the viewer.
        float y;
        std::function<void()> paint;
    };

    Line placesOf(const std::string& text) const { return placesOn(c, text); }

    // Reaches beyond the sides and the lower edge, so that things cut by the edge appear too. The
    // lower margin is the widest because things rise upwards from their foot.
    Point anywhere() { return {chance.between(-20, w + 20), chance.between(20, h + 40)}; }

    // How far a place is from all that must stay in sight.
    float room(Point at) const {
        // Each distance is reduced by what its neighbour needs for itself, and the least one
        // counts. A place 50 from the road, 100 from the river and 60 from a town has 40, 78 and
        // 2, so its room is 2. Below 0 it lies on one of them.
        return std::min({distanceTo(road, at) - 10, distanceTo(river, at) - 22, distanceTo(towns, at) - 58,
                         distanceTo(camps, at) - 34});
    }

    void ground() {
        c.shade([this](float x, float y) {
            // Clouds up to 0.36 leave bare silk, and from about 0.74 on the meadow covers it
            // fully.
            const float green = std::clamp((clouds(x / 210, y / 130, seed + 3, 4) - 0.36f) * 2.6f, 0.0f, 1.0f);
            // Two noises stretched across each other, one upright and one level, look like the
            // threads of a cloth.
            const float weave = noise(x / 1.3f, y / 9, 5) + noise(x / 9, y / 1.3f, 6) - 1;
            const float wash = clouds(x / 46, y / 14, seed + 4, 3) - 0.5f;
            return lighter(mix(land.silk, land.meadow, green), weave * 0.035f + wash * 0.12f);
        });
    }

    void water() {
        if (river.empty()) return;
        // Overlapping circles along the river make a band. Their size changes with the place but
        // not with the band, so all four bands swell and narrow together. They are painted from
        // the widest to the narrowest, and each leaves a rim of the one before: at a noise of 0.5
        // the radii are 25, 19.5, 18 and 13.
        const auto band = [this](float wider, const Paint& paint) {
            for (const Point& at : river)
                c.fill(Path::circle(at.x, at.y, wider + 10 + 16 * noise(at.x / 90, at.y / 90, seed)), paint);
        };
        band(7, lighter(land.silk, 0.25f));
        band(1.5f, lighter(land.water, -0.45f));
        band(0, lighter(land.water, 0.25f));
        band(-5, Paint(land.water).grain(0.12f, 18, seed));
        for (size_t i = 0; i < river.size(); i += 3) {
            const float x = river[i].x + chance.between(-9, 9), y = river[i].y + chance.between(-7, 7);
            c.brush({{x - 7, y}, {x - 3, y - 2}, {x + 1, y}, {x + 6, y - 2}}, 0.3f, 1.3f, 0.3f,
                    dye::white.faded(0.55f));
        }
    }

    void roads() {
        const Color earth = lighter(land.silk, 0.3f), edge = dye::bronze.faded(0.5f);
        for (const Point& at : camps) c.glow(at.x, at.y + 16, 50, 24, earth);
        // The wider stroke goes first and remains visible as a rim of 1.5 on both sides.
        c.stroke(pathOf(road), 15, edge, false);
        c.stroke(pathOf(road), 12, earth, false);
        for (const Point& at : towns) c.glow(at.x, at.y, 84, 44, earth);
        float walked = 0;
        for (size_t i = 1; i < road.size(); ++i) {
            const Point from = road[i - 1], to = road[i];
            // Wherever the road comes within 26 of the river's line it is laid with planks, which
            // makes the bridge. This needs the river painted before the road.
            if (distanceTo(river, to) < 26) plank(from, to);
            walked += std::hypot(to.x - from.x, to.y - from.y);
            // Sets a dot once at least 12 have been walked since the last one. With pieces of 5
            // that is every third piece, 15 apart.
            if (walked < 12) continue;
            walked = 0;
            c.fill(Path::circle(to.x, to.y, 2.4f), dye::lacquer.faded(0.85f));
        }
    }

    // Turned along the road and starting at the piece's end. The dark board is 1 longer than the
    // piece, so no gap opens to the next one. The light board starts 0.6 later and is narrower,
    // which leaves a dark seam and a dark edge of 3 on both sides.
    void plank(Point from, Point to) {
        const float degrees = std::atan2(to.y - from.y, to.x - from.x) * 57.3f;
        const float length = std::hypot(to.x - from.x, to.y - from.y);
        c.placed(to.x, to.y, 1, 1, degrees, [&] {
            c.fill(Path::box(0, -11, length + 1, 22), dye::wood);
            c.fill(Path::box(0.6f, -8, length - 0.6f, 16), hex(0xb88a52));
        });
    }

    // The ranges grow higher away from the road, and most of all along the upper edge.
    void raiseMountain(Point foot) {
        const float tall = chance.between(46, 104) * (foot.y < h * 0.3f ? 1.25f : 1),
                    wide = tall * chance.between(0.6f, 0.85f);
        const bool inRange = foot.y < h * 0.27f || clouds(foot.x / 190, foot.y / 130, seed + 9, 2) > 0.5f;
        // The room is tested at the foot, at two heights above it and at both flanks, because a
        // mountain hides what lies behind it. A foot far from the road could still have its summit
        // over it.
        const float free =
            std::min({room(foot) - 6, room({foot.x, foot.y - tall * 0.4f}), room({foot.x, foot.y - tall * 0.75f}),
                      room({foot.x - wide * 0.7f, foot.y - 8}), room({foot.x + wide * 0.7f, foot.y - 8})});
        if (!inRange || free < 6 || distanceTo(peaks, foot) < 46) return;
        peaks.push_back(foot);
        // Three summits: a smaller one behind on the left, the main one, and the smallest in front
        // on the right. The numbers are copied, as the painting happens after this call has ended.
        things.push_back({foot.y, [=, this] {
                              peak({foot.x - wide * 0.45f, foot.y - 4}, wide * 0.7f, tall * 0.62f);
                              peak(foot, wide, tall);
                              peak({foot.x + wide * 0.5f, foot.y + 3}, wide * 0.6f, tall * 0.48f);
                          }});
    }

    void peak(Point foot, float wide, float tall) {
        // These draws happen while painting, after the sorting, so the order of the things also
        // decides the shapes of the mountains.
        const float top = foot.y - tall, shape = chance.between(0, 500), lean = chance.between(-0.18f, 0.18f);
        Line ridge;
        // Gives 41 points from the left foot to the right one, with index 20 in the middle. The
        // limit lies a little above 1 because the added steps are not exact.
        for (float t = -1; t <= 1.01f; t += 0.05f) {
            // 1 in the middle and 0 at both feet. The 0.09 rounds the tip, and dividing by 0.91
            // brings it back to 1. Without the max, the feet would give pow a negative number and
            // so no valid height.
            const float rise = std::pow(std::max(0.0f, 1 - std::hypot(t, 0.09f)) / 0.91f, 1.15f);
            const float rough = 0.72f + 0.56f * clouds(t * 3.4f + shape, shape, seed, 3);
            // The lean grows with the height, so the summit moves aside while the feet stay in
            // place.
            ridge.push_back({foot.x + (t + lean * rise) * wide, foot.y - tall * rise * rough});
        }
        const Path body = pathOf(ridge);
        const Color ochre = mix(land.silk, dye::bronze, 0.2f), ink = lighter(land.peak, -0.6f);
        // The colour fades out completely at the foot, so the mountain rises from the ground
        // without a hard lower edge.
        c.fill(body, Paint::linear({0, top}, {0, foot.y},
                                   {{0, land.peak}, {0.45f, land.slope}, {0.8f, ochre}, {1, ochre.faded(0)}})
                         .grain(0.12f, 7, seed));
        c.inside(body, [&] {
            // Eight folds run down from the middle part of the ridge. Those beyond index 20, on
            // the right, are broader and put that side in shade.
            for (size_t i = 10; i < 32; i += 3) {
                const Point from = ridge[i];
                const float aside = (from.x - foot.x) * 0.3f + chance.between(-7, 7),
                            down = tall * chance.between(0.25f, 0.5f);
                c.brush({from, {from.x + aside * 0.2f - 2, from.y + down / 2}, {from.x + aside, from.y + down}}, 1.4f,
                        i > 20 ? 3.6f : 1.4f, 0.2f, ink.faded(0.26f));
            }
        });
        c.stroke(body, 1.4f, Paint::down(top, foot.y - 3, ink, ink.faded(0)), false);
    }

    // Looks for a foot around a point 22 below the place, so it refuses places on a mountain's
    // face. A foot 50 straight above is 72 away from that point, and a tree may stand in front of
    // it.
    bool isOnMountain(Point at) const { return distanceTo(peaks, {at.x, at.y + 22}) < 40; }

    // Hamlets with their fields lie near the road and the water.
    void settle(Point at) {
        const float free = room(at);
        // Less than 26 would crowd the road or the water, and more than 70 would be too remote.
        // Hamlets also stay 130 apart.
        if (free < 26 || free > 70 || distanceTo(peaks, at) < 70 || distanceTo(hamlets, at) < 130) return;
        hamlets.push_back(at);
        for (int i = 0; i < 6; ++i) {
            // Two rows of three, the second moved 6 to the left like the slant of the fields: the
            // fifth starts at 19 to the left and 13 below.
            const float x = at.x - 34 + float(i % 3) * 21 - float(i / 3) * 6, y = at.y + 3 + float(i / 3) * 10;
            const Path field = Path::polygon({{x + 5, y}, {x + 24, y}, {x + 19, y + 8}, {x, y + 8}});
            c.fill(field, mix(land.leaf, dye::gold, chance.next()).faded(0.65f));
            c.stroke(field, 0.7f, dye::bronze.faded(0.6f));
        }
        // The fields are already on the ground, but the houses wait for the sorting, so that
        // mountains and trees can stand before or behind them. The right house is painted first,
        // as its foot lies higher.
        things.push_back({at.y, [=, this] {
                              const Materials plain{.tiles = hex(0x6b6a62), .timber = hex(0xe2d2ac)};
                              paintHall(c, at.x + 11, at.y - 4, 19, 1, plain);
                              paintHall(c, at.x - 8, at.y, 24, 1, plain);
                          }});
    }

    void plant(Point at) {
        // Outside the woods one place in 25 still gets a single tree. That draw is made only
        // there, since the || stops at a wood.
        const bool inWood = clouds(at.x / 80, at.y / 56, seed + 17, 2) > 0.56f || chance.next() < 0.04f;
        if (!inWood || room(at) < 10 || isOnMountain(at) || distanceTo(hamlets, at) < 38) return;
        const bool blooms = chance.next() < 0.16f;
        const Color leaf = blooms ? land.blossom : mix(land.leaf, land.peak, chance.next() * 0.5f);
        // The size is drawn here, when the tree is stored, and not when it is painted.
        things.push_back({at.y, [=, this, size = chance.between(0.8f, 1.25f)] { tree(at, size, leaf); }});
    }

    void tree(Point at, float size, const Color& leaf) {
        c.placed(at.x, at.y, size, size, 0, [&] {
            c.fill(Path::circle(1, 0, 7, 2), Color{0, 0, 0, 0.14f});
            c.brush({{0, 0}, {-1, -6}, {0, -13}}, 2.2f, 1.6f, 1, dye::wood);
            // The highest tuft comes last and overlaps the other two. Each outline is painted
            // before its own filling, which covers the inner half of it.
            for (const Point& tuft : {Point{-4, -9}, Point{4, -11}, Point{0, -15}}) {
                const Path crown = Path::circle(tuft.x, tuft.y, 5.6f, 3.8f);
                c.stroke(crown, 1.2f, lighter(leaf, -0.55f));
                c.fill(crown, Paint::down(tuft.y - 4, tuft.y + 4, lighter(leaf, 0.3f), leaf));
            }
        });
    }

    void mist() {
        c.shade([this](float x, float y) {
            // 0 in the middle of the picture and 1 at its edges, so the mist leaves the centre
            // clear. At the edge, clouds of 0.6 give a strength of 0.24.
            const float far = std::max(std::abs(x / w - 0.5f), std::abs(y / h - 0.5f)) * 2;
            const float thick = (clouds(x / 230, y / 34, seed + 23, 3) - 0.54f) * 4 * far;
            return hex(0xfaf3df, std::clamp(thick, 0.0f, 0.7f));
        });
    }

    // The same land at dusk, with fires around the stages.
    void burn() {
        // The dark tint must come before the fires, or it would dim them too.
        c.fill(Path::box(0, 0, w, h), Paint::down(0, h, hex(0x5a1414, 0.56f), hex(0x24122c, 0.56f)));
        for (const Point& at : towns) {
            c.glow(at.x, at.y - 14, 130, 90, hex(0xff9a48, 0.42f));
            for (int i = 0; i < 26; ++i)
                c.glow(at.x + chance.between(-90, 90), at.y - chance.between(-10, 110), 3, 3, hex(0xffd27a, 0.9f));
        }
    }

    void darkenEdges(const Color& shade) {
        c.shade([&](float x, float y) {
            // Nothing is darkened within 0.3 of the middle. The middle of an edge has 0.5 and gets
            // 0.3, while a corner with 0.71 reaches the limit of 0.6.
            const float far = std::hypot(x / w - 0.5f, y / h - 0.5f);
            return shade.faded(std::clamp((far - 0.3f) * 1.5f, 0.0f, 0.6f));
        });
    }

    Canvas& c;
    const float w, h;
    const Land land;
    const uint32_t seed;
    Chance chance;
    // Members are set up in the order of these declarations: the places need the canvas above, and
    // the road is drawn through towns that must already be read.
    const Line towns, camps, road, river;
    // The feet accepted so far, kept to hold later ones at a distance.
    Line peaks, hamlets;
    std::vector<Thing> things; // what stands up, painted from the back
};

void paintRegion(Canvas& canvas, const Picture& picture) {
    Region(canvas, picture).paint(picture.choice("time", {"day", "dusk"}) == 1);
}

// A road alone, to lie over a map.
void paintTrail(Canvas& canvas, const Picture& picture) {
    // Takes the same steps as Region does for its road, so the same places on a canvas of the same
    // size lie exactly over the map's road.
    const Path road = pathOf(flowing(placesOn(canvas, picture.text("road"))));
    canvas.stroke(road, 9, dye::wine, false);
    canvas.stroke(road, 5, dye::gold, false);
}

const AddKinds kinds{{"region", paintRegion}, {"trail", paintTrail}};

} // namespace
