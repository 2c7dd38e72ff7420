#pragma once

#include "core/YxNode.h"
#include "screens/shops/TileRows.h"

// One ware of the treasure hunt's catalogue.
struct FashionWare {
    int id = 0;
    int goodsId = 0;
    int currency = 0; // a goods id
    int price = 0;
    bool isSoldOut = false;
};

// The wares of one tab of a "getCrystalShop" result whose own or whose general's name holds
// the searched text. Those for sale come first, in their order.
std::vector<FashionWare> getShopList(const Json::Value& shopData, int tab, const std::string& searched);

// The treasure hunt's shop of outfits, in three tabs and with a search. Its place is its middle.
class FashionShopPage : public YxNode {
public:
    const char* className() const override { return "FashionShopPage"; }
    bool init() override;

    // Asks for the catalogue anew.
    void show();
    void hide();
    void shopSwitch(int tab);

    // The price is agreed to.
    void popLayerCallBack(int, int) override { sendNetRequest(buyId); }

private:
    static constexpr int kTabs = 3;

    void addSearchBox();
    void editBoxReturn();
    void showReloadList();
    void showPrice(Node* cell, const FashionWare& ware);
    void showWare(Node* cell, int goodsId);
    void showMyCnt();

    void askForCatalogue();
    void sendNetRequest(int id);

    TileRows rows{.step = 251.6f};
    std::array<Button*, kTabs> tabButtons{};
    EditBox* searchBox = nullptr;
    Json::Value shopData;
    int curShopTab = 0;
    int buyId = 0; // whose purchase is being confirmed
};
