// Design tables: each feature writes its own rows, and the game opens one file
// a table.

#include <cstdio>
#include <memory>

#include <json/json.h>

#include "Plan.h"

namespace {

// The file's name travels with its text so that errors found later can still point to it.
struct Piece {
    std::string file;
    std::string text;
};

// Stricter than the library's defaults: a key given twice, text after the value or a trailing
// comma is an error. Failures are thrown with file, line and column.
Json::Value parsed(const Piece& piece) {
    Json::CharReaderBuilder builder;
    builder["rejectDupKeys"] = true;
    builder["failIfExtra"] = true;
    builder["allowTrailingCommas"] = false;
    const std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    Json::Value value;
    std::string errors;
    const char* const text = piece.text.data();
    if (reader->parse(text, text + piece.text.size(), &value, &errors)) return value;

    int line = 1, column = 1;
    const size_t at = errors.find("Line ");
    if (at != std::string::npos) std::sscanf(errors.c_str() + at, "Line %d, Column %d", &line, &column);
    const size_t message = errors.find('\n');
    const std::string reason = message == std::string::npos ? errors : trimmed(errors.substr(message));
    throw Failure(piece.file + ':' + std::to_string(line) + ':' + std::to_string(column),
                  reason.substr(0, reason.find('\n')));
}

// Arrays are put one after the other and objects merged, at every level. Where
// two features name one value, they must agree on it.
void join(Json::Value& all, const Json::Value& more, const std::string& file, const std::string& place) {
    // Rows are appended as they are, so equal rows from two features both stay.
    if (all.isArray() && more.isArray()) {
        for (const Json::Value& row : more) all.append(row);
    } else if (all.isObject() && more.isObject()) {
        for (const std::string& key : more.getMemberNames()) {
            if (all.isMember(key))
                join(all[key], more[key], file, place + '/' + key);
            else
                all[key] = more[key];
        }
    } else if (all != more) {
        // Also reached when the kinds differ, such as an array against an object. Equal values
        // pass silently. The place is the path of keys, like "/a/b", and empty at the top.
        throw Failure(file, (place.empty() ? "the table" : place) + " differs from what an earlier feature has there");
    }
}

// An array gets one row a line, anything else a single line. A size of 1 means that only the
// bracket is there, so the first row takes no comma before it.
std::string written(const Json::Value& value) {
    Json::StreamWriterBuilder builder;
    builder["indentation"] = "";
    builder["emitUTF8"] = true;
    if (!value.isArray()) return Json::writeString(builder, value) + '\n';
    std::string text = "[";
    for (const Json::Value& row : value) text += (text.size() == 1 ? "\n" : ",\n") + Json::writeString(builder, row);
    return text + "\n]\n";
}

// Needs at least one piece. The first is the base, and the rest are joined in the order of the
// sources, which therefore decides the order of rows.
std::string joined(const std::vector<Piece>& pieces) {
    Json::Value all = parsed(pieces[0]);
    for (size_t i = 1; i < pieces.size(); ++i) join(all, parsed(pieces[i]), pieces[i].file, "");
    return written(all);
}

// The hash runs through each text and file name in turn, so a renamed file or another order
// changes it as an edit does. Parsing waits for the plan to call the function, which owns a copy
// of the pieces.
void addJoined(Plan& plan, const std::string& path, const std::vector<Source>& sources) {
    std::vector<Piece> pieces;
    uint64_t ingredients = hashOf("table");
    for (const Source& source : sources) {
        pieces.push_back({source.path.string(), readFile(source.path)});
        ingredients = hashOf(pieces.back().file, hashOf(pieces.back().text, ingredients));
    }
    plan.add({path, ingredients, [pieces] { return joined(pieces); }, pieces[0].file});
}

// Files of the same name, from whichever features, form one table. Each list has at least one
// source, as joined needs; the settings are tested for that below.
void collectTables(Plan& plan) {
    std::map<std::string, std::vector<Source>> tables;
    for (const Source& source : plan.filesIn("json", ".json")) tables[source.name].push_back(source);
    for (const auto& [name, sources] : tables) addJoined(plan, "game/json/" + name, sources);

    // The settings at the root are open to every feature too.
    for (const char* const name : kJoinedSettings) {
        const std::vector<Source> sources = plan.filesNamed(std::string("files/") + name);
        if (!sources.empty()) addJoined(plan, name, sources);
    }
}

const AddCollector tables(collectTables);

} // namespace
