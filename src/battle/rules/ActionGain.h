// Placeholder
#pragma once

#include "battle/rules/ActionSingleGain.h"
#include "core/DList.h"

class SkillAttr;

// One action of a general, with what came of it.
class ActionGain {
public:
    int selfHpLoss = 0;
    int mpCost = 0;
    SkillAttr* skill = nullptr; // null for weapons and items
    DList<ActionSingleGain> singleGains{true};
};
