/*
 * Works out single figures of a general from his own records, the data tables and the map. The HP
 * shares rest on maxHpOf, and the reads of counters and gathered effects rest on valueAt. Most
 * gaps in the data come back as a neutral 0, -1 or null, which callers can test instead of
 * checking the tables themselves.
 */
#include "battle/rules/Figures.h"

#include "battle/rules/Arithmetic.h"
#include "battle/rules/Params.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

int maxHpOf(HistoryActor& general) { return general.getTotalAbility(kTotalHp); }

int maxMpOf(HistoryActor& general) { return general.getTotalAbility(kTotalMp); }

int hpPercent(HistoryActor& general) {
    const int maxHp = maxHpOf(general);
    // Widened first, because HP times 100 would overflow an int above about 21 million.
    return maxHp ? static_cast<int>(int64_t{general.GetCurHp()} * 100 / maxHp) : 0;
}

int lostHpPercent(HistoryActor& general) {
    const int maxHp = maxHpOf(general);
    // Cut on its own, so the two shares need not make 100: with 199 of 200 HP, hpPercent gives 99
    // and this gives 0.
    return maxHp ? static_cast<int>(int64_t{maxHp - general.GetCurHp()} * 100 / maxHp) : 0;
}

float exactHpPercent(HistoryActor& general) {
    return static_cast<float>(general.GetCurHp() * 100.0 / maxHpOf(general));
}

int lessenedHeal(HistoryActor& general, int heal) {
    const Params cut(general, kLessHealing);
    // The parameter is the percent lost: 30 leaves 70 percent of the heal.
    return cut ? scaledInDouble(heal, 100 - cut[0]) : heal;
}

int plainAbility(HistoryActor& general, int ability) {
    // The first and third -1 stand where castingIntelligence passes a terrain and an opponent.
    return general.getRealAbility(ability, true, true, -1, -1, -1, false, false);
}

int figureByCode(HistoryActor& general, int code) {
    if (code == kHpCode) return maxHpOf(general);
    if (code == kMpCode) return maxMpOf(general);
    return plainAbility(general, general.getAbilityType(code));
}

int classOf(HistoryActor& general) {
    const OccupationType* jobClass = general.getOccupationType();
    return jobClass ? jobClass->cid : 0;
}

HistoryGoods* itemIn(const HistoryActor& general, int slot) {
    const auto worn = general.equipSlots.find(slot);
    // A slot can be present and still hold null or something that is not goods; both count as
    // empty.
    return worn != general.equipSlots.end() && worn->second && worn->second->isGoods() ? worn->second : nullptr;
}

int terrainAt(int x, int y) { return isOnMap(x, y) ? history->terrainGrid[y][x] : -1; }

int terrainUnder(const HistoryActor& general) { return terrainAt(general.cellX, general.cellY); }

int terrainAptitude(const HistoryActor& general) {
    // The general must be on the map, since the -1 for a cell outside it would be used as an
    // index.
    return vxData->m_ppJobTerrain[general.jobId][terrainUnder(general)];
}

int valueAt(const std::map<int, int>& values, int key) {
    const auto found = values.find(key);
    return found == values.end() ? 0 : found->second;
}

int valueAt(const std::map<int, std::map<int, int>>& records, int key, int place) {
    const auto found = records.find(key);
    return found == records.end() ? 0 : valueAt(found->second, place);
}

int counterOf(const HistoryActor& general, int effect) { return valueAt(general.seidCounters, effect); }

int momentumOf(const HistoryActor& general) {
    constexpr int kStacks = 2, kPerStack = 3;
    // 3 stacks of 5 give 15; if either record is missing the product is 0.
    return valueAt(general.roundSeidRecords, kMomentum, kStacks) *
           valueAt(general.roundSeidRecords, kMomentum, kPerStack);
}

int stateTypeOf(int buffId) {
    const BuffElem* buff = vxData->m_mBuffElem[buffId];
    const Seid* effect = buff ? vxData->m_mSeid[buff->seid] : nullptr;
    return effect ? effect->type : 0;
}
