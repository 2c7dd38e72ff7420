#pragma once

#include "screens/welfare/BountyPanel.h"

// The bounty in its older form: the tiers alone, below the activity's text. The hub shows
// NewBattleActivityLayer in its place.
class OfferRewardWelfareLayer : public BountyPanel {
public:
    const char* className() const override { return "OfferRewardWelfareLayer"; }
    bool init() override;

private:
    void updateShow() override;
    int itemCount() const override { return entry ? static_cast<int>(entry->rows.size()) : 0; }
    ListCell* makeCell() override;

    Label* titleLab = nullptr;
};
