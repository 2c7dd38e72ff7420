// The states that a skill gives and takes, and what they are worth to the computer.
#include "battle/rules/Cast.h"
#include "battle/rules/States.h"
#include "model/ActorBuff.h"

namespace {

using enum Holder;

// Fills the entry's two sets, keyed by id with a 1 as value: buffs to give in addBuff, state types
// to end in eliminateBuff. The ward stops the giving only; the recover types are still entered.
void bringOwnStates(Cast& cast) {
    constexpr int kWardedSkill = 87, kWardsOffSkill = 771;
    const bool isWardedOff = cast.skill.skid == kWardedSkill && cast.ofTarget(kWardsOffSkill);
    // Places count from zero but skippedState from one, so a skippedState of 3 leaves out the buff
    // at place 2.
    for (const auto& [place, buffId] : cast.skill.buff_id)
        if (buffId && place + 1 != cast.skippedState && !isWardedOff) cast.entry.addBuff[buffId] = 1;
    for (const auto& [type, _] : cast.skill.recover_type)
        if (type) cast.entry.eliminateBuff[type] = 1;
}

void removeState(Cast& cast, int buffId) {
    // The entry ends states by type, not by buff id, so a buff whose type is 0 is passed over.
    if (const int type = stateTypeOf(buffId)) cast.entry.eliminateBuff[type] = 1;
}

void turnStates(Cast& cast, const Params&) {
    if (!cast.turnsStates) return;
    for (const auto& [_, buffId] : cast.target.getAllEffectiveBuff(true, true)) {
        if (!canBeTurned(buffId)) continue;
        cast.entry.eliminatePlusBuff[stateTypeOf(buffId)] = 1;
        // A turned state becomes the buff with the next id, 12 becoming 13. If the tables have no
        // type for that id, the old state is still ended and nothing replaces it.
        if (stateTypeOf(buffId + 1)) cast.entry.addBuff[buffId + 1] = 1;
    }
    cast.entry.buffProbability = 100;
}

void dispelAndCurse(Cast& cast, const Params&) {
    constexpr int kCurses = 2;
    if (!cast.isHostile() || (cast.skillType != 906 && cast.skillType != 907 && cast.skillType != 914)) return;
    for (const auto& [_, buffId] : cast.target.getAllEffectiveBuff(true, true))
        cast.entry.eliminatePlusBuff[stateTypeOf(buffId)] = 1;
    drawNewDebuffs(cast.target, kCurses, cast.entry.addBuff);
}

void cleanseByType(Cast& cast, const Params& p) {
    const std::vector<int> debuffs = removableStates(cast.target);
    // A hostile skill without power does not cleanse, even when its type is listed.
    if (debuffs.empty() || (cast.isHostile() && cast.skill.power <= 0)) return;
    for (const Params::Group group : p.groups()) {
        if (!group.selects(cast.skillType)) continue;
        for (const int buffId : drawAmong(debuffs, group[1])) removeState(cast, buffId);
        // The first group that selects the skill type settles the number drawn; later groups are
        // not added to it.
        return;
    }
}

// The counter tells the resolution to turn the state into damage.
void detonateState(Cast& cast, const Params& p) {
    for (const Params::Group group : p.groups()) {
        // Here group[0] is a state and group[1] a skill type. The loop goes on after a match, so
        // one cast can set off several states.
        if (!isInState(cast.target, group[0]) || group[1] != cast.skillType) continue;
        removeState(cast, group[0]);
        cast.markWhenChosen(cast.attacker, p.effect());
    }
}

void spendExploitedStates(Cast& cast, const Params&) {
    for (const int buffId : cast.spentStates) removeState(cast, buffId);
}

void wakeOpponent(Cast& cast, const Params& p) {
    if (cast.target.camp != cast.attacker.camp) wakeSleeper(cast, p);
}

constexpr Rule<Cast> kStates[] = {
    {caster, kTurnsStates, turnStates},
    {caster, 551, dispelAndCurse},
    {caster, 779, cleanseByType},
    {caster, kDetonatesState, detonateState},
    {caster, kExploitsStates, spendExploitedStates},
    {target, kAsleep, wakeOpponent},
};

// --- the score -------------------------------------------------------------

int worthOfType(int type, bool toCaster) {
    switch (type) {
    case kConfused: return 6;
    case kAbilityStates + kPower:
    case kAbilityStates + kIntelligence: return 5;
    case kAbilityStates + kDefence: return 4;
    // Explosion and fortune swap places with the attacker's job: 2 and 3 for a caster, 3 and 2 for
    // others.
    case kAbilityStates + kExplosion: return toCaster ? 2 : 3;
    case kAbilityStates + kFortune: return toCaster ? 3 : 2;
    default: return 1;
    }
}

int worthOfState(const Cast& cast, const BuffElem& row, int type) {
    const ActorBuff* held = cast.target.getBuffElem(type);
    // This must come before the comparison below: a held state with no rounds left makes the new
    // one worth 1, even when both have the same effect_type.
    if (held && held->rounds == 0) return 1;
    // The same kind again gains nothing, but a state of the other effect_type counts in full, such
    // as 5 for power.
    if (held && held->row->effect_type == row.effect_type) return 0;
    return worthOfType(type, cast.attacker.getActorJobType() == kCasterJobs);
}

} // namespace

// Has to run before scoreStates, which reads the sets that are filled here.
void weighStates(Cast& cast) {
    bringOwnStates(cast);
    runRules(cast, kStates);
}

void scoreStates(Cast& cast) {
    int& score = cast.action.stateScore;
    std::set<int> counted;
    for (const auto& [buffId, _] : cast.entry.addBuff) {
        const BuffElem* row = vxData->m_mBuffElem[buffId];
        const int type = stateTypeOf(buffId);
        // Two buffs of one type score once. The row is tested first, so a buff without one does
        // not use up its type.
        if (row && counted.insert(type).second) score += worthOfState(cast, *row, type);
    }
    for (const auto& [type, _] : cast.entry.eliminateBuff)
        if (isInStateOfType(cast.target, type) && cast.target.getBuffElem(type)->row->effect_type == 0) ++score;
    // Each type in this set adds 1 whatever it is worth: three dispelled types add 3.
    score += static_cast<int>(cast.entry.eliminatePlusBuff.size());
}
