// The attacker's effects on a hit that hurts and can still land. Most of them deal extra
// damage, which is shown apart from the hit and is not touched by its percents.
#include "battle/rules/Hit.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

// Raises a wounding hit by the attacker's percents and gathers its extra damage.
// GenerateSeidGainByRand clears the extra, then runs one rule table for skills or another for
// blows. The rules share the Hit: percent and perMille wait there until applyPercents turns them
// into gain, while attackOtherHp collects the extra; both gain and extra are negative for damage.
// Rules placed after applyPercents change gain directly and so escape the percents. A second table
// runs if the target would survive the first, and the defences and the settling of extras follow.
void applyPercents(Hit& hit, const Params&) {
    // Both shares are taken from the gain as it was, so they add up rather than compound: a gain
    // of -200 with percent 20 and perMille 50 becomes -200 - 40 - 10 = -250.
    hit.gain += percentOf(hit.gain, hit.percent) + tenThousandthsOf(hit.gain, hit.perMille * 10);
}

void dropExtraDamage(Hit& hit, const Params&) { hit.entry.attackOtherHp = 0; }

// --- skills ------------------------------------------------------------------

void raiseAnsweringSkill(Hit& hit, const Params& p) {
    constexpr int kSkillId = 93;
    const int kind = hit.marks.skillActionType;
    const bool isRelayed = kind == ActionMarks::kMainCast && hit.marks.strikeListCount > 0;
    // Assigns instead of adding, so anything already in percent is lost; the rule therefore has to
    // stand before surgeInsteadOfSecondCast, which adds to it.
    if (hit.isSkill(kSkillId) && (kind == ActionMarks::kAnswerCast || isRelayed)) hit.percent = p.sumAt(0);
}

void surgeInsteadOfSecondCast(Hit& hit, const Params& p) {
    enum { chance, percent, type };
    if (hit.isSecondCast()) return;
    for (const Params::Group group : p.groups()) {
        if (group[type] != hit.skillType) continue;
        // The first group for this skill type decides alone: a failed roll ends the search, and
        // skillTwice stays as it was.
        if (!rollsBelow(group[chance])) return;
        hit.percent += group[percent];
        hit.marks.skillTwice = 0;
        return;
    }
}

void hurtByRemovedStates(Hit& hit, const Params& p) {
    const int removed = static_cast<int>(hit.entry.eliminateBuff.size());
    for (const Params::Group group : p.groups()) {
        if (!group.selects(hit.skillType)) continue;
        hit.gain -= percentOf(namedAbility(hit.attacker, group[1]), removed * group[2]);
        return;
    }
}

void detonateStates(Hit& hit, const Params& p) {
    enum { buff, type, percent, limit };
    if (counterOf(hit.attacker, p.effect()) != 1) return;
    for (const Params::Group group : p.groups()) {
        // The loop does not stop at a match, so several groups can add up if the hit removes more
        // than one listed state.
        if (valueAt(hit.entry.eliminateBuff, stateTypeOf(group[buff])) != 1 || group[type] != hit.skillType) continue;
        const int amount = limitedTo(percentOf(castingIntelligence(hit), group[percent]), group[limit]);
        hit.addExtraDamage(hit.hurts() ? amount : -amount);
    }
}

void addByAbility(Hit& hit, const Params& p) {
    constexpr int kHigherLimit = 1222, kPlainKind = 1, kOtherPlainKind = 301;
    const bool isPlain = hit.skill->seid == kPlainKind || hit.skill->seid == kOtherPlainKind;
    const int limit = p[2] + (isPlain ? hit.ofAttacker(kHigherLimit)[0] : 0);
    if (hit.hurts()) hit.addExtraDamage(std::min(percentOf(namedAbility(hit.attacker, p[0]), p[1]), limit));
}

constexpr Rule<Hit> kSkill[] = {
    {attacker, 974, raiseAnsweringSkill},
    {attacker, 750, surgeInsteadOfSecondCast},
    {always, 0, applyPercents},
    {attacker, 948, hurtByRemovedStates},
};

constexpr Rule<Hit> kSkillOnSurvivor[] = {
    {attacker, kDetonatesState, detonateStates},
    {attacker, 619, addByAbility},
    {target, kTakesNoExtraDamage, dropExtraDamage},
};

// --- blows -------------------------------------------------------------------

bool strikesBack(const Hit& hit) { return hit.isOfKind({kCounterAttack, kMutualAttack}); }

void raiseFirstOfPair(Hit& hit, const Params& p) {
    if (hit.isOfPair() && !hit.isOfKind({ActionMarks::kDoubleAttack})) hit.percent = p[0];
}

void rageByLostHp(Hit& hit, const Params& p) {
    // Counts steps of lost HP: at 40 percent HP with p[0] 10 there are 6, so p[1] 5 adds 30
    // percent. The floor of zero covers HP above 100 percent. drainPercent is just noted here, for
    // drainByRage later in the table.
    const int steps = std::max(quotient(100 - hpPercent(hit.attacker), p[0]), 0);
    hit.percent += steps * p[1];
    hit.drainPercent = steps * p[2];
}

void raiseByDistance(Hit& hit, const Params& p) {
    const int distance =
        std::abs(hit.attacker.cellX - hit.target.cellX) + std::abs(hit.attacker.cellY - hit.target.cellY);
    if (distance) hit.percent += std::min(distance * p[0], p[1]);
}

void raiseSingleBlow(Hit& hit, const Params& p) {
    if (!hit.isOfPair()) hit.percent += p[0];
}

void addByLostDefence(Hit& hit, const Params& p) {
    constexpr int kDefenceState = kAbilityStates + kDefence;
    HistoryActor& struck = hit.target;
    if (!struck.isHadSpecial(kDefenceState) || struck.getBuffEffectNum(kDefenceState, 0) >= 0) return;
    const auto lost = static_cast<float>(struck.getRealBaseAbility(kDefence) - plainAbility(struck, kDefence));
    // Base 300 and a present defence of 240 leave 60 lost; at 50 percent that adds 30, up to p[1].
    // The absolute value keeps the amount positive even if the defence stands above its base.
    hit.addExtraDamage(std::min(std::abs(truncated(lost * (static_cast<float>(p[0]) / 100))), p[1]));
}

void addByOwnMaxHp(Hit& hit, const Params& p) {
    hit.addExtraDamage(std::min(percentOf(maxHpOf(hit.attacker), p[0]), p[1]));
}

void addAgainstThinnerArmour(Hit& hit, const Params& p) {
    if (plainAbility(hit.target, kDefence) < plainAbility(hit.attacker, kDefence)) addByOwnMaxHp(hit, p);
}

// Overwrites the extra damage that earlier rules gathered, while later rules add to the new value.
// Without harmful states the earlier sum stays.
void replaceByDebuffs(Hit& hit, const Params& p) {
    if (const int debuffs = countStates(hit.target, StateKind::harmful))
        hit.entry.attackOtherHp = -std::min(debuffs * p[1], p[2]);
}

void releaseWrath(Hit& hit, const Params& p) {
    const auto wrath = hit.attacker.seidStates.find(p.effect());
    if (wrath == hit.attacker.seidStates.end() || !wrath->second.count(kIsOn) || valueAt(wrath->second, kStacks) < p[0])
        return;
    // The stacks are spent with the release, so the next one has to build up from zero again.
    wrath->second = {{kIsOn, 0}, {kStacks, 0}};
    hit.addExtraDamage(std::min(percentOf(plainAbility(hit.attacker, p[4] - kPowerCode), p[2]), p[3]));
}

void addOnceBuiltUp(Hit& hit, const Params& p) {
    const int blows = valueAt(hit.attacker.seidHitRecords, p.effect(), kStacks);
    // The product must exceed p[1], not just reach it: with p[0] 10 and p[1] 30, three blows are
    // not enough and four are.
    if (blows > 0 && blows * p[0] > p[1]) hit.addExtraDamage(percentOf(bareAbility(hit.attacker, kPower), p[2]));
}

void addByOwnLostHp(Hit& hit, const Params& p) {
    if (hit.isOfKind({kMainAttack}) || strikesBack(hit))
        hit.addExtraDamage(percentOf(maxHpOf(hit.attacker) - hit.attacker.GetCurHp(), p[0]));
}

void raiseByOwnHealth(Hit& hit, const Params& p) {
    // At 80 percent HP, p[0] 10 and p[1] 15 give 8 * 15 = 120, cut to 100 if p[2] is 100;
    // applyPercents then adds a tenth of the gain.
    hit.perMille = std::min(quotient(hpPercent(hit.attacker), p[0]) * p[1], p[2]);
}

void raiseByReached(Hit& hit, const Params& p) {
    hit.percent += p[0] * (1 + static_cast<int>(hit.action.hitActorIds.size()));
}

// Damage is negative gain, so the smaller number is the harder hit: -80 against a floor of 120
// becomes -120, while -150 stays.
void hurtAtLeast(Hit& hit, int damage) { hit.gain = std::min(hit.gain, -damage); }

void crushByChance(Hit& hit, const Params& p) {
    if (rand() % 1000 < p[0]) hurtAtLeast(hit, std::min(percentOf(maxHpOf(hit.target), p[1]), p[2]));
}

void hurtAtLeastByPower(Hit& hit, const Params& p) {
    hurtAtLeast(hit, percentOf(bareAbility(hit.attacker, kPower), p[0]));
}

void drainByRage(Hit& hit, const Params&) {
    if (hit.drainPercent > 0) hit.action.gain_hp += percentOf(hit.damage(), hit.drainPercent);
}

void drainByCritical(Hit& hit, const Params& p) {
    if (hit.entry.deadly_attack && !counterOf(hit.attacker, p.effect()))
        hit.action.gain_hp += percentOf(hit.damage(), p[1]);
}

constexpr int kRages = 941;

// 666 comes first because it assigns percent. The floors of 749 and 775 follow applyPercents, so
// they are compared with the raised damage and are not raised themselves. Both drains come last to
// take their share of what the floors leave, which is why kRages is listed twice.
constexpr Rule<Hit> kBlow[] = {
    {attacker, 666, raiseFirstOfPair},
    {attacker, kRages, rageByLostHp},
    {attacker, 922, raiseByDistance},
    {attacker, 926, raiseSingleBlow},
    {attacker, 1029, addByLostDefence},
    {attacker, 1044, addAgainstThinnerArmour},
    {attacker, 1026, replaceByDebuffs},
    {attacker, kGathersWrath, releaseWrath},
    {attacker, kBuildsUpBlows, addOnceBuiltUp},
    {attacker, 1033, addByOwnLostHp},
    {attacker, 938, raiseByOwnHealth},
    {attacker, 789, raiseByReached},
    {always, 0, applyPercents},
    {attacker, 749, crushByChance},
    {attacker, 775, hurtAtLeastByPower},
    {attacker, kRages, drainByRage},
    {attacker, kDrainsByCritical, drainByCritical},
};

void addByTargetMp(Hit& hit, const Params& p) { hit.addExtraDamage(std::min(hit.target.GetCurMp(), p[0])); }

void addOnMoving(Hit& hit, const Params& p) {
    if (hit.movesTarget()) hit.addExtraDamage(percentOf(maxHpOf(hit.attacker), p[0]));
}

void addWhenAttacking(Hit& hit, const Params& p) {
    if (!strikesBack(hit)) addByOwnMaxHp(hit, p);
}

void addShareByChance(Hit& hit, const Params& p, int amount) {
    if (rollsBelow(p[0])) hit.addExtraDamage(std::min(percentOf(amount, p[1]), p[2]));
}

void addByTargetMaxHp(Hit& hit, const Params& p) {
    if (!strikesBack(hit)) addShareByChance(hit, p, maxHpOf(hit.target));
}

void addByTargetLostHp(Hit& hit, const Params& p) {
    addShareByChance(hit, p, maxHpOf(hit.target) - hit.target.GetCurHp());
}

void addByAbilities(Hit& hit, const Params& p) {
    for (const Params::Group group : p.groups())
        hit.addExtraDamage(percentOf(namedAbility(hit.attacker, group[0], false), group[1]));
}

// The closing rule also wipes extra damage that kBlow added. A felling blow skips this table, so
// its extra damage stays.
constexpr Rule<Hit> kBlowOnSurvivor[] = {
    {attacker, 776, addByTargetMp},
    {attacker, 781, addOnMoving},
    {attacker, 741, addWhenAttacking},
    {attacker, 744, addByTargetMaxHp},
    {attacker, 746, addByTargetLostHp},
    {attacker, 618, addByAbilities},
    {target, kTakesNoExtraDamage, dropExtraDamage},
};

void countBlowsInRow(Hit& hit, const Params& p) {
    const bool counts = hit.isOfKind({kMainAttack, ActionMarks::kDoubleAttack}) || strikesBack(hit);
    const bool endsRow = hit.marks.strikesSecondCounter() || hit.marks.strikesAgainAfter(SecondBlow::kOtherBlow);
    int& blows = hit.attacker.seidCounters[p.effect()];
    // A negative counter is treated as 0 before the blow is added; a blow that does not count, or
    // that closes the row, sets it back to 0.
    blows = counts && !endsRow ? std::max(blows, 0) + 1 : 0;
}

constexpr Rule<Hit> kAfterBlow[] = {{attacker, kCountedInAction, countBlowsInRow}};

} // namespace

void GenerateSeidGainByRand(Hit& hit) {
    if (hit.wounds() && !hit.isItem()) {
        hit.entry.bgAttackReplyHp = hit.entry.attackOtherHp = 0;
        if (hit.skill) {
            runRules(hit, kSkill);
            if (!hit.fells()) runRules(hit, kSkillOnSurvivor);
        } else {
            runRules(hit, kBlow);
            if (!hit.fells()) runRules(hit, kBlowOnSurvivor);
            runRules(hit, kAfterBlow);
        }
        applyDefences(hit);
    }
    // Reached by heals, misses and items as well, whose extras were not cleared above.
    settleExtras(hit);
}
