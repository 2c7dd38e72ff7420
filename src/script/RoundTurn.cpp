/*
 * Carries the changes of a round's start to three places: the command list, the battle record and
 * the statistics. change() and changeAndShow() also book the loss in hpAhead, which survivable()
 * reads, so a loss appended past them would not be counted. They do not record or report; the
 * caller does that himself. Changes and records count losses as positive, reports count gains.
 */
#include "script/RoundTurn.h"

#include "battle/records/ActorBattleGainData.h"
#include "battle/records/BattleRepelRecord.h"
#include "model/BattleTypes.h"
#include "script/Staging.h"

namespace {

bool isTower() { return history->battleType == kTowerBattle; }

bool keepsLowestFigures(const HistoryActor& general) {
    return general.camp == kOwnCamp && isBattleOf({kDefensiveBattle, kRankBattle});
}

// He stands in the list as the one who strikes and as the one who is struck.
void reportWithEffects(HistoryActor& general, int gain) {
    // Asking forgets the effects, so the first list gets them and the second what is left. Two
    // statements fix that order, which function arguments would not.
    const auto first = general.getTriggeredSeid();
    const auto second = general.getTriggeredSeid();
    // The zeros stand where an action would name its job and skill.
    history->battleStats->setPvpHurtMoreInfoByActor(general.pvpCopyActorId, general.camp, first, general.pvpCopyActorId,
                                                    general.camp, second, history->GetCurRound(), 0, 0, 0, gain);
}

void reportChange(HistoryActor& general, int gain) {
    enum { taken = 2, regained };
    ActorBattleGainData& stats = *history->battleStats;
    // Where actorId is used it is raised by one, and the last line takes the one off again: actor
    // 7 becomes 8 and is listed as 7.
    const int heroId = listsEveryHit() || isTower() ? general.pvpCopyActorId : general.actorId + 1;
    if (listsEveryHit()) reportWithEffects(general, gain);
    if (isBattleOf({kTrialBattle, kTowerBattle}))
        stats.setPvpHurtByActor(heroId, general.camp, heroId, history->GetCurRound(), gain);
    if (general.camp == kOwnCamp) stats.setActorGainList(heroId - 1, gain > 0 ? regained : taken, gain);
}

} // namespace

RoundTurn::RoundTurn(ScriptHandler& scripts, HistoryActor& general)
    : scripts(scripts), general(general), maxHp(maxHpOf(general)), maxMp(maxMpOf(general)) {}

void RoundTurn::change(int hpLoss, int mpLoss) {
    addChange(scripts, general, hpLoss, mpLoss);
    // After a loss of 30 at 100 HP, survivable() allows 69 more. A heal raises hpAhead, but
    // survivable() never counts on more than the present HP.
    hpAhead -= hpLoss;
}

void RoundTurn::changeAndShow(int hpLoss, int mpLoss) {
    addShownChange(scripts, general, hpLoss, mpLoss);
    hpAhead -= hpLoss;
}

void RoundTurn::showStates() { addStateAnimations(scripts, general); }

void RoundTurn::record(int hpLoss, int mpLoss) const {
    if (history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveStartRoundRecord(general.actorId + 1, hpLoss, mpLoss);
}

void RoundTurn::reportHp(int gain) const {
    ActorBattleGainData& stats = *history->battleStats;
    // Only this list skips a gain of 0; the tower and defence tables below are told in any case.
    if (gain) reportChange(general, gain);
    if (isTower()) stats.setTowerHPByActor(hp(), general.actorId, general.pvpCopyActorId, gain, maxHp);
    if (keepsLowestFigures(general)) stats.setDefBattleHPByActor(general.actorId, hp(), gain, maxHp);
}

void RoundTurn::reportMp(int gain) const {
    ActorBattleGainData& stats = *history->battleStats;
    const int mp = general.GetCurMp();
    if (isTower()) stats.setTowerMPByActor(mp, general.actorId, general.pvpCopyActorId, gain, maxMp);
    if (keepsLowestFigures(general)) stats.setDefBattleMPByActor(general.actorId, mp, gain, maxMp);
}

// reportHp() lists the effects only where listsEveryHit() holds, so towers get them here.
void RoundTurn::reportAuraHeal(int gain) const {
    if (isTower()) reportWithEffects(general, gain);
    reportHp(gain);
}
