// Placeholder
// Skills.
#pragma once

#include "data/TableMap.h"

struct SkillTables {
    void getDicSkill() {}
    void initSkillLandInfo() {}
};
