/*
 * Holds the dispatch tasks in one shared instance, with their state, countdown and order. A reply
 * is read into elements, which updateTaskElem then sorts by state and numbers from 0; the same
 * step rebuilds the set of heroes who are away. A task's state is not stored but worked out from
 * endTime and remainTime, so after changing either, the tasks must be sorted again for the order
 * and the set to match.
 */
#include "screens/dispatch/DispatchTask.h"

#include "data/ChessData.h"
#include "model/JsonFields.h"
#include "net/ServerTool.h"

namespace {

constexpr int kMinute = 60, kHour = 3600, kDay = 86400;

} // namespace

// --- a task -------------------------------------------------------------------------

void DispatchElem::loadJson(const Json::Value& task) {
    taskId = jsonInt(task, "taskId");
    endTime = jsonLong(task, "endTime");
    if (const DispatchDate* design = vxData->m_mDispatchDate[taskId]) {
        title = design->name;
        imgId = design->imgid;
        starId = design->star;
        dispatchNum = design->heronumber;
        // The design gives seconds and the title row hours: 5400 becomes 1.5.
        needTime = static_cast<float>(design->time) / kHour;
    }
    // Adds to the list without clearing it, so this is meant for a fresh element, as addTasks
    // makes.
    for (const Json::Value& line : jsonMember(task, "rewards"))
        rewards.push_back({jsonInt(line, "goodID"), jsonCount(line, "count")});
    setRemainTime(jsonInt(task, "remainingTime", kTimeIsUp));
    heroArr = jsonIdSet(jsonMember(task, "heroArr"));
}

DispatchElem::State DispatchElem::getState() const {
    // Tested first, because a collected task may still have a negative remaining time, which would
    // make it finished.
    if (endTime == kWasCollected) return kCollected;
    if (remainTime < 0) return kFinished;
    // A task that was sent and has exactly 0 seconds left still counts as running.
    return remainTime == 0 && endTime == kNotSent ? kOpen : kRunning;
}

void DispatchElem::setRemainTime(int seconds) {
    remainTime = seconds;
    // The moment is kept as well, so that updateRetime can measure against the server's clock and
    // late or missed calls add no error.
    dueTime = ServerTool::getInstance()->getServerTime() + seconds;
}

bool DispatchElem::updateRetime() {
    // Tasks that are already over or were never sent are passed by, so the end of a task is
    // reported once.
    if (remainTime < 0 || endTime <= 0) return false;
    const int64_t left = dueTime - ServerTool::getInstance()->getServerTime();
    remainTime = static_cast<int>(std::clamp<int64_t>(left, kTimeIsUp, INT_MAX));
    return remainTime < 0;
}

std::string DispatchElem::getTimeString() const {
    const int left = std::max(remainTime, 0);
    // Days are split off first: 3725 seconds give "01:02:05", and 90061 give "1:01:01:01", one day
    // and the rest as a clock.
    const std::string clock = Fmt("%02d:%02d:%02d", left % kDay / kHour, left % kHour / kMinute, left % kMinute);
    return left < kDay ? clock : Fmt("%d:%s", left / kDay, clock);
}

void DispatchElem::start(int64_t end, int secondsLeft, const std::map<int, int>& heroes) {
    endTime = end;
    setRemainTime(secondsLeft);
    heroArr = heroes;
}

// --- all tasks ----------------------------------------------------------------------

DispatchTask* DispatchTask::getInstance() {
    static DispatchTask instance;
    return &instance;
}

void DispatchTask::loadJson(const Json::Value& result) {
    clearDispatchTask();
    // Earlier tasks go in first, so within the same state they stand before today's.
    addTasks(jsonMember(result, "oldTaskList"), true);
    addTasks(jsonMember(result, "todayTaskList"), false);
    updateTaskElem();
}

void DispatchTask::addTasks(const Json::Value& list, bool isOld) {
    for (const Json::Value& record : list) {
        // Taken before the map grows. After two old tasks at 0 and 1, the first of today gets 2.
        const int place = static_cast<int>(taskMap.size());
        DispatchElem& task = taskMap[place];
        task.loadJson(record);
        task.bIsTask = isOld;
        task.identifyId = place;
    }
}

void DispatchTask::updateTaskElem() {
    dispatchedHeroes.clear();
    std::vector<DispatchElem> tasks;
    for (auto& [_, task] : taskMap) {
        // A finished task keeps its heroes until its reward is collected. They are copied here,
        // before the move below empties the task.
        if (task.getState() != DispatchElem::kCollected)
            dispatchedHeroes.insert(task.heroArr.begin(), task.heroArr.end());
        tasks.push_back(std::move(task));
    }
    // A stable sort keeps tasks of equal state in the order they had.
    std::ranges::stable_sort(tasks, {}, &DispatchElem::getState);
    taskMap.clear();
    for (DispatchElem& task : tasks) {
        task.indexId = static_cast<int>(taskMap.size());
        taskMap[task.indexId] = std::move(task);
    }
}

void DispatchTask::clearDispatchTask() {
    taskMap.clear();
    dispatchedHeroes.clear();
}

// The pointer is good until the tasks are next sorted or loaded; an index outside the list gives
// null.
DispatchElem* DispatchTask::getTaskElem(int indexId) {
    const auto task = taskMap.find(indexId);
    return task == taskMap.end() ? nullptr : &task->second;
}
