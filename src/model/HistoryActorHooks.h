// Effects that act by the battle's clock: at a round's start and after an action.
#pragma once

#include "data/TableMap.h"

class HistoryActor;

// What an effect does, called with its parameters when a general has it.
struct EffectHook {
    int effect;
    void (*run)(HistoryActor& general, const IntMap& parameters);
};

// What states an effect brings: buff id to stacks.
struct GainHook {
    int effect;
    void (*run)(HistoryActor& general, const IntMap& parameters, std::map<int, int>& gained);
};

void runHooks(HistoryActor& general, const EffectHook* first, const EffectHook* end);
void runHooks(HistoryActor& general, const GainHook* first, const GainHook* end, std::map<int, int>& gained);

// Effects that come at both times.
void gainAlone(HistoryActor& general, const IntMap& p, std::map<int, int>& gained);
void gainAmongOpponents(HistoryActor& general, const IntMap& p, std::map<int, int>& gained);
constexpr GainHook kGainAlone = {1360, gainAlone};
constexpr GainHook kGainAmongOpponents = {1362, gainAmongOpponents};

int groupWidthOf(int effect);
// The battle value that an ability code names.
int abilityByCode(HistoryActor& general, int code);
// Some gather strength with each state that is taken from them.
void countCleansing(HistoryActor& general, int states);
// Takes the state of that effect type from him at once, without an animation.
void removeState(HistoryActor& general, int slot);
