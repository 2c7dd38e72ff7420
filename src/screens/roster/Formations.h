// The arithmetic of teams that stand on a formation.
#pragma once

inline constexpr int kFormationPlaces = 5;
inline constexpr int kBoardCells = 5; // along each side

// What the formation's description is filled with at that level.
double formationEffect(const NetPvpFormation& formation, int level);
// The board's cell of a place from 0, counted from its lower left corner.
Vec2 boardCell(const NetPvpFormation& formation, int place);

// The requirements of `history->heroLimitList` that a team meets, each general one at most.
std::set<int> metGradeLimits(const std::map<int, int>& team);
