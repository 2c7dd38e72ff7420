/*
 * Parses settings.json once, on the first getInstance(), and serves typed look-ups from the
 * result; if the file can't be used, entries stays an empty object and the getters give their
 * defaults until set() adds something.
 */
#include "core/GameSettings.h"

#include <fstream>

GameSettings& GameSettings::getInstance() {
    static GameSettings instance;
    return instance;
}

GameSettings::GameSettings() {
    // Always the shipped file, whatever the search paths say: a downloaded patch may
    // not redirect the game.
    const std::string path = FileUtils::getInstance()->getResourceRoot() + "settings.json";
    std::ifstream file(path);
    Json::Value read;
    if (Json::Reader().parse(file, read, false) && read.isObject())
        entries = read;
    else
        log("%s: missing or not a JSON object", path.c_str());
}

std::string GameSettings::getText(const char* name) const {
    // On a const object, looking up a missing name gives null and adds no entry.
    const Json::Value& entry = entries[name];
    return entry.isString() ? entry.asString() : std::string();
}

int GameSettings::getInt(const char* name) const {
    // Nothing is converted: the text "5" gives 0.
    const Json::Value& entry = entries[name];
    return entry.isInt() ? entry.asInt() : 0;
}

bool GameSettings::getBool(const char* name) const {
    const Json::Value& entry = entries[name];
    return entry.isBool() && entry.asBool();
}
