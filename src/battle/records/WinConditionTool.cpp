/*
 * Turns the war's condition rows into demands, gathers what the battle does as progress, and
 * compares the two when asked. GetWinCondition must fill warConditionList before
 * InitBattleCondition, which wipes the former battle's state and reads the listed rows.
 * StartBattleSetCondition then judges the army, and the event methods add to progress, with
 * noteFall sorting the falls by camp. isReached judges one row, and ReachConditionResult collects
 * the answers. Generals carry actor ids from 0 while the rows use hero ids from 1, hence the +1 at
 * the lookups.
 */
#include "battle/records/WinConditionTool.h"

#include <numeric>

#include "battle/rules/ActionGain.h"
#include "data/ChessData.h"
#include "model/BattleField.h"
#include "model/HistoryActor.h"
#include "script/ScriptVariables.h"

namespace {

// NetWarCondition::c_type, with what its parameters say.
enum Code {
    // Only the first code of a run is written out, so kReachCells is 105 and kWipeOut 114. A name
    // put in between would shift the later ones away from the data.
    kFellEnemies = 100, // how many; who does not count
    kFellOrRout,        // how many
    kFewOwnLosses,      // at most
    kBringJobs,         // jobs
    kLeaveJobs,         // jobs
    kReachCells,        // by round; x, y, x, y …
    kWinInTime,         // by round
    kStreakOfOne,       // general, rounds, falls
    kFewFriendLosses,   // at most
    kSmallArmy,         // at most
    kFellTargets,       // targets negative, who must fell them positive
    kStreakOfAll,       // rounds, falls
    kFellInTime,        // by round; generals
    kLeaveGenerals,     // generals
    kWipeOut,
    kNoItems = 200,
    kVariable = 300, // variable, comparison, value
    kVariableAtEnd,
    kVictory,
};

// Used when a streak names no window; Streak::add cuts it down to the rounds recorded so far.
constexpr int kWholeBattle = 999; // rounds

int parameter(const NetWarCondition& condition, size_t index) {
    return index < condition.data.size() ? condition.data[index] : 0;
}

// The size check matters: begin() + first beyond the end would be undefined for a row with too few
// parameters.
void insertFrom(std::set<int>& set, const NetWarCondition& condition, size_t first) {
    if (first < condition.data.size()) set.insert(condition.data.begin() + first, condition.data.end());
}

// Signed, so that a comparison with kOff (-1) does not turn the -1 into a huge unsigned number.
int sizeOf(const std::set<int>& set) { return static_cast<int>(set.size()); }

bool sharesNone(const std::set<int>& some, const std::set<int>& others) {
    return std::none_of(some.begin(), some.end(), [&](int one) { return others.count(one); });
}

// Parameters {7, 2, 3} hold when variable 7 is above 3; a value of exactly 3 is not enough. A
// short row or an unknown comparison never holds.
bool variableHolds(const NetWarCondition& condition) {
    enum { kBelow, kEqual, kAbove };
    if (condition.data.size() < 3) return false;
    const int value = scriptVariable(condition.data[0]), bound = condition.data[2];
    switch (condition.data[1]) {
    case kBelow: return value < bound;
    case kEqual: return value == bound;
    case kAbove: return value > bound;
    default: return false;
    }
}

// Null when nobody falls. Among one side, only what the resolution has appended counts.
const HistoryActor* whoFalls(const ActionSingleGain& entry, HistoryActor* striker) {
    // A loss is a negative gain_hp: 30 HP with -30 gives 0 and counts as a fall. The sum is right
    // only while GetCurHp() is still the value from before the blow.
    const auto falls = [&](const HistoryActor* general) { return general->GetCurHp() + entry.gain_hp <= 0; };
    if (!entry.hitActor || !falls(entry.hitActor)) return nullptr;
    if (entry.shareActor && !falls(entry.shareActor)) return nullptr;
    if (entry.hitActor->isSameCamp(striker) && !entry.isExtraGain) return nullptr;
    return entry.shareActor ? entry.shareActor : entry.hitActor;
}

} // namespace

WinConditionTool* WinConditionTool::getInstance() {
    static WinConditionTool* const instance = new WinConditionTool;
    return instance;
}

// --- set-up -----------------------------------------------------------------

void WinConditionTool::GetWinCondition(int warId) {
    // Keys are places from 0, values are rows of the table. If rows 4 and 9 belong to the war, the
    // list becomes {0: 4, 1: 9}.
    History::Ids& list = history->warConditionList;
    list.clear();
    for (int index = 0; index < vxData->m_nWarConditionNum; ++index) {
        const NetWarCondition* condition = vxData->m_pWarConditions[index];
        if (condition && condition->warid == warId) list.emplace(static_cast<int>(list.size()), index);
    }
}

void WinConditionTool::InitBattleCondition() {
    // Both resets come before the reading, because readCondition adds to targetCount, the cells
    // and the sets rather than replacing them. They also drop enemyCount and battleWon, so those
    // must be set afterwards.
    SetWinConditionEnable();
    ClearAllMap();
    for (const auto& [_, index] : history->warConditionList)
        if (const NetWarCondition* condition = vxData->m_pWarConditions[index]) readCondition(*condition);
}

void WinConditionTool::SetWinConditionEnable() {
    demands = Demands();
    progress = Progress();
    enemyCount = kOff;
    battleWon = false;
}

// Forgets the used items and the script's gifts, so a defeat has to be undone before this runs.
// Clearing the two flags allows one undoing for the new battle.
void WinConditionTool::ClearAllMap() {
    consumedGoods.clear();
    scriptGoods.clear();
    openedBoxes.clear();
    scriptCodes.clear();
    scriptActors.clear();
    quickKills.clear();
    isUndone = areConsumesBack = false;
}

void WinConditionTool::readCondition(const NetWarCondition& condition) {
    const int first = parameter(condition, 0), second = parameter(condition, 1);
    // mindsArmy is set even when the row lists nothing, so that StartBattleSetCondition still
    // judges it; an empty list is then fulfilled.
    const auto mindArmy = [&](std::set<int>& set) {
        demands.mindsArmy = true;
        insertFrom(set, condition, 0);
    };
    // Codes without a case, such as kNoItems or kVariable, need no preparation: isReached judges
    // them from itemUsed, the script variables or battleWon.
    switch (condition.c_type) {
    case kFellEnemies:
        demands.kills = first;
        insertFrom(demands.uncounted, condition, 1);
        break;
    case kFellOrRout:
        demands.kills = first;
        demands.countsRetreats = true;
        break;
    case kFewOwnLosses: demands.ownLosses = first; break;
    case kBringJobs: mindArmy(demands.requiredJobs); break;
    case kLeaveJobs: mindArmy(demands.forbiddenJobs); break;
    case kLeaveGenerals: mindArmy(demands.forbiddenGenerals); break;
    case kReachCells:
        demands.cellsByRound = first;
        // Parameters {5, 3, 4, 8, 2} mean round 5 and the cells (3, 4) and (8, 2). An x without
        // its y at the end is dropped.
        for (size_t x = 1; x + 1 < condition.data.size(); x += 2)
            progress.cells.push_back({condition.data[x], condition.data[x + 1]});
        break;
    case kWinInTime: demands.lastRound = first; break;
    case kStreakOfOne:
        // In order: window, target, lastRound, best, falls. Round 1 starts with an entry of 0, so
        // falls in that round go into it instead of opening another.
        progress.streaks[first] = {second < 1 ? kWholeBattle : second, parameter(condition, 2), 1, 0, {0}};
        break;
    case kFewFriendLosses: demands.friendLosses = first; break;
    case kSmallArmy: demands.armySize = first; break;
    case kFellTargets:
        // {-12, -15, 3} gives the targets 12 and 15, the slayer 3 and a targetCount of 2. A zero
        // is ignored.
        for (const int heroId : condition.data) {
            if (heroId > 0) demands.slayers.insert(heroId);
            if (heroId < 0) demands.targets.insert(-heroId);
            demands.targetCount += heroId < 0;
        }
        break;
    case kStreakOfAll: progress.sharedStreak = Streak{first, second, 0, 0, {}}; break;
    case kFellInTime:
        demands.listedByRound = first;
        insertFrom(demands.listed, condition, 1);
        break;
    case kWipeOut: demands.wipesOut = true; break;
    }
}

void WinConditionTool::StartBattleSetCondition() {
    std::set<int> jobs, heroIds;
    for (const HistoryActor* general : armyOf(kOwnCamp)) {
        jobs.insert(general->getJobId() + 1);
        heroIds.insert(general->actorId + 1);
    }
    if (demands.mindsArmy) {
        const std::set<int>& required = demands.requiredJobs;
        // std::includes needs both ranges sorted, which std::set guarantees.
        progress.hasRequiredJobs = std::includes(jobs.begin(), jobs.end(), required.begin(), required.end());
        progress.avoidsJobs = sharesNone(jobs, demands.forbiddenJobs);
        progress.avoidsGenerals = sharesNone(heroIds, demands.forbiddenGenerals);
    }
    progress.isSmallEnough = demands.armySize >= history->ownBattleCount;
}

// --- what happens -----------------------------------------------------------

void WinConditionTool::Streak::add(int fallen, int round) {
    // A new entry opens when the round changes. With a window of 2, one fall in round 1, two in
    // round 3 and none in round 4 give {1, 2, 0}; best reaches 3 in round 3 and stays there.
    if (round != lastRound || falls.empty()) falls.push_back(0);
    lastRound = round;
    falls.back() += fallen;
    // Keeps falls.end() - counted inside the list while fewer rounds than the window are recorded.
    const int counted = std::clamp(window, 0, static_cast<int>(falls.size()));
    best = std::max(best, std::accumulate(falls.end() - counted, falls.end(), 0));
}

void WinConditionTool::BattleSetCondition(ActionGain* gain, HistoryActor* actor) {
    if (!gain || !actor) return;
    int falls = 0;
    for (const auto& entry : gain->singleGains) {
        const HistoryActor* fallen = whoFalls(*entry, actor);
        if (!fallen) continue;
        noteFall(*fallen, *actor);
        ++falls;
    }
    // The streaks are told even of zero falls, since such an action still opens a round and can
    // push an older one out of the window.
    const int round = history->GetCurRound();
    if (const auto own = progress.streaks.find(actor->actorId + 1); own != progress.streaks.end())
        own->second.add(falls, round);
    if (progress.sharedStreak) progress.sharedStreak->add(falls, round);
    if (gain->good) progress.itemUsed = true;
}

void WinConditionTool::noteFall(const HistoryActor& fallen, const HistoryActor& slayer) {
    const int heroId = fallen.actorId + 1;
    // Stands before the camp check, so a listed general counts whichever side he is on. The last
    // round itself is still in time.
    if (history->GetCurRound() <= demands.listedByRound && demands.listed.count(heroId)) ++progress.fallenListed;

    // A captive who falls on the own side is one enemy less, and no loss.
    if (fallen.camp != kEnemyCamp && fallen.controlRounds <= 0) {
        // Sets, so a general who falls twice is one loss.
        if (fallen.camp == kOwnCamp) progress.fallenOwn.insert(heroId);
        if (fallen.camp == kFriendCamp) progress.fallenFriends.insert(heroId);
        return;
    }
    // Recorded only when a condition asks for it; a new condition that reads fallenEnemies must be
    // added to this test.
    if (demands.kills >= 1 || demands.wipesOut) progress.fallenEnemies.insert(heroId);
    if (demands.kills >= 1 && demands.uncounted.count(heroId)) ++progress.fallenUncounted;
    const bool maySlay = demands.slayers.empty() || demands.slayers.count(slayer.actorId + 1);
    if (maySlay && demands.targets.count(heroId)) ++progress.fallenTargets;
}

void WinConditionTool::BattleRoundEndSetCon() {
    // With no such condition cellsByRound is -1 and the method ends here.
    if (history->GetCurRound() > demands.cellsByRound) return;
    for (Cell& cell : progress.cells) {
        const HistoryActor* general = history->FindActorPosition(cell.x, cell.y);
        // Stays true after the general moves on, so the cells may be reached in different rounds.
        if (general && general->camp == kOwnCamp) cell.reached = true;
    }
}

void WinConditionTool::BattleEndSetCondition() {
    // Looks at the cells once more, so that those held when the battle ends count too.
    BattleRoundEndSetCon();
    if (history->GetCurRound() <= demands.lastRound) progress.wonInTime = true;
}

void WinConditionTool::ActorRetreatCondition(int actorId) {
    const auto general = history->actorMap.find(actorId);
    if (general == history->actorMap.end() || !general->second) return;
    if (demands.countsRetreats && general->second->camp == kEnemyCamp) progress.retreatedEnemies.insert(actorId + 1);
}

void WinConditionTool::giveBackConsumes() {
    // The flag is shared with BattleFailedSetDate, which calls this as well, so the items return
    // once whichever runs first. consumedGoods is kept for GetConsumesList.
    if (std::exchange(areConsumesBack, true)) return;
    for (const auto& [goodsId, count] : consumedGoods) history->consumableCounts[goodsId] += count;
}

void WinConditionTool::BattleFailedSetDate() {
    // The controller asks at a defeat, and the result screen again when its report is refused.
    if (std::exchange(isUndone, true)) return;
    giveBackConsumes();
    for (const auto& [goodsId, count] : scriptGoods) history->packGoodsReduce(goodsId, "", count);
}

// --- what came of it ----------------------------------------------------------

// Nothing for a condition that cannot be judged.
std::optional<bool> WinConditionTool::isReached(const NetWarCondition& condition, bool atEnd) const {
    const int fallenEnemies = sizeOf(progress.fallenEnemies);
    switch (condition.c_type) {
    // Four fallen enemies of whom one does not count make 3, enough for a demand of 3.
    case kFellEnemies: return fallenEnemies - progress.fallenUncounted >= demands.kills;
    case kFellOrRout: return fallenEnemies + sizeOf(progress.retreatedEnemies) >= demands.kills;
    // Judged only at the end, since until then another loss could still break it.
    case kFewOwnLosses: return atEnd && sizeOf(progress.fallenOwn) <= demands.ownLosses;
    case kBringJobs: return progress.hasRequiredJobs;
    case kLeaveJobs: return progress.avoidsJobs;
    case kReachCells:
        return std::all_of(progress.cells.begin(), progress.cells.end(), [](const Cell& cell) { return cell.reached; });
    case kWinInTime: return progress.wonInTime;
    case kStreakOfOne: {
        const auto streak = progress.streaks.find(parameter(condition, 0));
        return streak != progress.streaks.end() && streak->second.best >= streak->second.target;
    }
    case kFewFriendLosses: return atEnd && sizeOf(progress.fallenFriends) <= demands.friendLosses;
    case kSmallArmy: return progress.isSmallEnough;
    case kFellTargets: return progress.fallenTargets >= demands.targetCount;
    case kStreakOfAll: return progress.sharedStreak && progress.sharedStreak->best >= progress.sharedStreak->target;
    case kFellInTime: return progress.fallenListed >= sizeOf(demands.listed);
    case kLeaveGenerals: return progress.avoidsGenerals;
    // Until the script has told a number of enemies there is nothing to compare with, and the row
    // gets no result.
    case kWipeOut: return enemyCount < 1 ? std::nullopt : std::optional(fallenEnemies >= enemyCount);
    case kNoItems: return atEnd && !progress.itemUsed;
    case kVariable: return variableHolds(condition);
    case kVariableAtEnd: return (atEnd && variableHolds(condition)) || battleWon;
    case kVictory: return battleWon;
    default: return std::nullopt;
    }
}

std::map<int, int> WinConditionTool::ReachConditionResult(bool atEnd) const {
    Ids results;
    for (const auto& [_, index] : history->warConditionList) {
        const NetWarCondition* condition = vxData->m_pWarConditions[index];
        if (!condition) continue;
        // Keyed by the row in the table, not by its place in the list. A row that cannot be judged
        // is absent, which differs from 0.
        if (const std::optional<bool> reached = isReached(*condition, atEnd)) results[index] = *reached;
    }
    return results;
}

std::vector<int> WinConditionTool::GetScriptActorList() const {
    std::vector<int> keys;
    for (const auto& [key, _] : scriptActors) keys.push_back(key);
    return keys;
}
