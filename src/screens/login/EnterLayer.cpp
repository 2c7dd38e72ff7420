/*
 * Runs the login panel: it checks what was typed, hands it to LoginInfo and closes when a good
 * result comes back to connectingCallBack(). One panel serves two states, logging in and
 * registering. callBackRegister() enters the second, callBackScene() leaves it, and
 * showRegistration() swaps the buttons for both. The fields can also be filled from outside, by
 * the updateRTDate() methods, which close the list of saved accounts as well.
 */
#include "screens/login/EnterLayer.h"

#include "core/ChessSound.h"
#include "core/Texts.h"
#include "data/ChessData.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/login/AgreementTick.h"
#include "screens/login/UserNameTableView.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLayerTag = 889;

LoginElem* lastLogin() { return history->loginInfo->getLoginElem(LoginInfo::lastLogin); }

} // namespace

EnterLayer::EnterLayer() {
    setTag(kLayerTag);
    history->loginInfo->setCurUseId(0);
}

bool EnterLayer::init(EventDelegate* delegate) {
    if (!YxLayer::init()) return false;
    opener = delegate;
    initControl();
    return true;
}

// --- logging in and registering -------------------------------------------------

void EnterLayer::callBackRequest(Request request) {
    const std::string account = textOf(kAccount), password = textOf(kPassword);
    if (!passes({{isAccountWord(account), "zhanghaocuowu"},
                 {isAccountWord(password), "mimacuowu"},
                 {agreement->isTicked(), "noagree"}}))
        return;
    LoginInfo* info = history->loginInfo;
    // The consent is saved before the request goes out, so it stays saved even if the login fails.
    info->saveAgreeLogin();
    if (request == kLogIn)
        info->SendLoginOrRegister(LoginInfo::login, LoginInfo::account, account, password, this);
    else
        info->SendLoginOrRegister(LoginInfo::registering, LoginInfo::registration, account, password, this);
}

void EnterLayer::connectingCallBack(int result) {
    // Other results leave the panel open with its fields as they are, so the player can try again.
    if (result == 1 || result == 2) finish();
}

void EnterLayer::finish() {
    // The opener is told first, because the layer may be freed once it is removed.
    if (opener) opener->updateState();
    removeFromParent();
}

bool EnterLayer::isRegistrationOpen() {
    // A missing entry counts as open; registration is closed only by an entry whose isopen is 1.
    const FunctionIsOpen* test = vxData->m_mFunctionIsOpen["test"];
    return !test || test->isopen != 1;
}

void EnterLayer::callBackRegister() {
    if (!passes({{isRegistrationOpen(), "lirrazhuce"}})) return;
    // Whoever registers there ticks it anew.
    if (funConst->XieyiSelectCancel)
        agreement->setTicked(false);
    else if (!passes({{agreement->isTicked(), "noagree"}}))
        return;
    // The click is heard only after the checks have passed, which is why the button itself is
    // silent.
    PlayEffect(kClickSound);
    closeSavedAccounts();
    showRegistration(true);
    hasRegistered = true;
    clear(kAccount, "registernotice");
    clear(kPassword, "registernotice");
    if (funConst->XieyiSelectCancel) history->loginInfo->saveAgreeFalseLogin();
}

void EnterLayer::callBackScene() {
    hasReturned = true;
    showRegistration(false);
    const LoginElem* last = lastLogin();
    // Without a last login the fields keep what was typed in the registration, and the pull-down
    // button stays hidden.
    if (!last) return;
    fillIn(last->getCurUserName(), last->getCurPassword());
    pullDownButton->setVisible(true);
}

void EnterLayer::showRegistration(bool shown) {
    for (Node* node : {registerButton, loginButton}) node->setVisible(!shown);
    // Both are hidden in either state. A caller that wants the pull-down button has to show it
    // after this call, as callBackScene() does.
    for (Node* node : {guestButton, pullDownButton}) node->setVisible(false);
    // The list's type is written out because buttons and a sprite stand in it together, and the
    // compiler can't find their common base by itself.
    for (Node* node : std::initializer_list<Node*>{confirmButton, backButton, divider}) node->setVisible(shown);
}

// --- accounts of this device ----------------------------------------------------

// The list lies over the password, which would take its touches.
void EnterLayer::updateMenu() {
    if (!lastLogin()) return;
    // A second press on the same button closes the list.
    if (savedAccounts->isVisible()) return closeSavedAccounts();
    savedAccounts->setVisible(true);
    editBoxes[kPassword]->setEnabled(false);
}

void EnterLayer::closeSavedAccounts() {
    savedAccounts->setVisible(false);
    ChildCloseLayer(0);
}

void EnterLayer::ChildCloseLayer(int) { editBoxes[kPassword]->setEnabled(true); }

void EnterLayer::updateRTDate(std::string account) {
    editBoxes[kAccount]->setText(account);
    closeSavedAccounts();
}

void EnterLayer::updateRTDate(std::map<int, std::string> login) {
    // The map is a copy, so reading with [] is harmless to the caller; a missing key gives an
    // empty field.
    fillIn(login[0], login[1]);
    closeSavedAccounts();
}

void EnterLayer::fillIn(const std::string& account, const std::string& password) {
    editBoxes[kAccount]->setText(account);
    editBoxes[kPassword]->setText(password);
}

// --- clearing -------------------------------------------------------------------

void EnterLayer::clear(Box box, const char* hint) {
    editBoxes[box]->setText("");
    editBoxes[box]->setPlaceHolder(LL(hint));
}

void EnterLayer::callBackUserClean(Ref*) {
    PlayEffect(kClickSound);
    clear(kAccount, hasRegistered && !hasReturned ? "registernotice" : "inputuser");
}

void EnterLayer::callBackPassClean(Ref*) {
    PlayEffect(kClickSound);
    clear(kPassword, hasRegistered ? "registernotice" : "inputpassword");
}
