/*
 * Fills the hooks of DayRewardsNode for the funds and adds buying to them. The node keeps only
 * widgets and the countdown, while data() and shownFund() read the funds from the shared model.
 */
#pragma once

#include "screens/paid_events/DayRewardsNode.h"

class Countdown;
struct FundGiftData;
class TimeLimitedFundData;

// The activity hub's page of the funds: bought once for money, each pays day by day.
class TimeLimitedFundNode : public DayRewardsNode {
public:
    const char* className() const override { return "TimeLimitedFundNode"; }

    using DayRewardsNode::init;
    bool init() override;
    void RunFunction(int payOutcome) override;

private:
    std::vector<std::string> tabTitles() const override;
    std::vector<Reward> rewardsOf(int tab) const override;
    int* shownTab() const override;
    void showTabInfo() override;
    void claim(int row) override;

    static TimeLimitedFundData* data();
    // Null without loaded data or when curTab matches no fund.
    static const FundGiftData* shownFund();
    void updateBuyBtn(const FundGiftData& fund);
    void onClickBuyBtn();

    Widget* buyButton = nullptr;
    Text *buyText = nullptr, *titleText = nullptr;
    Countdown* countdown = nullptr;
};
