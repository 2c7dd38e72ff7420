// Who waits in each war. The armies lie beside the tables, one file for each battle
// script; the game looks for one by the war's own number as well, before it is fought.

#include <set>
#include <sstream>

#include <json/json.h>

#include "Plan.h"

namespace {

const std::string kArmies = "game/warheroes/";

// "R101&S101": the script of the battle is the last one.
std::string scriptOf(const std::string& scenes) {
    const size_t at = scenes.rfind('S');
    return at == std::string::npos ? "" : scenes.substr(at + 1);
}

void collectArmies(Plan& plan) {
    std::map<std::string, Source> armies;
    for (const Source& source : plan.filesIn("files/" + kArmies, ".json")) armies[source.path.stem().string()] = source;
    if (armies.empty()) return;

    std::set<std::string> done;
    for (const Source& table : plan.filesIn("json", ".json")) {
        Json::Value rows;
        std::string errors;
        std::istringstream text(readFile(table.path));
        // Faults are told where the tables are joined.
        if (!Json::parseFromStream(Json::CharReaderBuilder(), text, &rows, &errors) || !rows.isArray()) continue;
        for (const Json::Value& war : rows) {
            if (!war.isObject() || !war["scenes"].isString() || !war["warid"].isInt()) continue;
            const std::string number = war["warid"].asString();
            const auto army = armies.find(scriptOf(war["scenes"].asString()));
            if (army != armies.end() && !armies.count(number) && done.insert(number).second)
                plan.addCopy(army->second, kArmies + number + ".json");
        }
    }
}

const AddCollector armies(collectArmies);

} // namespace
