#pragma once

#include "model/RewardTiers.h"

// Fills the panel of a game's layout that shows its three rewards.
void showRewardTiers(Node* panel, const std::vector<RewardTier>& tiers);
