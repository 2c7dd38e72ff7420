// The effects by which a general takes less from critical blows, second blows and second
// casts. They are asked once for the hit itself, and again for what is derived from it.
#pragma once

#include "battle/rules/Hit.h"

// Each answers what is left of an amount after the cut of the holder, who need not be the target.
int cutAsCritical(Hit& hit, HistoryActor& holder, int amount);
int cutAsSecondBlow(Hit& hit, HistoryActor& holder, int amount);

// Whether the attacker gets through a ward against second casts with any skill and on anybody. It may roll.
bool piercesEveryWard(const Hit& hit);
// Effect 966 grows with every hit that its holder has cut.
void countCut(HistoryActor& holder);

inline constexpr int kPiercesWardOfAfflicted = 986;
inline constexpr int kPiercesWardWithType = 2020;
