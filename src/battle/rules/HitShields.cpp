// The final damage of a hit: what of it goes back to the attacker, and what shields take.
#include "battle/rules/HitCuts.h"
#include "battle/rules/Shields.h"

namespace {

using enum Holder;

// --- reflection --------------------------------------------------------------

void reflectAlways(Hit& hit, const Params&) {
    // Blows and skills have a pair of effect ids each, and both shares of the fitting pair are
    // added for one reflection. The rule is entered as always because a target may hold 1213
    // without 703, and a rule on the target's 703 would then pass him over.
    constexpr int kReturnsBlows = 703, kReturnsBlowsToo = 1213, kReturnsSkills = 704, kReturnsSkillsToo = 1214;
    hit.reflect(hit.ofTarget(hit.skill ? kReturnsSkills : kReturnsBlows)[0] +
                hit.ofTarget(hit.skill ? kReturnsSkillsToo : kReturnsBlowsToo)[0]);
}

void reflectShotsAndSkills(Hit& hit, const Params& p) {
    if (hit.skill || hit.isByShooter()) hit.reflect(p[0]);
}

// For skills this does the same as reflectShotsAndSkills; they differ on blows, where one takes
// shooters and the other everyone else. A target with both effects reflects a skill twice but a
// blow once.
void reflectAllButShots(Hit& hit, const Params& p) {
    if (hit.skill || !hit.isByShooter()) hit.reflect(p[0]);
}

void reflectHeavyBlow(Hit& hit, const Params& p) {
    // The limit follows his current HP, not his maximum: at 1000 HP and 30 percent, a blow of 300
    // is let be and one of 301 is reflected.
    if (hit.damage() <= percentOf(hit.target.GetCurHp(), p[0])) return;
    hit.reflect(p[1]);
    // Scaling comes last, so that the reflection meets the blow at its full size.
    hit.scale(p[2]);
}

void reflectByChance(Hit& hit, const Params& p) {
    if (rollsBelow(p[0])) hit.reflect(p[1]);
}

constexpr Rule<Hit> kReflections[] = {
    {always, 703, reflectAlways},
    {target, kReturnsShots, reflectShotsAndSkills},
    {target, 845, reflectAllButShots},
    {target, 1068, ifBlow<reflectHeavyBlow>},
    {target, 743, ifSkill<reflectByChance>},
};

// --- before the shields ------------------------------------------------------

void shieldHimself(Hit& hit, const Params& p) {
    // The new strength replaces the old one: 500 damage with 2000 maximum HP and p[0] = 20 gives
    // 400. The rule stands first in kShields, so the damage is measured before the target's
    // shields take their part.
    if (hit.hurts() && counterOf(hit.attacker, p.effect()) == 1)
        hit.attacker.setDefShield(std::min(hit.damage(), percentOf(maxHpOf(hit.attacker), p[0])));
}

void divertToOpponent(Hit& hit, const Params& p) {
    HistoryActor* other = hit.hurts() ? hit.target.RangeOfHPMinEnemy(hit.attacker.actorId) : nullptr;
    // The other general's share is negative like the gain itself, so subtracting it relieves the
    // target: of -200 at 30 percent, -60 moves over and -140 stays.
    if (other) hit.gain -= hit.addResult(*other, percentOf(hit.gain, p[0])).gain_hp;
}

void softenUnderGivenShield(Hit& hit, const Params&) {
    // The percentage is kept in the target's counter, not in an effect's parameters. This must run
    // before meetDefenceShield, which may use up the shield that the softening depends on.
    const int percent = counterOf(hit.target, kShieldsAround);
    if (hit.hurts() && hit.target.getDefShield() > 0 && percent > 0) hit.lower(percent);
}

void burstOnKill(Hit& hit, const Params& p) {
    enum { buff, area, percent, limit };
    if (!hit.fellsWithExtra() || !hit.target.getBuffAddNum(p[buff]) || !hit.burstsFirstTime(p)) return;
    // Intelligence 300 at 150 percent gives 450, which a limit of 400 cuts to 400. The sign is
    // turned for addHit because losses are negative gains.
    const int damage = std::min(percentOf(bareAbility(hit.attacker, kIntelligence), p[percent]), p[limit]);
    for (HistoryActor* comrade : hit.target.getNearActor(p[area] - 1, true)) hit.addHit(*comrade, -damage);
}

void fillBloodShield(Hit& hit, const Params& p) {
    if (!hit.isFirst() || !hit.hurts()) return;
    // The lessened gain feeds the shield and is not assigned to the hit. With a shield of 100, a
    // lessened gain of -400 and 25 percent, filled is 200; the cap then applies to the whole
    // shield, not just to what was added.
    const int gain = cutAsSecondBlow(hit, hit.target, cutAsCritical(hit, hit.target, hit.gain));
    const int filled = hit.attacker.getBloodShield() - percentOf(gain, p[0]);
    hit.attacker.setBloodShield(std::min(filled, percentOf(maxHpOf(hit.attacker), p[1])));
}

// --- the shields -------------------------------------------------------------

// What the attacker loses when he breaks a shield of this general, or goes past it.
int getHpType2029(HistoryActor& general) {
    constexpr int kShieldsBurst = 2029;
    // The share is taken of the shield owner's maximum HP, not of the attacker's.
    return percentOf(maxHpOf(general), Params(general, kShieldsBurst)[0]);
}

void burstShield(Hit& hit) { hit.whole.backlashHp += getHpType2029(hit.target); }

bool goesPastShield(Hit& hit) {
    // Asking has a price, since a pass also adds the backlash. Callers therefore ask once, after
    // checking that the shield is up and the hit hurts.
    const bool passes = passesShield(hit.attacker, hit.entry);
    if (passes) burstShield(hit);
    return passes;
}

void meetBloodShield(Hit& hit, const Params&) {
    constexpr int kShieldRepelsClasses = 671;
    const int shield = hit.target.getBloodShield();
    if (shield == 0 || !hit.hurts() || goesPastShield(hit)) return;
    if (hit.ofTarget(kShieldRepelsClasses).lists(classOf(hit.attacker))) {
        hit.gain = 0;
        return hit.miss();
    }
    // absorb lowers the gain in place and returns the shield's change as a negative number. A gain
    // of -300 against 200 leaves the shield at 0 and the gain at -100, and that remainder is what
    // counts as breaking it.
    hit.entry.gain_BShield = absorb(hit.gain, shield);
    hit.target.setBloodShield(shield + hit.entry.gain_BShield);
    if (hit.hurts()) burstShield(hit);
}

// The spent shield serves once more.
void meetSpentShield(Hit& hit, const Params& p) {
    constexpr int kBroken = -1;
    // Exactly 0 marks a spent shield, and -1 one that has had its extra service. This runs before
    // meetDefenceShield, so a shield brought to 0 by the present hit helps against the next one at
    // the earliest.
    if (hit.target.getDefShield() != 0 || !defenceShieldHolds(hit.target, hit.attacker, hit.isBlow())) return;
    hit.scale(100 - p[1]);
    hit.target.setDefShield(kBroken);
}

// Answers the shield's change.
int absorbWithDefenceShield(Hit& hit, int& hpGain) {
    const int change = absorb(hpGain, hit.target.getDefShield());
    hit.target.setDefShield(hit.target.getDefShield() + change);
    if (hpGain < 0) burstShield(hit);
    return change;
}

void meetDefenceShield(Hit& hit, const Params&) {
    HistoryActor& struck = hit.target;
    if (hit.isItem() || struck.getDefShield() <= 0 || !hit.hurts() || goesPastShield(hit)) return;
    if (hit.skill ? struck.isHadSpecial(kShieldAgainstClasses) : !defenceShieldHolds(struck, hit.attacker)) return;
    ActionSingleGain& entry = hit.entry;
    entry.gain_DShield = absorbWithDefenceShield(hit, hit.gain);
    if (hit.hurts()) {
        // The count check keeps the reset from creating a counter for a general who has none.
        if (struck.seidCounters.count(kHealsToShield)) struck.seidCounters[kHealsToShield] = 0;
    } else if (counterOf(struck, kShieldsAround) > 0 && entry.attackOtherHp < 0) {
        // When the shield has taken the whole hit, what is left of it also meets the extra damage.
        // A shield of 500 against -300 and then -100 ends at 100, with -400 noted in the entry.
        const int change = absorbWithDefenceShield(hit, entry.attackOtherHp);
        entry.gain_DShield = entry.attackOtherHp < 0 ? change : entry.gain_DShield + change;
    }
}

void fillAvoidShield(Hit& hit, const Params& p) {
    if (!hit.isFirst() || !hit.hurts() || !isOnTurn(hit.attacker)) return;
    // By its place in the table this counts the damage left after the blood and defence shields,
    // unlike fillBloodShield, which runs before them.
    hit.attacker.setAvoidShield(percentOf(hit.damage(), p[0]));
    hit.attacker.setTypeTimes(hit.attacker.seidCounters[p.effect()] = p[1]);
}

// This shield loses a charge, not its strength.
void meetAvoidShield(Hit& hit, const Params& p) {
    HistoryActor& struck = hit.target;
    if (hit.isItem() || struck.getAvoidShield() <= 0 || counterOf(struck, p.effect()) <= 0 || !hit.hurts()) return;
    int& charges = struck.seidCounters[p.effect()];
    if (!goesPastShield(hit)) {
        --charges;
        // The returned change is dropped on purpose of the rule above: with strength 100 and 2
        // charges, a hit of -150 becomes -50 and leaves strength 100 with 1 charge.
        absorb(hit.gain, struck.getAvoidShield());
    }
    struck.setTypeTimes(charges);
    // A hit that went past the shield spent no charge, so it returns here and does not pay the
    // backlash twice.
    if (charges > 0) return;
    struck.setAvoidShield(0);
    burstShield(hit);
}

// It becomes the sort of shield that his own effects use.
void takeShield(HistoryActor& general, int strength) {
    constexpr int kDefenceShields[] = {kShieldAgainstClasses, 879, 774};
    // The first effect that fits decides. Holders of these effects keep the stronger of the old
    // and new shields, while a general with none of them has his replaced: 300 given 200 becomes
    // 200.
    if (general.isHadSpecial(kBloodShieldByBlows))
        general.setBloodShield(std::max(general.getBloodShield(), strength));
    else if (std::ranges::any_of(kDefenceShields, [&](int effect) { return general.isHadSpecial(effect); }))
        general.setDefShield(std::max(general.getDefShield(), strength));
    else if (general.isHadSpecial(kShieldCharges))
        general.setAvoidShield(std::max(general.getAvoidShield(), strength));
    else
        general.setDefShield(strength);
}

void giveShield(Hit& hit, const Params& p) {
    constexpr int kOtherShieldShare = 814;
    if (!hit.isFirst()) return;
    for (const Params::Group group : p.groups()) {
        if (!group.selects(hit.skillType)) continue;
        const Params other = hit.ofAttacker(kOtherShieldShare);
        // Effect 814 of the attacker overrides the group's own percentage. The first group that
        // selects the skill type settles the matter, even when the strength comes to 0.
        const int strength = percentOf(namedAbility(hit.attacker, group[1]), other ? other[0] : group[2]);
        if (strength > 0) takeShield(hit.target, strength);
        return;
    }
}

void refillBloodShield(Hit& hit, const Params& p) {
    const auto [refills, isNew] = hit.target.seidCounters.try_emplace(p.effect());
    // The first refill creates the counter and skips the limit; later ones compare with it. With
    // p[1] = 2 he is refilled twice, and a third blow changes nothing.
    if (!isNew && refills->second >= p[1]) return;
    ++refills->second;
    hit.target.setBloodShield(percentOf(maxHpOf(hit.target), p[0]));
}

void meetManaShield(Hit& hit, const Params& p) {
    constexpr int kLetsRestThrough = 2;
    if (hit.target.GetCurMp() <= 0) return;
    absorbWithMp(hit.entry, hit.target.GetCurMp(), p[0]);
    // The rest moves to manaOverflow, unless the attacker burns MP: burnMp comes next and measures
    // itself by this gain, so a zero here would leave it nothing to burn.
    if (p[1] != kLetsRestThrough && !hit.attacker.isHadSpecial(kBurnsMp))
        hit.whole.manaOverflow += std::exchange(hit.gain, 0);
}

void burnMp(Hit& hit, const Params& p) {
    const int mp = hit.target.GetCurMp();
    if (mp < 1) return hit.raise(p[0]);
    // MP already lost in this entry is taken off what can still burn: with 100 MP, gain_mp -30 and
    // a gain of -200, the change is -70.
    const int change = std::max(hit.gain, -mp - hit.entry.gain_mp);
    hit.entry.gain_mp += change;
    hit.entry.mpAbsorbed += change;
}

// Order matters here, as each shield sees the gain that the earlier rules left. giveShield and
// refillBloodShield follow the shields they fill, so a new shield does not take from the hit that
// brought it. Id 0 with always fits shields that a general may have without an effect of his own.
constexpr Rule<Hit> kShields[] = {
    {attacker, kShieldAfterEvading, ifBlow<shieldHimself>},
    {target, 267, ifBlow<divertToOpponent>},
    {always, kShieldsAround, softenUnderGivenShield},
    {attacker, 1381, ifSkill<burstOnKill>},
    {attacker, kBloodShieldByBlows, ifBlow<fillBloodShield>},
    {always, 0, meetBloodShield},
    {target, kShieldAgainstClasses, meetSpentShield},
    {always, 0, meetDefenceShield},
    {attacker, kShieldCharges, ifBlow<fillAvoidShield>},
    {target, kShieldCharges, meetAvoidShield},
    {attacker, 947, ifSkill<giveShield>},
    {target, 2027, ifBlow<ifWounding<refillBloodShield>>},
    {target, kManaShield, ifBlow<meetManaShield>},
    {attacker, kBurnsMp, burnMp},
};

} // namespace

void GenerateSeidGainByFinalGain(Hit& hit) {
    if (hit.hurts() && !hit.isItem()) runRules(hit, kReflections);
    // The floor is set between the two tables, so that a negative sum from before cannot eat into
    // what burstShield adds.
    hit.whole.backlashHp = std::max(hit.whole.backlashHp, 0);
    runRules(hit, kShields);
    reachOthers(hit);
    noteResult(hit);
}
