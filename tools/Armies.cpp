// Who waits in each war. The armies lie beside the tables, one file for each battle
// script; the game looks for one by the war's own number as well, before it is fought.

#include <set>
#include <sstream>

#include <json/json.h>

#include "Wars.h"

namespace {

const std::string kArmies = "game/warheroes/";

War warOf(const Json::Value& row) {
    const auto number = [&row](const char* key) { return row[key].isInt() ? row[key].asInt() : 0; };
    War war{number("warid"), {}, number("map"), number("round"), number("number_limit")};
    std::istringstream names(row["scenes"].asString());
    for (std::string name; std::getline(names, name, '&');)
        if (!name.empty()) war.scenes.push_back(name);
    return war;
}

void collectArmies(Plan& plan) {
    const std::map<std::string, Source> armies = armiesOf(plan);
    if (armies.empty()) return;

    std::set<std::string> done;
    for (const War& war : warsOf(plan)) {
        if (war.scenes.empty()) continue;
        const std::string number = std::to_string(war.id);
        const auto army = armies.find(war.scenes.back().substr(1));
        if (army != armies.end() && !armies.count(number) && done.insert(number).second)
            plan.addCopy(army->second, kArmies + number + ".json");
    }
}

const AddCollector armies(collectArmies);

} // namespace

std::vector<War> warsOf(const Plan& plan) {
    std::vector<War> wars;
    for (const Source& table : plan.filesIn("json", ".json")) {
        const std::string content = readFile(table.path);
        if (content.find("\"scenes\"") == std::string::npos) continue;
        Json::Value rows;
        std::string errors;
        std::istringstream text(content);
        // Faults are told where the tables are joined.
        if (!Json::parseFromStream(Json::CharReaderBuilder(), text, &rows, &errors) || !rows.isArray()) continue;
        for (const Json::Value& row : rows)
            if (row.isObject() && row["scenes"].isString() && row["warid"].isInt()) wars.push_back(warOf(row));
    }
    return wars;
}

std::map<std::string, Source> armiesOf(const Plan& plan) {
    std::map<std::string, Source> armies;
    for (const Source& source : plan.filesIn("files/" + kArmies, ".json")) armies[source.path.stem().string()] = source;
    return armies;
}
