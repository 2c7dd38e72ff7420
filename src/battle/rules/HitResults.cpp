// What is noted of a hit's result, for later rules and for the controller, and how the
// further targets of an action follow the first.
#include "battle/rules/Hit.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

// --- markers -----------------------------------------------------------------

void prepareCounterByDodging(Hit& hit, const Params&) {
    constexpr int kCountersAfterDodging = 257;
    // Rewritten whenever the rule runs, so a bonus left from an earlier dodge does not linger;
    // spendCounterBonuses takes it and sets it to 0.
    hit.target.followUpBonusPct = hit.isBlow() && !hit.lands() ? hit.ofTarget(kCountersAfterDodging)[0] : 0;
}

// Dealt and taken share one key, with -1 for dealt and 1 for taken, so on the same general the
// later mark overwrites the earlier.
void markHitDealt(Hit& hit, const Params& p) {
    if (!hit.isItem()) hit.attacker.tempSeidValues[p.effect()] = -1;
}

void markHitTaken(Hit& hit, const Params& p) {
    if (hit.hurts() && !hit.isItem()) hit.target.tempSeidValues[p.effect()] = 1;
}

enum { released, stored }; // what the weighing has noted of effect 1016 in seidValues

void storeDamage(Hit& hit, const Params&) {
    const int amount = valueAt(hit.entry.seidValues, stored);
    // The target keeps the damage himself if he can; otherwise whoever stepped in for him may, and
    // shareActor can be null.
    HistoryActor* keeper = hit.target.isHadSpecial(kStoresDamage) ? &hit.target : hit.entry.shareActor;
    if (amount > 0 && keeper && keeper->isHadSpecial(kStoresDamage)) keeper->tempSeidValues[kStoresDamage] = amount;
}

void emptyStore(Hit& hit, const Params& p) {
    if (valueAt(hit.entry.seidValues, released) > 0 && valueAt(hit.attacker.tempSeidValues, p.effect()))
        hit.attacker.tempSeidValues[p.effect()] = 0;
}

// Three effects use this, for blows, for skills and for both, each counting under its own number.
void countDefence(Hit& hit, const Params& p) {
    if (!hit.isItem() && !isOnTurn(hit.target)) ++hit.target.tempSeidValues[p.effect()];
}

// --- further targets ---------------------------------------------------------

void followFirst(Hit& hit, int gain) {
    // The first target is the model and is left alone. His entry must exist by now, as it is read
    // without a check.
    const ActionSingleGain& first = *hit.action.firstEntry();
    if (hit.isFirst()) return;
    hit.gain = gain;
    hit.entry.probability = first.probability;
    hit.entry.deadly_attack = first.deadly_attack;
}

void copyAlongRow(Hit& hit, const Params&) {
    if (hit.entry.isType760) followFirst(hit, hit.action.firstEntry()->gain_hp);
}

void copyAround(Hit& hit, const Params& p) {
    if (hit.action.aroundActorIds.empty()) return;
    const ActionSingleGain& first = *hit.action.firstEntry();
    int gain = first.gain_hp;
    // Damage that shields absorbed counts too, while shield gains do not: -70 HP and -30 on one
    // shield make -100, of which p[1] 50 passes on -50.
    for (const int shieldGain : {first.gain_BShield, first.gain_DShield, first.gain_AShield})
        gain += std::min(shieldGain, 0);
    followFirst(hit, percentOf(gain, p[1]));
}

void shakeGround(Hit& hit, const Params& p) {
    followFirst(hit, -std::min(percentOf(plainAbility(hit.attacker, kPower), p[2]), p[3]));
}

void echoFirstHit(Hit& hit, const Params& p) {
    enum { isOn, firstDamage, percent = 3 };
    if (valueAt(hit.attacker.roundSeidRecords, p.effect(), isOn) < 1) return;
    HistoryActor::Ids& record = hit.attacker.roundSeidRecords[p.effect()];
    // The first target sets the measure for the rest: 240 damage recorded at 50 percent gives a
    // later one -120 if the hit lands, and 0 if not. This relies on the first target being handled
    // before the others.
    if (hit.isFirst()) {
        record[firstDamage] = hit.damage();
        return;
    }
    hit.entry.probability = hit.action.firstEntry()->probability;
    hit.gain = hit.lands() ? -percentOf(record[firstDamage], record[percent]) : 0;
}

// --- the attacker's counters -------------------------------------------------

void armSecondBlowByMiss(Hit& hit, const Params& p) {
    // Stores 1 for the first blow of a pair if it missed and 0 for any other blow, so an old miss
    // does not linger.
    hit.attacker.seidCounters[p.effect()] =
        !hit.lands() && hit.isOfPair() && !hit.isOfKind({ActionMarks::kDoubleAttack});
}

void earnActionByKill(Hit& hit, const Params& p) {
    enum { byBlow, bySkill, byAnything };
    const auto& second = hit.marks.specialAttackMap;
    // specialAttackMap, when set, decides in place of the attack kind: anything not from a mutual
    // strike is then a counter.
    const bool isCounter = second ? !second->ofMutualStrike : hit.isOfKind({kCounterAttack});
    const bool isFollowUp =
        hit.isOfKind({kPursuitAttack, kInductAttack, kPincerAttack}) || hit.whole.strikesAs("destroys");
    // A counter that is already set blocks a second award, so several kills earn one action until
    // it is cleared.
    if (counterOf(hit.attacker, p.effect()) || !hit.fellsWithExtra() || hit.marks.noSpecialAttack) return;
    const bool suits = (p[1] == byBlow && hit.isBlow()) || (p[1] == bySkill && hit.skill) || p[1] == byAnything;
    if (suits && !isCounter && !isFollowUp) hit.attacker.seidCounters[p.effect()] = 1;
}

void countKill(Hit& hit, const Params& p) {
    if (hit.lands() && hit.fellsWithExtra()) ++hit.attacker.seidCounters[p.effect()];
}

void countPursuit(Hit& hit, const Params& p) {
    if (hit.lands() && hit.isOfKind({kPursuitAttack})) ++hit.attacker.seidCounters[p.effect()];
}

constexpr int kMarksHits = 354;

// The copying rules come before those that count kills, which need the gain the further targets
// end up with.
constexpr Rule<Hit> kResults[] = {
    {always, 257, prepareCounterByDodging},
    {attacker, kMarksHits, ifWounding<markHitDealt>},
    {target, kMarksHits, markHitTaken},
    {always, kStoresDamage, ifSkill<storeDamage>},
    {attacker, kStoresDamage, ifSkill<emptyStore>},
    {target, 527, ifBlow<countDefence>},
    {target, 981, ifSkill<countDefence>},
    {target, 982, countDefence},
    {attacker, kStrikesRow, ifBlow<copyAlongRow>},
    {attacker, kStrikesAround, ifBlow<copyAround>},
    {attacker, kShockWave, ifBlow<shakeGround>},
    {attacker, kRaisesByTargets, ifSkill<echoFirstHit>},
    {attacker, kSureAfterMiss, ifBlow<armSecondBlowByMiss>},
    {attacker, kActsAfterKill, earnActionByKill},
    {attacker, 617, ifBlow<countKill>},
    {attacker, 1084, ifBlow<countPursuit>},
};

// --- healing skills ----------------------------------------------------------

void noteWeakest(Hit& hit, const Params& p) {
    enum { index, hp };
    HistoryActor::Ids& weakest = hit.attacker.roundSeidRecords[p.effect()];
    // The first target restarts the record. A tie keeps the earlier one: with 300, 180 and 180 HP
    // the second target is noted.
    if (hit.isFirst() || !weakest.count(index) || hit.target.GetCurHp() < valueAt(weakest, hp))
        weakest = {{index, hit.index}, {hp, hit.target.GetCurHp()}};
}

void noteBlessings(Hit& hit, const Params& p) {
    if (!hit.isFirst()) return;
    int place = 0;
    // Stored flat, three values a group: two groups fill keys 0 to 5, with the round at 2 and 5.
    for (const Params::Group group : p.groups())
        for (const int value : {group[0], group[1], history->GetCurRound()})
            hit.attacker.roundSeidRecords[p.effect()][place++] = value;
}

void braceForRound(Hit& hit, const Params& p) {
    // Takes at least two targets; with one, the record stays untouched.
    if (!hit.isFirst()) hit.attacker.roundSeidRecords[p.effect()] = {{0, p[0]}, {1, history->GetCurRound()}};
}

constexpr Rule<Hit> kHealingResults[] = {
    {attacker, kHealsWeakestMore, noteWeakest},
    {attacker, 811, noteBlessings},
    {attacker, kBracesForRound, braceForRound},
};

} // namespace

void noteResult(Hit& hit) {
    runRules(hit, kResults);
    if (hit.skill && hit.skill->seid == kSkillHeals) runRules(hit, kHealingResults);
}
