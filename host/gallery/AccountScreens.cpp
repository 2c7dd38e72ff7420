/*
 * Puts the login and account screens into the gallery, each in the states worth looking at. Simple
 * states just create a layer, while others press the layer's own buttons to get further. Those
 * that need saved accounts first write them into the shared history through loginOfKnownPlayers.
 * This work sits inside the callbacks, because the page constants themselves are built during
 * static initialisation, before the game is set up.
 */
#include "core/ChessApplication.h"
#include "gallery/Gallery.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "screens/login/ChangePassLayer.h"
#include "screens/login/DeleteLayer.h"
#include "screens/login/EnterLayer.h"
#include "screens/login/PrivacyAgreementLayer.h"
#include "screens/login/PromptLayer.h"
#include "screens/login/UserNameTableView.h"
#include "screens/login/UserPhoneLayer.h"

namespace {

// Runs the item's own callback without a touch. If the name is not found or belongs to something
// other than a menu item, the cast gives null and nothing happens.
void press(Node* screen, const char* button) {
    if (auto* item = dynamic_cast<MenuItem*>(findChildNode(button, screen))) item->activate();
}

// As on a device where three players have logged in.
EnterLayer* loginOfKnownPlayers() {
    // A reference, so the entries below go into the shared history and remain there for screens
    // opened later.
    auto& logins = history->loginInfo->loginElems;
    // Creates just the records that are missing. They are left to the history and not freed here.
    for (int kind : {LoginInfo::account, LoginInfo::lastLogin})
        if (!logins[kind]) logins[kind] = new LoginElem;
    // The last login repeats the name and password of account 0, so the two records agree.
    logins[LoginInfo::lastLogin]->curUserName = "liuxuande";
    logins[LoginInfo::lastLogin]->curPassword = "peachgarden";
    // Assigning the whole map replaces earlier accounts, so opening a second state does not pile
    // up duplicates.
    logins[LoginInfo::account]->accounts = {{0, {{"userName", "liuxuande"}, {"passWord", "peachgarden"}}},
                                            {1, {{"userName", "guanyunchang"}, {"passWord", "greendragon"}}},
                                            {2, {{"userName", "zhangyide"}, {"passWord", "serpentspear"}}}};
    return EnterLayer::create(nullptr);
}

const Gallery::Page kEnterPage("EnterLayer", {
                                                 Gallery::screen("登录", [] { return EnterLayer::create(nullptr); }),
                                                 Gallery::screen("注册",
                                                                 [] {
                                                                     EnterLayer* screen = EnterLayer::create(nullptr);
                                                                     // The agreement is ticked before register is
                                                                     // pressed, in the order a player would do it.
                                                                     press(screen, "agreementBox");
                                                                     press(screen, "register");
                                                                     return screen;
                                                                 }),
                                                 Gallery::screen("已存账号",
                                                                 [] {
                                                                     EnterLayer* screen = loginOfKnownPlayers();
                                                                     // The accounts are already in the history when the
                                                                     // layer is created; this press only unfolds their
                                                                     // list.
                                                                     press(screen, "pullDown");
                                                                     return screen;
                                                                 }),
                                             });

const Gallery::Page kPromptPage("PromptLayer", {Gallery::screen("删除账号记录", [] {
                                    EnterLayer* screen = loginOfKnownPlayers();
                                    // The prompt is made for one row of the list, so the list is
                                    // unfolded before "row1" is looked up.
                                    press(screen, "pullDown");
                                    // The callback can return only one node, and that is the
                                    // prompt. The login screen it refers to is therefore added
                                    // here, which also keeps it alive after the callback ends.
                                    ChessApplication::getInstance()->AddFunctionLayer(screen);
                                    return PromptLayer::create(
                                        dynamic_cast<UserNameCell*>(findChildNode("row1", screen)));
                                })});

const Gallery::Page kChangePassPage("ChangePassLayer",
                                    {Gallery::screen("重置密码", [] { return ChangePassLayer::create(nullptr); })});

// One class serves both states, and the first argument alone decides between binding a phone and
// changing it.
const Gallery::Page kUserPhonePage(
    "UserPhoneLayer",
    {Gallery::screen("绑定手机", [] { return UserPhoneLayer::create(UserPhoneLayer::kBind, nullptr); }),
     Gallery::screen("更换手机", [] { return UserPhoneLayer::create(UserPhoneLayer::kChange, nullptr); })});

// The last argument tells the uses apart: 0 for reading the agreement, 1 for consenting to it.
const Gallery::Page
    kPrivacyAgreementPage("PrivacyAgreementLayer",
                          {Gallery::screen("阅读协议", [] { return PrivacyAgreementLayer::create(nullptr, 0); }),
                           Gallery::screen("同意协议", [] { return PrivacyAgreementLayer::create(nullptr, 1); })});

const Gallery::Page kDeletePage("DeleteLayer", {Gallery::screen("注销账号", [] { return DeleteLayer::create(); })});

} // namespace
