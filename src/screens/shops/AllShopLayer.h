#pragma once

#include "core/YxLayer.h"
#include "screens/shops/CurrencyShops.h"

class AllShopTableView;
class Countdown;
class PictureButton;
class TitleShowSprite;

// The one screen of all currency shops: tabs for those that the player may visit, the goods
// of the one on show, and a pane in which he buys the selected goods. It keeps the goods of
// every shop that he has looked into until it closes.
class AllShopLayer : public YxLayer {
public:
    // result: that of the shop's get function.
    static AllShopLayer* create(Json::Value result, int shopType) { return createRef<AllShopLayer>(result, shopType); }
    static AllShopLayer* create(int shopType) { return create(Json::Value(), shopType); }
    const char* className() const override { return "AllShopLayer"; }

    using YxLayer::init;
    bool init(const Json::Value& result, int shopType);
    void onEnter() override;
    void onExit() override;

    // The grid has selected these goods.
    void updateShow(int goodsId, int index) override;
    // A balance has changed.
    void updateMoneyShow(std::string key) override;
    // The confirmation asks what to show, and tells that the player agrees.
    void SetPopLayerElement(Sprite* background) override;
    void SetAllLayerElement(Sprite* panel) { SetPopLayerElement(panel); }
    void RunFunction(int) override;

    int getShopType() const { return shopType; }
    const ShopGoodsList& getGoods() const { return goodsMap.at(shopType); }

private:
    // What the player is asked to confirm. The day shop may be stocked anew meanwhile.
    struct Order {
        int64_t totalPrice() const { return int64_t{count} * goods.iConsume; }

        int shopType = kDayShop;
        AllShopGoodsData goods;
        int count = 0;
    };

    // --- building ---------------------------------------------------------
    void initShowElem();
    void addTabs(Node* strip);
    void addCoinBox(Node* strip, float y);
    void addRefreshArea(Node* strip, float y);
    void addDetails(Node* pane);
    void addQuantity(Node* pane);

    // --- the shops --------------------------------------------------------
    void initLocalData();
    void loadShopData(int type, const Json::Value& result);
    void updateMenuListShow();
    void callBackChoose(int slot);
    void callBackMenuUpDown(int pages);
    void visit(int type);
    void showShop(int type);
    void showShopFrame();
    void runDayTimer(int seconds);
    void dayEnded();
    bool canRefresh() const;
    void askToRefresh();

    // --- the selected goods -----------------------------------------------
    const AllShopGoodsData* selectedGoods() const; // null in an empty shop
    Order currentOrder() const;
    void showStock(const AllShopGoodsData& goods);
    void showBalance();
    void setBuyCount(int count);
    void showBuyButtons();
    void openSelectedGoods() const;
    void callBackBuy();

    // --- requests ---------------------------------------------------------
    void requestShop(int type);
    void requestRefresh();
    void takePurchase(const Order& order, const Json::Value& result);

    int shopType = kDayShop;
    std::map<int, ShopGoodsList> goodsMap; // by shop type
    std::vector<AllShopListData> shopList;
    int menuPage = 0;
    int lastMenuPage = 0;
    int dayRefreshCount = 0;       // that are left today
    std::vector<int> refreshCosts; // by that count
    int selectedIndex = 0;
    int buyCount = 0;
    Order pendingOrder;

    TitleShowSprite* titleBar = nullptr;
    std::array<PictureButton*, kShopsOnPage> tabs{};
    Sprite* coinIcon = nullptr;
    Label* balanceLabel = nullptr;
    Label* guildNote = nullptr;
    Node* refreshArea = nullptr;
    Label* refreshesLabel = nullptr;
    Countdown* dayTimer = nullptr;
    PictureButton* refreshButton = nullptr;
    AllShopTableView* goodsTable = nullptr;

    Node* goodsPane = nullptr; // all that tells of the selected goods
    Sprite* goodsIcon = nullptr;
    Label* nameLabel = nullptr;
    Label* kindLabel = nullptr;
    Label* limitLabel = nullptr;
    Label* ownedLabel = nullptr;
    Label* periodLabel = nullptr;
    Label* infoLabel = nullptr;
    Label* countLabel = nullptr;
    Label* mostLabel = nullptr;
    Label* totalLabel = nullptr;
    Slider* countSlider = nullptr;
    PictureButton* plusButton = nullptr;
    PictureButton* minusButton = nullptr;
    PictureButton* buyButton = nullptr;
    Sprite* priceIcon = nullptr;
};
