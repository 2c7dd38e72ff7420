/*
 * Keeps the player's progress in a bounty and works out from it what a tier can give. take merges
 * a server result into the score, the pass and the claim counts, and rebuilds the task lists if
 * the result carries tasks. The other methods only read these fields and store nothing, so their
 * answers follow the last result taken.
 */
#include "screens/welfare/Bounty.h"

#include "core/Lookup.h"

namespace {

// The ids have to be strings in the JSON, as the number 12 does not equal "12". Anything but an
// array lists nothing.
bool lists(const Json::Value& done, const std::string& id) {
    return done.isArray() && std::ranges::any_of(done, [&id](const Json::Value& each) { return each == id; });
}

// A passed best gives way to any higher target, an open one only to a lower target that is open
// too. With a progress of 5 and targets 3, 10, 6 the choice goes from 3 to 10 to 6; with a
// progress of 12 it stays at 10.
bool isCloser(const BountyTask& task, const BountyTask& best) {
    const bool isPassed = best.progress >= best.target;
    return isPassed ? task.target > best.target : task.progress < task.target && task.target < best.target;
}

// Tasks of a type are steps to a higher and higher target: only the one that is next is shown, or
// the last.
std::vector<BountyTask> presentSteps(const std::vector<BountyTask>& tasks) {
    std::map<int, const BountyTask*> byType;
    for (const BountyTask& task : tasks)
        if (const BountyTask*& best = byType[task.type]; !best || isCloser(task, *best)) best = &task;
    std::vector<BountyTask> present;
    // Goes through the tasks again instead of the map, which keeps their order by id instead of by
    // type.
    for (const BountyTask& task : tasks)
        if (byType[task.type] == &task) present.push_back(task);
    return present;
}

std::vector<BountyTask> readTasks(const Json::Value& result, bool ofRound) {
    const Json::Value& all = jsonMember(result, "active_task");
    const std::map<int, int> counts = jsonIds(jsonMember(result, ofRound ? "changeTask" : "dayTask"));
    std::vector<BountyTask> tasks;
    // Needs an object, which take checks before it calls this.
    for (const std::string& id : all.getMemberNames()) {
        const Json::Value& task = all[id];
        if ((jsonInt(task, "form") > 0) != ofRound) continue;
        const int type = jsonInt(task, "type");
        tasks.push_back({.id = std::atoi(id.c_str()),
                         .type = type,
                         .target = jsonCount(task, "sum"),
                         .points = jsonCount(task, "exp"),
                         .progress = entryOf(counts, type),
                         .isDone = lists(jsonMember(result, ofRound ? "changeStatu" : "dayStatu"), id),
                         .text = jsonText(task, "text")});
    }
    // The member names are sorted as text, with "10" before "9", so the order by number has to be
    // made here.
    std::ranges::sort(tasks, {}, &BountyTask::id);
    return ofRound ? presentSteps(tasks) : tasks;
}

} // namespace

void Bounty::take(const Json::Value& result) {
    score = jsonCount(result, "score", score);
    hasPass = jsonInt(result, "type", hasPass) > 0;
    // Merged tier by tier, so a reply that names one gid leaves the other counts alone.
    for (const auto& [gid, times] : jsonIds(jsonMember(result, "status"))) claims[gid] = times;
    if (!jsonMember(result, "active_task").isObject()) return;
    dailyTasks = readTasks(result, false);
    roundTasks = readTasks(result, true);
}

// The count of claims selects the reward: 0 is the first, 1 the second, which needs the pass, and
// from 2 on nothing is left. Too low a score locks the tier before the claims are looked at; a
// score equal to the price is enough.
TierState Bounty::stateOf(const ActiveElemGoodsData& tier) const {
    if (score < tier.price) return TierState::locked;
    switch (entryOf(claims, tier.gid)) {
    case 0: return TierState::claimable;
    case 1: return hasPass ? TierState::claimableWithPass : TierState::needsPass;
    default: return TierState::received;
    }
}

bool Bounty::isClaimable(const ActiveElemGoodsData& tier) const {
    const TierState state = stateOf(tier);
    return state == TierState::claimable || state == TierState::claimableWithPass;
}

// Goes by the order of the tiers and not by the score: prices 50, 100, 150 with only the first
// claimed give 100, even if the score is already 120.
int Bounty::nextTarget(const std::vector<ActiveElemGoodsData>& tiers) const {
    const auto next =
        std::ranges::find_if(tiers, [this](const ActiveElemGoodsData& tier) { return entryOf(claims, tier.gid) == 0; });
    return next == tiers.end() ? 0 : next->price;
}
