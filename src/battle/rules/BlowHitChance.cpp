// How likely a normal attack is to land.
#include "battle/flow/BattleControler.h"
#include "battle/rules/Blow.h"
#include "battle/rules/MovePath.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// Three straight lines over the ratio of the two abilities, which meet at 0.5 and at 1, so the
// chance does not jump there. Equal abilities and fortune give 95, twice the ability gives 105,
// and a fortune lead of 150 adds about 10. The upper limit lies above 100 to leave room against
// evasion.
int chanceByExplosion(const Blow& blow) {
    constexpr int kMostChance = 110;
    constexpr float kFortuneForAll = 1500;
    const float ratio =
        static_cast<float>(blow.attackerAbility(kExplosion)) / static_cast<float>(blow.targetAbility(kExplosion));
    const int lead = blow.attacker.GetAllBaseAbility(kFortune) - blow.target.GetAllBaseAbility(kFortune);
    const float chance = ratio >= 1      ? std::fmaf(ratio, 0.1f, 0.85f)
                         : ratio >= 0.5f ? std::fmaf(ratio, 0.6f, 0.35f)
                                         : std::fmaf(ratio, 0.8f, 0.25f);
    return std::clamp(truncated((chance + static_cast<float>(lead) / kFortuneForAll) * 100), kLeastChance, kMostChance);
}

void aim(Blow& blow, const Params& p) { blow.hitBonus += p[0]; }

void aimFinely(Blow& blow, const Params& p) { blow.fineHitBonus += p[0]; }

void aimFromRoughTerrain(Blow& blow, const Params& p) {
    if (blow.strikesFromRoughTerrain()) blow.hitBonus += p[0];
}

// With {20, 5, 0} the bonus falls from 20 by 5 for each counted blow and stops at 0.
void aimLessWithEachBlow(Blow& blow, const Params& p) {
    blow.hitBonus += std::max(p[0] - counterOf(blow.attacker, p.effect()) * p[1], p[2]);
}

// Who brings the state with his own blow need not find it on the target.
void aimAtState(Blow& blow, const Params& p) {
    const Params brought = blow.ofAttacker(kStatesForAim);
    for (const Params::Group group : p.groups()) {
        // If the attacker brings a state, a group counts only when it names that state, and the
        // target is not examined. Otherwise the group must select all or name a state the target
        // has.
        if (brought ? group[0] != brought[0] : !group.selectsAll() && !isInState(blow.target, group[0])) continue;
        blow.hitBonus += p[1];
        // Read again by guardAgainstShots and raiseAfterAiming.
        blow.aimsAtState = true;
    }
}

void aimAtWeakOrFresh(Blow& blow, const Params& p) {
    const int health = hpPercent(blow.target);
    // Health strictly between the two limits gets nothing: with 30 and 90, a target at 30 or 90
    // percent still qualifies.
    if (health <= p[0] || health >= p[1]) blow.hitBonus += p[2];
}

void aimByCounter(Blow& blow, const Params& p) {
    if (const int count = counterOf(blow.attacker, p.effect())) blow.hitBonus += p[0] * count;
}

// Lets only a positive count through, whereas aimByCounter alone would also let a negative one
// lower the bonus.
void aimOnceCounted(Blow& blow, const Params& p) {
    if (counterOf(blow.attacker, p.effect()) > 0) aimByCounter(blow, p);
}

void aimByMomentum(Blow& blow, const Params&) { blow.hitBonus += momentumOf(blow.attacker); }

void evade(Blow& blow, const Params& p) { blow.evade(p[0]); }

void evadeByHitsTaken(Blow& blow, const Params& p) {
    enum { round, hits };
    HistoryActor::Ids& record = blow.target.roundHitCounts;
    blow.evade(std::min(valueAt(record, hits), p[1]) * p[0]);
    if (!record.empty()) return;
    // Starting the record is put off until the blow is chosen, so merely weighing a candidate
    // leaves the target unchanged. The record is checked again then, because it may have been
    // filled in the meantime.
    blow.whenChosen([&record] {
        if (record.empty()) record = {{round, history->GetCurRound()}, {hits, 0}};
    });
}

void evadeShotsInCover(Blow& blow, const Params& p) {
    if (blow.targetTerrain == Terrain::woods && blow.attacker.getActorJobType() == kRangedJobs) blow.evade(p[0]);
}

// These rules only gather bonus and evasion, and must all have run before hitScale is used.
constexpr Rule<Blow> kBonusAndEvasion[] = {
    {attacker, 321, aim},
    {attacker, 1306, aimFinely},
    {target, 322, evade},
    {attacker, 766, aimFromRoughTerrain},
    {attacker, 1366, aimLessWithEachBlow},
    {attacker, kPassesShields, aim},
    {attacker, kAimsAtState, aimAtState},
    {attacker, 893, aimAtWeakOrFresh},
    {attacker, kCountedInAction, aimByCounter},
    {attacker, kMomentum, aimByMomentum},
    {attacker, 942, aimOnceCounted},
    {target, 954, shared<evadeByClass>},
    {target, kEvadesByAuras, shared<evadeByAuras>},
    {target, kEvadesByHits, evadeByHitsTaken},
    {target, 831, evadeShotsInCover},
    {target, kSurvivesWithOneHp, shared<evadeAfterSaving>},
    {target, 924, shared<evadeOnGoodTerrain>},
    {target, kMomentum, shared<evadeByMomentum>},
    {target, 943, shared<evadeByCounter>},
};

// A shot at a guard gets chance 0 unless aimAtState has found its state. meetsGuard is set either
// way, as neverMiss and the damage rules need it.
void guardAgainstShots(Blow& blow, const Params&) {
    if (blow.attacker.getActorJobType() != kRangedJobs) return;
    blow.meetsGuard = true;
    if (!blow.aimsAtState) blow.hitChance = 0;
}

// A chance above the whole is not halved.
void mindHelplessness(Blow& blow, const Params&) {
    // A confused, disarmed or sleeping target is hit at 100, even if the guard rule has just set
    // 0. The attacker's own disarming halves the chance only if none of this holds.
    if (blow.hitChance > 100 || blow.ofTarget(kConfused) || blow.ofTarget(kDisarmed) || blow.ofTarget(kAsleep))
        blow.hitChance = 100;
    else if (blow.ofAttacker(kDisarmed))
        blow.hitChance /= 2;
}

void neverMiss(Blow& blow, const Params&) {
    if (!blow.meetsGuard) blow.hitChance = 100;
}

void aimByRunUp(Blow& blow, const Params& p) {
    // In automatic play the way belongs to the candidate being weighed, otherwise to the player's
    // pick.
    const MovePath* way = BattleControler::auto_run ? blow.way() : pickedWay();
    if (!way || way->path.size() < 2) return;
    // Each group pays per step up to its limit: a path of 5 with {4, 3} adds 12, turning 80 into
    // 92.
    for (const Params::Group group : p.groups())
        blow.hitChance = std::min(100, blow.hitChance + group[0] * std::min(way->path.size(), group[1]));
}

// The guard comes first because neverMiss depends on meetsGuard, and the run-up comes last, on top
// of the settled chance.
constexpr Rule<Blow> kFinalChance[] = {
    {target, 381, guardAgainstShots},
    {always, 0, mindHelplessness},
    {attacker, 385, neverMiss},
    {attacker, 211, aimByRunUp},
};

} // namespace

void weighHitChance(Blow& blow, int hitAdd) {
    runRules(blow, kBonusAndEvasion);
    // hitAdd joins before the scaling: 95 + 5 at a scale of 90 percent gives 90. The lower limit
    // holds only here, as the final rules may still set 0 or halve the chance.
    blow.hitChance = std::max(percentOf(chanceByExplosion(blow) + hitAdd, blow.hitScale()), kLeastChance);
    runRules(blow, kFinalChance);
}
