// Placeholder
#include "battle/rules/Resolution.h"

#include "battle/rules/ActionGain.h"
#include "battle/rules/ActionMarks.h"

// The forecast stands as the result, and whatever can land does.
void resolveAction(HistoryActor& actor, ActionGain& action, ActionMarks& marks) {
    for (const auto& entry : action.singleGains)
        if (entry->probability > 0) entry->probability = 100;
    ActionSingleGain& own = action.singleGains.addFor(&actor);
    own.gain_hp = std::exchange(action.gain_hp, 0);
    own.probability = 100;
    own.isExtraGain = 1;
    action.gain_mp -= action.mpCost;
    marks.actionType = marks.skillActionType = 0;
}
