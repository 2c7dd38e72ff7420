/*
 * Fills the maps for recruiting, composing, pedigrees and training from JSON, and derives lookups
 * from them: exchanges by the goods they use up, and the levels of a training with the effects
 * gathered so far. The derived maps refer to rows by position, so they are built right after their
 * table is read, within the same loader. A loader of several tables stops at the first that fails.
 */
#include "data/RecruitTables.h"

#include "data/CellText.h"
#include "data/TableLoader.h"

namespace {

// The map has two keys, type and then stage, which is why the rows are placed one by one. Returns
// whether the file could be read, so that the caller can stop.
bool loadCompose(TableMap<int, RecordMap<NetGeneralCompose>>& table) {
    const Fields<NetGeneralCompose> fields = {
        {"type", &NetGeneralCompose::type},
        {"stage", &NetGeneralCompose::stage},
        {"consume", &NetGeneralCompose::consume},
        {"item", &NetGeneralCompose::item, goodsMapData},
    };
    const TableFile file("json/net_general_compose.json");
    for (const TableRow& row : file) {
        NetGeneralCompose* compose = row.record(fields);
        table.slot(compose->type).slot(compose->stage) = compose;
    }
    return file.isRead();
}

} // namespace

void RecruitTables::getNetRecruit() {
    using Recruit = NetRecruitData;
    loadTable("json/net_recruit.json", m_mRecruit, &Recruit::hid,
              {
                  {"hid", &Recruit::hid},
                  {"warID", &Recruit::warID},
                  {"gold", &Recruit::gold},
                  {"silver_jadeseal", &Recruit::silver_jadeseal, seidData},
              });
}

void RecruitTables::getNetGeneralCompose() {
    if (!loadCompose(m_mGeneralCompose)) return;
    using Make = BackPackMakeData;
    const bool made = loadTable("json/net_suipian_make.json", m_mSuipianMake,
                                {
                                    {"id", &Make::id, ifInt},
                                    {"before", &Make::before, ifInt},
                                    {"after", &Make::after, ifInt},
                                    {"consume", &Make::consume, ifInt},
                                });
    if (!made) return;
    // Finds an exchange by the goods it starts from: a row at position 4 with 300 as before gives
    // 300 to 4. If two rows share the goods, the later one stands.
    for (const auto& [position, make] : m_mSuipianMake) m_mSuipianMakeByBefore.slot(make->before) = position;
    if (loadPairs("json/net_exp_item.json", m_mExpItem, "good_id", "exp_value"))
        loadPairs("json/dic_strengthen_item.json", m_mStrengthenItem, "good_id", "act");
}

void RecruitTables::getNetPedigree() {
    using Pedigree = NetPedigree;
    loadTable("json/net_pedigree.json", m_mPedigree, &Pedigree::id,
              {
                  {"id", &Pedigree::id},
                  {"name", &Pedigree::name},
                  {"main_hero", &Pedigree::main_hero},
                  {"img", &Pedigree::img},
                  {"warID", &Pedigree::warID},
                  {"open_info", &Pedigree::open_info},
                  {"hero_list", &Pedigree::hero_list, nonZeroData},
              });
}

void RecruitTables::getTrainingData() {
    using Training = TrainingListData;
    const Fields<Training> fields = {
        {"id", &Training::id, ifInt},
        {"name", &Training::name, ifText},
        {"description", &Training::description, ifText},
        {"cid", &Training::cid, seidData, ifPresent},
    };
    for (const TableRow& row : TableFile("json/dic_train.json")) {
        Training* training = row.record(fields);
        // The cell holds a list, of which only the first value is kept.
        training->total_lv = CellText::getSeidData(row.text("total_lv"))[0];
        m_mTrainingList.slot(row.position) = training;
    }
}

void RecruitTables::getTrainingLevelData() {
    using Level = TrainingLvUpData;
    const bool read = loadTable("json/dic_train_levelup.json", m_mTrainingLvUp,
                                {
                                    {"id", &Level::id, ifInt},
                                    {"lv", &Level::lv, ifInt},
                                    {"seid", &Level::seid, seidData, ifPresent},
                                    {"up", &Level::up, seidData, ifPresent},
                                });
    if (!read) return;
    // Needs the rows just loaded; without them neither this nor the prices below are done.
    numberTrainingRows();
    using Price = TrainingTypePriceData;
    loadTable("json/dic_traintype.json", m_mTrainingTypePrice,
              {
                  {"id", &Price::id, ifInt},
                  {"time", &Price::time, ifInt},
                  {"consum", &Price::consum, ifInt},
                  {"good", &Price::good, ifInt},
              });
}

// The rows of a training stand together; its levels are their places in that block.
void RecruitTables::numberTrainingRows() {
    int training = 0;
    int level = 0;
    IntMap effects;
    // Goes through the rows by position. An id that came back after the rows of another training
    // would start at level 1 again and overwrite its earlier entries.
    for (const auto& [position, row] : m_mTrainingLvUp) {
        if (row->id != training) {
            training = row->id;
            level = 0;
            effects.clear();
        }
        m_mTrainingLvUpRow.slot(training).slot(++level) = position;
        // Counts the first effect of the row before the tally is stored, so a row includes itself.
        // Effects 5, 7 and 5 in one training leave effect 5 counted once, once and twice.
        ++effects.slot(row->seid.slot(0));
        m_mTrainingSeidCount.slot(position) = effects;
    }
}
