// A boss's skill: its seid names a row of the effect table, whose type says what it does.
#include "battle/rules/ActionGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Shields.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

namespace {

// Everything one use of the skill on one target needs, handed through all kinds. The entry is
// owned here until CalcBossSkillSingleGain moves it out; the actors and the action are only
// borrowed.
struct Onslaught {
    HistoryActor& boss;
    HistoryActor& target;
    ActionGain& action;
    const ActionMarks& marks;
    std::unique_ptr<ActionSingleGain> entry = std::make_unique<ActionSingleGain>();
    int rowId = 0; // of the effect that is being applied
};

// Declared early because applyEach and applyRow call each other through the table of kinds.
void applyRow(Onslaught& onslaught, int rowId, bool asPart);

// --- kinds -----------------------------------------------------------------

void giveByChance(Onslaught& onslaught, const Params& q) { drawEachByChance(q, onslaught.entry->addBuff); }

void giveByHealth(Onslaught& onslaught, const Params& q) {
    drawByHealth(q, hpPercent(onslaught.boss), 0, onslaught.entry->addBuff);
}

// Damage is a negative gain_hp. This and the other hurting kinds set it instead of adding to it,
// so in a compound skill the last hurting part decides the damage.
void hurtByPower(Onslaught& onslaught, const Params& q) {
    onslaught.entry->gain_hp =
        -percentOf(onslaught.boss.getRealAbility(kPower, false, false, -1, -1, -1, false, false), q[0]);
}

void hurtByMaxHp(Onslaught& onslaught, const Params& q) {
    onslaught.entry->gain_hp = -percentOf(maxHpOf(onslaught.target), q[0]);
}

void castOneOf(Onslaught& onslaught, const Params& q) {
    // An empty list must stop here, since the remainder by zero below is undefined.
    if (q.size() == 0) return;
    const int skillId = q[rand() % q.size()];
    SkillAttr* skill = vxData->skillById(skillId);
    if (!skill) return;
    // The whole entry is replaced, along with the chances set at the start, so subSkillId has to
    // be written afterwards. An unknown skill id leaves the old entry in place.
    onslaught.entry =
        CalcSkillSingleGain(&onslaught.boss, &onslaught.target, skill, &onslaught.action, false, onslaught.marks);
    onslaught.entry->subSkillId = skillId;
}

void killAtStacks(Onslaught& onslaught, const Params& q) {
    const auto& states = onslaught.target.seidStates;
    const int type = stateTypeOf(q[0]);
    // The stacks are in place 1 of the state. The damage equals his current HP, and shields may
    // still lessen it.
    if (states.count(type) && valueAt(states, type, 1) >= q[1]) onslaught.entry->gain_hp = -onslaught.target.GetCurHp();
}

void stackOnGeneral(Onslaught& onslaught, const Params& q) {
    // The figure is one more than the actor's id: 5 means the actor with id 4.
    if (q[0] != onslaught.target.actorId + 1) return;
    const auto [state, isNew] = onslaught.target.seidStates.try_emplace(q.effect());
    // A new state remembers in place 0 the row that made it; later stacks keep that row and raise
    // the count in place 1. This is written to the target at once, not through the entry.
    if (isNew) state->second[0] = onslaught.rowId;
    ++state->second[1];
}

int opponentsNear(const Onslaught& onslaught, const Params& q) {
    return static_cast<int>(onslaught.boss.getNearActor(q[0] - 1, false).size());
}

void hurtMoreInCrowd(Onslaught& onslaught, const Params& q) {
    // Three opponents at 8 percent each make 24 percent, so a target with 1000 max HP loses 240.
    onslaught.entry->gain_hp = -percentOf(maxHpOf(onslaught.target), q[1] * opponentsNear(onslaught, q));
}

void hurtSharedByCrowd(Onslaught& onslaught, const Params& q) {
    const int terrain = terrainAt(onslaught.action.move.x, onslaught.action.move.y);
    const int power =
        onslaught.boss.getRealAbility(kPower, true, true, terrain, -1, onslaught.target.actorId, false, false);
    // The damage is divided among those near: a power of 600 at 150 percent gives 900, or 300 for
    // each of three. The power is taken for the terrain of the cell moved to.
    onslaught.entry->gain_hp = -quotient(percentOf(power, q[1]), opponentsNear(onslaught, q));
}

void applyEach(Onslaught& onslaught, const Params& q) {
    for (int place = 0; place < q.size(); ++place) applyRow(onslaught, q[place], true);
}

struct Kind {
    int type;
    // A part whose kind has false here is skipped silently. As the compound kind itself has false,
    // a compound skill cannot contain another, which keeps applyRow from recursing without end.
    bool canBePart; // of a compound skill
    void (*apply)(Onslaught& onslaught, const Params& parameters);
};

constexpr Kind kKinds[] = {
    {kStatesByChance, true, giveByChance},
    {kStatesForAim, false, giveByChance},
    {kStatesByHealth, true, giveByHealth},
    {kStatesByHealth2, true, giveByHealth},
    {kStatesByHealth3, true, giveByHealth},
    {775, true, hurtByPower},
    {824, true, hurtByMaxHp},
    {846, false, castOneOf},
    {847, false, killAtStacks},
    {848, true, stackOnGeneral},
    {851, true, hurtMoreInCrowd},
    {852, true, hurtSharedByCrowd},
    {999, false, applyEach},
};

void applyRow(Onslaught& onslaught, int rowId, bool asPart) {
    const Seid* row = vxData->m_mSeid[rowId];
    if (!row) return;
    Params::List parameters;
    for (size_t place = 0; place < row->para.size(); ++place) parameters[static_cast<int>(place)] = row->para[place];
    // Set for every row, so that stackOnGeneral inside a compound skill records its own part and
    // not the compound row.
    onslaught.rowId = rowId;
    for (const Kind& kind : kKinds)
        if (kind.type == row->type && (kind.canBePart || !asPart)) kind.apply(onslaught, Params(parameters, row->type));
}

// --- shields ---------------------------------------------------------------

void meetBloodShield(Onslaught& onslaught) {
    HistoryActor& target = onslaught.target;
    if (target.getBloodShield() == 0 || passesShield(onslaught.boss, *onslaught.entry)) return;
    // The recorded change is added to the shield, so a loss is negative. It goes into the entry
    // and onto the target together, keeping the two in step.
    onslaught.entry->gain_BShield = absorb(onslaught.entry->gain_hp, target.getBloodShield());
    target.setBloodShield(target.getBloodShield() + onslaught.entry->gain_BShield);
}

void meetDefenceShield(Onslaught& onslaught) {
    HistoryActor& target = onslaught.target;
    if (target.getDefShield() <= 0 || passesShield(onslaught.boss, *onslaught.entry) ||
        !defenceShieldHolds(target, onslaught.boss))
        return;
    onslaught.entry->gain_DShield = absorb(onslaught.entry->gain_hp, target.getDefShield());
    target.setDefShield(target.getDefShield() + onslaught.entry->gain_DShield);
}

// This shield loses a charge, not its strength.
void meetAvoidShield(Onslaught& onslaught) {
    HistoryActor& target = onslaught.target;
    if (target.getAvoidShield() <= 0 || counterOf(target, kShieldCharges) <= 0) return;
    if (!passesShield(onslaught.boss, *onslaught.entry)) {
        --target.seidCounters[kShieldCharges];
        onslaught.entry->gain_AShield = absorb(onslaught.entry->gain_hp, target.getAvoidShield());
    }
    // The shown number of charges is refreshed even when the blow passes the shield and spends
    // none.
    target.setTypeTimes(counterOf(target, kShieldCharges));
}

void meetManaShield(Onslaught& onslaught) {
    const Params shield(onslaught.target, kManaShield);
    const int mp = onslaught.target.GetCurMp();
    if (shield && mp > 0) absorbWithMp(*onslaught.entry, mp, shield[0]);
}

} // namespace

std::unique_ptr<ActionSingleGain> CalcBossSkillSingleGain(HistoryActor* caster, HistoryActor* target, SkillAttr* skill,
                                                          ActionGain* gain, const ActionMarks& marks) {
    Onslaught onslaught{*caster, *target, *gain, marks};
    onslaught.entry->hitActor = target;
    onslaught.entry->probability = skill->hit_per;
    onslaught.entry->buffProbability = skill->buff_hit_per;
    applyRow(onslaught, skill->seid, false);
    // Each shield meets what the one before let through. The test is repeated for every shield so
    // that a blow already absorbed does not cost, for example, a charge of the avoid shield.
    for (const auto meet : {meetBloodShield, meetDefenceShield, meetAvoidShield, meetManaShield})
        if (onslaught.entry->gain_hp < 0) meet(onslaught);
    // A member is not moved implicitly on return, and a unique_ptr cannot be copied, so the move
    // must be written out.
    return std::move(onslaught.entry);
}
