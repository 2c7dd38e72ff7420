// The figures of the official posts that the client and the server share.
#pragma once

inline constexpr int kPostToken = 5035;

// Experience by prestige level, each on top of those before it, to the level that so much reaches.
inline int postLevelOf(const std::map<int, int>& steps, int experience) {
    int level = 1, needed = 0;
    for (const auto& [next, step] : steps) {
        needed += step;
        if (needed > experience) return level;
        level = next;
    }
    return level;
}
