/*
 * Joins two sources: tables that describe the quests, read by loadLocalData, and the server's word
 * on which quest is current and whether its reward can be claimed, taken in by loadNetData. The
 * getters look up the server's current ids in the tables, for branches by way of curBranch.
 * Changes in state are announced by notifications. resetNetData drops the server's quest states
 * and leaves the tables alone.
 */
#include "model/TargetSystemModel.h"

#include "data/TableLoader.h"
#include "model/JsonFields.h"
#include "net/GetNetDateTool.h"

namespace {

void post(const char* name) { NotificationCenter::getInstance()->postNotification(name); }

} // namespace

TargetSystemModel* TargetSystemModel::getInstance() {
    static TargetSystemModel instance;
    return &instance;
}

// --- tables ---------------------------------------------------------------

void TargetSystemModel::loadLocalData() {
    using Quest = TargetMainQuest;
    using Road = TargetRoad;
    const bool isRead = loadTable("json/dic_target_main.json", mainQuests, &Quest::id,
                                  {{"id", &Quest::id},
                                   {"content", &Quest::content},
                                   {"reward", &Quest::reward, goodsMapData},
                                   {"go_to_type", &Quest::goToType},
                                   {"close", &Quest::close}});
    // A failed quest or branch table ends the load here, so the roads are not read.
    if (!isRead || !loadBranches()) return;
    loadTable("json/dic_target_road.json", roads, &Road::id,
              {{"id", &Road::id},
               {"go_to_type", &Road::goToType},
               {"title", &Road::title},
               {"content", &Road::content},
               {"icon", &Road::icon},
               {"close", &Road::close}});
}

// Each row names a file with the branch's own quests, which are loaded before the branch is
// stored. One failed quest file ends the loop, and the branches stored before it stay.
bool TargetSystemModel::loadBranches() {
    using Branch = TargetBranch;
    using Quest = TargetBranchQuest;
    const Fields<Branch> branchFields = {{"id", &Branch::id},
                                         {"title", &Branch::title},
                                         {"road_id", &Branch::roadIds, seidData},
                                         {"quest_json", &Branch::questFile}};
    const Fields<Quest> questFields = {{"id", &Quest::id},
                                       {"guide_content", &Quest::guideContent},
                                       {"target_content", &Quest::targetContent},
                                       {"reward", &Quest::reward, goodsMapData},
                                       {"go_to_type", &Quest::goToType},
                                       {"close", &Quest::close}};
    const TableFile rows("json/dic_target_branch.json");
    for (const TableRow& row : rows) {
        // Owned here until it is stored, so the early return below frees the record.
        std::unique_ptr<Branch> branch(row.record(branchFields));
        const std::string file = "json/" + branch->questFile + ".json";
        if (!loadTable(file.c_str(), branch->quests, &Quest::id, questFields)) return false;
        // Frees the record that an earlier load or row left under this id, before its slot is
        // overwritten.
        delete branches[branch->id];
        // Copied out first because an assignment evaluates its right side first: after release(),
        // branch->id would go through a null pointer.
        const int id = branch->id;
        branches.slot(id) = branch.release();
    }
    return rows.isRead();
}

// --- the server's word ----------------------------------------------------

void TargetSystemModel::resetNetData() {
    // A quest id such as 7 differs from -1, so the next loadMainState sees a change and posts its
    // refresh.
    curMainId = -1;
    mainStatus = 0;
    branchStates.clear();
}

void TargetSystemModel::loadNetData(const Json::Value& result) {
    const Json::Value& status = jsonMember(result, "status");
    loadMainState(jsonMember(jsonMember(status, "main_data"), "1"));
    const Json::Value& lines = jsonMember(status, "side_quest");
    if (lines.isObject())
        for (const std::string& branch : lines.getMemberNames())
            loadBranchState(std::atoi(branch.c_str()), lines[branch]);
    // Worked out after both kinds of state are loaded and before the notification, so that
    // listeners find the new value.
    setEnterRedPoint();
    post("GAMEMAINPAGE_UPDATE_REDPOINT");
}

void TargetSystemModel::loadMainState(const Json::Value& quests) {
    // The quest's id is the member's name: {"7": {"status": 1}} means quest 7 with a claimable
    // reward. Only the first member is read, and an empty or missing object keeps the former
    // state.
    if (!quests.isObject() || quests.empty()) return;
    const int id = std::atoi(quests.begin().name().c_str());
    const int state = jsonInt(*quests.begin(), "status");
    // An unchanged state posts nothing.
    if (id == curMainId && state == mainStatus) return;
    curMainId = id;
    mainStatus = state;
    post("TARGETSYSTEM_REFRESH_MAIN");
}

void TargetSystemModel::loadBranchState(int branch, const Json::Value& quests) {
    // The branch gets an entry even if no quest follows, so it becomes known with an empty state.
    const auto [states, isNew] = branchStates.try_emplace(branch);
    if (isNew) post("TARGETSYSTEM_REFRESH_BRANCHTAB");
    if (!quests.isObject() || quests.empty()) return;
    const int id = std::atoi(quests.begin().name().c_str());
    const Json::Value& quest = *quests.begin();
    const bool hasProgress = !jsonMember(quest, "process").isNull();
    // The whole map is replaced, which keeps one quest per branch. A process of 3/5 becomes
    // "(3/5)"; without one the text stays empty instead of showing bare brackets.
    states->second = {{id, {jsonInt(quest, "status") != 0, hasProgress ? "(" + jsonText(quest, "process") + ")" : ""}}};
    if (branch == curBranch) post("TARGETSYSTEM_REFRESH_BRANCHQUEST");
}

void TargetSystemModel::setEnterRedPoint() {
    enterRedPoint = mainStatus != 0;
    for (const auto& [branch, quests] : branchStates)
        for (const auto& [id, state] : quests) enterRedPoint |= state.claimable;
}

// --- the selected branch --------------------------------------------------

std::pair<int, TargetQuestState> TargetSystemModel::currentState() const {
    const auto quests = branchStates.find(curBranch);
    // An unknown branch or one without a quest yields quest 0, not claimable and with no progress
    // text, so the getters need no check of their own.
    if (quests == branchStates.end() || quests->second.empty()) return {};
    return *quests->second.begin();
}

TargetBranchQuest* TargetSystemModel::getCurrentBranchQuest() const {
    const TargetBranch* branch = branches[curBranch];
    return branch ? branch->quests[currentState().first] : nullptr;
}

void TargetSystemModel::receiveItem(int taskType) {
    // The selected branch is sent with either task type.
    GetNetDateTool::getInstance()->sendTargetSystemReceiveNetRequest(curBranch, taskType);
}
