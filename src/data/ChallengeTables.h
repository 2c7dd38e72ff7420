// Placeholder
// Trial, boss, expedition, defence and the other challenge modes.
#pragma once

#include "data/TableMap.h"

struct ChallengeTables {
    void getNetWuJin() {}
    void getNetQianliBoss() {}
    void getNetCityBattle() {}
    void getDicExpedition() {}
    void getDefensiveMapData() {}
    void getNetBossWarRankData() {}
    void getDispatchlList() {}
    void getDefenceTabData() {}
    void getStarSearchTabData() {}
    void getRomanceTabData() {}
    void getBreakTabData() {}
    void getArmsChallengeTabData() {}
};
