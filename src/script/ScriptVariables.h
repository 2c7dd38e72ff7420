#pragma once

// The flags and variables of a scenario, by numbers that come from a file: one that does
// not exist reads as 0 and is not written.

// Variables that change what commands do.
inline constexpr int kSecondSetVariable = 4071;   // 123: files and pictures are numbered from 100
inline constexpr int kCountedItemVariable = 4072; // 10001 + the item that is counted
inline constexpr int kByPositionVariable = 4080;  // 1: the own list is asked for a place, not a general
inline constexpr int kJobResetsVariable = 4081;   // not 0: a new job brings new abilities
inline constexpr int kLargeForceVariable = 5004;  // 1: the own force may be larger than a block
inline constexpr int kForceBlockVariable = 5006;  // the block of 16 own generals that is being placed

inline int secondSetShift(int secondSetValue) { return secondSetValue == 123 ? 100 : 0; }

// Those that scripts use for one battle and clear at its start.
void clearBattleFlags();
bool scriptFlag(int number);
void setScriptFlag(int number, bool value);
short scriptVariable(int number);
// Keeps the low 16 bits.
void setScriptVariable(int number, int value);

// The actor id that a command's parameter stands for: -2 and below name the variable
// that holds it, from 0 on.
int resolveActorId(int parameter);
