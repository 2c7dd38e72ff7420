#include "script/ScriptVariables.h"

namespace {
bool exists(int number) { return number >= 0 && number < History::kScriptVariables; }
} // namespace

bool scriptFlag(int number) { return exists(number) && history->scriptFlags[number] != 0; }

void setScriptFlag(int number, bool value) {
    if (exists(number)) history->scriptFlags[number] = value;
}

short scriptVariable(int number) { return exists(number) ? history->scriptShorts[number] : 0; }

void setScriptVariable(int number, int value) {
    if (exists(number)) history->scriptShorts[number] = static_cast<short>(value);
}

int resolveActorId(int parameter) { return parameter < -1 ? scriptVariable(-(parameter + 2)) : parameter; }

void clearBattleFlags() {
    constexpr int kBattleFlags = 256;
    std::fill_n(history->scriptFlags, kBattleFlags, 0);
}
