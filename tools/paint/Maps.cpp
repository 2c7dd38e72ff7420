// Battle maps, drawn as text: a letter a cell. One source gives both the grid
// that the rules read and the picture that the player sees, so they agree.

#include <algorithm>

#include "Plan.h"
#include "paint/Terrain.h"

namespace {

// Turns the text into rows of terrain keys. The first row sets the width and the others must match
// it, so code that gets the map can count on a full rectangle with at least one row.
TerrainMap readMap(const Source& source, const std::string& text) {
    TerrainMap map;
    for (const auto& [number, line] : linesOf(text, '\0')) {
        // Failures name the file and the line, so that the writer of a map finds the letter at
        // once.
        const std::string where = source.path.string() + ':' + std::to_string(number);
        std::vector<int> row;
        for (const char letter : line) {
            const int key = terrainOf(letter);
            if (key < 0) throw Failure(where, std::string("no terrain is called '") + letter + "'");
            row.push_back(key);
        }
        if (!map.cells.empty() && row.size() != map.cells[0].size())
            throw Failure(where, "the row is not as long as the first");
        map.cells.push_back(std::move(row));
    }
    if (map.cells.empty()) throw Failure(source.path.string(), "the map is empty");
    return map;
}

// Rows are the outer arrays, so a cell is found as grid[y][x]. One row with the keys 3 and 5 gives
// width 2, height 1 and the grid [[3,5]].
std::string gridOf(const TerrainMap& map) {
    std::string json =
        "{\"width\":" + std::to_string(map.width()) + ",\"height\":" + std::to_string(map.height()) + ",\"grid\":[";
    for (int y = 0; y < map.height(); ++y) {
        json += y ? ",\n[" : "\n[";
        for (int x = 0; x < map.width(); ++x) json += (x ? "," : "") + std::to_string(map.at(x, y));
        json += ']';
    }
    return json + "\n]}\n";
}

// Reads each map at once but only plans its two outputs; grid and picture are made when their
// functions are called. Both use the same parsed map and carry the hash of the same text.
void collectMaps(Plan& plan) {
    for (const Source& source : plan.filesIn("maps", ".txt")) {
        try {
            const std::string text = readFile(source.path), number = fs::path(source.name).stem();
            const TerrainMap map = readMap(source, text);
            const std::string origin = source.path.string();
            // The map is captured by value, because the local one is gone after this turn of the
            // loop.
            plan.add({"game/mape5/" + number + ".json", hashOf(text), [map] { return gridOf(map); }, origin});
            plan.add({"globalres/img/HM/" + number + ".jpg", hashOf(text), [map] { return paintTerrain(map).jpg(); },
                      origin, Craft::Paint});
        } catch (const Failure& failure) {
            // A broken map is noted and the loop goes on, so one run reports the failures of
            // several maps. Exceptions of other types still pass through.
            plan.fail(failure.what());
        }
    }
}

const AddCollector maps(collectMaps);

} // namespace
