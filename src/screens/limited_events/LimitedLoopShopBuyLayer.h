#pragma once

#include "core/YxLayer.h"

// Buys the selected goods of the month event's shop as often as the player says.
class LimitedLoopShopBuyLayer : public YxLayer {
public:
    static LimitedLoopShopBuyLayer* create() { return createRef<LimitedLoopShopBuyLayer>(); }
    const char* className() const override { return "LimitedLoopShopBuyLayer"; }
    bool init() override;

    void onClickMinus() { changeNum(-1); }
    void onClickAdd() { changeNum(1); }
    void sendBuyRequest();

private:
    bool initElemShow();
    void loadDataToShow();
    void changeNum(int step);
    void updateBuyNum();
    void updateConsumeNum();
    void onHttpRequestBuyCompleted(const Json::Value& result);

    Node* bg = nullptr;
    Text *numText = nullptr, *priceText = nullptr;
    Widget* buyButton = nullptr;
};
