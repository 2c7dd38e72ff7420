#pragma once

#include "core/YxLayer.h"

// What each bracket of the destiny boss's ranking is paid.
class YellowSkyRankRewardNode : public YxLayer {
public:
    static YellowSkyRankRewardNode* create() { return createRef<YellowSkyRankRewardNode>(); }
    const char* className() const override { return "YellowSkyRankRewardNode"; }
    bool init() override;

private:
    bool initElemShow();
    void loadDataToShow();
    void showReward(ListView* slots, const GroupMap& reward) const;

    ListView* brackets = nullptr;
    Widget* slot = nullptr;
};
