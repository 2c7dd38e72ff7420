#pragma once

#include "screens/activity_hub/ActiveElemData.h"
#include "screens/shops/MallOffers.h"

// Asks how many of an offer of the discount shop the player buys, as far as its limit goes.
class DiscountShopBuyLayer : public OfferPopUp {
public:
    using Confirmed = std::function<void(int count)>;

    // bought: how many he has had already.
    static DiscountShopBuyLayer* create(const ActiveElemGoodsData& offer, int bought, Confirmed confirmed) {
        return createRef<DiscountShopBuyLayer>(offer, bought, std::move(confirmed));
    }
    const char* className() const override { return "DiscountShopBuyLayer"; }
    using YxLayer::init;
    bool init(const ActiveElemGoodsData& offer, int bought, const Confirmed& confirmed);

private:
    void choose(int wanted);

    ActiveGoods cost; // of one
    int count = 1;
    int most = 1;
    Label* countLabel = nullptr;
    PriceButton buyButton{};
};
