#pragma once

#include "screens/activity_hub/ActiveElemData.h"

// Sells the pass of a bounty: all rewards that it adds, and a button with its price.
class OfferRewardBuyLayer : public YxLayer {
public:
    static OfferRewardBuyLayer* create(const std::vector<ActiveElemGoodsData>& tiers, std::function<void()> buy) {
        return createRef<OfferRewardBuyLayer>(tiers, std::move(buy));
    }
    const char* className() const override { return "OfferRewardBuyLayer"; }

    using YxLayer::init;
    bool init(const std::vector<ActiveElemGoodsData>& tiers, std::function<void()> buy);
    // The same for any pass: what it brings in all, goods id to count, and its product.
    bool init(const std::map<int, int>& totals, const std::string& payName, std::function<void()> buy);

private:
    static void addRewards(Node* panel, const std::map<int, int>& totals);
};

// Explains a bounty with a picture, by the activity's "specialType".
class OfferRewardTipsLayer : public YxLayer {
public:
    static OfferRewardTipsLayer* create(int picture) { return createRef<OfferRewardTipsLayer>(picture); }
    const char* className() const override { return "OfferRewardTipsLayer"; }

    using YxLayer::init;
    bool init(int picture);
};
