#pragma once

// When rivals have attacked a defence since this was last asked: three times a day, and of a longer
// absence only the last day's. `seen` is a member of whoever's defence it is; a new one has seen none.
std::vector<long> rivalAttacks(Json::Value& seen, long now);
