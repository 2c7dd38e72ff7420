// The first stages of a hit: whether it is critical, and what its kind makes of the forecast.
#include "battle/rules/Hit.h"
#include "battle/rules/States.h"
#include "model/GuideDataModel.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

// --- the critical roll -------------------------------------------------------

// Two generals without fortune give not-a-number, which passes both limits and fails every roll.
float criticalChanceByFortune(const Hit& hit) {
    const float ratio = static_cast<float>(plainAbility(hit.attacker, kFortune)) /
                        static_cast<float>(plainAbility(hit.target, kFortune));
    // Both lines meet at ratio 2, where each gives 12. Equal fortune gives 2 percent, a ratio of 3
    // or more the full 50, and anything below 0.9 the floor of 1.
    return std::clamp(ratio >= 2 ? ratio * 38 - 64 : ratio * 10 - 8, 1.0f, 50.0f);
}

bool liesInWait(const HistoryActor& general) {
    return general.isHadSpecial(kLiesInWait) && counterOf(general, kLiesInWait) > 0;
}

bool IsDeadlyAttack(const Hit& hit) {
    constexpr int kCriticalBlows = 306, kCriticalSkills = 451, kCriticalAfterKill = 972;
    if ((hit.skill && hit.skill->power <= 0) || hit.isItem() || GuideDataModel::getInstance()->isPlayingGuide())
        return false;
    const int bonus = hit.ofAttacker(hit.skill ? kCriticalSkills : kCriticalBlows)[0];
    if (const Params sweep = hit.ofAttacker(kSweeps); sweep && hit.isOfKind({kSweepAttack}) && !sweep[3]) return false;
    // Checked before the ambush, so a general lying in wait still gets this sure critical.
    if (hit.attacker.isHadSpecial(kCriticalAfterKill) && hit.isOfKind({kInductAttack})) return true;
    if (liesInWait(hit.attacker)) return false;
    // The roll is 0 to 99, so the sum is the chance in percent: 12 from fortune and a bonus of 10
    // win on 0 to 21.
    return criticalChanceByFortune(hit) + static_cast<float>(bonus) > static_cast<float>(rand() % 100);
}

void makeSkillCritical(Hit& hit) { hit.entry.skill_deadly_attack = hit.action.hasSkillDeadly = 1; }

void raiseOnBystanders(Hit& hit, const Params& p) {
    if (!hit.isFirst() && (hit.attacker.isHadSpecial(kWiderBlow) || hit.attacker.isHadSpecial(kSpreadingBlow)))
        hit.raise(p[0]);
}

void stealStates(Hit& hit, const Params&) {
    std::vector<int> buffIds = statesOf(hit.target, StateKind::any);
    std::erase_if(buffIds, [](int buffId) { return vxData->m_mBuffElem[buffId]->debuff != 0; });
    if (const size_t count = buffIds.size(); count > 2) {
        // Takes two neighbours in the list from a random start, wrapping round at the end: with
        // five states and a start of 4 these are 4 and 0.
        const size_t first = rand() % count;
        buffIds = {buffIds[first], buffIds[(first + 1) % count]};
    }
    for (const int buffId : buffIds) {
        // Taken by state id, but removed from the target by state type.
        hit.action.takenBuffs[buffId] = 1;
        hit.entry.eliminatePlusBuff[stateTypeOf(buffId)] = 1;
    }
}

// Runs before the roll, and so whether or not the hit turns out critical.
constexpr Rule<Hit> kBeforeCriticalRoll[] = {{attacker, 1111, raiseOnBystanders}};
constexpr Rule<Hit> kOnCriticalBlow[] = {{attacker, 559, stealStates}};

// --- before the kind counts --------------------------------------------------

void spendAmbush(Hit& hit, const Params& p) {
    // liesInWait requires a counter above 0, so this cannot push it below.
    if (hit.marks.consumeCharge1083 && liesInWait(hit.attacker)) --hit.attacker.seidCounters[p.effect()];
}

// A blow that leaves the target where he stands, for he is blocked or a second one follows, hits harder instead.
template <int ActionMarks::*move>
void hitHarderInPlace(Hit& hit, const Params& p) {
    constexpr int kStandsFirm = 795, kForcefulMoves = 916;
    if (!hit.isBlow() || !hit.isFirst() || hit.target.isHadSpecial(kStandsFirm)) return;
    int& state = hit.marks.*move;
    const Params force = hit.ofAttacker(kForcefulMoves);
    if (state == ActionMarks::kBlocked || (hit.isOfPair() && !hit.isOfKind({ActionMarks::kDoubleAttack}))) {
        hit.kindBonus += percentOf(hit.entry.baseDamage, force ? force[1] : p[0]);
        // The mark stays in hit.marks, so whatever reads the move after this finds it blocked.
        if (hit.marks.specialAttackMap) state = ActionMarks::kBlocked;
    } else if (state > 0) {
        // A move that goes through gains by level instead: level 49 and force[0] 200 add 50 * 2 =
        // 100 damage.
        hit.kindBonus -= percentOf(hit.attacker.GetActorLv() + 1, force[0]);
    }
}

void raiseAfterBarring(Hit& hit, const Params& p) {
    if (counterOf(hit.attacker, p.effect()) && hit.isOfKind({kMainAttack}) && hit.hurts()) hit.raise(p[0]);
}

void raiseByOwnStacks(Hit& hit, const Params& p) { hit.percent += hit.attacker.getBuffAddNum(p.effect()) * p[0]; }

// Effect 18 works both ways: its holder hits harder by p[0] a stack and is hit more softly by p[1]
// a stack.
void lowerByTargetStacks(Hit& hit, const Params& p) { hit.percent -= hit.target.getBuffAddNum(p.effect()) * p[1]; }

void weakenSweep(Hit& hit, const Params& p) {
    if (hit.isOfKind({kSweepAttack})) hit.percent -= p[1];
}

void raiseByDebuffs(Hit& hit, const Params& p) {
    // Six harmful states at two a step make 3 steps; at 15 percent each that is 45, cut to 40 if
    // p[2] is 40.
    hit.percent += std::min(p[1] * quotient(countStates(hit.target, StateKind::harmful), p[0]), p[2]);
}

constexpr Rule<Hit> kBeforeKind[] = {
    {attacker, kLiesInWait, spendAmbush},
    {attacker, kPushes, hitHarderInPlace<&ActionMarks::assaultState>},
    {attacker, kPulls, hitHarderInPlace<&ActionMarks::dragState>},
    {attacker, kBarsFirstStrike, raiseAfterBarring},
    {attacker, 17, raiseByOwnStacks},
    {attacker, 18, raiseByOwnStacks},
    {target, 18, lowerByTargetStacks},
    {attacker, kSweeps, weakenSweep},
    {attacker, 1358, ifBlow<ifWounding<raiseByDebuffs>>},
};

// --- the kind of hit ---------------------------------------------------------

constexpr int kFollowUpPercent = 75; // of a second blow, a counter and a second cast

// The bonuses that were noted for his next counter serve only once.
int spendCounterBonuses(Hit& hit) {
    constexpr int kHarderCounters = 234, kCountersWhileFresh = 716, kHarderCountersToo = 838;
    // The three notes are emptied as they are read, so a second call for the same hit would find
    // them at 0 and return less.
    int percent = std::exchange(hit.marks.followUpBonus, 0) + std::exchange(hit.marks.followUpBonus2, 0) +
                  std::exchange(hit.attacker.followUpBonusPct, 0);
    percent += hit.ofAttacker(kHarderCounters)[0] + hit.ofAttacker(kHarderCountersToo)[0];
    if (const Params fresh = hit.ofAttacker(kCountersWhileFresh); fresh && hpPercent(hit.attacker) >= fresh[0])
        percent += fresh[1];
    return percent;
}

int counterResistance(const Hit& hit) {
    constexpr int kResistsCounters = 346;
    // Resistance counts just on the target's own turn, that is, when a counter strikes the one who
    // is acting.
    return isOnTurn(hit.target) ? hit.ofTarget(kResistsCounters)[0] : 0;
}

int pursuitBonus(const Hit& hit) { return percentOf(hit.gain, hit.ofAttacker(kPursues)[0]); }

void scaleSecondBlow(Hit& hit) {
    constexpr int kHarderSecondBlow[] = {303, 1209, 917}, kFineSecondBlow = 1305, kEvadesSecondBlow = 383;
    int percent = kFollowUpPercent;
    for (const int effect : kHarderSecondBlow) percent += hit.ofAttacker(effect)[0];
    if (hit.marks.strikesSecondCounter())
        percent += spendCounterBonuses(hit) - counterResistance(hit);
    else if (hit.marks.strikesAgainAfter(SecondBlow::kPursuit))
        hit.kindBonus += pursuitBonus(hit);
    // In ten-thousandths of the gain: 75 + 10 percent and a fine bonus of 50 make 8550, so -200
    // loses 1450 parts, or 29, and ends at -171. The floor of 0 keeps a large penalty from turning
    // damage into healing.
    const int share = std::max(0, hit.ofAttacker(kFineSecondBlow)[0] + percent * 100);
    hit.kindBonus += tenThousandthsOf(hit.gain, share - 10000);
    if (hit.target.isHadSpecial(kEvadesSecondBlow)) hit.miss();
}

void scaleCounter(Hit& hit) {
    constexpr int kFullMutualStrike = 670;
    const bool isFull = hit.isOfKind({kMutualAttack}) && hit.attacker.isHadSpecial(kFullMutualStrike);
    const int percent = (isFull ? 100 : kFollowUpPercent) + spendCounterBonuses(hit);
    // Here resistance scales the percent instead of being subtracted as in scaleSecondBlow: 75 +
    // 25 with a resistance of 20 gives 80, so a gain of -200 gets +40 and ends at -160.
    hit.kindBonus += percentOf(hit.gain, std::max(0, percentOf(percent, 100 - counterResistance(hit))) - 100);
}

void scaleByAttackKind(Hit& hit) {
    switch (hit.marks.actionType) {
    case ActionMarks::kDoubleAttack: return scaleSecondBlow(hit);
    case kCounterAttack:
    case kMutualAttack: return scaleCounter(hit);
    case kHalfAttack: hit.kindBonus -= hit.gain / 2; break;
    case kPursuitAttack: hit.kindBonus += pursuitBonus(hit); break;
    }
}

int secondCastBonus(const Hit& hit) {
    constexpr int kHarderSecondCast = 448, kHarderSecondCastToo = 1218, kFineSecondCast = 1308;
    // The bonus equals the gain, so the second cast hurts twice as much, -200 becoming -400, and
    // the usual 75 percent does not apply.
    if (valueAt(hit.entry.seidValues, kExploitsStates) > 0) return hit.gain;
    const int percent =
        kFollowUpPercent + hit.ofAttacker(kHarderSecondCast)[0] + hit.ofAttacker(kHarderSecondCastToo)[0];
    return percentOf(hit.gain, percent - 100) + tenThousandthsOf(hit.gain, hit.ofAttacker(kFineSecondCast)[0]);
}

void scaleByCastKind(Hit& hit) {
    switch (hit.marks.skillActionType) {
    case ActionMarks::kSecondCast: hit.kindBonus += secondCastBonus(hit); break;
    case ActionMarks::kAssistCast: hit.kindBonus += percentOf(hit.gain, hit.ofAttacker(kAssistsWithSkill)[0]); break;
    case ActionMarks::kAnswerCast: hit.kindBonus += percentOf(hit.gain, hit.ofAttacker(kAnswersWithSkill)[1]); break;
    case ActionMarks::kChainedCast: hit.action.mpCost = 0; break;
    }
}

// --- after the kind has counted ----------------------------------------------

void gainStateByBlow(Hit& hit, const Params& p) {
    if (hit.hurts() && !hit.isOfKind({kFightAttack, kSweepAttack, kInductAttack})) gainOwnState(hit, p);
}

void softenHeavyHit(Hit& hit, const Params& p) {
    if (!hit.isItem() && hit.damage() > percentOf(maxHpOf(hit.target), p[0])) hit.lower(p[1]);
}

// The cap comes last, so it acts on damage that softenHeavyHit has already lowered.
constexpr Rule<Hit> kAfterKind[] = {
    {attacker, 2038, ifBlow<gainStateByBlow>},
    {target, 355, softenHeavyHit},
    {target, 351, capByMaxHp},
};

// --- the critical multiplier -------------------------------------------------

bool isAgainstPlayer() {
    const int type = history->battleType;
    return type == kArenaBattle || type == kGloriousBattle || type == kCrossServerBattle;
}

// In ten-thousandths of the damage.
int criticalBlowBonus(const Hit& hit) {
    constexpr int kPlainPercent = 50, kHarderCriticals[] = {301, kDrainsByCritical, 308};
    constexpr int kFineCriticals = 1304, kTakesPlainCriticals = 855;
    const int divisor = isAgainstPlayer() ? 2 : 1;
    int percent = 0;
    for (const int effect : kHarderCriticals) percent += hit.ofAttacker(effect)[0];
    // Drops the percent effects but leaves kFineCriticals, which is added below.
    if (hit.target.isHadSpecial(kTakesPlainCriticals)) percent = 0;
    // In the battles that isAgainstPlayer names, the percent effects count half: 30 becomes 15, so
    // (50 + 15) * 100 = 6500 takes -200 to -330. A target with kCharges limits the bonus to 10000,
    // or to 5000 in those battles.
    const int bonus = hit.ofAttacker(kFineCriticals)[0] + (kPlainPercent + percent / divisor) * 100;
    return hit.target.isHadSpecial(kCharges) ? std::min(bonus, 10000 / divisor) : bonus;
}

int criticalSkillBonus(const Hit& hit) {
    constexpr int kPlainPerMille = 500, kHarderCriticalSkills = 449;
    return (kPlainPerMille + hit.ofAttacker(kHarderCriticalSkills)[0]) * 10;
}

void aimCritical(Hit& hit, const Params& p) {
    if (hit.entry.deadly_attack) hit.entry.probability += p[0];
}

void evadeCritical(Hit& hit, const Params&) {
    if (hit.entry.deadly_attack) hit.miss();
}

void makeListedSkillCritical(Hit& hit, const Params& p) {
    // The list holds skill ids raised by one. Setting the mark here still counts, since
    // multiplyCritical runs these rules before it multiplies.
    if (p.lists(hit.skill->skid + 1)) makeSkillCritical(hit);
}

constexpr Rule<Hit> kWithCritical[] = {
    {attacker, 323, aimCritical},
    {target, 382, evadeCritical},
    {attacker, 2036, ifSkill<makeListedSkillCritical>},
};

} // namespace

void rollCritical(Hit& hit) {
    runRules(hit, kBeforeCriticalRoll);
    if (!IsDeadlyAttack(hit)) return;
    // A skill gets its own mark and skips stealStates, which is for critical blows.
    if (hit.skill) return makeSkillCritical(hit);
    hit.entry.deadly_attack = hit.action.hasDeadly = 1;
    runRules(hit, kOnCriticalBlow);
}

void scaleByKind(Hit& hit) {
    runRules(hit, kBeforeKind);
    // Added before the percents, so that they act on these parts too.
    hit.gain += hit.entry.mpDamage + hit.entry.extraDamage;
    // Emptied as it is applied, so that later percents start from 0 and these do not count twice.
    hit.raise(std::exchange(hit.percent, 0));
    scaleByAttackKind(hit);
    scaleByCastKind(hit);
    // The kind rules work from the gain before any bonus and gather in kindBonus; it is added once
    // here, and left out for a hit that does not hurt.
    if (hit.hurts()) hit.gain += hit.kindBonus;
    runRules(hit, kAfterKind);
}

void multiplyCritical(Hit& hit) {
    runRules(hit, kWithCritical);
    if (hit.entry.deadly_attack) hit.gain += tenThousandthsOf(hit.gain, criticalBlowBonus(hit));
    if (hit.entry.skill_deadly_attack) hit.gain += tenThousandthsOf(hit.gain, criticalSkillBonus(hit));
    // Noted after both multipliers, so it holds the critical damage if there was one and the plain
    // gain otherwise.
    hit.criticalGain = hit.gain;
}
