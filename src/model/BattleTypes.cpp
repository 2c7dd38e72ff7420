/*
 * Sorts the running battle by its type, to tell which rules of reporting, experience and
 * statistics hold for it.
 */
#include "model/BattleTypes.h"

bool isBattleOf(std::initializer_list<int> types) {
    return std::find(types.begin(), types.end(), history->battleType) != types.end();
}

bool listsEveryHit() {
    return isBattleOf(
        {kArenaBattle, kGloriousBattle, kCrossServerBattle, kTrialTowerBattle, kEventPvpBattle, kRankBattle});
}

bool isBossHunt() { return isBattleOf({kBossBattle, kLastChapterBattle}); }

bool givesExperience() {
    return !listsEveryHit() && !isBossHunt() &&
           !isBattleOf({kJourneyBattle, kAthleticsReplay, kCityWarReplay, kTowerBattle, kDefensiveBattle, kRoomBattle,
                        kBoxBattle});
}

int statisticsKey(const HistoryActor& general) {
    // The copied general's id is stored one higher than his actor id, with 0 for none: 12 gives
    // the key 11.
    const bool isCopy = (listsEveryHit() || isBattleOf({kTowerBattle})) && general.pvpCopyActorId > 0;
    return isCopy ? general.pvpCopyActorId - 1 : general.actorId;
}
