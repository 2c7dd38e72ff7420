// The sums of the battle's rules. Whole numbers multiply first and cut toward zero.
#pragma once

// For divisors that come from a table or a general: 0 gives 0.
constexpr int quotient(int dividend, int divisor) {
    return divisor ? static_cast<int>(static_cast<int64_t>(dividend) / divisor) : 0;
}

// The product is taken wide, since a boss's HP times a percent need not fit an int.
constexpr int percentOf(int amount, int percent) {
    return static_cast<int>(static_cast<int64_t>(amount) * percent / 100);
}

constexpr int tenThousandthsOf(int amount, int share) {
    return static_cast<int>(static_cast<int64_t>(amount) * share / 10000);
}

// Cuts toward zero; what is too large becomes the nearest int, not-a-number 0.
constexpr int truncated(double value) {
    using Limits = std::numeric_limits<int>;
    if (value != value) return 0;
    return static_cast<int>(std::clamp<double>(value, Limits::min(), Limits::max()));
}

// amount x 0.01 x percent in double precision, which can end one below percentOf.
constexpr int scaledInDouble(int amount, int percent) { return truncated(amount * 0.01 * percent); }

// The chance in percent that at least one of two independent things happens.
constexpr int addRealGainPro(int first, int second) { return first + percentOf(100 - first, second); }

// Draws once from rand(), whatever the chance.
inline bool rollsBelow(int percent) { return rand() % 100 < percent; }
