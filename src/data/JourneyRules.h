// The figures of the thousand-mile journey that client and server share.
#pragma once

inline constexpr int kFirstJourneyMap = 2001;
// Of one general, in a week and a group.
inline constexpr int kJourneyEntries = 12;

// From 0, as its maps follow each other; -1 for an id below the journey's.
constexpr int journeyDifficultyOf(int warId) {
    return (warId > 3000) + (warId > 3200) + (warId > 3300) + (warId > 3400) - 1;
}

// The two hardest difficulties count as one for sweeps, for the generals' entries and in battle.
constexpr int journeyGroupOf(int difficulty) { return std::clamp(difficulty, 0, 2); }

// In sweeps, for a group of which so many stages were won last week.
constexpr int journeySweepPrice(int group, int stages) {
    constexpr int kPerStage = 2, kFlatPrice = 24;
    return group == 0 ? kPerStage * stages : kFlatPrice;
}
