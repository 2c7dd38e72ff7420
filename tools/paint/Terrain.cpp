/*
 * Turns a grid of terrain keys into a picture of the map, 60 pixels to a cell. The keys come from
 * letters by their place in kLetters; each gives its cell a ground, and paintGround blends these
 * grounds pixel by pixel. Things then draws what stands on the cells, row by row from the top, so
 * that lower cells overlap upper ones, and paintTerrain lays the grid lines over the result.
 * Neighbours are looked up through TerrainMap::at, which answers for places beyond the border with
 * the nearest cell, so a map needs at least one row and one column.
 */
#include "paint/Terrain.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "paint/Picture.h"

namespace {

// The painters in Things write half a cell out as 30, so this size can't be changed alone.
constexpr int kCell = 60;

// In the order of the terrain keys.
const char kLetters[] = ".,T:^oX*=-%@~W|#+GCPxvchKOfSAU";

// A key is the position of its letter in kLetters: Plain is 0 for the full stop, Woods is 2 for T.
// A new key needs its letter at the same position, or those after it shift.
enum Key {
    Plain,
    Grass,
    Woods,
    Waste,
    Hills,
    Rocks,
    Cliff,
    Snow,
    Bridge,
    Shallows,
    Swamp,
    Pool,
    Stream,
    River,
    Fence,
    Wall,
    Street,
    Gate,
    City,
    Pass,
    Abatis,
    Village,
    Camp,
    House,
    Store,
    Well,
    Fire,
    Ship,
    Altar,
    Cave
};

// The order is that of the rows in kGround. The last name is no ground but their number, and sizes
// the arrays.
enum Ground { Meadow, Lush, Earth, Stone, White, Water, Ford, Deep, Mud, Paved, kGrounds };

// What lies under a cell's things. Bridges and ships have water around them.
Ground groundOf(int key) {
    switch (key) {
    case Grass:
    case Woods: return Lush;
    case Waste:
    case Camp:
    case Fire:
    case Abatis:
    case Fence: return Earth;
    case Hills:
    case Rocks:
    case Cliff:
    case Cave:
    case Pass: return Stone;
    case Snow: return White;
    case Shallows: return Ford;
    case Stream:
    case Bridge: return Water;
    case Pool:
    case River:
    case Ship: return Deep;
    case Swamp: return Mud;
    case Wall:
    case Street:
    case Gate:
    case City:
    case Store:
    case Altar: return Paved;
    // Plain, Village, House and Well end here. For a house or well in a town, paintGround puts
    // paving in place of this answer.
    default: return Meadow;
    }
}

// Two shades for each ground; paintGround mixes them by noise so that no surface is flat.
const Color kGround[kGrounds][2] = {
    {hex(0x8fa35c), hex(0xa9b573)}, {hex(0x6f9148), hex(0x8aa65a)}, {hex(0xb0905c), hex(0xc7aa76)},
    {hex(0x8f8a6c), hex(0xa9a284)}, {hex(0xdfe6ea), hex(0xf6f9fa)}, {hex(0x5fa3b0), hex(0x83c0c6)},
    {hex(0xa9c4a0), hex(0xc9d3ab)}, {hex(0x2f6d8c), hex(0x468aa6)}, {hex(0x5f6743), hex(0x7a7d52)},
    {hex(0xa39a86), hex(0xb9b09b)},
};

bool standsOnItsSurroundings(int key) { return key == House || key == Well || key == Fire; }

// Houses, wells and fires are in a town when a street leads past their block.
bool inTown(const TerrainMap& map, int x, int y) {
    // The block doubles as the list of cells still to visit and the record of those seen. The
    // search spreads through touching houses, wells and fires until one has paved ground beside
    // it.
    std::vector<std::pair<int, int>> block;
    const auto add = [&](int atX, int atY) {
        // Cells are stored clamped to the map. Beyond the border the map repeats its edge cell, so
        // unclamped positions would count as new ones without end.
        const std::pair cell(std::clamp(atX, 0, map.width() - 1), std::clamp(atY, 0, map.height() - 1));
        if (standsOnItsSurroundings(map.at(atX, atY)) && !std::count(block.begin(), block.end(), cell))
            block.push_back(cell);
    };
    // When the first cell is none of the three kinds, the block stays empty and the answer is no.
    add(x, y);
    // Goes by index because add may grow the vector meanwhile, which would invalidate iterators
    // and references into it.
    for (size_t i = 0; i < block.size(); ++i)
        for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
            const int nextX = block[i].first + dx, nextY = block[i].second + dy;
            // Any paved ground counts here, so a wall, gate, city, store or altar also makes a
            // town, not just a street.
            if (groundOf(map.at(nextX, nextY)) == Paved) return true;
            add(nextX, nextY);
        }
    return false;
}

// Every pixel takes the ground that weighs most around it; the noise in the
// weights turns straight cell borders into shores and edges of woods.
void paintGround(Canvas& canvas, const TerrainMap& map) {
    // The grounds have a margin of one cell on each side, so that pixels near the border also have
    // four cells to blend. On a map 4 cells wide the stride is 6 and cell 0, 0 has index 7.
    std::vector<Ground> grounds;
    for (int y = -1; y <= map.height(); ++y)
        for (int x = -1; x <= map.width(); ++x) grounds.push_back(inTown(map, x, y) ? Paved : groundOf(map.at(x, y)));
    const int stride = map.width() + 2;

    canvas.shade([&](float x, float y) {
        // Shifts the point that is looked up by noise: a value of 0.5 leaves it in place, 0 moves
        // it 17 pixels back. The two seeds differ so that x and y stray independently.
        const float wx = x + (clouds(x / 34, y / 34, 71, 3) - 0.5f) * 34,
                    wy = y + (clouds(x / 34, y / 34, 72, 3) - 0.5f) * 34;
        // Half a cell is added so that whole numbers fall on cell centres, counted with the
        // margin: pixel 30 gives 1.0, which is map cell 0. The upper limit stays below the last
        // margin cell, because the blend below also reads the next one.
        const float cx = std::clamp(wx / kCell + 0.5f, 0.0f, float(map.width()) + 0.99f),
                    cy = std::clamp(wy / kCell + 0.5f, 0.0f, float(map.height()) + 0.99f);
        const int ix = int(cx), iy = int(cy);
        const float u = cx - float(ix), v = cy - float(iy);
        float weights[kGrounds] = {};
        // Bilinear weights of the four nearest centres, where k % 2 picks the right column and k /
        // 2 the lower row. They add up to 1, and cells with the same ground pool their shares.
        for (int k = 0; k < 4; ++k)
            weights[grounds[size_t((iy + k / 2) * stride + ix + k % 2)]] += (k % 2 ? u : 1 - u) * (k / 2 ? v : 1 - v);
        // All water is one, so that a river keeps one shore.
        const float wet = weights[Water] + weights[Ford] + weights[Deep];
        int first = Meadow;
        float best = 0, second = 0;
        for (int i = 0; i < kGrounds; ++i) {
            // The sum of all water stands under Water, while Ford and Deep count as nothing.
            // Otherwise a river meeting a ford would get a shore between them.
            const float weight = i == Water ? wet : i == Ford || i == Deep ? 0 : weights[i];
            if (weight > best)
                second = best, best = weight, first = i;
            else
                second = std::max(second, weight);
        }
        // How clearly the winner leads: close to 0 on a border, 1 deep within one ground. Weights
        // of 0.55 and 0.45 give 0.1, the width of the dark rim on land.
        const float edge = best - second;
        const float fine = clouds(x / 11, y / 11, 73, 2), broad = clouds(x / 90, y / 90, 74, 2);
        Color color = mix(kGround[first][0], kGround[first][1], fine * 0.6f + broad * 0.5f);
        if (first == Water) {
            // Deep water starts to show at a weight of about 0.14 and is complete at about 0.86,
            // so the change is gradual but both ends are pure.
            const float depth = std::clamp((weights[Deep] * 1.4f - 0.2f), 0.0f, 1.0f);
            const float wave = std::sin(y / 5 + clouds(x / 40, y / 40, 75, 2) * 12);
            color = mix(color, mix(kGround[Deep][0], kGround[Deep][1], fine), depth);
            // The bed shows where one can wade.
            color = mix(color, mix(kGround[Ford][0], kGround[Ford][1], fine),
                        std::clamp(weights[Ford] * 1.3f - 0.2f, 0.0f, 0.8f));
            // Only the very crests of the sine are lightened, which leaves thin ripples. The noise
            // in its phase bends them.
            color = lighter(color, wave > 0.93f ? 0.16f : 0);
            // A pale line along the shore: at an edge of 0.07 the colour is half foam and half
            // water.
            if (edge < 0.14f) color = mix(hex(0xe9f0dc), color, edge / 0.14f);
        } else if (edge < 0.1f) {
            // Darkest on the border itself and gone at an edge of 0.1, so that two grounds on land
            // are set apart by a soft line.
            color = lighter(color, -0.14f * (1 - edge / 0.1f));
        }
        return color;
    });
}

// Draws what stands on the cells. The painters work in pixels from the centre of their cell, from
// -30 to 30, and may reach beyond it; what they cover then depends on the order in paint.
class Things {
public:
    Things(Canvas& canvas, const TerrainMap& map) : c(canvas), map(map) {}

    void paint() {
        for (int y = 0; y < map.height(); ++y)
            for (int x = 0; x < map.width(); ++x) {
                // Each cell restarts the random numbers from its own position, so a change in one
                // cell does not reshuffle the trees and hills in all those after it.
                chance = Chance(uint32_t(x * 131 + y * 7919 + 1));
                c.placed(float(x * kCell + kCell / 2), float(y * kCell + kCell / 2), 1, 1, 0, [&] { thing(x, y); });
            }
    }

private:
    // Beyond the border this sees the nearest cell again, so a cell at the edge finds itself
    // there. Where that matters, the caller has to check the bounds first, as fence does.
    bool same(int x, int y, std::initializer_list<int> keys) const {
        return std::count(keys.begin(), keys.end(), map.at(x, y)) > 0;
    }

    // The usual look of a solid thing. The stroke is twice the line's width because the fill
    // covers its inner half. The gradient slants from upper left to lower right, and top and
    // bottom should be those of the path.
    void part(const Path& path, const Color& color, float top, float bottom, float line = 1.6f) {
        c.stroke(path, line * 2, hex(0x2b2118, 0.85f));
        c.fill(path, Paint::linear({-20, top}, {20, bottom},
                                   {{0, lighter(color, 0.28f)}, {0.5f, color}, {1, lighter(color, -0.35f)}}));
    }

    void shade(float x, float y, float rx, float ry) { c.glow(x, y, rx, ry, Color{0, 0, 0, 0.4f}); }

    void tree(float x, float y, float size) {
        shade(x + 2, y, 10 * size, 4 * size);
        c.stroke(Path().move(x, y).line(x, y - 9 * size), 3.2f * size, hex(0x5a3d26), false);
        const Color leaf = mix(hex(0x3f6b35), hex(0x6f8f3f), chance.next());
        // All dark discs come before any leaves, so that the outline runs around the whole crown
        // and not around each ball in it.
        for (const auto& [dx, dy, r] : {std::tuple{-5.0f, -12.0f, 7.0f}, {5.0f, -12.0f, 7.0f}, {0.0f, -19.0f, 8.0f}}) {
            c.fill(Path::circle(x + dx * size, y + dy * size, (r + 1.3f) * size), hex(0x22351c));
        }
        for (const auto& [dx, dy, r] : {std::tuple{-5.0f, -12.0f, 7.0f}, {5.0f, -12.0f, 7.0f}, {0.0f, -19.0f, 8.0f}}) {
            c.fill(Path::circle(x + dx * size, y + dy * size, r * size),
                   Paint::radial({x + (dx - 3) * size, y + (dy - 4) * size}, 13 * size,
                                 {{0, lighter(leaf, 0.35f)}, {0.6f, leaf}, {1, lighter(leaf, -0.4f)}}));
        }
    }

    void pine(float x, float y, float size) {
        shade(x + 2, y, 9 * size, 4 * size);
        c.stroke(Path().move(x, y).line(x, y - 8 * size), 3 * size, hex(0x5a3d26), false);
        const Color leaf = mix(hex(0x2f5a44), hex(0x4c7846), chance.next());
        // From the lowest tier up, each narrower and 7 higher than the last, so that every tier
        // overlaps the one below.
        for (int i = 0; i < 3; ++i) {
            const float w = (11 - float(i) * 2.6f) * size, top = y - (18 + float(i) * 7) * size;
            part(Path::polygon({{x, top}, {x + w, top + 12 * size}, {x, top + 9.5f * size}, {x - w, top + 12 * size}}),
                 leaf, top, top + 12 * size, 1);
        }
    }

    // A peak with ink strokes down its side, as in a painted scroll.
    void peak(float x, float y, float w, float h, const Color& color) {
        shade(x, y, w * 0.8f, 6);
        // The tip strays a little to either side. The dark flank and the ink strokes below are
        // measured from it, so they follow.
        const float tip = x + chance.between(-3, 3);
        const Path body = Path()
                              .move(x - w / 2, y)
                              .curve(x - w * 0.32f, y - h * 0.45f, tip - w * 0.12f, y - h * 0.8f, tip, y - h)
                              .curve(tip + w * 0.14f, y - h * 0.7f, x + w * 0.3f, y - h * 0.5f, x + w / 2, y)
                              .quad(x, y + 5, x - w / 2, y);
        c.stroke(body, 2.6f, hex(0x2b2a22, 0.8f));
        c.fill(body, Paint::down(y - h, y + 2, lighter(color, -0.12f), lighter(color, 0.32f)).grain(0.12f, 5, 4));
        // The shaded flank is drawn far wider than the hill, and the strokes may pass its outline;
        // both are cut off at the body.
        c.inside(body, [&] {
            c.fill(Path::polygon({{tip, y - h},
                                  {tip + w * 0.08f, y - h * 0.5f},
                                  {x - 1, y - h * 0.2f},
                                  {x + 3, y + 4},
                                  {x + w, y + 4},
                                  {x + w, y - h}}),
                   Color{0.08f, 0.1f, 0.08f, 0.3f});
            for (int i = 0; i < 5; ++i) {
                const float s = x + (float(i) - 2) * w * 0.15f;
                c.brush(
                    {{tip + (s - tip) * 0.3f, y - h * 0.8f}, {s, y - h * 0.45f}, {s + (s - x) * 0.6f, y - h * 0.12f}},
                    0.4f, 1.6f, 0.3f, hex(0x23241d, 0.55f));
            }
        });
    }

    void rock(float x, float y, float size) {
        shade(x, y, 11 * size, 4 * size);
        part(Path::polygon({{x - 10 * size, y},
                            {x - 8 * size, y - 9 * size},
                            {x - 1 * size, y - 14 * size},
                            {x + 7 * size, y - 10 * size},
                            {x + 11 * size, y - 1 * size},
                            {x + 3 * size, y + 2 * size}}),
             hex(0x97938a), y - 14 * size, y);
        // The light facet shares two corners with the outline above, so the two have to be changed
        // together.
        c.fill(Path::polygon({{x - 8 * size, y - 9 * size},
                              {x - 1 * size, y - 14 * size},
                              {x + 1 * size, y - 7 * size},
                              {x - 5 * size, y - 4 * size}}),
               hex(0xd0ccc0, 0.6f));
    }

    // The y is that of the eaves, and the roof rises h above it. The eaves are wider than w says:
    // 0.62 of it to each side, so a w of 50 spans 62 pixels.
    void roof(float x, float y, float w, float h, const Color& color) {
        part(Path()
                 .move(x - w * 0.62f, y)
                 .quad(x - w * 0.36f, y - h * 0.25f, x - w * 0.3f, y - h)
                 .line(x + w * 0.3f, y - h)
                 .quad(x + w * 0.36f, y - h * 0.25f, x + w * 0.62f, y)
                 .quad(x, y - h * 0.16f, x - w * 0.62f, y),
             color, y - h, y);
        for (int i = -3; i <= 3; ++i)
            c.stroke(Path().move(x + float(i) * w * 0.08f, y - h).line(x + float(i) * w * 0.15f, y - h * 0.13f), 1,
                     hex(0x1b1a18, 0.4f), false);
        c.stroke(Path().move(x - w * 0.32f, y - h).line(x + w * 0.32f, y - h), 2.4f, lighter(color, 0.35f), false);
    }

    // Stands with the middle of its foot at x, y. The roof comes after the wall, as its eaves hang
    // a little below the wall's top. Straw only makes the roof steeper; its colour still comes
    // from the caller.
    void house(float x, float y, float w, const Color& tiles, bool straw = false) {
        shade(x, y, w * 0.7f, 6);
        part(Path::box(x - w * 0.42f, y - w * 0.42f, w * 0.84f, w * 0.42f), hex(0xe4d5b6), y - w * 0.4f, y);
        c.fill(Path::box(x - w * 0.1f, y - w * 0.3f, w * 0.2f, w * 0.3f), hex(0x5b3722));
        for (const float side : {-1.0f, 1.0f})
            c.fill(Path::box(x + side * w * 0.27f - w * 0.06f, y - w * 0.29f, w * 0.12f, w * 0.12f), hex(0x6f4a2c));
        roof(x, y - w * 0.36f, w, w * (straw ? 0.46f : 0.36f), tiles);
    }

    void tent(float x, float y, float w, const Color& cloth) {
        shade(x, y, w * 0.65f, 6);
        part(Path()
                 .move(x - w * 0.55f, y)
                 .quad(x - w * 0.2f, y - w * 0.3f, x, y - w * 0.8f)
                 .quad(x + w * 0.2f, y - w * 0.3f, x + w * 0.55f, y)
                 .quad(x, y + w * 0.1f, x - w * 0.55f, y),
             cloth, y - w * 0.8f, y);
        c.fill(Path::polygon({{x, y - w * 0.5f}, {x + w * 0.13f, y + w * 0.04f}, {x - w * 0.13f, y + w * 0.04f}}),
               hex(0x33231a));
        banner(x, y - w * 0.78f, 12, dye::lacquer);
    }

    // The foot of the pole is at y, and the cloth flies to the right, so what calls this for two
    // sides has to shift the banners itself.
    void banner(float x, float y, float h, const Color& color) {
        c.stroke(Path().move(x, y + 2).line(x, y - h), 1.6f, hex(0x3a291c), false);
        part(Path::polygon({{x, y - h}, {x + h * 0.8f, y - h * 0.75f}, {x, y - h * 0.45f}}), color, y - h, y, 0.8f);
    }

    // A stake by its foot. Those of a fence that leads away stand one behind the other.
    void stake(float x, float y) {
        part(Path::polygon({{x - 3, y}, {x - 3, y - 26}, {x, y - 31}, {x + 3, y - 26}, {x + 3, y}}), hex(0x9a6f43),
             y - 31, y, 1);
    }

    // Rails run to the left and right, while a fence that leads up or down is a row of stakes
    // behind each other. Stakes further up are painted first.
    void fence(int x, int y) {
        const auto joins = [&](int dx, int dy) {
            // Beyond the map it goes straight on.
            const bool isInside = x + dx >= 0 && x + dx < map.width() && y + dy >= 0 && y + dy < map.height();
            // A plain lookup would find the fence itself beyond the border and join it to nothing.
            // Looking at the opposite neighbour lets a fence that runs off the map go on, and one
            // that runs along the border stay closed.
            return isInside ? same(x + dx, y + dy, {Fence, Wall, Gate}) : same(x - dx, y - dy, {Fence, Wall, Gate});
        };
        // A fence with nothing above or below gets rails over its whole width, even without a
        // neighbour at its sides, so that a single cell still reads as a fence.
        const bool up = joins(0, -1), down = joins(0, 1), alone = !up && !down;
        // A side without a neighbour ends at the centre, where the corner stake stands. With
        // fences only above and below, left and right are both 0 and no rails are drawn.
        const float left = alone || joins(-1, 0) ? -30.0f : 0.0f, right = alone || joins(1, 0) ? 30.0f : 0.0f;
        constexpr float kFoot = 14, kStep = 10;
        if (up)
            for (float foot = kFoot - 4 * kStep; foot < kFoot; foot += kStep) stake(0, foot);
        shade((left + right) / 2, kFoot, std::max((right - left) / 2, 8.0f), 5);
        for (const float bar : {-2.0f, 7.0f})
            if (left < right) c.stroke(Path().move(left, bar).line(right, bar), 3.4f, hex(0x7b5532), false);
        // Steps of 12 carry on across the cells: the last stake of a full one is at 24, the first
        // of the next at 36. Without a left rail the row starts with the stake at the centre.
        for (float px = left ? -24.0f : 0.0f; px <= right; px += 12) stake(px, kFoot);
        // Fills the gap to the cell below. This stake stands at 24, and the first of the next cell
        // at -26, which is 34 from here, so the steps of 10 go on.
        if (down) stake(0, kFoot + kStep);
    }

    // Walls join their neighbours; the face below shows only at the lower edge.
    void wall(int x, int y) {
        // A gate that leads across is painted as an opening, so the wall ends before it as it does
        // before open ground.
        const auto joins = [&](int dx, int dy) {
            return same(x + dx, y + dy, {Wall, Gate, Pass}) && !leadsAcross(x + dx, y + dy);
        };
        const float left = joins(-1, 0) ? -30.0f : -21.0f, right = joins(1, 0) ? 30.0f : 21.0f,
                    top = joins(0, -1) ? -30.0f : -22.0f;
        const bool open = !joins(0, 1);
        // With a wall below, the top runs on to the edge of the cell. Otherwise it stops at 8, and
        // the 20 pixels under it show the face.
        const float low = open ? 8.0f : 30.0f;
        if (open) {
            shade(0, 28, 34, 7);
            c.fill(Path::box(left, low, right - left, 20), Paint::down(low, low + 20, hex(0x8b7f6c), hex(0x5f564a)));
            // Every other row is shifted by 5, half a stone, to give the joints their bond.
            for (int row = 0; row < 3; ++row)
                for (float px = left + (row % 2 ? 5 : 0); px < right; px += 10)
                    c.stroke(Path().move(px, low + float(row) * 6.5f).line(px, low + float(row) * 6.5f + 6), 0.8f,
                             hex(0x40382e, 0.7f), false);
            for (const float line : {6.5f, 13.0f})
                c.stroke(Path().move(left, low + line).line(right, low + line), 0.8f, hex(0x40382e, 0.7f), false);
        }
        c.fill(Path::box(left, top, right - left, low - top), Paint(hex(0xcabfa6)).grain(0.1f, 5, 9));
        if (open)
            for (float px = left; px < right - 3; px += 10)
                part(Path::box(px + 1, low - 6, 6, 7), hex(0xa89b82), low - 6, low + 1, 0.7f);
        if (!joins(0, -1))
            for (float px = left; px < right - 3; px += 10)
                part(Path::box(px + 1, top - 3, 6, 6), hex(0xc0b49b), top - 3, top + 3, 0.7f);
        for (const float side : {-1.0f, 1.0f}) {
            if (joins(int(side), 0)) continue;
            const float edge = side < 0 ? left : right;
            c.stroke(Path().move(edge, top).line(edge, low), 2.4f, hex(0x4d4437), false);
            for (float py = top + 2; py < low - 4; py += 10)
                part(Path::box(edge - (side < 0 ? 0 : 6), py, 6, 6), hex(0xa89b82), py, py + 6, 0.7f);
        }
        // The towers of a gate that leads across belong to the wall cells above and below it, not
        // to the gate. They come last here, so that they stand on the battlements just painted.
        for (const int side : {-1, 1})
            if (leadsAcross(x, y + side)) gateTower(map.at(x, y + side) == Pass);
    }

    // Whether a gate stands in a wall that leads up and down, so that one passes from left to right.
    bool leadsAcross(int x, int y) const {
        // Walks over the run of gates in one direction and asks what stands at its end. For wall,
        // gate, gate, fence from top to bottom, the answer is yes for both gates.
        const auto beyond = [&](int step) {
            int end = y;
            while (end >= 0 && end < map.height() && same(x, end, {Gate, Pass})) end += step;
            return same(x, end, {Wall, Fence});
        };
        return same(x, y, {Gate, Pass}) && beyond(-1) && beyond(1);
    }

    // The gatehouse over so many cells, with its doors towards the player.
    void gate(const Color& tiles, int cells) {
        // Half the width of the whole gatehouse: 30 for one cell, 90 for three. The arch does not
        // grow along but has just two sizes.
        const float half = 30 * float(cells), arch = cells > 1 ? 17 : 12;
        gatehouse(tiles, half);
        c.fill(Path().move(-arch, 28).line(-arch, 10).curve(-arch, -3, arch, -3, arch, 10).line(arch, 28),
               hex(0x2d1f16));
        // Two leaves with a dark gap of 2 pixels between them: for an arch of 12 they span -11 to
        // -1 and 1 to 11.
        for (const float side : {-1.0f, 1.0f})
            c.fill(Path::box(side > 0 ? 1 : 1 - arch, 8, arch - 2, 20), hex(0x7a2a1d));
        for (const float px : {-0.7f, -0.3f, 0.3f, 0.7f})
            for (const float py : {13.0f, 20.0f}) c.fill(Path::circle(px * arch, py, 1.1f), dye::gold);
    }

    // The building without its doors, shared by gate, which adds them, and gateTower, which is
    // seen from the side.
    void gatehouse(const Color& tiles, float half) {
        shade(0, 28, half + 4, 7);
        part(Path::polygon({{-half, 28}, {3 - half, -8}, {half - 3, -8}, {half, 28}}), hex(0x9a8d77), -8, 28);
        part(Path::box(10 - half, -20, 2 * half - 20, 13), dye::lacquer, -20, -7, 1);
        roof(0, -16, 2 * half - 14, 15, tiles);
    }

    void gateTower(bool isPass) {
        c.placed(0, 6, 1.15f, 1.3f, 0, [&] { gatehouse(isPass ? hex(0x55504a) : hex(0x3c5a54), 27); });
        for (const float line : {4.0f, 12.0f, 20.0f})
            c.stroke(Path().move(-24, line).line(24, line), 0.8f, hex(0x40382e, 0.6f), false);
        if (isPass) banner(-22, -6, 18, dye::lacquer), banner(20, -6, 18, dye::lacquer);
    }

    void gateAt(int x, int y) {
        const bool isPass = map.at(x, y) == Pass;
        // Only the passage and its doors or posts are painted here; the towers come from wall.
        // Each side is looked at by itself, so one gate may have a door at a wall and a post at a
        // fence.
        if (leadsAcross(x, y)) {
            // Its doors stand open between the towers, or the posts of a camp's.
            c.fill(Path::box(-20, -30, 40, 60), hex(0x4b4033, 0.28f));
            for (const int side : {-1, 1}) {
                const float foot = side < 0 ? -18.0f : 29.0f;
                if (same(x, y + side, {Fence})) post(0, side < 0 ? -12.0f : 30.0f);
                if (same(x, y + side, {Wall})) door(-46, foot);
            }
            return;
        }
        const auto paints = [&](int cells) {
            const float half = 30 * float(cells);
            gate(isPass ? hex(0x55504a) : hex(0x3c5a54), cells);
            if (isPass) banner(6 - half, -6, 18, dye::lacquer), banner(half - 8, -6, 18, dye::lacquer);
        };
        // A block of two by two gates becomes one large gatehouse. This is checked before the row
        // is counted, or the block would come out as two gates, one above the other.
        if (quarter(x, y).isOne) return building(x, y, [&] { paints(1); });
        // Counts this cell and those of the same kind to its left. The test against x keeps the
        // lookup on the map, where the edge cell would otherwise repeat.
        int cells = 1;
        while (cells <= x && map.at(x - cells, y) == map.at(x, y)) ++cells;
        if (x + 1 < map.width() && map.at(x + 1, y) == map.at(x, y)) return; // the last one paints them all
        // Moves the origin from the last cell to the middle of the row: for three cells by -60
        // pixels, for one by none.
        c.placed(30 - 30 * float(cells), 0, 1, 1, 0, [&] { paints(cells); });
    }

    // A leaf standing open, seen at a slant: its left edge hangs 3 pixels lower than its right
    // one.
    void door(float x, float foot) {
        part(Path::polygon({{x, foot + 3}, {x, foot - 27}, {x + 24, foot - 30}, {x + 24, foot}}), hex(0x8f2a20),
             foot - 30, foot + 3, 1.2f);
        for (const float px : {6.0f, 12.0f, 18.0f})
            for (const float py : {-21.0f, -13.0f, -5.0f}) c.fill(Path::circle(x + px, foot + py, 1.3f), dye::gold);
    }

    void post(float x, float y) {
        shade(x, y, 9, 4);
        part(Path::box(x - 4.5f, y - 58, 9, 58, 1), dye::lacquer, y - 58, y, 1.2f);
        part(Path::box(x - 9, y - 62, 18, 6, 1), hex(0x5a3d26), y - 62, y - 56, 1);
        banner(x + 4, y - 28, 26, dye::gold);
    }

    void city() {
        shade(0, 24, 34, 9);
        part(Path::polygon({{-28, 26}, {-26, 16}, {26, 16}, {28, 26}}), hex(0xb9ae98), 16, 26);
        part(Path::box(-20, 0, 40, 17), hex(0xa8382a), 0, 17);
        for (const float px : {-14.0f, -5.0f, 5.0f, 14.0f})
            c.stroke(Path().move(px, 1).line(px, 16), 2, hex(0x5a1a12), false);
        roof(0, 3, 50, 14, hex(0x3c6a5e));
        // The upper storey goes over the ridge of the lower roof, so the building has to be
        // painted from the bottom up.
        part(Path::box(-11, -18, 22, 9), hex(0xa8382a), -18, -9);
        roof(0, -15, 32, 13, hex(0x3c6a5e));
        c.fill(Path::circle(0, -29, 2.4f), dye::gold);
    }

    void altar() {
        shade(0, 24, 32, 8);
        // Three steps, each 12 narrower and 9 higher than the last. They are 11 tall, so each
        // covers the top 2 pixels of the one below and no gap shows.
        for (int i = 0; i < 3; ++i)
            part(Path::box(-26 + float(i) * 6, 14 - float(i) * 9, 52 - float(i) * 12, 11),
                 lighter(hex(0xc4baa4), float(i) * 0.08f), 10 - float(i) * 9, 26 - float(i) * 9);
        part(Path::circle(0, -9, 8, 5), dye::bronze, -14, -4), c.glow(0, -16, 9, 10, hex(0xffa63a, 0.9f));
    }

    void flame(float x, float y, float size) {
        c.glow(x, y - 8, 18 * size, 18 * size, hex(0xff8a2a, 0.5f));
        c.fill(Path()
                   .move(x - 8 * size, y)
                   .curve(x - 12 * size, y - 12 * size, x - 2 * size, y - 14 * size, x, y - 26 * size)
                   .curve(x + 4 * size, y - 14 * size, x + 12 * size, y - 10 * size, x + 8 * size, y),
               Paint::down(y - 26 * size, y, hex(0xd8401a), hex(0xffd257)));
    }

    // Outside a town this is a campfire of three flames. In a town it is a charred house: the
    // house first, then flames over it, and smoke that thins out above the cell.
    void fire(int x, int y) {
        c.fill(Path::circle(0, 12, 26, 14), hex(0x2c211a, 0.7f));
        if (!inTown(map, x, y)) return flame(-12, 8, 1), flame(11, 6, 0.9f), flame(0, 20, 1.3f);
        house(0, 24, 44, hex(0x2e2826));
        flame(-13, 2, 1.1f), flame(12, 0, 1.2f), flame(-1, 4, 0.9f), flame(-17, 24, 0.7f), flame(16, 25, 0.8f);
        for (int i = 0; i < 4; ++i)
            c.glow(chance.between(-8, 14), -24 - float(i) * 7, 9 + float(i) * 3, 7 + float(i) * 2,
                   hex(0x2b2522, 0.35f));
    }

    // Planks run to the left and right unless water lies at a side and none above or below; then
    // the bridge is turned by 90 degrees. With water in both directions it stays unturned.
    void bridge(int x, int y) {
        const auto wet = [&](int dx, int dy) { return same(x + dx, y + dy, {Shallows, Stream, River, Pool, Ship}); };
        // The planks lead from land to land, across the water.
        const bool upright = (wet(-1, 0) || wet(1, 0)) && !(wet(0, -1) || wet(0, 1));
        // Bridges side by side are one, with a rail along each edge.
        const bool joinsUp = same(x + upright, y - !upright, {Bridge}),
                   joinsDown = same(x - upright, y + !upright, {Bridge});
        // These are in the turned frame, where up is the right-hand neighbour of an upright
        // bridge. A joined edge runs to 30 to meet the next bridge, a free one stops short to
        // leave room for its rail.
        const float top = joinsUp ? -30.0f : -19.0f, bottom = joinsDown ? 30.0f : 15.0f;
        c.placed(0, 0, 1, 1, upright ? 90 : 0, [&] {
            if (!joinsDown) c.fill(Path::box(-30, bottom, 60, 6), Color{0, 0.05f, 0.1f, 0.35f});
            // Ten planks 6 apart and 5.4 wide fill the cell from -29.6 to 29.8, so that the next
            // bridge carries on in step.
            for (int i = -5; i < 5; ++i) plank(float(i) * 6 + 0.4f, top, bottom - top);
            for (const auto& [isEdge, side] : {std::pair{!joinsUp, -20.0f}, {!joinsDown, 16.0f}})
                if (isEdge) part(Path::box(-30, side, 60, 4), hex(0x6f4a2c), side, side + 4, 0.8f);
        });
    }

    void plank(float x, float y, float length) {
        c.stroke(Path::box(x, y, 5.4f, length), 1, hex(0x2b2118, 0.85f));
        c.fill(Path::box(x, y, 5.4f, length), mix(hex(0x946a3f), hex(0xb68a57), chance.next()));
    }

    void tufts(int count, const Color& color) {
        for (int i = 0; i < count; ++i) {
            const float x = chance.between(-26, 26), y = chance.between(-24, 26);
            for (const float lean : {-3.0f, 0.0f, 3.0f})
                c.brush({{x, y}, {x + lean * 0.5f, y - 4}, {x + lean, y - 7}}, 1.4f, 1.4f, 0.3f, color);
        }
    }

    void pebbles(int count, const Color& color) {
        for (int i = 0; i < count; ++i)
            c.fill(Path::circle(chance.between(-26, 26), chance.between(-24, 26), chance.between(1, 2.6f),
                                chance.between(0.8f, 1.8f)),
                   color);
    }

    // Four cells of one kind make one large building, painted with the last of them.
    struct Quarter {
        // The last is the lower right cell of its block. By its turn the other three have been
        // passed, so nothing of theirs can cover the building.
        bool isOne, isLast;
    };
    Quarter quarter(int x, int y) const {
        const int key = map.at(x, y);
        int left = x, top = y;
        while (left > 0 && map.at(left - 1, y) == key) --left;
        while (top > 0 && map.at(x, top - 1) == key) --top;
        // Pairs are counted from the start of the run: if it begins at 3, cell 6 belongs to the
        // pair 5 and 6. Every cell of a solid rectangle thus agrees on the same blocks.
        left = x - (x - left) % 2, top = y - (y - top) % 2;
        // The bounds come first, because past the border the lookup would return the edge cell
        // again and make a block of cells that don't exist.
        const bool isOne = left + 1 < map.width() && top + 1 < map.height() && map.at(left + 1, top) == key &&
                           map.at(left, top + 1) == key && map.at(left + 1, top + 1) == key;
        return {isOne, isOne && x > left && y > top};
    }

    // A cell outside a block paints its thing at once. In a block only the last one does, with the
    // origin moved to the corner where the four cells meet and the size at 1.9, a little under two
    // cells.
    template <class Paints>
    void building(int x, int y, const Paints& paints) {
        const Quarter part = quarter(x, y);
        if (!part.isOne) return paints();
        if (part.isLast) c.placed(-30, -30, 1.9f, 1.9f, 0, paints);
    }

    // Called with the origin at the centre of the cell and the random numbers freshly seeded for
    // it. Within a case, what stands behind comes first.
    void thing(int x, int y) {
        switch (map.at(x, y)) {
        case Plain:
            if (chance.next() < 0.5f) tufts(1, hex(0x6f8440));
            break;
        case Grass: tufts(6, hex(0x4c7030)); break;
        case Woods:
            for (const auto& [dx, dy] :
                 {std::pair{-15.0f, -6.0f}, {14.0f, -9.0f}, {-2.0f, 5.0f}, {-18.0f, 19.0f}, {15.0f, 20.0f}})
                chance.next() < 0.35f ? pine(dx + chance.between(-3, 3), dy + 4, 1)
                                      : tree(dx + chance.between(-3, 3), dy + 4, 0.95f);
            break;
        case Waste: pebbles(7, hex(0x85683f, 0.8f)); break;
        case Hills:
            peak(chance.between(6, 18), chance.between(4, 12), chance.between(32, 44), chance.between(30, 44),
                 hex(0x7f8b66));
            peak(chance.between(-16, -2), chance.between(20, 27), chance.between(42, 56), chance.between(36, 54),
                 hex(0x8a9368));
            if (chance.next() < 0.6f) pine(20, 26, 0.7f);
            break;
        case Rocks: rock(-13, 2, 0.9f), rock(14, 8, 1), rock(-4, 24, 1.15f); break;
        case Cliff:
            peak(-14, 16, 34, 52, hex(0x75726a)), peak(14, 18, 36, 46, hex(0x7f7b71)),
                peak(0, 28, 44, 40, hex(0x8a867b));
            break;
        case Snow: pebbles(4, hex(0xb9c9d6)); break;
        case Bridge: bridge(x, y); break;
        case Shallows: pebbles(5, hex(0xd8d2b6, 0.7f)); break;
        case Swamp:
            tufts(7, hex(0x3f4a26)),
                c.glow(chance.between(-12, 12), chance.between(-8, 14), 14, 7, hex(0x37523f, 0.8f));
            break;
        case Fence: fence(x, y); break;
        case Wall: wall(x, y); break;
        case Street:
            for (const float line : {-20.0f, 0.0f, 20.0f})
                c.stroke(Path().move(-30, line).line(30, line), 0.8f, hex(0x7d7462, 0.5f), false);
            break;
        case Gate:
        case Pass: gateAt(x, y); break;
        case City: building(x, y, [&] { city(); }); break;
        case Abatis:
            // Five pairs of crossed stakes, 11 apart. Of each pair the one leaning left is darker
            // and goes under the other.
            for (int i = -2; i <= 2; ++i) {
                shade(float(i) * 11, 14, 9, 3);
                for (const float lean : {-8.0f, 8.0f})
                    c.stroke(Path().move(float(i) * 11 - lean, 14).line(float(i) * 11 + lean, -12), 3.6f,
                             lean > 0 ? hex(0x8a5f38) : hex(0x6d4828), false);
            }
            break;
        case Village:
            house(-12, 2, 28, hex(0xb18d52), true), house(13, 22, 30, hex(0xa37f47), true), tree(18, -8, 0.7f);
            break;
        case Camp: tent(-2, 22, 44, hex(0xd9cba8)); break;
        case House: house(0, 24, 44, hex(0x5b6468)); break;
        case Store: house(0, 24, 46, hex(0x7a2f24)), c.fill(Path::circle(0, -4, 4), dye::gold); break;
        case Well:
            shade(0, 18, 20, 7);
            part(Path::circle(0, 13, 15, 9), hex(0x9b9588), 4, 22);
            c.fill(Path::circle(0, 11, 10, 5.5f), hex(0x1f3b4a));
            for (const float side : {-13.0f, 13.0f})
                c.stroke(Path().move(side, 12).line(side, -12), 3, hex(0x6f4a2c), false);
            roof(0, -10, 34, 11, hex(0x6f5a3a));
            break;
        case Fire: fire(x, y); break;
        case Ship:
            c.glow(0, 16, 32, 9, Color{0, 0.05f, 0.1f, 0.5f});
            part(Path().move(-29, 0).quad(0, 9, 29, 0).line(21, 17).quad(0, 22, -21, 17), hex(0x8a5c34), 0, 20);
            part(Path::box(-15, -8, 30, 12, 1), hex(0xb58a56), -8, 4);
            c.stroke(Path().move(0, 3).line(0, -29), 2.4f, hex(0x4c3220), false);
            part(Path().move(1, -28).quad(21, -20, 17, -5).line(1, -6), hex(0xe6d6ae), -28, -5);
            break;
        case Altar: building(x, y, [&] { altar(); }); break;
        case Cave:
            peak(0, 26, 58, 52, hex(0x7d786c)),
                c.fill(Path().move(-11, 26).curve(-11, 2, 11, 2, 11, 26), hex(0x14100d));
            break;
        // Pools, streams and rivers end here: their water is already complete in the ground.
        default: break;
        }
    }

    Canvas& c;
    // Held by reference, like the canvas, so both have to outlive this object.
    const TerrainMap& map;
    Chance chance{1};
};

} // namespace

// Places outside the map get the nearest cell, so -1, 2 reads as 0, 2. Ground, walls and gates
// count on this at the border. The rows come first in the grid, then the columns.
int TerrainMap::at(int x, int y) const {
    return cells[size_t(std::clamp(y, 0, height() - 1))][size_t(std::clamp(x, 0, width() - 1))];
}

// The letter's position is the key: T gives 2. An unknown letter gives -1, which is no key, so
// callers have to check before they put it in a map.
int terrainOf(char letter) {
    // The zero character is ruled out first because strchr would find the end of the string and
    // return 30, one past Cave.
    const char* const found = letter ? std::strchr(kLetters, letter) : nullptr;
    return found ? int(found - kLetters) : -1;
}

Canvas paintTerrain(const TerrainMap& map) {
    Canvas canvas(map.width() * kCell, map.height() * kCell);
    paintGround(canvas, map);
    Things(canvas, map).paint();
    // Lines are drawn only between cells, not along the outer border: a map 4 cells wide gets
    // three, at 60, 120 and 180. They come last so that the cells can still be told apart under
    // hills and roofs.
    for (int x = 1; x < map.width(); ++x)
        canvas.fill(Path::box(float(x * kCell), 0, 1, float(canvas.height)), Color{0.1f, 0.08f, 0.04f, 0.13f});
    for (int y = 1; y < map.height(); ++y)
        canvas.fill(Path::box(0, float(y * kCell), float(canvas.width), 1), Color{0.1f, 0.08f, 0.04f, 0.13f});
    return canvas;
}
