#pragma once

// The score ladders. A player's record has one under "ladders" for each that he has fought
// on, named after the function that reports its battles: "score", "winc", "lostc", "contWin".

inline constexpr const char* kArenaLadder = "arenaWarSuccess";
inline constexpr const char* kGloriousLadder = "gloriousWarSuccess";
inline constexpr const char* kCrossServerLadder = "highWarSuccess";

inline constexpr int kDuelsADay = 5; // on each
inline constexpr int kFirstScore = 1000, kWinScore = 15, kFailScore = -10;
