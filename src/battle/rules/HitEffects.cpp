// What a rolled hit does to its target beside the damage, and the percents that come only now.
#include "battle/rules/Cast.h"
#include "battle/rules/Hit.h"
#include "battle/rules/States.h"

namespace {

using enum Holder;

// For effects whose first parameter names a type of skill.
bool landsWithType(const Hit& hit, const Params& p) { return hit.skill && hit.lands() && p[0] == hit.skillType; }

// Counts the extra damage as well, and somebody whom avoidDeath saves does not die. The answer
// changes as rules add damage, so those that ask for it belong after the ones that raise it.
bool dies(const Hit& hit) { return hit.fellsWithExtra() && !hit.entry.avoidDeath; }

// --- the target's records ----------------------------------------------------

void gatherWrath(Hit& hit, const Params& p) {
    if (!hit.hurts()) return;
    // The index operator creates the record if need be, so whether it is new shows only in the
    // missing kStacks. The first hit makes 1 stack and later ones add up to p[0].
    HistoryActor::Ids& wrath = hit.target.seidStates[p.effect()];
    if (wrath.count(kStacks))
        wrath[kStacks] = std::min(wrath[kStacks] + 1, p[0]);
    else
        wrath = {{kIsOn, 1}, {kStacks, 1}};
}

// Heals are known by the skill's effect, or for an item by a positive gain. The row stands before
// refuseHealing, so a heal that is refused there has still been noted for this round.
void noteHealing(Hit& hit, const Params&) {
    const bool heals = hit.skill ? hit.skill->seid == kSkillHeals : hit.isItem() && hit.gain > 0;
    if (heals && hit.lands()) hit.target.guardRound = history->GetCurRound();
}

void refuseHealing(Hit& hit, const Params& p) {
    if (hit.gain > 0 && hit.target.GetCurHp() < percentOf(maxHpOf(hit.target), p[1])) hit.gain = 0;
}

// --- states of skills --------------------------------------------------------

void drawStateBySkill(Hit& hit, const Params& p) {
    enum { type, chance, firstBuff };
    // With no column for a buff, the draw below would divide by 0.
    if (!hit.isFirst() || p.width() <= firstBuff) return;
    for (const Params::Group group : p.groups()) {
        if (!group.selects(hit.skill->type) || !rollsBelow(group[chance])) continue;
        // One of the group's buffs is drawn, each place being equally likely. A 0 is a blank: with
        // three places of which one is 0, a third of the successful rolls bring no state.
        if (const int buffId = group[firstBuff + rand() % (p.width() - firstBuff)]) hit.entry.addBuff[buffId] = 1;
    }
}

void addStateWhileInState(Hit& hit, const Params& p) {
    // The buff is p[1] when the action has a single target and p[2] when it has more. It is
    // counted up rather than set, so a state already noted is kept and added to.
    if (hit.attacker.getBuffAddNum(p[0])) ++hit.entry.addBuff[p[hit.action.singleGains.count() == 1 ? 1 : 2]];
}

void addStatesByType(Hit& hit, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selects(hit.skillType)) hit.entry.addBuff[group[1]] = 1;
}

void addStatesToOrders(Hit& hit, const Params& p) {
    if (hit.skill->skid != kOrdersSkill) return;
    for (const Params::Group group : p.groups()) hit.entry.addBuff[group[0]] = 1;
}

// When the first target dies in the state p[buff], comrades near him take a share of his damage
// and the state with it: -400 with 25 percent gives each -100. Their probability is set to 100 so
// that the state does not depend on the usual chance.
void spreadStateAtDeath(Hit& hit, const Params& p) {
    enum { type, buff, area, percent };
    if (!hit.hurts() || !hit.isFirst() || p[type] != hit.skillType) return;
    if (!dies(hit) || !isInState(hit.target, p[buff])) return;
    for (HistoryActor* comrade : hit.target.getNearActor(p[area] - 1, true)) {
        ActionSingleGain& spread = hit.addHit(*comrade, percentOf(hit.gain, p[percent]));
        spread.addBuff[p[buff]] = 1;
        spread.buffProbability = 100;
    }
}

// The first target and the others get different states. With fewer than two parameters the usual
// pair is used: 117 for the first and 105 for the rest.
void addStateByPlace(Hit& hit, const Params& p) {
    constexpr int kSkillType = 910, kUsualStates[] = {117, 105};
    const int place = hit.isFirst() ? 0 : 1;
    if (hit.skillType == kSkillType) hit.entry.addBuff[p.size() < 2 ? kUsualStates[place] : p[place]] = 1;
}

// --- late percents -----------------------------------------------------------

void raiseByTerrain(Hit& hit, const Params& p) {
    const int lead = hit.attacker.getLandAbilityGain(terrainUnder(hit.attacker)) - p[1];
    if (landsWithType(hit, p) && lead > 0) hit.raise(quotient(lead, p[2]) * p[3]);
}

// Extra damage for the first target only, bounded by p[3]. With an intelligence of 200, 3 comrades
// near and p[1] of 10 it is 60, or 50 if that is the bound. Without comrades it is 0.
void addDamageByComrades(Hit& hit, const Params& p) {
    if (!landsWithType(hit, p) || !hit.isFirst()) return;
    const int comrades = static_cast<int>(hit.attacker.getNearActor(p[2] - 1, true).size());
    hit.addExtraDamage(std::min(percentOf(bareAbility(hit.attacker, kIntelligence) * comrades, p[1]), p[3]));
}

// Goes up for a target who lives through the hit, and stops at p[0]. A gain of 0 counts too; only
// healing does not.
void countSurvivor(Hit& hit, const Params& p) {
    if (!hit.isItem() && hit.gain < 1 && counterOf(hit.attacker, p.effect()) < p[0] && !dies(hit))
        ++hit.attacker.seidCounters[p.effect()];
}

// Asks of another entry of the action what dies asks of the present hit, reckoned from its HP, its
// gain and its extra damage.
bool isKilled(const ActionSingleGain& entry) {
    return entry.hitActor && !entry.avoidDeath && entry.hitActor->GetCurHp() + entry.gain_hp + entry.attackOtherHp < 1;
}

// The fewer still stand, the harder the hit. Only entries before this one are checked for deaths,
// as the later ones are not settled yet. With 4 targets, one of them killed, p[1] of 60 and p[2]
// of 15, 3 are standing and the raise is 60 - 30 = 30. It falls neither below p[3] nor below 0.
void raiseAgainstFew(Hit& hit, const Params& p) {
    if (!hit.isSkill(p[0])) return;
    const SingleGainList& entries = hit.action.singleGains;
    int standing = entries.count();
    for (int earlier = 0; earlier < hit.index; ++earlier) standing -= isKilled(*entries[earlier]);
    hit.raise(std::max({p[1] - (standing - 1) * p[2], p[3], 0}));
}

// One body for two opposite effects: with true any of the three shields is enough, with false all
// three must be absent.
template <bool shielded>
void resistByShields(Hit& hit, const Params& p) {
    const HistoryActor& struck = hit.target;
    if ((struck.getBloodShield() > 0 || struck.getDefShield() > 0 || struck.getAvoidShield() > 0) == shielded)
        hit.lower(p[0]);
}

// p[0] is the cut and the places after it are skill ids, which is why the loop starts at 1. It
// helps only a target struck alone.
void resistListedSkillsAlone(Hit& hit, const Params& p) {
    if (hit.action.singleGains.count() != 1) return;
    for (int place = 1; place < p.size(); ++place)
        if (hit.isSkill(p[place])) hit.lower(p[0]);
}

// --- pushes and pulls --------------------------------------------------------

void afflictMoved(Hit& hit, const Params&) {
    if (hit.movesTarget()) drawCommonDebuffs(1, hit.entry.addBuff);
}

void afflictMovedByChance(Hit& hit, const Params& p) {
    // A single roll decides for the whole list, so he gets all of these states or none.
    if (!hit.movesTarget() || !rollsBelow(p[0])) return;
    for (int place = 1; place < p.size(); ++place) hit.entry.addBuff[p[place]] = 1;
}

// A target who throws states back sends this one to the attacker, unless the attacker is immune.
// That does not spare the target himself: only his own immunity does.
void stunMoved(Hit& hit, const Params& p) {
    constexpr int kImmuneToStates = 111, kThrowsBackStates = 112;
    if (!hit.lands() || (hit.marks.assaultState <= 0 && hit.marks.dragState <= 0)) return;
    if (hit.target.isHadSpecial(kThrowsBackStates) && !hit.attacker.isHadSpecial(kImmuneToStates))
        ++hit.action.reboundBuffId[p[0]];
    if (!hit.target.isHadSpecial(kImmuneToStates)) hit.entry.addBuff[p[0]] = 1;
}

// --- helpful states ----------------------------------------------------------

void reverseStates(Hit& hit, const Params& p) {
    std::vector<const BuffElem*> helpful;
    for (const int buffId : statesOf(hit.target, StateKind::helpful))
        if (const BuffElem* buff = vxData->m_mBuffElem[buffId]; buff->effect_type == 1) helpful.push_back(buff);
    // Strikes out states at random until p[0] are left to be reversed: of 5 with p[0] of 2, three
    // are struck out. exchange answers null for one already out, so that draw does not count. A
    // list no longer than p[0] is reversed whole, and a negative p[0] is taken as 0.
    for (int left = static_cast<int>(helpful.size()); left > std::max(p[0], 0);)
        if (std::exchange(helpful[rand() % helpful.size()], nullptr)) --left;
    for (const BuffElem* buff : helpful) {
        if (!buff) continue;
        hit.entry.eliminatePlusBuff[stateTypeOf(buff->buff_id)] = 1;
        // Not every state has a counterpart; with an oppo_id of 0 the helpful state is only taken
        // off.
        if (buff->oppo_id) hit.entry.addBuff[buff->oppo_id] = 1;
    }
}

void supportHimself(Hit& hit, const Params& p) {
    if (!hit.isFirst() || hit.isItem() || !hit.lands()) return;
    for (const auto& [buffId, count] : supportFor(hit.attacker, p[1])) hit.action.supportBuffs[buffId] = count;
}

// spreadStateAtDeath stands after the rules that raise the damage or add extra damage, since it
// asks whether the target dies of it.
constexpr Rule<Hit> kOnTarget[] = {
    {target, kGathersWrath, gatherWrath},
    {target, 565, noteHealing},
    {target, 1077, refuseHealing},
    {attacker, 122, ifSkill<drawStateBySkill>},
    {attacker, 1380, ifSkill<addStateWhileInState>},
    {attacker, 927, ifSkill<addStatesByType>},
    {attacker, 2013, raiseByTerrain},
    {attacker, 2016, addDamageByComrades},
    {attacker, kWalksAgain, countSurvivor},
    {attacker, 2042, raiseAgainstFew},
    {attacker, 2017, ifSkill<spreadStateAtDeath>},
    {attacker, 1319, ifSkill<addStatesToOrders>},
    {target, 2021, ifBlow<ifWounding<resistByShields<true>>>},
    {target, 2028, ifBlow<ifWounding<resistByShields<false>>>},
    {target, 2058, ifWounding<resistListedSkillsAlone>},
    {attacker, 1088, ifWounding<afflictMoved>},
    {attacker, 780, ifWounding<afflictMovedByChance>},
    {attacker, 1051, stunMoved},
    {attacker, 460, addStateByPlace},
    {attacker, 1357, ifWounding<reverseStates>},
    {attacker, kSupports, supportHimself},
};

// --- after the state roll ----------------------------------------------------

void addSureState(Hit& hit, const Params& p) {
    // Noted after the state roll, so the roll has no more say in it.
    if (landsWithType(hit, p)) hit.entry.addBuff[p[1]] = 1;
}

// Only whole hundreds of the percent count.
void exposeForSomeHits(Hit& hit, const Params& p) {
    hit.gain *= (p[0] + 100) / 100;
    // Hits up to p[1] leave the state in place. With p[1] of 2 the third hit takes it off and
    // erases the counter, so that a later state starts counting from 0.
    if (++hit.target.seidCounters[p.effect()] <= p[1]) return;
    hit.entry.eliminateBuff[stateTypeOf(p[0])] = 1;
    hit.target.seidCounters.erase(p.effect());
}

constexpr Rule<Hit> kAfterStateRoll[] = {
    {attacker, 2022, addSureState},
    {target, 22, ifWounding<exposeForSomeHits>},
};

// --- after the shields -------------------------------------------------------

void loseStacks(Hit& hit, const Params& p) { hit.entry.eliminatePlusBuff[stateTypeOf(p[0])] += p[1]; }

// Shots and skills build his armour up; a blow from close by turns a stack of it into HP.
void stackOrSpendArmour(Hit& hit, const Params& p) {
    HistoryActor& struck = hit.target;
    // Read through valueAt so that asking does not create a record.
    const int held = valueAt(struck.seidStates, p.effect(), kStacks);
    if (hit.skill || hit.isByShooter()) {
        if (hit.hurts()) struck.seidStates[p.effect()] = {{kIsOn, 1}, {kStacks, std::min(held + 1, p[0])}};
    } else if (hit.isBlow()) {
        // Only a stack that is there gives HP. With 3 stacks, 1000 maximum HP and p[2] of 5, a
        // close blow leaves 2 stacks and heals 50 before lessenedHeal.
        if (held > 0) hit.entry.bgAttackReplyHp += lessenedHeal(struck, percentOf(maxHpOf(struck), p[2]));
        struck.seidStates[p.effect()] = {{kIsOn, held >= 0}, {kStacks, std::max(held - 1, 0)}};
    }
}

void softenCritical(Hit& hit, const Params& p) {
    if (hit.entry.deadly_attack) hit.scale(100 - p[0]);
}

constexpr Rule<Hit> kLast[] = {
    {target, 1335, ifWounding<loseStacks>},
    {target, kStacksArmour, stackOrSpendArmour},
    {target, 2035, softenCritical},
};

// --- by the clamped figures --------------------------------------------------

void afflictByDraining(Hit& hit, const Params& p) {
    // A drain shows as a negative gain_mp, so a target who lost no MP is spared. Each group rolls
    // for itself, and several states may come of one hit.
    if (!hit.lands() || hit.entry.gain_mp >= 0) return;
    for (const Params::Group group : p.groups())
        if (rollsBelow(group[0])) hit.entry.addBuff[group[1]] = 1;
}

void regainMpByHealing(Hit& hit, const Params& p) {
    const bool heals = hit.skill->skid != kOrdersSkill && hit.skill->object != 0 && hit.lands() && hit.gain > 0;
    // The caster's MP gain is set and not added to, so it replaces one noted before on this
    // action. Only the heal of the first target counts, not the sum over all.
    if (hit.isFirst() && heals && rollsBelow(p[0])) hit.action.gain_mp = percentOf(hit.gain, p[1]);
}

// With a damage of 500, p[0] of 20 and p[1] of 80, the attacker regains 80 and not 100. It is
// added to the action's gain_hp, which may already hold something.
void drainHpBySkill(Hit& hit, const Params& p) {
    if (hit.isFirst() && hit.hurts()) hit.action.gain_hp += std::min(percentOf(hit.damage(), p[0]), p[1]);
}

constexpr Rule<Hit> kDrains[] = {
    {attacker, 961, afflictByDraining},
    {attacker, 751, ifSkill<regainMpByHealing>},
    {attacker, 976, ifSkill<drainHpBySkill>},
};

} // namespace

void affectTarget(Hit& hit) { runRules(hit, kOnTarget); }

// Separate from affectTarget because states noted there are still subject to the state roll.
void affectAfterStateRoll(Hit& hit) { runRules(hit, kAfterStateRoll); }

void affectLast(Hit& hit) { runRules(hit, kLast); }

void drainByResult(Hit& hit) { runRules(hit, kDrains); }
