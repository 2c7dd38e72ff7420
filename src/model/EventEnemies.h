#pragma once

#include <json/json.h>

// Whom the next battle of an event is fought against, and which effects last through it.
struct EventEnemies {
    // What the news leave out stays.
    void load(const Json::Value& news);
    // Gives them to the roster and the battle, which ask the game's state.
    void prepareBattle() const;

    std::map<int, std::map<int, int>> warSeids; // side to effects, as History::warSeids
    Json::Value heroes{Json::arrayValue};
    Json::Value goods{Json::arrayValue};
};
