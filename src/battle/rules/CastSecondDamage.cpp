// What the generals' effects add to a skill's damage once its kind has had its say, and
// what the target takes off at the end.
#include "battle/rules/Cast.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// --- the caster's effects --------------------------------------------------

void releaseStoredDamage(Cast& cast, const Params& p) {
    // The store is read but not emptied, since this is a weighing and the cast may not be chosen.
    // The amount goes into slot 0 of the entry, while storeDamage uses slot 1. A store of 40 adds
    // -40 flat.
    const int stored = valueAt(cast.attacker.tempSeidValues, p.effect());
    if (stored < 1 || cast.entry.gain_hp >= 0) return;
    cast.entry.seidValues[0] = stored;
    cast.flatDamage -= stored;
}

void raiseBySkill(Cast& cast, const Params& p) { cast.percent += p.sumFor(cast.skill.skid + 1); }

void raiseByAttackType(Cast& cast, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selectsAll() || cast.hasAttackType(group[0])) cast.percent += group[1];
}

void raiseByLuck(Cast& cast, const Params&) {
    if (cast.luckyPercent <= 0) return;
    cast.percent += cast.luckyPercent;
    // The luck was rolled in the first stage. Its share is also noted here, so that the preview
    // can take it off: -100 damage with 30 percent hides -30.
    cast.hiddenDamage = percentOf(cast.damage, cast.luckyPercent);
}

// The sum was gathered by exploitStates in the first stage. A negative one counts as nothing.
void raiseByExploitedStates(Cast& cast, const Params&) { cast.percent += std::max(cast.statePercent, 0); }

void raiseByTypeAndState(Cast& cast, const Params& p) { cast.percent += cast.sumByTypeAndState(p); }

void healMore(Cast& cast, const Params& p) {
    // This changes the entry at once instead of gathering a percent, so the two effects that use
    // it multiply: a heal of 100 with 20 and then 10 becomes 120 and then 132.
    if (cast.entry.gain_hp > 0) cast.entry.gain_hp += percentOf(cast.entry.gain_hp, p.sumFor(cast.skillType));
}

void raiseByOutwitting(Cast& cast, const Params& p) { cast.percent += cast.intelligenceLead(p); }

void raiseByTargets(Cast& cast, const Params&) { cast.percent += percentByTargets(cast.attacker); }

void raiseAgainstDebuffed(Cast& cast, const Params& p) {
    if (countStates(cast.target, StateKind::harmful)) cast.percent += p[0];
}

void raiseByDebuffs(Cast& cast, const Params& p) {
    // Each state counts p[0] up to a limit of p[1], so three states at 8 with a limit of 20 give
    // 20. The first stage has a rule of the same name with other figures.
    if (const int debuffs = countStates(cast.target, StateKind::harmful))
        cast.percent += std::min(debuffs * p[0], p[1]);
}

void raiseOrTurnStates(Cast& cast, const Params& p) {
    if (!cast.isHostile()) return;
    // One turnable state among all he has is enough to set the flag, which outlives this stage.
    // The caster gets either the turning or the percent, not both.
    for (const auto& [_, buffId] : cast.target.getAllEffectiveBuff(true, true)) cast.turnsStates |= canBeTurned(buffId);
    if (!cast.turnsStates) cast.percent += p[0];
}

void raiseByWounds(Cast& cast, const Params& p) {
    const int lost = lostHpPercent(cast.target);
    if (lost <= 0) return;
    // Multiplying before dividing keeps parts of a step: with 25 percent lost, the group (10, 2,
    // 8) gives 50 / 10 = 5, not the 4 of two full steps. With 50 lost it would be 10, and the cap
    // makes it 8.
    for (const Params::Group group : p.groups())
        cast.percent += std::min(quotient(group[1] * lost, group[0]), group[2]);
}

void raiseAreaSkill(Cast& cast, const Params& p) {
    if (cast.skill.mpid > 0) cast.percent += p[0];
}

void raiseSingleSkill(Cast& cast, const Params& p) {
    if (cast.skill.mpid == 0) cast.percent += p[0];
}

// --- the target's effects --------------------------------------------------

void storeDamage(Cast& cast, const Params& p) {
    if (cast.entry.gain_hp >= 0 || !cast.canBeResisted()) return;
    // The share is taken of the damage before any percent and turned positive: -200 at 20 percent
    // stores 40 and lessens the blow by the same 40. It goes by the skill's plain type, not by one
    // that an effect has changed.
    const int stored = -percentOf(cast.damage, p.sumFor(cast.skill.type));
    cast.entry.seidValues[1] = stored;
    cast.flatDamage += stored;
}

// The types come first, the amount last.
void resistListedTypes(Cast& cast, const Params& p) {
    // Stopping short of the last value keeps the amount from being taken for a type. An empty list
    // gives -1, and the loop doesn't run.
    const int last = p.size() - 1;
    for (int place = 0; place < last; ++place) {
        if (p[place] != cast.skillType) continue;
        cast.percent -= p[last];
        return;
    }
}

void protectHimself(Cast& cast, const Params& p) { cast.percent -= p[1]; }

// The protector is a neighbour, not the target, so this row has to run even if the target lacks
// the effect. A target who has it himself is served by protectHimself.
void resistBesideProtector(Cast& cast, const Params&) { resistByNeighbours(cast, kProtectsFromSkills); }

// Percents gathered here reach the entry after the whole table, in addGathered. Rules that test
// the entry's HP therefore see what the skill's kind left there, apart from what healMore has
// changed.
constexpr Rule<Cast> kSecondPercent[] = {
    {caster, kStoresDamage, releaseStoredDamage},
    {caster, 403, raiseBySkill},
    {caster, 457, raiseByAttackType},
    {caster, kRaisesAttackType, raiseByAttackType},
    {caster, kLuckyCast, raiseByLuck},
    {caster, kExploitsStates, raiseByExploitedStates},
    {caster, 989, raiseByTypeAndState},
    {target, kStoresDamage, storeDamage},
    {caster, 426, healMore},
    {caster, 1211, healMore},
    {caster, 650, shared<raiseAlways>},
    {caster, 1038, shared<raiseAgainstWeak>},
    {caster, kOutwits, raiseByOutwitting},
    {caster, 307, shared<raiseByTargetHealth>},
    {target, 791, resistListedTypes},
    {target, kProtectsFromSkills, protectHimself},
    {always, kProtectsFromSkills, resistBesideProtector},
    {caster, kRaisesByTargets, raiseByTargets},
    {always, kRalliesHelped, shared<raiseByHelpedComrades>},
    {target, kCharges, shared<resistByCharges>},
    {target, 892, shared<resistOnceCounted>},
    {target, 901, shared<resistWhileFresh>},
    {target, 902, shared<resistInState>},
    {target, 903, shared<resistWhileShielded>},
    {caster, 1028, shared<raiseAgainstUnshielded>},
    {target, kBracesForRound, shared<resistThisRound>},
    {caster, 909, raiseAgainstDebuffed},
    {caster, 963, raiseByDebuffs},
    {caster, kTurnsStates, raiseOrTurnStates},
    {caster, 1024, raiseByWounds},
    {caster, 1055, raiseAreaSkill},
    {caster, 1064, raiseSingleSkill},
    {caster, 711, shared<raiseFromHealth>},
    {caster, 713, shared<raiseBelowOwnHealth>},
    {caster, 720, shared<raiseOnGoodTerrain>},
    {caster, 724, shared<raiseBelowHealth>},
    {target, kStacksArmour, shared<resistByStacks>},
    {target, 715, shared<resistFromHealth>},
    {target, 717, shared<resistOnGoodTerrain>},
    {target, 722, shared<resistBelowHealth>},
    {caster, 675, shared<weakenAgainstHealthier>},
    {caster, 678, shared<weakenOnceCounted>},
    {target, 679, shared<raiseAlways>},
};

// --- the finished damage ---------------------------------------------------

void hurtByOne(Cast& cast) {
    cast.entry.gain_hp = -1;
    // With a single point of damage left there is nothing for the preview to hide.
    cast.hiddenDamage = 0;
}

void refundOverhealing(Cast& cast, const Params& p) {
    const int heal = cast.entry.gain_hp;
    const int surplus = heal + cast.target.GetCurHp() - maxHpOf(cast.target);
    // This also keeps a heal of 0 out of the division below.
    if (heal <= 0 || surplus <= 0) return;
    // The refund is p[0] percent of the MP that went into the surplus. A heal of 200 with 100 too
    // many, a cost of 40 and 50 percent give back 10. The product is made in 64 bits so that it
    // can't overflow on the way.
    const int refund = static_cast<int>(int64_t{surplus} * p[0] * cast.action.mpCost / heal / 100);
    // The larger amount stays, so refunds for several targets of one action don't pile up.
    cast.action.gain_mp = std::max(cast.action.gain_mp, refund);
}

// What doesn't hurt stays as it is, be it help or only a state.
void cut(Cast& cast, int percent) {
    if (cast.entry.gain_hp >= 0) return;
    // Cuts follow one another, each on what is left: -100 cut by 30 is -70, and by 50 after that
    // -35. The hidden part shrinks at the same rate to stay in proportion. A cut of 100 or more
    // still leaves one point of damage.
    cast.entry.gain_hp -= percentOf(cast.entry.gain_hp, percent);
    cast.hiddenDamage -= percentOf(cast.hiddenDamage, percent);
    if (cast.entry.gain_hp >= 0) hurtByOne(cast);
}

void cutByType(Cast& cast, const Params& p) { cut(cast, p.sumFor(cast.skillType)); }

void cutAlways(Cast& cast, const Params& p) { cut(cast, p[0]); }

void cutFromHealthier(Cast& cast, const Params& p) {
    // At equal shares of health the cut applies too.
    if (exactHpPercent(cast.target) <= exactHpPercent(cast.attacker)) cut(cast, p[0]);
}

void cutAfterSaving(Cast& cast, const Params& p) {
    if (cast.target.getAvoidDead()) cut(cast, p[1]);
}

void cutUnderAuras(Cast& cast, const Params& p) {
    if (counterOf(cast.target, p.effect()) >= p[0]) cut(cast, p[1]);
}

constexpr Rule<Cast> kRefund[] = {{caster, 1013, refundOverhealing}};

constexpr Rule<Cast> kResistanceCuts[] = {
    {target, 402, cutByType},
    {target, 651, cutAlways},
    {target, 563, cutFromHealthier},
};

// These stand apart from kResistanceCuts because they also apply to skills that can't be resisted.
constexpr Rule<Cast> kLastCuts[] = {
    {target, kHardenedBySaving, cutAfterSaving},
    {target, kResistsUnderAuras, cutUnderAuras},
};

// --- against classes -------------------------------------------------------

// The list is made of segments: a skill type, an amount, then classes.
template <class Raise>
void forSegmentsListing(const Params& p, int cid, Raise raise) {
    // A value from 900 up opens a new segment, so amounts and class ids have to stay below that.
    // In 901, 20, 3, 5, 902, 10, 3 class 3 gets 20 for type 901 and 10 for 902, while class 5 gets
    // the first alone.
    constexpr int kFirstSkillType = 900;
    int start = -1;
    // Starting as done skips whatever stands before the first skill type.
    bool isDone = true;
    for (int place = 0; place < p.size(); ++place) {
        if (p[place] >= kFirstSkillType) {
            start = place;
            // The place right after the start holds the amount, which must not be compared with
            // the class.
            isDone = false;
        } else if (!isDone && place > start + 1 && p[place] == cid) {
            raise(p[start], p[start + 1]);
            // A class listed twice in a segment still counts once.
            isDone = true;
        }
    }
}

void raiseByTypeAndClass(Cast& cast, const Params& p) {
    forSegmentsListing(p, classOf(cast.target), [&](int skillType, int percent) {
        // This scales the entry itself, after all percents and cuts, so -100 with 20 becomes -120.
        // Heals grow in the same way.
        if (skillType == cast.skillType) cast.entry.gain_hp = scaledInDouble(cast.entry.gain_hp, percent + 100);
    });
}

void raiseFinelyByTypeAndClass(Cast& cast, const Params& p) {
    constexpr int kEveryType = 999;
    forSegmentsListing(p, classOf(cast.target), [&](int skillType, int share) {
        // The share is in ten-thousandths, so 500 means 5 percent and turns -200 into -210.
        if (skillType == cast.skillType || skillType == kEveryType)
            cast.entry.gain_hp = tenThousandthsOf(cast.entry.gain_hp, share + 10000);
    });
}

constexpr Rule<Cast> kAgainstClasses[] = {
    {caster, 561, raiseByTypeAndClass},
    {caster, 1309, raiseFinelyByTypeAndClass},
};

} // namespace

void weighSecondDamage(Cast& cast) {
    runRules(cast, kSecondPercent);
    cast.addGathered();
    // A skill with power that would hurt nobody is brought to one point of damage, unless it moves
    // MP. Kinds whose power is a code are exempt.
    const bool mustHurt = cast.skill.power > 0 && strikesWithPower(cast.skill);
    if (cast.entry.gain_hp >= 0 && mustHurt && cast.entry.gain_mp == 0) hurtByOne(cast);
    // The refund needs the full heal, so it follows addGathered. The cuts come after the minimum
    // of one point, and cut keeps that minimum. The class rules scale what the cuts have left.
    runRules(cast, kRefund);
    if (cast.isHostile() && cast.canBeResisted()) runRules(cast, kResistanceCuts);
    runRules(cast, kLastCuts);
    runRules(cast, kAgainstClasses);
}
