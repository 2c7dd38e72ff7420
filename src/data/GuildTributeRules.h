// What tributes to the guild cost and bring, and what opens its chests: client and server share it.
#pragma once

#include "data/GameIds.h"

struct GuildTribute {
    int currency, price;
    int goodsId, count;       // the payer gets
    int experience, vitality; // the guild gets
};
// By their kind, from 1.
inline constexpr GuildTribute kGuildTributes[] = {
    {kSilver, 100000, 5015, 1, 40, 10}, {kGold, 100, kGuildCoin, 50, 80, 30}, {kGold, 300, kGuildCoin, 100, 300, 120}};

inline constexpr int kDeedChests = 4;

// On a day on which as many as the guild may have do all of theirs.
constexpr int mostDeeds(int memberCap) { return 4 * memberCap; }
// That a chest from 1 on asks for.
constexpr int chestThreshold(int chest, int memberCap) {
    return static_cast<int>(static_cast<float>(chest) * 0.2f * static_cast<float>(mostDeeds(memberCap)));
}
