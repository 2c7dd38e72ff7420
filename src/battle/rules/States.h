// The states that generals are in, as the rules ask for them, and the ways in which
// effects draw states. A state counts while it has rounds left.
#pragma once

#include "battle/rules/Params.h"

class HistoryActor;

enum class StateKind { any, harmful, helpful };

int countStates(const HistoryActor& general, StateKind kind);
// Their buff ids, in rising order.
std::vector<int> statesOf(const HistoryActor& general, StateKind kind);
bool isInState(const HistoryActor& general, int buffId, StateKind kind = StateKind::any);
bool isInStateOfType(const HistoryActor& general, int type);
// The buff ids of his harmful states that can be taken off, in the order of their types.
std::vector<int> removableStates(const HistoryActor& general);
// Takes his three shields and the charges of the last.
void stripShields(HistoryActor& general);

using BuffIds = std::map<int, int>; // to stacks

// Groups of (buff id, chance).
void drawEachByChance(const Params& p, BuffIds& states);
// Groups of (at most this percent of HP, chance, picks, buff ids to pick from).
void drawByHealth(const Params& p, int hpPercent, int chanceBonus, BuffIds& states);
// Harmful states of types that the victim is not in yet.
void drawNewDebuffs(const HistoryActor& victim, int wanted, BuffIds& states);
// From the first eight harmful states; one may come twice.
void drawCommonDebuffs(int draws, BuffIds& states);
// Different ones of these buff ids; a limited number of tries may find fewer than wanted.
std::vector<int> drawAmong(const std::vector<int>& buffIds, int wanted);
