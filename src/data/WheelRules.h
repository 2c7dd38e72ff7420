// The figures of the mall's wheel, on which the game and the server agree.
#pragma once

inline constexpr int kWheelPoints = 5023; // the goods that draws cost
inline constexpr int kOneDrawPoints = 6;
inline constexpr int kTenDraws = 10, kTenDrawsPoints = 54;
inline constexpr int kFullLuck = 1500;
