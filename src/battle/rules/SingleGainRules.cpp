// Placeholder
#include "battle/rules/SingleGainRules.h"

#include "battle/rules/ActionSingleGain.h"

namespace {

// Sets the target and leaves the other fields as the entry's constructor made them. The caller
// owns the result, and hitActor stays a plain pointer to the general.
std::unique_ptr<ActionSingleGain> entryFor(HistoryActor* target) {
    auto entry = std::make_unique<ActionSingleGain>();
    entry->hitActor = target;
    return entry;
}

} // namespace

// Reads neither the attacker nor the candidate, and draws no dice.
std::unique_ptr<ActionSingleGain> CalcAttackSingleGain(HistoryActor*, HistoryActor* target, ActionGain*, bool, int, int,
                                                       const ActionMarks&) {
    return entryFor(target);
}

std::unique_ptr<ActionSingleGain> CalcSkillSingleGain(HistoryActor*, HistoryActor* target, SkillAttr*, ActionGain*,
                                                      bool, const ActionMarks&) {
    return entryFor(target);
}

std::unique_ptr<ActionSingleGain> CalcBossSkillSingleGain(HistoryActor*, HistoryActor* target, SkillAttr*, ActionGain*,
                                                          const ActionMarks&) {
    return entryFor(target);
}

// Leaves the entry and the candidate as they are, whoever acts and whether or not there is a
// skill.
void SetBattleStateEffect(HistoryActor*, HistoryActor*, ActionSingleGain*, ActionGain*, SkillAttr*) {}
