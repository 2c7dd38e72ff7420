#pragma once

#include <map>
#include <string>
#include <vector>

#include <json/json.h>

// What a game of the month event pays, by how well it went.
struct RewardTier {
    std::string title;          // a number or a range, as "8-10题"
    std::map<int, int> rewards; // goods id to count
};

// The three of the game's configuration, each titled in the unit of that key.
std::vector<RewardTier> readRewardTiers(const Json::Value& game, const char* unitKey);
