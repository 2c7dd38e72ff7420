// A skill's cost, its base damage, and what weather, terrain and its type add to that.
#include "battle/flow/BattleControler.h"
#include "battle/rules/Cast.h"
#include "battle/rules/MovePath.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// These ids are used in more than one place. The two raising effects head rows of kFirstPercent
// and are read again by lentPercent. Holding joinsElements changes how ignoreByType and
// raiseByType match a type, and makes lentPercent leave both raising effects out.
enum { raisesType = 401, joinsElements = 1093, raisesTypeToo = 1210 };

// --- intelligence ----------------------------------------------------------

void dullTarget(Cast& cast, int percent) { cast.targetIntelligence -= percentOf(cast.targetIntelligence, percent); }

// The target's intelligence itself stays as it is. The ignored part is gathered apart, below 0,
// and weighBaseDamage turns it into extraDamage. It is reckoned from the intelligence at the time
// of the call, so it matters whether a dulling rule has run before.
void ignoreIntelligence(Cast& cast, int percent) {
    cast.intelligenceIgnored = pierced(cast.intelligenceIgnored, cast.targetIntelligence, percent);
}

void ignoreByLuck(Cast& cast, const Params& p) {
    if (rollsBelow(p[0])) ignoreIntelligence(cast, p[1]);
}

void ignoreByType(Cast& cast, const Params& p) {
    // With the joining effect the percent of the first group counts once for any of the four
    // elemental types. The other groups are not looked at, and the remaining types get nothing.
    if (cast.ofAttacker(joinsElements)) {
        if (isElemental(cast.skillType)) ignoreIntelligence(cast, p[1]);
        return;
    }
    for (const Params::Group group : p.groups())
        if (group.selects(cast.skillType)) ignoreIntelligence(cast, group[1]);
}

void dullInState(Cast& cast, const Params& p) {
    // Each fitting group takes its percent of what the one before has left: 20 and then 50 bring
    // an intelligence of 100 to 80 and then to 40, not to 30.
    for (const Params::Group group : p.groups())
        if (isInState(cast.target, group[0])) dullTarget(cast, group[1]);
}

void dullDebuffed(Cast& cast, const Params& p) {
    // One harmful state is enough, and more of them change nothing. After that every group dulls
    // him in turn.
    if (!countStates(cast.target, StateKind::harmful)) return;
    for (const Params::Group group : p.groups()) dullTarget(cast, group[0]);
}

void rollForLuck(Cast& cast, const Params& p) {
    // Every fitting group makes a roll of its own, and the winners add up. The attack type is
    // tested first, so a group that doesn't fit uses up no roll. exploitStates needs the sum next,
    // and raiseByLuck in the second stage.
    for (const Params::Group group : p.groups())
        if ((group.selectsAll() || cast.hasAttackType(group[0])) && rollsBelow(group[1])) cast.luckyPercent += group[2];
}

void exploitStates(Cast& cast, const Params& p) {
    int dulled = 0;
    for (const Params::Group group : p.groups()) {
        if (!isInState(cast.target, group[0])) continue;
        // The percent for the state is gathered with or without luck and is paid out by
        // raiseByExploitedStates. Marking the entry, using up the state and dulling the target
        // need a lucky cast.
        cast.statePercent += group[1];
        if (cast.luckyPercent <= 0) continue;
        cast.entry.seidValues[p.effect()] = 1;
        cast.spentStates.push_back(group[0]);
        dulled += group[2];
    }
    // The percents are summed and taken off in one step, so 10 and 20 dull by 30 of the full
    // value, unlike the groups of dullInState.
    dullTarget(cast, dulled);
}

void dullByTypeAndState(Cast& cast, const Params& p) { dullTarget(cast, cast.sumByTypeAndState(p)); }

// It is the power that grows, although the effect names the intelligence.
void addShareOfFigure(Cast& cast, const Params& p) {
    if (cast.attacker.getAbilityType(p[1]) == kIntelligence) cast.addedPower += shareOfFigure(cast.attacker, p);
}

void addToIntelligence(Cast& cast, const Params& p) {
    cast.intelligence += percentOf(figureByCode(cast.attacker, p[0]), p[1]);
}

// This row stands last, so the share it adds isn't lessened by the dulling rules above it.
void addToTargetIntelligence(Cast& cast, const Params& p) {
    cast.targetIntelligence += percentOf(figureByCode(cast.target, p[0]), p[1]);
}

// The order of the rows matters. The ignoring rules measure the target's intelligence before these
// rules dull it, and rollForLuck must have filled luckyPercent before exploitStates asks for it.
constexpr Rule<Cast> kIntelligenceRules[] = {
    {caster, 747, ignoreByLuck},       {caster, 1070, ignoreByType},
    {caster, 928, dullInState},        {caster, 971, dullDebuffed},
    {caster, kLuckyCast, rollForLuck}, {caster, kExploitsStates, exploitStates},
    {caster, 990, dullByTypeAndState}, {caster, 1302, addShareOfFigure},
    {caster, 2051, addToIntelligence}, {target, 2052, addToTargetIntelligence},
};

// --- base damage and cost --------------------------------------------------

int physicalDamage(const Cast& cast) {
    // With power 200, defence 120 and level 10 this gives 2 + 20 + 10 + 35 = 67. Both divisions
    // are of whole numbers. A defence above the power makes the middle term negative.
    constexpr int kBareDamage = 35;
    const int power = cast.attackerAbility(kPower) + cast.addedPower;
    return power / 100 + (power - cast.targetAbility(kDefence)) / 4 + cast.attacker.GetActorLv() + kBareDamage;
}

int mentalDamage(const Cast& cast) {
    // With a restrained intelligence of 200 against 100 the lead is 25 - 2 = 23, and level 11 adds
    // 7.7, so the sum is 46.7 and 46 is left. std::fmaf rounds once for product and sum together;
    // splitting them could shift the last bit and, close to a whole number, the result.
    constexpr float kBareDamage = 16;
    const float lead = std::fmaf(static_cast<float>(cast.restrainedIntelligence - cast.targetIntelligence), 0.25f,
                                 static_cast<float>(-cast.restrainedIntelligence) / 100.0f);
    return truncated(std::fmaf(static_cast<float>(cast.attacker.GetActorLv()), 0.7f, lead) + kBareDamage);
}

void weighBaseDamage(Cast& cast) {
    constexpr int kPhysical = 1;
    const SkillAttr& skill = cast.skill;
    // The skill's own dulling comes before the rules, so that their percents are taken of the
    // intelligence it leaves.
    if (skill.seid == kSkillDulls) cast.targetIntelligence = percentOf(cast.targetIntelligence, skill.special_effe[0]);
    runRules(cast, kIntelligenceRules);
    // This has to wait for the rules, since addToIntelligence may still raise the intelligence.
    // The healing kinds read the restrained value later.
    cast.restrainedIntelligence = percentOf(cast.intelligence, cast.heroRestraint(kIntelligence));
    cast.baseDamage = -(skill.type == kPhysical ? physicalDamage(cast) : mentalDamage(cast));
    // A base of -60 with power 150 and hurt_num 10 gives -90 - 10 = -100. The flat part isn't
    // scaled by the power.
    cast.damage = percentOf(cast.baseDamage, skill.power) - skill.hurt_num;
    // A quarter matches the weight that mentalDamage gives to intelligence: -40 ignored makes -10,
    // and power 150 makes that -15. A physical skill keeps 0, even if its rules gathered
    // something.
    if (skill.type != kPhysical) cast.extraDamage = percentOf(cast.intelligenceIgnored / 4, skill.power);
}

void cheapenType(Cast& cast, const Params& p) {
    if (p[0] == cast.skillType) cast.action.mpCost -= percentOf(cast.action.mpCost, p[1]);
}

constexpr Rule<Cast> kCost[] = {{caster, 1094, cheapenType}};

void weighCost(Cast& cast) {
    // The cost is set anew, not added to, so weighing the same action again doesn't apply the
    // discount twice. refundOverhealing reads it in the second stage.
    cast.action.mpCost = cast.skill.GetMpConsume(&cast.attacker, 0);
    runRules(cast, kCost);
}

// --- the first percent -----------------------------------------------------

int beyondWhole(const IntMap& percents, int key) { return percents.count(key) ? percents[key] - 100 : 0; }

// In both tables 100 is neutral: 120 adds 20 percent, 80 takes 20 off, and a missing entry counts
// as 0. Weather is numbered from 1 by the history but from 0 in its table. The terrain is the
// target's, not the caster's.
void raiseByWeatherAndTerrain(Cast& cast, const Params&) {
    cast.percent += beyondWhole(vxData->m_mSkillTypeWeather[cast.skillType], history->getCurAir() - 1);
    if (const LandformAttr* land = vxData->m_mLandformAttr[cast.targetTerrain])
        cast.percent += beyondWhole(land->atk_up, cast.skillType);
}

void raiseByType(Cast& cast, const Params& p) {
    // With the joining effect a group for one elemental type serves all four, so (901, 10) also
    // raises a skill of type 903. Unlike in ignoreByType, all fitting groups add up.
    const bool joins = static_cast<bool>(cast.ofAttacker(joinsElements));
    for (const Params::Group group : p.groups())
        if (group.selectsAll() || (joins ? isElemental(cast.skillType) : group[0] == cast.skillType))
            cast.percent += group[1];
}

void raiseByTypeOrAdoption(Cast& cast, const Params& p) {
    constexpr int kAdoptsSkill = 2018;
    // The adopting effect names a type and a skill, counted from 1. With (901, 6) the skill whose
    // skid is 5 also gets the groups listed for type 901, whatever its own type is.
    if (const Params adopted = cast.ofAttacker(kAdoptsSkill))
        for (const Params::Group group : p.groups())
            if (group[0] == adopted[0] && adopted[1] == cast.skill.skid + 1) cast.percent += group[1];
    raiseByType(cast, p);
}

void raiseAgainstMen(Cast& cast, const Params& p) {
    if (!isWoman(cast.target)) cast.percent += p[0];
}

void raiseByDebuffs(Cast& cast, const Params& p) {
    // For every p[0] harmful states he gains p[1], up to p[2]: four states with (2, 10, 15) would
    // give 20 and are held at 15.
    cast.percent += std::min(quotient(countStates(cast.target, StateKind::harmful), p[0]) * p[1], p[2]);
}

// The counter earns him a second cast.
void raiseAndRepeatInState(Cast& cast, const Params& p) {
    if (cast.marks.skillActionType != ActionMarks::kMainCast) return;
    for (const Params::Group group : p.groups()) {
        if (!isInState(cast.target, group[0]) || group[1] != cast.skillType) continue;
        cast.percent += group[2];
        // The first fitting group settles it. Going on would let later groups add their percent
        // and mark him again.
        return cast.markWhenChosen(cast.attacker, p.effect());
    }
}

void raiseByWeather(Cast& cast, const Params& p) {
    constexpr int kWeather = 2;
    if (history->getCurAir() == kWeather) cast.percent += p[0];
}

// Sums the bonuses the caster holds for other types, which the plain rules have passed over for
// this skill. It takes no Cast, so that it can also be asked for outside the weighing.
int lentPercent(const HistoryActor& caster, const HeldEffects& ofCaster, const SkillAttr& skill) {
    constexpr int kLendsToSkill = 1315, kThatSkill = 89;
    const Params lending = ofCaster(kLendsBonuses);
    const int skillType = skillTypeFor(ofCaster, skill);
    const bool lendsAll = skill.skid == kThatSkill && ofCaster(kLendsToSkill);
    int percent = 0;
    const auto lend = [&](int effect, auto countsAnyway) {
        for (const Params::Group group : ofCaster(effect).groups()) {
            // Groups that select all, or that fit the skill anyway, are added by the rules of
            // their own effects, so lending them would count them twice.
            if (group.selectsAll() || countsAnyway(group[0])) continue;
            if (lendsAll || (isElemental(skillType) && lending.lists(group[0], 1))) percent += group[1];
        }
    };
    lend(kRaisesAttackType, [&](int attackType) { return skill.atk_type.count(attackType) != 0; });
    // With the joining effect raiseByType has already given an elemental skill all of these
    // groups.
    if (!ofCaster(joinsElements))
        for (const int effect : {raisesType, raisesTypeToo}) lend(effect, [&](int type) { return type == skillType; });
    if (ofCaster(kRaisesByTargets)) percent += percentByTargets(caster);
    // The first value of the lending effect caps the whole sum, the percent for the targets
    // included: 25 and 10 under a cap of 30 give 30.
    return std::min(percent, lending[0]);
}

void raiseByLending(Cast& cast, const Params&) {
    cast.percent += lentPercent(cast.attacker, cast.ofAttacker, cast.skill);
}

void mindAurasOnTarget(Cast& cast, const Params&) {
    constexpr int kShelteringAura = 961, kExposingAura = 962;
    if (cast.attacker.isSameCamp(&cast.target)) return;
    cast.percent += cast.target.GetRangeBuffEffect(kExposingAura, false, true).first;
    cast.percent -= cast.target.GetRangeBuffEffect(kShelteringAura, true, true).first;
}

void resistFromAfar(Cast& cast, const Params& p) {
    constexpr int kEveryType = 99;
    if (p[0] != kEveryType && p[0] != cast.skill.type) return;
    // The distance counts from the cell where he is going to act. That is the picked way while a
    // person plays, and otherwise the action's own move.
    const MovePath* way = BattleControler::auto_run ? nullptr : pickedWay();
    const DPoint from = way ? way->cell() : cast.action.move;
    // Diagonal neighbours count as near: from (5, 5) a target on (6, 6) gets nothing off, one on
    // (7, 5) does.
    if (std::abs(from.x - cast.target.cellX) > 1 || std::abs(from.y - cast.target.cellY) > 1) cast.percent -= p[1];
}

void addByGearAndTerrain(Cast& cast, const Params& p) {
    // A heal must not take on flat damage, which is below 0.
    if (cast.damage >= 0) return;
    for (const Params::Group group : p.groups()) {
        if (!suitsGearAndTerrain(cast, group)) continue;
        // This replaces the flat damage instead of adding to it, and the first suitable group ends
        // the search.
        cast.flatDamage = -group[2];
        return;
    }
}

void raiseByClassPair(Cast& cast, const Params& p) {
    for (const Params::Group group : p.groups()) {
        // The caster's class may be left open by the group, but the target's has to match exactly.
        // One pair counts at most.
        if (!group.selects(classOf(cast.attacker)) || group[1] != classOf(cast.target)) continue;
        cast.percent += group[2];
        return;
    }
}

// Unlike the rule for blows, this one takes terrain and class from the same place.
void resistClassOnTerrain(Cast& cast, const Params& p) {
    for (const Params::Group group : p.groups()) {
        if (!group.selects(classOf(cast.target))) continue;
        if (group[1] != cast.moveTerrain + 1 || group[1] != classOf(cast.attacker)) continue;
        cast.percent -= group[2];
        return;
    }
}

constexpr Rule<Cast> kFirstPercent[] = {
    {always, 0, raiseByWeatherAndTerrain},
    {caster, raisesType, raiseByTypeOrAdoption},
    {caster, raisesTypeToo, raiseByType},
    {caster, 1375, raiseAgainstMen},
    {target, 1376, shared<resistMen>},
    {caster, 1382, raiseByDebuffs},
    {caster, kRepeatsInState, raiseAndRepeatInState},
    {caster, kWeatherWise, raiseByWeather},
    {always, kLendsBonuses, raiseByLending},
    {always, 0, mindAurasOnTarget},
    {always, kDamageAura, shared<raiseByAura>},
    {target, kWardsOffDistantSkills, resistFromAfar},
    {target, 353, shared<resistAlone>},
    {caster, 952, addByGearAndTerrain},
    {caster, 956, raiseByClassPair},
    {target, 957, resistClassOnTerrain},
};

} // namespace

// The damage must be known before the percent rules, because some of them look at its sign, and it
// must be in the entry before addGathered adds to it. Percents are summed and taken of the damage:
// -100 with 30 percent and a flat -10 ends at -140.
void weighFirstDamage(Cast& cast) {
    const SkillAttr& skill = cast.skill;
    weighBaseDamage(cast);
    weighCost(cast);
    runRules(cast, kFirstPercent);
    // A hero_times of 0 sets no limit. Once the limit is reached the entry is marked, though its
    // damage is still worked out.
    if (skill.hero_times && valueAt(cast.target.skillHitCounts, skill.skid + 1) >= skill.hero_times)
        cast.entry.noEffect = 1;
    cast.entry.gain_hp = cast.damage;
    cast.entry.extraDamage = cast.extraDamage;
    cast.addGathered();
}

void CalcSkillCost(HistoryActor* caster, SkillAttr* skill, ActionGain* gain, const ActionMarks& marks) {
    // Cost rules look at the caster and the skill alone, so he stands in as his own target and the
    // entry is thrown away. What remains is the cost in the action.
    ActionSingleGain onNobody;
    Cast cast(*caster, *caster, *skill, *gain, onNobody, marks);
    weighCost(cast);
}

int TYPE1313ReturnSeidAddPer(HistoryActor* caster, HistoryActor*, SkillAttr* skill) {
    // A null skill is replaced by a default one, which is built once and kept for later calls.
    static const SkillAttr kNoSkill;
    return lentPercent(*caster, HeldEffects(*caster), skill ? *skill : kNoSkill);
}
