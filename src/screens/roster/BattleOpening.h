// What the replies that start a battle bring, on its way into `history`.
#pragma once

// Each side of a battle between two line-ups has so many places; the opponent's follow the player's.
inline constexpr int kLineUpPlaces = 5;

// Both sides by place. What is too long for its side, or no hero, is left out.
std::map<int, int> bothLineUps(const std::map<int, int>& own, const std::map<int, int>& opponents);
// Position to "heroID" of an array of generals' records.
std::map<int, int> listedHeroes(const Json::Value& generals);

// The comments of the last battle must not run through one whose reply brings none.
void forgetBattleComments();
// Round to the comments that scroll by in it.
void takeBattleComments(const Json::Value& barrage);
// Box to its goods. The boxes are dealt to the field's slots at random.
void dealRewardBoxes(const Json::Value& boxes);
// The guild's bosses, and when the player last fought the current one.
void takeGuildBosses(const Json::Value& result);
