#pragma once

#include "core/YxLayer.h"
#include "screens/shops/CurrencyShops.h"

class AllShopTableView;
class PictureButton;
class TitleShowSprite;

// What the screens of the currency shops share: the balance, the goods of the shop on show, and a pane
// in which the player buys the selected goods.
class CurrencyShopLayer : public YxLayer {
public:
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

protected:
    // What the player is asked to confirm. The day shop may be stocked anew meanwhile.
    struct Order {
        int64_t totalPrice() const { return int64_t{count} * goods.iConsume; }

        int shopType = kDayShop;
        AllShopGoodsData goods;
        int count = 0;
    };

    // --- building ---------------------------------------------------------
    struct Room {
        Sprite* ground;
        Sprite* pane; // at the right
        TitleShowSprite* title;
    };
    Room addRoom();
    Sprite* addCoinBox(Node* strip, float y);
    void addGoodsPane(Node* pane);
    void addGoodsTable(Node* panel, float height = 379);

    // Its goods are in goodsMap.
    void showGoods(int type);
    void showBalance();

    virtual NetForm purchaseForm(const Order& order) const;
    virtual void takePurchase(const Order& order, const Json::Value& result);

    int shopType = kDayShop;
    std::map<int, ShopGoodsList> goodsMap;     // by shop type
    const char* currencyName = "xiaohaokucun"; // of what the player has too little
    const char* limitName = "kucun";
    bool tellsOwned = false; // and not how much of the limit is bought
    Sprite* coinIcon = nullptr;

private:
    void addDetails(Node* pane);
    void addQuantity(Node* pane);

    // --- the selected goods -----------------------------------------------
    const AllShopGoodsData* selectedGoods() const; // null in an empty shop
    Order currentOrder() const;
    void showStock(const AllShopGoodsData& goods);
    void setBuyCount(int count);
    void showBuyButtons();
    void openSelectedGoods() const;
    void callBackBuy();

    int selectedIndex = 0;
    int buyCount = 0;
    Order pendingOrder;

    Label* balanceLabel = nullptr;
    AllShopTableView* goodsTable = nullptr;
    Node* goodsPane = nullptr; // all that tells of the selected goods
    Sprite* goodsIcon = nullptr;
    Label* nameLabel = nullptr;
    Label* kindLabel = nullptr;
    Label* limitLabel = nullptr;
    Label* ownedLabel = nullptr;
    Label* periodLabel = nullptr;
    Label* packLabel = nullptr;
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
