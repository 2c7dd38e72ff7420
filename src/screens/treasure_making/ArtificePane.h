#pragma once

#include "model/HistoryGoods.h"
#include "screens/treasure_making/PriceButton.h"
#include "screens/treasure_making/WorkshopPane.h"

class GoodsInfoCard;

// Refines a peak treasure to its next rank, on either page. It stays the same instance, with
// all that it has gained, in the bag or on its wearer.
class ArtificePane : public WorkshopPane {
public:
    static ArtificePane* create(WorkshopPage* page) { return createRef<ArtificePane>(page, kArtificeFunction); }
    const char* className() const override { return "ArtificePane"; }

    void clickConfirm() override;

private:
    void initElemShow() override;
    void addSlots(float y);
    void addCards(float top);
    void refreshShow() override;

    void offerShop();
    void sendArtifice();
    void onRefined(const std::string& netId, const Json::Value& result);

    TreasureBoxSprite* beforeSlot = nullptr;
    TreasureBoxSprite* afterSlot = nullptr;
    GoodsInfoCard* beforeCard = nullptr;
    GoodsInfoCard* afterCard = nullptr;
    Sprite* emptyHint = nullptr;
    Sprite* lastRankHint = nullptr;
    Node* arrow = nullptr;
    PriceButton price;
    HistoryGoods preview;
    int stonesNeeded = 0; // 0 while nothing can be refined
};
