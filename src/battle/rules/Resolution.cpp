#include "battle/rules/Resolution.h"

#include "battle/flow/BattleControler.h"
#include "battle/rules/Hit.h"
#include "battle/rules/MovePath.h"
#include "battle/view/BattleActor.h"

namespace {

using enum Holder;

// --- before the first entry --------------------------------------------------

bool hasWalked(const HistoryActor& general) {
    if (!BattleActor::moveList || BattleActor::moveList->size() == 0) return false;
    const MovePath* start = BattleActor::moveList->elementAt(0);
    return start->x != general.cellX || start->y != general.cellY;
}

void walkAfterActing(Resolution& whole, const Params&) {
    HistoryActor& actor = whole.attacker;
    const bool actsAgain = actor.isHadSpecial(kActsTwice) && !actor.extraActionUsed;
    if (&actor == history->curActor && !hasWalked(actor) && !actsAgain)
        actor.moveAgainPhase = BattleControler::kWalkGranted;
}

void noteMutualStrike(Resolution& whole, const Params& p) {
    if (whole.isOfKind({ActionMarks::kMutualAttack})) whole.attacker.tempSeidValues[p.effect()] = 1;
}

constexpr Rule<Resolution> kOpening[] = {
    {attacker, 602, walkAfterActing},
    {attacker, kMutualStrike, noteMutualStrike},
};

// --- one entry ---------------------------------------------------------------

bool cannotEvade(const HistoryActor& general) {
    return general.isHadSpecial(kConfused) || general.isHadSpecial(kAsleep) || general.isHadSpecial(kDisarmed);
}

void clearMiss(Hit& hit) {
    ActionGain& action = hit.action;
    hit.gain = hit.entry.gain_mp = action.gain_hp = action.gain_mp = hit.whole.manaOverflow = 0;
    for (ActionGain::Ids* states : {&hit.entry.eliminateBuff, &hit.entry.eliminatePlusBuff, &action.reboundBuffId,
                                    &action.takenBuffs, &action.supportBuffs})
        states->clear();
    if (hit.isFirst())
        for (ActionGain::Ids* reached : {&action.hitActorIds, &action.aroundActorIds, &action.spreadActorIds})
            reached->clear();
    if (hit.isBlow()) action.mpCost = 0;
    if (counterOf(hit.attacker, kTurnsHitsToHealing) > 0 && isOnTurn(hit.attacker))
        --hit.attacker.seidCounters[kTurnsHitsToHealing];
    if (hit.skill && hit.target.isHadSpecial(kCountsBlows)) hit.target.seidCounters[kCountsBlows] = 0;
}

// A hit from which the target was saved counts as a miss.
void rollHit(Hit& hit) {
    ActionSingleGain& entry = hit.entry;
    const int roll = ITools::getInstance()->getHmRand();
    const bool hits = entry.isGood || roll < entry.probability || cannotEvade(hit.target);
    const bool isForced = hit.isBlow() && counterOf(hit.attacker, kSureAfterMiss) == 1;
    entry.probability = (hits || isForced) && !entry.avoidDeath ? 100 : 0;
    if (!hit.lands()) clearMiss(hit);
}

// A skill without a chance for its states keeps them.
void rollStates(Hit& hit) {
    const int chance = hit.entry.buffProbability;
    const bool fail = hit.skill ? chance != 0 && !rollsBelow(chance) : !hit.lands();
    if (fail) hit.entry.addBuff.clear();
}

void clampToGenerals(Hit& hit) {
    ActionSingleGain& entry = hit.entry;
    const HistoryActor& bearer = entry.shareActor ? *entry.shareActor : hit.target;
    const int missingHp = maxHpOf(hit.target) - hit.target.GetCurHp();
    hit.gain = std::min(std::max(hit.gain, -bearer.GetCurHp()), missingHp);
    entry.bgAttackReplyHp = std::min(entry.bgAttackReplyHp, missingHp);

    // A caster who drains MP gets no more than there is; one who pays HP for MP pays no more than is needed.
    const int mp = hit.target.GetCurMp();
    if (entry.gain_mp < -mp) {
        entry.gain_mp = -mp;
        if (hit.action.gain_mp) hit.action.gain_mp = mp;
    }
    if (const int missingMp = maxMpOf(hit.target) - mp; entry.gain_mp > missingMp) {
        entry.gain_mp = missingMp;
        if (hit.action.selfHpLoss) hit.action.selfHpLoss = missingMp;
    }
}

// The order is also that of the draws from the dice.
void resolveHit(Hit hit) {
    rollCritical(hit);
    scaleByKind(hit);
    multiplyCritical(hit);
    cutCriticalAndDouble(hit);
    applyDamagePercents(hit);
    GenerateSeidGainByRand(hit);
    adjustDamage(hit);
    protectTarget(hit);
    applyLastPercents(hit);
    saveFromDeath(hit);
    tallyBeforeRoll(hit);
    dodge(hit);

    rollHit(hit);
    tallyAfterRoll(hit);
    saveFromExtraDamage(hit);
    if (hit.entry.avoidDeath) hit.gain -= hit.target.savedHpLoss;
    applyLandedHit(hit);
    affectTarget(hit);

    rollStates(hit);
    affectAfterStateRoll(hit);
    GenerateSeidGainByFinalGain(hit);
    affectLast(hit);
    clampToGenerals(hit);
    drainByResult(hit);
    // It is never dealt, but would count toward a kill. Not at the roll: a further target may yet follow the first.
    if (!hit.lands()) hit.entry.attackOtherHp = 0;
}

// The list grows while it is walked.
void resolveEntries(Resolution& whole) {
    for (int index = 0; index < whole.action.singleGains.count(); ++index) {
        ActionSingleGain& entry = *whole.action.singleGains[index];
        if (!entry.hitActor) continue;
        if (entry.isExtraGain)
            entry.gain_hp = std::max(entry.gain_hp, -entry.hitActor->GetCurHp());
        else
            resolveHit(Hit(whole, index));
    }
}

// --- after the last entry ----------------------------------------------------

// Counters and pursuits earn no further blows, but those of a mutual strike do.
bool mayEarnAttacks(const Resolution& whole) {
    const ActionMarks& marks = whole.marks;
    if (!whole.isBlow() || marks.noSpecialAttack || whole.isOfKind({ActionMarks::kPursuitAttack})) return false;
    if (marks.specialAttackMap) return marks.specialAttackMap->ofMutualStrike;
    return !whole.isOfKind({ActionMarks::kCounterAttack});
}

// Returned damage never kills him, not even with the HP that he has paid for the blow.
void addOwnResult(Resolution& whole) {
    HistoryActor& actor = whole.attacker;
    ActionGain& action = whole.action;
    const int hp = actor.GetCurHp();
    const int left = hp + std::min(action.gain_hp, 0);
    if (whole.backlashHp)
        action.selfHpLoss = hp >= 1 ? std::min(whole.backlashHp, std::max(left - 1, 0)) : whole.backlashHp;

    ActionSingleGain& own = action.singleGains.addFor(&actor);
    own.gain_hp = std::min(std::exchange(action.gain_hp, 0) - action.selfHpLoss, maxHpOf(actor) - hp);
    own.probability = 100;
    own.isExtraGain = 1;
    action.gain_mp = std::min(action.gain_mp - action.mpCost, maxMpOf(actor) - actor.GetCurMp());
}

} // namespace

void resolveAction(HistoryActor& actor, ActionGain& action, ActionMarks& marks) {
    Resolution whole{actor, action, marks};
    runRules(whole, kOpening);
    resolveEntries(whole);
    closeAction(whole);
    if (mayEarnAttacks(whole)) GenerateSpecialAttack(whole);
    addOwnResult(whole);
    marks.actionType = ActionMarks::kMainAttack;
    marks.skillActionType = ActionMarks::kMainCast;
    upDateExp(whole);
}
