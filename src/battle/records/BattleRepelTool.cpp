/*
 * Keeps recorded steps in a map and hands out the one at repelIndex. getNextRepel does not
 * advance, so it gives the same step until RepelAddIndex is called. A whole record is placed by
 * the steps' own indexes, a batch simply behind what has been counted.
 */
#include "battle/records/BattleRepelTool.h"

#include "data/GameIds.h"

namespace {

BattleRepelData readStep(const Json::Value& json) {
    BattleRepelData step;
    step.loadJson(json);
    return step;
}

} // namespace

bool BattleRepelTool::accepts(const Json::Value& steps) {
    const auto isStep = [](const Json::Value& step) { return step.isObject(); };
    if (steps.isArray() && std::all_of(steps.begin(), steps.end(), isStep)) return true;
    log("A battle record is no list of steps");
    damaged = true;
    return false;
}

void BattleRepelTool::loadJson(const Json::Value& steps) {
    if (!accepts(steps)) return;
    std::set<int> keys;
    for (const Json::Value& json : steps) {
        const BattleRepelData step = readStep(json);
        // Index 1 goes to key 0. An index of 0 or less goes to -1, which playing from 0 upwards
        // does not reach.
        const int key = std::max(step.index, 0) - 1;
        records[key] = step;
        keys.insert(key);
    }
    // A room hands out only what has been counted.
    while (keys.count(loadedCount)) ++loadedCount;
}

void BattleRepelTool::loadOnlineJson(const Json::Value& steps) {
    // Null means no batch and does not mark the record as damaged.
    if (steps.isNull() || !accepts(steps)) return;
    for (const Json::Value& json : steps) records[loadedCount++] = readStep(json);
}

BattleRepelData* BattleRepelTool::getNextRepel() {
    if (history->battleType == kRoomBattle && repelIndex >= loadedCount) return nullptr;
    const auto found = records.find(repelIndex);
    return found == records.end() ? nullptr : &found->second;
}

void BattleRepelTool::resetRepelIndex() {
    repelIndex = 0;
    loadedCount = 0;
}

int BattleRepelTool::getFirstRandom() {
    for (const auto& [key, step] : records) {
        // In a weather step curActorId is the weather, and a round's start leaves it 0.
        if (step.state == BattleRepelData::kWeather || step.curActorId < 1) continue;
        const auto general = history->actorMap.find(step.curActorId - 1);
        if (general != history->actorMap.end() && general->second) return isFirstRandom = general->second->camp;
    }
    return isFirstRandom = 0;
}
