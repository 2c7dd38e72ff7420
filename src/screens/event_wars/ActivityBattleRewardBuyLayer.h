#pragma once

#include "screens/event_wars/ActivityBattleData.h"
#include "screens/welfare/OfferRewardBuyLayer.h"

// Sells the high track of the star-and-track event war: all that it brings, and a button with its price.
class ActivityBattleRewardBuyLayer : public OfferRewardBuyLayer {
public:
    static ActivityBattleRewardBuyLayer* create(const ActivityBattleData& event, std::function<void()> buy);
    const char* className() const override { return "ActivityBattleRewardBuyLayer"; }
};
