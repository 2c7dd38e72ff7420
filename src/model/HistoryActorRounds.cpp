// What happens to a general when a round begins: his shields, his states, and what he
// brings to those around him.
#include "battle/flow/BattleControler.h"
#include "battle/records/BattleRepelRecord.h"
#include "battle/rules/Figures.h"
#include "battle/view/BattleActor.h"
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryActorHooks.h"

namespace {

using Ids = HistoryActor::Ids;

constexpr int kEndsRipening = 152; // buff

bool takesShield(HistoryActor& general) {
    const auto broken = general.seidCounters.find(kShieldsBroken);
    if (broken == general.seidCounters.end() || !broken->second) return true;
    broken->second = 0;
    return false;
}

// --- shields and counters --------------------------------------------------

void shieldOfHp(HistoryActor& general, const IntMap& p) {
    if (takesShield(general)) general.setDefShield(general.GetCurHp() * p[0] / 100);
}

void shieldOfMp(HistoryActor& general, const IntMap& p) {
    if (!takesShield(general)) return;
    general.setDefShield(general.GetCurMp() * p[0] / 100);
    general.seidCounters[kShieldOfMp] = general.getDefShield();
}

void stateByNeighbours(HistoryActor& general, const IntMap& p) {
    const size_t around = general.getNearActor(p[0] - 1, true).size() + general.getNearActor(p[0] - 1, false).size();
    const int stacks = p[2] ? static_cast<int>(around) / p[2] : 0;
    general.updateActorBuff({{p[1], stacks}}, nullptr, nullptr, false);
}

void shieldOfStacks(HistoryActor& general, const IntMap& p) {
    general.setDefShield(general.getDefShield() +
                         p[1] * general.getBuffAddNum(p[0]) * general.getTotalAbility(kTotalHp) / 100);
}

// Whether he has stayed where he was: there is no move, or one of no steps to his cell.
bool stoodStill(const HistoryActor& general) {
    if (!BattleActor::moveList) return true;
    for (int i = 0; i < BattleActor::moveList->size(); ++i) {
        const MovePath* way = BattleActor::moveList->elementAt(i);
        if (way->x == general.cellX && way->y == general.cellY && way->path.size() == 0) return true;
    }
    return false;
}

void gatherByStanding(HistoryActor& general, const IntMap& p) {
    if (BattleControler::joinsPincer(&general) || !stoodStill(general)) return;
    const auto [gathered, isNew] = general.seidCounters.try_emplace(kStandsStill, p[0]);
    if (!isNew) gathered->second = std::min(p[1], gathered->second + p[0]);
}

void shieldOfAbility(HistoryActor& general, const IntMap& p) {
    general.setDefShield(abilityByCode(general, p[0]) * p[1] / 100);
}

void markRound(HistoryActor& general, const IntMap&) {
    general.seidHitRecords[kMarksRound] = {{0, history->GetCurRound()}, {1, 1}};
}

void shieldWhenWeak(HistoryActor& general, const IntMap& p) {
    const int maxHp = std::max(general.getTotalAbility(kTotalHp), 1);
    if (takesShield(general) && general.GetCurHp() * 100 / maxHp < p[0]) general.setDefShield(maxHp * p[1] / 100);
}

void shieldOfMaxHp(HistoryActor& general, const IntMap& p) {
    if (takesShield(general)) general.setDefShield(p[0] * general.getTotalAbility(kTotalHp) / 100);
}

void shieldWhenBare(HistoryActor& general, const IntMap& p) {
    if (general.getDefShield() == 0 && takesShield(general)) shieldOfAbility(general, p);
}

void charge(HistoryActor& general, const IntMap& p) {
    const auto state = general.seidStates.find(kChargeState);
    if (state == general.seidStates.end()) return;
    const auto charges = state->second.find(1);
    if (charges != state->second.end() && charges->second > 0 && charges->second < p[0]) ++charges->second;
}

template <int effect>
void resetCounter(HistoryActor& general, const IntMap&) {
    general.seidCounters[effect] = 0;
}

void chooseBossSkills(HistoryActor& general, const IntMap&) {
    general.roundBossSkills.clear();
    general.getBossSkillByType(kBossSkills);
}

// In this order.
constexpr EffectHook kNewRound[] = {
    {659, resetCounter<659>},  {794, shieldOfHp},        {kShieldOfMp, shieldOfMp},
    {1371, stateByNeighbours}, {1370, shieldOfStacks},   {kStandsStill, gatherByStanding},
    {1085, shieldOfAbility},   {kMarksRound, markRound}, {879, shieldWhenWeak},
    {774, shieldOfMaxHp},      {2043, shieldWhenBare},   {kCharges, charge},
    {912, resetCounter<912>},  {906, resetCounter<906>}, {kBossSkills, chooseBossSkills},
};

// --- states ----------------------------------------------------------------

// What the round start gives him (buff id to stacks) and takes from him (slot to stacks).
struct RoundChange {
    Ids gained;
    Ids cancelled;
};

// Each group names a slot and a chance; the class of the effect itself means all of them.
bool cleanse(HistoryActor& general, Ids& cancelled) {
    const IntMap p = general.getSpecialMap(kCleanses);
    const SeidType* rules = vxData->m_mSeidType[kCleanses];
    bool cleansesAll = false;
    for (int group = 0; group < static_cast<int>(p.size()) && !cleansesAll; group += groupWidthOf(kCleanses)) {
        cleansesAll = rules && p[group] == rules->seidClass;
        if (!cleansesAll && rand() % 100 < p[group + 1]) ++cancelled[p[group]];
    }
    countCleansing(general, static_cast<int>(cancelled.size()));
    return cleansesAll;
}

// Luck lets good states last and bad ones pass.
bool lastsOn(const BuffElem& row, int luck) {
    const int chance = row.effect_type == 0 ? luck / 2 : 100 - luck / 2;
    return row.is_random && rand() % 100 < chance;
}

void endRipening(HistoryActor& general) {
    ActorBuff* ripening = general.getBuffElem(kRipening);
    if (!ripening) return;
    ripening->stacks = 0;
    ripening->rounds = 1;
    ripening->state = ActorBuff::ended;
    general.UnLoadBuffExtraSeid(ripening->row->seid, true);
}

void tick(HistoryActor& general, int slot, ActorBuff& buff, bool cleansed, int luck) {
    if (cleansed && buff.row->effect_type == 0) {
        buff.rounds = buff.stacks = 0;
    } else {
        --buff.rounds;
        if (buff.rounds <= 0 && lastsOn(*buff.row, luck)) buff.rounds = 1;
        if (slot == kChargeState) buff.rounds = std::min(buff.rounds, 0);
        if (buff.buffId == kEndsRipening) endRipening(general);
        if (buff.rounds <= 0) {
            --buff.stacks;
            buff.rounds = buff.stacks > 0 ? buff.baseRounds : 0;
        }
    }
    if (buff.stacks > 0) {
        if (buff.row->is_play == 1) buff.state = ActorBuff::applied;
        return;
    }
    buff.state = ActorBuff::ended;
    general.UnLoadBuffExtraSeid(buff.row->seid, true);
}

void tickAll(HistoryActor& general, bool cleansed) {
    constexpr int kFortune = 4, kMostLuck = 110;
    const int luck = std::min(general.GetRealBaseFiveAbility(kFortune), kMostLuck);
    for (const auto& [slot, buff] : general.buffs)
        if (buff->stacks > 0) tick(general, slot, *buff, cleansed, luck);
}

// --- for the record --------------------------------------------------------

Ids stacksOf(const HistoryActor& general) {
    Ids stacks;
    for (const auto& [slot, buff] : general.buffs) stacks[slot] = std::max(buff->stacks, 0);
    return stacks;
}

// What he gains, and what he no longer has of the states that he had.
void record(const HistoryActor& general, const Ids& gained, const Ids& before) {
    if (!history->battleRecordOn) return;
    Ids harmful, helpful;
    for (const auto& [slot, stacks] : before) {
        const ActorBuff& buff = *general.buffs.at(slot);
        const int lost = stacks - std::max(buff.stacks, 0);
        if (lost > 0) (buff.row->effect_type == 0 ? harmful : helpful)[slot] = lost;
    }
    if (!gained.empty() || !harmful.empty() || !helpful.empty())
        BattleRepelRecord::getInstance()->saveStartRoundRecord(general.actorId + 1, gained, harmful, helpful);
}

// --- what a round brings ---------------------------------------------------

void gainByChance(HistoryActor&, const IntMap& p, Ids& gained) {
    for (int group = 0; group < static_cast<int>(p.size()); group += groupWidthOf(kGainsByChance))
        if (rand() % 100 < p[group + 1]) ++gained[p[group]];
}

void gainCharge(HistoryActor& general, const IntMap&, Ids& gained) {
    general.seidStates[kChargeState].clear();
    ++gained[kChargeBuff];
}

void gainAtFirst(HistoryActor&, const IntMap& p, Ids& gained) {
    if (history->GetCurRound() == 1) gained[p[0]] += p[1];
}

constexpr GainHook kRoundGains[] = {
    {kGainsByChance, gainByChance}, kGainAlone, kGainAmongOpponents, {kCharges, gainCharge}, {1329, gainAtFirst},
};

void gainFromTerrain(const HistoryActor& general, Ids& gained) {
    if (!isOnMap(general.cellX, general.cellY)) return;
    const LandformAttr* land = vxData->m_mLandformAttr[history->terrainGrid[general.cellY][general.cellX]];
    if (!land) return;
    for (const auto& [_, buffId] : land->buff)
        if (buffId) ++gained[buffId];
}

void changeFromAuras(HistoryActor& general, RoundChange& change) {
    enum { gained, cancelled };
    auto counts = general.getRangeAddBuffIdList(general.cellX, general.cellY);
    for (const auto& [buffId, count] : counts[gained]) change.gained[buffId] += count;
    for (const auto& [buffId, count] : counts[cancelled]) change.cancelled[stateTypeOf(buffId)] += count;
}

// --- for others ------------------------------------------------------------

std::vector<HistoryActor*> sideAsListed(int camp) {
    std::vector<HistoryActor*> pool;
    if (camp == kEnemyCamp) return {history->enemyBattleActors, history->enemyBattleActors + history->enemyBattleCount};
    pool.assign(history->ownBattleActors, history->ownBattleActors + history->ownBattleCount);
    pool.insert(pool.end(), history->friendBattleActors, history->friendBattleActors + history->friendBattleCount);
    return pool;
}

// Two at a time, each round on from where the last one ended.
std::map<int, HistoryActor*> nextTwo(HistoryActor& general) {
    constexpr size_t kChosen = 2;
    const std::vector<HistoryActor*> pool = sideAsListed(general.camp);
    int& cursor = general.effectCursors[kSharesStates];
    if (cursor >= static_cast<int>(pool.size())) cursor = 0;
    std::map<int, HistoryActor*> chosen;
    for (int walk = 0; walk < 3 && chosen.size() < kChosen; ++walk) {
        for (int i = cursor; i < static_cast<int>(pool.size()) && chosen.size() < kChosen; ++i) {
            cursor = i;
            HistoryActor* other = pool[static_cast<size_t>(i)];
            if (other && other->hidden == 0 && other->GetCurHp() > 0) chosen.emplace(other->actorId, other);
        }
        if (chosen.size() < kChosen) cursor = 0;
    }
    return chosen;
}

void shareStates(HistoryActor& general, const IntMap& p) {
    const std::map<int, HistoryActor*> chosen = nextTwo(general);
    if (chosen.empty()) return;
    const int width = groupWidthOf(kSharesStates);
    for (int group = 0; group < static_cast<int>(p.size()); group += width) {
        Ids states;
        for (int i = group; i < group + width; ++i)
            if (p[i]) states[p[i]] = 1;
        for (const auto& [id, other] : chosen) {
            other->updateActorBuff(states, nullptr, nullptr, false);
            if (!states.empty() && history->battleRecordOn)
                BattleRepelRecord::getInstance()->saveStartRoundRecord(id + 1, states, {});
        }
        ++general.effectCursors[kSharesStates];
    }
}

void weakenNearest(HistoryActor& general, const IntMap& p) {
    HistoryActor* nearest = nullptr;
    int shortest = 0;
    for (HistoryActor* other : generalsOnField(opponentsOfCamp(general.camp))) {
        const int distance = std::abs(other->cellX - general.cellX) + std::abs(other->cellY - general.cellY);
        if (nearest && distance >= shortest) continue;
        nearest = other;
        shortest = distance;
    }
    if (!nearest) return;
    Ids states;
    for (int i = 1; i < static_cast<int>(p.size()); i += groupWidthOf(kWeakensNearest)) states[p[i]] = 1;
    nearest->updateActorBuff(states, nullptr, nullptr, false);
    nearest->seidCounters[kWeakensNearest] = 1;
}

constexpr EffectHook kForOthers[] = {{kSharesStates, shareStates}, {kWeakensNearest, weakenNearest}};

} // namespace

void HistoryActor::updateRoundState() {
    battleState = 0;
    set_action_finished(0);
    extraActionUsed = shareCount = postActionMove = 0;
    constexpr int kEvades = 790, kLimited = 832;
    if (isHadSpecial(kEvades) || isHadSpecial(kLimited)) seidUseCount = 0;
    seidCounters.erase(kWalksAgain);
    runHooks(*this, std::begin(kNewRound), std::end(kNewRound));
}

void HistoryActor::RoundStartUpdataBuff() {
    RoundChange change;
    const bool cleansed = isHadSpecial(kCleanses) && cleanse(*this, change.cancelled);
    const Ids held = stacksOf(*this);
    tickAll(*this, cleansed);
    record(*this, {}, held); // apart from what he gains, which may be the same state anew
    runHooks(*this, std::begin(kRoundGains), std::end(kRoundGains), change.gained);
    gainFromTerrain(*this, change.gained);
    changeFromAuras(*this, change);
    runHooks(*this, std::begin(kForOthers), std::end(kForOthers));
    updateActorBuff(change.gained, nullptr, nullptr, false);
    const Ids heldWithGains = stacksOf(*this);
    CancleActorDebuff(change.cancelled);
    record(*this, change.gained, heldWithGains);
}
