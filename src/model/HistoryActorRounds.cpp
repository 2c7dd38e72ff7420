// What happens to a general when a round begins: his shields, his states, and what he
// brings to those around him.
#include "battle/BattleActor.h"
#include "battle/BattleControler.h"
#include "battle/BattleRepelRecord.h"
#include "data/ChessData.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryActorHooks.h"

namespace {

using Ids = HistoryActor::Ids;

constexpr int kShieldsBroken = 862; // mark: the next shield fails
constexpr int kChargeSlot = 16;
constexpr int kRipeningSlot = 27;
constexpr int kEndsRipening = 152;  // buff
constexpr int kChargeBuff = 139;

bool takesShield(HistoryActor& general) {
    const auto broken = general.seidCounters.find(kShieldsBroken);
    if (broken == general.seidCounters.end() || !broken->second) return true;
    broken->second = 0;
    return false;
}

// --- shields and counters --------------------------------------------------

void shieldOfHp(HistoryActor& general) {
    if (general.isHadSpecial(794) && takesShield(general)) general.setDefShield(general.GetCurHp() * general.getSpecialInt(794) / 100);
}

void shieldOfMp(HistoryActor& general) {
    if (!general.isHadSpecial(1095) || !takesShield(general)) return;
    general.setDefShield(general.GetCurMp() * general.getSpecialInt(1095) / 100);
    general.seidCounters[1095] = general.getDefShield();
}

void statesForNeighbours(HistoryActor& general) {
    if (!general.isHadSpecial(1371)) return;
    const IntMap p = general.getSpecialMap(1371);
    const size_t around = general.getNearActor(p[0] - 1, true).size() + general.getNearActor(p[0] - 1, false).size();
    const int stacks = p[2] ? static_cast<int>(around) / p[2] : 0;
    if (stacks > 0) general.updateActorBuff({{p[1], stacks}}, nullptr, nullptr, false);
}

void shieldOfStacks(HistoryActor& general) {
    if (!general.isHadSpecial(1370)) return;
    const IntMap p = general.getSpecialMap(1370);
    general.setDefShield(general.getDefShield() + p[1] * general.getBuffAddNum(p[0]) * general.getTotalAbility(1) / 100);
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

bool joinsPincer(const HistoryActor& general) {
    constexpr int kFirstPartner = 3;
    const Ids pincer = BattleControler::getPincerMap();
    return std::any_of(pincer.lower_bound(kFirstPartner), pincer.end(), [&](const auto& partner) { return partner.second == general.actorId + 1; });
}

void gatherByStanding(HistoryActor& general) {
    if (!general.isHadSpecial(1080) || joinsPincer(general) || !stoodStill(general)) return;
    const IntMap p = general.getSpecialMap(1080);
    const auto [gathered, isNew] = general.seidCounters.try_emplace(1080, p[0]);
    if (!isNew) gathered->second = std::min(p[1], gathered->second + p[0]);
}

void shieldOfAbility(HistoryActor& general) {
    if (!general.isHadSpecial(1085)) return;
    const IntMap p = general.getSpecialMap(1085);
    general.setDefShield(abilityByCode(general, p[0]) * p[1] / 100);
}

void markRound(HistoryActor& general) {
    if (general.isHadSpecial(799)) general.seidHitRecords[799] = {{0, history->GetCurRound()}, {1, 1}};
}

void shieldWhenWeak(HistoryActor& general) {
    if (!general.isHadSpecial(879) || !takesShield(general)) return;
    const IntMap p = general.getSpecialMap(879);
    const int maxHp = std::max(general.getTotalAbility(1), 1);
    if (general.GetCurHp() * 100 / maxHp < p[0]) general.setDefShield(maxHp * p[1] / 100);
}

void shieldOfMaxHp(HistoryActor& general) {
    if (general.isHadSpecial(774) && takesShield(general)) general.setDefShield(general.getSpecialInt(774) * general.getTotalAbility(1) / 100);
}

void shieldWhenBare(HistoryActor& general) {
    if (!general.isHadSpecial(2043) || general.getDefShield() != 0 || !takesShield(general)) return;
    const IntMap p = general.getSpecialMap(2043);
    general.setDefShield(abilityByCode(general, p[0]) * p[1] / 100);
}

void charge(HistoryActor& general) {
    if (!general.isHadSpecial(877)) return;
    const auto state = general.seidStates.find(kChargeSlot);
    if (state == general.seidStates.end()) return;
    const auto charges = state->second.find(1);
    if (charges != state->second.end() && charges->second > 0 && charges->second < general.getSpecialInt(877)) ++charges->second;
}

// --- states ----------------------------------------------------------------

// What the round start gives him (buff id to stacks) and takes from him (slot to stacks).
struct RoundChange {
    Ids gained;
    Ids cancelled;
};

// Each group names a slot and a chance; the class of the effect itself means all of them.
bool cleanse(HistoryActor& general, Ids& cancelled) {
    const IntMap p = general.getSpecialMap(115);
    const SeidType* rules = vxData->m_mSeidType[115];
    bool cleansesAll = false;
    for (int group = 0; group < static_cast<int>(p.size()) && !cleansesAll; group += groupWidthOf(115)) {
        cleansesAll = rules && p[group] == rules->seidClass;
        if (!cleansesAll && rand() % 100 < p[group + 1]) ++cancelled[p[group]];
    }
    if (general.isHadSpecial(1096)) countCleansing(general, static_cast<int>(cancelled.size()));
    return cleansesAll;
}

// Luck lets good states last and bad ones pass.
bool lastsOn(const BuffElem& row, int luck) {
    const int chance = row.effect_type == 0 ? luck / 2 : 100 - luck / 2;
    return row.is_random && rand() % 100 < chance;
}

void endRipening(HistoryActor& general) {
    ActorBuff* ripening = general.getBuffElem(kRipeningSlot);
    if (!ripening) return;
    ripening->stacks = 0;
    ripening->rounds = 1;
}

void tick(HistoryActor& general, int slot, ActorBuff& buff, bool cleansed, int luck) {
    if (cleansed && buff.row->effect_type == 0) {
        buff.rounds = buff.stacks = 0;
    } else {
        --buff.rounds;
        if (buff.rounds <= 0 && lastsOn(*buff.row, luck)) buff.rounds = 1;
        if (slot == kChargeSlot) buff.rounds = std::min(buff.rounds, 0);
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

void gainByChance(HistoryActor& general, Ids& gained) {
    if (!general.isHadSpecial(121)) return;
    const IntMap p = general.getSpecialMap(121);
    for (int group = 0; group < static_cast<int>(p.size()); group += groupWidthOf(121))
        if (rand() % 100 < p[group + 1]) ++gained[p[group]];
}

void gainOnce(HistoryActor& general, Ids& gained) {
    if (general.isHadSpecial(877)) {
        general.seidStates[kChargeSlot].clear();
        ++gained[kChargeBuff];
    }
    if (history->GetCurRound() != 1 || !general.isHadSpecial(1329)) return;
    const IntMap p = general.getSpecialMap(1329);
    gained[p[0]] += p[1];
}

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
    for (const auto& [slot, count] : counts[cancelled]) change.cancelled[slot] += count;
}

// --- for others ------------------------------------------------------------

std::vector<HistoryActor*> sideAsListed(int camp) {
    std::vector<HistoryActor*> pool;
    if (camp == 2) return {history->enemyBattleActors, history->enemyBattleActors + history->enemyBattleCount};
    pool.assign(history->ownBattleActors, history->ownBattleActors + history->ownBattleCount);
    pool.insert(pool.end(), history->friendBattleActors, history->friendBattleActors + history->friendBattleCount);
    return pool;
}

// Two at a time, each round on from where the last one ended.
std::map<int, HistoryActor*> nextTwo(HistoryActor& general) {
    constexpr size_t kChosen = 2;
    const std::vector<HistoryActor*> pool = sideAsListed(general.camp);
    int& cursor = general.effectCursors[615];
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

void shareStates(HistoryActor& general) {
    if (!general.isHadSpecial(615)) return;
    const std::map<int, HistoryActor*> chosen = nextTwo(general);
    if (chosen.empty()) return;
    const IntMap p = general.getSpecialMap(615);
    const int width = groupWidthOf(615);
    for (int group = 0; group < static_cast<int>(p.size()); group += width) {
        Ids states;
        for (int i = group; i < group + width; ++i)
            if (p[i]) states[p[i]] = 1;
        for (const auto& [id, other] : chosen) {
            other->updateActorBuff(states, nullptr, nullptr, false);
            if (!states.empty() && history->battleRecordOn) BattleRepelRecord::getInstance()->saveStartRoundRecord(id + 1, states, {});
        }
        ++general.effectCursors[615];
    }
}

void weakenNearest(HistoryActor& general) {
    if (!general.isHadSpecial(864)) return;
    HistoryActor* nearest = nullptr;
    int shortest = 0;
    for (HistoryActor* other : generalsOnField(opponentsOfCamp(general.camp))) {
        const int distance = std::abs(other->cellX - general.cellX) + std::abs(other->cellY - general.cellY);
        if (nearest && distance >= shortest) continue;
        nearest = other;
        shortest = distance;
    }
    if (!nearest) return;
    const IntMap p = general.getSpecialMap(864);
    Ids states;
    for (int i = 1; i < static_cast<int>(p.size()); i += groupWidthOf(864)) states[p[i]] = 1;
    nearest->updateActorBuff(states, nullptr, nullptr, false);
    nearest->seidCounters[864] = 1;
}

} // namespace

void HistoryActor::updateRoundState() {
    battleState = 0;
    set_action_finished(0);
    extraActionUsed = shareCount = postActionMove = 0;
    if (isHadSpecial(659)) seidCounters[659] = 0;
    if (isHadSpecial(790) || isHadSpecial(832)) seidUseCount = 0;

    shieldOfHp(*this);
    shieldOfMp(*this);
    seidCounters.erase(2037);
    statesForNeighbours(*this);
    shieldOfStacks(*this);
    gatherByStanding(*this);
    shieldOfAbility(*this);
    markRound(*this);
    shieldWhenWeak(*this);
    shieldOfMaxHp(*this);
    shieldWhenBare(*this);
    charge(*this);
    for (const int counter : {912, 906})
        if (isHadSpecial(counter)) seidCounters[counter] = 0;
    if (!isHadSpecial(1100)) return;
    roundBossSkills.clear();
    getBossSkillByType(1100);
}

void HistoryActor::RoundStartUpdataBuff() {
    RoundChange change;
    const bool cleansed = isHadSpecial(115) && cleanse(*this, change.cancelled);
    tickAll(*this, cleansed);
    gainByChance(*this, change.gained);
    gainAlone(*this, change.gained);
    gainAmongOpponents(*this, change.gained);
    gainOnce(*this, change.gained);
    gainFromTerrain(*this, change.gained);
    changeFromAuras(*this, change);
    shareStates(*this);
    weakenNearest(*this);
    updateActorBuff(change.gained, nullptr, nullptr, false);
    CancleActorDebuff(change.cancelled);
    if (!change.gained.empty() && history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveStartRoundRecord(actorId + 1, change.gained, change.cancelled);
}
