// What follows from the type of the running battle.
#pragma once

#include "data/GameIds.h"

class HistoryActor;

bool isBattleOf(std::initializer_list<int> types);
// Both sides are line-ups of players, and the server is told every blow with its effects.
bool listsEveryHit();
// The boss cannot fall; what counts is the damage that he takes.
bool isBossHunt();
// Whether generals and their gear grow by fighting.
bool givesExperience();

// Under which the statistics keep him: his actor id, or that of whom a copy stands for.
int statisticsKey(const HistoryActor& general);
