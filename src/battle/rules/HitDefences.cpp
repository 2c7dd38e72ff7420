// What the target's effects make of a hit once the attacker's have had their say.
#include "battle/rules/Hit.h"
#include "battle/rules/Shields.h"
#include "model/GeneralLimits.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

constexpr int kBluntsFirstHits = 832, kEarnsMoreBlunting = 933;

// Asked for the target when he is hit and for the attacker when he earns more, so the holder is
// passed in. With 3 hits of his own, 4 earned and a bound of 5 in earned[1], he blunts 5. The
// bound applies only once something has been earned.
int bluntedHitsOf(HistoryActor& holder) {
    const int hits = Params(holder, kBluntsFirstHits)[0];
    const Params earned(holder, kEarnsMoreBlunting);
    if (!earned || !holder.seidCounters.count(kEarnsMoreBlunting)) return hits;
    return std::min(hits + counterOf(holder, kEarnsMoreBlunting), earned[1]);
}

// Only hits by somebody whose turn it is are blunted, so counterblows use nothing up.
void bluntFirstHits(Hit& hit, const Params& p) {
    const int limit = bluntedHitsOf(hit.target);
    if (!isOnTurn(hit.attacker) || hit.target.seidUseCount >= limit) return;
    hit.scale(p[1]);
    // Counts this hit and passes on how many are left: with a limit of 3 the first hit leaves 2.
    // The increment must happen within the subtraction or before it, or the number would be one
    // too high.
    hit.target.setTypeTimes(limit - ++hit.target.seidUseCount);
}

// Equal percents of health are enough for the rule to work. Percents are compared and not HP, so a
// general with fewer HP may still be the healthier.
void bluntHealthier(Hit& hit, const Params& p) {
    if (hpPercent(hit.attacker) >= hpPercent(hit.target)) hit.scale(p[1]);
}

// Health cuts both ways: with p[0] of 50 and p[1] of 20 the hit is raised by -20 at 40 percent and
// by 20 at 60. At exactly 50 percent it is left alone.
void hardenWhenWeak(Hit& hit, const Params& p) {
    const int health = hpPercent(hit.target);
    if (health != p[0]) hit.raise(health < p[0] ? -p[1] : p[1]);
}

void resistStrikingBack(Hit& hit, const Params& p) {
    // A double attack alone is not enough, since it may also be the second blow of an ordinary
    // attack; the marks must say that it strikes as a second counter.
    const bool isSecondCounter = hit.isOfKind({ActionMarks::kDoubleAttack}) && hit.marks.strikesSecondCounter();
    if (hit.isOfKind({kCounterAttack, kMutualAttack}) || isSecondCounter) hit.lower(p[0]);
}

void resistCounter(Hit& hit, const Params& p) {
    if (hit.isOfKind({kCounterAttack})) hit.lower(p[0]);
}

void resistByChance(Hit& hit, const Params& p) {
    if (rollsBelow(p[0])) hit.lower(p[1]);
}

// The share is taken from the maximum HP and then goes through lessenedHeal, so that whatever
// weakens healing on this general applies here too.
int healOfShare(HistoryActor& general, int percent) {
    return lessenedHeal(general, percentOf(maxHpOf(general), percent));
}

// Heals no further than p[1] percent of the maximum. With 1000 maximum HP, 450 left, p[0] of 10
// and p[1] of 50, a heal of 100 is cut to the missing 50. The missing part is measured against his
// HP now, without this hit's damage. A hit that fells him brings no recovery.
void recoverToThreshold(Hit& hit, const Params& p) {
    const int missing = percentOf(maxHpOf(hit.target), p[1]) - hit.target.GetCurHp();
    if (!hit.fells() && missing > 0) hit.entry.bgAttackReplyHp += std::min(healOfShare(hit.target, p[0]), missing);
}

// Without the counter he is not protected.
void turnToHealing(Hit& hit, const Params& p) {
    // Looked up with find, because the index operator would create the counter and so give
    // protection to somebody who has none. It counts uses up to p[0].
    const auto used = hit.target.seidCounters.find(p.effect());
    if (!isOnTurn(hit.attacker) || used == hit.target.seidCounters.end() || used->second >= p[0]) return;
    ++used->second;
    // Must come before the gain is set to 0, for the healing is a percent of the damage: 200 with
    // p[1] of 50 gives back 100.
    hit.entry.bgAttackReplyHp += percentOf(hit.damage(), p[1]);
    hit.gain = 0;
}

void sufferFromType(Hit& hit, const Params& p) {
    if (p[0] == hit.skillType) hit.raise(p[1]);
}

// The four elements skill counts as the first element too, whatever its own type is.
void resistFirstElement(Hit& hit, const Params& p) {
    constexpr int kFirstElement = 900;
    if (hit.skillType == kFirstElement || hit.isSkill(kFourElementsSkillId)) hit.scale(100 - p[0]);
}

void bluntByChance(Hit& hit, const Params& p) {
    if (rollsBelow(p[0])) hit.scale(p[1]);
}

void recoverByChance(Hit& hit, const Params& p) {
    // The chance is rolled only if he survives the hit, so a felling hit takes no random number
    // here.
    if (!hit.fells() && rollsBelow(p[0])) hit.entry.bgAttackReplyHp += healOfShare(hit.target, p[1]);
}

void recoverUnlessDenied(Hit& hit, const Params& p) {
    constexpr int kDeniesRecovery = 1220;
    if (!hit.attacker.isHadSpecial(kDeniesRecovery)) recoverByChance(hit, p);
}

void sufferFromCloseBlows(Hit& hit, const Params& p) {
    if (!hit.isByShooter()) hit.raise(p[1]);
}

// Assigned, so extra damage noted earlier is replaced and not added to. A critical blow takes
// p[1], any other p[0]; the sign is turned because harm is negative.
void replaceExtraDamage(Hit& hit, const Params& p) { hit.entry.attackOtherHp = -p[hit.entry.deadly_attack ? 1 : 0]; }

// p[2] and p[3] are actor ids, and both must be among those near the target. One of them alone
// gives no protection.
void resistBetweenBrothers(Hit& hit, const Params& p) {
    const std::vector<HistoryActor*> near = hit.target.getNearActor(p[0], true);
    const auto isNear = [&](int actorId) {
        return std::ranges::any_of(near, [=](const HistoryActor* comrade) { return comrade->actorId == actorId; });
    };
    if (isNear(p[2]) && isNear(p[3])) hit.lower(p[1]);
}

// The states of a boss that each name a type of weapon or of skill.
struct Attunement {
    // A row names either a weapon type or a skill type, and 0 in the other field means that it
    // names none.
    int effect;
    int weaponType;
    int skillType;
};
constexpr Attunement kAttunements[] = {{60, 1, 0},   {61, 3, 0},   {62, 2, 0},  {63, 0, 900},
                                       {64, 0, 903}, {65, 0, 901}, {66, 0, 902}};

// A skill is judged by its type alone, whatever weapon the caster carries. The tests for 0 keep a
// row from matching on a field that it leaves blank, and a general without a weapon matches
// nothing.
bool matches(const Hit& hit, const Attunement& attunement) {
    if (hit.skill) return attunement.skillType && attunement.skillType == hit.skillType;
    const HistoryGoods* weapon = itemIn(hit.attacker, kWeaponSlot);
    return weapon && attunement.weaponType && attunement.weaponType == weapon->getItId();
}

// One matching state is enough, however many the target has. A match scales by p[0]; states
// without a match scale by p[1]. A blow by a shooter counts as a match even with none of these
// states on the target, while a skill then passes unscaled.
void scaleByAttunement(Hit& hit, const Params& p) {
    bool isAttuned = false, isMatched = !hit.skill && hit.isByShooter();
    for (const Attunement& attunement : kAttunements) {
        if (!hit.target.isHadSpecial(attunement.effect)) continue;
        isAttuned = true;
        isMatched = isMatched || matches(hit, attunement);
    }
    if (isMatched || isAttuned) hit.scale(p[isMatched ? 0 : 1]);
}

// recoverToThreshold stands before turnToHealing so that it judges whether the hit fells by the
// real damage, before that is set to 0.
constexpr Rule<Hit> kDefences[] = {
    {target, kBluntsFirstHits, bluntFirstHits},
    {target, kWastesAway, bluntHealthier},
    {target, 835, hardenWhenWeak},
    {target, 913, resistStrikingBack},
    {target, 915, resistCounter},
    {target, 923, resistByChance},
    {target, 826, recoverToThreshold},
    {target, kTurnsHitsToHealing, turnToHealing},
    {target, 765, ifSkill<sufferFromType>},
    {target, 769, ifSkill<resistFirstElement>},
    {target, 742, ifSkill<bluntByChance>},
    {target, 911, ifSkill<capByMaxHp>},
    {target, 726, ifSkill<recoverUnlessDenied>},
    {target, kReturnsShots, ifBlow<sufferFromCloseBlows>},
    {attacker, 1079, ifBlow<replaceExtraDamage>},
    {target, 725, ifBlow<recoverByChance>},
    {target, 842, resistBetweenBrothers},
    {target, 850, scaleByAttunement},
};

// --- for every hit, also heals and items -------------------------------------

void shieldInsteadOfHealing(Hit& hit, const Params& p) {
    // Healing that would be lost on a general at full HP becomes a shield. Its strength comes from
    // the healer's intelligence and not from the size of the heal. The counter goes on the healed
    // target and marks the shield as made this way, which healersShieldAgainstExtra asks for.
    if (hit.gain <= 0 || hit.target.GetCurHp() != maxHpOf(hit.target)) return;
    hit.gain = 0;
    hit.target.setDefShield(percentOf(plainAbility(hit.attacker, kIntelligence), p[0]));
    hit.target.seidCounters[p.effect()] = 1;
}

void fixOnSkill(Hit& hit, const Params& p) {
    constexpr int kFixedType = 914, kStrongerFixedSkill = 968;
    if (!hit.lands() || hit.skillType != kFixedType) return;
    // Only a skill that costs MP binds the attacker to it. The change of damage below applies in
    // either case.
    if (hit.skill->mp_consume > 0) hit.attacker.lockedSkillId = hit.skill->skid;
    const Params stronger = hit.ofAttacker(kStrongerFixedSkill);
    hit.raise(stronger ? stronger[0] : -p[0]);
}

void earnBlunting(Hit& hit, const Params& p) {
    if (!hit.lands() || !hit.attacker.isHadSpecial(kBluntsFirstHits)) return;
    // Counted up first, because bluntedHitsOf reads this same counter in the next line. The
    // counter may grow past the bound; the number of hits does not.
    ++hit.attacker.seidCounters[p.effect()];
    hit.attacker.setTypeTimes(bluntedHitsOf(hit.attacker));
}

// Extra damage is negative, so adding the absolute value of the share brings it nearer to 0: -200
// with p[0] of 30 becomes -140.
void resistExtraDamage(Hit& hit, const Params& p) {
    int& extra = hit.entry.attackOtherHp;
    if (extra < 0) extra += std::abs(percentOf(extra, p[0]));
}

// Answers whether that has used the shield up.
bool shieldTakesExtra(Hit& hit) {
    // Without a shield or without extra damage the answer is false, though the shield stands at 0.
    // Callers clear their counters on true, so that happens only with the hit that breaks the
    // shield.
    const int shield = hit.target.getDefShield();
    if (shield <= 0 || hit.entry.attackOtherHp >= 0) return false;
    hit.target.setDefShield(shield + absorb(hit.entry.attackOtherHp, shield));
    return hit.target.getDefShield() == 0;
}

void shieldAgainstExtra(Hit& hit, const Params&) { shieldTakesExtra(hit); }

void markedShieldAgainstExtra(Hit& hit, const Params& p) {
    if (shieldTakesExtra(hit)) hit.target.seidCounters[p.effect()] = 0;
}

// Asked always, because the effect belongs to the healer while the shield lies on the one he
// healed. The counter is tested first, so that a shield from elsewhere is not spent here.
void healersShieldAgainstExtra(Hit& hit, const Params&) {
    if (counterOf(hit.target, kHealsToShield) == 1 && shieldTakesExtra(hit))
        hit.target.seidCounters[kHealsToShield] = 0;
}

// resistExtraDamage comes before the shields, so they pay only for what is left after it.
constexpr Rule<Hit> kSettling[] = {
    {attacker, kHealsToShield, shieldInsteadOfHealing},
    {attacker, kFixedSkill, ifSkill<fixOnSkill>},
    {attacker, kEarnsMoreBlunting, ifSkill<earnBlunting>},
    {target, 1062, resistExtraDamage},
    {target, 1023, shieldAgainstExtra},
    {always, kHealsToShield, healersShieldAgainstExtra},
    {target, 2043, markedShieldAgainstExtra},
};

} // namespace

void applyDefences(Hit& hit) { runRules(hit, kDefences); }

// Belongs after applyDefences, where replaceExtraDamage sets the extra damage that is lessened and
// shielded here.
void settleExtras(Hit& hit) { runRules(hit, kSettling); }
