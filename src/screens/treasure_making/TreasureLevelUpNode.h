#pragma once

#include "model/TreasureExp.h"
#include "screens/treasure_making/WorkshopPane.h"

class ExpItemElem;
class ExpItemTableView;
class GoodsSelectElem;

// Raises a treasure's level by feeding it experience items and other treasures. It previews
// what the chosen materials bring and cost; the server's reply says what came of it.
class TreasureLevelUpNode : public WorkshopPane {
public:
    static TreasureLevelUpNode* create(WorkshopPage* page) {
        return createRef<TreasureLevelUpNode>(page, kLevelUpFunction);
    }
    const char* className() const override { return "TreasureLevelUpNode"; }
    TreasureLevelUpNode();
    ~TreasureLevelUpNode() override;

    // Adds spare treasures to the choice until the chosen one would be full.
    void autoChoose();
    // The player agrees to send the material.
    void callBackConfirm() override { SendNetLevelUpRequest(); }

private:
    // What a request was about.
    struct Order {
        std::string target;
        std::map<int, int> expItems; // goods id to count
        std::vector<std::string> treasures;
    };

    void initElemShow() override;
    void refreshShow() override { refreshLevelUpInfo(); }
    void bindLayout();

    // --- the choice -------------------------------------------------------
    void refreshLevelUpInfo();
    void refreshLevelUpGoodList();
    void resetExpItemList();
    void canChoose(ExpItemElem* elem);
    void expItemCanChoose(const ExpItemElem* elem);
    TreasureFeed chosenFeed() const;

    // --- the preview ------------------------------------------------------
    void refreshAddExpEvent();
    void refreshCost();
    void refreshStr();
    void refreshAttribute();
    void refreshSlider();

    // --- the request ------------------------------------------------------
    std::vector<std::string> fedTreasures() const;
    void askToLevelUp();
    void SendNetLevelUpRequest();
    void onHttpRequestLevelUpCompleted(const Order& order, const Json::Value& result);

    TreasureExp current; // of the chosen treasure
    FeedOutcome preview;

    TreasureBoxSprite* slot = nullptr;
    ExpItemTableView* elemTable = nullptr;
    GoodsSelectElem* ticketElem = nullptr;
    Widget* infoPanel = nullptr;
    Text* hintLabel = nullptr;
    Node* nowBar = nullptr;
    Node* laterBar = nullptr;
    Text* levelLabel = nullptr;
    Text* maxLevelLabel = nullptr;
    Text* expTitleLabel = nullptr;
    Text* expLabel = nullptr;
    Node* curAttribute = nullptr;
    Node* laterAttribute = nullptr;
    Text* chooseNumLabel = nullptr;
    Text* costLabel = nullptr;
    Widget* confirmButton = nullptr;
    Widget* autoChooseButton = nullptr;
};
