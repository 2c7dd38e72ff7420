#include "core/GameSettings.h"

#include "core/ChessFile.h"

GameSettings& GameSettings::getInstance() {
    static GameSettings instance;
    return instance;
}

GameSettings::GameSettings() {
    unsigned long length = 0;
    char* text = ChessDirectReadFile("/settings.json", 0, 0, &length);
    Json::Value read;
    if (Json::Reader().parse(text, text + length, read, false) && read.isObject()) entries = read;
    else std::fprintf(stderr, "settings.json: missing or not a JSON object\n");
    ChessFree(text);
}

std::string GameSettings::getText(const char* name) const {
    const Json::Value& entry = entries[name];
    return entry.isString() ? entry.asString() : std::string();
}

int GameSettings::getInt(const char* name) const {
    const Json::Value& entry = entries[name];
    return entry.isInt() ? entry.asInt() : 0;
}

bool GameSettings::getBool(const char* name) const {
    const Json::Value& entry = entries[name];
    return entry.isBool() && entry.asBool();
}
