// Skills.
#pragma once

#include "data/SkillAttr.h"
#include "data/TableArray.h"

struct SkillTables {
    using ByteRows = TableArray<TableArray<uint8_t>>;

    // A skill's place, in some records "skill index", is its id less 1; outside of the table there is null.
    TableArray<SkillAttr*> m_pSkillAttr;
    int m_nSkillNum = 0;
    SkillAttr* skillById(int skillId) const { return skillId > 0 ? m_pSkillAttr[skillId - 1] : nullptr; }
    ByteRows m_ppSkillLandInfo; // four rows of a byte a terrain, all 0

    void getDicSkill();
    void initSkillLandInfo();
};
