// What the rules of the resolution work on. resolveAction makes one Resolution for the
// action and takes a Hit for each of its entries through the stages declared below.
#pragma once

#include "battle/rules/ActionGain.h"
#include "battle/rules/ActionMarks.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Rule.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

// What lasts from the first entry of an action to its last.
struct Resolution {
    Params effectOf(Holder, int type) const { return {attacker, type}; }

    bool isBlow() const { return !action.skill && !action.good; }
    bool isOfKind(std::initializer_list<int> attackKinds) const;
    // Whether the attacker strikes in this role of the action's roleMap.
    bool strikesAs(const char* role) const;

    HistoryActor& attacker;
    ActionGain& action;
    ActionMarks& marks;

    int backlashHp = 0;   // returned to the attacker, positive
    int manaOverflow = 0; // damage that a mana shield had no MP for, negative
    int harmfulCasts = 0; // entries that a hostile skill has damaged
    bool hasCountedBlow = false;
    bool metCriticalCut = false; // the target of the last critical blow has the effect that cuts them
    std::set<std::pair<int, const HistoryActor*>> bursts = {}; // effect, and whose fall has set it off
};

// One entry while it is resolved.
struct Hit : Parties {
    Hit(Resolution& whole, int index);

    Params ofAttacker(int type) const { return {attacker, type}; }
    Params ofTarget(int type) const { return {target, type}; }

    // --- what kind of hit it is ---------------------------------------------------
    bool isFirst() const { return index == 0; }
    bool isBlow() const { return whole.isBlow(); }
    bool isItem() const { return action.good != nullptr; }
    bool isByShooter() const { return attacker.getActorJobType() == kRangedJobs; }
    bool isSkill(int skillId) const { return skill && skill->skid + 1 == skillId; }
    bool isOfKind(std::initializer_list<int> attackKinds) const { return whole.isOfKind(attackKinds); }
    bool isSecondCast() const { return marks.skillActionType == ActionMarks::kSecondCast; }
    // Whether the blow is one of two, be it of an attack or of a counter.
    bool isOfPair() const;
    // Whether the target is pushed or pulled after this very blow: of two, it is the second.
    bool movesTarget() const;

    // --- how it stands, by the figures so far -------------------------------------
    int damage() const { return -gain; }
    bool hurts() const { return gain < 0; }
    bool lands() const { return entry.probability > 0; } // before the roll: it still can
    bool wounds() const { return hurts() && lands(); }
    bool fells() const { return gain + target.GetCurHp() < 1; }
    bool fellsWithExtra() const { return gain + (lands() ? entry.attackOtherHp : 0) + target.GetCurHp() < 1; }

    // --- changes ------------------------------------------------------------------
    void raise(int percent) { gain += percentOf(gain, percent); }
    void lower(int percent) { gain -= percentOf(gain, percent); }
    void scale(int percent) { gain = percentOf(gain, percent); }
    void addExtraDamage(int amount) { entry.attackOtherHp -= amount; }
    void reflect(int percent) { whole.backlashHp += percentOf(damage(), percent); }
    void miss() { entry.probability = 0; }

    // For effects that strike others when the target falls. True only once an action for each
    // general, or two who fell each other would never stop.
    bool burstsFirstTime(const Params& p) { return whole.bursts.emplace(p.effect(), &target).second; }
    // Appends an entry that is sure to land and goes through all the rules in its turn.
    ActionSingleGain& addHit(HistoryActor& general, int hpGain);
    // Appends one that stands as it is.
    ActionSingleGain& addResult(HistoryActor& general, int hpGain);

    Resolution& whole;
    ActionGain& action;
    ActionMarks& marks;
    ActionSingleGain& entry;
    const int index;
    const SkillAttr* const skill; // null for blows and items
    const int skillType;          // an effect may change that of the table; 0 without a skill
    int& gain;                    // the entry's gain_hp: below 0 it hurts

    int kindBonus = 0;    // flat, for the kind of hit and for a push or pull
    int percent = 0;      // gathered by one table, then applied to the gain
    int perMille = 0;     // likewise
    int drainPercent = 0; // of the damage, for the attacker
    int criticalGain = 0; // the gain right after the critical multiplier, which the cuts are shares of
    int damageAdjust = 0; // added after the percent rules; above 0 it lessens the damage
    bool metCut = false;  // the target's cut of a critical or second blow met an effect that pierces or upholds it
};

inline constexpr int kFourElementsSkillId = 90;

enum RecordKey { kIsOn, kStacks }; // of a record in seidStates or seidHitRecords

// For rows that hold for one sort of action only.
template <auto rule>
void ifBlow(Hit& hit, const Params& p) {
    if (hit.isBlow()) rule(hit, p);
}

template <auto rule>
void ifSkill(Hit& hit, const Params& p) {
    if (hit.skill) rule(hit, p);
}

template <auto rule>
void ifWounding(Hit& hit, const Params& p) {
    if (hit.wounds()) rule(hit, p);
}

// --- questions and records that several stages share ------------------------------------

bool isOnTurn(const HistoryActor& general); // his side is the one that moves
// His ability that a code of 951 to 955 names, 0 for any other code.
int namedAbility(HistoryActor& general, int code, bool withStates = true);
// Without states and effects.
int bareAbility(HistoryActor& general, int ability);
// The attacker's intelligence on the cell that he acts from.
int castingIntelligence(const Hit& hit);
// For limits that are none at 0 or below.
inline int limitedTo(int amount, int limit) { return limit > 0 ? std::min(amount, limit) : amount; }
// Raises his counter of the effect up to a limit and answers it.
int raiseCounter(HistoryActor& general, int effect, int step, int limit);
// The same by one, and his unit shows the count.
void countShown(HistoryActor& general, int effect, int limit);
// The buffs of a supporting skill that suit his job and that he does not have yet.
ActionGain::Ids supportFor(HistoryActor& general, int skillId);

// --- rules that stand in several tables -------------------------------------------------

void capByMaxHp(Hit& hit, const Params& p);
// Parameters: stacks, buff id.
void gainOwnState(Hit& hit, const Params& p);

// --- the stages of an entry, in their order ---------------------------------------------

void rollCritical(Hit& hit);
void scaleByKind(Hit& hit);
void multiplyCritical(Hit& hit);
void cutCriticalAndDouble(Hit& hit);
void applyDamagePercents(Hit& hit);
void GenerateSeidGainByRand(Hit& hit);
void applyDefences(Hit& hit); // this and the next are its second half
void settleExtras(Hit& hit);
void adjustDamage(Hit& hit);
void protectTarget(Hit& hit);
void applyLastPercents(Hit& hit);
void saveFromDeath(Hit& hit);
void tallyBeforeRoll(Hit& hit);
void dodge(Hit& hit);
// Here the hit is rolled.
void tallyAfterRoll(Hit& hit);
void saveFromExtraDamage(Hit& hit);
void applyLandedHit(Hit& hit);
void affectTarget(Hit& hit);
// Here the states are rolled.
void affectAfterStateRoll(Hit& hit);
void GenerateSeidGainByFinalGain(Hit& hit);
void reachOthers(Hit& hit); // this and the next are its second half
void noteResult(Hit& hit);
void affectLast(Hit& hit);
// Here the figures are clamped.
void drainByResult(Hit& hit);

// --- after the last entry ---------------------------------------------------------------

void closeAction(Resolution& whole);
// Notes in the marks which further blows the attacker has earned.
void GenerateSpecialAttack(Resolution& whole);
void upDateExp(Resolution& whole);
