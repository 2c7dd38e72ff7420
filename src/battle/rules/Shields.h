// How shields meet damage, for resolved hits and the skills of bosses alike.
#pragma once

class ActionSingleGain;
class HistoryActor;

// Lets a shield of that strength take what it can of a loss, and answers the shield's change.
// It has broken when a loss is left.
int absorb(int& hpGain, int shield);
// Whether the attacker's hit goes past shields, which mostly costs it some of its force.
bool passesShield(HistoryActor& attacker, ActionSingleGain& entry);
// The shield of effect 794 holds only against the classes that it lists; any other against all.
bool defenceShieldHolds(HistoryActor& holder, HistoryActor& attacker, bool isBlow = true);
// Moves the entry's change of HP onto his MP, 100 of which stand for hpPerHundred HP.
// What they cannot cover stays.
void absorbWithMp(ActionSingleGain& entry, int mp, int hpPerHundred);
