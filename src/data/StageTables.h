// Placeholder
// Campaign maps, stories and stage rewards.
#pragma once

#include "data/TableMap.h"

struct StageTables {
    void getDailyMainDatas() {}
    void getNetMapName() {}
    void getNetStory() {}
    void getNetJtfbReward() {}
    void getWarGetItemData() {}
};
