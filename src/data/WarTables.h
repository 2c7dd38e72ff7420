// Placeholder
// Wars of every mode.
#pragma once

#include "data/TableMap.h"

struct WarTables {
    void getNetWuJinWar() {}
    void getNetMapWar() {}
    void getNetWarCondition() {}
    void getNetStoryWar() {}
    void getThousandMilesWalk() {}
    void getExtraWarData() {}
    void getDefensiveWarData() {}
    void getGauntWarData() {}
    void getNetBossWar() {}
    void getActPvpWarData() {}
    void getActPvpRankData() {}
};
