// Placeholder
// Equipment strengthening, refining and stars.
#pragma once

#include "data/TableMap.h"

struct StrengthenTables {
    void getDicEuqUpStarDatas() {}
    void getNetEquipUpSealConsume() {}
    void getNetStrengthen() {}
    void getNetRefining() {}
    void getStarData() {}
};
