// What changes the damage between the critical multiplier and the hit roll.
#include "battle/rules/HitCuts.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "model/HistoryActorHooks.h"

namespace {

using enum Holder;

// --- cleansing ---------------------------------------------------------------

void takeOffStates(Hit& hit, const std::vector<int>& buffIds) {
    // The mark goes under what stateTypeOf answers, not under the buff's own id, so two buffs of
    // one type leave a single entry. Nothing is taken from the target here; the entry only records
    // what is to go.
    for (const int buffId : buffIds) hit.entry.eliminateBuff[stateTypeOf(buffId)] = 1;
}

// Each group that names the skill's type picks one sort of state, and the hit is raised by so many
// percent for each state found, up to the group's own limit. With 3 states, 10 percent each and a
// limit of 25, the raise is 25 and not 30. Groups are handled one by one, so two that match raise
// the hit twice.
void raiseByCleansing(Hit& hit, const Params& p) {
    enum { type, sort, percentEach, limit };
    constexpr int kHarmfulSort = 2;
    int total = 0;
    for (const Params::Group group : p.groups()) {
        if (group[type] != hit.skillType) continue;
        const std::vector<int> states =
            statesOf(hit.target, group[sort] == kHarmfulSort ? StateKind::harmful : StateKind::helpful);
        // Counted before the states are marked, and taken once more into the total that
        // countCleansing gets after the loop. That call is made even when the total is 0.
        const int count = static_cast<int>(states.size());
        takeOffStates(hit, states);
        hit.raise(std::min(group[percentEach] * count, group[limit]));
        total += count;
    }
    countCleansing(hit.attacker, total);
}

void cleanseOneByHealing(Hit& hit, const Params&) {
    const std::vector<int> states = removableStates(hit.target);
    // The test for an empty list has to stay ahead of the draw below, since rand() % 0 is
    // undefined.
    if (hit.gain <= 0 || states.empty()) return;
    takeOffStates(hit, {states[rand() % states.size()]});
    countCleansing(hit.attacker, static_cast<int>(states.size()));
}

// Skills of type p[0] work on anybody. Those of type p[1] work only on somebody other than the
// caster, and not for the two exempt skills. Where the first target has no removable state, the
// healing grows instead: with an ability of 200 and p[2] of 50, gain rises by 100.
void cleanseOrHealMore(Hit& hit, const Params& p) {
    constexpr int kExemptSkill = 80, kOtherExemptSkill = 81;
    // The addresses are compared, not the figures, so this asks whether target and attacker are
    // the very same general.
    const bool suitsOthers = p[1] == hit.skillType && !hit.isSkill(kExemptSkill) && !hit.isSkill(kOtherExemptSkill) &&
                             &hit.target != &hit.attacker;
    if (!hit.isFirst() || (p[0] != hit.skillType && !suitsOthers)) return;
    const std::vector<int> states = removableStates(hit.target);
    takeOffStates(hit, states);
    if (states.empty()) hit.gain += percentOf(plainAbility(hit.attacker, kExplosion), p[2]);
}

// --- marks on the target -----------------------------------------------------

void inspire(Hit& hit, const Params& p) {
    // The first target gets p[1] and the others p[2]. The counter is set and not added to, so a
    // second casting renews it without piling up.
    if (p[0] == hit.skillType) hit.target.seidCounters[p.effect()] = hit.isFirst() ? p[1] : p[2];
}

// Only the target's helpful states are counted, and the comrades around him get the same mark
// whatever states they have. With 3 states, p[2] of 5 and p[3] of 12, the amount is 12. With none
// it is 0, which still replaces an earlier mark.
void stripAndUnsettle(Hit& hit, const Params& p) {
    constexpr int kMarkAmount = 11045, kMarkKind = 11046;
    const std::vector<int> states = statesOf(hit.target, StateKind::helpful);
    for (const int buffId : states) hit.entry.eliminatePlusBuff[stateTypeOf(buffId)] = 1;
    const auto unsettle = [&](HistoryActor& general) {
        general.tempSeidValues[kMarkKind] = p[1];
        general.tempSeidValues[kMarkAmount] = std::min(p[2] * static_cast<int>(states.size()), p[3]);
    };
    unsettle(hit.target);
    for (const auto& [_, comrade] : hit.target.isMapRectSizeWithMapTypeUnState(p[0])) unsettle(*comrade);
}

// The ward lies on who was healed; he need not have the effect himself.
constexpr int kWardsByHealing = 1206;
// Keys within the ward's record on the healed general. wardByHealing writes both and
// spendHealersWard uses them up, so the two must agree.
enum { wardPercent, wardCharges };

// While charges are left, a further heal changes nothing. A new ward is laid only when there is
// none or the old one has run out.
void wardByHealing(Hit& hit, const Params& p) {
    if (hit.gain > 0 && !valueAt(hit.target.seidStates, kWardsByHealing, wardCharges))
        hit.target.seidStates[kWardsByHealing] = {{wardPercent, p[1]}, {wardCharges, p[0]}};
}

// Blows and skills of the physical type spend a charge; skills of other types go through without
// touching the ward. With 2 charges of 30 percent, two such hits are lowered by 30 and the third
// is not.
void spendHealersWard(Hit& hit, const Params&) {
    constexpr int kPhysicalSkill = 1;
    const auto found = hit.target.seidStates.find(kWardsByHealing);
    if (found == hit.target.seidStates.end() || !hit.hurts() || (hit.skill && hit.skill->type != kPhysicalSkill))
        return;
    // A reference, so that the charge taken below is taken from the target's own record and not
    // from a copy.
    HistoryActor::Ids& ward = found->second;
    if (ward[wardPercent] <= 0 || ward[wardCharges] <= 0) return;
    hit.lower(ward[wardPercent]);
    // The spent ward stays in the map with both figures at 0, which wardByHealing takes as leave
    // to lay a new one.
    if (--ward[wardCharges] == 0) ward[wardPercent] = 0;
}

// --- percents ----------------------------------------------------------------

float shareOf(int amount, int maximum) {
    // A share between 0 and 1, not a percent. A maximum of 0 gives 0 instead of a division by
    // zero.
    return maximum ? static_cast<float>(amount) / static_cast<float>(maximum) : 0;
}

// The more health the target has left, the more he resists. Harm is negative, so taking away a
// negative share moves damageAdjust upwards: at full HP, with p[0] of 30, a gain of -200 and no
// adjustment so far, it becomes 60 and leaves -140. At half HP it would be 30. The gain itself
// stays untouched until applyAdjustment.
void resistByHealth(Hit& hit, const Params& p) {
    if (!hit.hurts()) return;
    const float percent = shareOf(hit.target.GetCurHp(), maxHpOf(hit.target)) * static_cast<float>(p[0]);
    const float resisted = static_cast<float>(hit.gain + hit.damageAdjust) * percent / 100;
    hit.damageAdjust = truncated(static_cast<float>(hit.damageAdjust) - resisted);
}

// A target who upholds cuts is spared, but only if the hit did meet a cut. With two parameters
// both percents are taken from the gain as it was, not one upon the other: -100 with 20 and 30
// gives -150 after a cut and -120 without. With any other number of parameters the hit is raised
// by twice the first.
void raiseByPiercing(Hit& hit, const Params& p) {
    if (hit.metCut && hit.target.isHadSpecial(kUpholdsCuts)) return;
    if (p.size() != 2) return hit.raise(2 * p[0]);
    hit.gain += percentOf(hit.gain, p[0]) + (hit.metCut ? percentOf(hit.gain, p[1]) : 0);
}

void countHitsOfRound(Hit& hit, const Params& p) {
    enum { round, hits };
    if (!hit.hurts()) return;
    const auto [found, isNew] = hit.attacker.roundSeidRecords.try_emplace(p.effect());
    HistoryActor::Ids& record = found->second;
    // Hits counted in another round are dropped, so the count does not run on from round to round.
    if (isNew || (record[hits] && record[round] != history->GetCurRound()))
        record = {{round, history->GetCurRound()}, {hits, 0}};
    ++record[hits];
}

// The counter is looked up under the effect that called the rule, so the two rows that lead here
// each depend on a counter of their own.
void raiseWhileArmed(Hit& hit, const Params& p) {
    if (counterOf(hit.attacker, p.effect())) hit.raise(p[0]);
}

void raiseByTurns(Hit& hit, const Params& p) {
    if (!hit.skill) raiseWhileArmed(hit, p);
}

void raiseUnlessCountering(Hit& hit, const Params& p) {
    if (hit.hurts() && !hit.isOfKind({ActionMarks::kCounterAttack})) hit.raise(p[0]);
}

void raiseFourElements(Hit& hit, const Params& p) {
    if (hit.isSkill(kFourElementsSkillId) && hit.hurts()) hit.raise(p[0]);
}

// The two rows for kWardsByHealing look at different people: the healer must have the effect to
// lay the ward, while it is spent for whoever carries it. That is why the second is asked always.
constexpr Rule<Hit> kAfterCritical[] = {
    {attacker, 988, ifSkill<raiseByCleansing>},      {attacker, 1097, ifSkill<cleanseOneByHealing>},
    {attacker, 1042, ifSkill<cleanseOrHealMore>},    {attacker, kInspires, ifSkill<inspire>},
    {attacker, 1046, ifBlow<stripAndUnsettle>},      {attacker, kWardsByHealing, wardByHealing},
    {always, kWardsByHealing, spendHealersWard},     {target, 461, resistByHealth},
    {attacker, kPiercesCuts, raiseByPiercing},       {attacker, 1057, ifBlow<countHitsOfRound>},
    {attacker, kHarderByTurns, raiseByTurns},        {attacker, kHarderOnce, raiseWhileArmed},
    {attacker, 1073, ifBlow<raiseUnlessCountering>}, {attacker, 1316, raiseFourElements},
};

// --- flat adjustments --------------------------------------------------------

void raiseSkillByLevel(Hit& hit, const Params&) {
    // Each level above 30 adds one percent of the skill's power: at level 50 a power of 120 adds
    // 24, so damageAdjust falls by 24. Below level 30 the result is held at 0 and the skill is not
    // weakened. hit.skill is used without a test, so the rule must stay behind ifSkill.
    constexpr int kFromLevel = 30;
    const SkillAttr& skill = *hit.skill;
    if (skill.no_add_injury || !strikesWithPower(skill) || (!hit.hurts() && skill.object != 0)) return;
    if (hit.entry.gain_mp || skill.seid == kSkillDrainsMp) return;
    hit.damageAdjust -= std::max(0, percentOf(hit.attacker.GetActorLv() - kFromLevel, skill.power));
}

// Reckoned from criticalGain and not from the present gain, so percents applied since do not alter
// the cut. A criticalGain of -200 with p[0] of 25 moves the adjustment up by 50.
void cutSecondCast(Hit& hit, const Params& p) {
    if (hit.isSecondCast()) hit.damageAdjust -= percentOf(hit.criticalGain, p[0]);
}

// Three ways through, tried in turn: the general one, a state of the target paired in one group
// with the skill's type, and the skill's type alone.
bool piercesWard(const Hit& hit) {
    if (piercesEveryWard(hit)) return true;
    for (const Params::Group group : hit.ofAttacker(kPiercesWardOfAfflicted).groups())
        if (isInState(hit.target, group[0]) && group.selects(hit.skillType, 1)) return true;
    const Params withType = hit.ofAttacker(kPiercesWardWithType);
    return withType && withType[0] == hit.skillType;
}

void wardOffSecondCast(Hit& hit, const Params&) {
    constexpr int kHarderThroughWard = 965;
    if (!hit.isSecondCast()) return;
    // Asked before it is known whether there is a ward at all. As the answer may take a roll,
    // moving it below the next test would change which random numbers later rules get.
    const bool isPierced = piercesWard(hit);
    if (!hit.hurts() || !hit.target.isHadSpecial(kWardsOffSecondCast)) return;
    if (isPierced && !hit.target.isHadSpecial(kUpholdsCuts)) {
        hit.damageAdjust += percentOf(hit.criticalGain, hit.ofAttacker(kHarderThroughWard)[0]);
        return;
    }
    // Assigned and not added, so it wipes out the adjustments gathered before it. For a gain of
    // -300 it is 299, and the sum is -1.
    hit.damageAdjust = hit.damage() - 1;
    countCut(hit.target);
}

void softenFlat(Hit& hit, const Params& p) { hit.damageAdjust += p[0]; }

void softenHarmFlat(Hit& hit, const Params& p) {
    if (hit.hurts()) softenFlat(hit, p);
}

// A skill whose object is above 0 is hardened only when it hurts, so that its healing is not cut
// down by mistake for damage.
void hardenSkillFlat(Hit& hit, const Params& p) {
    if (hit.skill->object <= 0 || hit.hurts()) hit.damageAdjust -= p[0];
}

// An attacker who could not survive the cost neither pays nor hits harder. The cost is paid once,
// with the first target, but the added damage counts for each. With 1000 maximum HP and p[0] of 10
// the cost is 100 and the damage 200, or 150 if p[1] is 150. kCostsNoBlood spares the payment, not
// the test.
void strikeWithOwnBlood(Hit& hit, const Params& p) {
    constexpr int kCostsNoBlood = 921;
    const int cost = percentOf(maxHpOf(hit.attacker), p[0]);
    if (cost >= hit.attacker.GetCurHp()) return;
    if (hit.isFirst() && !hit.attacker.isHadSpecial(kCostsNoBlood)) hit.action.gain_hp -= cost;
    hit.damageAdjust -= p.size() > 1 ? std::min(2 * cost, p[1]) : 2 * cost;
}

// The counter holds the actor id of the general struck last, not a number of times.
void rememberTarget(Hit& hit, const Params& p) {
    if (!hit.isOfKind({ActionMarks::kCounterAttack})) hit.attacker.seidCounters[p.effect()] = hit.target.actorId;
}

// Harm is negative, so std::max picks the milder of two figures: an even share, or the percent
// atk_share_max as the upper bound. -900 among 3 targets with 50 percent gives -300; among 2 with
// 40 percent it gives -360 and not -450.
void shareAmongTargets(Hit& hit, const Params&) {
    const int targets = hit.action.singleGains.count();
    if (hit.skill->atk_share_max > 0 && targets > 1 && hit.hurts())
        hit.gain = std::max(percentOf(hit.gain, hit.skill->atk_share_max), hit.gain / targets);
}

// However much is taken off, a hit that hurts takes 1 HP.
void applyAdjustment(Hit& hit, const Params&) {
    // Flat softening thus cannot turn harm into healing: -50 with an adjustment of 80 gives -1,
    // not 30. Without harm the sum is taken as it is, with no bound on either side.
    hit.gain = hit.hurts() ? std::min(hit.gain + hit.damageAdjust, -1) : hit.gain + hit.damageAdjust;
}

void addTrueDamage(Hit& hit, const Params& p) { hit.gain -= p[0]; }

// The order matters. Rules that fill damageAdjust stand before applyAdjustment, for what they add
// later would not reach the gain. The sharing comes before it too, so flat amounts are not divided
// among the targets. True damage stands after it, where no softening can take it away.
constexpr Rule<Hit> kAdjustments[] = {
    {always, 0, ifSkill<raiseSkillByLevel>},          {target, 452, cutSecondCast},
    {always, kWardsOffSecondCast, wardOffSecondCast}, {target, 543, ifSkill<softenHarmFlat>},
    {attacker, 545, ifSkill<hardenSkillFlat>},        {target, 542, ifBlow<softenFlat>},
    {attacker, 311, ifBlow<strikeWithOwnBlood>},      {attacker, 1082, ifBlow<ifWounding<rememberTarget>>},
    {always, 0, ifSkill<shareAmongTargets>},          {always, 0, applyAdjustment},
    {attacker, 544, ifBlow<addTrueDamage>},
};

// --- the last percents -------------------------------------------------------

void raiseAgainstDrained(Hit& hit, const Params& p) {
    // The code in p[0] chooses HP or MP, and with any other code the rule does nothing. At 299 of
    // 1000 the percent is 29, which is below a p[1] of 30. A target whose maximum is 0 counts as
    // having 0 percent.
    if (p[0] != kHpCode && p[0] != kMpCode) return;
    const int left = p[0] == kHpCode ? hit.target.GetCurHp() : hit.target.GetCurMp();
    if (truncated(shareOf(left, figureByCode(hit.target, p[0])) * 100) < p[1]) hit.raise(p[2]);
}

void raiseByPercent(Hit& hit, const Params& p) { hit.raise(p[0]); }

void raiseUnlessSkill(Hit& hit, const Params& p) {
    if (!hit.skill) hit.raise(p[0]);
}

void returnShare(Hit& hit, const Params& p) {
    if (hit.hurts()) hit.reflect(p[0]);
}

constexpr Rule<Hit> kLastPercents[] = {
    {attacker, 2061, ifBlow<raiseAgainstDrained>},
    {attacker, 2062, ifSkill<raiseAgainstDrained>},
    {target, 67, raiseUnlessSkill},
    {target, 68, ifSkill<raiseByPercent>},
    {target, 2053, returnShare},
};

} // namespace

// Has to run before adjustDamage, because resistByHealth only leaves its part in damageAdjust, and
// that reaches the gain there.
void applyDamagePercents(Hit& hit) { runRules(hit, kAfterCritical); }

void adjustDamage(Hit& hit) { runRules(hit, kAdjustments); }

void applyLastPercents(Hit& hit) { runRules(hit, kLastPercents); }
