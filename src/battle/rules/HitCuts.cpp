/*
 * Decides how much a defender's effects take off critical and second blows. Each cut passes the
 * same questions: whether this kind of blow can be cut at all, whether the attacker pierces the
 * cut, and whether the holder upholds it. For the hit being resolved, cutCriticalAndDouble gathers
 * the result in damageAdjust and leaves marks on the hit and the resolution. The functions
 * cutAsCritical and cutAsSecondBlow put the questions for a given holder and return the lessened
 * amount instead.
 */
#include "battle/rules/HitCuts.h"

namespace {

using enum ActionMarks::AttackKind;

constexpr int kAlwaysCutsCriticals = 1201;
constexpr int kMayPierceCriticalCut = 860, kPiercesCriticalCut = 767;
constexpr int kMayPierceSecondCut = 920, kPiercesSecondCut = 772;

// --- which blows are cut -----------------------------------------------------

bool isEarnedBlow(const Hit& hit) { return hit.isOfKind({kMutualAttack, kPursuitAttack, kFightAttack, kInductAttack}); }

bool isBreakingThrough(const Hit& hit) { return valueAt(hit.attacker.tempSeidValues, kBreaksThrough) != 0; }

bool isInOthersPincer(const Hit& hit) {
    return hit.action.pincerMap && hit.action.pincerMap->leader != hit.attacker.actorId + 1;
}

// The map of a pincer is also carried by the counters against it.
bool joinsPincer(const Hit& hit) {
    // So the camps decide: the attacker joins if he is on the leader's side. A leader who is no
    // longer in actorMap counts as his own side.
    if (!isInOthersPincer(hit)) return false;
    const auto leader = history->actorMap.find(hit.action.pincerMap->leader - 1);
    return leader == history->actorMap.end() || hit.attacker.isSameCamp(leader->second);
}

bool criticalEscapesCut(const Hit& hit) {
    const auto& second = hit.marks.attackTwiceMap;
    const auto& counter = hit.marks.specialAttackMap;
    return (second && second->isEarned()) || (counter && counter->ofMutualStrike) || joinsPincer(hit) ||
           isEarnedBlow(hit);
}

bool isCuttableSecondBlow(const Hit& hit) {
    if (!hit.isOfKind({ActionMarks::kDoubleAttack})) return false;
    const auto& counter = hit.marks.specialAttackMap;
    // Within a counter, the second blow can be cut only while isBeingStruck is set and the strike
    // is not mutual.
    return !counter || (counter->isBeingStruck && !counter->ofMutualStrike);
}

bool secondBlowEscapesCut(const Hit& hit) {
    const bool isCuttable = hit.marks.strikesAgainAfter(SecondBlow::kMainBlow) || hit.marks.specialAttackMap;
    // Any pincer led by another general lets the blow escape, whichever side he is on; criticals
    // ask the narrower joinsPincer.
    return !isCuttable || isInOthersPincer(hit) || isBreakingThrough(hit);
}

// --- who pierces a cut -------------------------------------------------------

bool piercesByChance(const Hit& hit, int effect) {
    const Params chance = hit.ofAttacker(effect);
    // Nothing is rolled for an attacker without the effect.
    return chance && rollsBelow(chance[0]);
}

bool isArmed(const Hit& hit, int effect) {
    // Having the effect is not enough: its counter must stand at exactly 1.
    return hit.attacker.isHadSpecial(effect) && counterOf(hit.attacker, effect) == 1;
}

bool isSpreadTo(const Hit& hit) { return hit.attacker.isHadSpecial(kSpreadingBlow) && !hit.isFirst(); }

bool cutHolds(const Hit& hit, const HistoryActor& holder, bool isPierced) {
    // Upholding wins over every way of piercing, kPiercesCuts included.
    return holder.isHadSpecial(kUpholdsCuts) || !(isPierced || hit.attacker.isHadSpecial(kPiercesCuts));
}

// --- the hit itself ----------------------------------------------------------

// Answers the percent that the target's effect takes off.
int meetCut(Hit& hit, const Params& cut, bool isPierced) {
    // Noted whether or not the cut holds in the end.
    if (hit.attacker.isHadSpecial(kPiercesCuts) || hit.target.isHadSpecial(kUpholdsCuts)) hit.metCut = true;
    const int percent = cutHolds(hit, hit.target, isPierced) ? cut[0] : 0;
    if (percent) countCut(hit.target);
    return percent;
}

int criticalCut(Hit& hit) {
    const Params cut = hit.ofTarget(kCutsCriticals);
    // Written anew for each critical blow, and before the escapes are looked at, so it tells only
    // that the target has the effect.
    hit.whole.metCriticalCut = static_cast<bool>(cut);
    if (!cut) return 0;
    // For a spreading blow, entries after the first get no chance roll; the other ways of piercing
    // still apply.
    const bool isPierced = (!isSpreadTo(hit) && piercesByChance(hit, kMayPierceCriticalCut)) ||
                           isArmed(hit, kPiercesByTurns) || isArmed(hit, kSureAfterMiss) ||
                           hit.attacker.isHadSpecial(kPiercesCriticalCut);
    // An escaping blow never reaches meetCut, so it neither sets metCut nor raises the holder's
    // count.
    return criticalEscapesCut(hit) || isBreakingThrough(hit) ? 0 : meetCut(hit, cut, isPierced);
}

int secondBlowCut(Hit& hit) {
    // The armed effect is asked first and saves the roll, whereas criticalCut rolls first.
    // Changing either order changes how many rolls are made.
    const bool isPierced = isArmed(hit, kSureAfterMiss) ||
                           (!isSpreadTo(hit) && piercesByChance(hit, kMayPierceSecondCut)) ||
                           hit.attacker.isHadSpecial(kPiercesSecondCut);
    const Params cut = hit.ofTarget(kCutsSecondBlows);
    return cut && !secondBlowEscapesCut(hit) ? meetCut(hit, cut, isPierced) : 0;
}

// The share is of criticalGain, not of the running sum, so cuts add up: from -200, cuts of 25 and
// 30 percent add 50 and 60 to damageAdjust.
void takeOff(Hit& hit, int percent) { hit.damageAdjust -= percentOf(hit.criticalGain, percent); }

void cutCriticalBlow(Hit& hit) {
    // Called even when the sure cut replaces its percent, because it also sets metCriticalCut and
    // metCut and counts the cut.
    const int percent = criticalCut(hit);
    const Params sure = hit.ofTarget(kAlwaysCutsCriticals);
    // On this path the sure cut asks about neither piercing nor escapes.
    takeOff(hit, sure ? sure[0] : percent);
    // A blow that is cut to nothing drains nothing.
    if (hit.attacker.isHadSpecial(kDrainsByCritical))
        hit.attacker.seidCounters[kDrainsByCritical] = hit.gain + hit.damageAdjust >= 0;
}

int cutAndCount(HistoryActor& holder, const Params& cut, int amount) {
    countCut(holder);
    return amount - percentOf(amount, cut[0]);
}

} // namespace

// Needs criticalGain, so it has to come after multiplyCritical. The three cuts do not exclude each
// other: a critical second blow can meet two.
void cutCriticalAndDouble(Hit& hit) {
    constexpr int kCutsCriticalSkills = 453;
    if (hit.entry.deadly_attack) cutCriticalBlow(hit);
    if (hit.entry.skill_deadly_attack) takeOff(hit, hit.ofTarget(kCutsCriticalSkills)[0]);
    if (isCuttableSecondBlow(hit)) takeOff(hit, secondBlowCut(hit));
}

int cutAsCritical(Hit& hit, HistoryActor& holder, int amount) {
    if (!hit.entry.deadly_attack) return amount;
    if (const Params sure(holder, kAlwaysCutsCriticals); sure)
        return criticalEscapesCut(hit) ? amount : cutAndCount(holder, sure, amount);
    const Params cut(holder, kCutsCriticals);
    if (!cut) return amount;
    // Neither kPiercesByTurns nor the exception for spreading blows is asked here, unlike in
    // criticalCut.
    const bool isPierced = piercesByChance(hit, kMayPierceCriticalCut) || isArmed(hit, kSureAfterMiss) ||
                           hit.attacker.isHadSpecial(kPiercesCriticalCut);
    const bool escapes = !cutHolds(hit, holder, isPierced) || criticalEscapesCut(hit) || isBreakingThrough(hit);
    return escapes ? amount : cutAndCount(holder, cut, amount);
}

int cutAsSecondBlow(Hit& hit, HistoryActor& holder, int amount) {
    const Params cut(holder, kCutsSecondBlows);
    // Leaves before the chance to pierce is rolled.
    if (!cut || !isCuttableSecondBlow(hit)) return amount;
    const bool isPierced = piercesByChance(hit, kMayPierceSecondCut) || isArmed(hit, kSureAfterMiss) ||
                           hit.attacker.isHadSpecial(kPiercesSecondCut);
    return !cutHolds(hit, holder, isPierced) || secondBlowEscapesCut(hit) ? amount : cutAndCount(holder, cut, amount);
}

bool piercesEveryWard(const Hit& hit) {
    constexpr int kMayPierceWard = 876, kPiercesWard = 853;
    return piercesByChance(hit, kMayPierceWard) || hit.attacker.isHadSpecial(kPiercesWard);
}

void countCut(HistoryActor& holder) {
    constexpr int kCountsCuts = 966;
    // The second parameter is the limit of the count. Holders without the effect are not counted.
    if (const Params count(holder, kCountsCuts); count) countShown(holder, kCountsCuts, count[1]);
}
