#pragma once

#include "screens/shops/ShoppingMallData.h"
#include "ui/kit/ListLayer.h"

// The offers of the mall's present tab, three in a row. A tile's button leads to the offer's
// pop-up, which reports to the mall.
class ShoppingMallTableView : public ListLayer {
public:
    static ShoppingMallTableView* create(MallGoods* goods, EventDelegate* opener) {
        return createRef<ShoppingMallTableView>(goods, opener);
    }
    ShoppingMallTableView() : ListLayer(false) {}
    const char* className() const override { return "ShoppingMallTableView"; }
    using YxLayer::init;
    virtual bool init(MallGoods* goods, EventDelegate* mall);

    // The goods stay the mall's. The same ones again keep their place.
    void updateTbvShow(MallGoods* goods);
    ShoppingMallData* getElemByIndex(int position) const;
    // The one whose button was tapped last.
    ShoppingMallData* getCurElemByIndex() const { return getElemByIndex(curIndex); }
    void clickBuyMenuByIndex(int position);
    // From the real-name form.
    void connectingCallBack(int answer) override;

private:
    int itemCount() const override { return goodsByIndex ? static_cast<int>(goodsByIndex->size()) : 0; }
    ListCell* makeCell() override;
    void openDetails();

    MallGoods* goodsByIndex = nullptr;
    Weak<EventDelegate> opener;
    int curIndex = 0;
};
