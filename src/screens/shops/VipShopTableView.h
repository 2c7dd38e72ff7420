#pragma once

#include "screens/shops/VipShopElemData.h"
#include "ui/kit/ListLayer.h"

// The VIP shop's offers, three in a row. A tile's button leads to the offer's pop-up, which
// reports to the shop.
class VipShopTableView : public ListLayer {
public:
    static VipShopTableView* create(const VipGoods* goods, EventDelegate* delegate) {
        return createRef<VipShopTableView>(goods, delegate);
    }
    VipShopTableView() : ListLayer(false) {}
    const char* className() const override { return "VipShopTableView"; }
    using YxLayer::init;
    virtual bool init(const VipGoods* goods, EventDelegate* shop);

    // The goods stay the shop's.
    void updateTbvShow(const VipGoods* goods);
    const VipShopElemData* getElemByIndex(int index) const;
    void clickBuyMenuByIndex(int index);
    // From the real-name form.
    void connectingCallBack(int status) override;

private:
    int itemCount() const override { return goodsList ? static_cast<int>(goodsList->size()) : 0; }
    ListCell* makeCell() override;
    void openDetails();

    Weak<EventDelegate> delegate;
    const VipGoods* goodsList = nullptr;
    int buyIndex = 0;
};
