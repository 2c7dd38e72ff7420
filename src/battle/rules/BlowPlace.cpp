// What class, neighbours, place and run-up add to the damage of a normal attack.
#include "battle/flow/BattleControler.h"
#include "battle/rules/Blow.h"
#include "battle/rules/MovePath.h"
#include "battle/view/BattleActor.h"

namespace {

using enum Holder;

// Named because functions ask for them outside the table: resistFromNearby borrows the figures of
// 342, and both class bonuses first ask whether the target holds 348.
enum { resistsFromAfar = 342, deniesClassBonus = 348 };

// For groups of an amount followed by selectors.
int sumListing(const Params& p, int value) {
    // Matching groups add up instead of the first one winning: two groups of 10 and 5 that both
    // select the value give 15, and no match gives 0.
    int sum = 0;
    for (const Params::Group group : p.groups())
        if (group.listSelects(value)) sum += group[0];
    return sum;
}

// --- who meets whom --------------------------------------------------------

void raiseAgainstJobType(Blow& blow, const Params& p) { blow.percent += p.sumFor(blow.target.getActorJobType()); }

void raiseByWounds(Blow& blow, const Params& p) {
    const int maxHp = maxHpOf(blow.target);
    // One percent of the maximum is rounded down to a whole number before it divides the lost HP.
    // With 1250 max HP the step is 12, so 600 lost HP count as 50; figures of 10, 3 and 12 then
    // give 5 * 3 = 15, held down to 12.
    const int lost = quotient(maxHp - blow.target.GetCurHp(), maxHp / 100);
    blow.percent += std::min(quotient(lost, p[0]) * p[1], p[2]);
}

void raiseByDeepWounds(Blow& blow, const Params& p) {
    const int health =
        truncated(100.0f * (static_cast<float>(blow.target.GetCurHp()) / static_cast<float>(maxHpOf(blow.target))));
    // Health must be strictly below p[0]. The lost percent is cut to whole steps of p[1]: at 37
    // percent health with a step of 10, the 63 lost percent add 60.
    if (health < p[0]) blow.percent += quotient(100 - health, p[1]) * p[1];
}

void raiseByCounter(Blow& blow, const Params& p) {
    // The presence check keeps counterOf's answer for a missing counter out of the percent.
    if (blow.attacker.seidCounters.count(p.effect())) blow.percent += counterOf(blow.attacker, p.effect()) * p[1];
}

void raiseAgainstInferior(Blow& blow, const Params& p) {
    // p[0] is a code counted from kPowerCode and becomes an ability index here. A code below that
    // gives a negative index and no bonus; equal abilities give none either.
    const int ability = p[0] - kPowerCode;
    if (ability >= 0 && plainAbility(blow.target, ability) < plainAbility(blow.attacker, ability)) blow.percent += p[1];
}

void raiseByOwnStacks(Blow& blow, const Params& p) { blow.percent += blow.attacker.getBuffAddNum(p[0]) * p[1]; }

void raiseAfterStandingStill(Blow& blow, const Params&) { blow.percent += counterOf(blow.attacker, kStandsStill); }

void raiseOnOpenTerrain(Blow& blow, const Params& p) {
    const int terrain = terrainUnder(blow.attacker);
    if (terrain == Terrain::plain || terrain == Terrain::grass || terrain == Terrain::wasteland) blow.percent += p[0];
}

void raiseWhenInspired(Blow& blow, const Params&) { blow.percent += std::max(counterOf(blow.attacker, kInspires), 0); }

void resistJobType(Blow& blow, const Params& p) { blow.percent -= p.sumFor(blow.attacker.getActorJobType()); }

void raiseAgainstClasses(Blow& blow, const Params& p) {
    // A target holding 348 cancels the whole sum, not just a part of it.
    if (!blow.ofTarget(deniesClassBonus)) blow.percent += sumListing(p, classOf(blow.target));
}

void raiseFinelyAgainstClasses(Blow& blow, const Params& p) {
    if (!blow.ofTarget(deniesClassBonus)) blow.finePercent += sumListing(p, classOf(blow.target));
}

void resistMuscle(Blow& blow, const Params& p) {
    // seeThroughMuscle sets isMuscleOnly under this same effect in weighPowerAndDefence, so that
    // pass has to come before this one.
    if (blow.isMuscleOnly) blow.percent -= p[0];
}

void resistFromAfar(Blow& blow, const Params& p) {
    if (!blow.target.isAdjacent(&blow.attacker, -1)) blow.percent -= p[0];
}

// It has no figures of its own.
void resistFromNearby(Blow& blow, const Params&) {
    const Params p = blow.ofTarget(resistsFromAfar);
    if (blow.target.isAdjacent(&blow.attacker, p[0])) blow.percent -= p[1];
}

void resistClasses(Blow& blow, const Params& p) { blow.percent -= sumListing(p, classOf(blow.attacker)); }

void raiseAgainstMarked(Blow& blow, const Params& p) {
    const auto marked = blow.attacker.seidCounters.find(p.effect());
    // For this effect the counter holds the marked actor's id, not a count. Using find keeps a
    // missing mark from being taken for an id.
    if (marked != blow.attacker.seidCounters.end() && marked->second == blow.target.actorId) blow.percent += p[0];
}

// --- neighbours and the target's records -----------------------------------

void raiseBesideProtector(Blow& blow, const Params&) {
    constexpr int kSpursNeighbours = 992;
    // Two effects work together: a neighbour with kProtectsFromBlows opens the bonus, and the
    // amount is the sum of the second figures supplied by neighbours for 992. They need not be the
    // same neighbour.
    if (blow.attacker.isAroundActorByType(kProtectsFromBlows, true).empty()) return;
    const Params::List supplied = blow.attacker.isAroundActorByType(kSpursNeighbours, true);
    blow.percent += Params(supplied, kSpursNeighbours).sumAt(1);
}

void resistBesideProtector(Blow& blow, const Params&) { resistByNeighbours(blow, kProtectsFromBlows); }

void protectHimself(Blow& blow, const Params& p) {
    constexpr int kProtectsHimself = 984;
    const Params least = blow.ofTarget(kProtectsHimself);
    if (!least) return;
    // The figure of 984 is a floor under each group's amount: groups of 5 and 12 with a floor of 8
    // take off 8 + 12 = 20.
    for (const Params::Group group : p.groups()) blow.percent -= std::max(group[1], least[0]);
}

void resistUnderAuras(Blow& blow, const Params& p) {
    if (counterOf(blow.target, p.effect()) >= p[0]) blow.percent -= p[1];
}

void resistAfterSaving(Blow& blow, const Params& p) {
    if (blow.target.getAvoidDead()) blow.percent -= p[1];
}

void raiseWithDoubleAttack(Blow& blow, const Params& p) {
    // Holding both effects still adds p[0] once.
    if (blow.ofAttacker(kDoubleAttack) || blow.ofAttacker(kDoublesMainBlow)) blow.percent += p[0];
}

void raiseWhenSpent(Blow& blow, const Params& p) {
    const auto state = blow.attacker.seidStates.find(p.effect());
    // Place 1 of the state must be present and below 1; a missing state or place does not count as
    // spent.
    if (state != blow.attacker.seidStates.end() && state->second.count(1) && state->second.at(1) < 1)
        blow.percent += p[1];
}

// --- place and run-up ------------------------------------------------------

void raiseFromBehind(Blow& blow, const Params& p) {
    if (blow.attacker.isBackAttack(&blow.target)) blow.percent += p[0];
}

void giveWay(Blow& blow, const Params& p) {
    const DPoint from = blow.pushingCell();
    if (blow.ofAttacker(kPushes) || !blow.target.needAssault(from.x, from.y, &blow.attacker)) return;
    blow.entry.assault = 1;
    blow.percent -= p[0];
}

// The steps that count as a run-up. The partner of a pincer attack has not walked the way in the list.
int runUp(const Blow& blow) {
    constexpr int kLeastSteps = 2;
    const auto& pincer = blow.marks.carriedAttackMap;
    if (pincer && pincer->isJoinedBy(&blow.attacker)) return 0;
    const MovePath* way = blow.way();
    // 0 is the callers' sign for no run-up: no way or a path of one step gives 0, a path of three
    // gives 3.
    return way && way->path.size() >= kLeastSteps ? way->path.size() : 0;
}

void chargeAndAim(Blow& blow, const Params& p) {
    const int steps = runUp(blow);
    if (!steps) return;
    // Whole stretches count: 7 steps with figures 3, 5 and 10 make 2 stretches, so 20 more percent
    // and 10 more hit chance.
    const int stretches = quotient(steps, p[0]);
    blow.percent += stretches * p[2];
    blow.hitChance += stretches * p[1];
}

void charge(Blow& blow, const Params& p) {
    // p[0] works as extra steps, but without a run-up it adds nothing. Four steps with figures 1
    // and 3 give 15 percent. Effects 254 and 1219 both use this function, each with its own
    // figures.
    if (const int steps = runUp(blow)) blow.percent += (steps + p[0]) * p[1];
}

void raiseByUnusedMove(Blow& blow, const Params& p) {
    const MovePath* way = blow.way();
    // Without a known way nothing counts as unused. A speed of 6 and a path of 2 leave 4; figures
    // 5 and 15 turn that into 20, held down to 15.
    const int unused = way ? blow.attacker.GetActorSpeed(1) - way->path.size() : 0;
    if (unused > 0) blow.percent += std::min(unused * p[0], p[1]);
}

void raiseByDistance(Blow& blow, const Params& p) {
    const auto raiseFrom = [&](int x, int y) {
        blow.percent += (std::abs(x - blow.target.cellX) + std::abs(y - blow.target.cellY)) * p[0];
    };
    if (!BattleActor::moveList) return;
    // In an automatic run the distance is taken from the cell the attacker stands on, otherwise
    // from the end of the picked way. It is the sum of both axes: 2 across and 3 down make 5 times
    // p[0].
    if (BattleControler::auto_run) return raiseFrom(blow.attacker.cellX, blow.attacker.cellY);
    if (const MovePath* way = pickedWay()) raiseFrom(way->x, way->y);
}

void resistAfterOwnHit(Blow& blow, const Params& p) {
    if (valueAt(blow.target.tempSeidValues, p.effect()) < 0) blow.percent -= p[0];
}

void raiseWhenAloneInLine(Blow& blow, const Params& p) {
    if (blow.lineCount == 1) blow.percent += p[0];
}

void raiseAgainstSlow(Blow& blow, const Params& p) {
    // The clamp keeps a fast target from lowering the percent: with figures 3 and 6, a speed of 4
    // gives 6 and a speed of 8 gives 0.
    blow.percent += std::max((p[1] - blow.target.GetActorSpeed(1)) * p[0], 0);
}

void raiseAgainstUnengaged(Blow& blow, const Params& p) {
    if (blow.target.SeparateState(1)) blow.percent += p[0];
}

// The functions defined above add to or take from sums and do not read the running percent, so
// swapping their rows leaves the total unchanged. kProtectsFromBlows has three rows because it
// works for the attacker's neighbours, for the target's neighbours and for the target himself.
constexpr Rule<Blow> kPercentByPlace[] = {
    {attacker, 255, raiseAgainstJobType},
    {target, 1376, shared<resistMen>},
    {attacker, 1081, raiseByWounds},
    {attacker, 1202, raiseByDeepWounds},
    {attacker, 1326, raiseByCounter},
    {attacker, 1203, raiseAgainstInferior},
    {attacker, 1374, raiseByOwnStacks},
    {always, kStandsStill, raiseAfterStandingStill},
    {attacker, 1065, raiseOnOpenTerrain},
    {always, kInspires, raiseWhenInspired},
    {target, 347, resistJobType},
    {attacker, 256, raiseAgainstClasses},
    {attacker, 1303, raiseFinelyAgainstClasses},
    {target, kResistsMuscle, resistMuscle},
    {target, resistsFromAfar, resistFromAfar},
    {target, 343, resistFromNearby},
    {target, 344, resistClasses},
    {attacker, 1082, raiseAgainstMarked},
    {always, kRalliesHelped, shared<raiseByHelpedComrades>},
    {always, kProtectsFromBlows, raiseBesideProtector},
    {always, kProtectsFromBlows, resistBesideProtector},
    {target, kProtectsFromBlows, protectHimself},
    {target, kResistsUnderAuras, resistUnderAuras},
    {target, kHardenedBySaving, resistAfterSaving},
    {attacker, kPowerByHitChance, raiseWithDoubleAttack},
    {attacker, 1038, shared<raiseAgainstWeak>},
    {attacker, kFirstHits, raiseWhenSpent},
    {attacker, 258, raiseFromBehind},
    {target, 350, giveWay},
    {attacker, 1072, chargeAndAim},
    {attacker, 254, charge},
    {attacker, 1219, charge},
    {attacker, 836, raiseByUnusedMove},
    {attacker, 260, raiseByDistance},
    {target, 354, resistAfterOwnHit},
    {attacker, 262, raiseWhenAloneInLine},
    {attacker, 263, raiseAgainstSlow},
    {attacker, 259, raiseAgainstUnengaged},
};

} // namespace

// Besides percent, this pass can change finePercent, hitChance and the entry's assault mark.
void weighPercentByPlace(Blow& blow) { runRules(blow, kPercentByPlace); }
