#pragma once

#include "screens/shops/MallOffers.h"

struct VipShopElemData;

// Shows one offer of the VIP shop before it is bought. A tap on the panel closes it.
class VipShopDetailLayer : public OfferPopUp {
public:
    static VipShopDetailLayer* create(const VipShopElemData* record, EventDelegate* delegate) {
        return createRef<VipShopDetailLayer>(record, delegate);
    }
    const char* className() const override { return "VipShopDetailLayer"; }
    using YxLayer::init;
    bool init(const VipShopElemData* record, EventDelegate* opener);

    bool onTouchBegan(Touch* touch, Event*) override;
    void onTouchEnded(Touch*, Event*) override;

private:
    bool touchInside = false;
};

// The ground of an offer, in the list and in the pop-up.
Sprite* addVipTile(Node* parent, const Vec2& place, const Vec2& anchor = kAtCentre);
