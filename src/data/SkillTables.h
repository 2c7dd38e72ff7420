// Skills.
#pragma once

#include "data/SkillAttr.h"
#include "data/TableArray.h"

struct SkillTables {
    using ByteRows = TableArray<TableArray<uint8_t>>;

    // A skill's place is its id less 1; outside of the table there is null.
    TableArray<SkillAttr*> m_pSkillAttr;
    int m_nSkillNum = 0;
    ByteRows m_ppSkillLandInfo; // four rows of a byte a terrain, all 0

    void getDicSkill();
    void initSkillLandInfo();
};
