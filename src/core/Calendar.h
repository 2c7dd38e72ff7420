#pragma once

// A moment in seconds since 1970 by the patterns of strftime; empty for more than 79 bytes.
// The time_t of 32-bit phones ends in 2038, and cards are sold that last longer.
std::string dateText(int64_t seconds, const char* format, bool local);
