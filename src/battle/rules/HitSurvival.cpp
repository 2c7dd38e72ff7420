// How a struck general limits his loss, or lives through a hit that would fell him.
#include "battle/rules/Hit.h"
#include "battle/rules/States.h"
#include "model/BattleField.h"

namespace {

using enum Holder;

// --- protections -------------------------------------------------------------

void capLoss(Hit& hit, int loss) {
    constexpr int kCarriesPastCaps = 1314;
    // The carried share is worked out from the uncapped gain, so this must stay ahead of the line
    // that overwrites it.
    if (hit.isFirst()) hit.entry.attackOtherHp -= percentOf(hit.gain, hit.ofAttacker(kCarriesPastCaps)[0]);
    hit.gain = -loss;
}

// The attacker's charge against this is spent on any target, whether he has the effect or not.
void holdAtThreshold(Hit& hit, const Params&) {
    constexpr int kHoldsAtThreshold = 895;
    // armByCut sets this charge to 1 when an action closes. Using it up ends the rule before the
    // target's effect is looked at.
    if (counterOf(hit.attacker, kPassesThreshold) == 1) {
        hit.attacker.seidCounters[kPassesThreshold] = 0;
        return;
    }
    const Params p = hit.ofTarget(kHoldsAtThreshold);
    // With 1000 maximum HP, a threshold of 40 percent and 700 HP left, 300 lies above it: a hit of
    // 450 is capped at 300 and leaves him 400. Once he is at or below the threshold, the effect no
    // longer holds.
    const int aboveThreshold = hit.target.GetCurHp() - percentOf(maxHpOf(hit.target), p[0]);
    if (p && aboveThreshold > 0 && hit.damage() > aboveThreshold && rollsBelow(p[1])) capLoss(hit, aboveThreshold);
}

void takeBlowOnMp(Hit& hit, const Params& p) {
    const int mp = hit.target.GetCurMp();
    for (const Params::Group group : p.groups()) {
        if (!hit.hurts() || mp < group[0]) continue;
        // The exchange moves the whole loss to MP and zeroes the gain, so the remaining groups are
        // skipped. With 80 MP and a gain of -200, gain_mp becomes -80 and -120 goes to
        // manaOverflow.
        const int mpGain = hit.entry.gain_mp + std::exchange(hit.gain, 0);
        hit.entry.gain_mp = std::max(mpGain, -mp);
        hit.whole.manaOverflow += mpGain - hit.entry.gain_mp;
    }
}

void capAtShareOfHp(Hit& hit, const Params& p) {
    const int maxHp = maxHpOf(hit.target);
    // The comparison is made in floating point so that fractions count: 201 of 1000 HP is 20.1
    // percent, above a cap of 20, and becomes 200. The cast also keeps the product of HP and
    // percentage out of integer range trouble.
    if (p[0] < hit.damage() * 100.0 / maxHp) capLoss(hit, truncated(static_cast<double>(maxHp) * p[0] * 0.01));
}

constexpr Rule<Hit> kProtections[] = {
    {always, 895, holdAtThreshold},
    {target, 533, ifBlow<takeBlowOnMp>},
    {target, 570, ifSkill<ifWounding<capAtShareOfHp>>},
    {target, 754, ifBlow<ifWounding<capAtShareOfHp>>},
};

// --- savings -----------------------------------------------------------------
// A saving turns the hit into a miss, and the target loses his savedHpLoss in its place.
// The first parameter of each effect is how often it saves, counting the savings of all.

constexpr int kCheatsDeath = 548, kFeedsOnDeathblow = 770, kRisesAgain = 977, kWardsOffSkills = 820;
constexpr int kRisesWithSkill = 880;

bool isLethal(const Hit& hit) { return hit.hurts() && hit.fells(); }

// The target has one count for his savings, and each effect compares it with its own limit.
// Success spends a saving at once, so callers must test their other conditions first.
bool spendSaving(Hit& hit, int limit) {
    const int savings = hit.target.getAvoidDead();
    if (savings >= limit) return false;
    hit.target.setAvoidDead(savings + 1);
    hit.entry.avoidDeath = 1;
    return true;
}

void keepShareOfHp(Hit& hit, int percent, HistoryActor& lessener) {
    // A negative savedHpLoss is a recovery. With 300 HP left, 2000 maximum and 25 percent, the
    // loss is -200 and he stands at 500, unless the lessener reduces the heal.
    hit.target.savedHpLoss = hit.target.GetCurHp() - lessenedHeal(lessener, percentOf(maxHpOf(hit.target), percent));
}

void hardenBySaving(Hit& hit, const Params&) {
    HistoryActor& saved = hit.target;
    const Params heal(saved, kHardenedBySaving);
    if (!heal) return;
    // Unlike keepShareOfHp, this adds the share to his current HP: 300 plus a share of 200 gives a
    // loss of -200 when nothing lessens it.
    saved.savedHpLoss = saved.GetCurHp() - lessenedHeal(saved, saved.GetCurHp() + percentOf(maxHpOf(saved), heal[0]));
}

// The gain is negative here, so a deathblow of -400 becomes a recovery of 400.
void healByDamage(Hit& hit, const Params&) { hit.target.savedHpLoss = hit.gain; }

void healByExtraDamage(Hit& hit, const Params&) { hit.target.savedHpLoss = hit.entry.attackOtherHp; }

void keepOneHp(Hit& hit, const Params&) {
    // With 250 HP left the loss is 249. The round is noted beside it.
    hit.target.savedHpLoss = hit.target.GetCurHp() - 1;
    hit.target.savedRound = history->GetCurRound();
}

// Here the blow itself has landed, and counts toward the loss: he keeps what the effect promises.
template <auto outcome>
void afterBlow(Hit& hit, const Params& p) {
    outcome(hit, p);
    // The blow is taken separately, so its loss must come off the saved one. With 500 HP, a blow
    // of -300 and one HP to keep, 499 becomes 199, and 500 - 300 - 199 leaves 1.
    hit.target.savedHpLoss += hit.gain;
}

// The attacker's side decides how far this heal is lessened; in rise it is the saved general's
// own.
void riseAgain(Hit& hit, const Params& p) { keepShareOfHp(hit, p[1], hit.attacker); }

void rise(Hit& hit, const Params& p) { keepShareOfHp(hit, p[1], hit.target); }

void riseWithSkill(Hit& hit, const Params& p) {
    rise(hit, p);
    // The mark tells later rules that this action's special skill is taken; castBackAtOnce gives
    // none while it is set.
    hit.marks.specialSkillGiven = 1;
    hit.entry.specialSkillId = p[2];
}

template <auto outcome>
void saveFromHit(Hit& hit, const Params& p) {
    if (isLethal(hit) && spendSaving(hit, p[0])) outcome(hit, p);
}

template <auto outcome>
void saveFromExtra(Hit& hit, const Params& p) {
    // This is for a hit that he would survive by itself but not together with the extra damage.
    // spendSaving stands last, so nothing is spent in other cases.
    if (hit.fells() || !hit.fellsWithExtra() || !spendSaving(hit, p[0])) return;
    outcome(hit, p);
    // The extra damage is cleared after the outcome, because healByExtraDamage still has to read
    // it.
    hit.entry.attackOtherHp = 0;
}

void riseAgainAfterBlow(Hit& hit, const Params& p) {
    if (hit.hurts()) saveFromExtra<afterBlow<riseAgain>>(hit, p);
}

void wardOffSkill(Hit& hit, const Params& p) {
    // Here a hurting skill need not be lethal to spend a saving, and savedHpLoss is left as it
    // was.
    if (hit.hurts()) spendSaving(hit, p[0]);
}

void gainStateByKill(Hit& hit, const Params& p) {
    if (hit.hurts() && hit.isFirst() && hit.fellsWithExtra()) gainOwnState(hit, p);
}

// Parameters: buff id, stacks, then the buff ids that he sheds.
void changeStatesOnRising(Hit& hit, const Params& p) {
    hit.entry.buffStack[p[0]] += p[1];
    // The search starts at place 2, past the buff id and the stacks, so those two numbers are not
    // mistaken for states to shed.
    for (const int buffId : removableStates(hit.target))
        if (p.lists(buffId, 2)) ++hit.entry.eliminateBuffCount[stateTypeOf(buffId)];
}

// Its savings come on top of those of his other effects.
void riseAsLastResort(Hit& hit, const Params& p) {
    constexpr int kChangesStatesOnRising = 1373;
    if (hit.entry.avoidDeath || !isLethal(hit)) return;
    int limit = p[0] + (hit.skill ? hit.ofTarget(kWardsOffSkills)[0] : 0);
    // With p[0] = 1 and effects that allow 1 and 2 savings, the limit is 4, so this one still
    // works after the others have used theirs. The skill ward is added for skills alone, since it
    // spends nothing on blows.
    for (const int effect : {kCheatsDeath, kFeedsOnDeathblow, kSurvivesWithOneHp, kRisesAgain, kRisesWithSkill})
        limit += hit.ofTarget(effect)[0];
    if (!spendSaving(hit, limit)) return;
    rise(hit, p);
    if (const Params change = hit.ofTarget(kChangesStatesOnRising)) changeStatesOnRising(hit, change);
}

// riseAsLastResort stays at the end, so that the other effects get to spend their savings before
// it looks at avoidDeath.
constexpr Rule<Hit> kSavings[] = {
    {target, kCheatsDeath, saveFromHit<hardenBySaving>},   {target, kFeedsOnDeathblow, saveFromHit<healByDamage>},
    {target, kSurvivesWithOneHp, saveFromHit<keepOneHp>},  {target, kRisesAgain, saveFromHit<riseAgain>},
    {target, kWardsOffSkills, ifSkill<wardOffSkill>},      {attacker, 2039, gainStateByKill},
    {target, kRisesWithSkill, saveFromHit<riseWithSkill>}, {target, 680, ifWounding<riseAsLastResort>},
};

constexpr Rule<Hit> kSavingsFromExtraDamage[] = {
    {target, kCheatsDeath, saveFromExtra<hardenBySaving>},
    {target, kFeedsOnDeathblow, saveFromExtra<healByExtraDamage>},
    {target, kSurvivesWithOneHp, saveFromExtra<afterBlow<keepOneHp>>},
    {target, kRisesAgain, riseAgainAfterBlow},
    {target, kRisesWithSkill, saveFromExtra<afterBlow<rise>>},
};

// --- when nothing saves him --------------------------------------------------

void passOnAtDeath(Hit& hit, const Params& p) {
    const HistoryActor& fallen = hit.target;
    const int rounds = p[0], area = p[2];
    int rowId = 0;
    // A rowId of 0 means that no row of this type was found, and the rule then stops below.
    for (const auto& [row, type] : fallen.seidTypes)
        if (type == kBurning) rowId = row;
    if (!hit.fellsWithExtra() || !rowId || vxData->m_aAtkRange[area].count <= 0) return;
    for (HistoryActor* comrade : generalsOnField(sideOfCamp(fallen.camp))) {
        if (!rangeHolds(area, comrade->cellX - fallen.cellX, comrade->cellY - fallen.cellY)) continue;
        comrade->addSpecialEffect(rowId, 0, 0);
        // The assignment replaces a comrade's earlier state, so his stacks are set to p[0] rather
        // than added up.
        comrade->seidStates[kBurning] = {{kIsOn, 1}, {kStacks, rounds}};
    }
}

constexpr Rule<Hit> kUnsaved[] = {{target, kBurning, passOnAtDeath}};

} // namespace

void protectTarget(Hit& hit) { runRules(hit, kProtections); }

void saveFromDeath(Hit& hit) {
    runRules(hit, kSavings);
    // A saved target is also spared the extra damage and the states that came with the hit. What
    // happens at death runs only for one whom no saving has helped.
    if (hit.entry.avoidDeath)
        hit.entry.buffProbability = hit.entry.attackOtherHp = 0;
    else
        runRules(hit, kUnsaved);
}

void saveFromExtraDamage(Hit& hit) { runRules(hit, kSavingsFromExtraDamage); }
