// The arithmetic of formations that the roster and the battle share.
#pragma once

#include "data/PvpTables.h"

// What its levels add to a formation's effect.
inline double formationGain(const NetPvpFormation& formation, int level) {
    const double gain = formation.level_up[0], divisor = formation.level_up[1];
    return level * (divisor != 0 ? gain / divisor : gain);
}
