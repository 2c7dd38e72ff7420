// Placeholder
#include "battle/ai/BattleAI.h"

void BattleAI::GenerateMostGainRepel(BattleRepelData*) {
    mostGain = std::make_unique<ActionGain>();
    mostGain->pointIndex = ActionGain::kNothingFound;
}
