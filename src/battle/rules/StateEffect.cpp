// The states that an action brings, those that fall back on who acts, and what both
// sides resist.
#include "battle/rules/ActionGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Rule.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "data/EffectTypes.h"
#include "model/BattleField.h"

namespace {

using enum Holder;

// One action against one target while its states are worked out. given and returned are
// references, so the rules write straight into the entry and the action.
struct Exchange : Parties {
    const ActionGain& action;
    const SkillAttr* skill;
    bool hurts;
    BuffIds& given;    // to the target
    BuffIds& returned; // to who acts

    // Ids that strikeOut spares on both sides, so the attacker cannot resist them either when they
    // come back to him.
    std::set<int> irresistible = {};
    // Ids that rebound() threw back, kept apart from those the target's own effects put into
    // returned, because shedsRebound removes just the former.
    std::set<int> rebounded = {};
};

// --- states that are brought -----------------------------------------------

void giveByArea(Exchange& exchange, const Params& p) {
    // p[0] is the chance to fail: at 30 the values 31 to 99 succeed, 69 in 100. The skill can be
    // read here because this table runs only for skills.
    if (exchange.skill->mpid > 0 && exchange.hurts && rand() % 100 > p[0]) drawCommonDebuffs(p[1], exchange.given);
}

void giveByChance(Exchange& exchange, const Params& p) { drawEachByChance(p, exchange.given); }

void giveByHealth(Exchange& exchange, const Params& p) {
    drawByHealth(p, hpPercent(exchange.attacker), 0, exchange.given);
}

void giveByHealthWithBonus(Exchange& exchange, const Params& p) {
    constexpr int kLikelierStates = 1026;
    // Without effect 1026 the bonus reads 0, which makes this the same as giveByHealth.
    drawByHealth(p, hpPercent(exchange.attacker), Params(exchange.attacker, kLikelierStates)[0], exchange.given);
}

void returnNewDebuffs(Exchange& exchange, const Params& p) {
    drawNewDebuffs(exchange.attacker, p[0], exchange.returned);
}

// At most one state comes back. A later group is rolled only when those before it have failed, so
// the order of the groups matters.
void returnFirstByChance(Exchange& exchange, const Params& p) {
    for (const Params::Group group : p.groups()) {
        if (!rollsBelow(group[0])) continue;
        exchange.returned[group[1]] = 1;
        return;
    }
}

void returnToFavoured(Exchange& exchange, const Params& p) {
    constexpr int kAgainstFavoured = 797;
    // The row asks for effect 932, but the target needs this one too, as it holds the limit. The
    // attacker's terrain gain is taken at the cell he moves to and must be above the limit, not
    // equal to it.
    const Params limit(exchange.target, kAgainstFavoured);
    const int terrain = terrainAt(exchange.action.move.x, exchange.action.move.y);
    if (limit && exchange.attacker.getLandAbilityGain(terrain) > limit[0]) returnFirstByChance(exchange, p);
}

// Two separate rolls, so both states, one or neither may come.
void giveTwoByChance(Exchange& exchange, const Params& p) {
    constexpr int kFirstBuff = 125, kSecondBuff = 9;
    if (rollsBelow(p[0])) exchange.given[kFirstBuff] = 1;
    if (rollsBelow(p[1])) exchange.given[kSecondBuff] = 1;
}

void giveAll(Exchange& exchange, const Params& p) {
    for (const Params::Group group : p.groups()) exchange.given[group[0]] = 1;
}

void giveWithDamage(Exchange& exchange, const Params& p) {
    if (exchange.hurts) exchange.given[p[0]] = 1;
}

void giveOnTopOfState(Exchange& exchange, const Params& p) {
    if (exchange.hurts && isInState(exchange.target, p[0])) drawCommonDebuffs(p[1], exchange.given);
}

void makeIrresistible(Exchange& exchange, const Params& p) {
    for (const Params::Group group : p.groups()) exchange.irresistible.insert(group[0]);
}

constexpr Rule<Exchange> kStatesOfSkill[] = {{caster, 1056, giveByArea}};

constexpr Rule<Exchange> kStatesOfBlow[] = {
    {attacker, kStatesByChance, giveByChance},
    {attacker, kStatesForAim, giveByChance},
    {attacker, kStatesByHealth, giveByHealthWithBonus},
    {attacker, kStatesByHealth2, giveByHealth},
    {attacker, kStatesByHealth3, giveByHealth},
    {target, 861, returnNewDebuffs},
    {target, 899, returnFirstByChance},
    {target, 932, returnToFavoured},
    {attacker, 753, giveTwoByChance},
    {attacker, 1320, giveAll},
};

constexpr Rule<Exchange> kStatesOfBoth[] = {
    {attacker, kShockWave, giveWithDamage},
    {attacker, 1037, giveOnTopOfState},
    {attacker, 2041, makeIrresistible},
};

// --- rebounds and resistances ----------------------------------------------

enum {
    // The first four count up from 111 to 114. rebound() and resistByChance() choose between the
    // blow and skill variants by whether there is a skill.
    resistsBlows = 111,
    reboundsBlows,
    resistsSkills,
    reboundsSkills,
    barsRebound = 763,
    piercesRebound = 825,
    piercesResistance = 857,
    resistsListed = 905,
    shedsRebound = 930,
};

// A state without a record counts as harmless, so it is neither thrown back nor resisted.
bool isHarmful(int buffId) {
    const BuffElem* buff = vxData->m_mBuffElem[buffId];
    return buff && buff->effect_type == 0;
}

// The states that deepen with each hit get past the blanket resistances.
bool deepens(int buffId) {
    const int type = stateTypeOf(buffId);
    return type == kBleeding || type == kDeepening;
}

// The boss is tested last, so the roll is made against him as well, though it cannot succeed.
bool pierces(const Exchange& exchange, int effect) {
    const Params chance(exchange.attacker, effect);
    return chance && rollsBelow(chance[0]) && !exchange.target.bossMarker;
}

// The target still gets what he throws back.
void rebound(Exchange& exchange) {
    const Params p(exchange.target, exchange.skill ? reboundsSkills : reboundsBlows);
    if (!p || exchange.attacker.isHadSpecial(barsRebound)) return;
    bool reboundsAll = false;
    std::set<int> types;
    for (const Params::Group group : p.groups()) {
        // A wildcard group throws back all harmful states without a roll and ends the search;
        // other groups must pass their own chance.
        reboundsAll = group.selectsAll();
        if (reboundsAll) break;
        if (rollsBelow(group[1])) types.insert(group[0]);
    }
    for (const auto& [buffId, _] : exchange.given) {
        if (!isHarmful(buffId) || !(reboundsAll || types.count(stateTypeOf(buffId)))) continue;
        exchange.returned[buffId] = 1;
        exchange.rebounded.insert(buffId);
    }
}

// The shared filter of the resistances. It asks isHarmful first, so the predicate is called only
// for states that have a record.
template <class Resisted>
void strikeOut(const Exchange& exchange, BuffIds& states, Resisted resisted) {
    std::erase_if(states, [&](const auto& state) {
        return isHarmful(state.first) && !exchange.irresistible.count(state.first) && resisted(state.first);
    });
}

void resistByChance(const Exchange& exchange, HistoryActor& general, BuffIds& states) {
    const Params p(general, exchange.skill ? resistsSkills : resistsBlows);
    bool resistsAll = false;
    std::set<int> types;
    // One roll per group decides for all states of its type. Unlike in rebound(), a wildcard has
    // to pass its roll too. Two groups of the same type give two chances.
    for (const Params::Group group : p.groups()) {
        if (!rollsBelow(group[1])) continue;
        resistsAll |= group.selectsAll();
        types.insert(group[0]);
    }
    // States marked cantRemove withstand this resistance, but not the two that follow.
    strikeOut(exchange, states, [&](int buffId) {
        return (resistsAll || types.count(stateTypeOf(buffId))) && !vxData->m_mBuffElem[buffId]->cantRemove;
    });
}

// The list names single states by id rather than types, and works without a roll.
void resistListed(const Exchange& exchange, HistoryActor& general, BuffIds& states) {
    const Params p(general, resistsListed);
    strikeOut(exchange, states, [&](int buffId) { return p.lists(buffId); });
}

void resistWhenFew(const Exchange& exchange, HistoryActor& general, BuffIds& states) {
    if (getType869Answer(&general)) strikeOut(exchange, states, [](int buffId) { return !deepens(buffId); });
}

void resist(Exchange& exchange, bool targetResists) {
    // An empty set is skipped, so once it is emptied no further dice are drawn and no further
    // effects are consulted for it. Piercing spares the states from the target's resistance alone;
    // the attacker still resists what returns to him.
    for (const auto resistance : {resistByChance, resistListed, resistWhenFew}) {
        if (targetResists && !exchange.given.empty()) resistance(exchange, exchange.target, exchange.given);
        if (!exchange.returned.empty()) resistance(exchange, exchange.attacker, exchange.returned);
    }
    // Comes last and touches just what was thrown back in this exchange, leaving irresistible and
    // deepening states.
    if (exchange.rebounded.empty() || !exchange.attacker.isHadSpecial(shedsRebound)) return;
    strikeOut(exchange, exchange.returned,
              [&](int buffId) { return exchange.rebounded.count(buffId) && !deepens(buffId); });
}

} // namespace

void SetBattleStateEffect(HistoryActor* actor, HistoryActor* target, ActionSingleGain* single, ActionGain* gain,
                          SkillAttr* skill) {
    // Whether the action hurts is fixed here from the entry's HP change, so the damage must be
    // worked out before this call.
    Exchange exchange{{*actor, *target}, *gain, skill, single->gain_hp < 0, single->addBuff, gain->reboundBuffId};
    if (skill)
        runRules(exchange, kStatesOfSkill);
    else
        runRules(exchange, kStatesOfBlow);
    runRules(exchange, kStatesOfBoth);
    // Rebounding comes before resisting, because resist() removes states from given. The target
    // can thus throw back a state that he then shrugs off himself.
    if (!pierces(exchange, piercesRebound)) rebound(exchange);
    resist(exchange, !pierces(exchange, piercesResistance));
}

// The limit is inclusive: with p[1] at 3 it holds for three generals of his side on the field and
// ends at four. Without the effect nobody is counted.
bool getType869Answer(HistoryActor* holder) {
    const Params p(*holder, kLastStand);
    return p && std::ssize(generalsOnField(sideOfCamp(holder->camp))) <= p[1];
}
