/*
 * Gives a form that proves a player by a code on his phone its panel, boxes, buttons, checks and
 * countdown. The form calls addPanel() first and adds the code's box before addCodeButton(), which
 * moves that box. Both buttons go to the form's own sendClick(). For a code the form comes back to
 * requestCode(), which sends through the form's SendUserPhone() and locks the button until
 * updateTime() has counted down.
 */
#include "screens/login/PhoneCodeForm.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "ui/kit/BackGroundBlur.h"
#include "ui/kit/Kit.h"

namespace {

constexpr Size kPanelSize{414, 300};
constexpr float kCodeBoxShift = -52, kCodeButtonShift = 52; // from the middle
constexpr Color4B kHintColor{117, 141, 166, 255};
constexpr int kWaitSeconds = 60;

// Only the middle part is stretched to the new size; the corners keep their shape.
Scale9Sprite* sliced(const char* name, const Rect& middle, const Size& size) {
    Scale9Sprite* picture = Scale9Sprite::create(getRespath(name, 0, 1), middle);
    picture->setContentSize(size);
    return picture;
}

} // namespace

void PhoneCodeForm::addPanel(const char* titleKey) {
    addPaintedBackground(this);
    panel = uiAdd(this, sliced("img_ui/Defensive_war/pannel_3.png", {40, 80, 260, 120}, kPanelSize), uiScreenCentre());
    addLabel(panel, LL(titleKey), {.size = 20, .color = {245, 245, 245}, .anchor = kAtTop},
             {kPanelSize.width / 2, kPanelSize.height - 15});
    addButton(panel, "close",
              {.picture = "img_ui/login/btn4.png", .press = Press::tint, .anchor = kAtTopLeft, .sound = kCloseSound},
              {5, kPanelSize.height - 5}, [this] { removeFromParent(); });
}

EditBox* PhoneCodeForm::addPanelBox(int id, const Size& size, float top, const char* hintKey, float hintSize,
                                    int longest, bool isPassword) {
    // The code's box moves left to make room for its button: 207 - 52 = 155, while the other boxes
    // stay at 207.
    const float x = kPanelSize.width / 2 + (id == kCode ? kCodeBoxShift : 0);
    const TextBoxLook look{.picture = "img_ui/general/frame1.png",
                           .size = size,
                           .stretched = {10, 10, 40, 40},
                           .longest = longest,
                           .hintSize = hintSize,
                           .hintColor = kHintColor,
                           .isPassword = isPassword};
    return addBox(panel, id, hintKey, look, {x, kPanelSize.height - top});
}

void PhoneCodeForm::addCodeButton(float height, float top, float fontSize) {
    const Size size(100, height);
    // Button and label are made without a position, since moveCodeRow() places them at the end.
    // The height is passed in so that the button can match the box beside it.
    codeButton = addButton(panel, "getNum", {.size = size, .press = Press::tint, .anchor = kAtLeft}, {},
                           [this] { sendClick(kSendCode); });
    addCentred(codeButton, sliced(kRedButton, {50, 15, 80, 10}, size));
    // The label lies on the panel and not on the button, so it has to be moved along with it.
    // updateTime() writes the seconds into it.
    codeLabel = addLabel(panel, LL("hqyzm"), {.size = fontSize}, {});
    codeLabel->setName("timeLab");
    codeLabel->setLetterSpacing(1);
    moveCodeRow(top);
}

void PhoneCodeForm::moveCodeRow(float top) {
    const float middle = kPanelSize.width / 2, y = kPanelSize.height - top;
    // Box, button and label move together. For a top of 200 they share the height 300 - 200 = 100,
    // with the box at 155, the button's left edge at 259 and the label in the button's middle, 259
    // + 50 = 309.
    editBoxes[kCode]->setPosition(middle + kCodeBoxShift, y);
    codeButton->setPosition(middle + kCodeButtonShift, y);
    codeLabel->setPosition(middle + kCodeButtonShift + codeButton->getContentSize().width / 2, y);
}

void PhoneCodeForm::addConfirmButton(const char* captionKey) {
    const ButtonLook look{.picture = "img_ui/button/button13.png",
                          .caption = LL(captionKey),
                          .text = {.size = 22, .outline = Color4B::BLACK},
                          .press = Press::tint};
    // The caption can be spaced only once the button exists, so its pointer is kept for the line
    // after.
    PictureButton* button = addButton(panel, "confirm", look, {kPanelSize.width / 2, kPanelSize.height - 270},
                                      [this] { sendClick(kConfirm); });
    button->getCaption()->setLetterSpacing(2);
}

// --- the code -------------------------------------------------------------------

bool PhoneCodeForm::isPhoneFine(const char* emptyComplaint) const {
    const std::string& phone = textOf(kPhone);
    const std::string bound = history->loginInfo->getUserPhone();
    // A number already bound must be matched exactly. Without one, any text of the right length
    // goes through to the last check, which asks whether the connection may carry passwords.
    return passes({{!phone.empty(), emptyComplaint},
                   {bound.empty() || phone == bound, "shoujihaoown"},
                   {phone.size() == kPhoneLength, "shoujihaoreal"},
                   {ITools::getInstance()->isSafeForPasswords(0), "lianjiebuanquan"}});
}

void PhoneCodeForm::requestCode() {
    // The button is locked before the request goes out, so a second press can't ask for another
    // code. The wait starts at once and doesn't depend on the reply.
    codeButton->setEnabled(false);
    SendUserPhone(kSendCode);
    countdown = kWaitSeconds;
    schedule(&PhoneCodeForm::updateTime, 1.0f);
}

void PhoneCodeForm::updateTime(float elapsed) {
    // With steps of one second, 60 becomes 59 and the label shows "59s". Zero is still shown as a
    // second; only at -1, on the 61st step, does the caption return and the button open again.
    countdown = static_cast<int>(static_cast<float>(countdown) - elapsed);
    codeLabel->setString(countdown < 0 ? LL("hqyzm") : Fmt("%ds", countdown));
    if (countdown >= 0) return;
    codeButton->setEnabled(true);
    // Without this the timer would go on counting below zero.
    unschedule(&PhoneCodeForm::updateTime);
}

NetForm PhoneCodeForm::provingForm(const std::string& account, const std::string& password, int type,
                                   const std::string& phone) {
    // The three texts are encoded, so signs of any kind arrive unchanged, while the type goes as a
    // plain number. The form is returned open, and a caller can add to it, as ChangePassLayer does
    // with the code.
    return NetForm()
        .add("username", base64Encode(account))
        .add("password", base64Encode(password))
        .add("type", type)
        .add("mobilePhoneNumber", base64Encode(phone));
}
