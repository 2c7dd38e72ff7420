// The divisions of the arena (0) and of the glorious war (1), by score.
#pragma once

const RecordMap<NetPvpRewardData>& divisionsOf(int kind);
// Of the coins that the kind pays; other goods come with them.
int coinsOf(const NetPvpRewardData& division);

struct Division {
    int rank = 1;
    int reward = 0;              // coins a day
    std::optional<int> toNext{}; // points; nothing in the highest one
};
Division divisionOf(int kind, int score);
