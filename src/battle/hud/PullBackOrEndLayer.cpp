/*
 * Puts a question with a cancel and a confirm button on a panel and passes the answer to the
 * opener. init stores the opener and the type before initControl, which picks the wording by type.
 * Both callbacks answer through closeWith, and the type decides which of the opener's methods is
 * called.
 */
#include "battle/hud/PullBackOrEndLayer.h"

#include "core/Host.h"

PullBackOrEndLayer* PullBackOrEndLayer::create(EventDelegate* delegate, int confirmType) {
    return createRef<PullBackOrEndLayer>(delegate, confirmType);
}

bool PullBackOrEndLayer::init(EventDelegate* opener, int type) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    confirmType = type;
    initControl();
    return true;
}

void PullBackOrEndLayer::initControl() {
    addPanel(kDialogVeil);
    if (confirmType == kEndRound)
        addQuestion(kEndRoundTitle, "qingquerenjieshuhuihe");
    else
        addQuestion(kRetreatTitle, "zhendeyaochetuima");
    addAnswer(kLeft, {.caption = LL("quxiao"), .text = {.size = 20}, .press = Press::none},
              [this] { callbackCancel(); });
    addAnswer(kRight, {.caption = LL("queding"), .text = {.size = 20}, .press = Press::none, .sound = kSilent},
              [this] { callbackConfirm(); });
}

void PullBackOrEndLayer::callbackCancel() {
    closeWith([this](EventDelegate& opener) {
        // Only the question about the round reports a cancel; the other types just close.
        if (confirmType == kEndRound) opener.RunFunction(0);
    });
}

void PullBackOrEndLayer::callbackConfirm() {
    if (confirmType == kQuitGame) ChessExit();
    // The round's end answers by RunFunction, retreat and the types 0 and 1 by updateRTDate; no
    // other type matches a branch.
    closeWith([this](EventDelegate& opener) {
        if (confirmType == 0 || confirmType == 1) opener.updateRTDate(1, confirmType);
        if (confirmType == kEndRound) opener.RunFunction(1);
        if (confirmType == kRetreat) opener.updateRTDate(1);
    });
}
