// What the kinds of skills do beyond their damage.
#include "battle/flow/BattleControler.h"
#include "battle/rules/Cast.h"
#include "battle/rules/SingleGainRules.h"

namespace {

// These kinds are named because affectField and strikesWithPower compare with them as well as the
// table.
constexpr int kSkillChangesWeather = 29, kSkillWinsOver = 74, kSkillSplitsMachine = 127;

// The percent is one of the damage before any bonus, so it adds to the first percents and doesn't
// multiply them. At -100 damage, 50 adds -50, and a negative percent weakens the blow.
void addOfDamage(Cast& cast, int percent) { cast.entry.gain_hp += percentOf(cast.damage, percent); }

// --- HP and MP -------------------------------------------------------------

void drainMp(Cast& cast) {
    // This goes by the damage before the skill's power. The bound of -1 keeps the sign, so that a
    // weak caster can't hand MP to the target. A base of -60 at 50 percent takes 30 MP and gives
    // the caster the same 30.
    cast.entry.gain_mp = percentOf(std::min(cast.baseDamage, -1), cast.skill.special_effe[0]);
    cast.action.gain_mp = -cast.entry.gain_mp;
    cast.entry.gain_hp = 0;
}

void restoreMp(Cast& cast) { cast.entry.gain_mp = cast.skill.special_effe[0]; }

void tradeHpForMp(Cast& cast) {
    const IntMap& trade = cast.skill.special_effe;
    // He must have more HP than the price, so the trade can't bring him to 0, and he must be short
    // of MP. Otherwise the cast is marked as having no effect.
    if (trade[0] < cast.attacker.GetCurHp() && cast.attacker.GetCurMp() < maxMpOf(cast.attacker)) {
        cast.action.selfHpLoss = trade[0];
        cast.entry.gain_mp = trade[1];
    } else {
        cast.entry.gain_hp = 0;
        cast.entry.noEffect = 1;
    }
}

void healGreatly(Cast& cast) {
    constexpr int kHeal = 2000;
    cast.entry.gain_hp = lessenedHeal(cast.target, kHeal);
}

void drainHp(Cast& cast) {
    // What the target loses is what the caster gains, so the rules that lessen the caster's
    // healing lessen the blow too. An entry of -50 gives him 50 HP, and one above 0 gives him 1.
    cast.entry.gain_hp = lessenedHeal(cast.attacker, cast.entry.gain_hp);
    cast.action.gain_hp = cast.entry.gain_hp > 0 ? 1 : -cast.entry.gain_hp;
}

void heal(Cast& cast) {
    const IntMap& figures = cast.skill.special_effe;
    // An intelligence of 200 with the figures 4 and 30 heals 50 + 30 = 80. An aura of 25 then
    // makes that 100, if nothing lessens the heal. The aura is applied after the lessening.
    const int amount = lessenedHeal(cast.target, quotient(cast.restrainedIntelligence, figures[0]) + figures[1]);
    const int aura = cast.attacker.GetRangeBuffEffect(kDamageAura, true, true).first;
    cast.entry.gain_hp = truncated(amount * (aura / 100.0 + 1));
}

void healByPower(Cast& cast) {
    const SkillAttr& skill = cast.skill;
    // An intelligence of 200 at power 50 gives 100, a prop_per of 20 raises it to 120, and
    // prop_num comes on top unscaled.
    cast.entry.gain_hp =
        skill.prop_num + percentOf(percentOf(cast.restrainedIntelligence, skill.power), skill.prop_per + 100);
}

void healShare(Cast& cast) { cast.entry.gain_hp = percentOf(maxHpOf(cast.target), cast.skill.prop_num); }

void fanFlames(Cast& cast) {
    // Half as much again is taken of the damage before the first percents, and it replaces the
    // entry: a damage of -100 gives -150.
    if (cast.ofTarget(kScorched)) cast.entry.gain_hp = cast.damage * 3 / 2;
}

void spareCaster(Cast& cast) {
    if (&cast.attacker == &cast.target) cast.entry.gain_hp = 0;
}

void strikeThroughArmour(Cast& cast) {
    constexpr int kArmourSlot = 1, kConductingType = 50;
    // There is no item if the slot is empty, hence the test. With an ability of 40, prop_per 50
    // and prop_num 10 the right armour costs its wearer 20 + 10 = 30 more HP.
    const HistoryGoods* armour = itemIn(cast.target, kArmourSlot);
    if (armour && armour->getItId() == kConductingType)
        cast.entry.gain_hp -= percentOf(armour->GetPrimaryAbility(), cast.skill.prop_per) + cast.skill.prop_num;
}

void finishOff(Cast& cast) {
    // The share must lie below the limit: at a prop_num of 30, 29 percent qualifies and 30
    // doesn't.
    if (hpPercent(cast.target) < cast.skill.prop_num) addOfDamage(cast, cast.skill.prop_per);
}

void kill(Cast& cast) {
    constexpr int kBeyondShields = 1000;
    // The loss goes well past his HP, so 300 HP give -1300, which leaves room for what is taken
    // off later.
    cast.entry.gain_hp = -cast.target.GetCurHp() - kBeyondShields;
}

void swapHp(Cast& cast) { cast.entry.effect303 = 1; }

// --- moving generals -------------------------------------------------------

bool canPush(const Cast& cast) {
    const DPoint from = cast.pushingCell();
    return cast.target.needAssault(from.x, from.y, &cast.attacker);
}

// Who cannot give way is hurt the more.
void pushOrCrush(Cast& cast, int& mark) {
    if (canPush(cast))
        mark = 1;
    else
        addOfDamage(cast, cast.skill.prop_per);
}

void push(Cast& cast) { pushOrCrush(cast, cast.entry.assault); }

// The push is weighed as for the other kind, but the separate mark tells the two apart afterwards.
void pushAndFollow(Cast& cast) { pushOrCrush(cast, cast.entry.assault105); }

void passThrough(Cast& cast) {
    const bool passes = canPush(cast);
    if (passes) cast.entry.assault113 = 1;
    // The same share is won or lost: a damage of -100 with prop_per 30 gets 30 harder if he passes
    // through and 30 weaker if he can't.
    addOfDamage(cast, passes ? cast.skill.prop_per : -cast.skill.prop_per);
}

void pull(Cast& cast) {
    const DPoint to = cast.pushingCell();
    // If the target can't be dragged, the plain damage stands, without the extra share that push
    // gives in that case.
    if (!cast.target.CanDrag(to.x, to.y, &cast.attacker, false)) return;
    cast.entry.drag = 1;
    addOfDamage(cast, cast.skill.prop_per);
}

// Only a person can say where the general is to go.
void dispatch(Cast& cast) {
    if (cast.attacker.GetActorLv() < cast.target.GetActorLv() || BattleControler::auto_run) {
        cast.entry.noEffect = 1;
        return;
    }
    cast.entry.gain_hp = 0;
    cast.entry.effect130 = 1;
}

void leap(Cast& cast) { cast.entry.effect39 = 1; }

// --- the field -------------------------------------------------------------

void letActAgain(Cast& cast) { cast.entry.effect21 = 1; }

void changeField(Cast& cast) { affectField(cast.entry, cast.skill, cast.target); }

void placeGeneral(Cast& cast) {
    cast.entry.effect42 = 1;
    // For this kind the power is a code counted from 1, not a strength, which is why
    // strikesWithPower leaves it out.
    cast.entry.effectValue42 = cast.skill.power - 1;
}

bool canWinOver(const Cast& cast) {
    const ActorAttr* hero = vxData->m_mDicHero[cast.target.actorId];
    // A general without an entry among the heroes counts as one of low grade. The HP limit is a
    // share of the caster's full HP, not of the target's: with 1000 and power 20 the target must
    // be below 200.
    return cast.attacker.camp == kOwnCamp && cast.target.camp == kEnemyCamp && (!hero || hero->hero_grade <= 1) &&
           cast.attacker.GetActorLv() >= cast.target.GetActorLv() &&
           cast.target.GetCurHp() < percentOf(maxHpOf(cast.attacker), cast.skill.power);
}

void winOver(Cast& cast) {
    // The damage goes whether he is won over or not.
    cast.entry.gain_hp = 0;
    if (canWinOver(cast))
        affectField(cast.entry, cast.skill, cast.target);
    else
        cast.entry.noEffect = 1;
}

void summon(Cast& cast) { affectField(cast.entry, cast.skill, cast.target); }

// --- states ----------------------------------------------------------------

// Nothing comes of the two draws, but the rolls after them depend on their being made.
void setLossBuff(Cast&) {
    rand();
    rand();
}

void chooseStateByJob(Cast& cast) {
    const int jobType = cast.target.getActorJobType();
    // Targets with melee or ranged jobs go without the first state of the skill's list. For others
    // skippedState keeps its 0, which is no place in the list.
    if (jobType == kMeleeJobs || jobType == kRangedJobs) cast.skippedState = 1;
}

struct Kind {
    int kind;
    void (*apply)(Cast& cast);
};

// A kind without a row keeps the damage of the first stage as it is.
constexpr Kind kKinds[] = {
    {kSkillDrainsMp, drainMp},
    {14, restoreMp},
    {21, letActAgain},
    {kSkillNeedsHp, tradeHpForMp},
    {28, healGreatly},
    {kSkillChangesWeather, changeField},
    {39, leap},
    {kSkillPlacesGeneral, placeGeneral},
    {59, drainHp},
    {60, heal},
    {kSkillWinsOver, winOver},
    {101, push},
    {105, pushAndFollow},
    {113, passThrough},
    {119, fanFlames},
    {120, healByPower},
    {121, spareCaster},
    {123, strikeThroughArmour},
    {125, setLossBuff},
    {kSkillSummonsMachine, summon},
    {kSkillSplitsMachine, summon},
    {129, pull},
    {130, dispatch},
    {132, finishOff},
    {133, healShare},
    {302, chooseStateByJob},
    {303, swapHp},
    {304, kill},
};

} // namespace

// Each line tests the kind for itself, so a skill of another kind leaves the entry untouched. It
// works without a Cast.
void affectField(ActionSingleGain& entry, const SkillAttr& skill, const HistoryActor& target) {
    constexpr int kMachineCodes = 124; // the powers 901 to 904 wrap to the summons 1 to 4
    constexpr uint8_t kSplitMachine = 5;
    if (skill.seid == kSkillChangesWeather) entry.effectParam29 = static_cast<uint8_t>(skill.special_effe[0]);
    if (skill.seid == kSkillWinsOver) entry.inductActorId = target.actorId + 1;
    // The cast to eight bits is part of the sum: 902 + 124 = 1026, which is four times 256 and 2
    // over, so the code is 2.
    if (skill.seid == kSkillSummonsMachine) entry.effectCode = static_cast<uint8_t>(skill.power + kMachineCodes);
    if (skill.seid == kSkillSplitsMachine) entry.effectCode = kSplitMachine;
}

bool strikesWithPower(const SkillAttr& skill) {
    return skill.seid != kSkillPlacesGeneral && skill.seid != kSkillSummonsMachine && skill.seid != kSkillSplitsMachine;
}

void applySkillKind(Cast& cast) {
    // The power of these kinds is a code, so the damage reckoned from it means nothing. Clearing
    // cast.damage as well makes the percents of the second stage come to 0. It has to happen
    // before the row writes its own results.
    if (!strikesWithPower(cast.skill)) cast.damage = cast.extraDamage = cast.entry.gain_hp = cast.entry.extraDamage = 0;
    for (const Kind& row : kKinds)
        if (row.kind == cast.skill.seid) return row.apply(cast);
}
