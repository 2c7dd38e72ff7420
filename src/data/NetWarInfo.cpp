/*
 * Stores each weather group under its last round, so lower_bound() finds it: 3 rounds and then 2
 * give the keys 3 and 5.
 */
#include "data/NetWarInfo.h"

void RoundWeather::add(int rounds, const IntMap& group) {
    if (rounds < 1) return;
    const int64_t last = static_cast<int64_t>(size()) + rounds;
    groups.slot(static_cast<int>(std::min<int64_t>(last, INT32_MAX))) = group;
}

const IntMap& RoundWeather::operator[](int round) const {
    static const IntMap kNone;
    const auto group = groups.lower_bound(round);
    return round < 1 || group == groups.end() ? kNone : group->second;
}
