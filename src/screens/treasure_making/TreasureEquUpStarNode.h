#pragma once

#include "model/HistoryGoods.h"
#include "screens/treasure_making/WorkshopPane.h"

// Turns a treasure of the highest level into the next of its line, for two kinds of goods.
class TreasureEquUpStarNode : public WorkshopPane {
public:
    static TreasureEquUpStarNode* create(WorkshopPage* page) {
        return createRef<TreasureEquUpStarNode>(page, kUpStarFunction);
    }
    const char* className() const override { return "TreasureEquUpStarNode"; }

    void resetShow() override;
    // One below its highest level is passed over; one without a price empties the pane.
    void choose(const std::vector<std::string>& netIds) override;
    // The player agrees to send the material.
    void callBackConfirm() override { sendRequest(); }

private:
    void initElemShow() override;
    void refreshShow() override;
    void reloadXh();
    void reloadEuqAttr();
    void askToStarUp();
    void sendRequest();
    void onHttpRequestCompleted(const std::string& netId, const EquUpStarConsumeData& cost, const Json::Value& result);

    TreasureBoxSprite* sourceBox = nullptr;
    TreasureBoxSprite* targetBox = nullptr;
    Widget* upStarButton = nullptr;
    HistoryGoods successor; // targetBox points here
};
