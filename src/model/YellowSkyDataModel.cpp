/*
 * Joins the chapter tables with the server's progress and answers what the current selection
 * means. loadLocalData fills chapters and guards once from files; loadNetData and
 * loadBossWarNetData replace the progress with what a reply says. The boss chapter takes a path of
 * its own: its wars come from bossStatus, not from the module table, so the queries on the
 * selection ask isInBossChapter first.
 */
#include "model/YellowSkyDataModel.h"

#include "data/ChapterTables.h"
#include "net/NetReply.h"
#include "screens/defence_wars/BossBattleRankLayer.h"

namespace {

constexpr const char* kRankTag = "GetPlayerGuardBossRank";

// Each member's name as a number, with the member, in the order of the names as texts.
std::vector<std::pair<int, Json::Value>> numberedMembers(const Json::Value& object) {
    // Sorting as texts puts "10" before "9". A name that does not start with a number becomes 0.
    std::vector<std::pair<int, Json::Value>> members;
    if (!object.isObject()) return members;
    for (const std::string& name : object.getMemberNames()) members.emplace_back(std::atoi(name.c_str()), object[name]);
    return members;
}

YellowSkyChapterStatus readStatus(const Json::Value& record) {
    YellowSkyChapterStatus status;
    status.chapterId = jsonInt(record, "chapter");
    // A passWar of {"1": [101, 102], "2": [201]} gives module 1 two wars and module 2 one, and
    // passedCount 3.
    for (const auto& [moduleId, warIds] : numberedMembers(jsonMember(record, "passWar"))) {
        status.passedWars.slot(moduleId) = jsonIdSet(warIds);
        status.passedCount += static_cast<int>(warIds.size());
    }
    return status;
}

} // namespace

int YellowSkyBossWarChapterStatus::warOfModule(int moduleId) const {
    // This test comes first, so a module from 5 on means the destiny war however many guarded wars
    // are listed. Below it, module 3 reads warIds[2]; module 0, or one past the end of the list,
    // gives 0.
    if (moduleId >= YellowSkyDataModel::kDestinyModule) return destinyWarId;
    return moduleId >= 1 && moduleId <= std::ssize(warIds) ? warIds[static_cast<size_t>(moduleId - 1)] : 0;
}

YellowSkyDataModel* YellowSkyDataModel::getInstance() {
    static YellowSkyDataModel instance;
    return &instance;
}

// --- the tables -----------------------------------------------------------

void YellowSkyDataModel::loadLocalData() {
    // The order matters: modules are put into chapters that must exist already, and the guards are
    // read before the guarded wars. The first step that fails skips all later ones.
    if (loadChapters() && loadModules() && loadChapterWars(*vxData) && loadDestinyWars(*vxData) && loadGuards())
        loadGuardedWars(*vxData);
}

bool YellowSkyDataModel::loadChapters() {
    using Chapter = YellowSkyChapterData;
    const Fields<Chapter> fields = {
        {"chapter_id", &Chapter::chapterId},
        {"chapter_name", &Chapter::name},
        {"chapter_img", &Chapter::picture},
        {"machanism_name", &Chapter::mechanismName},
        {"machanism_img", &Chapter::mechanismPicture},
        {"help_img", &Chapter::helpPicture},
    };
    // The modules live inside the chapters and go with them, so loadModules has to run after this.
    chapters.clear();
    const TableFile rows("json/dic_huangtian_chapter.json");
    for (const TableRow& row : rows) row.fill(chapters.slot(row.number("chapter_id")), fields);
    return rows.isRead();
}

bool YellowSkyDataModel::loadModules() {
    using Module = YellowSkyModuleData;
    const Fields<Module> fields = {
        {"chapter_id", &Module::chapterId},
        {"module_id", &Module::moduleId},
        {"module_name", &Module::name},
        {"warId_list", &Module::warIds, seidData, ifPresent},
    };
    constexpr const char* kFile = "json/dic_huangtian_module.json";
    const TableFile rows(kFile);
    for (const TableRow& row : rows) {
        // A fresh record for each row keeps the war list of the row before from showing up in a
        // row that has no warId_list.
        Module record;
        row.fill(record, fields);
        // Asked before slot(), which would create an empty chapter for the unknown id. Such a row
        // is reported and skipped; the file still counts as read.
        if (chapters.count(record.chapterId))
            chapters.slot(record.chapterId).modules.slot(record.moduleId) = record;
        else
            reportTable(kFile, Fmt("there is no chapter %d", record.chapterId));
    }
    return rows.isRead();
}

bool YellowSkyDataModel::loadGuards() {
    guards.clear();
    const TableFile rows("json/dic_yellowsky_preBoss.json");
    for (const TableRow& row : rows) guards[row.number("No")] = readBoss(row);
    return rows.isRead();
}

// --- the progress ---------------------------------------------------------

void YellowSkyDataModel::loadNetData(const Json::Value& result) {
    // This empties the chapters' progress only; bossStatus stays until loadBossWarNetData. A
    // chapter that the new reply leaves out is then no longer open.
    clearNetData();
    const Json::Value& mystery = jsonMember(result, "openPlayerMystery");
    // The server may put a member into openPlayerMystery or next to it. The inner place wins, and
    // the outer one serves when the inner is missing or null.
    const auto insideOrBeside = [&](const char* name) -> const Json::Value& {
        return jsonMember(jsonMember(mystery, name).isNull() ? result : mystery, name);
    };
    weekCount = jsonInt(mystery, "weekReceiveTimes");
    for (const Json::Value& record : insideOrBeside("warProcess"))
        progress.slot(jsonInt(record, "chapter")) = readStatus(record);
    // The comparison includes the type: a 1, a text or a missing member leaves the chapter closed.
    isBossChapterOpen = insideOrBeside("playerBossWar") == Json::Value(true);
}

void YellowSkyDataModel::loadBossWarNetData(const Json::Value& result) {
    bossStatus = {};
    const Json::Value& lineUps = jsonMember(result, "destinyBossWar");
    // The names of the line-ups are the war ids, and their place here decides the module: {"201":
    // 5, "202": 6} makes 202 the war of module 2.
    for (const auto& [warId, _] : numberedMembers(lineUps)) bossStatus.warIds.push_back(warId);
    bossStatus.lineUps = jsonIds(lineUps);
    bossStatus.passedWars = jsonIds(jsonMember(result, "destinyPassWar"));
    // One destiny boss is expected; of several members the last one stays.
    for (const auto& [warId, value] : numberedMembers(jsonMember(result, "destinyBossID"))) {
        bossStatus.destinyWarId = warId;
        bossStatus.destinyValue = value.isInt() ? value.asInt() : 0;
    }
}

const NetQianLiBoss* YellowSkyDataModel::destinyBossOf(int warId) const {
    const auto guard = guards.find(bossStatus.lineUps[warId]);
    // Two things must hold: the server has named a guard for the war, and the guard table has that
    // "No". The count keeps a war without a line-up from matching a guard by whatever its lookup
    // yields.
    return bossStatus.lineUps.count(warId) && guard != guards.end() ? &guard->second : nullptr;
}

// --- the selection --------------------------------------------------------

YellowSkyChapterData* YellowSkyDataModel::getSelectedChapter() {
    // The pointer reaches into chapters, so it does not outlast another loadChapters.
    return chapters.count(selectedChapter) ? &chapters.slot(selectedChapter) : nullptr;
}

const YellowSkyModuleData* YellowSkyDataModel::getSelectedModule() const {
    const auto& modules = chapters[selectedChapter].modules;
    return modules.count(selectedModule) ? &modules[selectedModule] : nullptr;
}

int YellowSkyDataModel::getSelectedWarId() const {
    // Here the module alone names the war and selectedWarIndex plays no part; elsewhere the index
    // picks from the module's list, from 0.
    if (isInBossChapter()) return bossStatus.warOfModule(selectedModule);
    const YellowSkyModuleData* selected = getSelectedModule();
    return selected ? selected->warIds[selectedWarIndex] : 0;
}

bool YellowSkyDataModel::isCurChaCurModWarPass(int warId) const {
    // The boss chapter keeps one list for all its modules, so the selected module does not matter
    // here.
    if (isInBossChapter()) return bossStatus.passedWars[warId] != 0;
    return progress[selectedChapter].passedWars[selectedModule].count(warId) != 0;
}

// --- the ranking ----------------------------------------------------------

void YellowSkyDataModel::sendRankRequest() {
    ITools::getInstance()->call("getPlayerGuardBossRank", NetForm::ofPlayer(), this,
                                &YellowSkyDataModel::onHttpRequestCompleted, {.tag = kRankTag});
}

void YellowSkyDataModel::onHttpRequestCompleted(Node*, void* response) {
    const NetReply reply(response);
    if (reply && reply.tag == kRankTag)
        openScreen(BossBattleRankLayer::create(reply.result, jsonInt(reply.result, "warID"), true));
}
