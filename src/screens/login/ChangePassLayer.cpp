/*
 * Builds the password panel from the parts of PhoneCodeForm and answers its two buttons. Both end
 * in sendClick(), which checks the fields and then either starts the wait for a code through
 * requestCode() or sends the change. SendUserPhone() carries both requests and tells them apart by
 * their type. An accepted change hands name and password to the opener and closes the panel.
 */
#include "screens/login/ChangePassLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/JsonFields.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kCodeTag = "changeUserPassword_Request";
constexpr const char* kChangeTag = "changeUserPassword_Request_new";
constexpr float kHintSize = 15;
constexpr Size kBoxSize{314, 34}, kCodeBoxSize{210, 34};
constexpr float kCodeTop = 200;

} // namespace

bool ChangePassLayer::init(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    initShow();
    return true;
}

// The panel comes first because the boxes are laid on it, and the code's box before its button,
// since placing the button moves that box too.
void ChangePassLayer::initShow() {
    addPanel("czmm");
    addPanelBox(kAccount, kBoxSize, 80, "inputuser", kHintSize, 16);
    addPanelBox(kNewPassword, kBoxSize, 120, "qsrxmm", kHintSize, 16, true);
    addPanelBox(kPhone, kBoxSize, 160, "shoujihaoown", kHintSize);
    addPanelBox(kCode, kCodeBoxSize, kCodeTop, "yanzhengma", kHintSize);
    addCodeButton(kCodeBoxSize.height, kCodeTop, 13);
    addConfirmButton("tjgg");
}

void ChangePassLayer::sendClick(Request request) {
    // Both requests need the account and the phone. The new password is checked further down, so a
    // code can be asked for while that box is still empty.
    if (!passes({{isAccountWord(textOf(kAccount)), "zhanghaocuowu"}}) || !isPhoneFine("shoujihaoown")) return;
    if (request == kSendCode) return requestCode();
    const std::string& password = textOf(kNewPassword);
    if (passes({{!textOf(kCode).empty(), "yanzhengma"},
                {!password.empty(), "qsrxmm"},
                {isAccountWord(password), "mimacuowu"}}))
        SendUserPhone(kConfirm);
}

void ChangePassLayer::SendUserPhone(int type) {
    NetForm form = provingForm(textOf(kAccount), textOf(kNewPassword), type, textOf(kPhone));
    if (type == kConfirm) form.add("smsCode", textOf(kCode), kBodyOnly);
    const auto answered = [this, type](const Json::Value& result) {
        if (type == kConfirm && jsonBool(result, "isOk")) onChanged();
    };
    ITools::getInstance()->call("userPasswordChange", form, this, answered,
                                {.tag = type == kConfirm ? kChangeTag : kCodeTag});
}

void ChangePassLayer::onChanged() {
    // The boxes are read before removeFromParent(), which may free them. Keys 0 and 1 are the ones
    // EnterLayer::updateRTDate() fills in.
    if (opener) opener->updateRTDate(std::map<int, std::string>{{0, textOf(kAccount)}, {1, textOf(kNewPassword)}});
    const std::string title = LL("czmm");
    toast(title + LL("chenggong"), News::good);
    removeFromParent();
}
