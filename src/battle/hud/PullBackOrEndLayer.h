#pragma once

#include "battle/hud/BattleQuestionBox.h"

// Asks whether to end the round or to retreat, and waits for one of its buttons. The battle
// itself asks with ShortcutFunctionLayer.
class PullBackOrEndLayer : public BattleQuestionBox {
public:
    // 0 and 1 confirm with their number, 2 tells nobody.
    enum Type { kEndRound = 3, kRetreat, kQuitGame };

    static PullBackOrEndLayer* create(EventDelegate* delegate, int confirmType);
    const char* className() const override { return "PullBackOrEndLayer"; }
    bool init(EventDelegate* opener, int type);

private:
    void initControl();
    void callbackCancel();
    void callbackConfirm();

    int confirmType = 0;
};
