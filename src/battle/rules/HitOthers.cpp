// What a hit does to generals other than its target, and how others step in for him.
#include "battle/rules/HitCuts.h"
#include "battle/rules/States.h"
#include "model/ActorBuff.h"
#include "model/BattleField.h"

namespace {

using enum Holder;
using enum ActionMarks::AttackKind;

// Effects count their areas from 1.
std::vector<HistoryActor*> comradesNear(HistoryActor& general, int area) {
    return general.getNearActor(area - 1, true);
}

std::vector<HistoryActor*> opponentsNear(HistoryActor& general, int area) {
    return general.getNearActor(area - 1, false);
}

bool woundsFirst(const Hit& hit) { return hit.isFirst() && hit.wounds(); }

// A target already at 0 HP, or one saved by avoidDeath, does not count as killed. Asking for the
// first target keeps the rules built on this from repeating for each further one.
bool killsFirst(const Hit& hit) {
    return woundsFirst(hit) && hit.target.GetCurHp() > 0 && hit.fells() && !hit.entry.avoidDeath;
}

// The ids are the mapped values; the keys play no part in the match.
bool listsTarget(const Hit& hit, const ActionGain::Ids& actorIds) {
    return std::ranges::any_of(actorIds, [&](const auto& listed) { return listed.second == hit.target.actorId; });
}

// Such an entry counts as not hit; its states take hold all the same.
void addStates(Hit& hit, HistoryActor& general, int hpGain, ActionGain::Ids states) {
    if (states.empty()) return;
    ActionSingleGain& added = hit.addResult(general, hpGain);
    added.probability = 0;
    added.addBuff = std::move(states);
    added.buffProbability = 100;
}

// --- heals, support and splashes ---------------------------------------------

void healHimselfOrWeakest(Hit& hit, const Params& p) {
    if (!hit.isFirst() || !hit.hurts()) return;
    const int heal = percentOf(hit.damage(), p[0]);
    // His own need goes first: below p[2] percent HP the heal is his. Otherwise it goes to the
    // comrade with the lowest HP in points, not in percent.
    if (hpPercent(hit.attacker) < p[2]) {
        hit.action.gain_hp += heal;
        return;
    }
    const std::vector<HistoryActor*> comrades = comradesNear(hit.attacker, p[1]);
    // std::ranges::min needs at least one element, hence the check; among equals the first wins.
    if (!comrades.empty()) hit.addResult(*std::ranges::min(comrades, {}, &HistoryActor::GetCurHp), heal);
}

void supportComrades(Hit& hit, const Params& p) {
    if (!hit.isFirst() || hit.isItem() || !hit.lands()) return;
    for (HistoryActor* comrade : comradesNear(hit.attacker, p[0]))
        addStates(hit, *comrade, 0, supportFor(*comrade, p[1]));
}

ActionGain::Ids lackedStates(const HistoryActor& general, const SkillAttr& skill) {
    ActionGain::Ids lacked;
    for (const auto& [_, buffId] : skill.buff_id)
        if (buffId && !isInState(general, buffId)) lacked[buffId] = 1;
    return lacked;
}

void spreadSkillOnKill(Hit& hit, const Params& p) {
    enum { area, type, percent, limit };
    constexpr int kSingleCell = 0, kSpreadingAttackType = 2;
    if (!killsFirst(hit) || hit.skill->mpid != kSingleCell || !hit.skill->atk_type.count(kSpreadingAttackType)) return;
    for (const Params::Group group : p.groups()) {
        if (!group.selects(hit.skillType, type)) continue;
        const int damage = limitedTo(percentOf(castingIntelligence(hit), group[percent]), group[limit]);
        // Looked up anew for each comrade, since each may lack different states; addStates adds no
        // entry for one who lacks none.
        for (HistoryActor* comrade : comradesNear(hit.target, group[area]))
            addStates(hit, *comrade, -damage, lackedStates(*comrade, *hit.skill));
        return;
    }
}

void healComradesAtDeath(Hit& hit, const Params& p) {
    if (!killsFirst(hit)) return;
    for (HistoryActor* comrade : comradesNear(hit.target, p[0]))
        hit.addHit(*comrade, percentOf(maxHpOf(hit.target), p[1]));
}

void splashAroundAttacker(Hit& hit, const Params& p) {
    enum { area, percent, limit };
    constexpr int kFixedSplash = 1071;
    if (!woundsFirst(hit)) return;
    const Params fixed = hit.ofAttacker(kFixedSplash);
    for (const Params::Group group : p.groups()) {
        // Effect 1071 replaces both the share and its limit with a fixed amount: damage 300 at 20
        // percent is 60, limited to 50, but a fixed 80 stays 80. The area is centred on the
        // attacker, not on the target.
        const int damage = fixed ? fixed[0] : std::min(percentOf(hit.damage(), group[percent]), group[limit]);
        for (HistoryActor* opponent : opponentsNear(hit.attacker, group[area]))
            hit.addResult(*opponent, 0).attackOtherHp = -damage;
    }
}

void stackByBeingHit(Hit& hit, const Params& p) { hit.entry.addBuff[p[0]] += p[1]; }

// The third parameter both names the ability and limits the damage.
void burstAtDeath(Hit& hit, const Params& p) {
    if (!hit.fells() || !hit.burstsFirstTime(p)) return;
    const int damage = std::min(percentOf(plainAbility(hit.target, p[2] - kPowerCode), p[1]), p[2]);
    for (HistoryActor* opponent : opponentsNear(hit.target, p[0])) hit.addHit(*opponent, 0).attackOtherHp = -damage;
}

void stackByKill(Hit& hit, const Params& p) {
    if (hit.fells()) hit.action.supportBuffs[p[0]] += p[1];
}

void spreadFromAfflicted(Hit& hit, const Params& p) {
    enum { buff, area, percent };
    if (!woundsFirst(hit)) return;
    for (const Params::Group group : p.groups()) {
        if (!isInState(hit.target, group[buff])) continue;
        // hit.gain is negative, so the share is damage as well: -200 at 30 percent costs a comrade
        // 60. Several groups may apply.
        for (HistoryActor* comrade : comradesNear(hit.target, group[area]))
            hit.addResult(*comrade, percentOf(hit.gain, group[percent]));
    }
}

// --- who steps in ------------------------------------------------------------

constexpr int kTakesDeathblow = 1011, kGuards = 534;

void takeOverDeathblow(Hit& hit, const Params&) {
    constexpr int kNeighbours = 2;
    if (!hit.fells()) return;
    for (HistoryActor* comrade : comradesNear(hit.target, kNeighbours)) {
        // The parameters are the comrade's own, which is why the rule is listed without a holder
        // and ignores the Params it is given. p[2] limits how often he may step in, counted in
        // shareCount; the first who still may ends the search.
        const Params p(*comrade, kTakesDeathblow);
        if (!p || comrade->shareCount >= p[2]) continue;
        hit.scale(p[0]);
        hit.entry.shareActor = comrade;
        ++comrade->shareCount;
        return;
    }
}

// Nobody guards against the wider forms of a blow, be they spread or struck along a row.
bool canBeGuarded(const Hit& hit) {
    constexpr int kPassesGuards = 658;
    // A hit without HP damage can still be guarded if it takes MP, either as a blow or by a skill
    // of the draining kind.
    const bool drains = hit.entry.gain_mp < 0 && (!hit.skill || hit.skill->seid == kSkillDrainsMp);
    if (!hit.isFirst() || !(hit.hurts() || drains) || hit.attacker.isHadSpecial(kPassesGuards)) return false;
    return !hit.whole.strikesAs("destroys") && !hit.whole.strikesAs("fight") &&
           !hit.isOfKind({kCounterAttack, kMutualAttack, kPursuitAttack, kFightAttack, kInductAttack, kPincerAttack}) &&
           !listsTarget(hit, hit.action.hitActorIds);
}

bool guardWardsOffSecondCast(const Hit& hit, const HistoryActor& guard) {
    if (!hit.isSecondCast() || !guard.isHadSpecial(kWardsOffSecondCast)) return false;
    bool isPierced = piercesEveryWard(hit);
    for (const Params::Group group : hit.ofAttacker(kPiercesWardOfAfflicted).groups())
        isPierced = isPierced || isInState(guard, group[0]);
    const Params withType = hit.ofAttacker(kPiercesWardWithType);
    isPierced = isPierced || (withType && hit.skill && withType[0] == hit.skill->skill_type);
    // The ward and the piercing states are looked up on the guard, but the effect that upholds the
    // ward is looked up on the target he protects.
    return !isPierced || hit.target.isHadSpecial(kUpholdsCuts);
}

// What the target's MP would have taken counts as damage, too.
int shareOfGuard(const Hit& hit, HistoryActor& guard) {
    constexpr int kOtherGuardShare = 980;
    const Params p(guard, kGuards);
    // With three parameters p[2] is a reduction, otherwise p[1] is a signed change: 20 in the
    // first form and -20 in the second both leave 80 percent. A gain of -200 plus 50 lost MP then
    // costs the guard 80 percent of 250, which is 200.
    const int percent = (p.size() == 3 ? -p[2] : p[1]) + Params(guard, kOtherGuardShare)[hit.skill ? 0 : 1];
    const int mpGain = std::min(hit.entry.gain_mp - hit.entry.mpAbsorbed, 0);
    return percentOf(mpGain + hit.gain + hit.whole.manaOverflow, 100 + percent);
}

// His own effects count, and their counters move, even if he then proves too weak for the hit.
int gainOfGuard(Hit& hit, HistoryActor& guard) {
    constexpr int kGuardsAgainstCriticals = 812, kGuardReturnsDamage = 667;
    int gain = shareOfGuard(hit, guard);
    if (guardWardsOffSecondCast(hit, guard)) {
        // A warded cast starts from the least damage, but the guard's later effects and the extra
        // damage still act on it.
        gain = -1;
        countCut(guard);
    }
    gain = cutAsCritical(hit, guard, gain);
    if (hit.entry.deadly_attack) gain -= percentOf(gain, Params(guard, kGuardsAgainstCriticals)[0]);
    gain = cutAsSecondBlow(hit, guard, gain);
    if (const Params count(guard, kCountsHitsTaken); count) countShown(guard, kCountsHitsTaken, count[2]);
    if (!guard.isHadSpecial(kTakesNoExtraDamage)) gain += std::min(hit.entry.attackOtherHp, 0);
    gain = std::min(gain, -1);
    // gain is at most -1 by now, so a positive percent raises backlashHp: -120 at 25 percent adds
    // 30.
    hit.whole.backlashHp -= percentOf(gain, Params(guard, kGuardReturnsDamage)[hit.skill ? 0 : 1]);
    return gain;
}

void handOverTo(Hit& hit, HistoryActor& guard, int gain) {
    hit.gain = gain;
    hit.entry.shareActor = &guard;
    // shareOfGuard has already turned the lost MP into damage, and gainOfGuard has counted the
    // extra damage or waived it, so neither may stay on the entry.
    hit.entry.gain_mp = 0;
    hit.entry.attackOtherHp = std::max(hit.entry.attackOtherHp, 0);
    // The guard takes the hit in the target's place, so the target's count goes back by one,
    // though not below 1.
    if (hit.target.isHadSpecial(kCountsHitsTaken) && counterOf(hit.target, kCountsHitsTaken) > 1)
        hit.target.setTypeTimes(--hit.target.seidCounters[kCountsHitsTaken]);
}

void callGuard(Hit& hit, const Params&) {
    if (!canBeGuarded(hit)) return;
    for (HistoryActor* guard : generalsOnField(opponentsOfCamp(hit.attacker.camp))) {
        const Params p(*guard, kGuards);
        if (!p || guard == &hit.target || guard->GetCurHp() <= 0) continue;
        if (!guard->isAreaByAttackId(p[0] - 1, hit.target.cellX, hit.target.cellY)) continue;
        // The guard must be left with at least 1 HP: -120 against 120 HP leaves 0, and the next
        // one is tried.
        if (const int gain = gainOfGuard(hit, *guard); gain + guard->GetCurHp() > 0)
            return handOverTo(hit, *guard, gain);
    }
}

void shareWithLinked(Hit& hit, const Params& p) {
    const ActorBuff* link = hit.target.getBuffElem(p.effect());
    if (!link || !hit.hurts() || hit.isItem()) return;
    // Takes off what the entry holds rather than the share asked for. If -200 at 30 percent is
    // entered as -60, the target keeps -140.
    if (HistoryActor* linked = history->FindBattleRelationActor(&hit.target, link->caster - 1))
        hit.gain -= hit.addResult(*linked, percentOf(hit.gain, p[0])).gain_hp;
}

// An aura gives its holder MP for every hit that a comrade in it takes.
constexpr int kFeedingAura = 967;

void feedAuraHolder(Hit& hit, const Params&) {
    enum { heroId, amount };
    if (hit.target.isSameCamp(&hit.attacker)) return;
    const HistoryActor::Ids aura = hit.target.getRangeBuffActorAndNum(kFeedingAura, true);
    if (aura.at(amount) <= 0) return;
    hit.addResult(*history->actorMap.at(aura.at(heroId) - 1), 0).gain_mp = aura.at(amount);
    // Caps the target's own gain at the room left: at 90 of 100 MP it can be 10 at most.
    hit.entry.gain_mp = std::min(hit.entry.gain_mp, maxMpOf(hit.target) - hit.target.GetCurMp());
}

// The order matters: heals, splashes and kill effects read the hit before anyone steps in and
// changes its gain. takeOverDeathblow comes before callGuard, whose guard, if one is found,
// replaces the comrade in shareActor. shareWithLinked then divides whatever gain is left.
constexpr Rule<Hit> kOthers[] = {
    {attacker, 919, ifSkill<healHimselfOrWeakest>},
    {attacker, kSupports, supportComrades},
    {attacker, 967, ifSkill<spreadSkillOnKill>},
    {target, 2023, healComradesAtDeath},
    {attacker, 668, ifBlow<splashAroundAttacker>},
    {target, 1324, ifWounding<stackByBeingHit>},
    {target, 1328, burstAtDeath},
    {attacker, 1332, stackByKill},
    {attacker, 987, ifBlow<spreadFromAfflicted>},
    {always, kTakesDeathblow, takeOverDeathblow},
    {always, kGuards, callGuard},
    {target, 51, shareWithLinked},
    {always, kFeedingAura, ifWounding<feedAuraHolder>},
};

} // namespace

void reachOthers(Hit& hit) { runRules(hit, kOthers); }
