// The frame of a skill's weighing, and its chances.
#include "battle/rules/Cast.h"

#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "battle/view/BattleActor.h"

namespace {

using enum Holder;

void usePower(Cast& cast, const Params&) {
    cast.intelligence = std::max(cast.intelligence, cast.attackerAbility(kPower));
}

// Has to run before the chances are weighed, because chanceByWits reads the intelligence that
// usePower may raise.
constexpr Rule<Cast> kSetUp[] = {{caster, kBetterOfBoth, usePower}};

// --- chances ---------------------------------------------------------------

int chanceByWits(const Cast& cast) {
    constexpr int kLeast = 30, kMost = 110;
    const float ratio = static_cast<float>(cast.attackerAbility(kFortune) + cast.intelligence) /
                        static_cast<float>(cast.targetAbility(kFortune) + cast.targetIntelligence);
    // fmaf multiplies the ratio by the second argument and adds the third. A ratio of 1.5 gives
    // 95, 0.75 gives 72 and 0.25 gives 40; the cap of 110 is reached at a ratio of 3.
    const float chance = ratio >= 1      ? std::fmaf(ratio, 10, 80)
                         : ratio >= 0.5f ? std::fmaf(ratio, 50, 35)
                                         : std::fmaf(ratio, 80, 20);
    return std::clamp(truncated(chance), kLeast, kMost);
}

void aimByType(Cast& cast, const Params& p) { cast.hitBonus += p.sumFor(cast.skillType); }

// Whichever neighbour's group lists his class, the amount is that of the first.
void aimWithNeighbours(Cast& cast, const Params&) {
    const Params::List supplied = cast.attacker.isAroundActorByType(kGuidesSkills, true);
    const Params p(supplied, kGuidesSkills);
    // Every matching group adds that first amount again: with amounts of 10 and 20 and both groups
    // matching, the bonus is 20.
    for (const Params::Group group : p.groups())
        if (group.listSelects(classOf(cast.attacker))) cast.hitBonus += p[1];
}

void aimByCounter(Cast& cast, const Params& p) {
    if (cast.attacker.seidCounters.count(p.effect())) cast.hitBonus += counterOf(cast.attacker, p.effect()) * p[0];
}

void aimFinelyByType(Cast& cast, const Params& p) { cast.fineHitBonus += p.sumFor(cast.skillType); }

void evadeByType(Cast& cast, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selects(cast.skillType)) cast.evade(group[1]);
}

void evadeInCover(Cast& cast, const Params& p) {
    if (cast.targetTerrain == Terrain::woods) cast.evade(p[0]);
}

void hitByCounter(Cast& cast, const Params& p) {
    const int count = counterOf(cast.attacker, p.effect());
    // Here the bonus grows with the count, while hitOnceCounted gives it once: a count of 3 and a
    // figure of 5 make 15 here and 5 there.
    if (count > 0) cast.hitChance += p[0] * count;
}

void hitOnceCounted(Cast& cast, const Params& p) {
    if (counterOf(cast.attacker, p.effect()) > 0) cast.hitChance += p[0];
}

constexpr Rule<Cast> kBonusAndEvasion[] = {
    {caster, 441, aimByType},
    {always, kGuidesSkills, aimWithNeighbours},
    {caster, 1379, aimByCounter},
    {caster, 1307, aimFinelyByType},
    {target, 442, evadeByType},
    {target, kEvadesByAuras, shared<evadeByAuras>},
    {target, 954, shared<evadeByClass>},
    {target, 831, evadeInCover},
    {target, kSurvivesWithOneHp, shared<evadeAfterSaving>},
    {target, 924, shared<evadeOnGoodTerrain>},
    {target, kMomentum, shared<evadeByMomentum>},
    {target, 943, shared<evadeByCounter>},
    {caster, 942, hitByCounter},
    {caster, 1311, hitOnceCounted},
};

void wardOffStateWithNeighbours(Cast& cast, const Params&) {
    // A chance of zero stays zero instead of turning negative.
    if (cast.stateChance == 0) return;
    const Params::List supplied = cast.target.isAroundActorByType(kWardsOffState, true);
    // Only the skill's first state is compared with the groups, and every match takes off its
    // amount.
    for (const Params::Group group : Params(supplied, kWardsOffState).groups())
        if (group[1] == cast.skill.buff_id[0]) cast.stateChance -= group[2];
}

void outwit(Cast& cast, const Params& p) {
    const int lead = cast.intelligenceLead(p);
    // The lead improves an existing state chance but does not create one from zero.
    if (cast.stateChance) cast.stateChance += lead;
    cast.hitChance += lead;
}

void makeStatesLikelier(Cast& cast, const Params& p) { cast.stateChance += p[0]; }

constexpr Rule<Cast> kScaledChances[] = {
    {always, kWardsOffState, wardOffStateWithNeighbours},
    {caster, kOutwits, outwit},
    {caster, 1383, makeStatesLikelier},
};

int finalChance(const Cast& cast, int chance) {
    constexpr int kSecondTry = 454;
    // Below 100 the figure of 454 is worked in as a further chance; from 100 on there is nothing
    // to gain.
    if (chance < 100) chance = addRealGainPro(chance, cast.ofAttacker(kSecondTry)[0]);
    // A confused target overrides whatever was weighed, however small the chance.
    return cast.ofTarget(kConfused) ? 100 : std::clamp(chance, kLeastChance, 100);
}

// --- the end ---------------------------------------------------------------

// What the resolution will add for his level.
int damageByLevel(const Cast& cast) {
    constexpr int kFromLevel = 30;
    const ActionSingleGain& entry = cast.entry;
    if (cast.skill.no_add_injury || !strikesWithPower(cast.skill)) return 0;
    if (entry.gain_mp || cast.skill.seid == kSkillDrainsMp) return 0;
    if (entry.gain_hp >= 0 && !cast.isHostile()) return 0;
    // Levels above 30 count: level 50 with a skill power of 40 gives 40 percent of 20, or 8. Lower
    // levels would give a negative figure and are held at 0.
    return std::max(percentOf(cast.attacker.GetActorLv() - kFromLevel, cast.skill.power), 0);
}

void showPreview(const Cast& cast) {
    // Damage is negative in gain_hp, so subtracting the hidden part and the part for level makes
    // the previewed damage larger. The entry itself is not touched.
    if (BattleActor* unit = cast.showPreview(cast.entry.gain_hp - cast.hiddenDamage - damageByLevel(cast)))
        unit->secondRate = cast.entry.buffProbability;
}

void lessenChangedOrders(Cast& cast, const Params& p) {
    // Only healing is cut: 200 with p[1] at 25 becomes 150. As this runs after the preview, the
    // figure shown there is the uncut one.
    if (cast.skill.skid == kOrdersSkill && cast.entry.gain_hp > 0)
        cast.entry.gain_hp -= percentOf(cast.entry.gain_hp, p[1]);
}

constexpr Rule<Cast> kAfterPreview[] = {{caster, kChangesOrders, lessenChangedOrders}};

} // namespace

Cast::Cast(HistoryActor& caster, HistoryActor& target, SkillAttr& skill, ActionGain& action, ActionSingleGain& entry,
           const ActionMarks& marks)
    : Weighing(caster, target, action, entry, marks), skill(skill), skillType(skillTypeFor(ofAttacker, skill)) {}

bool Cast::canBeResisted() const { return skill.special_skill[0] == 0 && skill.skid != 89 && skill.skid != 92; }

int Cast::intelligenceLead(const Params& p) const {
    // The lead counts for a skill with power, against an enemy, whose range entry has a count of
    // 1; anything else gives 0.
    if (skill.power <= 0 || !isHostile() || vxData->m_aMpRange[skill.mpid].count != 1) return 0;
    const int lead = attacker.GetAllBaseAbility(kIntelligence) - target.GetAllBaseAbility(kIntelligence);
    // Two points of base intelligence make one step: a lead of 11 with figures 3 and 20 gives 5 *
    // 3 = 15, and a lead of 15 gives 21, held down to 20.
    return lead > 0 ? std::min(p[0] * (lead / 2), p[1]) : 0;
}

int Cast::sumByTypeAndState(const Params& p) const {
    int sum = 0;
    for (const Params::Group group : p.groups())
        if (group[0] == skillType && hasAttackType(group[1]) && isInState(target, group[2])) sum += group[3];
    return sum;
}

void Cast::addGathered() {
    entry.gain_hp += flatDamage + percentOf(damage, percent);
    entry.extraDamage += percentOf(extraDamage, percent);
    // Cleared so that a later call does not add the same percent and flat damage again. The flat
    // part is not scaled: flat damage of -20 with damage of -200 at 50 percent adds -120.
    percent = flatDamage = 0;
}

int percentByTargets(const HistoryActor& caster) {
    const auto& records = caster.roundSeidRecords;
    // Place 0 of the record says whether the bonus is active, and place 2 holds the percent.
    return valueAt(records, kRaisesByTargets, 0) > 0 ? valueAt(records, kRaisesByTargets, 2) : 0;
}

// Takes the held effects and not a Cast, because the constructor of Cast calls it while the Cast
// is still being built.
int skillTypeFor(const HeldEffects& ofCaster, const SkillAttr& skill) {
    const Params changed = ofCaster(kChangesOrders);
    return changed && skill.skid == kOrdersSkill ? changed[0] : skill.skill_type;
}

void weighChances(Cast& cast) {
    constexpr int kAlwaysHits = -1;
    const int chance = chanceByWits(cast);
    cast.stateChance = percentOf(chance, std::max(cast.skill.buff_hit_per, 0));
    cast.hitChance = percentOf(chance, cast.skill.hit_per);
    // These rules gather the bonuses and evasion that hitScale reads, so both scalings must follow
    // them. What hitByCounter adds is scaled too, while the leads of kScaledChances come
    // afterwards and count in full.
    runRules(cast, kBonusAndEvasion);
    cast.stateChance = percentOf(cast.stateChance, cast.hitScale());
    cast.hitChance = percentOf(cast.hitChance, cast.hitScale());
    runRules(cast, kScaledChances);
    // A hit_per of -1 is a sign, not a percent, so the chance computed from it is thrown away and
    // 100 is used. Otherwise a chance of 95 at 80 percent starts from 76.
    cast.entry.probability = cast.skill.hit_per == kAlwaysHits ? 100 : finalChance(cast, cast.hitChance);
    cast.entry.buffProbability = cast.isHostile() ? finalChance(cast, cast.stateChance) : 100;
}

std::unique_ptr<ActionSingleGain> CalcSkillSingleGain(HistoryActor* caster, HistoryActor* target, SkillAttr* skill,
                                                      ActionGain* gain, bool preview, const ActionMarks& marks) {
    // The entry is made first because the Cast works on it by reference. The other pointers, apart
    // from the marks, are dereferenced right away and must not be null.
    auto entry = std::make_unique<ActionSingleGain>();
    Cast cast(*caster, *target, *skill, *gain, *entry, marks);
    runRules(cast, kSetUp);
    // Chances come before damage, and states are scored after SetBattleStateEffect has had the
    // entry. The preview needs the finished damage and state chance, so it stands near the end.
    weighChances(cast);
    weighFirstDamage(cast);
    applySkillKind(cast);
    weighSecondDamage(cast);
    weighStates(cast);
    SetBattleStateEffect(caster, target, entry.get(), gain, skill);
    scoreStates(cast);
    if (preview) showPreview(cast);
    runRules(cast, kAfterPreview);
    return entry;
}
