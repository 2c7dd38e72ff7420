// Level, job and abilities of a general.
#include "data/ChessData.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"
#include "model/ActorBuff.h"
#include "model/GeneralLimits.h"
#include "model/History.h"
#include "model/HistoryActor.h"
#include "model/HistoryGoods.h"

namespace {

// Effects and states that raise an ability name it by a code.
// The states that raise or lower ability n have the effect type 31 + n.

int addPercent(int value, int percent) { return value + value * percent / 100; }

float grownOf(const GrownAbilityInfo& row, int kind) {
    switch (kind) {
    case kPower: return row.atk;
    case kIntelligence: return row.ints;
    case kDefence: return row.def;
    case kExplosion: return row.burst;
    case kFortune: return row.fortune;
    case kHpAbility: return row.hp_up;
    case kMpAbility: return row.mp_up;
    default: return 0;
    }
}

int evolvedOf(const NetHeroEvolution& row, int kind) {
    const int bonuses[kFiveAbilities] = {row.atk, row.ints, row.def, row.burst, row.fortune};
    return kind >= 0 && kind < kFiveAbilities ? bonuses[kind] : 0;
}

// A trained ability also grows by itself.
float trainedGrowth(int ability) {
    const IntMap& totals = vxData->m_mPowerGrown;
    if (totals.empty()) return 0;
    const auto& largest = *totals.rbegin();
    return static_cast<float>(ability > largest.first ? largest.second : totals[ability]) / 10000;
}

// Steps that abilities and maxima share. `percent` holds what is not the effects' own.
int withBonuses(const HistoryActor& general, int n, int value, int percent) {
    value = addPercent(value, general.effectPercent[n] + general.scriptPercent[n] + percent);
    return value + general.effectFlat[n] + general.scriptFlat[n] + general.effectTenths[n] / 10 +
           general.extraGrowth[n] * (general.level - 1) / 100;
}

int maximumOf(HistoryActor& general, int n) {
    const int base = n == kHpAbility ? general.baseHp : general.baseMp;
    const int grown = static_cast<int>(general.getGrownValue(n) * static_cast<float>(general.level - 1));
    return std::max(withBonuses(general, n, base + grown + general.equipBonus[n], 0), n == kHpAbility ? 1 : 0);
}

void settle(int& current, int maximum, bool refill) {
    if (refill || current > maximum) current = maximum;
}

} // namespace

// --- level and job ---------------------------------------------------------

void HistoryActor::battleUpdateExp(int gained) {
    const int cap = grade * kLevelsOfGrade;
    if (gained == 0 || level > cap) return;
    const int heroId = actorId + 1;
    const int highest = vxData->getMaxHeroLv(heroId);
    const int start = level;
    exp += gained;
    while (level < highest) {
        const int need = vxData->getHeroGeneraExpData(heroId, level).exp;
        if (need <= 0 || exp < need) break;
        if (level == cap) {
            exp = need; // waits for the next grade
            break;
        }
        exp -= need;
        ++level;
    }
    if (level >= highest) exp = 0;
    if (level == start) return;

    const int hp = curHp, mp = curMp;
    InitFiveBaseAbility();
    UpdataGoodEffect(1);
    SetCurHp(hp, 0);
    SetCurMp(mp, 0);
    UpdateSkills(0);
}

void HistoryActor::setJobId(int job) {
    // Who has no picture of his own is drawn as his job.
    if (imageFight && imageFight == vxData->m_pJobImgIds[jobId]) imageFight = vxData->m_pJobImgIds[job];
    jobId = job;
    const OccupationAttr* row = vxData->m_mOccupationAttr[job];
    if (row) baseSpeed = row->spe;
}

void HistoryActor::updateJobId(int stage) {
    const ActorAttr* hero = vxData->m_mDicHero[actorId];
    const OccupationAttr* job = hero ? vxData->m_mOccupationAttr[hero->job] : nullptr;
    if (job && job->jobClass) setJobId(job->jobClass->jobid + std::min<int>(stage, job->jobClass->cval) - 1);
}

OccupationType* HistoryActor::getOccupationType() {
    const OccupationAttr* job = vxData->m_mOccupationAttr[jobId];
    return job ? job->jobClass : nullptr;
}

int HistoryActor::GetActorInitialJob() {
    const OccupationType* jobClass = getOccupationType();
    return jobClass ? jobClass->jobid : jobId;
}

int HistoryActor::getActorJobType() {
    const OccupationType* job = getOccupationType();
    return job ? job->job_type : 0;
}

int HistoryActor::getJobHitEffectId() {
    for (const int effect : {kSpreadingBlow, kWiderBlow})
        if (isHadSpecial(effect)) return getSpecialInt(effect);
    return 1;
}

int HistoryActor::GetActorJobImgId() {
    const ActorAttr* hero = vxData->m_mDicHero[actorId];
    return hero ? hero->job_img : 1;
}

int HistoryActor::getActorCost() {
    const ActorAttr* hero = vxData->m_mDicHero[actorId];
    return (hero ? hero->cost : 0) + gradeCost(grade);
}

// --- own abilities ---------------------------------------------------------

int HistoryActor::GetAllBaseAbility(int ability) {
    const int bases[kFiveAbilities] = {basePower, baseIntelligence, baseDefence, baseExplosion, baseFortune};
    return ability >= 0 && ability < kFiveAbilities ? bases[ability] + trainingBooks[ability] : 0;
}

int HistoryActor::GetRealBaseFiveAbility(int ability) { return GetAllBaseAbility(ability) / 2; }

float HistoryActor::getGrownValue(int kind) {
    const ActorAttr* hero = vxData->m_mDicHero[actorId];
    const OccupationType* job = getOccupationType();
    const GrownAbilityInfo* row = hero && job ? vxData->m_mHeroGrown[hero->qid][job->cid] : nullptr;
    const float grown = row ? grownOf(*row, kind) : 0;
    return kind >= 0 && kind < kFiveAbilities ? grown + trainedGrowth(GetAllBaseAbility(kind)) : grown;
}

int HistoryActor::getPracGrown(int ability, int kind) {
    const auto found = practiceGrowth.find(ability);
    return found == practiceGrowth.end() ? 0 : valueOf(found->second, kind);
}

void HistoryActor::setPracGrown(int ability, int kind, int value) { practiceGrowth[ability][kind] = value; }

int HistoryActor::getActorSelfAbility(int kind) {
    const int current[kFiveAbilities] = {curPower, curIntelligence, curDefence, curExplosion, curFortune};
    if (kind < 0 || kind >= kFiveAbilities) return 0;
    const OccupationType* job = getOccupationType();
    const NetHeroEvolution* row = job ? vxData->m_mHeroEvolution[job->evolution_type][actorStrengLv] : nullptr;
    return current[kind] + (row ? evolvedOf(*row, kind) : 0);
}

void HistoryActor::InitFiveBaseAbility() {
    int* const current[kFiveAbilities] = {&curPower, &curIntelligence, &curDefence, &curExplosion, &curFortune};
    for (int n = 0; n < kFiveAbilities; ++n)
        *current[n] = GetRealBaseFiveAbility(n) + static_cast<int>(getGrownValue(n) * static_cast<float>(level - 1));
}

void HistoryActor::InitAbility() {
    if (const ActorAttr* hero = vxData->m_mDicHero[actorId]) {
        basePower = hero->atk;
        baseDefence = hero->def;
        baseIntelligence = hero->ints;
        baseExplosion = hero->burst;
        baseFortune = hero->fortune;
        baseHp = hero->hp;
        baseMp = hero->mp;
    }
    if (const OccupationAttr* job = vxData->m_mOccupationAttr[jobId]) baseSpeed = job->spe;
    InitFiveBaseAbility();
    resetHpOrMp(3, true);
}

void HistoryActor::InitFiveAllAbility() {
    InitFiveBaseAbility();
    resetHpOrMp(3, false);
}

// --- HP, MP, move points ---------------------------------------------------

void HistoryActor::InitHPAndMPAbility() { resetHpOrMp(3, true); }

void HistoryActor::setDynamicTotalHpOrMp(int) { resetHpOrMp(3, false); }

void HistoryActor::resetHpOrMp(int which, bool refill) {
    if (which & 1) {
        maxHp = maximumOf(*this, kHpAbility);
        settle(curHp, getTotalAbility(kTotalHp), refill);
    }
    if (which & 2) {
        maxMp = maximumOf(*this, kMpAbility);
        settle(curMp, getTotalAbility(kTotalMp), refill);
    }
}

int HistoryActor::getTotalAbility(int kind) {
    if (kind == 1) return pvpHp > 0 ? pvpHp : maxHp;
    if (kind == 2) return pvpMp > 0 ? pvpMp : maxMp;
    return kind == 3 ? GetActorSpeed(1) : 0;
}

int HistoryActor::GetActorSpeed(int mode) {
    int speed =
        addPercent(baseSpeed + equipBonus[kMoveAbility], effectPercent[kMoveAbility]) + effectFlat[kMoveAbility];
    if (const OccupationType* job = getOccupationType())
        speed += vxData->m_mWeatherMoveDown[history->getCurAir()][job->cid];
    if (mode == 1) speed += getBuffEffectNum(kAbilityStates + kMoveAbility, 0);
    return std::max(speed, 0);
}

// --- what counts in battle -------------------------------------------------

int HistoryActor::getRealAbility(int ability, bool states, bool, int terrain, int, int, bool, bool) {
    if (ability == kMoveAbility) return GetActorSpeed(states ? 1 : 2);
    if (ability == kHpAbility || ability == kMpAbility) return getTotalAbility(ability - kMoveAbility);
    if (ability < 0 || ability >= kFiveAbilities) return 0;
    int value = getRealBaseAbility(ability);
    if (states) value = addPercent(value, getBuffEffectNum(kAbilityStates + ability, 0));
    if (terrain >= 0) value = value * getLandAbilityGain(terrain) / 100;
    if (controlRounds > 0 && controlPercent > 0) value = value * controlPercent / 100;
    return std::max(value, 0);
}

int HistoryActor::getRealBaseAbility(int ability) {
    if (ability < 0 || ability >= kFiveAbilities)
        return getRealAbility(ability, false, false, -1, -1, -1, false, false);
    return withBonuses(*this, ability, getActorSelfAbility(ability) + equipBonus[ability],
                       getPvpAdditionByType(ability));
}

int HistoryActor::getAbilityType(int code) {
    return code > kPowerCode && code <= kPowerCode + kMpAbility ? code - kPowerCode : 0;
}

int HistoryActor::getLandAbilityGain(int terrain) {
    const int percent = vxData->m_ppJobTerrain[jobId][terrain];
    return percent ? percent : 100;
}

// --- bonuses ---------------------------------------------------------------

void HistoryActor::setSeidAddAbility(int ability, int delta, int mode) {
    if (ability < 0 || ability > kMpAbility) return;
    if (mode == 1) effectFlat[ability] += delta;
    if (mode == 2) effectPercent[ability] += delta;
}

void HistoryActor::setSeidAddThouAbility(int ability, int delta, int mode) {
    if (ability >= 0 && ability <= kMpAbility && mode == 1) effectTenths[ability] += delta;
}

void HistoryActor::addExtraGrowEffect(int code, int value) {
    if (code == kAllFiveCode) {
        for (int n = 0; n < kFiveAbilities; ++n) extraGrowth[n] += value;
        return;
    }
    const int ability = code - kPowerCode;
    if (ability < 0 || ability > kMpAbility || ability == kMoveAbility) return;
    extraGrowth[ability] += value;
    if (ability > kMoveAbility) resetHpOrMp(ability - kMoveAbility, true);
}

void HistoryActor::scriptAddAbility(std::map<int, int> abilities, int type, bool) {
    // Scripts leave the move points out.
    constexpr int kStores[] = {kPower, kIntelligence, kDefence, kExplosion, kFortune, kHpAbility, kMpAbility};
    for (const auto& [position, value] : abilities) {
        if (position < 0 || position >= static_cast<int>(std::size(kStores))) continue;
        const int ability = kStores[position];
        if (type == 1) scriptPercent[ability] += value;
        if (type == 2) scriptFlat[ability] += value;
        if (ability > kMoveAbility) resetHpOrMp(ability - kMoveAbility, true);
    }
}

void HistoryActor::AddGoodAttr(HistoryGoods* item) {
    equipBonus[kPower] += item->GetGoodsAtk();
    equipBonus[kIntelligence] += item->GetGoodsInts();
    equipBonus[kDefence] += item->GetGoodsDef();
    equipBonus[kExplosion] += item->GetGoodsBurst();
    equipBonus[kFortune] += item->GetGoodsFortune();
    equipBonus[kHpAbility] += item->GetGoodsHp();
    equipBonus[kMpAbility] += item->GetGoodsMp();
    resetHpOrMp(3, true);
}
