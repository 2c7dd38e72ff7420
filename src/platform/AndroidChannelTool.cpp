/*
 * Serves the channel's side of a running game: it reports the role to the service that the build
 * switches select, leads back to the login after a logout, and answers requests for player data
 * and payment settings. The delegate is shared with the login half of the class, which sets it at
 * the start of a login and comes back through channelLoginout when one fails.
 */
#include "platform/AndroidChannelTool.h"

#include "core/ChessSound.h"
#include "core/GameSettings.h"
#include "data/FunctionConst.h"
#include "model/History.h"
#include "model/LoginInfo.h"
#include "model/PlayerInfo.h"
#include "net/ServerTool.h"
#include "platform/JavaCalls.h"
#include "screens/login/ReturnToLogin.h"
#include "screens/login/SysLogoLayer.h"

namespace {

constexpr const char* kNothing = "null"; // for a number that stands for nothing

// Secrets of the payment account among them: no build holds any, none is ever logged.
constexpr const char* kHuaweiSettings[] = {"huaweiPayAppId",      "huaweiPayMerchantId", "huaweiPayPublicKey",
                                           "huaweiPayPrivateKey", "huaweiPayPhrase",     "huaweiCheckPublicKey"};

} // namespace

AndroidChannelTool* AndroidChannelTool::getInstance() {
    static auto* const instance = new AndroidChannelTool;
    return instance;
}

// --- logout -----------------------------------------------------------------

void AndroidChannelTool::sysYijieLoginout() {
    if (funConst->DouyinChannel)
        androidYijieSwitchLogin();
    else
        sdkGameLogout();
}

void AndroidChannelTool::channelLoginout(int type) {
    // The delegate is a weak pointer, so a screen that has gone is passed over.
    if (type == 1 && delegate) delegate->RunFunction(1);
    if (type != 2 && type != 3) return;
    PlayEffect(0);
    SysLogoLayer* login = returnToLogin();
    if (type == 3) login->setLogoutAndLogin();
    // The new login screen takes over as delegate and will hear of later failures.
    delegate = login;
}

void AndroidChannelTool::yijieExitGame() { androidYijieExitGame(); }

// --- the role, for the channel's books ----------------------------------------

void AndroidChannelTool::submittingUserInformation(std::string createTime, std::string roleName, std::string level,
                                                   std::string serverName, bool newRole) {
    const ServerTool* servers = ServerTool::getInstance();
    const int server = servers->getCurServer();
    const std::string number = std::to_string(server), name = servers->getServerNameById(server);
    // The first branch that fits decides. Quick and Douyin builds that also set YijieChannel fall
    // to the second one, which sends the current server's number and name; the plain aggregator
    // gets "0" and the caller's server name. With none of the switches set, nothing is reported.
    if (funConst->YijieChannel && !funConst->QuickChannel && !funConst->DouyinChannel)
        yijieLoginActorInfo(createTime, roleName, level, "0", serverName, newRole);
    else if (funConst->YijieChannel)
        yijieLoginActorInfo(createTime, roleName, level, number, name, newRole);
    else if (funConst->HuaweiChannel)
        huaweiLoginActorInfo(roleName, level, serverName);
    else if (funConst->GoogleChannel)
        googleLoginActorInfo(createTime, roleName, level, number, name, newRole);
}

void AndroidChannelTool::yijieSetData(int code) {
    if (funConst->YijieChannel) yijieSdkSetData(code);
}

void AndroidChannelTool::huaweiCertInfo(int children, int cert) {
    history->loginInfo->setChildren(children);
    history->loginInfo->setCert(cert);
}

// --- what others ask ------------------------------------------------------------

std::string AndroidChannelTool::sdkGetPlayerData(int n) const {
    switch (n) {
    case 1: return std::to_string(history->getGold());
    // Before the player's data is there, the VIP level counts as 0.
    case 2: return std::to_string(history->playerInfo ? history->playerInfo->getVIP() : 0);
    case 3: return std::to_string(history->getMasterLv());
    default: return kNothing;
    }
}

std::string AndroidChannelTool::getHuaweiData(int n) {
    const int count = std::size(kHuaweiSettings);
    // Counted from 1: n = 1 reads the first setting, 6 the last, while 0 and 7 give "null".
    return n >= 1 && n <= count ? GameSettings::getInstance().getText(kHuaweiSettings[n - 1]) : kNothing;
}
