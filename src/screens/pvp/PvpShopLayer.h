#pragma once

#include "screens/shops/CurrencyShopLayer.h"

// The older screen of the currency shops: one shop without tabs, whose day shop buys goods by their ids.
// Nothing in the game opens it.
class PvpShopLayer : public CurrencyShopLayer {
public:
    enum Kind { kArena, kCountry, kDaily, kGlorious };

    // result: that of the shop's get function; the country's shop needs none.
    static PvpShopLayer* create(Json::Value result, int kind) { return createRef<PvpShopLayer>(result, kind); }
    static PvpShopLayer* create(int kind) { return create(Json::Value(), kind); }
    const char* className() const override { return "PvpShopLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result, int kind);

private:
    void loadPvpShopData(const Json::Value& result);
    void loadDailyShop(const Json::Value& result);
    void initShowElem();
    void addRefreshArea(Node* strip);
    void showRefreshes();
    void askToRefresh();
    void showDailyShop(const Json::Value& result);

    NetForm purchaseForm(const Order& order) const override;
    void takePurchase(const Order& order, const Json::Value& result) override;

    bool canRefresh() const { return refreshesUsed < std::ssize(refreshPrices); }

    // The day shop's.
    std::string lastTime; // tells the server which stock he has seen
    int refreshesUsed = 0;
    std::vector<int> refreshPrices; // of today's refreshes in their order
    Label* refreshesLabel = nullptr;
    Label* priceLabel = nullptr;
    PictureButton* refreshButton = nullptr;
};
