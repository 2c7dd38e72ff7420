// The tables of the sample game as they stand in resources/, the pieces of all features joined.
#pragma once

#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

#include "data/CellText.h"
#include "tests/Paths.h"

// Which numbers of a cell are references.
enum Reads {
    each,  // all of them
    heads, // the first of each group between bars
    pairs  // every other one
};

inline Json::Value readJson(const std::filesystem::path& path) {
    Json::Value value;
    std::ifstream(path) >> value;
    return value;
}

class SampleGame : public testing::Test {
protected:
    SampleGame() {
        for (const auto& feature : std::filesystem::directory_iterator(root)) {
            if (!std::filesystem::exists(feature.path() / "json")) continue;
            for (const auto& piece : std::filesystem::directory_iterator(feature.path() / "json"))
                for (const Json::Value& row : readJson(piece.path())) tables[piece.path().stem()].append(row);
        }
    }

    const Json::Value& table(const std::string& name) {
        EXPECT_FALSE(tables[name].empty()) << "no rows in " << name;
        return tables[name];
    }

    std::set<int> keys(const std::string& name, const std::string& column) {
        std::set<int> ids;
        for (const Json::Value& row : table(name)) ids.insert(row[column].asInt());
        return ids;
    }

    static std::vector<int> numbers(const Json::Value& cell, Reads reads) {
        std::vector<int> found;
        if (cell.isInt()) found = {cell.asInt()};
        if (cell.isArray())
            for (const Json::Value& number : cell) found.push_back(number.asInt());
        if (cell.isString())
            for (const auto& [_, group] : CellText::getMapJsonData(cell.asString()))
                for (const auto& [place, number] : group)
                    if (reads == each || place == 0 || (reads == pairs && place % 2 == 0)) found.push_back(number);
        return found;
    }

    const std::filesystem::path root = std::filesystem::path(sourceFolder()) / "resources";
    std::map<std::string, Json::Value> tables;
};
