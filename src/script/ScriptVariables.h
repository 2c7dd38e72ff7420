#pragma once

// The flags and variables of a scenario, by numbers that come from a file: one that does
// not exist reads as 0 and is not written.

bool scriptFlag(int number);
void setScriptFlag(int number, bool value);
short scriptVariable(int number);
// Keeps the low 16 bits.
void setScriptVariable(int number, int value);

// The actor id that a command's parameter stands for: -2 and below name the variable
// that holds it, from 0 on.
int resolveActorId(int parameter);
