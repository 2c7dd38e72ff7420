// What health, states, shields, gear and the course of the action add to the damage of a
// normal attack.
#include "battle/rules/Blow.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// A group that selects all matches even a general without any state.
bool selectsState(const Params::Group& group, const HistoryActor& general) {
    return group.selectsAll() || isInState(general, group[0]);
}

// --- the attacker's effects ------------------------------------------------

void raiseByMove(Blow& blow, const Params& p) { blow.percent += blow.attacker.getTotalAbility(kTotalMove) * p[0]; }

// Compares the way the attacker already faces with the direction of the target's cell: p[1] if
// they agree, p[0] if he would have to turn.
void raiseByFacing(Blow& blow, const Params& p) {
    const bool facesTarget =
        blow.attacker.facing == blow.attacker.getActionDirect(blow.target.cellX, blow.target.cellY);
    blow.percent += facesTarget ? p[1] : p[0];
}

// Matching groups add up, unlike in raiseByWoundsInState, where the first match ends the search.
void raiseInState(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups())
        if (selectsState(group, blow.target)) blow.percent += group[1];
}

void raiseByDebuffs(Blow& blow, const Params& p) {
    const int percent = countStates(blow.target, StateKind::harmful) * p[0];
    // The cap is optional: without a second parameter the percent grows with the number of harmful
    // states unchecked.
    blow.percent += p.size() > 1 ? std::min(percent, p[1]) : percent;
}

// Lower health or one matching state is enough, and p[0] is added once however many of them hold.
void raiseAsUnderdog(Blow& blow, const Params& p) {
    constexpr int kState = 2;
    bool applies = hpPercent(blow.attacker) < hpPercent(blow.target);
    int place = kState;
    for (const Params::Group group : p.groups()) {
        // The state sits third in its group. Its absolute place is checked against the size first,
        // because a short parameter list may end before it, and then health alone decides.
        applies |= place < p.size() && (group.selectsAll(kState) || isInState(blow.target, group[kState]));
        place += p.width();
    }
    if (applies) blow.percent += p[0];
}

// The attacker's class may be a wildcard, the target's must match exactly. Several matching groups
// add up.
void raiseByClassPair(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selects(classOf(blow.attacker)) && group[1] == classOf(blow.target)) blow.percent += group[2];
}

// The area is a set of offsets laid around the attacker's current cell. Three opponents found
// there with p[0] 5 give 15 percent.
void raiseByOpponentsInReach(Blow& blow, const Params& p) {
    HistoryActor& attacker = blow.attacker;
    int opponents = 0;
    for (const auto& [_, offset] : attacker.getAttackAreaPoint())
        if (history->FindOppoActorPosition(&attacker, attacker.cellX + offset.first, attacker.cellY + offset.second))
            ++opponents;
    blow.percent += opponents * p[0];
}

// Needs a shared row or column. The neighbouring cell gives nothing, since the distance is lowered
// by one: distance 3 gives 2 x p[0].
void raiseAlongLine(Blow& blow, const Params& p) {
    if (blow.attacker.cellX == blow.target.cellX || blow.attacker.cellY == blow.target.cellY)
        blow.percent += (blow.attacker.getDistance(&blow.target) - 1) * p[0];
}

void raiseAgainstFavoured(Blow& blow, const Params& p) {
    if (terrainAptitude(blow.target) > p[0]) blow.percent += p[1];
}

// Against a guard the parameter is the whole damage, not what is added.
void raiseAfterAiming(Blow& blow, const Params& p) {
    // Both flags are set by weighHitChance, so that stage has to come first. With a guard, a p[3]
    // of 150 means 50 percent more and a p[3] of 60 means 40 less.
    if (blow.aimsAtState) blow.percent += blow.meetsGuard ? p[3] - 100 : p[2];
}

// Counts the helpful states of the general and of those getNearActor returns for p[0] - 1. The cap
// p[2] limits the states, not the percent: 12 states with p[1] 4 and p[2] 10 give 40.
int percentByHelpfulStates(HistoryActor& general, const Params& p) {
    int states = countStates(general, StateKind::helpful);
    for (const HistoryActor* comrade : general.getNearActor(p[0] - 1, true))
        states += countStates(*comrade, StateKind::helpful);
    return std::min(states, p[2]) * p[1];
}

void raiseByHelpfulStates(Blow& blow, const Params& p) { blow.percent += percentByHelpfulStates(blow.attacker, p); }

// The luck has been rolled before this stage. Its share of baseDamage is noted separately so that
// the preview can leave it out.
void raiseByLuck(Blow& blow, const Params&) {
    if (blow.luckyPercent < 1) return;
    blow.percent += blow.luckyPercent;
    blow.luckyDamage = percentOf(blow.baseDamage, blow.luckyPercent);
}

// The counter is looked up by the effect's own number, so the rows that share this function count
// separately. A count of 4 with p[0] 5 and p[1] 15 gives 15, not 20.
void raiseByCounterUpTo(Blow& blow, const Params& p) {
    const int count = counterOf(blow.attacker, p.effect());
    if (count > 0) blow.percent += std::min(count * p[0], p[1]);
}

// True only for a blow on the attacker's own turn that carries none of the four marks for chained,
// repeated, special or carried attacks.
bool opensAction(const Blow& blow) {
    const ActionMarks& marks = blow.marks;
    return blow.attacker.camp == history->turnSide && !marks.chainAttackMap && !marks.attackTwiceMap &&
           !marks.specialAttackMap && !marks.carriedAttackMap;
}

void raiseOpeningBlow(Blow& blow, const Params& p) {
    if (!opensAction(blow)) return;
    const int blows = counterOf(blow.attacker, p.effect());
    // Asks for the key itself, since a missing counter and one at 0 both read as no blows. If the
    // key exists and the follow-up mark is set, p[1] applies even at a count of 0, ahead of the
    // opening bonus p[0].
    if (blow.marks.destroyFollowMap && blow.attacker.seidCounters.count(p.effect()) && blows <= p[2])
        blow.percent += p[1];
    else if (blows == 0)
        blow.percent += p[0];
}

// The bonus shrinks to a floor: with {30, 10, 5} successive counts from 0 give 30, 20, 10 and then
// 5.
void raiseLessWithEachBlow(Blow& blow, const Params& p) {
    blow.percent += std::max(p[0] - counterOf(blow.attacker, p.effect()) * p[1], p[2]);
}

void raiseByWoundsInState(Blow& blow, const Params& p) {
    const int lost = lostHpPercent(blow.target);
    if (lost < 1 || !countStates(blow.target, StateKind::any)) return;
    for (const Params::Group group : p.groups()) {
        if (!selectsState(group, blow.target)) continue;
        // Lost health counts in whole steps: 45 percent lost with a step of 10 makes 4 steps, and
        // group[2] 5 then adds 20. A step of 0 adds nothing, but still ends the search.
        blow.percent += group[2] * quotient(lost, group[1]);
        return;
    }
}

// --- flat damage -----------------------------------------------------------

void addOfDefence(Blow& blow, const Params& p) { blow.flatDamage += percentOf(blow.defence, p[0]); }

// Flat damage joins after the percents in writeDamage, so neither bonuses nor resistances change
// it.
void addOfLevel(Blow& blow, const Params& p) { blow.flatDamage += percentOf(blow.attacker.GetActorLv(), p[0]); }

void addByCrowd(Blow& blow, const Params& p) {
    // Without an item in place 0 the crowd adds nothing.
    if (itemIn(blow.attacker, 0)) blow.flatDamage += p[0] * blow.attacker.RangeOfNumbers();
}

void addByGearAndTerrain(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups())
        if (suitsGearAndTerrain(blow, group)) blow.flatDamage += group[2];
}

// --- states given and taken ------------------------------------------------

void raiseOrInflict(Blow& blow, const Params& p) {
    constexpr int kItsBuff = 9;
    // One or the other: a festering target takes more damage, while someone else receives the buff
    // and takes no extra damage from this rule.
    if (isInStateOfType(blow.target, kFestering))
        blow.percent += p[0];
    else
        blow.entry.addBuff[kItsBuff] = 1;
}

// The bonus is paid once in any case and again for each state dispelled: with p[0] 10, places 0 to
// 2 bring it to 40. Two states of one type raise it twice but share one key in eliminatePlusBuff.
void raiseByDispelling(Blow& blow, const Params& p) {
    constexpr int kMostDispelled = 3;
    blow.percent += p[0];
    for (const auto& [place, buffId] : blow.target.getAllEffectiveBuff(true, true)) {
        if (place >= kMostDispelled) break;
        blow.entry.eliminatePlusBuff[stateTypeOf(buffId)] = 1;
        blow.percent += p[0];
    }
}

void inflictAllByOneRoll(Blow& blow, const Params& p) {
    // A single roll decides for all groups, so the states come together or not at all.
    if (rand() % 100 > p[0]) return;
    for (const Params::Group group : p.groups()) blow.entry.addBuff[group[1]] = 1;
}

// --- the target's effects --------------------------------------------------

void resist(Blow& blow, const Params& p) { blow.percent -= p[0]; }

// Equal health also counts, and the exact percents are compared so that rounding cannot make
// unequal generals look equal.
void resistHealthier(Blow& blow, const Params& p) {
    if (exactHpPercent(blow.target) <= exactHpPercent(blow.attacker)) blow.percent -= p[0];
}

void resistAtCostOfSkills(Blow& blow, const Params& p) { blow.percent -= p[1]; }

// Stacks are counted by the effect's own number as state type: 3 stacks with p[2] 5 take off 15
// percent.
void resistByStateStacks(Blow& blow, const Params& p) {
    blow.percent -= blow.target.getBuffAddNumByType(p.effect()) * p[2];
}

// The counterpart of raiseAsUnderdog under the same effect number, but with p[1] and by health
// alone. Equal health gives nothing.
void resistAsUnderdog(Blow& blow, const Params& p) {
    if (hpPercent(blow.target) < hpPercent(blow.attacker)) blow.percent -= p[1];
}

// The table counts terrain from 1, so a moveTerrain of 3 matches a 4. Only the target's class may
// be a wildcard.
void resistClassOnTerrain(Blow& blow, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selects(classOf(blow.target)) && group[1] == blow.moveTerrain + 1 &&
            group[2] == classOf(blow.attacker))
            blow.percent -= group[3];
}

void resistShotsByStacks(Blow& blow, const Params& p) {
    if (blow.attacker.getActorJobType() == kRangedJobs) resistByStacks(blow, p);
}

// Each count takes off one percent. A negative counter is held at 0, as it would otherwise raise
// the damage.
void resistByCounter(Blow& blow, const Params& p) { blow.percent -= std::max(counterOf(blow.target, p.effect()), 0); }

void resistByHelpfulStates(Blow& blow, const Params& p) { blow.percent -= percentByHelpfulStates(blow.target, p); }

// An effect listed for both holders weighs each side separately, and the results meet in one sum:
// under 908, 40 percent for the attacker's states and 24 for the target's leave 16.
constexpr Rule<Blow> kPercentByCondition[] = {
    {attacker, 251, shared<raiseAlways>},
    {always, kDamageAura, shared<raiseByAura>},
    {attacker, 650, shared<raiseAlways>},
    {attacker, 264, raiseByMove},
    {attacker, 265, raiseByFacing},
    {target, 353, shared<resistAlone>},
    {target, 341, resist},
    {target, 651, resist},
    {target, 563, resistHealthier},
    {attacker, 675, shared<weakenAgainstHealthier>},
    {attacker, 678, shared<weakenOnceCounted>},
    {target, 679, resistAtCostOfSkills},
    {target, 19, resistByStateStacks},
    {attacker, 291, addOfDefence},
    {attacker, 554, raiseInState},
    {attacker, 777, raiseByDebuffs},
    {attacker, 918, raiseAsUnderdog},
    {target, 918, resistAsUnderdog},
    {attacker, 294, addOfLevel},
    {attacker, 293, addByCrowd},
    {attacker, 952, addByGearAndTerrain},
    {attacker, 956, raiseByClassPair},
    {target, 957, resistClassOnTerrain},
    {attacker, 512, raiseByOpponentsInReach},
    {attacker, 307, shared<raiseByTargetHealth>},
    {attacker, 308, raiseOrInflict},
    {attacker, 309, raiseByDispelling},
    {attacker, 2049, inflictAllByOneRoll},
    {target, kStacksArmour, resistShotsByStacks},
    {attacker, 761, raiseAlongLine},
    {attacker, 764, raiseAgainstFavoured},
    {attacker, kAimsAtState, raiseAfterAiming},
    {target, kCharges, shared<resistByCharges>},
    {target, 901, shared<resistWhileFresh>},
    {target, 892, shared<resistOnceCounted>},
    {target, 902, shared<resistInState>},
    {target, 903, shared<resistWhileShielded>},
    {target, 1067, resistByCounter},
    {attacker, 1028, shared<raiseAgainstUnshielded>},
    {always, kBracesForRound, shared<resistThisRound>},
    {attacker, 908, raiseByHelpfulStates},
    {target, 908, resistByHelpfulStates},
    {attacker, kLuckyBlow, raiseByLuck},
    {attacker, 617, raiseByCounterUpTo},
    {attacker, 1084, raiseByCounterUpTo},
    {attacker, 659, raiseOpeningBlow},
    {attacker, 662, raiseLessWithEachBlow},
    {attacker, 663, raiseByWoundsInState},
    {attacker, 710, shared<raiseFromHealth>},
    {attacker, 712, shared<raiseBelowOwnHealth>},
    {attacker, 719, shared<raiseOnGoodTerrain>},
    {attacker, 723, shared<raiseBelowHealth>},
    {target, 714, shared<resistFromHealth>},
    {target, 718, shared<resistOnGoodTerrain>},
    {target, 721, shared<resistBelowHealth>},
};

} // namespace

// Adds to the percent that weighPercentByPlace has left. Needs the final defence and baseDamage,
// which addOfDefence and raiseByLuck read, and must run before writeDamage uses the sums.
void weighPercentByCondition(Blow& blow) { runRules(blow, kPercentByCondition); }
