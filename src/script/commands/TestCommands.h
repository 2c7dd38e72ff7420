#pragma once

#include "script/Script.h"

// The tests on flags, rounds, answers and chance, and the branches that follow tests.

// As scene files number the comparisons: 0 at least, 1 below, 2 equal. Any other fails.
bool comparisonHolds(int comparison, int actual, int wanted);

// Holds when one of its generals has lost so much HP or MP since it last held for him.
// A note in a scene file makes it from the lines after "#122".
class ScriptExtendTest122 : public Script {
public:
    static constexpr int kCode = 122;

    // Each: hero id, 1 HP or 2 MP, comparison, 1 for percent, the loss.
    explicit ScriptExtendTest122(std::vector<std::string> entries) : Script(kCode), entries(std::move(entries)) {}

    int HandleScript() override;
    // Its own comparisons count from 1.
    static bool compareNum(int a, int b, int type) { return comparisonHolds(type - 1, a, b); }

    // By actor id: HP and MP. Forgotten with the scene data.
    inline static std::map<int, std::array<int, 2>> lastSeenStats;

private:
    static bool entryHolds(const std::string& entry);

    std::vector<std::string> entries;
};
