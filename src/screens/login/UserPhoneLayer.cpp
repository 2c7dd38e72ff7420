/*
 * Lays out the form for binding or changing a phone number and sends its requests. A tap reaches
 * sendClick(), which checks the boxes and goes on to requestCode() or SendUserPhone(). The mode,
 * set in init() before the layout is built, decides on the boxes shown, the checks and the form
 * that is sent.
 */
#include "screens/login/UserPhoneLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "model/History.h"
#include "model/JsonFields.h"
#include "model/LoginInfo.h"
#include "net/ITools.h"
#include "ui/kit/Kit.h"

namespace {

constexpr const char* kCodeTag = "bindingUserPhone_Request";
constexpr const char* kBindTag = "bindingUserPhone_Request_new";
constexpr const char* kChangeTag = "bindingUserPhone_Request_again";
constexpr int kChangeType = 2; // what the server calls a change
constexpr float kHintSize = 16;
constexpr Size kBoxSize{304, 44}, kCodeBoxSize{200, 44};

} // namespace

bool UserPhoneLayer::init(int wanted, EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    mode = wanted;
    initShow();
    return true;
}

void UserPhoneLayer::initShow() {
    const bool isChange = mode == kChange;
    // The boxes are given 105 and 165 when binding, and 85, 145 and 205 when changing.
    const float lowered = isChange ? 0 : 20; // without the third box the others stand further apart
    addPanel(isChange ? "ghbdsj" : "bdsjh");
    addPanelBox(kPhone, kBoxSize, 85 + lowered, isChange ? "shoujihaoold" : "shoujihao", kHintSize);
    addPanelBox(kCode, kCodeBoxSize, 145 + lowered, "yanzhengma", kHintSize);
    // Made in both modes and only hidden when binding, since sendClick() reads its text either
    // way.
    addPanelBox(kNewPhone, kBoxSize, 205, "shoujihaonew", kHintSize)->setVisible(isChange);
    addCodeButton(kCodeBoxSize.height, 145 + lowered, 15);
    addConfirmButton("ljbd");
}

void UserPhoneLayer::sendClick(Request request) {
    // The first box is checked for both requests, as the code request needs the number too.
    if (!isPhoneFine(mode == kChange ? "shoujihaoold" : "shoujihao")) return;
    if (request == kSendCode) return requestCode();
    const std::string& next = textOf(kNewPhone);
    // A change has to pass these checks on the code and the new number; a binding goes straight
    // on.
    if (mode == kBind || passes({{!textOf(kCode).empty(), "yanzhengma"},
                                 {!next.empty(), "shoujihaonew"},
                                 {next != textOf(kPhone), "shoujihaoagain"},
                                 {next.size() == kPhoneLength, "shoujihaoreal"}}))
        SendUserPhone(kConfirm);
}

void UserPhoneLayer::SendUserPhone(int type) {
    const bool isChange = type == kConfirm && mode == kChange;
    const LoginElem* last = history->loginInfo->getLoginElem(LoginInfo::lastLogin);
    // Only a confirmed change is sent as type 2. A code asked for in change mode keeps its own
    // type and, like the change, names the number in the first box.
    NetForm form = provingForm(last ? last->getCurUserName() : "", last ? last->getCurPassword() : "",
                               isChange ? kChangeType : type, textOf(kPhone));
    if (type == kConfirm) form.add("smsCode", textOf(kCode), kBodyOnly);
    if (isChange) form.add("newPhoneNumber", base64Encode(textOf(kNewPhone)), kBodyOnly);
    const char* tag = type == kSendCode ? kCodeTag : isChange ? kChangeTag : kBindTag;
    // Copied into the callback, so that typing on while the reply is under way can't alter which
    // number is stored.
    const std::string phone = isChange ? textOf(kNewPhone) : textOf(kPhone);
    const auto answered = [this, phone, isBound = type == kConfirm](const Json::Value& result) {
        if (!jsonBool(result, "isOk")) return;
        if (isBound) {
            history->loginInfo->setUserPhone(phone);
            toast(LL("shoujihaook"), News::good);
        }
        if (opener) opener->updateParentShow();
        // A sent code leaves the form open for typing it in. Removal comes last because it can
        // free this layer, whose opener is used just before.
        if (isBound) removeFromParent();
    };
    ITools::getInstance()->call("userBindingPhone", form, this, answered, {.tag = tag});
}
