// The counts that generals keep of hits and misses, which later actions read.
#include "battle/rules/Hit.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

// Missing values start from 0, so a fresh record needs no setup and comes out switched on with one
// stack.
void addStack(HistoryActor::Ids& record) {
    record[kIsOn] = 1;
    ++record[kStacks];
}

// --- before the roll ---------------------------------------------------------

void tallyBlow(Hit& hit, const Params& p) { ++hit.attacker.seidHitRecords[p.effect()][kStacks]; }

void tallyBlowAndMove(Hit& hit, const Params& p) {
    tallyBlow(hit, p);
    // A blow made with an assault or a drag counts double, once for the blow and once for the
    // move.
    if (hit.marks.assaultState || hit.marks.dragState) tallyBlow(hit, p);
}

void countBlowUpToLimit(Hit& hit, const Params& p) {
    // The first blow stores 1 directly; later ones go up by 1 to the limit in p[1].
    if (!hit.attacker.seidCounters.try_emplace(p.effect(), 1).second) raiseCounter(hit.attacker, p.effect(), 1, p[1]);
}

void buildUp(Hit& hit, const Params& p) { addStack(hit.attacker.seidHitRecords[p.effect()]); }

// Blows fill the store; once it is full they empty it again.
void fillOrEmptyStore(Hit& hit, const Params& p) {
    const auto [found, isNew] = hit.attacker.seidStates.try_emplace(p.effect());
    HistoryActor::Ids& store = found->second;
    if (store[kIsOn]) {
        // With p[0] = 3, three blows take the stacks to 1, 2 and 3 and switch the store on; the
        // next three take them to 2, 1 and 0 and switch it off. isNew keeps the very first blow
        // from filling the store by itself.
        if (--store[kStacks] < 1) store[kIsOn] = 0;
    } else if (++store[kStacks] >= p[0] && !isNew) {
        store = {{kIsOn, 1}, {kStacks, p[0]}};
    }
}

void countBlowTaken(Hit& hit, const Params&) {
    constexpr int kHits = 1;
    // This runs before the roll, so a blow counts even if it then misses.
    if (hit.hurts()) ++hit.target.roundHitCounts[kHits];
}

void stackByCountering(Hit& hit, const Params& p) {
    if (hit.isOfKind({kCounterAttack})) addStack(hit.attacker.seidStates[p.effect()]);
}

void stackByDaring(Hit& hit, const Params& p) {
    // Equal defence does not count; the attacker's must be strictly lower.
    if (hit.hurts() && plainAbility(hit.attacker, kDefence) < plainAbility(hit.target, kDefence))
        addStack(hit.attacker.seidStates[p.effect()]);
}

void halveChance(Hit& hit, const Params&) { hit.entry.probability /= 2; }

constexpr Rule<Hit> kWoundingBlow[] = {
    {attacker, 793, tallyBlowAndMove},  {attacker, 1326, countBlowUpToLimit}, {attacker, kBuildsUpBlows, buildUp},
    {attacker, kMarksRound, tallyBlow}, {attacker, 660, fillOrEmptyStore},
};

// These rules record what was tried, whatever the roll brings. halveChance has to be here too,
// since it must change the probability before it is rolled on.
constexpr Rule<Hit> kBeforeRoll[] = {
    {target, kEvadesByHits, ifBlow<countBlowTaken>},
    {attacker, kEvadesByCountering, stackByCountering},
    {attacker, kEvadesByDaring, stackByDaring},
    {attacker, kDisarmed, halveChance},
};

// --- after the roll ----------------------------------------------------------

void gatherAgainstUnafflicted(Hit& hit, const Params& p) {
    if (!hit.lands() || countStates(hit.target, StateKind::harmful) > 0) return;
    // The first step stops at p[0] and later ones at p[1]: with 10 and 30, the counter goes 10,
    // 20, 30 and stays there.
    raiseCounter(hit.attacker, p.effect(), p[0], counterOf(hit.attacker, p.effect()) ? p[1] : p[0]);
}

void countMissesInRow(Hit& hit, const Params& p) {
    int& misses = hit.attacker.seidCounters[p.effect()];
    // One landed blow breaks the row, so misses from before it are not carried on.
    misses = hit.lands() ? 0 : misses + 1;
}

// This keeps just the last result, 1 for a miss and 0 for a landed skill, where countMissesInRow
// keeps a running count.
void noteMiss(Hit& hit, const Params& p) { hit.attacker.seidCounters[p.effect()] = !hit.lands(); }

void countHitsTakenInRow(Hit& hit, const Params& p) {
    if (hit.isItem()) return;
    int& hits = hit.target.seidCounters[p.effect()];
    hits = hit.lands() ? hits + 1 : 0;
}

constexpr Rule<Hit> kAfterRoll[] = {
    {attacker, 1048, ifBlow<gatherAgainstUnafflicted>},
    {attacker, 942, ifBlow<countMissesInRow>},
    {attacker, 1311, ifSkill<noteMiss>},
    {target, 943, countHitsTakenInRow},
};

// --- hits that have landed and hurt ------------------------------------------

constexpr int kLearnsFromMisses = 1379;
// The effect works in two halves: countHarmfulCast counts hits in kLanded, and drawStatesByTargets
// uses the sum when the action closes.
constexpr int kStatesByTargets = 935;

// Two types of skill and one single skill set off nothing further, though they hurt.
bool isOpenAttackSkill(const Hit& hit) {
    constexpr int kQuietType = 907, kOtherQuietType = 914;
    return hit.skill && hit.skill->object == 0 && hit.skillType != kQuietType && hit.skillType != kOtherQuietType;
}

bool canSetOffMore(const Hit& hit) {
    constexpr int kQuietSkill = 16;
    return isOpenAttackSkill(hit) && !hit.isSkill(kQuietSkill);
}

bool isBlowOfHisOwn(const Hit& hit) {
    // Double attacks are not among the excluded kinds, so their blows still charge him.
    return hit.isBlow() && !hit.isOfKind({kCounterAttack, kMutualAttack, kPursuitAttack, kPincerAttack});
}

void countHarmfulCast(Hit& hit, const Params&) { hit.whole.harmfulCasts += canSetOffMore(hit); }

void listForRelay(Hit& hit, const Params&) {
    ActionMarks& marks = hit.marks;
    // Place 0 holds the caster and targets start at 1, so the count leaves him out. Stopping at
    // kListLength - 1 keeps the increment below within the list.
    if (!canSetOffMore(hit) || hit.isSecondCast() || marks.strikeListCount >= ActionMarks::kListLength - 1) return;
    if (marks.strikeListCount == 0) marks.strikeList[0] = hit.attacker.actorId;
    marks.strikeList[++marks.strikeListCount] = hit.target.actorId;
}

// applyLandedHit raises this counter for skills that miss; a skill that lands and wounds removes
// it.
void forgetMisses(Hit& hit, const Params& p) { hit.attacker.seidCounters.erase(p.effect()); }

void drawStatesWhileInState(Hit& hit, const Params& p) {
    enum { ownState, picks, firstBuff };
    if (hit.attacker.getBuffAddNum(p[ownState]) <= 0) return;
    std::set<int> open;
    // The set drops repeated ids, so the loop ends once the distinct ones run out, even if more
    // picks are allowed.
    for (int place = firstBuff; place < p.size(); ++place) open.insert(p[place]);
    for (int taken = 0; taken < p[picks] && !open.empty();) {
        const int buffId = p[firstBuff + rand() % (p.size() - firstBuff)];
        // An id already taken is drawn again without using up a pick. Because the draw is over the
        // full list, an id listed twice is likelier to come first.
        if (!open.erase(buffId)) continue;
        ++hit.entry.addBuff[buffId];
        ++taken;
    }
}

void charge(Hit& hit, const Params& p) {
    if (isBlowOfHisOwn(hit) && valueAt(hit.attacker.seidStates, kChargeState, kStacks) < p[0])
        ++hit.attacker.seidStates[kChargeState][kStacks];
}

void renewCharges(Hit& hit, const Params& p) {
    // His own blow refills the charges to p[0], and loseCharge takes one for a wounding hit on
    // him. setTypeTimes is given the same number in both, and the two must stay in step.
    if (isBlowOfHisOwn(hit)) hit.attacker.setTypeTimes(hit.attacker.seidCounters[p.effect()] = p[0]);
}

void loseCharge(Hit& hit, const Params& p) {
    // The check keeps the counter from going below 0.
    if (counterOf(hit.target, p.effect()) > 0) hit.target.setTypeTimes(--hit.target.seidCounters[p.effect()]);
}

void gainMomentum(Hit& hit, const Params& p) {
    enum { rounds, since, count, perStack };
    HistoryActor::Ids& record = hit.attacker.roundSeidRecords[p.effect()];
    // A missing or used-up record starts afresh and is raised to 1 below. With p[1] = 3 the count
    // stops at 3, and a full record returns early, so its round stays that of the last stack
    // gained.
    if (record[count] <= 0)
        record = {{rounds, p[2]}, {count, 0}, {perStack, p[0]}};
    else if (record[count] >= p[1])
        return;
    record[since] = history->GetCurRound();
    hit.attacker.setTypeTimes(++record[count]);
}

void countBlowOnce(Hit& hit, const Params& p) {
    // The flag belongs to the whole action, so a blow that strikes several targets counts once.
    if (!std::exchange(hit.whole.hasCountedBlow, true)) ++hit.attacker.seidCounters[p.effect()];
}

void throwBackState(Hit& hit, const Params& p) { ++hit.action.reboundBuffId[p[0]]; }

// The states of his effect that have failed their roll come all the same when effect 664 lists them.
void forceStates(Hit& hit, const Params& p) {
    constexpr int kSureStates = 664;
    for (const Params::Group sure : hit.ofAttacker(kSureStates).groups())
        for (const Params::Group own : p.groups())
            if (own[0] == sure[0]) hit.entry.addBuff.try_emplace(own[0], 1);
}

void castBackAtOnce(Hit& hit, const Params& p) {
    // Second casts and double attacks do not provoke him, so one action is not answered for its
    // repeat as well.
    const bool provokes =
        hit.skill ? isOpenAttackSkill(hit) && !hit.isSecondCast() : !hit.isOfKind({ActionMarks::kDoubleAttack});
    // He also stays quiet if a special skill has been given already, as by riseWithSkill, or if
    // this hit fells him.
    if (!provokes || hit.marks.specialSkillGiven || hit.fells()) return;
    hit.marks.specialSkillGiven = 1;
    hit.entry.specialSkillId = p[0];
}

void countHitTaken(Hit& hit, const Params& p) { countShown(hit.target, p.effect(), p[2]); }

constexpr Rule<Hit> kLanded[] = {
    {attacker, kStatesByTargets, countHarmfulCast},
    {attacker, kRelaysSkill, listForRelay},
    {attacker, kLearnsFromMisses, ifSkill<forgetMisses>},
    {attacker, 1377, ifSkill<drawStatesWhileInState>},
    {attacker, kCharges, charge},
    {attacker, 892, renewCharges},
    {attacker, kMomentum, ifBlow<gainMomentum>},
    {attacker, kCountsBlows, ifBlow<countBlowOnce>},
    {target, 1346, ifBlow<throwBackState>},
    {attacker, kStatesByChance, ifBlow<forceStates>},
    {attacker, kStatesForAim, ifBlow<forceStates>},
    {target, 892, loseCharge},
    {target, 936, castBackAtOnce},
    {target, kCountsHitsTaken, countHitTaken},
};

// --- after the last entry ----------------------------------------------------

void countAttack(Resolution& whole, const Params& p) {
    if (whole.isBlow()) ++whole.attacker.seidCounters[p.effect()];
}

void alternate(Resolution& whole, const Params& p) {
    int& isArmed = whole.attacker.seidCounters[p.effect()];
    isArmed = !isArmed;
}

void alternateByCuts(Resolution& whole, const Params& p) {
    if (whole.metCriticalCut) alternate(whole, p);
}

void armByCut(Resolution& whole, const Params& p) {
    // holdAtThreshold spends this charge on a later hit. Setting it to 1 rather than adding means
    // that charges do not pile up.
    if (whole.metCriticalCut) whole.attacker.seidCounters[p.effect()] = 1;
}

void gatherBreach(Resolution& whole, const Params& p) {
    if (whole.action.skill || !whole.isOfKind({kMainAttack, kCounterAttack})) return;
    // The first attack stores p[0] as it is, and later ones add p[0] up to p[1].
    if (!whole.attacker.seidCounters.try_emplace(p.effect(), p[0]).second)
        raiseCounter(whole.attacker, p.effect(), p[0], p[1]);
}

// Clearing waits for the close of the action, so the counter stays as it is while the hits are
// worked out.
void disarm(Resolution& whole, const Params& p) { whole.attacker.seidCounters[p.effect()] = 0; }

void healWeakestMore(Resolution& whole, const Params& p) {
    const ActionGain& action = whole.action;
    const auto record = whole.attacker.roundSeidRecords.find(p.effect());
    if (!action.skill || action.skill->seid != kSkillHeals || record == whole.attacker.roundSeidRecords.end()) return;
    // The record is an older one when this cast has reached nobody.
    const int index = valueAt(record->second, 0);
    if (index >= action.singleGains.count() || !action.singleGains[index]->hitActor) return;
    ActionSingleGain& weakest = *action.singleGains[index];
    // The room is what the ordinary heal leaves open. With 1000 maximum HP, 600 left and a heal of
    // 300, it is 100, so an extra 50 percent is cut from 150 to 100.
    const int room = maxHpOf(*weakest.hitActor) - weakest.hitActor->GetCurHp() - weakest.gain_hp;
    weakest.attackOtherHp = std::min(percentOf(weakest.gain_hp, p[0]), room);
}

void drawStatesByTargets(Resolution& whole, const Params& p) {
    if (whole.harmfulCasts == 0) return;
    // With 20, 10 and a ceiling of 50, two hits give a chance of 40, and four give 50 instead of
    // 60. The groups roll separately, so several states may come at once.
    const int chance = std::min(p[1] + p[2] * whole.harmfulCasts, p[3]);
    for (const Params::Group group : p.groups())
        if (rollsBelow(chance)) whole.action.firstEntry()->addBuff[group[0]] = 1;
}

constexpr Rule<Resolution> kClosing[] = {
    {attacker, 1366, countAttack},
    {attacker, kPiercesByTurns, alternateByCuts},
    {attacker, kPassesThreshold, armByCut},
    {attacker, 1059, gatherBreach},
    {attacker, kHarderByTurns, alternate},
    {attacker, kHarderOnce, disarm},
    {attacker, kHealsWeakestMore, healWeakestMore},
    {attacker, kStatesByTargets, drawStatesByTargets},
};

} // namespace

void tallyBeforeRoll(Hit& hit) {
    // These tallies need a blow that wounds, while the rules in kBeforeRoll test for themselves
    // what they need.
    if (hit.isBlow() && hit.wounds()) runRules(hit, kWoundingBlow);
    runRules(hit, kBeforeRoll);
}

void tallyAfterRoll(Hit& hit) { runRules(hit, kAfterRoll); }

void applyLandedHit(Hit& hit) {
    // Misses are counted here because kLanded runs for wounding hits alone. A skill that lands
    // without wounding neither raises the counter nor clears it.
    if (hit.skill && !hit.lands() && hit.attacker.isHadSpecial(kLearnsFromMisses))
        ++hit.attacker.seidCounters[kLearnsFromMisses];
    if (hit.wounds() && !hit.isItem()) runRules(hit, kLanded);
}

void closeAction(Resolution& whole) { runRules(whole, kClosing); }
