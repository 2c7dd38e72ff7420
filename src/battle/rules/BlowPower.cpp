// The attacker's power and the target's defence, before they make a normal attack's damage.
#include "battle/rules/Blow.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// Some generals fend off double attacks once their defence has been broken into.
void noteBreach(Blow& blow) {
    if (blow.ofTarget(kWaryAfterBreach)) blow.markWhenChosen(blow.target, kWaryAfterBreach);
}

// These two round apart: 30 percent leave 700 and 699 of 999.
void takeFromDefence(Blow& blow, int percent) { blow.defence -= percentOf(blow.defence, percent); }
void scaleDefenceDown(Blow& blow, int percent) { blow.defence = percentOf(blow.defence, 100 - percent); }

// Breaching lowers the defence and also notes the breach for a wary target. Rules that call
// takeFromDefence or scaleDefenceDown directly lower it without that note, so choosing between the
// two ways decides more than rounding.
void breach(Blow& blow, int percent) {
    takeFromDefence(blow, percent);
    noteBreach(blow);
}

void breachByScaling(Blow& blow, int percent) {
    scaleDefenceDown(blow, percent);
    noteBreach(blow);
}

// --- defence ---------------------------------------------------------------

void breachLessWithEachHit(Blow& blow, const Params& p) {
    enum { round, hits };
    int percent = p[0];
    const auto record = blow.attacker.roundSeidRecords.find(p.effect());
    if (record != blow.attacker.roundSeidRecords.end()) {
        // The record lowers the percent only if it was made in the current round, but the floor
        // p[2] applies whenever a record exists. With figures 50, 10 and 20, two hits this round
        // leave 30, and four leave 10, raised to 20.
        if (valueAt(record->second, round) == history->GetCurRound()) percent -= valueAt(record->second, hits) * p[1];
        percent = std::max(percent, p[2]);
    }
    breach(blow, percent);
}

void breachByCounter(Blow& blow, const Params& p) {
    // The counter itself is the percent; the effect's own figures are not used.
    if (blow.attacker.seidCounters.count(p.effect())) breach(blow, counterOf(blow.attacker, p.effect()));
}

void findWeakerSide(Blow& blow, const Params&) {
    // Defence is set anew here, so what earlier rows took from it is replaced and later rows cut
    // the new figure. A defence of 300 and an intelligence of 180 give 180.
    blow.defence = std::min(blow.targetAbility(kDefence), blow.targetAbility(kIntelligence));
}

void pierceClasses(Blow& blow, const Params& p) {
    if (p.lists(classOf(blow.target), 1)) takeFromDefence(blow, p[0]);
}

void breachByGroups(Blow& blow, const Params& p) {
    // Every group cuts what the one before left: 20 and 10 percent of 1000 leave 800, then 720,
    // not 700.
    for (const Params::Group group : p.groups()) breach(blow, group[0]);
}

void breachInInductStrike(Blow& blow, const Params& p) {
    if (blow.marks.inductFollowMap) breachByGroups(blow, p);
}

void breachInMutualStrike(Blow& blow, const Params& p) {
    if (blow.marks.chainAttackMap) breachByGroups(blow, p);
}

void breachScholar(Blow& blow, const Params& p) {
    if (blow.targetAbility(kPower) < blow.targetAbility(kIntelligence)) breachByScaling(blow, p[0]);
}

void breachSuperior(Blow& blow, const Params& p) {
    const int ability = p[0] - kPowerCode;
    // Indexes from 0 to kMpAbility are compared; a code outside that range leaves the defence
    // alone.
    if (ability < 0 || ability > kMpAbility) return;
    if (blow.attackerAbility(ability) < blow.targetAbility(ability)) breachByScaling(blow, p[1]);
}

bool isAnswer(const Blow& blow) {
    return blow.marks.actionType == ActionMarks::kCounterAttack || blow.marks.actionType == ActionMarks::kMutualAttack;
}

void pierceClassesFaceToFace(Blow& blow, const Params& p) {
    if (blow.marks.actionType != ActionMarks::kMainAttack && !isAnswer(blow)) return;
    // Place 0 is the percent, so classes start at place 1. There is no early exit: a class listed
    // twice cuts twice, 1000 at 30 percent going to 700 and then 490.
    for (int place = 1; place < p.size(); ++place)
        if (p[place] == classOf(blow.target)) scaleDefenceDown(blow, p[0]);
}

// By how much the terrain favours him beyond the first parameter; 0 when the effect has no step.
int terrainLead(const Blow& blow, const Params& p) {
    // Testing p[1] here also protects the division by it in pierceByTerrain.
    return p[1] > 0 ? blow.attacker.getLandAbilityGain(blow.moveTerrain) - p[0] : 0;
}

void pierceByTerrain(Blow& blow, const Params& p) {
    // Whole steps are counted before multiplying: a gain of 114 with figures 100, 5 and 3 leads by
    // 14, which is 2 steps and 6 percent.
    if (const int lead = terrainLead(blow, p); lead > 0) takeFromDefence(blow, lead / p[1] * p[2]);
}

void breachByTerrain(Blow& blow, const Params& p) {
    // Here p[1] multiplies the lead and p[2] is the cap: a lead of 15 with figures of 2 and 25
    // gives 30, held down to 25.
    if (const int lead = terrainLead(blow, p); lead > 0) breach(blow, std::min(lead * p[1], p[2]));
}

// Whichever group wins its roll, the first one's chance is also the percent.
void pierceByRoll(Blow& blow, const Params& p) {
    // Each group makes its own roll, and the first success returns, so the defence is cut once at
    // most.
    for (const Params::Group group : p.groups())
        if (group[0] >= ITools::getInstance()->getHmRand()) return scaleDefenceDown(blow, p[0]);
}

void breachFromRoughTerrain(Blow& blow, const Params& p) {
    if (blow.strikesFromRoughTerrain()) breachByScaling(blow, p[0]);
}

void breachInState(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups())
        if (isInState(blow.target, group[0])) breach(blow, group[1]);
}

void breachByStates(Blow& blow, const Params& p) {
    const int percent = std::min(p[0] * countStates(blow.target, StateKind::any), p[1]);
    // With no states the percent is 0, and skipping the breach also avoids noting one.
    if (percent > 0) breach(blow, percent);
}

void ignoreDefenceByLuck(Blow& blow, const Params& p) {
    const Params luckier = blow.ofAttacker(kLuckyBlow);
    // kLuckyBlow replaces the chance when the attacker holds it; the share of defence ignored
    // still comes from p[1] of this effect.
    if (!rollsBelow(luckier ? luckier[0] : p[0])) return;
    // The ignored part is kept apart from defence and is counted from 0 here, while
    // ignoreDefenceWhenPrimed builds on the value already there. Its row therefore has to follow
    // this one, or its share would be overwritten.
    blow.defenceIgnored = pierced(0, blow.defence, p[1]);
    blow.luckyPercent = luckier[1];
    noteBreach(blow);
}

void ignoreDefenceWhenPrimed(Blow& blow, const Params& p) {
    if (valueAt(blow.attacker.seidStates, p.effect(), 0) == 1)
        blow.defenceIgnored = pierced(blow.defenceIgnored, blow.defence, p[1]);
}

// --- power -----------------------------------------------------------------

void addIntelligence(Blow& blow, const Params& p) {
    const int terrain = terrainUnder(blow.attacker);
    const bool isInWater = terrain == Terrain::shallows || terrain == Terrain::stream || terrain == Terrain::river;
    blow.power += percentOf(blow.attackerAbility(kIntelligence), isInWater ? p[1] : p[0]);
}

void seeThroughMuscle(Blow& blow, const Params&) {
    // Power is judged as it stands at this row: after addIntelligence, but before addAbilities and
    // the later additions. resistMuscle reads the answer when the percent is weighed.
    blow.isMuscleOnly = blow.attackerAbility(kIntelligence) < blow.power;
}

void useIntelligence(Blow& blow, const Params&) {
    blow.power = std::max(blow.power, blow.attackerAbility(kIntelligence));
}

void useIntelligenceByWeather(Blow& blow, const Params& p) {
    constexpr int kWeather = 1;
    if (history->getCurAir() == kWeather) useIntelligence(blow, p);
}

void addAbilities(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups()) {
        const int ability = group[0] - kPowerCode;
        // A group whose code is out of range is passed over, and the remaining groups still count.
        if (ability >= 0 && ability < kFiveAbilities)
            blow.power += percentOf(plainAbility(blow.attacker, ability), group[1]);
    }
}

void addShareOfFigure(Blow& blow, const Params& p) {
    if (blow.attacker.getAbilityType(p[1]) == kPower) blow.power += shareOfFigure(blow.attacker, p);
}

void raisePowerAgainstWeaker(Blow& blow, const Params& p) {
    // The target must have a strictly smaller share of HP. A power of 200 with p[0] at 15 becomes
    // 230.
    if (exactHpPercent(blow.target) < exactHpPercent(blow.attacker))
        blow.power = scaledInDouble(blow.power, p[0] + 100);
}

void addDefenceInAnswer(Blow& blow, const Params& p) {
    if (!isAnswer(blow)) return;
    blow.power += percentOf(blow.attacker.getRealAbility(kDefence, false, false, -1, -1, -1, false, false), p[0]);
}

void addPercentOfFigure(Blow& blow, const Params& p) {
    // p[1] names the source figure, p[0] the percent and p[2] the ability that gains, so a p[2]
    // other than power is ignored here.
    if (p[2] == kPowerCode) blow.power += percentOf(figureByCode(blow.attacker, p[1]), p[0]);
}

void raisePowerByHitChance(Blow& blow, const Params& p) {
    // The hit chance must be known by now. At 90 with figures 10, 2 and 15, it gives 9 * 2 = 18
    // percent, held down to 15.
    blow.power += percentOf(blow.power, std::min(quotient(blow.hitChance, p[0]) * p[1], p[2]));
}

// --- neither ---------------------------------------------------------------

void markOpponentsAround(Blow& blow, const Params& p) {
    static constexpr int kMarkAmount = 11047, kMarkKind = 11048;
    if (countStates(blow.target, StateKind::helpful)) return;
    // The figures are copied into the lambda because p may be gone by the time it runs. The
    // attacker is held by reference and must outlive it.
    blow.whenChosen([&attacker = blow.attacker, area = p[0], kind = p[1], amount = p[2]] {
        for (const auto& [_, opponent] : attacker.isMapRectSizeWithMapType(area, true, false)) {
            opponent->tempSeidValues[kMarkAmount] = amount;
            opponent->tempSeidValues[kMarkKind] = kind;
        }
    });
}

// The mark of a mutual strike is spent on the first target of the next blow.
void stripShieldsAfterMutualStrike(Blow& blow, const Params&) {
    constexpr int kStripsShields = 1032;
    if (valueAt(blow.attacker.tempSeidValues, kMutualStrike) < 1) return;
    blow.whenChosen([&attacker = blow.attacker, &target = blow.target] {
        // exchange reads and clears the mark in one step and comes first in the condition, so the
        // mark is spent even when the attacker lacks 1032. Lambdas that run later for other
        // targets then find 0.
        if (std::exchange(attacker.tempSeidValues[kMutualStrike], 0) > 0 && attacker.isHadSpecial(kStripsShields))
            stripShields(target);
    });
}

void showAsTriggered(Blow& blow, const Params& p) {
    // No figure of the blow changes; the effect is merely noted as consulted.
    if (blow.attacker.seidStates.count(p.effect())) p.noteConsulted();
}

// Order counts here, as rows work on what earlier ones left. ignoreDefenceByLuck takes its share
// of the defence that remains after the breaches, and raisePowerByHitChance stands last so that
// its percent also covers the power added above.
constexpr Rule<Blow> kPowerAndDefence[] = {
    {attacker, 1057, breachLessWithEachHit},
    {attacker, 1047, markOpponentsAround},
    {attacker, 1074, addIntelligence},
    {attacker, 1059, breachByCounter},
    {always, kMutualStrike, stripShieldsAfterMutualStrike},
    {target, kResistsMuscle, seeThroughMuscle},
    {attacker, kBetterOfBoth, useIntelligence},
    {attacker, kWeatherWise, useIntelligenceByWeather},
    {attacker, 768, findWeakerSide},
    {attacker, 839, pierceClasses},
    {attacker, 972, breachInInductStrike},
    {attacker, 669, breachInMutualStrike},
    {attacker, 362, breachScholar},
    {attacker, 2047, breachSuperior},
    {attacker, 2060, pierceClassesFaceToFace},
    {attacker, 1020, pierceByTerrain},
    {attacker, 1049, breachByTerrain},
    {attacker, 213, pierceByRoll},
    {attacker, 773, breachFromRoughTerrain},
    {attacker, 962, breachInState},
    {attacker, 813, breachByStates},
    {attacker, 620, addAbilities},
    {attacker, 1302, addShareOfFigure},
    {attacker, 562, raisePowerAgainstWeaker},
    {attacker, 745, ignoreDefenceByLuck},
    {attacker, 660, ignoreDefenceWhenPrimed},
    {attacker, 1031, showAsTriggered},
    {attacker, 1200, addDefenceInAnswer},
    {attacker, 2048, addPercentOfFigure},
    {attacker, kPowerByHitChance, raisePowerByHitChance},
};

} // namespace

// Power and defence must already hold their starting values, since most rules only adjust them.
void weighPowerAndDefence(Blow& blow) { runRules(blow, kPowerAndDefence); }
