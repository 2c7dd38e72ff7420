#pragma once

#include "data/TreasureRules.h"
#include "screens/treasure_making/WorkshopPane.h"

class GoodsSelectElem;

// Rolls the effects of a strengthened treasure anew, on either page. Locked rows keep theirs.
// The server holds the roll until the player saves it; dropping it needs no request.
class CastingPane : public WorkshopPane {
public:
    static CastingPane* create(WorkshopPage* page) { return createRef<CastingPane>(page, kCastingFunction); }
    ~CastingPane() override;
    const char* className() const override { return "CastingPane"; }

    void clickConfirm() override;
    // Shows a roll, strengthen level to effect, beside the old effects and asks which to keep.
    void updateNewCastingEffect(const std::map<int, int>& castingEffectMap);
    // The answer to that.
    void childCallBack(Json::Value message, Node* child) override;
    using WorkshopPane::childCallBack;

private:
    struct Row {
        Sprite* closedMark = nullptr;
        Label* effect = nullptr;
        PictureButton* lock = nullptr;
        Label* newEffect = nullptr;
    };

    void initElemShow() override;
    void addRow(Node* panel, int row);
    void addCosts(float top);

    void refreshShow() override;
    void showEffects();
    void showLocks();
    void updateSilverShow();
    void clickCastingLockMenu(int row);
    void resetNewCastingEffect();

    void sendCasting();
    void onCast(const Json::Value& result);
    void saveCasting();
    void onSaved(const std::string& netId, const Json::Value& result);

    TreasureBoxSprite* slot = nullptr;
    std::array<Row, kCastingRows> rows;
    Label* lockCountLabel = nullptr;
    Label* stoneLabel = nullptr;
    Label* silverLabel = nullptr;
    Label* goldLabel = nullptr;
    GoodsSelectElem* castingTicketElem = nullptr; // the transform page's alone
    Weak<Node> openChoice;
    std::set<int> lockedRows; // from 0
};
