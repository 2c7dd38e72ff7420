// Dice for what is only for the eye. They are apart from rand(), so that a seeded battle
// goes the same way whatever is drawn beside it.
#pragma once

#include <random>

namespace engine {

inline std::minstd_rand& showDice() {
    static std::minstd_rand dice(std::random_device{}());
    return dice;
}

// From 0 to count - 1.
inline int showRoll(int count) { return std::uniform_int_distribution(0, count - 1)(showDice()); }

} // namespace engine
