/*
 * Fills the growth tables from JSON files and answers what a general's next level costs and how
 * far he can rise. The loaders file rows under their keys; only the bonus for base abilities is
 * summed up while reading. The queries read those maps later and have a fallback for an empty
 * table: a zero row, level 1 or grade 5. Whether a general is extended, which vxData tells,
 * decides which cost columns and which ceiling count for him.
 */
#include "data/GrowthTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

namespace {

// Only extended generals rise above it.
constexpr int kOrdinaryGrade = 5;

// All three ordinary costs at zero mark where ordinary generals stop. The sp_ costs are left out
// of the test, since extended generals may go on from there.
bool endsOrdinaryLevels(const ActorGeneralExp& row) { return !row.exp && !row.consume && !row.stage; }

} // namespace

void GrowthTables::getDicHeroPk() {
    const Fields<HeroTypePkData> fields = {
        {"heroType", &HeroTypePkData::heroType},
        {"heroTypeCnt", &HeroTypePkData::heroTypeCnt},
    };
    for (const TableRow& row : TableFile("json/dic_exhero_pk.json")) {
        HeroTypePkData* type = row.record(fields);
        // The columns are named by defender type from 0, so a heroTypeCnt of 3 reads "0", "1" and
        // "2".
        for (int defender = 0; defender < type->heroTypeCnt; ++defender)
            type->pk.slot(defender) = CellText::getSeidData(row.text(std::to_string(defender)));
        m_mHeroTypePk.slot(type->heroType) = type;
    }
}

void GrowthTables::getNetHeroGrown() {
    using Grown = GrownAbilityInfo;
    const Fields<Grown> fields = {
        {"atk", &Grown::atk},         {"ints", &Grown::ints},   {"def", &Grown::def},     {"burst", &Grown::burst},
        {"fortune", &Grown::fortune}, {"hp_up", &Grown::hp_up}, {"mp_up", &Grown::mp_up},
    };
    for (const TableRow& row : TableFile("json/net_hero_grown.json"))
        m_mHeroGrown.slot(row.number("qid")).slot(row.number("cid")) = row.record(fields);
}

// The names of this loader and the next are each other's; so are their callers'.
void GrowthTables::getNetPowerGrown() {
    using Exp = ActorGeneralExp;
    loadTable("json/net_generalExp.json", m_mGeneralExp, &Exp::lv,
              {
                  {"lv", &Exp::lv},
                  {"exp", &Exp::exp},
                  {"consume", &Exp::consume},
                  {"stage", &Exp::stage},
                  {"sp_exp", &Exp::sp_exp},
                  {"sp_consume", &Exp::sp_consume},
                  {"sp_stage", &Exp::sp_stage},
              });
}

void GrowthTables::getNetGeneralExp() {
    int total = 0;
    for (const TableRow& row : TableFile("json/net_power_grown.json")) {
        // A row holds only its own step, so the running total is stored: steps of 5, 5 and 3 give
        // 5, 10 and 13. The rows must therefore stand in the file by rising pnum.
        total += row.number("grow_up");
        m_mPowerGrown.slot(row.number("pnum")) = total;
    }
}

void GrowthTables::getNetHeroEvolution() {
    using Evolution = NetHeroEvolution;
    const Fields<Evolution> fields = {
        {"evolution_type", &Evolution::evolution_type},
        {"stage", &Evolution::stage},
        {"atk", &Evolution::atk},
        {"ints", &Evolution::ints},
        {"def", &Evolution::def},
        {"burst", &Evolution::burst},
        {"fortune", &Evolution::fortune},
    };
    for (const TableRow& row : TableFile("json/dic_hero_evolution.json")) {
        Evolution* step = row.record(fields);
        m_mHeroEvolution.slot(step->evolution_type).slot(step->stage) = step;
    }
}

void GrowthTables::getNetHeroGradeup() {
    using Grade = NetHeroGradeup;
    loadTable("json/net_hero_gradeup.json", m_mHeroGradeup, &Grade::grade,
              {
                  {"grade", &Grade::grade},
                  {"stage", &Grade::stage},
                  {"lv", &Grade::lv},
                  {"max_lv", &Grade::max_lv},
                  {"currency", &Grade::currency},
                  {"consume", &Grade::consume},
              });
}

void GrowthTables::getRankExpData() { loadPairs("json/rank_exp.json", m_mRankExp, "rank_lv", "exp"); }

ActorGeneralExp GrowthTables::getHeroGeneraExpData(int hid, int level) const {
    // At level 10 this reads row 11; above the last row the answer is all zeros.
    const ActorGeneralExp* row = m_mGeneralExp[level + 1];
    if (!row) return {};
    // The sp_ figures go into the ordinary fields, so callers read exp, consume and stage for
    // either kind of general. The values are matched by position, so the order of the struct's
    // fields matters.
    if (vxData->isExHero(hid)) return {row->lv, row->sp_exp, row->sp_consume, row->sp_stage};
    return {row->lv, row->exp, row->consume, row->stage};
}

int GrowthTables::getMaxHeroLv(int hid) const {
    if (m_mGeneralExp.empty()) return 1;
    if (vxData->isExHero(hid)) return m_mGeneralExp.rbegin()->first;
    int highest = 1;
    for (const auto& [level, row] : m_mGeneralExp) {
        // With costs up to row 60 and row 61 blank the answer is 60, even if later rows have sp_
        // costs.
        if (endsOrdinaryLevels(*row)) break;
        highest = level;
    }
    return highest;
}

int GrowthTables::getMaxHeroQuality(int hid) const {
    // The last row can only be asked for when there is one, so an empty table answers as for an
    // ordinary general.
    if (m_mHeroGradeup.empty() || !vxData->isExHero(hid)) return kOrdinaryGrade;
    return m_mHeroGradeup.rbegin()->first;
}

IntMap getHeroPKHartnum(int attackerType, int defenderType) {
    const HeroTypePkData* type = vxData->m_mHeroTypePk[attackerType];
    return type ? type->pk[defenderType] : IntMap();
}
