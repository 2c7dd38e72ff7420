#pragma once

#include "data/StrengthenOdds.h"
#include "screens/treasure_making/WorkshopPane.h"

class HumbleGoodsSprite;

// Strengthening on the older page, which only links lead to; the workshop's menu opens
// TreasureStrengthenNewNode. An attempt succeeds or fails; from level 6 on quench
// stones keep a failure from costing a level, or a ticket makes it certain.
class StrengthenPane : public WorkshopPane {
public:
    static StrengthenPane* create(WorkshopPage* page) {
        return createRef<StrengthenPane>(page, kOldStrengthenFunction);
    }
    const char* className() const override { return "StrengthenPane"; }

    // The picture of a mark, 0 to 4; 0 for none. Every five levels fill them with the next one.
    static int markPicture(int level, int mark);

    void chooseChild(int child) override;
    void clickConfirm() override;

private:
    struct CostIcon {
        HumbleGoodsSprite* icon = nullptr;
        Label* count = nullptr;
    };
    struct AidRow {
        Node* node = nullptr;
        Label* count = nullptr;
        PictureButton* toggle = nullptr;
        Sprite* check = nullptr;
    };

    void initElemShow() override;
    void addTreasurePanel(float top);
    // Answers the label of its figure.
    Label* addBonusColumn(const char* heading, const Vec2& topLeft);
    CostIcon addCost(Node* panel, float x, int goodsId, const char* countName);
    AidRow addAidRow(OlderAid offered, float x, const char* text, const char* toggleName);

    void refreshShow() override;
    void showLevel(const HistoryGoods* treasure);
    void showCosts(const HistoryGoods* treasure);
    bool showCostIcon(const CostIcon& cost, int goodsId, int needed);
    void showAids();
    void setAid(OlderAid wanted);

    void SendNetRequest();
    void onHttpRequestCompleted(const std::string& netId, const Json::Value& result);

    int curStrengLevel = 0;
    const NetStrengthen* nextRow = nullptr; // null without a treasure, and at the table's end
    bool strengMaterialsEnough = false;
    OlderAid aid = kNoAid;

    TreasureBoxSprite* slot = nullptr;
    Label* rateLabel = nullptr;
    Label* levelLabel = nullptr;
    std::array<Sprite*, 5> marks{};
    Label* bonusNow = nullptr;
    Label* bonusNext = nullptr;
    CostIcon stoneCost, silverCost, otherCost;
    AidRow quenchRow, ticketRow;
};
