// What the generals of a team may cost together, wherever the roster counts it. The server proposes, and lets
// rivals field, what keeps to it.
#pragma once

inline constexpr int kMostTeamCost = 99;

// The first ones come first, but nobody for whose sake a place would stay empty.
std::vector<int> affordableTeam(const std::vector<int>& heroIds, size_t places, const std::function<int(int)>& costOf);
