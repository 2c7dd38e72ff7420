#pragma once

#include "screens/treasure_making/WorkshopPane.h"

// Rolls a treasure's random attribute anew, on either page. The server throws a lower roll away.
class WashPane : public WorkshopPane {
public:
    static WashPane* create(WorkshopPage* page) { return createRef<WashPane>(page, kWashFunction); }
    const char* className() const override { return "WashPane"; }

    void clickConfirm() override;
    // Above 0: a roll was kept, and this was the total before. Below 0: minus the roll that was too low.
    void updateWPElemShow(int change);

private:
    void initElemShow() override;
    // Answers its number.
    Label* addColumn(const char* headingKey, const char* numberName, const Vec2& topLeft);
    void addWashButton();
    void refreshShow() override { updateWPElemShow(0); }
    void hideRoll();

    void sendWash();
    void onWashed(const std::string& netId, const Json::Value& result);

    TreasureBoxSprite* slot = nullptr;
    Label* currentLabel = nullptr;
    Label* rollLabel = nullptr;
    Vec2 rollPlace;
    int costGoods = 0, costAmount = 0;
};
