#pragma once

class World;

// What a table of brackets, such as "4,10" under "rank", pays that rank in a column; nothing below its last.
std::map<int, int> rewardOfRank(const char* table, const char* column, int rank);

struct RankMail {
    const char *title, *text; // "%d" in the text is the rank
    const char *table, *column;
};
// In place of the code of somebody who has his reward: he keeps his rank.
inline constexpr const char* kAlreadyPaid = "";
// To everybody but the rivals who has earned something. The codes stand in the order of the ranking.
void mailRankRewards(World& world, const std::vector<std::string>& codes, const RankMail& mail, long now);
