#include "script/RoundTurn.h"

#include "battle/records/ActorBattleGainData.h"
#include "battle/records/BattleRepelRecord.h"
#include "script/ScriptHandler.h"
#include "script/commands/ActorStateCommands.h"

namespace {

bool isBattleOf(std::initializer_list<int> types) {
    return std::find(types.begin(), types.end(), history->battleType) != types.end();
}

// Whether the server is told every change of HP, with the effects behind it.
bool listsEveryHit() {
    return isBattleOf(
        {kArenaBattle, kGloriousBattle, kCrossServerBattle, kTrialTowerBattle, kEventPvpBattle, kRankBattle});
}

bool isTower() { return history->battleType == kTowerBattle; }

bool keepsLowestFigures(const HistoryActor& general) {
    return general.camp == kOwnCamp && isBattleOf({kDefensiveBattle, kRankBattle});
}

// He stands in the list as the one who strikes and as the one who is struck.
void reportWithEffects(HistoryActor& general, int gain) {
    const auto first = general.getTriggeredSeid();
    const auto second = general.getTriggeredSeid();
    history->battleStats->setPvpHurtMoreInfoByActor(general.pvpCopyActorId, general.camp, first, general.pvpCopyActorId,
                                                    general.camp, second, history->GetCurRound(), 0, 0, 0, gain);
}

void reportChange(HistoryActor& general, int gain) {
    enum { taken = 2, regained };
    ActorBattleGainData& stats = *history->battleStats;
    const int heroId = listsEveryHit() || isTower() ? general.pvpCopyActorId : general.actorId + 1;
    if (listsEveryHit()) reportWithEffects(general, gain);
    if (isBattleOf({kTrialBattle, kTowerBattle}))
        stats.setPvpHurtByActor(heroId, general.camp, heroId, history->GetCurRound(), gain);
    if (general.camp == kOwnCamp) stats.setActorGainList(heroId - 1, gain > 0 ? regained : taken, gain);
}

short figureOf(int loss) { return static_cast<short>(std::clamp<int>(loss, -INT16_MAX, INT16_MAX)); }

} // namespace

RoundTurn::RoundTurn(ScriptHandler& scripts, HistoryActor& general)
    : scripts(scripts), general(general), maxHp(maxHpOf(general)), maxMp(maxMpOf(general)) {}

void RoundTurn::change(int hpLoss, int mpLoss) {
    scripts.add<ScriptChangeActorState>(static_cast<short>(general.actorId), hpLoss, mpLoss, 0, 0, 0, 0);
    hpAhead -= hpLoss;
}

void RoundTurn::changeAndShow(int hpLoss, int mpLoss) {
    change(hpLoss, mpLoss);
    auto& shown = scripts.add<ScriptBattleActorAction>(static_cast<short>(general.actorId), 0);
    shown.hpFigure = figureOf(hpLoss);
    shown.mpFigure = figureOf(mpLoss);
}

void RoundTurn::showStates() {
    for (const auto& [_, buffId] : general.GetRunActionBuffList()) scripts.add<ScriptRunBuffAction>(&general, buffId);
}

void RoundTurn::record(int hpLoss, int mpLoss) const {
    if (history->battleRecordOn)
        BattleRepelRecord::getInstance()->saveStartRoundRecord(general.actorId + 1, hpLoss, mpLoss);
}

void RoundTurn::reportHp(int gain) const {
    ActorBattleGainData& stats = *history->battleStats;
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

void RoundTurn::reportAuraHeal(int gain) const {
    if (isTower()) reportWithEffects(general, gain);
    reportHp(gain);
}
