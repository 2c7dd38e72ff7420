// What the weighing of a blow and that of a skill have in common: the figures that they
// work on, and the rules that read the same for both.
#pragma once

#include "battle/rules/ActionGain.h"
#include "battle/rules/ActionMarks.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Rule.h"
#include "data/EffectTypes.h"
#include "data/GameIds.h"

#include <bitset>

class BattleActor;
class MovePath;

// A general's effects for the length of one weighing. Well over a hundred rows ask him
// for an effect and he has a dozen, so a bit answers most of them without a search.
class HeldEffects {
public:
    explicit HeldEffects(HistoryActor& general);

    Params operator()(int type) const { return mayHold[bitOf(type)] ? Params(general, type) : Params(); }

private:
    static constexpr size_t kBits = 1024;
    static size_t bitOf(int type) { return static_cast<size_t>(type) % kBits; }

    HistoryActor& general;
    std::bitset<kBits> mayHold;
};

struct Weighing : Parties {
    Weighing(HistoryActor& attacker, HistoryActor& target, ActionGain& action, ActionSingleGain& entry,
             const ActionMarks& marks);

    Params effectOf(Holder holder, int type) const { return (holder == Holder::target ? ofTarget : ofAttacker)(type); }

    // Battle values, each on the terrain where the general stands when the action falls.
    int attackerAbility(int ability) const;
    int targetAbility(int ability) const;
    // Percent of his power [0] and intelligence [1] that counts against the target's type of hero.
    int heroRestraint(int ability) const;
    // The cell from which the target would be pushed or pulled.
    DPoint pushingCell() const;

    void evade(int chance) { evasion = addRealGainPro(evasion, chance); }
    // The percent by which bonus and evasion scale a chance.
    int hitScale() const { return hitBonus + fineHitBonus / 100 - evasion + 100; }

    void whenChosen(std::function<void()> write) { action.whenChosen.push_back(std::move(write)); }
    void markWhenChosen(HistoryActor& general, int effect); // his counter of it becomes 1
    // Shows the figures above the target's unit and answers it, unless it shows some already.
    BattleActor* showPreview(int hpGain) const;

    ActionGain& action;
    ActionSingleGain& entry;
    const ActionMarks& marks;
    const HeldEffects ofAttacker;
    const HeldEffects ofTarget;
    const int moveTerrain; // of the cell that he acts from, which is not yet his own while the computer chooses
    const int targetTerrain;

    int hitBonus = 0;
    int fineHitBonus = 0; // hundredths
    int evasion = 0;
    int percent = 0; // added to the damage
};

inline constexpr int kLeastChance = 35;

// The way that the player has picked, or null.
const MovePath* pickedWay();
// The sum, with the part of a defending ability that an effect ignores taken off.
int pierced(int sum, int ability, int percent);
// Effect 1302: ten-thousandths of one of his figures, up to a limit.
int shareOfFigure(HistoryActor& general, const Params& p);
// Whether the general wears the item type and stands on the terrain that a group of effect 952 names.
bool suitsGearAndTerrain(const Weighing& weighing, const Params::Group& group);
bool isWoman(const HistoryActor& general);

// --- evasion ---------------------------------------------------------------

void evadeByClass(Weighing& weighing, const Params& p);
void evadeByAuras(Weighing& weighing, const Params& p);
void evadeAfterSaving(Weighing& weighing, const Params& p);
void evadeOnGoodTerrain(Weighing& weighing, const Params& p);
void evadeByMomentum(Weighing& weighing, const Params& p);
void evadeByCounter(Weighing& weighing, const Params& p);

// --- the damage percent ----------------------------------------------------

void raiseAlways(Weighing& weighing, const Params& p);
void raiseByAura(Weighing& weighing, const Params& p);
void raiseByHelpedComrades(Weighing& weighing, const Params& p);
void raiseAgainstWeak(Weighing& weighing, const Params& p);
void raiseByTargetHealth(Weighing& weighing, const Params& p);
void raiseAgainstUnshielded(Weighing& weighing, const Params& p);
void raiseFromHealth(Weighing& weighing, const Params& p);
void raiseBelowHealth(Weighing& weighing, const Params& p);
void raiseBelowOwnHealth(Weighing& weighing, const Params& p);
void raiseOnGoodTerrain(Weighing& weighing, const Params& p);
void weakenAgainstHealthier(Weighing& weighing, const Params& p);
void weakenOnceCounted(Weighing& weighing, const Params& p);
void resistMen(Weighing& weighing, const Params& p);
void resistAlone(Weighing& weighing, const Params& p);
void resistByCharges(Weighing& weighing, const Params& p);
void resistByStacks(Weighing& weighing, const Params& p);
void resistOnceCounted(Weighing& weighing, const Params& p);
void resistWhileFresh(Weighing& weighing, const Params& p);
void resistInState(Weighing& weighing, const Params& p);
void resistWhileShielded(Weighing& weighing, const Params& p);
void resistThisRound(Weighing& weighing, const Params& p);
void resistFromHealth(Weighing& weighing, const Params& p);
void resistBelowHealth(Weighing& weighing, const Params& p);
void resistOnGoodTerrain(Weighing& weighing, const Params& p);
// What the target's neighbours take off with an effect whose groups are (range, percent).
void resistByNeighbours(Weighing& weighing, int effect);

// --- states ----------------------------------------------------------------

void wakeSleeper(Weighing& weighing, const Params& p);
