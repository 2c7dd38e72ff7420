#pragma once

// What differs between the places where the game runs: hosts, keys, identities.
// Stands in "settings.json" at the resource root and is read on first use. A host
// program may replace entries before the game starts.
class GameSettings {
public:
    static GameSettings& getInstance();

    // An entry that is missing or of another kind: empty, 0 or false.
    std::string getText(const char* name) const;
    int getInt(const char* name) const;
    bool getBool(const char* name) const;

    void set(const char* name, const Json::Value& value) { entries[name] = value; }

private:
    GameSettings();

    Json::Value entries{Json::objectValue};
};
