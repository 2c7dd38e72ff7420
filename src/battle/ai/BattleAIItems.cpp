// Candidates of items.
#include "battle/ai/BattleAI.h"

#include "battle/ai/Aiming.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"

using namespace aiming;

namespace {

// Builds a candidate for each comrade an item can be used on, from one standing cell.
// GenerateGoodGainList clears the list, offers the cells in reach and then the user's own cell,
// and CalcGoodSingleGain fills the single entry with what the item restores, adds and removes. The
// generals' HP and MP are not changed here.
enum { kRestoresAmounts = 1, kRestoresPercents = 2, kRestoresAll = 25 }; // GoodsItem::ueid

void restore(ActionSingleGain& entry, HistoryActor& target, const GoodsItem& good) {
    // What is missing caps the gain, so nobody is healed beyond his maximum.
    const int missingHp = maxHpOf(target) - target.GetCurHp();
    const int missingMp = maxMpOf(target) - target.GetCurMp();
    if (good.ueid == kRestoresAll) {
        entry.gain_hp = missingHp;
        entry.gain_mp = missingMp;
    } else if (good.ueid == kRestoresAmounts || good.ueid == kRestoresPercents) {
        const bool isPercent = good.ueid == kRestoresPercents;
        const int hp = isPercent ? percentOf(maxHpOf(target), good.seid[0]) : good.seid[0];
        const int mp = isPercent ? percentOf(maxMpOf(target), good.seid[1]) : good.seid[1];
        // The lessening comes before the cap: with 80 missing and a heal of 100 lessened to 90, he
        // gains 80. MP is capped but not lessened.
        entry.gain_hp = std::min(lessenedHeal(target, hp), missingHp);
        entry.gain_mp = std::min(mp, missingMp);
    }
}

// The effect names the range itself; it does not count from 1.
const RangeData& itemReachOf(HistoryActor& user) {
    constexpr int kThrowsItems = 705, kEightNeighbours = 1;
    const Params throws(user, kThrowsItems);
    return vxData->m_aAtkRange[throws ? throws[0] : kEightNeighbours];
}

} // namespace

EntryPtr CalcGoodSingleGain(HistoryActor*, HistoryActor* target, GoodsItem* good, ActionGain*) {
    auto entry = std::make_unique<ActionSingleGain>();
    entry->hitActor = target;
    entry->isGood = 1;
    entry->probability = 100;
    restore(*entry, *target, *good);
    // An item's effects are certain, so buffs and removed states are simply marked with 1.
    for (const auto& [buffId, _] : good->buff_id) entry->addBuff[buffId] = 1;
    for (const auto& [stateType, _] : good->recover_type) entry->eliminateBuff[stateType] = 1;
    showGains(*entry);
    return entry;
}

void BattleAI::GenerateGoodGainList(GoodsItem* good, int pointIndex) {
    ClearGainList();
    const std::optional<DPoint> move = movePoint(pointIndex);
    if (!move) return;
    const auto offer = [&](DPoint cell) {
        HistoryActor* target = comradeOn(cell, *actor);
        if (!target) return;
        ActionGain& gain = *gainList.emplace_back(newCandidate(*move, cell));
        gain.good = good;
        gain.singleGains.add(CalcGoodSingleGain(actor, target, good, &gain));
    };
    for (const DPoint cell : CellsAround(*move, itemReachOf(*actor))) offer(cell);
    // He may use the item on himself where he will stand, so the move cell is offered as well.
    offer(*move);
}
