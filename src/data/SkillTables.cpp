/*
 * Fills the skill list from its JSON table and lays out the grid of land bytes. The column list
 * says which member takes each value, in which notation it is written and when it counts. Each row
 * becomes one record, stored under its place in the file. The grid takes its width from the
 * landform table in vxData, so that table has to be loaded first; the skills do not depend on it.
 */
#include "data/SkillTables.h"

#include "data/ChessData.h"
#include "data/TableLoader.h"

namespace {

constexpr int kAnimationValues = 6;
constexpr int kLandInfoRows = 4;

// The four columns with kMinusOne count from 1 in the file and from 0 in the record, so a 1
// becomes 0. Columns marked ifPresent keep the record's default where the cell is missing.
const Fields<SkillAttr> kSkillFields = {
    {"skid", &SkillAttr::skid, always, kMinusOne},
    {"imgid", &SkillAttr::imgid, always, kMinusOne},
    {"mpid", &SkillAttr::mpid, always, kMinusOne},
    {"atkid", &SkillAttr::atkid, always, kMinusOne},
    {"object", &SkillAttr::object},
    {"mp_consume", &SkillAttr::mp_consume},
    {"hit_per", &SkillAttr::hit_per},
    {"buff_hit_per", &SkillAttr::buff_hit_per},
    {"hurt_num", &SkillAttr::hurt_num},
    {"power", &SkillAttr::power},
    {"skill_type", &SkillAttr::skill_type},
    {"full_anim", &SkillAttr::full_anim},
    {"seid", &SkillAttr::seid},
    {"prop_num", &SkillAttr::prop_num},
    {"prop_per", &SkillAttr::prop_per},
    {"seid_round", &SkillAttr::seid_round},
    {"mp3", &SkillAttr::mp3},
    {"effect", &SkillAttr::effect},
    {"delay1", &SkillAttr::delay1},
    {"delay2", &SkillAttr::delay2},
    {"type", &SkillAttr::type},
    {"no_copy", &SkillAttr::no_copy},
    {"explain", &SkillAttr::explain},
    {"no_cost", &SkillAttr::no_cost},
    {"times", &SkillAttr::times},
    {"hero_times", &SkillAttr::hero_times},
    {"control_atkid", &SkillAttr::control_atkid},
    {"self_limit", &SkillAttr::self_limit},
    {"atk_share_max", &SkillAttr::atk_share_max},
    {"cast_add_seid_id", &SkillAttr::cast_add_seid_id, seidData, ifPresent},
    {"shield", &SkillAttr::shield, ifPresent},
    {"buff_id", &SkillAttr::buff_id, seidData, ifText},
    {"recover_type", &SkillAttr::recover_type, mapData, ifText},
    {"skill_limit", &SkillAttr::skill_limit, ifPresent},
    {"weather_limit", &SkillAttr::weather_limit, mapData, ifPresent},
    {"boss_limit", &SkillAttr::boss_limit, mapData, ifText},
    {"condition", &SkillAttr::condition, seidData, ifPresent},
    {"name", &SkillAttr::name},
    {"info", &SkillAttr::info},
    {"eff_txt", &SkillAttr::eff_txt},
    {"animation", &SkillAttr::animation},
    {"alone_animation", &SkillAttr::alone_animation, seidData, ifPresent},
    {"special_skill", &SkillAttr::special_skill, seidData, ifPresent},
    {"special_effe", &SkillAttr::special_effe, seidData, ifPresent},
    {"pvp_limit", &SkillAttr::pvp_limit, ifPresent},
    {"qlx_limit", &SkillAttr::qlx_limit, ifPresent},
    {"no_add_injury", &SkillAttr::no_add_injury, ifPresent},
    {"atk_type", &SkillAttr::atk_type, mapDataOrNone, ifPresent},
};

} // namespace

void SkillTables::getDicSkill() {
    for (const TableRow& row : TableFile("json/dic_skill.json")) {
        SkillAttr* skill = row.record(kSkillFields);
        // Readers take the six values by place.
        skill->animation.resize(std::max<size_t>(skill->animation.size(), kAnimationValues));
        // The place decides, not skid. skillById looks for skill 1 at place 0, so the rows must
        // stand in the order of their ids without a gap.
        m_pSkillAttr.slot(row.position) = skill;
    }
    // This is the last filled place plus 1, so a place left null in between counts too.
    m_nSkillNum = m_pSkillAttr.size();
}

void SkillTables::initSkillLandInfo() {
    m_ppSkillLandInfo = ByteRows(kLandInfoRows);
    // The width is fixed at this moment. A landform added later lies outside of the row and reads
    // as 0.
    for (int i = 0; i < kLandInfoRows; ++i)
        m_ppSkillLandInfo.slot(i) = TableArray<uint8_t>(vxData->m_mLandformAttr.size());
}
