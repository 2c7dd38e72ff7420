// The arithmetic of a treasure's levels, by which the workshop previews and the local server books.
#pragma once

#include <cstdint>
#include <vector>

inline constexpr int kMostFedTreasures = 30, kHighestFedStar = 7;
// The row of the up-star's prices for a peak treasure, whatever its own stars.
inline constexpr int kPeakCostStar = 8;

// A treasure's place on the ladder of its stars.
struct TreasureExp {
    std::vector<int> steps; // the nth leads from level n to level n + 1
    int level = 0;
    int exp = 0; // towards the next level

    int maxLevel() const;
    bool isFull() const { return level >= maxLevel(); }
    // That of the last step from the highest level on; never below 1.
    int needAt(int atLevel) const;
    // All that went into it.
    int carried() const;
    // What it can still take in.
    int missing() const;
};

// The materials of one level-up.
struct TreasureFeed {
    int64_t total = 0;
    int64_t carried = 0; // the share that fed treasures had gathered, and that was paid for then

    void addItems(int expValue, int count) { total += static_cast<int64_t>(expValue) * count; }
    void addTreasure(int baseExp, const TreasureExp& treasure);
};

struct FeedOutcome {
    int level = 0;
    // Towards the next level. At the highest level: what went into the last step, and beyond it.
    int64_t progress = 0;
    int absorbed = 0;
    bool overflows = false;
    int silver = 0;
};

FeedOutcome feedTreasure(const TreasureExp& treasure, const TreasureFeed& feed);
