#pragma once

#include "core/YxLayer.h"
#include "screens/shops/ShoppingMallData.h"

class LotteryWheel;
class ShoppingMallTableView;
class TabBar;

// The mall: top-up packs, packages, silver for gold, chests and cards in tabs, under the
// player's VIP level. The wheel is a tab without a button, to which only links lead. The
// reply to "getShopTwo" opens it, and its offers stay those of that reply.
class ShoppingMallLayer : public YxLayer {
public:
    // A tab without offers gives way to the first that has some.
    static ShoppingMallLayer* create(Json::Value result, int tab) { return createRef<ShoppingMallLayer>(result, tab); }
    const char* className() const override { return "ShoppingMallLayer"; }
    using YxLayer::init;
    virtual bool init(Json::Value result, int tab);

    // Hears updateShow(1) when the mall closes after a purchase.
    void setActiveLayer(EventDelegate* opener) { activeLayer = opener; }
    void switchShow(int tab);
    int getCurTab() const { return curTab; }

    using YxLayer::updateRTDate;
    // From an offer's pop-up.
    void updateRTDate(int position, int choice) override;
    // From the payment flow.
    void RunFunction(int outcome) override;

private:
    void initShoppingData(const Json::Value& result);
    void initShowElem();
    void addTabs();
    void addVipArea();
    void addChestInfo();
    void showVipLevel();
    void updataVipInfoShow();
    void showWheel();
    void openCrystalShop();
    void buyGoldGoods(ShoppingMallData& goods);
    void openChest(const ShoppingMallData& chest, bool withTokens);
    void clickCloseBack();

    std::map<int, MallGoods> goodsMap; // by tab
    std::vector<int> buttonTabs;       // the tab of each button
    int curTab = 0;
    // Whose payment was started last: a slow one may end after the player has looked at others.
    ShoppingMallData* paidOffer = nullptr;
    bool hasBought = false; // for gold, too: tasks and activities count both
    Weak<EventDelegate> activeLayer;

    Sprite* bgSp = nullptr;
    TabBar* tabBar = nullptr;
    ShoppingMallTableView* shoppingTbv = nullptr;
    LotteryWheel* wheel = nullptr; // made when it is first shown
    Node* vipArea = nullptr;
    Node* chestInfo = nullptr;
    Sprite *vipExpBarSp = nullptr, *vipTextNumSp = nullptr, *vipTextNumSp2 = nullptr;
    Label *vipExpTextLab = nullptr, *exchangeNumLab = nullptr;
};
