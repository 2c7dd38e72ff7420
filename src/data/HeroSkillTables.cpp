/*
 * Loads the skill groups of generals with a level for each skill, and notes the skills that need
 * such a listing.
 */
#include "data/HeroSkillTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

// The skill_limit of skills that a general casts only when his group lists them.
static constexpr int kLimitedToGroup = 5;

void HeroSkillTables::getNetHeroSkill() {
    const Fields<NetHeroSkill> fields = {{"skillid", &NetHeroSkill::skillid}};
    for (const TableRow& row : TableFile("json/net_hero_skill.json")) {
        NetHeroSkill* group = row.record(fields);
        // Must be filed before the next call, which finds the group by its id and does nothing
        // without it.
        m_mHeroSkill.slot(group->skillid) = group;
        getNetHeroSkillElem(group->skillid, row.text("skid").c_str(), row.text("lv_up").c_str());
    }
}

void HeroSkillTables::getNetHeroSkillElem(int group, const char* skid, const char* lvUp) {
    NetHeroSkill* record = m_mHeroSkill[group];
    if (!record) return;
    const IntMap levels = CellText::getSeidData(lvUp);
    for (const auto& [place, skill] : CellText::getSeidData(skid)) {
        // The two cells run in parallel by place: the skill at place 1 gets the level at place 1.
        record->skills.slot(skill) = levels[place];
        const SkillAttr* attr = vxData->skillById(skill);
        // The skills must be loaded by now: one that is not found still joins the group but is not
        // noted as limited.
        if (attr && attr->skill_limit == kLimitedToGroup) m_mHeroSkillLimit5.slot(group).slot(skill) = 1;
    }
}
