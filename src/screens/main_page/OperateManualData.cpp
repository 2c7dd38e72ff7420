/*
 * Joins the tables' tasks with the player's claim states and a map of progress to make the guide's
 * entries. takeManualStates stores the states in playerInfo, and stateOf reads them back from
 * there, so it has to run before manualEntries or refreshStates if they are to see a new reply.
 */
#include "screens/main_page/OperateManualData.h"

#include "core/Texts.h"
#include "model/JsonFields.h"
#include "model/PlayerInfo.h"

namespace {

int numberOf(const std::map<int, int>& numbers, int taskId) {
    const auto found = numbers.find(taskId);
    // A task without a number counts as 0, which as a state means in progress.
    return found == numbers.end() ? 0 : found->second;
}

int stateOf(int taskId) { return numberOf(history->playerInfo->manualStates, taskId); }

OperateManualData rowOf(const NetManualDate& task, const std::map<int, int>& progress) {
    return {.id = task.id,
            .type = history->getMasterLv() < task.lv ? OperateManualData::kNoLink : task.taskType,
            .state = stateOf(task.id),
            .maxNum = task.task,
            .curNum = numberOf(progress, task.id),
            .name = task.taskInfo,
            .goods = task.goods};
}

OperateManualTypeData entryOf(int type, const IntMap& taskIds, const std::map<int, int>& progress) {
    OperateManualTypeData entry{.type = type};
    // One pass per state puts claimable tasks first, then those in progress, then the claimed.
    // Tasks 1, 2 and 3 in states 2, 0 and 1 are listed as 3, 2, 1.
    for (const int state : {kTaskClaimable, kTaskInProgress, kTaskClaimed})
        for (const auto& [_, id] : taskIds)
            if (stateOf(id) == state) entry.tasks.push_back(rowOf(*vxData->m_mManualData[id], progress));
    if (entry.tasks.empty()) return entry;

    // The first listed task speaks for its whole type, so the tasks of a type should agree in
    // info, title and lv.
    const NetManualDate& first = *vxData->m_mManualData[entry.tasks.front().id];
    entry.name = first.info;
    entry.title = first.title;
    entry.lv = first.lv;
    entry.refreshStates();
    // A task in an unknown state is not listed, but is not claimed either.
    if (entry.tasks.size() < taskIds.size()) entry.done = false;
    return entry;
}

} // namespace

void OperateManualTypeData::refreshStates() {
    done = true;
    red = false;
    for (OperateManualData& task : tasks) {
        task.state = stateOf(task.id);
        done &= task.state == kTaskClaimed;
        red |= task.state == kTaskClaimable;
    }
}

void takeManualStates(const Json::Value& result) {
    const Json::Value& states = jsonMember(result, "data");
    if (states.isObject()) history->playerInfo->manualStates = jsonIds(states);
}

std::vector<OperateManualTypeData> manualEntries(const std::map<int, int>& progress) {
    std::vector<OperateManualTypeData> entries;
    for (const auto& [type, taskIds] : vxData->m_mManualByType) entries.push_back(entryOf(type, taskIds, progress));
    // Stable, so that both groups keep the order of their types. It runs before the ways are
    // inserted, since their lv of 1 would put them in the second group.
    std::stable_partition(entries.begin(), entries.end(), [](const auto& entry) { return entry.lv > 1; });
    if (!vxData->m_mManualGoods.empty())
        entries.insert(entries.begin(), {.lv = 1, .type = OperateManualTypeData::kWaysEntryType, .name = LL("getzy")});
    return entries;
}
