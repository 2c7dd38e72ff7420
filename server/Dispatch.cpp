// Tasks on which generals are sent away for some hours. Each day has new ones. What was sent out the
// day before can still be collected; what is older is paid when the player next looks, once it is done.
//
// The record's "dispatch" holds the "day", and the tasks of "today" and of the days before ("old"), each
// with its "id". One that was sent out has an "end", and the "heroes" who are away or "isCollected";
// "overdue" lists the ids of what is to be paid.
#include "server/Dispatch.h"

#include "data/CellText.h"
#include "data/DispatchRules.h"
#include "data/GameIds.h"
#include "server/Belongings.h"
#include "server/Clock.h"
#include "server/LineUps.h"
#include "server/ServerTables.h"
#include "server/Sweeps.h"

#include <random>

namespace {

constexpr int kTasksADay = 6;
constexpr int kHardest = 9;    // that he can send somebody on; the day's tasks are drawn among these
constexpr int kCollected = -1; // what the client reads in place of an end; 0 for one that was not sent

const Json::Value& designOf(int taskId) { return serverRow("dic_paiqian", "id", taskId); }

// --- who may go -----------------------------------------------------------------------

DispatchTerms termsOf(const Json::Value& design) {
    const auto column = [&](const char* name) { return CellText::getSeidData(jsonText(design, name)); };
    return {jsonInt(design, "herolevel"), column("camp"), column("cid"), column("gender"), column("heroid")};
}

bool isAdmitted(const DispatchTerms& terms, const Json::Value& general) {
    const Json::Value& hero = serverRow("dic_hero", "hid", jsonInt(general, "heroID"));
    return terms.admits(
        {jsonInt(general, "lv"), jsonInt(hero, "camp"), jsonInt(jobClassOf(general), "cid"), jsonInt(hero, "gender")});
}

bool holdsNamed(const DispatchTerms& terms, const std::vector<int>& team) {
    return std::ranges::all_of(terms.named, [&](int heroId) { return std::ranges::count(team, heroId); });
}

std::set<int> awayGenerals(const Json::Value& tasks) {
    std::set<int> away;
    for (const char* list : {"old", "today"})
        for (const Json::Value& task : jsonMember(tasks, list))
            for (const Json::Value& heroId : jsonMember(task, "heroes")) away.insert(heroId.asInt());
    return away;
}

// Those whom the task names, then the free ones as the client lists them, from the lowest level up.
// Empty when they are too few.
std::vector<int> chooseTeam(const Json::Value& player, const Json::Value& design, const std::set<int>& away) {
    const DispatchTerms terms = termsOf(design);
    std::set<std::tuple<bool, int, int>> candidates;
    for (const Json::Value& general : player["heroes"])
        if (const int heroId = jsonInt(general, "heroID"); !away.contains(heroId) && isAdmitted(terms, general))
            candidates.emplace(!terms.named.contains(heroId), jsonInt(general, "lv"), heroId);
    std::vector<int> team;
    for (const auto& [isFree, level, heroId] : candidates)
        if (std::ssize(team) < jsonInt(design, "heronumber")) team.push_back(heroId);
    const bool isWhole = std::ssize(team) == jsonInt(design, "heronumber") && holdsNamed(terms, team);
    return isWhole ? team : std::vector<int>();
}

std::string whyNotSent(const Json::Value& player, const Json::Value& design, const std::vector<int>& team,
                       const std::set<int>& away) {
    const auto number = static_cast<size_t>(jsonInt(design, "heronumber"));
    if (team.size() != number || !isOwnTeam(player, team, number)) return Fmt("需要派遣%d名武将。", number);
    const DispatchTerms terms = termsOf(design);
    for (const int heroId : team) {
        if (away.contains(heroId)) return "所选武将正在执行其他派遣任务。";
        if (!isAdmitted(terms, *findGeneral(player, heroId))) return "所选武将不符合派遣条件。";
    }
    return holdsNamed(terms, team) ? "" : "未派遣任务指定的武将。";
}

// --- the day's tasks --------------------------------------------------------------------

Json::Value drawTasks(const Json::Value& player, long day) {
    std::vector<std::pair<int, int>> choice; // level and id
    for (const Json::Value& design : serverTable("dic_paiqian"))
        if (jsonInt(design, "herolevel") <= jsonInt(player, "LV") && !chooseTeam(player, design, {}).empty())
            choice.emplace_back(jsonInt(design, "herolevel"), jsonInt(design, "id"));
    std::ranges::sort(choice, std::greater());
    if (choice.size() > kHardest) choice.resize(kHardest);
    std::ranges::shuffle(choice, std::mt19937(static_cast<unsigned>(day)));
    if (choice.size() > kTasksADay) choice.resize(kTasksADay);
    std::ranges::sort(choice);
    Json::Value tasks(Json::arrayValue);
    for (const auto& [_, taskId] : choice) tasks.append(Json::objectValue)["id"] = taskId;
    return tasks;
}

// Sent out and not collected.
bool isOut(const Json::Value& task) { return task.isMember("end") && !jsonBool(task, "isCollected"); }

long timeOf(const Json::Value& task) { return jsonInt(designOf(jsonInt(task, "id")), "time"); }

long endOf(Json::Value& task, long now) { return endOfWait(task, "end", timeOf(task), now); }

// The player's tasks, brought up to date.
Json::Value& tasksOf(Json::Value& player, long now) {
    Json::Value& tasks = player["dispatch"];
    const long day = dayOf(now), former = jsonLong(tasks, "day");
    if (former == day) return tasks;
    Json::Value old(Json::arrayValue);
    for (const char* list : {"old", "today"})
        for (Json::Value& task : tasks[list]) {
            if (!isOut(task)) continue;
            const bool isYesterdays = former == day - 1 && list == std::string("today");
            if (endOf(task, now) > now || isYesterdays)
                old.append(task);
            else
                tasks["overdue"].append(task["id"]);
        }
    tasks["old"] = old;
    tasks["today"] = drawTasks(player, day);
    tasks["day"] = Json::Int64(day);
    return tasks;
}

Json::Value* findTask(Json::Value& list, int taskId) {
    const auto found =
        std::ranges::find_if(list, [taskId](const Json::Value& task) { return jsonInt(task, "id") == taskId; });
    return found == list.end() ? nullptr : &*found;
}

// False when there is none in the list, which holds tasks or their ids alone.
bool takeOut(Json::Value& list, int taskId) {
    Json::Value others(Json::arrayValue);
    bool isFound = false;
    for (const Json::Value& entry : list) {
        const int id = entry.isObject() ? jsonInt(entry, "id") : entry.asInt();
        if (id == taskId && !isFound)
            isFound = true;
        else
            others.append(entry);
    }
    list = others;
    return isFound;
}

std::map<int, int> rewardOf(int taskId) { return goodsOfText(jsonText(designOf(taskId), "reward")); }

Json::Value start(Json::Value& task, const std::vector<int>& team, long now) {
    const int time = jsonInt(designOf(jsonInt(task, "id")), "time");
    task["end"] = Json::Int64(now + time);
    task["heroes"] = teamArray(team);
    Json::Value result;
    result["endTime"] = task["end"];
    result["remainingTime"] = time;
    result["heroArr"] = task["heroes"];
    return result;
}

// --- the calls --------------------------------------------------------------------------

// Below zero once the time is up.
int secondsLeft(Json::Value& task, long now) {
    const long left = endOf(task, now) - now;
    return left > 0 ? static_cast<int>(left) : -1;
}

Json::Value described(Json::Value& tasks, long now) {
    Json::Value list(Json::arrayValue);
    for (Json::Value& task : tasks) {
        Json::Value& told = list.append(Json::objectValue);
        told["taskId"] = task["id"];
        told["endTime"] = Json::Int64(jsonBool(task, "isCollected") ? kCollected : jsonLong(task, "end"));
        told["remainingTime"] = task.isMember("end") ? secondsLeft(task, now) : 0;
        told["rewards"] = goodsRecords(rewardOf(jsonInt(task, "id")));
        told["heroArr"] = jsonMember(task, "heroes");
    }
    return list;
}

const ServesFunction getInfo("explore_getInfo", [](ServerCall& call) {
    Json::Value& tasks = tasksOf(call.player, call.now);
    std::map<int, int> overdue;
    for (const Json::Value& taskId : tasks["overdue"])
        for (const auto& [goodsId, count] : rewardOf(taskId.asInt())) overdue[goodsId] += count;
    tasks.removeMember("overdue");
    Json::Value result;
    result["oldTaskList"] = described(tasks["old"], call.now);
    result["todayTaskList"] = described(tasks["today"], call.now);
    if (!overdue.empty()) giveGoods(call.player, overdue, result);
    return result;
});

// Sends those whom `choose` answers.
template <class Choose>
Json::Value sendOut(ServerCall& call, Choose choose) {
    if (!hasOpened(call.player, CityFunction::dispatch)) return call.refuse("君主等级不足。");
    Json::Value& tasks = tasksOf(call.player, call.now);
    Json::Value* task = findTask(tasks["today"], jsonInt(call.fields, "taskId"));
    if (!task) return call.refuse("任务已更换，请重新打开派遣界面。");
    if (task->isMember("end")) return call.refuse("此任务今日已派遣。");
    const std::vector<int> team = choose(designOf(jsonInt(*task, "id")), awayGenerals(tasks));
    return team.empty() ? Json::Value() : start(*task, team, call.now);
}

const ServesFunction dispatch("explore_dispatch", [](ServerCall& call) {
    return sendOut(call, [&call](const Json::Value& design, const std::set<int>& away) {
        std::vector<int> team = heroIdsOf(jsonMember(call.fields, "heroArr"));
        const std::string refusal = whyNotSent(call.player, design, team, away);
        if (refusal.empty()) return team;
        call.refuse(refusal);
        return std::vector<int>();
    });
});

const ServesFunction dispatchAnybody("explore_onekeyDispatch", [](ServerCall& call) {
    return sendOut(call, [&call](const Json::Value& design, const std::set<int>& away) {
        std::vector<int> team = chooseTeam(call.player, design, away);
        if (team.empty()) call.refuse("合适的武将不足。");
        return team;
    });
});

// Answers why it can't be collected. A task of an earlier day is gone once it is. A screen that was opened before
// midnight still takes it for today's, or for the day before's.
std::string collectFrom(Json::Value& tasks, int taskId, bool isOld, long now) {
    Json::Value* task = isOld ? nullptr : findTask(tasks["today"], taskId);
    const bool isTodays = task && isOut(*task);
    if (!isTodays) task = findTask(tasks["old"], taskId);
    if (!task) return takeOut(tasks["overdue"], taskId) ? "" : "没有可领取的奖励。";
    if (endOf(*task, now) > now + kHeadStart) return "任务尚未完成。";
    if (!isTodays) {
        takeOut(tasks["old"], taskId);
        return "";
    }
    (*task)["isCollected"] = true;
    task->removeMember("heroes");
    return "";
}

const ServesFunction collect("explore_receiveRewards", [](ServerCall& call) {
    const int taskId = jsonInt(call.fields, "taskId");
    const bool isOld = jsonInt(call.fields, "isOld") != 0;
    const std::string refusal = collectFrom(tasksOf(call.player, call.now), taskId, isOld, call.now);
    if (!refusal.empty()) return call.refuse(refusal);
    Json::Value result;
    giveGoods(call.player, rewardOf(taskId), result);
    return result;
});

} // namespace

void sendOnSampleTasks(Json::Value& player, long now) {
    Json::Value& tasks = tasksOf(player, now);
    // False when those who could go are away.
    const auto send = [&](Json::Value& task) {
        const std::vector<int> team = chooseTeam(player, designOf(jsonInt(task, "id")), awayGenerals(tasks));
        if (!team.empty()) start(task, team, now);
        return !team.empty();
    };
    // The easiest is collected, and waits from the day before. Of the others one waits and one is still out.
    Json::Value& today = tasks["today"];
    Json::Value old;
    old["id"] = today[0]["id"];
    send(old);
    old["end"] = Json::Int64(now);
    tasks["old"].append(old);
    today[0]["end"] = Json::Int64(now);
    today[0]["isCollected"] = true;
    int sent = 0;
    for (Json::Value& task : today)
        if (sent < 2 && !task.isMember("end") && send(task) && ++sent == 1) task["end"] = Json::Int64(now);
}
