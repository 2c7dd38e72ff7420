/*
 * Three ways for a shield to meet a loss: soaking it up, being passed, or turning it into MP.
 * Losses are negative throughout, hence std::max to limit them.
 */
#include "battle/rules/Shields.h"

#include "battle/rules/ActionSingleGain.h"
#include "battle/rules/Arithmetic.h"
#include "battle/rules/Figures.h"
#include "battle/rules/Params.h"
#include "data/EffectTypes.h"

// A loss of -30 against a shield of 20 returns -20 and leaves -10 in hpGain.
int absorb(int& hpGain, int shield) {
    const int taken = std::max(hpGain, -shield);
    hpGain -= taken;
    return taken;
}

bool passesShield(HistoryActor& attacker, ActionSingleGain& entry) {
    constexpr int kPassesInFull = 944;
    const Params passing(attacker, kPassesShields);
    if (passing && !attacker.isHadSpecial(kPassesInFull)) entry.gain_hp = percentOf(entry.gain_hp, 100 - passing[1]);
    return static_cast<bool>(passing);
}

bool defenceShieldHolds(HistoryActor& holder, HistoryActor& attacker, bool isBlow) {
    constexpr int kAgainstAllClasses = 881, kFirstClass = 2;
    const Params shield(holder, kShieldAgainstClasses);
    return !shield || shield.lists(classOf(attacker), kFirstClass) ||
           (isBlow && holder.isHadSpecial(kAgainstAllClasses));
}

// With -60 HP, 80 MP and 50 HP per hundred, -120 MP would be needed; all 80 go, covering 40 HP,
// and -20 stays.
void absorbWithMp(ActionSingleGain& entry, int mp, int hpPerHundred) {
    const int needed = quotient(entry.gain_hp * 100, hpPerHundred);
    entry.gain_mp = std::max(needed, -mp);
    entry.gain_hp = needed < -mp ? entry.gain_hp + percentOf(mp, hpPerHundred) : 0;
}
