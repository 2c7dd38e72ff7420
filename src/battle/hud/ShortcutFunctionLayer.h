#pragma once

#include "battle/hud/BattleQuestionBox.h"

// The battle's confirmations, and the notice that a reply was tampered with. A touch beside
// the panel counts as the left button.
class ShortcutFunctionLayer : public BattleQuestionBox {
public:
    // How the opener hears the right and the left button:
    enum Kind {
        kLevy,           // updateRTDate(1, kind), updateRTDate(0, kind)
        kLevyWithNotice, // the same
        kSweep,          // only the left one, the same
        kEndRound,       // RunFunction(1), RunFunction(0)
        kRetreat,        // updateRTDate(1), nothing
        kInvalidData,    // only the right one, which ends the game
        kLeaveBattle,    // updateRTDate(1), updateRTDate(2)
    };

    // count: how many levies the right button offers.
    static ShortcutFunctionLayer* create(EventDelegate* delegate, int kind, int count, int reserved);
    const char* className() const override { return "ShortcutFunctionLayer"; }
    bool init(EventDelegate* opener, int boxKind, int count, int reserved);

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;

private:
    void addOffer(int count);
    void addConfirmation(const char* titlePicture, const char* key);
    void addInvalidDataNotice();
    PictureButton* addOfferButton(Side side, const std::string& caption);
    PictureButton* addConfirmButton();
    void ScaleToBg();
    void ClickRightMenu();
    void clickCancleMenu();

    int kind = 0;
    bool touchOutside = false;
};
