#pragma once

#include "screens/paid_events/DayRewardsNode.h"

class Countdown;
class TimeLimitedContinuousChargeData;

// The activity hub's page of the continuous top-up: for each daily amount, a reward for every day on which the
// player has paid it.
class TimeLimitedContinuousChargeNode : public DayRewardsNode {
public:
    const char* className() const override { return "TimeLimitedContinuousChargeNode"; }

    using DayRewardsNode::init;
    bool init() override;
    void refresh(ActiveElemData& entry, const HubState& state) override;

private:
    std::vector<std::string> tabTitles() const override;
    std::vector<Reward> rewardsOf(int tab) const override;
    int* shownTab() const override;
    void topUp() override;
    void claim(int row) override;
    void showRowText(Text* text, const std::string& content) const override;

    static TimeLimitedContinuousChargeData* data();

    Text* infoText = nullptr;
    Countdown* countdown = nullptr;
};
