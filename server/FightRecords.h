// Fights to look up again, and to watch if the referee decided them.
#pragma once

class World;

// Each list is a shared record of its own. The owner is a player's code, or what else has fights of its
// own, such as "city7"; both are made of letters and digits.
struct FightList {
    static constexpr unsigned kMost = 20; // the oldest go first

    std::string kind, owner;
};

// Keeps one fight in several lists, mostly the attacker's and the defender's, and answers its id.
// shown: what a list tells of it. rounds: the record of each `Fight`; none if it cannot be watched.
// Nobody reads a rival's list, so his is left out.
std::string keepFight(World& world, const std::vector<FightList>& lists, Json::Value shown,
                      const std::vector<Json::Value>& rounds, long now);
// The newest first: what was shown of it, and its "id" and "time".
std::vector<Json::Value> newestFights(World& world, const FightList& list);
// The reply of a replay, whose "status" tells whether the list's owner has won; null when there is no such fight
// any more. Rounds count from 1.
Json::Value replayOf(World& world, const FightList& list, const std::string& id, int round = 1);
