// How strong a stage's enemies are: the battle fields them so, and the server pays by it.
#pragma once

#include <numeric>

enum EnemyLevelRule { kFixedLevel = 1, kMeanLevel, kHighestLevel }; // "gk_lv"

// levels: of the team's generals. The mean is that of the three highest.
inline int enemyLevelFor(int rule, int lowest, int highest, std::vector<int> levels) {
    constexpr size_t kLeaders = 3;
    if (levels.empty() || (rule != kMeanLevel && rule != kHighestLevel)) return lowest;
    std::ranges::sort(levels, std::greater());
    if (rule == kHighestLevel) return levels.front();
    levels.resize(std::min(levels.size(), kLeaders));
    const int mean = std::accumulate(levels.begin(), levels.end(), 0) / static_cast<int>(levels.size());
    return std::max(lowest, std::min(mean, highest));
}
