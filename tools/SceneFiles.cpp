// The scene files of the wars: assembled from scripts, or, for a war that names a file
// which nobody has written, from the least script that lets it be fought.

#include <algorithm>
#include <set>
#include <sstream>

#include <json/json.h>

#include "SceneAssembler.h"
#include "Wars.h"

namespace {

// Taken where every war that shares the script has 0 rounds.
constexpr int kUsualRounds = 20;
constexpr int kUsualGenerals = 5;
// From the front column backwards. startCells measures its distance from the first entry, so the
// greatest column must stay there.
constexpr int kStartColumns[] = {3, 2, 1};
// The terrain that every job can stand on, as the maps spell it.
constexpr std::string_view kOpenGround = ".,:*=+vc";

const char* const kLeastStory = "scene\n  nothing\n";
const char* const kLeastEnding = R"(scene
  if_victory
    end
  if_defeat
    lose
    end
scene
)";

using Cell = std::pair<int, int>;
using Rows = std::vector<std::string>;

// What the wars that share a battle script ask of it.
struct Battlefield {
    // The greatest number among the wars that share the script; 0 makes leastBattle fall back on
    // kUsualRounds.
    int rounds = 0;
    int generals = 0;
    // By map number. One script serves several maps, so a starting cell has to be open on each of
    // them.
    std::map<int, Rows> maps;
    bool hasArmy = false;
    std::set<Cell> taken;

    // Without maps only the taken cells count, since all_of holds for an empty range. A negative
    // coordinate becomes a huge size_t and fails the bounds test, and rows may differ in length
    // because each is measured by itself.
    bool isFree(const Cell& cell) const {
        return !taken.count(cell) && std::all_of(maps.begin(), maps.end(), [&cell](const auto& map) {
            const Rows& rows = map.second;
            const size_t x = cell.first, y = cell.second;
            return y < rows.size() && x < rows[y].size() && kOpenGround.find(rows[y][x]) != std::string_view::npos;
        });
    }
};

// The number at the start of the file's name is the key, and a name without one lands under 0.
// Files that give the same number run on into one list of rows.
std::map<int, Rows> mapsOf(const Plan& plan) {
    std::map<int, Rows> maps;
    for (const Source& source : plan.filesIn("maps", ".txt"))
        for (const auto& [number, line] : linesOf(readFile(source.path), '\0'))
            maps[std::atoi(source.path.stem().c_str())].push_back(line);
    return maps;
}

std::set<Cell> cellsOfArmy(const Source& army) {
    Json::Value units;
    std::string errors;
    std::istringstream text(readFile(army.path));
    std::set<Cell> cells;
    // Text that doesn't parse leaves the set empty, so that no cell counts as taken; nothing is
    // reported from here.
    if (!Json::parseFromStream(Json::CharReaderBuilder(), text, &units, &errors)) return cells;
    // A unit without a coordinate counts as standing at 0 there, because a missing member reads as
    // null and null as 0.
    for (const Json::Value& unit : units)
        if (unit.isObject()) cells.emplace(unit["coordinates_x"].asInt(), unit["coordinates_y"].asInt());
    return cells;
}

// The free cells of the first columns, those at the front of the middle row first.
std::vector<Cell> startCells(const Battlefield& field) {
    // SIZE_MAX lets the lowest map win the minimum below. Without maps there are 5 rows, which in
    // three columns make up to 15 cells.
    size_t height = field.maps.empty() ? kUsualGenerals : SIZE_MAX;
    for (const auto& [number, rows] : field.maps) height = std::min(height, rows.size());
    std::vector<Cell> cells;
    for (const int x : kStartColumns)
        for (int y = 0; y < int(height); ++y)
            if (field.isFree({x, y})) cells.emplace_back(x, y);
    // Steps from the front column plus rows from the middle. With 10 rows the middle is 5: (3,5)
    // has 0, while (3,4), (3,6) and (2,5) have 1.
    const auto distance = [height](const Cell& cell) {
        return kStartColumns[0] - cell.first + std::abs(cell.second - int(height / 2));
    };
    // Stable, so that equal distances keep the order of collection: (3,4), then (3,6), then (2,5).
    std::stable_sort(cells.begin(), cells.end(),
                     [&](const Cell& a, const Cell& b) { return distance(a) < distance(b); });
    return cells;
}

// Throws a Failure when the cells don't suffice, which collectScenes turns into a message about
// this one battle. The check must come before the loop that indexes cells by general.
std::string leastBattle(const std::string& name, const Battlefield& field) {
    const int generals = field.generals ? field.generals : kUsualGenerals;
    const std::vector<Cell> cells = startCells(field);
    if (int(cells.size()) < generals) throw Failure(name, "its maps have too little open ground in the columns 1 to 3");
    const int rounds = field.rounds ? field.rounds : kUsualRounds;
    std::ostringstream script;
    script << "scene\n  terms " << rounds << "\n  own_force " << generals << '\n';
    for (int i = 0; i < generals; ++i)
        script << "  place_own " << i << ' ' << cells[i].first << ' ' << cells[i].second << " right\n";
    // The name without its first letter is the army's number: "S101" asks for army 101.
    if (field.hasArmy) script << "  army " << name.substr(1) << '\n';
    script << "  objectives &quiet &win 击退全部敌军 &lost 我军全部撤退 超过" << rounds << "回合\n  begin_battle\n";
    // After the title, whose fanfare takes the place of the music.
    script << "  music " << (std::atoi(name.c_str() + 1) % 2 ? 1 : 2) << '\n';
    return script.str() + kLeastEnding;
}

// The script's hash goes into the plan now, while the assembling waits until the plan calls the
// function. Script and origin are captured by value because the caller's strings are gone by then.
void addScenes(Plan& plan, const std::string& name, const std::string& script, const std::string& origin) {
    plan.add(
        {"game/Scenes/" + name + ".eex_new", hashOf(script), [=] { return assembleScenes(script, origin); }, origin});
}

// Written scripts come first, so that the wars fill only the gaps. Battles are gathered over all
// wars before one is made, since a later war may ask for more rounds or generals or bring another
// map.
void collectScenes(Plan& plan) {
    std::set<std::string> written;
    for (const Source& source : plan.filesIn("scenes", ".txt")) {
        written.insert(source.path.stem().string());
        addScenes(plan, source.path.stem().string(), readFile(source.path), source.path.string());
    }

    const std::map<int, Rows> maps = mapsOf(plan);
    std::map<std::string, Battlefield> fields;
    for (const War& war : warsOf(plan))
        for (const std::string& name : war.scenes) {
            // The insertion both tests and marks the name: a second war with the same story adds
            // nothing, and the next line then skips every story.
            if (name.starts_with('R') && written.insert(name).second) addScenes(plan, name, kLeastStory, name);
            if (written.count(name)) continue;
            Battlefield& field = fields[name];
            field.rounds = std::max(field.rounds, war.rounds);
            field.generals = std::max(field.generals, war.mostGenerals);
            if (maps.count(war.map)) field.maps[war.map] = maps.at(war.map);
        }

    const std::map<std::string, Source> armies = armiesOf(plan);
    for (auto& [name, field] : fields) {
        const auto army = armies.find(name.substr(1));
        field.hasArmy = army != armies.end();
        if (field.hasArmy) field.taken = cellsOfArmy(army->second);
        // Caught for each battle, so that one with too little room doesn't keep the others from
        // being planned.
        try {
            addScenes(plan, name, leastBattle(name, field), name);
        } catch (const Failure& failure) {
            plan.fail(failure.what());
        }
    }
}

// Constructing this registers collectScenes; planFor in main.cpp reaches it through
// AddCollector::all().
const AddCollector scenes(collectScenes);

} // namespace
