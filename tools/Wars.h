#pragma once

#include "Plan.h"

// What the tool needs to know of a war, from any table that has wars.
struct War {
    int id = 0;
    std::vector<std::string> scenes; // "R101", "S101": the battle's script is the last
    int map = 0;
    int rounds = 0;       // 0 where the table has none
    int mostGenerals = 0; // of the player's line-up
};

std::vector<War> warsOf(const Plan& plan);

// The armies by the number of their battle script.
std::map<std::string, Source> armiesOf(const Plan& plan);
