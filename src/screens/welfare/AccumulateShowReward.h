#pragma once

#include "core/YxLayer.h"

// Lists what a box holds, above one button that closes it. Where the box can be claimed, the
// button also tells the opener, who sends the claim.
class AccumulateShowReward : public YxLayer {
public:
    // The notification of the claim; its object is the pop-up.
    static constexpr const char* kClaimed = "GET_ITEMS_VIEW_TOUCH_EVENT";

    // goods: id to count. claimLocked: the button is grey and only closes.
    static AccumulateShowReward* create(std::map<int, int> goods, bool claimMode, bool claimLocked) {
        return createRef<AccumulateShowReward>(goods, claimMode, claimLocked);
    }
    const char* className() const override { return "AccumulateShowReward"; }
    using YxLayer::init;
    bool init(const std::map<int, int>& goods, bool claims, bool locked);

private:
    void addList(const std::map<int, int>& goods);
    void addCloseButton();
    void clickButton();

    Sprite* panelSp = nullptr;
    bool claimMode = false;
    bool claimLocked = false;
};
