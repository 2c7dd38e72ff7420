#pragma once

#include "screens/shops/CurrencyShopLayer.h"

class Countdown;
class TitleShowSprite;

// The one screen of all currency shops, with tabs for those that the player may visit. It keeps the
// goods of every shop that he has looked into until it closes.
class AllShopLayer : public CurrencyShopLayer {
public:
    // result: that of the shop's get function.
    static AllShopLayer* create(Json::Value result, int shopType) { return createRef<AllShopLayer>(result, shopType); }
    static AllShopLayer* create(int shopType) { return create(Json::Value(), shopType); }
    const char* className() const override { return "AllShopLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result, int shopType);

private:
    // --- building ---------------------------------------------------------
    void initShowElem();
    void addTabs(Node* strip);
    void addRefreshArea(Node* strip, float y);

    // --- the shops --------------------------------------------------------
    void initLocalData();
    void loadShopData(int type, const Json::Value& result);
    void updateMenuListShow();
    void callBackChoose(int slot);
    void callBackMenuUpDown(int pages);
    void visit(int type);
    void fetchShop(int type);
    void showShop(int type);
    void showShopFrame();
    void runDayTimer(int seconds);
    void dayEnded();
    bool canRefresh() const;
    void askToRefresh();

    // --- requests ---------------------------------------------------------
    void requestShop(int type);
    void requestRefresh();
    void takePurchase(const Order& order, const Json::Value& result) override;

    std::vector<AllShopListData> shopList;
    int menuPage = 0;
    int lastMenuPage = 0;
    int dayRefreshCount = 0;       // that are left today
    std::vector<int> refreshCosts; // by that count

    TitleShowSprite* titleBar = nullptr;
    std::array<PictureButton*, kShopsOnPage> tabs{};
    Label* guildNote = nullptr;
    Node* refreshArea = nullptr;
    Label* refreshesLabel = nullptr;
    Countdown* dayTimer = nullptr;
    PictureButton* refreshButton = nullptr;
};
