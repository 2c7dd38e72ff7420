#include "data/HeroSkillTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

void HeroSkillTables::getNetHeroSkill() {
    const Fields<NetHeroSkill> fields = {{"skillid", &NetHeroSkill::skillid}};
    for (const TableRow& row : TableFile("json/net_hero_skill.json")) {
        NetHeroSkill* group = row.record(fields);
        m_mHeroSkill.slot(group->skillid) = group;
        getNetHeroSkillElem(group->skillid, row.text("skid").c_str(), row.text("lv_up").c_str());
    }
}

void HeroSkillTables::getNetHeroSkillElem(int group, const char* skid, const char* lvUp) {
    NetHeroSkill* record = m_mHeroSkill[group];
    if (!record) return;
    const IntMap levels = CellText::getSeidData(lvUp);
    for (const auto& [place, skill] : CellText::getSeidData(skid)) record->skills.slot(skill) = levels[place];
}
