// What a challenge in the arena or in the glorious war is fought for, by the opponent's card.
#pragma once

struct ArenaStake {
    int bonusPercent = 0;  // on the challenger's abilities
    int defendersLoss = 0; // of points, when he is beaten
};

// The strongest opponent has the first card.
inline constexpr ArenaStake kArenaStakes[] = {{15, 5}, {5, 3}, {0, 0}};
inline constexpr int kArenaCards = std::size(kArenaStakes);

// Cards count from 1.
constexpr ArenaStake arenaStake(int card) {
    return card >= 1 && card <= kArenaCards ? kArenaStakes[card - 1] : ArenaStake();
}

// What a victory is worth beyond its card, by how many there have been in a row.
constexpr int streakBonus(int victories) { return std::clamp(victories - 1, 0, 10); } // points

// Further challenges are sold several at once, and cost more each time of a day.
inline constexpr int kChallengesSold = 5;
constexpr int challengesPrice(int boughtBefore) { return 1000 * (boughtBefore + 1); } // gold
