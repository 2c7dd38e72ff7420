// Which skills a general learns, and when.
#pragma once

#include "data/TableMap.h"

struct NetHeroSkill {
    int skillid = 0;
    IntMap skills; // skill id to the level at which it is learned
};

struct HeroSkillTables {
    RecordMap<NetHeroSkill> m_mHeroSkill;
    // The skills of a group that only some generals may cast (skill_limit 5).
    GroupMap m_mHeroSkillLimit5;

    void getNetHeroSkill();
    void getNetHeroSkillElem(int group, const char* skid, const char* lvUp);
};
