// Placeholder
// Special effects, buffs and battle texts.
#pragma once

#include "data/TableMap.h"

struct EffectTables {
    void getdicseid() {}
    void getDicKillTxt() {}
    void getNetBuff() {}
};
