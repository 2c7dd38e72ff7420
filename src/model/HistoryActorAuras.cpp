// Auras: effects that reach the cells around their holder.
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"

namespace {

bool reaches(const HistoryActor& holder, const HistoryActor::RangeEffect& aura, int x, int y) {
    return rangeHolds(aura.area - 1, x - holder.cellX, y - holder.cellY) &&
           (aura.rate >= 100 || rand() % 100 < aura.rate);
}

int largestAura(Side side, int x, int y) {
    int largest = 0;
    for (const HistoryActor* holder : generalsOnField(side))
        for (const auto& [type, auras] : holder->rangeEffects)
            for (const auto& aura : auras)
                if (reaches(*holder, aura, x, y)) largest = std::max(largest, aura.value);
    return largest;
}

} // namespace

std::map<int, int> HistoryActor::getTotalRangeEffectDataList(int type, bool, int x, int y) {
    Ids values;
    int place = 0;
    const auto auras = rangeEffects.find(type);
    if (auras == rangeEffects.end()) return values;
    for (const RangeEffect& aura : auras->second)
        if (reaches(*this, aura, x, y)) values[place++] = aura.value;
    return values;
}

int HistoryActor::getTotalRangeEffectTotalNum(int type, bool flag, int x, int y) {
    int sum = 0;
    for (const auto& [_, value] : getTotalRangeEffectDataList(type, flag, x, y)) sum += value;
    return sum;
}

std::pair<int, int> HistoryActor::GetRangeBuffEffect(int type, bool same, bool flag) {
    int sum = 0;
    forEachGeneral(same ? sideOfCamp(camp) : opponentsOfCamp(camp), [&](HistoryActor* holder) {
        if (holder->hidden == 0 && !holder->rangeEffects.empty())
            sum += holder->getTotalRangeEffectTotalNum(type, flag, cellX, cellY);
    });
    return {sum, 0};
}

std::map<int, int> HistoryActor::getRangeBuffActorAndNum(int type, bool same) {
    for (HistoryActor* holder : generalsOnField(same ? sideOfCamp(camp) : opponentsOfCamp(camp)))
        if (const int sum = holder->getTotalRangeEffectTotalNum(type, true, cellX, cellY))
            return {{0, holder->actorId + 1}, {1, sum}};
    return {{0, 0}, {1, 0}};
}

int HistoryActor::getEnemyRangeEffect(int type, bool flag) {
    int largest = 0;
    for (HistoryActor* holder : generalsOnField(opponentsOfCamp(camp)))
        largest = std::max(largest, holder->getTotalRangeEffectTotalNum(type, flag, cellX, cellY));
    return largest;
}

std::vector<int> HistoryActor::getRangeEffectListForMaxActor() {
    return {largestAura(opponentsOfCamp(camp), cellX, cellY), largestAura(sideOfCamp(camp), cellX, cellY)};
}

std::map<int, std::map<int, int>> HistoryActor::getRangeAddBuffIdList(int x, int y) {
    enum { gained, cancelled };
    IdGroups counts;
    for (HistoryActor* holder : generalsOnField(sideOfCamp(camp))) {
        for (const auto& [_, value] : holder->getTotalRangeEffectDataList(kStateAura, true, x, y))
            ++counts[cancelled][value];
        for (const auto& [_, buffId] : holder->getTotalRangeEffectDataList(kHelpfulAura, true, x, y)) {
            const BuffElem* row = vxData->m_mBuffElem[buffId];
            if (row && row->effect_type) ++counts[gained][buffId];
        }
    }
    return counts;
}
