/*
 * Works out in which eight-hour rounds since `seen` an attack came, one in each round at a shifted
 * time.
 */
#include "server/RivalAttacks.h"

#include "server/Clock.h"

std::vector<long> rivalAttacks(Json::Value& seen, long now) {
    constexpr long kSpan = 8 * kHour, kPerDay = kDay / kSpan;
    constexpr long kScatter = 7919; // so that they don't come on the hour
    const long present = roundOf(kSpan, now).number;
    std::vector<long> times;
    for (long number = seen.isNull() ? present : std::max<long>(seen.asInt64(), present - kPerDay); number < present;
         ++number)
        times.push_back(kFirstMonday + number * kSpan + number * kScatter % kSpan);
    // The running round is left for later, so asking twice in it gives nothing.
    seen = Json::Int64(present);
    return times;
}
