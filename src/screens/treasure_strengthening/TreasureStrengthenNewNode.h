#pragma once

#include "data/StrengthenOdds.h"
#include "screens/treasure_making/WorkshopPane.h"
#include "screens/treasure_strengthening/StrengthenParts.h"
#include "ui/kit/FigureFile.h"

class GoodsElemSprite;
class GoodsSelectElem;
class HumbleGoodsSprite;

// Strengthening as the workshop's menu opens it; StrengthenPane is that of the older page.
// An attempt wins a level, keeps the level, loses one or breaks the treasure. The odds of all
// four are shown, as the day, a lucky stone and the two protections make them. A broken
// treasure is offered for repair.
class TreasureStrengthenNewNode : public WorkshopPane {
public:
    enum StrengthenItem { SuccessUp, ProtectDown, ProtectBroken, CostCoin, CostStone };

    static TreasureStrengthenNewNode* create(WorkshopPage* page) {
        return createRef<TreasureStrengthenNewNode>(page, kStrengthenFunction);
    }
    const char* className() const override { return "TreasureStrengthenNewNode"; }
    TreasureStrengthenNewNode();
    ~TreasureStrengthenNewNode() override;

    void resetShow() override;
    void choose(const std::vector<std::string>& netIds) override;

private:
    struct ItemSlot {
        GoodsElemSprite* icon = nullptr;
        ImageView* frame = nullptr;
        Widget* toggleArea = nullptr;
        Text* name = nullptr;
        Text* count = nullptr;
        bool isOn = false;
    };
    struct CostRow {
        Node* row = nullptr;
        HumbleGoodsSprite* icon = nullptr;
        Text* amount = nullptr;
    };

    void placeLayout(Node* root) override { placeAtOrigin(root); }
    void initElemShow() override;
    void addItemSlot(StrengthenItem item, const char* holder);
    CostRow addCostRow(const char* name, const char* holder, const char* amount);
    void addEventButtons();

    void refreshShow() override;
    void resetElemShow();
    void showSuccessItem();
    void showProtection(StrengthenItem item);
    void showFigures();
    void updateCoinShow();
    void showStoneCost();
    void showItem(StrengthenItem item, int goodsId, const std::string& needed);
    void setUsableShow(bool usable);
    void setText(const char* name, const std::string& text);
    void setSelect(StrengthenItem item, bool on);

    void clickSuccessUpCallback();
    void clickSwitch(StrengthenItem item);
    void takePicks(int group, const TreasurePicks& picked) override; // group 0 is that of the lucky stones
    void SendNetRequest();
    void onHttpRequestCompleted(const std::string& netId, const Json::Value& result);

    // Null without a treasure, and at the limit of its star.
    const NetStrengthen* targetRow() const;
    // Goods id and amount; level 1's while there is no target.
    std::pair<int, int> priceOf(StrengthenItem item) const;

    const FigureFile shine{"huodong_gailvtisheng"};
    TreasureBoxSprite* slot = nullptr;
    Node* panel = nullptr;
    Node* maxMark = nullptr;
    Node* emptyMark = nullptr;
    Widget* eventMark = nullptr;
    Widget* strengthenButton = nullptr;
    GoodsSelectElem* ticketSlot = nullptr;
    std::array<ItemSlot, 3> items;
    CostRow silverRow, stoneRow;
    int successItem = 0; // goods id
};
