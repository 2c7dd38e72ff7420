// Counts the player's feats in a battle.
#include "battle/rules/ActionGain.h"
#include "core/Lookup.h"
#include "data/ChessData.h"
#include "data/GameIds.h"
#include "model/AchievementTool.h"
#include "model/HistoryActor.h"

namespace {

// The achievements that battles feed.
enum Feat {
    fallsByWeapon = 2, // slots: who fell
    weaponStrikes,
    powerSkillHits,
    otherSkillHits,
    doubleCasts,
    criticalSkills,
    enemyMisses,
    cellsWalked,
    fallsOfTheBest, // slots: who fell
    doubleAttacks,
    criticalStrikes,
    followUps,
    quickVictories = 52,
    mostFallsByOwn,
    mostFallsByEnemy,
    missesInARow,
    defeatsByTime,
    unhurt, // slot 0: someone was hurt, 1: something happened
};

constexpr int kBestGrade = 5; // of generals
constexpr int kManyFallsByOwn = 10;
constexpr int kManyFallsByEnemy = 3;
constexpr int kManyMisses = 5;

int heroNumber(const HistoryActor* general) { return general->actorId + 1; }
bool isEnemy(const HistoryActor* general) { return general->camp == kEnemyCamp || general->controlRounds > 0; }
bool isBest(const HistoryActor* general) {
    const auto* row = vxData->m_mDicHero[general->actorId];
    return row && row->hero_grade == kBestGrade;
}

} // namespace

// What an action does to one general.
struct AchievementTool::Strike {
    const HistoryActor* actor;
    const SkillAttr* skill; // null for weapons and items
    const ActionSingleGain* gain;
    const HistoryActor* victim; // who takes it in the end

    bool missed() const { return gain->probability < 1; }
};

void AchievementTool::resetAchievementRecord() {
    openTypes.clear();
    for (int type = fallsByWeapon; type <= unhurt; ++type) {
        if (type > followUps && type < quickVictories) continue;
        const NetAchievement* claimed = vxData->m_mNetAchievement[type][getAchReceiveIndexByType(type)];
        if (!claimed || claimed->index < claimed->max_index) openTypes.insert(type);
    }
}

void AchievementTool::battleInitAchievementData() {
    loadAllowed = false;
    resetAchievementRecord();
    lastFallen.clear();
    battleCounters.clear();
    doubleHitActor = 0;
    lastActor = 0;
}

int AchievementTool::counted(int type, int slot) const {
    const auto slots = battleCounters.find(type);
    return slots == battleCounters.end() ? 0 : entryOf(slots->second, slot);
}

void AchievementTool::BattleAchievementData(ActionGain* gain, HistoryActor* actor) {
    if (openTypes.empty()) return;
    std::set<int> fallen;
    for (const auto& entry : gain->singleGains) {
        const ActionSingleGain* single = entry.get();
        if (!single || !single->hitActor) continue;
        const Strike strike{actor, gain->skill, single, single->shareActor ? single->shareActor : single->hitActor};
        if (single->hitActor->GetCurHp() + single->gain_hp < 1) {
            fallen.insert(heroNumber(strike.victim));
            countFall(strike);
        }
        const bool isOwnResult = single->isExtraGain && single->hitActor == actor; // what the action costs him
        if (actor->camp == kOwnCamp && !isOwnResult) countOwnStrike(strike);
        if (actor->camp == kOwnCamp && isOwnResult && single->gain_hp < 0) battleCounters[unhurt][0] = 1;
        if (actor->camp == kEnemyCamp) countEnemyStrike(strike);
    }
    if (actor->camp == kOwnCamp && (gain->selfHpLoss < 0 || gain->mpCost < 0)) battleCounters[unhurt][0] = 1;
    battleCounters[unhurt][1] = 1;

    const std::set<int> fallenNow = fallen;
    if (doubleHitActor != 0 && (doubleHitActor == lastActor || lastActor == 0)) {
        if (actor->camp == kOwnCamp) count(gain->skill ? doubleCasts : doubleAttacks);
        fallen.insert(lastFallen.begin(), lastFallen.end());
    }
    const int falls = static_cast<int>(fallen.size());
    if (actor->camp == kOwnCamp) battleCounters[mostFallsByOwn][0] = std::max(counted(mostFallsByOwn), falls);
    if (actor->camp == kEnemyCamp) battleCounters[mostFallsByEnemy][0] = std::max(counted(mostFallsByEnemy), falls);
    lastFallen = fallenNow;
    doubleHitActor = 0;
    lastActor = heroNumber(actor);
}

void AchievementTool::countFall(const Strike& strike) {
    if (strike.actor->camp != kOwnCamp || !isEnemy(strike.victim)) return;
    if (!strike.skill) battleCounters[fallsByWeapon][heroNumber(strike.victim)] = 1;
    if (isBest(strike.victim)) battleCounters[fallsOfTheBest][heroNumber(strike.victim)] = 1;
}

void AchievementTool::countOwnStrike(const Strike& strike) {
    if (strike.skill) {
        if (strike.skill->power > 0)
            count(powerSkillHits);
        else if (strike.skill->type > 0)
            count(otherSkillHits);
        if (strike.gain->skill_deadly_attack) count(criticalSkills);
        return;
    }
    count(weaponStrikes);
    if (strike.gain->deadly_attack) count(criticalStrikes);
    battleCounters[missesInARow][0] = strike.missed() ? std::min(counted(missesInARow) + 1, kManyMisses) : 0;
}

void AchievementTool::countEnemyStrike(const Strike& strike) {
    if (strike.missed()) count(enemyMisses);
    const bool isOwn = strike.victim->camp == kOwnCamp && strike.victim->controlRounds <= 0;
    if (isOwn && strike.gain->gain_hp < 0) battleCounters[unhurt][0] = 1;
}

std::map<int, int> AchievementTool::getBattleEndAchievementData(bool win) const {
    std::map<int, int> earned;
    const auto once = [&](int type, bool reached) {
        if (reached) earned[type] = 1;
    };
    for (const int type : openTypes) {
        const auto slots = battleCounters.find(type);
        if (slots == battleCounters.end() || slots->second.empty()) continue;
        switch (type) {
        case fallsByWeapon:
        case fallsOfTheBest: earned[type] = static_cast<int>(slots->second.size()); break;
        case mostFallsByOwn: once(type, counted(type) >= kManyFallsByOwn); break;
        case mostFallsByEnemy: once(type, counted(type) >= kManyFallsByEnemy); break;
        case missesInARow: once(type, counted(type) >= kManyMisses); break;
        case unhurt: once(type, win && counted(type, 1) > 0 && counted(type) < 1); break;
        default: earned[type] = counted(type);
        }
    }
    return earned;
}

void AchievementTool::battleEndSetAchievementData(bool win) {
    loadAllowed = true;
    for (const auto& [type, amount] : getBattleEndAchievementData(win)) addAchievementNum(type, amount);
}
