// The last rules before the hit roll, most of which take its chance away.
#include "battle/rules/Hit.h"

namespace {

using enum Holder;

// With 1000 maximum HP he may dodge at 349 HP but not at 350. The roll stands last in the
// condition, so none is made for items or for a target in better health.
void dodgeWhenWeak(Hit& hit, const Params&) {
    constexpr int kWeakPercent = 35, kChance = 50;
    if (!hit.isItem() && hit.target.GetCurHp() < percentOf(maxHpOf(hit.target), kWeakPercent) && rollsBelow(kChance))
        hit.miss();
}

// Both effects feed a single roll out of 1000: 50 and 30 give 80, or 8 percent. As either is
// enough, the table asks this rule always and the test for having one is made here.
void dodgePerMille(Hit& hit, const Params&) {
    constexpr int kDodges = 740, kDodgesToo = 1215;
    const Params first = hit.ofTarget(kDodges), second = hit.ofTarget(kDodgesToo);
    if ((first || second) && rand() % 1000 < first[0] + second[0]) hit.miss();
}

// Whichever group names the class, the chance is that of the first.
void dodgeClasses(Hit& hit, const Params& p) {
    // Rolled once before the groups are looked at, so a longer list of classes does not make a
    // dodge likelier.
    if (!rollsBelow(p[0])) return;
    for (const Params::Group group : p.groups())
        if (group.listSelects(classOf(hit.attacker))) hit.miss();
}

void dodgeByChance(Hit& hit, const Params& p) {
    if (rollsBelow(p[0])) hit.miss();
}

// Each stack adds its chance: 4 stacks at 10 make 40 percent. A successful dodge uses up all of
// them at once, while a failed roll costs none.
void spendStacksOnDodge(Hit& hit, int effect, int chanceEach) {
    const auto state = hit.target.seidStates.find(effect);
    if (state == hit.target.seidStates.end() || !rollsBelow(state->second[kStacks] * chanceEach)) return;
    hit.miss();
    state->second = {{kIsOn, 0}, {kStacks, 0}};
}

void dodgeByCounters(Hit& hit, const Params& p) { spendStacksOnDodge(hit, p.effect(), p[0]); }

// The chance for each stack is p[1] against a skill and p[0] against anything else.
void dodgeByDaring(Hit& hit, const Params& p) { spendStacksOnDodge(hit, p.effect(), p[hit.skill ? 1 : 0]); }

void dodgeFirstHits(Hit& hit, const Params& p) {
    const auto [found, isNew] = hit.target.seidStates.try_emplace(p.effect());
    HistoryActor::Ids& state = found->second;
    // A record that exists but has no stacks means that the dodges are used up. It has to stay in
    // the map, for if it were erased the next hit would count as the first again.
    if (!isNew && state[kStacks] <= 0) return;
    const int charges = isNew ? hit.ofAttacker(p.effect())[0] : state[kStacks];
    state[kStacks] = isNew ? charges : charges - 1;
    if (charges <= 1) state = {{kIsOn, 0}, {kStacks, 0}};
    hit.miss();
    if (hit.target.isHadSpecial(kShieldAfterEvading)) hit.target.seidCounters[kShieldAfterEvading] = 1;
}

constexpr Rule<Hit> kDodges[] = {
    {target, 324, dodgeWhenWeak},
    {always, 740, ifBlow<dodgePerMille>},
    {target, 786, ifBlow<dodgeClasses>},
    {target, 830, ifSkill<dodgeByChance>},
    {target, kEvadesByCountering, dodgeByCounters},
    {target, kFirstHits, dodgeFirstHits},
    {target, kEvadesByDaring, dodgeByDaring},
};

// --- after the dodges --------------------------------------------------------

bool isMainBlowOnFirst(const Hit& hit) {
    // Keeps the rules below to one use for each attack: second blows, counterblows and further
    // targets do not pass.
    return hit.isBlow() && hit.wounds() && hit.isFirst() && hit.isOfKind({ActionMarks::kMainAttack});
}

// The attacker pays p[0] percent of his maximum HP and must have more than that, so the price does
// not fell him. With 1000 maximum HP and p[0] of 30, he pays 300 and needs at least 31 percent. It
// is entered as a hit on himself.
void payHpForForce(Hit& hit, const Params& p) {
    if (!isMainBlowOnFirst(hit) || hpPercent(hit.attacker) <= p[0]) return;
    hit.raise(p[1]);
    hit.addHit(hit.attacker, -percentOf(maxHpOf(hit.attacker), p[0]));
}

// An unknown code gives 0 for both sides, and since raiseAgainstWeaker asks for strictly less,
// nothing is raised then.
int percentLeft(HistoryActor& general, int code) {
    if (code == kHpCode) return hpPercent(general);
    return code == kMpCode ? quotient(general.GetCurMp() * 100, maxMpOf(general)) : 0;
}

void raiseAgainstWeaker(Hit& hit, const Params& p) {
    if (isMainBlowOnFirst(hit) && percentLeft(hit.target, p[0]) < percentLeft(hit.attacker, p[0])) hit.raise(p[1]);
}

// evadeUseCount is set here and not cleared, so he evades no second time while it stands. The two
// further effects act only when he has evaded. The shown count goes up by at least 1, even if its
// parameter is 0.
void evadeOnce(Hit& hit, const Params&) {
    constexpr int kBracesAfterEvading = 1067, kCountsEvasions = 891;
    HistoryActor& evader = hit.target;
    if (hit.isItem() || evader.evadeUseCount || !isOnTurn(hit.attacker)) return;
    hit.miss();
    evader.evadeUseCount = 1;
    if (const Params brace = hit.ofTarget(kBracesAfterEvading)) evader.seidCounters[kBracesAfterEvading] = brace[0];
    if (const Params count = hit.ofTarget(kCountsEvasions)) countShown(evader, kCountsEvasions, std::max(count[1], 1));
}

void makeStatesLikelier(Hit& hit, const Params& p) {
    constexpr int kFirstType = 906, kSecondType = 908;
    if ((hit.skillType == kFirstType || hit.skillType == kSecondType) && rollsBelow(p[0]))
        hit.entry.buffProbability = std::min(100, hit.entry.buffProbability + p[1]);
}

// A miss of the first has emptied the list, and the whole row escapes with him.
void followFirstOfRow(Hit& hit, const Params&) {
    const ActionGain::Ids& row = hit.action.hitActorIds;
    if (hit.isFirst()) return;
    if (row.empty()) return hit.miss();
    // The count comes first because at() throws for a place that is not in the list. The id must
    // match as well, so a target who merely has the same index is not marked.
    if (row.count(hit.index) && row.at(hit.index) == hit.target.actorId) hit.entry.isType760 = 1;
}

constexpr Rule<Hit> kBeforeRoll[] = {
    {attacker, 2026, payHpForForce},
    {attacker, 2059, raiseAgainstWeaker},
    {target, 790, ifWounding<evadeOnce>},
    {attacker, 752, ifSkill<makeStatesLikelier>},
    {attacker, kStrikesRow, ifBlow<followFirstOfRow>},
};

} // namespace

// The dodges concern harm only, so a heal is not dodged. The rules before the roll are run for any
// hit and make their own choice, as evadeOnce does through ifWounding.
void dodge(Hit& hit) {
    if (hit.hurts()) runRules(hit, kDodges);
    runRules(hit, kBeforeRoll);
}
