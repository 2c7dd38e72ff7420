#pragma once

#include "server/Clock.h"

// Rivals, rounds and odds go by the date: every test begins on the same one.
inline void beginOnTestDay(ServerClock& clock) {
    constexpr long kTestDay = 1798365600; // Sunday, 27 December 2026, 18 o'clock in China
    clock.advance(kTestDay - clock.now());
}
