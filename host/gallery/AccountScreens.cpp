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

Gallery::State opened(const char* caption, std::function<Layer*()> make) {
    return {caption,
            [make = std::move(make)]() -> Node* {
                ChessApplication::getInstance()->AddFunctionLayer(make());
                return nullptr;
            },
            true};
}

void press(Node* screen, const char* button) {
    if (auto* item = dynamic_cast<MenuItem*>(findChildNode(button, screen))) item->activate();
}

// As on a device where three players have logged in.
EnterLayer* loginOfKnownPlayers() {
    auto& logins = history->loginInfo->loginElems;
    for (int kind : {LoginInfo::account, LoginInfo::lastLogin})
        if (!logins[kind]) logins[kind] = new LoginElem;
    logins[LoginInfo::lastLogin]->curUserName = "liuxuande";
    logins[LoginInfo::lastLogin]->curPassword = "peachgarden";
    logins[LoginInfo::account]->accounts = {{0, {{"userName", "liuxuande"}, {"passWord", "peachgarden"}}},
                                            {1, {{"userName", "guanyunchang"}, {"passWord", "greendragon"}}},
                                            {2, {{"userName", "zhangyide"}, {"passWord", "serpentspear"}}}};
    return EnterLayer::create(nullptr);
}

const Gallery::Page accounts(
    "账号", 3,
    {
        opened("登录", [] { return EnterLayer::create(nullptr); }),
        opened("注册",
               [] {
                   EnterLayer* screen = EnterLayer::create(nullptr);
                   press(screen, "agreementBox");
                   press(screen, "register");
                   return screen;
               }),
        opened("已存账号",
               [] {
                   EnterLayer* screen = loginOfKnownPlayers();
                   press(screen, "pullDown");
                   return screen;
               }),
        opened("删除账号记录",
               [] {
                   EnterLayer* screen = loginOfKnownPlayers();
                   press(screen, "pullDown");
                   ChessApplication::getInstance()->AddFunctionLayer(screen);
                   return PromptLayer::create(dynamic_cast<UserNameCell*>(findChildNode("row1", screen)));
               }),
        opened("重置密码", [] { return ChangePassLayer::create(nullptr); }),
        opened("绑定手机", [] { return UserPhoneLayer::create(UserPhoneLayer::kBind, nullptr); }),
        opened("更换手机", [] { return UserPhoneLayer::create(UserPhoneLayer::kChange, nullptr); }),
        opened("阅读协议", [] { return PrivacyAgreementLayer::create(nullptr, 0); }),
        opened("同意协议", [] { return PrivacyAgreementLayer::create(nullptr, 1); }),
        opened("注销账号", [] { return DeleteLayer::create(); }),
    });

} // namespace
