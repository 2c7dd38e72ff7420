/*
 * Loads jobs, their classes, terrain and weather, and links them with one another. The order of
 * calls matters: getDicJobItem needs the item type list, getDicTurn the generals, and the terrain
 * and walk tables need both the jobs with their classes and the terrains. Much of the data is
 * written by class but looked up by job, so loadJobRows spreads the row of a class over its jobs.
 * Ids of jobs, terrains and generals lose 1 when read, while those of classes and weathers stay as
 * written.
 */
#include "data/JobTables.h"

#include "data/CellText.h"
#include "data/ChessData.h"
#include "data/TableLoader.h"

namespace {

// Added to the positions in a terrain's "atk_up" cell to get skill types.
constexpr int kFirstSkillType = 900;
// Number of weather columns, named "1" to "5" in the file and stored as 0 to 4.
constexpr int kWeathers = 5;

const Fields<OccupationAttr> kJobFields = {
    {"jobid", &OccupationAttr::jobid, always, kMinusOne},
    {"atkid", &OccupationAttr::atkid, always, kMinusOne},
    {"viewid", &OccupationAttr::viewid, always, kMinusOne},
    {"move", &OccupationAttr::move},
    {"music", &OccupationAttr::music},
    {"spe", &OccupationAttr::spe},
    {"name", &OccupationAttr::name},
    {"info", &OccupationAttr::info},
    {"changejob_imgid", &OccupationAttr::changejob_imgid},
    {"effect", &OccupationAttr::effect},
    {"seid", &OccupationAttr::seid, seidData},
};

const Fields<OccupationType> kClassFields = {
    {"cid", &OccupationType::cid},
    {"cval", &OccupationType::cval},
    {"jobid", &OccupationType::jobid, always, kMinusOne},
    {"name", &OccupationType::name},
    {"atk_music", &OccupationType::atk_music},
    {"job_type", &OccupationType::job_type},
    {"weapon_itid", &OccupationType::weapon_itid},
    {"armour_itid", &OccupationType::armour_itid},
    {"assist_itid", &OccupationType::assist_itid},
    {"is_besiege", &OccupationType::is_besiege},
    {"evolution_type", &OccupationType::evolution_type},
    {"install_display", &OccupationType::install_display},
    {"seid_grade", &OccupationType::seid_grade, seidData},
    {"adjutant", &OccupationType::adjutant, mapData, ifPresent},
};

const Fields<LandformAttr> kLandFields = {
    {"mapid", &LandformAttr::mapid, always, kMinusOne},
    {"display", &LandformAttr::display},
    {"name", &LandformAttr::name},
    {"music", &LandformAttr::music},
    {"type", &LandformAttr::type},
    {"default_skilltype", &LandformAttr::default_skilltype, mapData},
    {"weather_allow", &LandformAttr::weather_allow, mapData},
    {"weather", &LandformAttr::weather, mapData},
    {"int_hp", &LandformAttr::int_hp},
    {"int_mp", &LandformAttr::int_mp},
    {"percent_hp", &LandformAttr::percent_hp},
    {"percent_mp", &LandformAttr::percent_mp},
    {"buff", &LandformAttr::buff, seidData, ifPresent},
};

} // namespace

void JobTables::getDicJob() {
    const TableFile jobs("json/dic_job.json");
    for (const TableRow& row : jobs) {
        OccupationAttr* job = row.record(kJobFields);
        m_mOccupationAttr.slot(job->jobid) = job;
        // Pictures are stored by row position but jobs by id. Both are looked up by job, so the
        // file has to list the jobs in the order of their ids, without gaps.
        m_pJobImgIds.slot(row.position) = static_cast<int16_t>(row.number("imgid"));
    }
    // Comes after the loop because the classes are hung onto job records that must already exist.
    if (jobs.isRead()) getJobClasses();
}

void JobTables::getJobClasses() {
    for (const TableRow& row : TableFile("json/dic_job_class.json")) {
        OccupationType* type = row.record(kClassFields);
        m_mOccupationType.slot(row.position) = type;
        // The class covers cval jobs in a row, all sharing this one record. A written jobid of 4
        // is stored as 3, so with cval 3 the jobs 3, 4 and 5 are linked. Ids without a job are
        // passed over, and a job that no class covers keeps a null jobClass.
        for (int i = 0; i < type->cval; ++i)
            if (OccupationAttr* job = m_mOccupationAttr[type->jobid + i]) job->jobClass = type;
    }
}

void JobTables::getDicJobItem() {
    // Filled by ItemTables::getItemType. If that hasn't run, the loop below finds no types and the
    // rows hold nothing but entry 0.
    const IntMap& types = vxData->m_mJobItemTypeIds;
    for (const TableRow& row : TableFile("json/dic_jobItem.json")) {
        auto& allowed = m_ppJobItem.slot(row.position);
        allowed.slot(0) = 0;
        // The columns are named after the type ids, so type 12 is read from column "12". Values
        // are kept in a byte and must fit 0 to 255.
        for (const auto& [_, type] : types) allowed.slot(type) = static_cast<uint8_t>(row.number(std::to_string(type)));
    }
}

void JobTables::getDicLands() {
    for (const TableRow& row : TableFile("json/map_terrain.json")) {
        LandformAttr* land = row.record(kLandFields);
        // The cell gives percents by position: 120 at position 3 becomes the power percent of
        // skill type 903.
        for (const auto& [place, percent] : CellText::getSeidData(row.text("atk_up")))
            land->atk_up.slot(kFirstSkillType + place) = percent;
        m_mLandformAttr.slot(land->mapid) = land;
    }
}

void JobTables::getDicJobTerrain() { loadJobRows("json/dic_jobTerrain.json", m_ppJobTerrain); }

void JobTables::getDicJobWalk() { loadJobRows("json/dic_jobWalk.json", m_ppJobWalk); }

// The file has a row a class, in the order of their ids; the table has one a job.
void JobTables::loadJobRows(const char* file, ByteRows& rows) {
    // Sets the length of the rows, so getDicLands must have run; with no terrains loaded the rows
    // come out empty.
    const int terrains = m_mLandformAttr.size();
    std::map<int, TableArray<uint8_t>> classes;
    for (const TableRow& row : TableFile(file)) {
        // Class ids count from 1 and positions from 0, so the second row belongs to class 2.
        auto& values = classes.try_emplace(row.position + 1, terrains).first->second;
        // Column "1" holds terrain 0. A byte just has room for kImpassable, 255.
        for (int i = 0; i < terrains; ++i) values.slot(i) = static_cast<uint8_t>(row.number(std::to_string(i + 1)));
    }
    // With no rows read, the table keeps what it had instead of being overwritten with blank rows.
    if (classes.empty()) return;
    for (const auto& [key, job] : m_mOccupationAttr) {
        // A job without a class looks for id 0, which no row has as they begin at 1, so it gets a
        // fresh row of the same length. The others get a copy of their class's row.
        const auto found = classes.find(job->jobClass ? job->jobClass->cid : 0);
        rows.slot(key) = found == classes.end() ? TableArray<uint8_t>(terrains) : found->second;
    }
}

void JobTables::getDicJobpk() {
    for (const TableRow& row : TableFile("json/dic_jobpk.json")) {
        IntMap& opponents = m_mJobPk.slot(row.number("ID"));
        // Apart from "ID", the column names are the ids of the other class: in the row with ID 2,
        // a 120 in column "5" is stored as [2][5] = 120.
        for (const std::string& name : row.keys())
            if (name != "ID") opponents.slot(std::atoi(name.c_str())) = row.number(name);
    }
}

void JobTables::getDicTurn() {
    for (const TableRow& row : TableFile("json/dic_turn.json")) {
        ActorTurn* turn =
            row.record<ActorTurn>({{"hid", &ActorTurn::hid, always, kMinusOne}, {"turn", &ActorTurn::turn}});
        m_mActorTurn.slot(turn->hid) = turn;
        // The picture goes straight into the general's record, so getDicHero must come first; for
        // a general who isn't loaded, just the turn record is kept.
        if (ActorAttr* hero = vxData->m_mDicHero[turn->hid])
            hero->imageFight = static_cast<uint16_t>(row.number("imgid"));
    }
}

void JobTables::getMapWeather() {
    for (const TableRow& row : TableFile("json/map_weather.json")) {
        IntMap& percents = m_mSkillTypeWeather.slot(row.number("id"));
        // The inner key is the weather less 1, unlike m_mWeatherMoveDown, which keeps weather ids
        // as written.
        for (int i = 0; i < kWeathers; ++i) percents.slot(i) = row.number(std::to_string(i + 1));
    }
}

void JobTables::getWeatherSkillData() {
    for (const TableRow& row : TableFile("json/movedown_weather.json")) {
        IntMap& changes = m_mWeatherMoveDown.slot(row.number("weatherid"));
        // Only the keys of the cell matter, as class ids; all of them get the row's one value.
        // Classes 3 and 7 with a value of -1 both lose one move point in that weather.
        for (const auto& [cid, _] : CellText::getMapData(row.text("cid"))) changes.slot(cid) = row.number("value");
    }
}
