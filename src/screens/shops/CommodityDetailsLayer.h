#pragma once

#include "screens/shops/MallOffers.h"

struct ShoppingMallData;

// Shows one offer of the mall before it is bought. The opener hears updateRTDate(the
// record's id, an OfferChoice) and does the buying; the record may be gone right after `create`.
class CommodityDetailsLayer : public OfferPopUp {
public:
    static CommodityDetailsLayer* create(const ShoppingMallData* goods, EventDelegate* delegate) {
        return createRef<CommodityDetailsLayer>(goods, delegate);
    }
    const char* className() const override { return "CommodityDetailsLayer"; }
    using YxLayer::init;
    bool init(const ShoppingMallData* goods, EventDelegate* opener);

private:
    void addGoodsPicture(const ShoppingMallData& goods);
    void addContents(const std::map<int, int>& contents);
    void addContent(int goodsId, int count, const Vec2& place);
};
