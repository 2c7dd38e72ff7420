// The ranking of the cross-server war's rounds, which are weeks.
#pragma once

#include "server/Clock.h"

class World;

struct CrossServerStanding {
    bool hasFought() const { return wins + losses > 0; }

    const Json::Value* player = nullptr;
    int rank = 0;                                   // nobody shares one
    int wins = 0, losses = 0, rounds = 0, time = 0; // of the fights that he began; seconds
    int defeats = 0;                                // of his line-up, while others attacked it
    int score = 0;
};

// The first rank first: more victories, then fewer rounds, then less time. Who has not fought comes last.
std::vector<CrossServerStanding> crossServerRanking(World& world, const Round& round, long now);
// The name of the server that he comes from.
std::string homeServer(const Json::Value& player);
