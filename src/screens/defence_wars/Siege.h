// What the game's state keeps of the sieges of the defensive war, by the cities' map ids.
#pragma once

// Replies name a city by its place in the table, from 1.
std::string cityNumber(const NetDefensiveMap& city);
// A member of the reply, as far as it is about that city.
const Json::Value& ofCity(const Json::Value& result, const char* member, const NetDefensiveMap& city);
// In place of what was known of them: the HP and MP that generals carry into the next fight, and the fallen.
void takeWounds(const Json::Value& result, const NetDefensiveMap& city);
