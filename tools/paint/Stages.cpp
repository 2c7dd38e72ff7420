// Where stories and duels are played: a scene as the backdrop, and before it a floor to walk on.

#include <algorithm>
#include <cmath>
#include <sstream>

#include "paint/Marks.h"
#include "paint/Picture.h"

namespace {

// The numbers count. A choice from kFloors or kProps is cast straight to these enums, and a Floor
// also picks its colour in kGrounds, so a new kind has to go in at the same place in each list.
enum class Floor { Grass, Earth, Paving, Planks };
enum class Props { None, Rocks, Fires, Peaches };

const std::vector<std::string> kFloors = {"grass", "earth", "paving", "planks"};
const std::vector<std::string> kProps = {"none", "rocks", "fires", "peaches"};
constexpr Color kGrounds[] = {hex(0x8ba45c), hex(0xb39a6b), hex(0xb4ab98), hex(0x8a5c38)};
// What the time of day lays over floor and props.
constexpr Color kLights[] = {hex(0xfff6da, 0), hex(0xffdcb0, 0.12f), hex(0x6a3420, 0.3f), hex(0x0e1830, 0.58f)};

class Stage {
public:
    // The horizon is a share of the height: 0.5 on a canvas 540 high puts top at 270. The seed is
    // only the length of the "of" text, so the same picture scatters its tufts and petals alike
    // each time.
    Stage(Canvas& canvas, const Picture& picture)
        : c(canvas), wide(float(canvas.width)), high(float(canvas.height)), middle(wide / 2),
          top(high * picture.value("horizon", 0.5f)), floor(Floor(picture.choice("floor", kFloors))),
          ground(kGrounds[int(floor)]), light(kLights[picture.choice("time", {"day", "dawn", "dusk", "night"})]),
          chance(uint32_t(picture.text("of").size())) {}

    // The scene gets a canvas of its own that reaches 14 pixels below the horizon, so that
    // something lies behind the dips in the wavy edge paintFloor gives to grass and earth.
    void backdrop(const Picture& picture) {
        Canvas scene(c.width, int(top) + 14);
        AddKinds::all().at("scene")(scene, picture);
        c.draw(scene, 0, 0, wide, float(scene.height));
    }

    void paintFloor() {
        // Laid floors end in a straight line at the horizon. The others waver with the noise: a
        // value of 0.5 puts the edge 1 pixel above top, a value of 1 puts it 10 below.
        const bool isBuilt = floor == Floor::Paving || floor == Floor::Planks;
        Path land;
        // The outline starts and ends outside the canvas, so that its sides and bottom never show
        // as edges.
        land.move(-5, high + 5);
        for (float x = -5; x < wide + 10; x += 8) land.line(x, top + (isBuilt ? 0 : clouds(x / 90, 0, 7, 3) * 22 - 12));
        land.line(wide + 10, high + 5);
        c.shadow(land, 0, -2, 6, Color{0, 0, 0, 0.3f});
        c.fill(land, Paint::down(top, high, lighter(ground, 0.2f), lighter(ground, -0.28f)).grain(0.14f, 26, 5));
        c.inside(land, [&] {
            isBuilt ? joints() : growth();
            // The light goes on after joints and growth, so that they darken together with the
            // ground. By day its alpha is 0 and it changes nothing.
            c.fill(land, light);
        });
    }

    void paintProps(Props props) {
        if (props == Props::Peaches) return orchard();
        for (const float side : {-1.0f, 1.0f}) {
            if (props == Props::Fires) brazier(middle + side * 330, top + 46);
            if (props != Props::Rocks) continue;
            // The side also shifts the height, so the two halves don't mirror each other: the left
            // rock stands at top + 32, the right one at top + 56.
            rock(middle + side * 410, top + 44 + side * 12, 1);
            rock(middle + side * 362, top + 54 + side * 12, 0.5f);
            rock(middle + side * 560, top + 190, 1.3f);
        }
    }

private:
    // Props are painted after the floor has had its light, so they take the tint here, colour by
    // colour. At night 0.58 of a colour gives way to the light. Flames skip this and keep their
    // full glow.
    Color lit(const Color& color) const { return mix(color, {light.r, light.g, light.b}, light.a); }
    // 0 at the far edge of the floor, 1 at the near one.
    float nearness(float y) const { return (y - top) / (high - top); }

    // Perspective without a camera: a joint that starts 70 pixels beside the middle at the horizon
    // ends 154 beside it at the near edge.
    void joints() {
        const Color joint = lighter(ground, -0.55f).faded(0.5f);
        const float step = floor == Floor::Planks ? 34 : 70;
        for (float x = -wide / 2; x <= wide / 2; x += step)
            c.stroke(Path().move(middle + x, top).line(middle + x * 2.2f, high), 1.4f, joint, false);
        // The gaps widen towards the viewer. Paving has rows at top + 2, 18 and about 37.5; for
        // planks the gap doubles, giving 2, 18, 50 and 114, which leaves long boards.
        for (float y = top + 2, gap = 16; y < high; y += gap, gap *= floor == Floor::Planks ? 2 : 1.22f)
            c.stroke(Path().move(0, y).line(wide, y), 1.4f, joint, false);
    }

    // A trodden middle, and tufts that grow with nearness.
    void growth() {
        c.glow(middle, top + (high - top) * 0.38f, wide * 0.42f, (high - top) * 0.34f, hex(0xdcc896, 0.75f));
        for (int i = 0; i < (floor == Floor::Grass ? 420 : 90); ++i) {
            const float x = chance.between(0, wide), y = chance.between(top, high), size = 5 + nearness(y) * 12;
            // Keeps the trodden patch bare. It is centred on the same 0.38 of the depth as the
            // glow above, so the two have to move together.
            if (std::abs(x - middle) < wide * 0.26f && std::abs(nearness(y) - 0.38f) < 0.2f) continue;
            const Color blade = lighter(hex(0x5d7c3c), chance.between(-0.25f, 0.2f));
            for (const float lean : {-0.6f, 0.05f, 0.55f})
                c.brush({{x, y}, {x + lean * size * 0.4f, y - size * 0.6f}, {x + lean * size, y - size}}, 1.8f, 1.4f,
                        0.3f, blade);
        }
        for (int i = 0; i < 110; ++i) {
            const float y = chance.between(top, high), size = chance.between(1, 2.5f) * (1 + nearness(y));
            c.fill(Path::circle(chance.between(0, wide), y, size * 1.6f, size), hex(0x6b5c44, 0.35f));
        }
    }

    // The outline is stroked first and the fill then covers its inner half. The upper and lower
    // bounds of the gradient are in the coordinates of the shape, so inside a placed block they
    // are local ones.
    void solid(const Path& shape, const Color& color, float upper, float lower) {
        c.stroke(shape, 3, lit(hex(0x2a1d14)));
        c.fill(shape, Paint::down(upper, lower, lit(lighter(color, 0.2f)), lit(lighter(color, -0.3f))));
    }

    void rock(float x, float y, float size) {
        c.glow(x + 8 * size, y, 60 * size, 12 * size, Color{0, 0, 0, 0.45f});
        c.placed(x, y, size, size, 0, [&] {
            solid(Path::polygon({{-42, 0}, {-34, -26}, {-10, -46}, {18, -40}, {36, -18}, {42, 0}, {4, 5}}),
                  hex(0x8f8c80), -46, 5);
            c.fill(Path::polygon({{18, -40}, {36, -18}, {42, 0}, {4, 5}, {10, -20}}), Color{0, 0, 0, 0.18f});
        });
    }

    // The point given is the foot of the middle leg. The bowl comes last, to hide the bottoms of
    // the flames, which start 2 pixels below its rim.
    void brazier(float x, float y) {
        c.glow(x, y - 4, 170, 46, hex(0xffa040, 0.35f));
        for (const float leg : {-20.0f, 0.0f, 20.0f})
            c.brush({{x - leg * 0.4f, y - 58}, {x + leg, y}}, 5, 5, 4, hex(0x2e2018));
        c.glow(x, y - 84, 80, 80, hex(0xffb050, 0.55f));
        // The smaller, paler flame lies over the larger one on the same base. The colour is copied
        // into the lambda by name because C++17 does not let a lambda capture a structured
        // binding.
        for (const auto& [size, color] : {std::pair(1.0f, hex(0xe8571e)), std::pair(0.6f, hex(0xffd870))})
            c.placed(x, y - 66, size, size, 0, [&, color = color] {
                c.fill(Path()
                           .move(-19, 0)
                           .quad(-24, -22, -9, -34)
                           .quad(-7, -24, -2, -22)
                           .quad(-4, -42, 7, -54)
                           .quad(8, -32, 17, -24)
                           .quad(24, -12, 19, 0),
                       color);
            });
        solid(Path().move(x - 26, y - 68).quad(x, y - 34, x + 26, y - 68), dye::bronze, y - 68, y - 50);
    }

    void blossoms(float x, float y, float reach, int count) {
        c.glow(x, y, reach * 1.5f, reach * 1.05f, hex(0xe58aa0, 0.8f));
        for (int i = 0; i < count; ++i) {
            // The square root spreads the blossoms evenly over the disc; without it they would
            // crowd at the centre. A negative rise is the upper side, where the mix stays nearer
            // to the pale colour.
            const float turn = chance.between(0, 6.283f), out = std::sqrt(chance.next()), rise = std::sin(turn) * out;
            c.fill(Path::circle(x + std::cos(turn) * out * reach, y + rise * reach * 0.62f,
                                chance.between(0.05f, 0.12f) * reach),
                   lit(mix(hex(0xffe6ea), hex(0xe0708e), 0.45f + rise * 0.35f + chance.between(-0.25f, 0.2f))));
        }
    }

    void peachTree(float x, float y, float size) {
        c.glow(x, y, 110 * size, 20 * size, Color{0.15f, 0.12f, 0.05f, 0.4f});
        // A negative width mirrors about half of the trees, so that one set of branches does not
        // look stamped. Crowns and blossoms inside are in the tree's own coordinates and scale
        // with it.
        c.placed(x, y, chance.next() < 0.5f ? size : -size, size, 0, [&] {
            const Color bark = lit(hex(0x4a3028));
            const Point fork{8, -78};
            const Point crowns[] = {{-84, -128}, {92, -136}, {-44, -178}, {46, -188}, {0, -140}};
            c.brush({{0, 0}, {-8, -40}, fork}, 24, 16, 14, bark);
            for (const Point& crown : crowns) c.brush({fork, {crown.x * 0.7f, -100}, crown}, 11, 6, 2, bark);
            // A second loop, so that no branch is drawn across the blossoms of another crown.
            for (const Point& crown : crowns) blossoms(crown.x, crown.y, 50, 150);
        });
    }

    void altar(float x, float y) {
        c.glow(x, y, 110, 16, Color{0, 0, 0, 0.45f});
        for (const float leg : {-66.0f, 56.0f}) solid(Path::box(x + leg, y - 44, 10, 44), dye::wood, y - 44, y);
        solid(Path::box(x - 80, y - 54, 160, 12, 4), dye::wood, y - 54, y - 42);
        solid(Path::box(x - 38, y - 54, 76, 46), dye::lacquer, y - 54, y - 8);
        paintCaption(c, "义", x, y - 31, 28, CaptionLook::Gold);
        for (const float side : {-1.0f, 0.0f, 1.0f}) {
            const float stick = x + side * 7;
            c.brush({{x + side * 3, y - 70}, {stick, y - 96}}, 1.6f, 1.6f, 1.6f, dye::wine);
            c.brush({{stick, y - 97}, {stick + 7, y - 114}, {stick - 4, y - 132}, {stick + 6, y - 152}}, 1, 3, 0.5f,
                    Color{1, 1, 1, 0.5f});
            if (side != 0) paintMark(c, "jar", x + side * 56, y - 70, 34);
        }
        // The bowl is painted after the sticks because it has to cover their feet: they start at y
        // - 70, below its rim at y - 74.
        solid(Path().move(x - 18, y - 74).quad(x, y - 38, x + 18, y - 74), dye::gold, y - 74, y - 54);
    }

    // Rows go from far to near, each lower and larger than the last, so that nearer trees overlap
    // those behind. The larger trees leave the middle open for the altar.
    void orchard() {
        for (const float x : {-560.0f, -300.0f, -130.0f, 140.0f, 290.0f, 570.0f}) peachTree(middle + x, top + 8, 0.62f);
        for (const float x : {-215.0f, 225.0f}) peachTree(middle + x, top + 26, 0.92f);
        for (const float x : {-430.0f, 440.0f}) peachTree(middle + x, top + 44, 1.3f);
        altar(middle, top + 34);
        // Petals start at a fifth of the height, well above a usual horizon, so some hang in the
        // air before the backdrop.
        for (int i = 0; i < 260; ++i)
            c.placed(chance.between(0, wide), chance.between(high * 0.2f, high), 1, 1, chance.between(0, 180),
                     [&] { c.fill(Path::circle(0, 0, chance.between(2, 4), 1.7f), hex(0xfbc4d0, 0.9f)); });
    }

    Canvas& c;
    // Members are initialised in the order they are declared here, and middle needs wide, top
    // needs high, and ground needs floor.
    const float wide, high, middle, top;
    const Floor floor;
    const Color ground, light;
    // One run of numbers serves floor and props in turn, so an extra draw in growth also changes
    // the orchard painted after it.
    Chance chance;
};

void paintStage(Canvas& canvas, const Picture& picture) {
    Stage stage(canvas, picture);
    stage.backdrop(picture);
    stage.paintFloor();
    stage.paintProps(Props(picture.choice("props", kProps)));
}

// The realm on paper. Everything is placed in the cells of the stage, as scripts place the faces.
void paintChart(Canvas& canvas, const Picture& picture) {
    // The stage is 240 by 135 cells. It is centred on the canvas, so on a larger one the chart
    // goes on past cell 0 and has to be painted there too.
    constexpr float kCell = 4, kStageWidth = 960, kStageHeight = 540;
    const float left = (float(canvas.width) - kStageWidth) / 2, top = (float(canvas.height) - kStageHeight) / 2;
    const Color water = hex(0x7fa6a8);
    canvas.shade([](float x, float y) { return mix(dye::paper, dye::straw, clouds(x / 150, y / 150, 2)); });
    canvas.placed(left, top, kCell, kCell, 0, [&] {
        // The seed is fixed, so the hills are the same on each chart.
        Chance chance(3);
        for (float y = -20; y < 160; y += 2.2f) {
            const float x = chance.between(-40, y < 50 ? 110.0f : 45.0f), size = chance.between(3, 6);
            const Path peak = Path().move(x - size, y).quad(x, y - size * 2.4f, x + size, y);
            canvas.fill(peak, Paint::down(y - size, y, hex(0x6f7d5c, 0.8f), hex(0x6f7d5c, 0)));
            canvas.stroke(peak, 0.35f, dye::wood.faded(0.7f), false);
        }
        canvas.brush({{-40, 50}, {10, 46}, {34, 14}, {70, 16}, {74, 56}, {116, 58}, {160, 46}, {212, 32}}, 0.8f, 2,
                     2.6f, water);
        canvas.brush({{-40, 112}, {30, 126}, {80, 114}, {130, 124}, {170, 104}, {216, 108}}, 0.8f, 2.2f, 3, water);
    });
    // The sea goes over hills and rivers and hides what runs past the coast. On land the colour is
    // faded to nothing; from the coast it reaches full strength within one pixel and grows paler
    // over the next 42.
    canvas.shade([&](float x, float y) {
        const float beyondCoast = x - left - 690 - clouds(y / 130, 0, 4, 4) * 230;
        return mix(water, dye::paper, std::clamp(beyondCoast / 120, 0.0f, 0.35f))
            .faded(std::clamp(beyondCoast, 0.0f, 1.0f));
    });
    std::istringstream places(picture.text("places"));
    std::string name;
    // Each place is a name without spaces and two cell numbers. Reading stops at the first entry
    // that doesn't fit, and the rest are dropped. With left and top at 0, cell 100 50 lies at
    // pixel 400, 200.
    for (float x, y; places >> name >> x >> y;) {
        const Point town{left + x * kCell, top + y * kCell};
        canvas.stroke(Path::circle(town.x, town.y, 9), 2, dye::wine);
        canvas.fill(Path::circle(town.x, town.y, 5), dye::lacquer);
        paintCaption(canvas, name, town.x, town.y + 24, 20, CaptionLook::Ink);
    }
}

const AddKinds stages{{"stage", paintStage}, {"chart", paintChart}};

} // namespace
