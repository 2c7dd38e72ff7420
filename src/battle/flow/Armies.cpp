/*
 * Looks generals up by number, tests what they can do and writes steps of the battle's record. The
 * tests build on one another: mayStrike and mayCast ask isAlive, which asks isOnField, so null
 * fails at the first link. Hero ids are actor ids plus one throughout, and place records the new
 * cell only after storing it.
 */
#include "battle/flow/Armies.h"

#include "battle/records/BattleRepelRecord.h"
#include "battle/rules/ActionGain.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

HistoryActor* fighterByActorId(int actorId) {
    // The range is checked before the cast, because a larger number would wrap in a short: 65536
    // would become 0 and could find the wrong general.
    if (actorId < 0 || actorId > std::numeric_limits<short>::max()) return nullptr;
    return history->FindBattleActor(static_cast<short>(actorId));
}

HistoryActor* fighterByHeroId(int heroId) { return heroId > 0 ? fighterByActorId(heroId - 1) : nullptr; }

int heroIdOf(const HistoryActor* general) { return general->actorId + 1; }

bool isOnField(const HistoryActor* general) {
    return general && general->hidden != 1 && general->cellX != HistoryActor::kNotPlaced;
}

bool isAlive(const HistoryActor* general) { return isOnField(general) && general->GetCurHp() > 0; }

bool isAwake(const HistoryActor* general) {
    return general && !general->isHadSpecial(kConfused) && !general->isHadSpecial(kAsleep);
}

bool mayStrike(const HistoryActor* general) {
    return isAlive(general) && isAwake(general) && !general->isHadSpecial(kDisarmed) &&
           !general->isHadSpecial(kBarsAttacks);
}

bool mayCast(const HistoryActor* general) {
    return isAlive(general) && isAwake(general) && !general->isHadSpecial(kSilenced);
}

bool standsOn(const HistoryActor* general, int x, int y) { return general->cellX == x && general->cellY == y; }

bool hasStruck(const ActionGain* action) {
    // An empty list gives false, so callers may read the first entry after a true answer.
    return action && std::ranges::any_of(action->singleGains,
                                         [](const auto& entry) { return entry->hitActor && !entry->isExtraGain; });
}

void recordStep(int kind, const HistoryActor* general, ActionGain* action) {
    if (!history->battleRecordOn) return;
    BattleRepelRecord::getInstance()->saveBattleRecord(kind, heroIdOf(general), action, general->cellX, general->cellY);
}

void place(HistoryActor* general, int x, int y) {
    general->cellX = static_cast<unsigned short>(x);
    general->cellY = static_cast<unsigned short>(y);
    recordStep(BattleRepelData::kPlacement, general);
}
