// The pictures of attack and effect ranges, drawn from the tables that the rules
// read, so that a player sees what a skill does.

#include <algorithm>

#include <json/json.h>

#include "Plan.h"
#include "paint/Picture.h"

namespace {

constexpr int kSize = 105;
constexpr int kShapeCode = 100; // an x beyond this names a shape, not a cell

// The faint grid comes first, the gold cells over it and the outline of the middle last, so that
// the middle shows even where it belongs to the range. A lone entry whose x is 100 or more has
// NAME written across the grid instead.
Canvas paintRange(const Json::Value& cells, const std::string& name) {
    Canvas canvas(kSize, kSize);
    // Reach 3 gives 7 cells of 15 pixels, and the middle one starts at 3 * 15 + 0.5 = 45.5. A cell
    // farther out makes every cell smaller.
    int reach = 3;
    for (const Json::Value& cell : cells)
        if (cell["x"].asInt() < kShapeCode)
            reach = std::max({reach, std::abs(cell["x"].asInt()), std::abs(cell["y"].asInt())});
    const int count = 2 * reach + 1;
    const float step = float(kSize) / float(count);
    const auto square = [&](int x, int y) {
        return Path::box(float(x + reach) * step + 0.5f, float(y + reach) * step + 0.5f, step - 1, step - 1, 1);
    };

    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) canvas.fill(square(x, y), dye::straw.faded(0.15f));
    const bool isShape = cells.size() == 1 && cells[0]["x"].asInt() >= kShapeCode;
    if (!isShape)
        for (const Json::Value& cell : cells) canvas.fill(square(cell["x"].asInt(), cell["y"].asInt()), dye::gold);
    if (!isShape) {
        canvas.stroke(square(0, 0), 1.5f, dye::shine);
    } else {
        // A width of 8 at size 1 gives 96 / 8 = 12; widths up to 4 keep 24. The floor of 1 rules
        // out a division by zero.
        const float size = std::min(24.0f, 96.0f / std::max(1.0f, Path::textWidth(name, 1)));
        const float left = (kSize - Path::textWidth(name, size)) / 2;
        canvas.fill(Path::text(name, left, kSize / 2 + size / 3, size), dye::shine);
    }
    return canvas;
}

// The numbers run on through the tables of all features, so a row added in an earlier feature
// renumbers the pictures of the later ones.
void collectRanges(Plan& plan, const std::string& table, const std::string& folder) {
    int number = 0;
    for (const Source& source : plan.filesIn("json", ".json")) {
        if (source.name != table) continue;
        const std::string text = readFile(source.path);
        Json::Value rows;
        Json::Reader().parse(text, rows); // the table's own collector reports faults
        for (const Json::Value& row : rows) {
            Json::Value cells;
            Json::Reader().parse(row["json"].asString(), cells);
            const std::string name = row["cname"].asString();
            // The lambda holds copies, because it is called after these locals are gone.
            plan.add({"globalres/img/" + folder + '/' + std::to_string(++number) + ".png", hashOf(row.toStyledString()),
                      [cells, name] { return paintRange(cells, name).png(); }, source.path.string()});
        }
    }
}

const AddCollector ranges([](Plan& plan) {
    collectRanges(plan, "dic_atk_se.json", "HitArea");
    collectRanges(plan, "dic_mp_se.json", "EffectArea");
});

} // namespace
