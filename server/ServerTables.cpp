#include "server/ServerTables.h"

#include "model/JsonFields.h"

#include <fstream>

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
    const auto [found, isNew] = tables.try_emplace(path);
    if (!isNew) return found->second;
    std::ostringstream text;
    if (std::ifstream file(path, std::ios::binary); file) text << file.rdbuf();
    Json::Value read = parseJson(text.str());
    if (read.isArray()) found->second.rows = std::move(read);
    return found->second;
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
