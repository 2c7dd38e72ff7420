// How large the numbers of records and tables may be. They are cut to this where they are
// read, so the code that works with them needs no checks of its own.
#pragma once

inline int boundedLevel(int level) { return std::clamp(level, 0, 999); }

// Two of them can be added.
inline int boundedCount(int count) { return std::clamp(count, -999'999'999, 999'999'999); }

// An ability or a bonus: it can be multiplied by a percentage, or by a level.
inline int boundedFigure(int figure) { return std::clamp(figure, -999'999, 999'999); }

// What an ability gains with each level.
inline float boundedGrowth(double gain) { return static_cast<float>(std::clamp(gain, -999'999.0, 999'999.0)); }
