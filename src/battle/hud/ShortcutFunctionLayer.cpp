/*
 * Asks one question in a panel, chosen by kind, and reports the answer to the opener through
 * closeWith. init stores the opener and the kind before anything is built, as the veil, the
 * buttons and both answer methods depend on them. The buttons end in ClickRightMenu or
 * clickCancleMenu, where the kind again decides which of the opener's methods is called and with
 * what number.
 */
#include "battle/hud/ShortcutFunctionLayer.h"

#include "battle/hud/HudParts.h"
#include "core/Host.h"

namespace {

constexpr Color4B kNoticeVeil{0, 0, 0, 150};
constexpr Color3B kPressedOffer{255, 102, 0};

} // namespace

ShortcutFunctionLayer* ShortcutFunctionLayer::create(EventDelegate* delegate, int kind, int count, int reserved) {
    return createRef<ShortcutFunctionLayer>(delegate, kind, count, reserved);
}

bool ShortcutFunctionLayer::init(EventDelegate* opener, int boxKind, int count, int) {
    if (!YxLayer::init()) return false;
    delegate = opener;
    kind = boxKind;
    // Has to come before the switch, whose helpers measure bgSprite and place their labels on it.
    addPanel(kind == kInvalidData ? kNoticeVeil : kDialogVeil);
    switch (kind) {
    case kEndRound: addConfirmation(kEndRoundTitle, "qingquerenjieshuhuihe"); break;
    case kRetreat: addConfirmation(kRetreatTitle, "zhendeyaochetuima"); break;
    case kLeaveBattle: addConfirmation("img_ui/war_ui/war_text16.png", "zhendeyaochetuima"); break;
    case kInvalidData: addInvalidDataNotice(); break;
    default: addOffer(count);
    }
    return true;
}

void ShortcutFunctionLayer::addOffer(int count) {
    const float middle = widthOf(bgSprite) / 2;
    const char* offer = kind == kSweep ? "sygykykssdgq" : kind == kLevyWithNotice ? "sdjbzsygysdzc" : "syzsgky";
    addLabel(bgSprite, LL(offer), {}, {middle, 144});
    if (kind == kLevyWithNotice) addLabel(bgSprite, LL("ygysdyc"), {.color = Color3B::YELLOW}, {middle, 109});
    if (kind == kSweep) {
        // A sweep has one answer, so its left button is moved to the middle.
        addOfferButton(kLeft, LL("saodang"))->setPosition(middle, 47);
    } else {
        addOfferButton(kLeft, LL("zhengshou"));
        addOfferButton(kRight, LF("zhengshoudci", count));
    }
    ScaleToBg();
}

PictureButton* ShortcutFunctionLayer::addOfferButton(Side side, const std::string& caption) {
    const ButtonLook look{.caption = caption,
                          .press = Press::tint,
                          .tint = kPressedOffer,
                          .sound = side == kLeft ? kCancelSound : kClickSound};
    PictureButton* button =
        addAnswer(side, look, [this, side] { side == kLeft ? clickCancleMenu() : ClickRightMenu(); });
    // Lets the tint of a press reach the children of the face as well.
    button->getFace()->setCascadeColorEnabled(true);
    return button;
}

void ShortcutFunctionLayer::addConfirmation(const char* titlePicture, const char* key) {
    addQuestion(titlePicture, key);
    addAnswer(kLeft, {.caption = LL("quxiao"), .text = {.size = 20}, .press = Press::none, .sound = kCancelSound},
              [this] { clickCancleMenu(); });
    addConfirmButton();
}

void ShortcutFunctionLayer::addInvalidDataNotice() {
    const float middle = widthOf(bgSprite) / 2;
    addLabel(bgSprite, LL("feifashuju"), {}, {middle, 162});
    addConfirmButton()->setPositionX(middle);
}

PictureButton* ShortcutFunctionLayer::addConfirmButton() {
    return addAnswer(kRight, {.caption = LL("queding"), .text = {.size = 20}, .press = Press::tint},
                     [this] { ClickRightMenu(); });
}

void ShortcutFunctionLayer::ScaleToBg() {
    // Starts from nothing and grows to full size in a tenth of a second; the offers do so, the
    // confirmations do not.
    bgSprite->setScale(0);
    bgSprite->runAction(ScaleTo::create(0.1f, 1));
}

// --- answers --------------------------------------------------------------

void ShortcutFunctionLayer::ClickRightMenu() {
    if (kind == kInvalidData) ChessExit();
    closeWith([this](EventDelegate& opener) {
        if (kind == kLevy || kind == kLevyWithNotice) opener.updateRTDate(1, kind);
        if (kind == kEndRound) opener.RunFunction(1);
        if (kind == kRetreat || kind == kLeaveBattle) opener.updateRTDate(1);
    });
}

void ShortcutFunctionLayer::clickCancleMenu() {
    closeWith([this](EventDelegate& opener) {
        // Relies on the order of the enum: kLevy, kLevyWithNotice and kSweep are 0 to 2, so a new
        // kind put before kSweep would also report 0 here. kRetreat matches none of the three
        // lines and just closes.
        if (kind <= kSweep) opener.updateRTDate(0, kind);
        if (kind == kEndRound) opener.RunFunction(0);
        if (kind == kLeaveBattle) opener.updateRTDate(2);
    });
}

bool ShortcutFunctionLayer::onTouchBegan(Touch* touch, Event*) {
    PlayEffect(kClickSound);
    // Decided where the finger goes down: a touch that begins on the panel and is let go outside
    // does not answer.
    touchOutside = !isTouched(bgSprite, touch);
    return true;
}

void ShortcutFunctionLayer::onTouchEnded(Touch*, Event*) {
    if (touchOutside) clickCancleMenu();
}
