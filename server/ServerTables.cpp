#include "server/ServerTables.h"

#include "model/JsonFields.h"
#include "server/Store.h"

namespace {

struct Table {
    Json::Value rows{Json::arrayValue};
    std::map<std::string, std::unordered_map<int, Json::ArrayIndex>> places; // by column
};

std::mutex tablesLock;
std::string tablesFolder;
std::map<std::string, Table> tables; // by path

Table& tableOf(const std::string& name) {
    const std::string path = tablesFolder + name + ".json";
    if (const auto known = tables.find(path); known != tables.end()) return known->second;
    Table table;
    if (const std::optional<std::string> text = readWhole(path)) table.rows = parseJson(*text);
    if (!table.rows.isArray()) throw std::runtime_error(path + ": damaged");
    return tables.emplace(path, std::move(table)).first->second;
}

} // namespace

void ServerTables::use(const std::string& folder) {
    std::lock_guard guard(tablesLock);
    tablesFolder = folder;
}

const Json::Value& serverTable(const std::string& name) {
    std::lock_guard guard(tablesLock);
    return tableOf(name).rows;
}

const Json::Value& serverRow(const std::string& table, const char* column, int id) {
    std::lock_guard guard(tablesLock);
    Table& read = tableOf(table);
    const auto [places, isNew] = read.places.try_emplace(column);
    if (isNew)
        for (Json::ArrayIndex i = 0; i < read.rows.size(); ++i) places->second[jsonInt(read.rows[i], column)] = i;
    const auto place = places->second.find(id);
    return place == places->second.end() ? Json::Value::nullSingleton() : read.rows[place->second];
}

const Json::Value& serverRowNamed(const std::string& table, const char* column, const std::string& name) {
    for (const Json::Value& row : serverTable(table))
        if (jsonText(row, column) == name) return row;
    return Json::Value::nullSingleton();
}
