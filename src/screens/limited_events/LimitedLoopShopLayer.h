#pragma once

#include "screens/limited_events/EventScreen.h"

// The month event's shop, which takes the event's coins. Each purchase goes through the buy pop-up, whose notice
// brings the list up to date.
class LimitedLoopShopLayer : public EventScreen {
public:
    static constexpr const char* kPurchased = "LIMITEDLOOP_SHOP_UPDATE";

    static LimitedLoopShopLayer* create() { return createRef<LimitedLoopShopLayer>(); }
    const char* className() const override { return "LimitedLoopShopLayer"; }
    ~LimitedLoopShopLayer() override;

    bool init() override;

    void loadDataToShopList();

private:
    bool initElemShow();
    void showAbout();
    void initShopList();
    void addCell(ListView* row, int index);
    void onClickBuyBtn(int index);

    ListView* shopList = nullptr;
    Widget *headModel = nullptr, *rowModel = nullptr, *cellModel = nullptr;
    std::map<int, Widget*> cells; // by the item's index
};
