/*
 * Reads JSON tables into the maps of ActivityTables, using field lists that pair a column with the
 * member it fills. Plain tables go through loadTable. The others walk their rows here, because
 * they derive a value, group ids or unpack nested data. Some tables are loaded in a chain that
 * stops at the first file that fails. The grouped id lists grow by appending, so loading such a
 * table twice into one object lists its ids twice.
 */
#include "data/ActivityTables.h"

#include "data/TableLoader.h"

namespace {

// Uses the present size as the next key, which keeps the keys running from 0 without gaps:
// appending 7 and then 9 gives 0: 7 and 1: 9. This holds as long as nothing else adds or removes
// keys in the list.
void append(IntMap& list, int value) { list.slot(static_cast<int>(list.size())) = value; }

// Fills two views of one table: the goals by id, and for each day the ids in the order of the
// file. To show a day, take its ids from byDay and look each one up in goals.
void loadSevenDays(const char* file, RecordMap<SevenDaysNetActivityData>& goals, GroupMap& byDay) {
    using Goal = SevenDaysNetActivityData;
    const Fields<Goal> fields = {
        {"id", &Goal::id, ifInt},
        {"ImgGoodId", &Goal::ImgGoodId, ifInt},
        {"Type", &Goal::Type, ifInt},
        {"Day", &Goal::Day, ifInt},
        {"Daytype", &Goal::Daytype, ifInt},
        {"Text", &Goal::Text, ifText},
        {"Info", &Goal::Info, ifText},
        {"Goods", &Goal::Goods, goodsMapData, ifPresent},
        {"Need", &Goal::Need, seidData, ifPresent},
    };
    // The temporary TableFile lives until the loop ends, so the rows may refer to it.
    for (const TableRow& row : TableFile(file)) {
        Goal* goal = row.record(fields);
        // If an id occurs twice, the later goal takes the place of the earlier one here, while the
        // day's list gets the id both times.
        goals.slot(goal->id) = goal;
        append(byDay.slot(goal->Day), goal->id);
    }
}

} // namespace

void ActivityTables::getUpGiftData() {
    loadTable("json/net_upgift.json", m_mUpGift, &UpGiftData::mapid,
              {
                  {"mapid", &UpGiftData::mapid, ifInt},
                  {"name", &UpGiftData::name, ifText},
                  {"info", &UpGiftData::info, ifText},
              });
}

void ActivityTables::getNetAchievement() {
    using Step = NetAchievement;
    const Fields<Step> fields = {
        {"id", &Step::id},     {"type", &Step::type},     {"index", &Step::index},  {"max_index", &Step::max_index},
        {"num", &Step::num},   {"img", &Step::img},       {"class", &Step::class_}, {"name", &Step::name},
        {"info", &Step::info}, {"reward", &Step::reward},
    };
    const TableFile steps("json/net_achievement.json");
    for (const TableRow& row : steps) {
        Step* step = row.record(fields);
        // Not a column of the table but worked out from two: step 3 of 3 is the last, step 2 of 3
        // is not.
        step->isLast = step->index >= step->max_index;
        // Grouped by type first, so that all steps following one counter are found together;
        // finding a single step takes both its type and its id.
        m_mNetAchievement.slot(step->type).slot(step->id) = step;
    }
    // Without the steps the tabs are not loaded either, and m_mAchievementList stays as it was.
    if (!steps.isRead()) return;

    using Tab = NetAchievementList;
    loadTable("json/net_achievement_type.json", m_mAchievementList,
              {
                  {"id", &Tab::id, ifInt},
                  {"name", &Tab::name, ifText},
                  {"typelist", &Tab::typelist, mapData, ifText},
              });
}

// Loads packs, tasks, goods and the ways to get them, in this order. Each file is opened only if
// the one before it was read, so a failure leaves the later maps untouched and keeps what the
// earlier ones have loaded.
void ActivityTables::getActivityData() {
    if (!getActivityPacks() || !getManualTasks()) return;

    using Goods = NetManualGetGoodDate;
    if (!loadTable("json/dic_manual_good.json", m_mManualGoods,
                   {
                       {"id", &Goods::id, ifInt},
                       {"goods", &Goods::goods, ifInt},
                       {"info", &Goods::info, ifText},
                       {"taskType", &Goods::taskType, seidData, ifText},
                   }))
        return;

    using Way = GetGoodTypeDate;
    loadTable("json/dic_manual_good_type.json", m_mManualGoodType, &Way::id,
              {
                  {"id", &Way::id, ifInt},
                  {"lv", &Way::lv, ifInt},
                  {"type", &Way::type, ifInt},
                  {"info", &Way::info, ifText},
              });
}

// Returns whether the file was read, which decides if getActivityData goes on.
bool ActivityTables::getActivityPacks() {
    using Pack = ActivityData;
    const Fields<Pack> fields = {
        {"id", &Pack::id},   {"type", &Pack::type},   {"title", &Pack::title}, {"describe", &Pack::describe},
        {"img", &Pack::img}, {"price", &Pack::price},
    };
    const TableFile packs("json/net_active_elem.json");
    for (const TableRow& row : packs) {
        Pack* pack = row.record(fields);
        // Each pack row holds rows of its own. A goods row with id 2 and count 50 becomes
        // goods[2]["count"] = 50, next to its other five columns. All six are read as numbers.
        for (const TableRow& goods : row.rows("goods"))
            for (const char* key : {"id", "goodID", "count", "type", "condition", "img"})
                pack->goods.slot(goods.number("id")).slot(key) = goods.number(key);
        // The key is a string here, unlike in the other maps of this struct that hold records.
        m_mActivityData.slot(pack->id) = pack;
    }
    return packs.isRead();
}

// Besides the tasks by id, this builds the ids of each type in file order and one starting id for
// each lv.
bool ActivityTables::getManualTasks() {
    using Task = NetManualDate;
    const Fields<Task> fields = {
        {"id", &Task::id, ifInt},
        {"lv", &Task::lv, ifInt},
        {"type", &Task::type, ifInt},
        {"taskType", &Task::taskType, ifInt},
        {"task", &Task::task, ifInt},
        {"info", &Task::info, ifText},
        {"title", &Task::title, ifText},
        {"taskInfo", &Task::taskInfo, ifText},
        {"goods", &Task::goods, goodsMapData, ifText},
    };
    const TableFile tasks("json/dic_manual.json");
    for (const TableRow& row : tasks) {
        Task* task = row.record(fields);
        m_mManualData.slot(task->id) = task;
        append(m_mManualByType.slot(task->type), task->id);
        // The first row of a lv wins, not the smallest id: if id 12 comes before id 10 and both
        // have lv 5, the entry for 5 is 12. Reordering the file can therefore change the result.
        if (!m_mManualFirstIdByLv.count(task->lv)) m_mManualFirstIdByLv.slot(task->lv) = task->id;
    }
    return tasks.isRead();
}

void ActivityTables::getSevenDaysActivityData() {
    loadSevenDays("json/net_guide_active.json", m_mSevenDaysActivity, m_mSevenDaysByDay);
}

// Has the same columns as the current table but its own maps, so equal ids or days in the two
// files do not collide.
void ActivityTables::getSevenDaysActivityData_old() {
    loadSevenDays("json/net_guide_active_old.json", m_mSevenDaysActivityOld, m_mSevenDaysByDayOld);
}

void ActivityTables::getScoreActivityData() {
    using Task = ScoreActivityListData;
    loadTable("json/net_daily_active.json", m_mScoreActivity, &Task::id,
              {
                  {"id", &Task::id, ifInt},
                  {"type", &Task::type, ifInt},
                  {"pts", &Task::pts, ifInt},
                  {"level", &Task::level, ifInt},
                  {"name", &Task::name, ifText},
              });
}

void ActivityTables::getNoviceSevenDayMainData() {
    using Tab = NoviceSevenDayMainData;
    // Keyed by Lv, since the id column of this table is itself a map of quest ids.
    loadTable("json/dic_novice_seven_main.json", m_mNoviceSevenDayMain, &Tab::Lv,
              {
                  {"Lv", &Tab::Lv, ifInt},
                  {"id", &Tab::id, seidData},
                  {"reward", &Tab::reward, seidData},
                  {"spreward", &Tab::spreward, seidData},
                  {"num", &Tab::num, ifInt},
                  {"Vxid", &Tab::Vxid, ifText},
              });
}

void ActivityTables::getNoviceSevenDayData() {
    using Quest = NoviceSevenDayData;
    // Goods is read with seidData here, whereas the older seven days use goodsMapData for their
    // column of that name.
    loadTable("json/dic_novice_seven.json", m_mNoviceSevenDay, &Quest::id,
              {
                  {"id", &Quest::id, ifInt},
                  {"Type", &Quest::Type, ifInt},
                  {"Info", &Quest::Info, ifText},
                  {"Goods", &Quest::Goods, seidData},
                  {"Need", &Quest::Need, seidData},
              });
}

// Stores the texts of columns "1", "2" and "3" at positions 0, 1 and 2, but leaves correct_answer
// as it is in the table. A correct_answer of 2 therefore means answers at position 1, and code
// comparing the two has to allow for that shift.
void ActivityTables::getDailyAnswerQuestionData() {
    using Question = DailyAnswerQuestionData;
    const Fields<Question> fields = {
        {"id", &Question::id, ifInt},
        {"question", &Question::question, ifText},
        {"correct_answer", &Question::correct_answer, ifInt},
    };
    for (const TableRow& row : TableFile("json/net_dailyAnswer_question.json")) {
        Question* question = row.record(fields);
        for (const int number : {1, 2, 3}) {
            const std::string key = std::to_string(number);
            // An answer without text gets no entry and the later ones keep their positions:
            // without "2" the keys are 0 and 2. The size of answers is then not the last position
            // plus one.
            if (row.hasText(key)) question->answers.slot(number - 1) = row.text(key);
        }
        m_mDailyAnswerQuestion.slot(question->id) = question;
    }
}
