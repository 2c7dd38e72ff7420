/*
 * Holds what the rules for a blow and for a skill share. A Weighing binds attacker, target, action
 * and entry, and fixes the terrain and the held effects once, when it is built. Each rule then
 * takes the Weighing with the parameters of one effect and adds to its evasion or its damage
 * percent, or takes from the percent. Raising rules add and resisting rules subtract on the same
 * sum, so their order does not matter. Changes to a general's counters wait in the action's
 * whenChosen list, since an action may be weighed without being carried out.
 */
#include "battle/rules/Weighing.h"

#include "battle/flow/BattleControler.h"
#include "battle/rules/MovePath.h"
#include "battle/rules/SingleGainRules.h"
#include "battle/rules/States.h"
#include "battle/view/BattleActor.h"
#include "model/BattleField.h"

namespace {

int heroTypeOf(const HistoryActor& general) {
    const ActorAttr* hero = vxData->m_mDicHero[general.actorId];
    return hero ? hero->hero_type : 0;
}

// Empty when the parameter names no shield.
std::optional<int> shieldNamed(const HistoryActor& general, int kind) {
    enum { blood = 1, defence, avoid };
    if (kind == blood) return general.getBloodShield();
    if (kind == defence) return general.getDefShield();
    if (kind == avoid) return general.getAvoidShield();
    return std::nullopt;
}

// The groups are (percent of HP, amount).
template <class Compare>
int sumByHealth(HistoryActor& general, const Params& p, Compare holds) {
    // The percent loses its fraction before it is compared: 333 of 1000 HP is 33, which is not
    // below a limit of 33 but does reach it. Every group that holds adds its amount, so at 20
    // percent the groups (50, 10) and (30, 5) give 15 together when the test is for less.
    const double health = std::trunc(general.GetCurHp() * 100.0 / maxHpOf(general));
    int sum = 0;
    for (const Params::Group group : p.groups())
        if (holds(health, group[0])) sum += group[1];
    return sum;
}

int sumOnGoodTerrain(const HistoryActor& general, const Params& p) {
    return terrainAptitude(general) > 100 ? p.sumAt(0) : 0;
}

} // namespace

HeldEffects::HeldEffects(HistoryActor& general) : general(general) {
    // Types that are 1024 apart share a bit, so a set bit only means that a search is worthwhile,
    // while a clear one proves that the effect was absent. The bits are set once; an effect gained
    // during the weighing would not be noticed.
    for (const auto& [type, _] : general.seidMap) mayHold[bitOf(type)] = true;
}

// The terrain is read from action.move here, so the move has to be filled in before the Weighing
// is built. Generals, action, entry and marks are kept by reference and must outlive it.
Weighing::Weighing(HistoryActor& attacker, HistoryActor& target, ActionGain& action, ActionSingleGain& entry,
                   const ActionMarks& marks)
    : Parties{attacker, target}, action(action), entry(entry), marks(marks), ofAttacker(attacker), ofTarget(target),
      moveTerrain(terrainAt(action.move.x, action.move.y)), targetTerrain(terrainUnder(target)) {
    entry.hitActor = &target;
}

int Weighing::attackerAbility(int ability) const {
    // The opponent's id goes into the second of the two id places here and into the first in
    // targetAbility, with -1 in the other.
    return attacker.getRealAbility(ability, true, true, moveTerrain, -1, target.actorId, false, false);
}

int Weighing::targetAbility(int ability) const {
    return target.getRealAbility(ability, true, true, targetTerrain, attacker.actorId, -1, false, false);
}

int Weighing::heroRestraint(int ability) const {
    return getHeroPKHartnum(heroTypeOf(attacker), heroTypeOf(target))[ability];
}

DPoint Weighing::pushingCell() const {
    // While the computer plays, the general has not yet stepped onto the cell that he would act
    // from, so the planned one is used.
    return BattleControler::auto_run ? action.move : DPoint{attacker.cellX, attacker.cellY};
}

void Weighing::markWhenChosen(HistoryActor& general, int effect) {
    // The general is captured by reference and has to be alive when the list is run; the effect
    // number is copied.
    whenChosen([&general, effect] { general.seidCounters[effect] = 1; });
}

BattleActor* Weighing::showPreview(int hpGain) const {
    BattleActor* unit = BattleControler::getBattleActor(target.actorId);
    // A figure other than zero in either preview means that the unit already shows one, and the
    // first stays.
    if (!unit || unit->hpPreview || unit->mpPreview) return nullptr;
    unit->hpPreview = hpGain;
    unit->mpPreview = entry.gain_mp;
    unit->hitRate = entry.probability;
    return unit;
}

int GetJobPKHartnum(int attackerCid, int targetCid) {
    const IntMap& row = vxData->m_mJobPk[attackerCid];
    const auto found = row.find(targetCid);
    // The table holds percents around 100, so 120 becomes 20 and 80 becomes -20. A pair that is
    // not listed gives 0, as 100 would.
    return found == row.end() ? 0 : found->second - 100;
}

const MovePath* pickedWay() {
    const int index = BattleActor::move_index;
    if (!BattleActor::moveList || index < 0 || index >= BattleActor::moveList->size()) return nullptr;
    return BattleActor::moveList->elementAt(index);
}

int pierced(int sum, int ability, int percent) {
    // With a sum of 300, an ability of 200 and 25 percent ignored, this is 300 - 2 * 25 = 250. The
    // fused operation rounds only once; split into two steps it could land just under a whole
    // number and lose a point when truncated.
    return truncated(
        std::fmaf(static_cast<float>(ability) * 0.01f, static_cast<float>(-percent), static_cast<float>(sum)));
}

int shareOfFigure(HistoryActor& general, const Params& p) {
    const int share = tenThousandthsOf(figureByCode(general, p[0]), p[2]);
    // A limit of 0 or less means no limit: a share of 300 becomes 250 under a limit of 250, and
    // stays 300 under 0.
    return p[3] > 0 ? std::min(share, p[3]) : share;
}

bool suitsGearAndTerrain(const Weighing& weighing, const Params::Group& group) {
    // The groups count terrains from 1 and moveTerrain from 0. The terrain is that of the cell he
    // acts from, even if he is not there yet.
    return group.selects(weighing.moveTerrain + 1, 1) && weighing.attacker.isEquipmentByItit(group[0]);
}

bool isWoman(const HistoryActor& general) {
    constexpr int kWoman = 2;
    const ActorAttr* hero = vxData->m_mDicHero[general.actorId];
    return hero && hero->gender == kWoman;
}

// --- evasion ---------------------------------------------------------------

void evadeByClass(Weighing& weighing, const Params& p) {
    for (const Params::Group group : p.groups())
        if (group.selects(classOf(weighing.target))) weighing.evade(group[1]);
}

void evadeByAuras(Weighing& weighing, const Params& p) {
    // With 5 for each count and a limit of 20, a counter of 6 gives 20 and not 30.
    weighing.evade(std::min(p[0] * counterOf(weighing.target, p.effect()), p[1]));
}

void evadeAfterSaving(Weighing& weighing, const Params& p) {
    const HistoryActor& target = weighing.target;
    // Having been saved is not enough: the evasion lasts only for the round in which it happened.
    if (target.getAvoidDead() && target.savedRound == history->GetCurRound()) weighing.evade(p[1]);
}

void evadeOnGoodTerrain(Weighing& weighing, const Params& p) {
    // The limit comes from the effect here, and reaching it is enough, while the damage rules for
    // good terrain ask for more than 100.
    if (terrainAptitude(weighing.target) >= p[0]) weighing.evade(p[1]);
}

void evadeByMomentum(Weighing& weighing, const Params&) { weighing.evade(momentumOf(weighing.target)); }

void evadeByCounter(Weighing& weighing, const Params& p) {
    const int count = counterOf(weighing.target, p.effect());
    if (count > 0) weighing.evade(p[0] * count);
}

// --- the damage percent: the attacker's effects ----------------------------

void raiseAlways(Weighing& weighing, const Params& p) { weighing.percent += p[0]; }

void raiseByAura(Weighing& weighing, const Params&) {
    weighing.percent += weighing.attacker.GetRangeBuffEffect(kDamageAura, true, true).first;
}

void raiseByHelpedComrades(Weighing& weighing, const Params&) {
    const Params::List supplied = weighing.attacker.isAroundActorByType(kRalliesHelped, true);
    if (supplied.empty()) return;
    int helped = 0;
    for (const HistoryActor* comrade : generalsOnField(sideOfCamp(weighing.attacker.camp)))
        helped += countStates(*comrade, StateKind::helpful) > 0;
    for (const Params::Group group : Params(supplied, kRalliesHelped).groups())
        weighing.percent += percentOf(std::min(group[1] * helped, group[2]), group[3]);
}

void raiseAgainstWeak(Weighing& weighing, const Params& p) {
    if (weighing.target.GetCurHp() < percentOf(maxHpOf(weighing.target), p[0])) weighing.percent += p[1];
}

void raiseByTargetHealth(Weighing& weighing, const Params&) { weighing.percent += hpPercent(weighing.target) / 2; }

void raiseAgainstUnshielded(Weighing& weighing, const Params& p) {
    // An unknown shield kind gives an empty optional, which equals no number, so it does not pass
    // for a shield of zero.
    if (shieldNamed(weighing.target, p[0]) == 0) weighing.percent += p[1];
}

void raiseFromHealth(Weighing& weighing, const Params& p) {
    // Health exactly at a limit counts here and not in raiseBelowHealth, so two effects with the
    // same limit never both apply.
    weighing.percent += sumByHealth(weighing.target, p, std::greater_equal());
}

void raiseBelowHealth(Weighing& weighing, const Params& p) {
    weighing.percent += sumByHealth(weighing.target, p, std::less());
}

void raiseBelowOwnHealth(Weighing& weighing, const Params& p) {
    weighing.percent += sumByHealth(weighing.attacker, p, std::less());
}

void raiseOnGoodTerrain(Weighing& weighing, const Params& p) {
    weighing.percent += sumOnGoodTerrain(weighing.attacker, p);
}

void weakenAgainstHealthier(Weighing& weighing, const Params& p) {
    // The exact percents are compared so that a small lead in health is not lost to rounding.
    if (exactHpPercent(weighing.target) > exactHpPercent(weighing.attacker)) weighing.percent -= p[0];
}

void weakenOnceCounted(Weighing& weighing, const Params& p) {
    // The amount is taken off once, however high the counter stands.
    if (counterOf(weighing.attacker, p.effect()) > 0) weighing.percent -= p[0];
}

// --- the damage percent: the target's effects ------------------------------

void resistMen(Weighing& weighing, const Params& p) {
    // An attacker without a hero row is not known as a woman, so he is resisted too.
    if (!isWoman(weighing.attacker)) weighing.percent -= p[0];
}

void resistAlone(Weighing& weighing, const Params& p) {
    if (weighing.target.SeparateState(p[0])) weighing.percent -= p[1];
}

void resistByCharges(Weighing& weighing, const Params& p) {
    // Seven charges with a limit of 5 and 4 percent each take off 20.
    weighing.percent -= std::min(valueAt(weighing.target.seidStates, kChargeState, 1), p[0]) * p[1];
}

void resistByStacks(Weighing& weighing, const Params& p) {
    const int stacks = valueAt(weighing.target.seidStates, p.effect(), 1);
    if (stacks > 0) weighing.percent -= stacks * p[1];
}

void resistOnceCounted(Weighing& weighing, const Params& p) {
    if (counterOf(weighing.target, p.effect()) > 0) weighing.percent -= p[1];
}

void resistWhileFresh(Weighing& weighing, const Params& p) {
    if (hpPercent(weighing.target) >= p[0]) weighing.percent -= p[1];
}

// Whichever group names the state, the amount is that of the first.
void resistInState(Weighing& weighing, const Params& p) {
    for (const Params::Group group : p.groups()) {
        // Only a helpful state with rounds left counts, and after the first match the rule ends,
        // so holding two of the named states does not double the amount.
        if (!isInState(weighing.target, group[0], StateKind::helpful)) continue;
        weighing.percent -= p[1];
        return;
    }
}

void resistWhileShielded(Weighing& weighing, const Params& p) {
    if (shieldNamed(weighing.target, p[0]) > 0) weighing.percent -= p[1];
}

void resistThisRound(Weighing& weighing, const Params&) {
    enum { amount, round };
    const auto& records = weighing.target.roundSeidRecords;
    // A record of an earlier round may still be stored; comparing its round keeps it from working
    // again.
    if (valueAt(records, kBracesForRound, round) == history->GetCurRound())
        weighing.percent -= valueAt(records, kBracesForRound, amount);
}

void resistFromHealth(Weighing& weighing, const Params& p) {
    weighing.percent -= sumByHealth(weighing.target, p, std::greater_equal());
}

void resistBelowHealth(Weighing& weighing, const Params& p) {
    weighing.percent -= sumByHealth(weighing.target, p, std::less());
}

void resistOnGoodTerrain(Weighing& weighing, const Params& p) {
    weighing.percent -= sumOnGoodTerrain(weighing.target, p);
}

// Takes the effect number instead of parameters because the groups are collected by
// isAroundActorByType and not read from the target's own effect.
void resistByNeighbours(Weighing& weighing, int effect) {
    const Params::List supplied = weighing.target.isAroundActorByType(effect, true);
    weighing.percent -= Params(supplied, effect).sumAt(1);
}

// --- states ----------------------------------------------------------------

void wakeSleeper(Weighing& weighing, const Params&) {
    // The waking is noted in the entry and the target's buffs stay as they are. When the entry
    // already answers yes for sleep, nothing is noted.
    if (!weighing.entry.HadBuffByType(kAsleep, 0)) weighing.entry.eliminateBuff[kAsleep] = 1;
}
