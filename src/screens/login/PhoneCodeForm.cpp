#include "screens/login/PhoneCodeForm.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "ui/kit/DialogParts.h"
#include "ui/kit/PictureButton.h"

namespace {

constexpr Size kPanelSize{414, 300};
constexpr float kCodeBoxShift = -52, kCodeButtonShift = 52; // from the middle
constexpr Color4B kHintColor{117, 141, 166, 255};
constexpr int kWaitSeconds = 60;

Scale9Sprite* sliced(const char* name, const Rect& middle, const Size& size) {
    Scale9Sprite* picture = Scale9Sprite::create(getRespath(name, 0, 1), middle);
    picture->setContentSize(size);
    return picture;
}

} // namespace

void PhoneCodeForm::addPanel(const char* titleKey) {
    addChild(LayerColor::create(Color4B::BLACK));
    panel = uiAdd(this, sliced("img_ui/Defensive_war/pannel_3.png", {40, 80, 260, 120}, kPanelSize), uiScreenCentre());
    uiAdd(panel, uiLabel(LL(titleKey), 20, {245, 245, 245, 255}), {kPanelSize.width / 2, kPanelSize.height - 15},
          {0.5f, 1});
    panel->addChild(menu = Menu::create(), 1);
    MenuItemSprite* close = uiTintingButton("img_ui/login/btn4.png", [this](Ref*) {
        PlayEffect(kCloseSound);
        removeFromParent();
    });
    close->setName("close");
    uiAdd(menu, close, {5, kPanelSize.height - 5}, {0, 1});
}

EditBox* PhoneCodeForm::addPanelBox(int id, const Size& size, float top, const char* hintKey, float hintSize,
                                    int longest, bool isPassword) {
    const float x = kPanelSize.width / 2 + (id == kCode ? kCodeBoxShift : 0);
    return addBox(panel, id, sliced("img_ui/general/frame1.png", {10, 10, 40, 40}, size), size,
                  {x, kPanelSize.height - top}, {hintKey, hintSize, kHintColor, longest, isPassword});
}

void PhoneCodeForm::addCodeButton(float height, float top, float fontSize) {
    const auto ground = [&] { return sliced("img_ui/button/button1.png", {50, 15, 80, 10}, {100, height}); };
    Scale9Sprite* pressed = ground();
    pressed->setColor(Color3B::GRAY);
    codeButton = MenuItemSprite::create(ground(), pressed, [this](Ref* button) { sendClick(button); });
    codeButton->setName("getNum");
    codeButton->setTag(kSendCode);
    uiAdd(menu, codeButton, {}, {0, 0.5f});
    codeLabel = uiAdd(panel, uiLabel(LL("hqyzm"), fontSize), {});
    codeLabel->setName("timeLab");
    codeLabel->setLetterSpacing(1);
    codeLabel->setLocalZOrder(2);
    moveCodeRow(top);
}

void PhoneCodeForm::moveCodeRow(float top) {
    const float middle = kPanelSize.width / 2, y = kPanelSize.height - top;
    editBoxes[kCode]->setPosition(middle + kCodeBoxShift, y);
    codeButton->setPosition(middle + kCodeButtonShift, y);
    codeLabel->setPosition(middle + kCodeButtonShift + codeButton->getContentSize().width / 2, y);
}

void PhoneCodeForm::addConfirmButton(const char* captionKey) {
    MenuItemSprite* button = uiTintingButton("img_ui/button/button13.png", [this](Ref* item) { sendClick(item); });
    button->setName("confirm");
    button->setTag(kConfirm);
    uiAdd(menu, button, {kPanelSize.width / 2, kPanelSize.height - 270});
    Label* caption = addCentred(button, uiLabel(LL(captionKey), 22));
    caption->setLetterSpacing(2);
    caption->enableOutline(Color4B::BLACK, 1);
}

// --- the code -------------------------------------------------------------------

bool PhoneCodeForm::isPhoneFine(const char* emptyComplaint) const {
    const std::string& phone = textOf(kPhone);
    const std::string bound = history->loginInfo->getUserPhone();
    return passes({{!phone.empty(), emptyComplaint},
                   {bound.empty() || phone == bound, "shoujihaoown"},
                   {phone.size() == kPhoneLength, "shoujihaoreal"},
                   {ITools::getInstance()->isSafeForPasswords(0), "lianjiebuanquan"}});
}

void PhoneCodeForm::requestCode() {
    codeButton->setEnabled(false);
    SendUserPhone(kSendCode);
    countdown = kWaitSeconds;
    schedule(&PhoneCodeForm::updateTime, 1.0f);
}

void PhoneCodeForm::updateTime(float elapsed) {
    countdown = static_cast<int>(static_cast<float>(countdown) - elapsed);
    codeLabel->setString(countdown < 0 ? LL("hqyzm") : Fmt("%ds", countdown));
    if (countdown >= 0) return;
    codeButton->setEnabled(true);
    unschedule(&PhoneCodeForm::updateTime);
}

NetForm PhoneCodeForm::provingForm(const std::string& account, const std::string& password, int type,
                                   const std::string& phone) {
    return NetForm()
        .add("username", base64Encode(account))
        .add("password", base64Encode(password))
        .add("type", type)
        .add("mobilePhoneNumber", base64Encode(phone));
}
